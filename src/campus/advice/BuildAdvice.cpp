/*
 * Picks the dearest candidate among the zones and the research that can start now, and works it
 * out anew at each question. Events of money, statistics, zones and research only raise
 * _hasChanged; the Layout step of the frame turns however many there were into one onChanged.
 */
#include "campus/advice/BuildAdvice.h"

#include "campus/money/CurrencyService.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/statistics/Statistics.h"
#include "campus/zones/TavrinZoneController.h"
#include "campus/zones/ZoneRequirements.h"
#include "engine/objects/Container.h"
#include "engine/time/Frames.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>

namespace Quendel
{
namespace
{
template <class T>
T* Dearest(const std::vector<T*>& candidates, auto costOf)
{
    // std::ranges::max must not be given an empty range. Of equal costs the first wins.
    return candidates.empty() ? nullptr : std::ranges::max(candidates, {}, costOf);
}
} // namespace

void BuildAdviceService::Inject(Container& container)
{
    container.Fill(_currency, _frames, _investigations, _statistics, _requirements, _zones);
}

void BuildAdviceService::Awake()
{
    // Takes whatever arguments an event brings, so one handler serves them all.
    const auto note = [this](auto&&...) { _hasChanged = true; };
    _currency->OnAmountAdded().Call(this, note);
    _currency->OnAmountSpent().Call(this, note);
    _statistics->onStatisticIntValueChanged.Call(this, note); // the prerequisites
    _zones->onZoneBuildStarted.Call(this, note);
    _zones->onZoneBuildFinished.Call(this, note);
    _investigations->onInvestigationStartedLeveling.Call(this, note);
    _investigations->onInvestigationFinishedLeveling.Call(this, note);
    _frames->On(Frames::Layout, this, [this](float) {
        // Lowered before the event, so a change that a listener causes is kept for the next
        // Layout. The flag starts raised, which gives one onChanged at the first.
        if (std::exchange(_hasChanged, false))
            onChanged();
    });
}

bool BuildAdviceService::CanBeBuiltOrUpgraded(const TavrinZoneController& zone) const
{
    // The duration is that of the level to come: a zone at level 2 is asked about level 3.
    return _requirements->CanLevelUp(zone) && !zone.IsBuilding() && zone.Model().GetBuildDuration(zone.Level() + 1) > 0;
}

TavrinZoneController* BuildAdviceService::GetBuildingAdvice() const
{
    return Dearest(_zones->Find<TavrinZoneController>([this](auto& zone) { return CanBeBuiltOrUpgraded(zone); }),
        [](const TavrinZoneController* zone) { return zone->Model().GetBuildMoneyCost(zone->Level() + 1); });
}

std::vector<InvestigationController*> BuildAdviceService::AvailableInvestigations() const
{
    return _investigations->FindAll([this](auto& it) { return it.CanBeInvestigated(_currency->MoneyAmount()); });
}

InvestigationController* BuildAdviceService::GetInvestigationAdvice() const
{
    return Dearest(AvailableInvestigations(), [](const auto* research) { return research->Model().LevelUpCost(); });
}
} // namespace Quendel
