#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class CitySystem;
class ZonesSystem;

/// The campus's reputation, which grows with the money that its built levels have cost.
class PrestigeProvider : public Service
{
public:
    Event<int> onPrestigeUpdated;

    /// -1 until the campus has loaded.
    int GetCurrentPrestige() const { return _cachedPrestige; }
    /// When the campus has loaded, and after each construction.
    void RefreshPrestige();
    /// Of every level of every built zone.
    double GetMoneyCost() const;

private:
    void Inject(Container& container) override;

    ZonesSystem* _zones = nullptr;
    CitySystem* _cities = nullptr;
    int _cachedPrestige = -1;
};
} // namespace Quendel
