#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class CurrencyService;
class Frames;
class InvestigationController;
class InvestigationSystem;
class StatisticsSystem;
class TavrinZoneController;
class ZoneRequirementsService;
class ZonesSystem;

/// What to do next: the dearest construction and the dearest research that the player can pay now.
class BuildAdviceService : public Service
{
public:
    /// What can be started, or what runs, may have changed. It comes at most once a frame, when all that belongs to
    /// the change has happened: a construction is paid before it starts.
    Event<> onChanged;

    // Each may be none.
    /// Never a level that takes no time.
    TavrinZoneController* GetBuildingAdvice() const;
    InvestigationController* GetInvestigationAdvice() const;
    bool IsThereAnyAdvice() const { return GetBuildingAdvice() || GetInvestigationAdvice(); }

    std::vector<InvestigationController*> AvailableInvestigations() const;

private:
    void Inject(Container& container) override;
    void Awake() override;
    bool CanBeBuiltOrUpgraded(const TavrinZoneController& zone) const;

    CurrencyService* _currency = nullptr;
    Frames* _frames = nullptr;
    InvestigationSystem* _investigations = nullptr;
    StatisticsSystem* _statistics = nullptr;
    ZoneRequirementsService* _requirements = nullptr;
    ZonesSystem* _zones = nullptr;

    bool _hasChanged = true;
};
} // namespace Quendel
