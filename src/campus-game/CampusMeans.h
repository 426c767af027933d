#pragma once

#include "campus/money/CurrencyService.h"

namespace Quendel
{
class CitySystem;
class ZonesSystem;

/// The vault grows with the rectorate.
class MoneyCurrencyCapacityProvider : public Service, public ICurrencyCapacityProvider
{
    void Inject(Container& container) override;
    double CurrencyCapacity() const override;

    CitySystem* _cities = nullptr;
    ZonesSystem* _zones = nullptr;
};
} // namespace Quendel
