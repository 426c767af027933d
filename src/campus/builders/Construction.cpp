/*
 * Buying a zone's next level passes its gates in turn: the zone's own state and requirements, then
 * idle builders, then money. Only then does building start. WaitsFor uses the same first gates, so
 * it answers just for zones that BuyLevel turns down for want of builders.
 */
#include "campus/builders/Construction.h"

#include "campus/builders/Builders.h"
#include "campus/money/CurrencyService.h"
#include "campus/zones/TavrinZoneController.h"
#include "campus/zones/ZoneRequirements.h"
#include "engine/data/LeastOf.h"
#include "engine/objects/Container.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
void ConstructionService::Inject(Container& container)
{
    container.Fill(_builders, _purse, _requirements, _zones);
}

bool ConstructionService::LacksAtMostBuilders(const TavrinZoneController& zone) const
{
    return !zone.IsBuilding() && _requirements->CanLevelUp(zone);
}

bool ConstructionService::BuyLevel(TavrinZoneController& zone)
{
    // The payment stands last because the || stops at the first refusal: no money goes for a level
    // that can't start.
    if (!LacksAtMostBuilders(zone) || !_builders->HaveEnoughBuilders(zone) ||
        !_purse->SpendMoney(zone.Model().GetBuildMoneyCost(zone.Level() + 1), "ZONE", eCurrencyConcept::ZoneUpgrade))
        return false;
    zone.Build().LevelUp();
    if (zone.Build().IsBuilding())
        _builders->PutToWork(_builders->AnyIdle(), zone);
    return true;
}

TavrinZoneController* ConstructionService::WaitsFor(const TavrinZoneController& zone) const
{
    if (!LacksAtMostBuilders(zone) || _builders->HaveEnoughBuilders(zone))
        return nullptr;
    const auto timeLeft = [](const TavrinZoneController* other) { return other->Build().RemainingTime(); };
    // With 0, 40 and 15 seconds left, the first is filtered out and the one with 15 wins.
    const auto running = _zones->Find<TavrinZoneController>([&](auto& other) { return timeLeft(&other) > 0; });
    return LeastOf(running, timeLeft);
}

GemsJob JobOf(TavrinZoneController& zone)
{
    const Ref<TavrinZoneController> site = &zone;
    // The level in the id sets a zone's constructions apart: "zone A 2", then "zone A 3". Both
    // callbacks test the Ref first, since the zone may be gone by then.
    return {
        .id = "zone " + zone.Id() + " " + std::to_string(zone.Level()),
        .secondsLeft = [site] { return site ? static_cast<int>(site->Build().RemainingTime()) : 0; },
        .finish =
            [site] {
                if (site)
                    site->Build().FinishBuildingProcess();
            },
    };
}
} // namespace Quendel
