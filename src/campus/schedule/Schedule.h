#pragma once

#include "campus/schedule/ScheduleModel.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class ScheduleStaticModelsService;
class TimeService;
class UserDefinedScheduleModelsService;

/// The campus's day: which activity is on at which time, and the word when one starts or ends. All times are unified.
class TavrinScheduleService : public Service
{
public:
    /// What is on at midnight starts again, without an end before it.
    Event<eScheduleType> onScheduleStarts;
    Event<eScheduleType> onScheduleEnds;

    /// Takes the rows in force. What is on starts with the next minute.
    void Initialize();
    /// At midnight: the edit that waits for it, if any, is in force from now on.
    void ApplyLastModification();

    void OnGameMinuteElapsed(int time) { Refresh(time); }
    void OnGameHourElapsed(int time) { Refresh(time); }
    /// What lasted until midnight ends with the hour that follows this: after its last class was paid, as at any hour.
    void OnGameDayElapsed(int time);

    /// The margins widen each window, but never across midnight.
    bool IsScheduleEventActive(eScheduleType type, int time, int timeBefore = 0, int timeAfter = 0) const;
    bool IsScheduleEventActive(std::string_view type, int time, int timeBefore = 0, int timeAfter = 0) const
    {
        return IsScheduleEventActive(ToScheduleType(type), time, timeBefore, timeAfter);
    }
    /// Who needs a single one takes the first.
    std::vector<const ScheduleModel*> ActivitiesInGameTime(int time) const;
    std::vector<const ScheduleModel*> CurrentActivies() const;

    const ScheduleModels& ScheduleEntries() const { return _entries; }
    /// None, with a warning, if the day has no such activity.
    const ScheduleModel* GetScheduleModel(eScheduleType type) const;

private:
    void Inject(Container& container) override;
    void ForgetLaunched();
    void Refresh(int time);
    void RefreshEntries(int time);

    ScheduleStaticModelsService* _staticModelsService = nullptr;
    TimeService* _time = nullptr;
    UserDefinedScheduleModelsService* _user = nullptr;
    ScheduleModels _entries;
    std::vector<eScheduleType> _entriesLaunched; // started, and not ended
    std::vector<eScheduleType> _forgotten; // were launched when the day or the rows changed, and may be owed their end
};

class SchedulePersistenceService : public Service
{
public:
    TavrinSchedulePersistentModel Save() const;
    void Load(const TavrinSchedulePersistentModel& saved);

private:
    void Inject(Container& container) override;

    UserDefinedScheduleModelsService* _user = nullptr;
    TavrinScheduleService* _schedule = nullptr;
};

void InstallSchedule(Container& container);
} // namespace Quendel
