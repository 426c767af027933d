#pragma once

#include "campus/money/CurrencyService.h"

namespace Quendel
{
class CitySystem;
class ManagerMultipliersService;
class ZonesSystem;

/// The vault grows with the rectorate, and with the managers of capacity.
class MoneyCurrencyCapacityProvider : public Service, public ICurrencyCapacityProvider
{
public:
    double CurrencyCapacity() const override { return CapacityAhead(0); }
    double NextCurrencyCapacity() const override { return CapacityAhead(1); }

private:
    void Inject(Container& container) override;
    double CapacityAhead(int levels) const;

    CitySystem* _cities = nullptr;
    ManagerMultipliersService* _managers = nullptr;
    ZonesSystem* _zones = nullptr;
};
} // namespace Quendel
