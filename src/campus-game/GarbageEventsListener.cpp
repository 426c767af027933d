/*
 * Refreshes the garbage level whenever dirt appears or is cleaned, and sends an event to the
 * closest idle janitor when it appears.
 */
#include "campus-game/Wiring.h"
#include "campus/garbage/GarbageLevel.h"
#include "campus/workers/JanitorService.h"
#include "world/garbage/Garbage.h"

namespace Quendel
{
namespace
{
/// What new dirt brings, and its cleaning.
class TavrinGarbageEventsListener : public Wiring<Component>
{
    void Awake() override
    {
        Get<GarbageSystem>().onGarbageSpawned.Call(this, &TavrinGarbageEventsListener::OnGarbageSpawned);
        Get<GarbageSystem>().onGarbageCleaned.Call(this, &TavrinGarbageEventsListener::OnGarbageCleaned);
    }

    void OnGarbageSpawned(GarbageController& spot)
    {
        Get<TavrinGarbageLevelService>().Refresh();
        // Null when no janitor is idle; the new dirt then alerts nobody from here, but the level
        // has been refreshed all the same.
        if (JanitorController* janitor = Get<JanitorService>().ClosestIdleJanitor(spot))
            janitor->SendEvent(PeopleConstants::RETURN_TO_PARENT);
    }

    void OnGarbageCleaned(GarbageController&) { Get<TavrinGarbageLevelService>().Refresh(); }
};

const Registered<TavrinGarbageEventsListener> garbageEventsListener;
} // namespace
} // namespace Quendel
