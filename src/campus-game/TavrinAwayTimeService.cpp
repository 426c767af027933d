/*
 * Tracks how far the campus counts as played, as real time less what a restart must still make up
 * for.
 */
#include "campus-game/TavrinAwayTimeService.h"

#include "campus/save/GamePersistentModel.h"
#include "core-runtime/kernel/RestartManager.h"
#include "core-runtime/time/TimeService.h"
#include "engine/objects/Container.h"

namespace Quendel
{
void TavrinAwayTimeService::Inject(Container& container)
{
    container.Fill(_restarts, _save, _time);
}

void TavrinAwayTimeService::Tick()
{
    // At real time 10000 with 300 seconds still to make up for, this gives 9700.
    _playedUntil = _time->RealTime() - static_cast<int>(_restarts->LongTimeAway());
}

int TavrinAwayTimeService::PlayedUntil() const
{
    // Empty until the first Tick; from then on the saved stamp is no longer consulted.
    if (_playedUntil)
        return *_playedUntil;
    const int64_t left = CalculateTimeAwayStartTime(); // a save during the start-up must not swallow the time away
    return left != 0 ? static_cast<int>(left) : _time->RealTime();
}

int64_t TavrinAwayTimeService::GetCurrentTime() const
{
    return _time->RealTime();
}

int64_t TavrinAwayTimeService::CalculateTimeAwayStartTime() const
{
    return _save->GetPersistentModel<GamePersistentModel>()->PlayedUntil();
}
} // namespace Quendel
