/*
 * Time away is the current time minus the start of the absence, both read anew on each call; the
 * limit cuts only from above.
 */
#include "world/away/Away.h"

#include "engine/objects/Container.h"

#include <algorithm>

namespace Quendel
{
void AwayService::Inject(Container& container)
{
    container.Fill(_time);
}

int64_t AwayService::CalculateRealTimeAway() const
{
    return _time->GetCurrentTime() - _time->CalculateTimeAwayStartTime();
}

int64_t AwayService::CalculateLimitedTimeAway() const
{
    return std::min(CalculateRealTimeAway(), _time->CalculateTimeAwayLimit());
}
} // namespace Quendel
