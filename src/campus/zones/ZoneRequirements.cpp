/*
 * Answers whether a zone can go up one level, by combining its place in the hierarchy, the money
 * at hand and the prerequisites of the next level. The single checks are public too, so that
 * callers can ask for just one of them.
 */
#include "campus/zones/ZoneRequirements.h"

#include "campus/money/CurrencyService.h"
#include "campus/statistics/Statistics.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"

namespace Quendel
{
void ZoneRequirementsService::Inject(Container& container)
{
    container.Fill(_currency, _statistics);
}

bool ZoneRequirementsService::CanLevelUp(const TavrinZoneController& zone) const
{
    const int target = zone.Level() + 1;
    // The maximum is tested first, so costs and prerequisites are not looked up for a level beyond
    // it. A zone at level 2 is checked against level 3.
    return !zone.IsAtMaxLevel() && ParentsAreBuiltAndAreNotBuilding(zone) && !IsAnyChildBuilding(zone) &&
        HasEnoughtMoneyToLevelUp(zone, target) && MeetTheRequirements(zone, target);
}

bool ZoneRequirementsService::ParentsAreBuiltAndAreNotBuilding(const ZoneController& zone)
{
    const ZoneController* parent = zone.Hierarchy().ParentZone();
    // Climbs to the top of the hierarchy; one unbuilt or growing ancestor is enough to refuse, and
    // a zone without a parent passes.
    return !parent || (parent->IsBuilt() && !parent->Build().IsBuilding() && ParentsAreBuiltAndAreNotBuilding(*parent));
}

bool ZoneRequirementsService::IsAnyChildBuilding(const ZoneController& zone)
{
    // Searches the full depth, but leaves out the zone itself.
    return std::ranges::any_of(zone.Hierarchy().Children(),
        [](const ZoneController* child) { return child->Build().IsBuilding() || IsAnyChildBuilding(*child); });
}

bool ZoneRequirementsService::HasEnoughtMoneyToLevelUp(const TavrinZoneController& zone, int targetLevel) const
{
    return _currency->MoneyAmount() >= zone.Model().GetBuildMoneyCost(targetLevel);
}

bool ZoneRequirementsService::MeetTheRequirements(const TavrinZoneController& zone, int targetLevel) const
{
    return GetRequisitesToAcomplish(zone, targetLevel).empty();
}

std::vector<Prerequisite> ZoneRequirementsService::GetRequisitesToAcomplish(
    const TavrinZoneController& zone, int level) const
{
    return _statistics->Unmet(zone.Model().row.prerequisites.For(level));
}
} // namespace Quendel
