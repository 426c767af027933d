#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class BonusRuntimeModel;
class CitySystem;
class Fields;
class TimeService;

struct CalendarPersistentModel
{
    int CurrentDay = 0;

    void Describe(Fields& fields);
};

/// The lengths are those of the loaded campus, and 0 while there is none.
class CalendarModel
{
public:
    int currentDayOfAcademicYear = 0; // from 0

    int BaseCareerDuration() const; // years
    int BaseDaysPerAcademicYear() const;
    int CareerDurationInYearsWithBonus() const;
    /// No bonus changes it.
    int DaysPerAcademicYearWithBonus() const { return BaseDaysPerAcademicYear(); }

private:
    friend class CalendarService;

    CitySystem* _cities = nullptr;
    BonusRuntimeModel* _bonuses = nullptr;
};

/// Counts the days of the academic year.
class CalendarService : public Service
{
public:
    /// The new year's first day has begun.
    Event<> onAcademicYearFinish;

    const CalendarModel& Model() const { return _model; }
    int CurrentDay() const { return _model.currentDayOfAcademicYear; }
    /// From 0 to 1, by whole hours.
    float YearProgress() const;

    void OnGameDayElapsed();
    /// Tells nobody, and ends no year.
    void SkipDays(int days);

    CalendarPersistentModel Save() const { return {CurrentDay()}; }
    /// A day beyond the year's last is kept, and the next midnight ends the year.
    void Load(const CalendarPersistentModel& saved);

private:
    void Inject(Container& container) override;

    TimeService* _time = nullptr;
    CalendarModel _model;
};

/// Needs the cities and the bonuses.
void InstallCalendar(Container& container);
} // namespace Quendel
