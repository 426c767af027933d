#include "campus-game/GameSystem.h"
#include "core-runtime/time/TimeService.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/garbage/Garbage.h"

namespace Quendel
{
namespace
{
/// What each day, hour and minute of the clock brings. Those that come while the campus loads are dropped: they only
/// stem from setting the clock.
class TimeEventsListener : public Wiring<Component>
{
    void Awake() override
    {
        Get<TimeService>().onGameDayElapsed.Call(this, &TimeEventsListener::OnGameDayElapsed);
        Get<TimeService>().onGameHourElapsed.Call(this, &TimeEventsListener::OnGameHourElapsed);
        Get<TimeService>().onGameMinuteElapsed.Call(this, &TimeEventsListener::OnGameMinuteElapsed);
    }

    void OnGameDayElapsed(int time)
    {
        if (!Get<GameSystem>().IsInitialized())
            return;
        Get<GarbageSystem>().OnGameDayElapsed();
        Get<TavrinUISystem>().OnGameDayElapsed(time);
    }

    void OnGameHourElapsed(int time)
    {
        if (!Get<GameSystem>().IsInitialized())
            return;
        Get<TavrinUISystem>().OnGameHourElapsed(time);
    }

    void OnGameMinuteElapsed(int time)
    {
        if (!Get<GameSystem>().IsInitialized())
            return;
        Get<GarbageSystem>().OnGameMinuteElapsed(time);
        Get<TavrinUISystem>().OnGameMinuteElapsed(time);
    }
};

const Registered<TimeEventsListener> timeEventsListener;
} // namespace
} // namespace Quendel
