#include "campus/zones/ZoneRequirements.h"

#include "campus/builders/Builders.h"
#include "campus/money/CurrencyService.h"
#include "campus/statistics/Statistics.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"

namespace Quendel
{
void ZoneRequirementsService::Inject(Container& container)
{
    container.Fill(_currency, _statistics, _builders);
}

bool ZoneRequirementsService::CanLevelUp(const TavrinZoneController& zone) const
{
    const int target = zone.Level() + 1;
    return !zone.IsAtMaxLevel() && ParentsAreBuiltAndAreNotBuilding(zone) && !IsAnyChildBuilding(zone) &&
        HasEnoughtMoneyToLevelUp(zone, target) && MeetTheRequirements(zone, target);
}

bool ZoneRequirementsService::ParentsAreBuiltAndAreNotBuilding(const ZoneController& zone)
{
    const ZoneController* parent = zone.Hierarchy().ParentZone();
    return !parent || (parent->IsBuilt() && !parent->Build().IsBuilding() && ParentsAreBuiltAndAreNotBuilding(*parent));
}

bool ZoneRequirementsService::IsAnyChildBuilding(const ZoneController& zone)
{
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

bool ZoneRequirementsService::HaveEnoughBuilders(const TavrinZoneController& zone) const
{
    return _builders->AreEnoughBuildersIdle(zone.Model().GetBuildersNeeded());
}

std::vector<ZoneRequisite> ZoneRequirementsService::GetRequisites(const TavrinZoneController& zone, int level)
{
    if (!zone.Model().HasRequisites(level))
        return {};
    const std::vector<std::string> ids = zone.Model().GetRequisites(level);
    const std::vector<int> goals = zone.Model().GetRequisitesGoals(level);
    std::vector<ZoneRequisite> all;
    for (size_t i = 0; i < std::min(ids.size(), goals.size()); ++i)
        all.push_back({ids[i], goals[i]});
    return all;
}

std::vector<ZoneRequisite> ZoneRequirementsService::GetRequisitesToAcomplish(
    const TavrinZoneController& zone, int level) const
{
    std::vector<ZoneRequisite> unmet = GetRequisites(zone, level);
    std::erase_if(unmet, [this](const ZoneRequisite& it) { return _statistics->GetInt(it.statisticId) >= it.goal; });
    return unmet;
}
} // namespace Quendel
