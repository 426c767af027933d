#pragma once

#include "campus/schedule/ScheduleModel.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class GameStaticModel;
class TavrinScheduleValidatorService;

// Where the rows of the day come from. Each lookup gives none if there is no such row.

/// The day as the static data has it.
class DefaultScheduleModelsService : public Service
{
public:
    /// The one type that it need not have.
    static constexpr eScheduleType OPTIONAL_SCHEDULE = eScheduleType::extra;

    std::vector<std::string> ScheduleIds() const;
    const TavrinScheduleStaticModel* FindScheduleStaticModel(std::string_view id) const;
    const TavrinScheduleStaticModel* FromType(eScheduleType type) const;

private:
    void Inject(Container& container) override;

    const GameStaticModel* _staticModel = nullptr;
};

/// The player's own day, and the edit of it that waits for midnight.
class UserDefinedScheduleModelsService : public Service
{
public:
    /// Whether the player's schedule is the one in force.
    bool IsCurrentValid() const { return _isCurrentValid; }
    /// Whether an edit waits.
    bool IsCachedValid() const;
    const ScheduleRows& UserDefinedSchedule() const { return _rows.userSchedule; }
    const ScheduleRows& CachedSchedule() const { return _rows.cachedSchedule; }
    /// The rows that wait, or else the player's.
    const ScheduleRows& GetCachedSchedule() const;

    std::vector<std::string> ScheduleIds() const;
    const TavrinScheduleStaticModel* FindScheduleStaticModel(std::string_view id) const;
    const TavrinScheduleStaticModel* FromType(eScheduleType type) const;

    /// Takes the place of any edit that waits. Rows that the validator rejects are ignored.
    void SetScheduleModification(const ScheduleRows& rows);
    /// Makes the edit the player's schedule. False if none waits.
    bool ApplyLastModification();

    /// A schedule that the validator rejects is kept for the next save, but not used.
    void Load(const TavrinSchedulePersistentModel& saved);

    static std::string GenerateCachedScheduleID(std::string_view type);
    static std::string GenerateUserScheduleID(std::string_view type);

private:
    void Inject(Container& container) override;

    TavrinScheduleValidatorService* _validatorService = nullptr;
    TavrinSchedulePersistentModel _rows;
    bool _isCurrentValid = false;
};

/// The rows in force: the player's while they are valid, else the default ones.
class ScheduleStaticModelsService : public Service
{
public:
    std::vector<std::string> ScheduleIds() const;
    const TavrinScheduleStaticModel* FindScheduleStaticModel(std::string_view id) const;
    const TavrinScheduleStaticModel* FromType(eScheduleType type) const;
    const TavrinScheduleStaticModel* GetDefaultModelFromType(eScheduleType type) const
    {
        return _default->FromType(type);
    }

private:
    void Inject(Container& container) override;

    DefaultScheduleModelsService* _default = nullptr;
    UserDefinedScheduleModelsService* _user = nullptr;
};
} // namespace Quendel
