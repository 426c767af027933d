/*
 * Derives prestige from the build costs of all built zones, caches it and tells listeners when it
 * changes. RefreshPrestige has to be called for the cache to follow the campus.
 */
#include "campus/prestige/Prestige.h"

#include "campus/city/TavrinCityModel.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "world/city/CitySystem.h"
#include "world/zones/ZonesSystem.h"

#include <cmath>

namespace Quendel
{
namespace
{
/// None for a sum so large that the formula has no answer.
std::optional<int> PrestigeFor(double invested, const TavrinCityStaticModel& row)
{
    const double tract = row.factorPrestigeTract;
    // With tract 1, maximum cost 10000 and factor 1, an investment of 2500 gives 1 - 0.25 + 1 =
    // 1.75, and 50 / 1.75 rounds to 29. At 20000 the denominator reaches 0.
    const double denominator = tract - invested / (row.factorPrestigeMaxMoneyCost / tract) + 1;
    const double prestige = std::sqrt(invested) * row.factorPrestige / denominator;
    // Written as a negation so that NaN fails too; the bound keeps the result within int.
    if (!(denominator > 0 && std::abs(prestige) < 2e9))
        return std::nullopt;
    return static_cast<int>(std::nearbyint(static_cast<float>(prestige)));
}
} // namespace

void PrestigeProvider::Inject(Container& container)
{
    container.Fill(_zones, _cities);
}

void PrestigeProvider::RefreshPrestige()
{
    // Without an answer the last prestige stays, or 0 if there was none.
    const int prestige =
        PrestigeFor(GetMoneyCost(), CampusOf(*_cities).tavrinStaticModel).value_or(std::max(_cachedPrestige, 0));
    // The cache is updated before the event, so listeners read the new value. Starting from -1,
    // even a first result of 0 is announced.
    if (std::exchange(_cachedPrestige, prestige) == prestige)
        return;
    onPrestigeUpdated(prestige);
    LogInfo("#Prestige# Prestige updated= " + std::to_string(prestige));
}

double PrestigeProvider::GetMoneyCost() const
{
    double invested = 0;
    for (const TavrinZoneController* zone : _zones->Find<TavrinZoneController>(&ZoneController::IsBuilt))
        for (int level = 1; level <= zone->Level(); ++level)
            invested += zone->Model().GetBuildMoneyCost(level);
    return invested;
}
} // namespace Quendel
