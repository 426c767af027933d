/*
 * Checks the rows of a schedule against the rules in the settings, which Inject must have fetched
 * before a query. For each rule the rows of its type are measured with GetTotalDuration, and the
 * same pass counts down how much of the day is still uncovered. A schedule is valid when nothing
 * is left in the list.
 */
#include "campus/schedule/ScheduleValidator.h"

#include "core-runtime/time/TimeService.h"
#include "engine/data/Fields.h"
#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"

namespace Quendel
{
void ScheduleEntryRestrictions::Describe(Fields& fields)
{
    fields("type", type)("minDuration", minDuration)("maxDuration", maxDuration);
}

void ScheduleValidatorSettings::Describe(Fields& fields)
{
    fields("restrictions", restrictions);
}

void TavrinScheduleValidatorService::Inject(Container& container)
{
    _settings = &container.Get<Settings>().Get<ScheduleValidatorSettings>();
}

std::vector<ScheduleEntryRestrictions> TavrinScheduleValidatorService::GetUnfulfilledRestrictions(
    const ScheduleRows& rows) const
{
    std::vector<ScheduleEntryRestrictions> unmet;
    int uncovered = TimeService::UNIFIED_DAY;
    for (const ScheduleEntryRestrictions& rule : Restrictions())
    {
        bool anyMeets = false, anyBreaks = false;
        for (const auto& [id, row] : rows)
            if (ConvertStringToScheduleType(row.type) == rule.type)
            {
                const int duration = GetTotalDuration(row.scheduleTimes);
                (rule.IsMetBy(duration) ? anyMeets : anyBreaks) = true;
                // Part hours are dropped row by row: a row of an hour and a half covers one hour.
                uncovered -= duration - duration % TimeService::UNIFIED_HOUR;
            }
        // An optional rule may go without rows, but a single row out of range fails it. A required
        // rule needs just one row in range, whatever its other rows last.
        if (rule.isOptional() ? anyBreaks : !anyMeets)
            unmet.push_back(rule);
    }
    if (uncovered > 0)
        unmet.insert(unmet.begin(), {eScheduleType::unknown, uncovered, 0});
    return unmet;
}

int TavrinScheduleValidatorService::GetTotalDuration(const std::vector<int>& scheduleTimes)
{
    if (scheduleTimes.size() % 2 != 0)
        return 0;
    int total = 0;
    for (size_t i = 0; i < scheduleTimes.size(); i += 2)
        total = TimeService::AddDurationToDuration(
            total, TimeService::CalculateDuration(scheduleTimes[i], scheduleTimes[i + 1]));
    return total;
}
} // namespace Quendel
