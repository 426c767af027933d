#include "campus-game/TavrinAwayTimeService.h"

#include "core-runtime/time/TimeService.h"
#include "engine/objects/Container.h"
#include "game-data/save/SaveService.h"

namespace Quendel
{
void TavrinAwayTimeService::Inject(Container& container)
{
    container.Fill(_save, _time);
}

int64_t TavrinAwayTimeService::GetCurrentTime() const
{
    return _time->RealTime();
}

int64_t TavrinAwayTimeService::CalculateTimeAwayStartTime() const
{
    return _save->GetPersistentModel<GamePersistentModelBase>()->timestamp;
}
} // namespace Quendel
