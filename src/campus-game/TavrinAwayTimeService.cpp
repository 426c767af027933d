#include "campus-game/TavrinAwayTimeService.h"

#include "campus/save/GamePersistentModel.h"
#include "core-runtime/time/TimeService.h"
#include "engine/objects/Container.h"

namespace Quendel
{
void TavrinAwayTimeService::Inject(Container& container)
{
    container.Fill(_save, _time);
}

void TavrinAwayTimeService::Tick()
{
    _playedUntil = _time->RealTime();
}

int TavrinAwayTimeService::PlayedUntil() const
{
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
    // The root's stamp never goes back, so a wrong clock may have left it years ahead. The campus's is the clock's own.
    const auto& root = *_save->GetPersistentModel<GamePersistentModel>();
    const TavrinCityPersistentModel* city = root.cities.Find(root.currentCityLevel);
    if (!city)
        return 0;
    return city->timestamp > 0 ? std::min(city->timestamp, root.timestamp) : root.timestamp;
}
} // namespace Quendel
