#pragma once

#include "campus/money/CurrencyService.h"
#include "campus/zones/ZoneRequirements.h"

namespace Quendel
{
class CitySystem;
class UserModel;
class ZonesSystem;

/// The vault grows with the rectorate.
class MoneyCurrencyCapacityProvider : public Service, public ICurrencyCapacityProvider
{
    void Inject(Container& container) override;
    double CurrencyCapacity() const override;

    CitySystem* _cities = nullptr;
    ZonesSystem* _zones = nullptr;
};

/// What the campus has to build with. Of the statistics it knows the zones' levels.
class CampusMeans : public Service, public IZoneRequirementsProvider
{
    void Inject(Container& container) override;
    double MoneyAmount() const override { return _currency->MoneyAmount(); }
    int GetStatistic(const std::string& id) const override;

    CurrencyService* _currency = nullptr;
    ZonesSystem* _zones = nullptr;
};
} // namespace Quendel
