/*
 * Looks up how much money can be held, in the list of the current city's static model, by the
 * level of the rectorate. A city must be loaded.
 */
#include "campus-game/CampusMeans.h"

#include "campus/city/TavrinCityModel.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"
#include "world/city/CitySystem.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>

namespace Quendel
{
void MoneyCurrencyCapacityProvider::Inject(Container& container)
{
    container.Fill(_cities, _zones);
}

double MoneyCurrencyCapacityProvider::CurrencyCapacity() const
{
    const auto& city = static_cast<TavrinCityModel&>(_cities->CurrentLoadedCity()->Model());
    const std::vector<float>& capacities = city.tavrinStaticModel.moneyCapacity;
    const ZoneController* rectorate = _zones->Find("T_RECTORATE");
    const int level = rectorate ? rectorate->Model().level : 1;
    // Level 1 reads index 0, and a level past the end reads the last entry. With an empty list,
    // at() throws.
    return capacities.at(std::min<size_t>(std::max(level - 1, 0), capacities.size() - 1));
}
} // namespace Quendel
