#pragma once

#include "campus/schedule/ScheduleModel.h"
#include "engine/objects/Service.h"

namespace Quendel
{
/// How much of a day may go to one activity, in unified durations.
struct ScheduleEntryRestrictions
{
    eScheduleType type = eScheduleType::unknown;
    int minDuration = 0;
    int maxDuration = 0; // 0: no limit

    bool isOptional() const { return minDuration <= 0; }
    bool IsMetBy(int duration) const { return duration >= minDuration && (maxDuration < 1 || duration <= maxDuration); }
    bool operator==(const ScheduleEntryRestrictions&) const = default;
    void Describe(Fields& fields);
};

struct ScheduleValidatorSettings
{
    std::vector<ScheduleEntryRestrictions> restrictions;

    void Describe(Fields& fields);
};

/// Decides whether a schedule that the player made may be used.
class TavrinScheduleValidatorService : public Service
{
public:
    const std::vector<ScheduleEntryRestrictions>& Restrictions() const { return _settings->restrictions; }

    /// In the designer's order. If the activities that have a rule don't add up to a day, the first is of the type
    /// unknown, with the hours that are missing as its minDuration.
    std::vector<ScheduleEntryRestrictions> GetUnfulfilledRestrictions(const ScheduleRows& rows) const;
    bool IsValidSchedule(const ScheduleRows& rows) const { return GetUnfulfilledRestrictions(rows).empty(); }

    /// Unified. 0 if a time has no partner.
    static int GetTotalDuration(const std::vector<int>& scheduleTimes);

private:
    void Inject(Container& container) override;

    const ScheduleValidatorSettings* _settings = nullptr;
};
} // namespace Quendel
