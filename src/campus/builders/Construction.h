#pragma once

#include "campus/money/GemsJob.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class BuildersService;
class CurrencyService;
class TavrinZoneController;
class ZoneRequirementsService;
class ZonesSystem;

/// Sells the zones' next levels.
class ConstructionService : public Service
{
public:
    /// Pays for it and sends a builder. False, and nothing happens, while the zone is being built, if it can't level
    /// up, or with too few builders idle.
    [[nodiscard]] bool BuyLevel(TavrinZoneController& zone);
    /// If a zone lacks nothing but builders, the construction that gives them back soonest. Otherwise none.
    TavrinZoneController* WaitsFor(const TavrinZoneController& zone) const;

private:
    void Inject(Container& container) override;
    bool LacksAtMostBuilders(const TavrinZoneController& zone) const;

    BuildersService* _builders = nullptr;
    CurrencyService* _purse = nullptr;
    ZoneRequirementsService* _requirements = nullptr;
    ZonesSystem* _zones = nullptr;
};

/// Its construction.
GemsJob JobOf(TavrinZoneController& zone);
} // namespace Quendel
