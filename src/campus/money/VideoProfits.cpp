/*
 * Counts down the time of the income boost, which videos refill; each change of it goes through
 * SetTime, which keeps it within its limits.
 */
#include "campus/money/VideoProfits.h"

#include "engine/data/Fields.h"

#include <algorithm>

namespace Quendel
{
void VideoProfitsSaveModel::Describe(Fields& fields)
{
    fields("remainingTime", remainingTime);
}

void VideoProfitsService::SetTime(float seconds)
{
    _model.remainingTime = std::clamp(seconds, 0.f, VIDEO_PROFITS_LIMIT_TIME);
}

void VideoProfitsService::OnProfitVideoWatched()
{
    SetTime(_model.remainingTime + VIDEO_PROFITS_TIME_PER_VIDEO);
    onBoostChanged();
}

void VideoProfitsService::Tick(float seconds)
{
    // Without this, each Tick after the end would tell the listeners again.
    if (_model.remainingTime == 0)
        return;
    SetTime(_model.remainingTime - seconds);
    if (_model.remainingTime == 0)
        onBoostChanged();
}
} // namespace Quendel
