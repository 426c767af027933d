#include "campus-game/CampusMeans.h"

#include "campus/city/TavrinCityModel.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"
#include "server-client/UserModel.h"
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
    return capacities.at(std::min<size_t>(std::max(level - 1, 0), capacities.size() - 1));
}

void CampusMeans::Inject(Container& container)
{
    container.Fill(_currency, _zones);
}

int CampusMeans::GetStatistic(const std::string& id) const
{
    constexpr std::string_view ending = "_LVL";
    const ZoneController* zone = id.ends_with(ending) ? _zones->Find(id.substr(0, id.size() - ending.size())) : nullptr;
    return zone ? zone->Model().level : 0;
}
} // namespace Quendel
