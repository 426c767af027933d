/*
 * Carries the start and the finish of a zone's construction over to the rest of the campus. Awake
 * subscribes both handlers through a wrapper that hands them the campus's own zone type. A start
 * clears the zone of people; a finish frees its builders and renews the figures that depend on
 * zones. The gameplay listener is told after these steps, and the celebration comes at the very
 * end.
 */
#include "campus-game/GameSystem.h"
#include "campus-game/GameplayEventsListener.h"
#include "campus/accounting/Accounting.h"
#include "campus/away/CompletedAwayNoticeSystem.h"
#include "campus/builders/Builders.h"
#include "campus/energy/Energy.h"
#include "campus/population/PeoplePlacement.h"
#include "campus/prestige/Prestige.h"
#include "campus/review/ReviewService.h"
#include "campus/workers/ChefService.h"
#include "campus/zones/TavrinZoneController.h"
#include "campus/zones/ZoneStatistics.h"
#include "core-runtime/audio/Audio.h"
#include "core-runtime/audio/Sounds.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
/// What a started and a finished construction bring. Both also come while a campus is loaded. The zone's own roof,
/// scaffold, cross and markers have followed already.
class ZonesEventsListener : public Wiring<Component>
{
    void Awake() override
    {
        // The events carry a plain ZoneController. The cast is unchecked, so each zone they report
        // must be a TavrinZoneController.
        const auto asCampusZone = [this](auto steps) {
            return [this, steps](ZoneController& zone) { (this->*steps)(static_cast<TavrinZoneController&>(zone)); };
        };
        Get<ZonesSystem>().onZoneBuildStarted.Call(this, asCampusZone(&ZonesEventsListener::OnZoneBuildStarted));
        Get<ZonesSystem>().onZoneBuildFinished.Call(this, asCampusZone(&ZonesEventsListener::OnZoneBuildFinished));
    }

    void OnZoneBuildStarted(TavrinZoneController& zone)
    {
        Get<PeoplePlacement>().SendOutOf(zone);
        RedistributeChefsIfCanteen(zone);
        Get<GameplayEventsListener>().OnZoneBuildStarted(zone);
        zone.ZoneWidgets().RefreshChildrenTeacherBubble();
    }

    void OnZoneBuildFinished(TavrinZoneController& zone)
    {
        Get<BuildersService>().Release(zone);
        // Prestige, statistics and energy are renewed before the report is generated, so that it
        // can't pick up figures from before the construction.
        Get<PrestigeProvider>().RefreshPrestige();
        Get<ZoneStatistics>().RecreateZoneStatistics();
        Get<EnergyService>().Refresh();
        Get<AccountingService>().GenerateReport(); // with the new bill
        Get<TavrinCommonService>().RefreshBuildableZones();
        Get<TavrinCommonService>().RefreshIndoorSelectionZones();
        RedistributeChefsIfCanteen(zone);
        zone.ZoneWidgets().RefreshChildrenTeacherBubble();
        // Told only now, so that the listener and the notice find the campus already refreshed.
        Get<GameplayEventsListener>().OnZoneBuildFinished(zone);
        Get<CompletedAwayNoticeSystem>().CreateCompletedZone(zone);
        Celebrate(zone);
    }

    void RedistributeChefsIfCanteen(const TavrinZoneController& zone)
    {
        // A canteen affects the chefs of all canteens, not just its own; zones of other types
        // leave them where they are.
        if (zone.Model().row.controllerType == TavrinZonesConstants::CANTEEN_TYPE)
            Get<ChefDistributionService>().RedistributeChefsBetweenAllCantines();
    }

    /// Not what was finished while the player was away.
    void Celebrate(TavrinZoneController& zone)
    {
        // The flag is also false before StartGame and during a pause. The zone's other steps have
        // run by then, so only effects, sound and the review request are skipped.
        if (!Get<GameSystem>().IsPlaying())
            return;
        zone.View()->PlayBuildingFinishedFX();
        Get<SoundService>().PlaySound(Sounds::BuildFinished);
        // A zone that finishes at level 2 gets the effect and the sound, but no request.
        if (zone.Model().row.asksForReview && zone.Model().level == 1)
            Get<ReviewService>().AskForReview();
    }
};

const Registered<ZonesEventsListener> zonesEventsListener;
} // namespace
} // namespace Quendel
