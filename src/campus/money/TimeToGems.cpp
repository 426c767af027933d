/*
 * Prices a wait by finding the two points of the settings around it and interpolating between
 * them. The checks made while the settings are read are what the calculation relies on.
 */
#include "campus/money/TimeToGems.h"

#include "engine/data/Fields.h"
#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
void TimeToGemsSettings::Describe(Fields& fields)
{
    fields("secondsIntervals", secondsIntervals)("gemsPerSecondsIntervals", gemsPerSecondsIntervals);
    if (!fields.IsReading())
        return;
    if (secondsIntervals.empty() || secondsIntervals.size() != gemsPerSecondsIntervals.size())
        fields.Fail("needs secondsIntervals, and for each an entry in gemsPerSecondsIntervals");
    // Equal neighbours fail too, as GetGemsCost divides by the difference between two times.
    if (std::ranges::adjacent_find(secondsIntervals, std::greater_equal()) != secondsIntervals.end())
        fields.Fail("needs secondsIntervals that rise");
}

void TimeToGemsService::Inject(Container& container)
{
    _settings = &container.Get<Settings>().Get<TimeToGemsSettings>();
}

int TimeToGemsService::GetGemsCost(float seconds) const
{
    const std::vector<int>& times = _settings->secondsIntervals;
    const std::vector<int>& gems = _settings->gemsPerSecondsIntervals;
    const size_t upper = std::ranges::find_if(times, [&](int time) { return time >= seconds; }) - times.begin();
    if (upper == 0)
        return gems.at(0);
    if (upper == times.size())
        return gems.back();
    const size_t lower = upper - 1;
    // With 60 and 120 seconds at 3 and 9 gems, 80 seconds give 20 * 6 / 60 = 2 more, so 5. The
    // float comes first, which keeps the division from dropping its fraction.
    const float more = (seconds - times[lower]) * (gems[upper] - gems[lower]) / (times[upper] - times[lower]);
    return static_cast<int>(std::nearbyint(gems[lower] + more)); // halves to even
}
} // namespace Quendel
