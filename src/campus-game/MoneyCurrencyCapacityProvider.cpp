/*
 * Computes how much currency the campus can hold now and after the rectorate's next level.
 */
#include "campus-game/MoneyCurrencyCapacityProvider.h"

#include "campus/city/TavrinCityModel.h"
#include "campus/managers/Managers.h"
#include "campus/zones/TavrinZoneModel.h"
#include "engine/objects/Container.h"
#include "world/city/CitySystem.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>

namespace Quendel
{
void MoneyCurrencyCapacityProvider::Inject(Container& container)
{
    container.Fill(_cities, _managers, _zones);
}

double MoneyCurrencyCapacityProvider::CapacityAhead(int levels) const
{
    const std::vector<float>& capacities = CampusOf(*_cities).tavrinStaticModel.moneyCapacity;
    const int count = static_cast<int>(capacities.size());
    const ZoneController* rectorate = _zones->Find(TavrinZonesConstants::RECTORATE_ID);
    // Without a rectorate the level counts as 1. With 5 capacities and a rectorate at 7, the level
    // is held at 5: now gives the fifth entry, and next gives 6, which is past the end and returns
    // 0. An empty list also returns 0, before it is indexed.
    const int level = std::max(std::min(rectorate ? rectorate->Level() : 1, count), 1) + levels;
    return level > count ? 0 : (1 + _managers->GetTotalResourcesCapacityMultiplier()) * capacities[level - 1];
}
} // namespace Quendel
