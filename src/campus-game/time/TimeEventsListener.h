#pragma once

#include "core-runtime/time/TimeService.h"

namespace Quendel
{
class GameSystem;
class GarbageSystem;
class TavrinUISystem;

/// Passes the clock's days, hours and minutes on to the systems, in a fixed order. Those that come while the campus
/// loads are dropped: they only stem from setting the clock.
class TimeEventsListener : public Service, public ITimeEventsListener
{
    void Inject(Container& container) override;
    void OnGameDayElapsed(int unifiedTime) override;
    void OnGameHourElapsed(int unifiedTime) override;
    void OnGameMinuteElapsed(int unifiedTime) override;

    GameSystem* _game = nullptr;
    GarbageSystem* _garbage = nullptr;
    TavrinUISystem* _ui = nullptr;
};
} // namespace Quendel
