#include "world/away/Away.h"

#include "engine/data/Fields.h"
#include "engine/objects/Container.h"

#include <algorithm>

namespace Quendel
{
void AwaySettings::Describe(Fields& fields)
{
    fields("forceAwayTime", forceAwayTime)("forcedTime", forcedTime);
}

void AwayService::Inject(Container& container)
{
    container.Fill(_time);
    _simulator = container.Find<IAwaySimulatorService>();
}

int64_t AwayService::CalculateRealTimeAway() const
{
    return _time->GetCurrentTime() - _time->CalculateTimeAwayStartTime();
}

int64_t AwayService::CalculateLimitedTimeAway() const
{
    return std::min(CalculateRealTimeAway(), CalculateTimeAwayLimit());
}

std::unique_ptr<IAwaySimulationResult> AwayService::SimulateGame(int64_t seconds)
{
    return _simulator ? _simulator->SimulateGame(seconds) : nullptr;
}
} // namespace Quendel
