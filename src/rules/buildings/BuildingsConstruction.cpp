/*
 * Starts, finishes, cancels and prices the construction of buildings, and makes its checks before
 * its changes. The operations get their building and template from the Need methods, which record
 * a failure themselves, so that the operation just returns. Create registers a building at level
 * -1 and hands it to Build, which takes the worker and the price and sets bIsBuilding; the level
 * rises when the construction ends. CreateInstantly goes through BuildInstantly, which runs the
 * same Build with a lent worker. Operations that call one another pass false for recordOperation,
 * so that the outer one's record stays in lastOperation.
 */
#include "rules/buildings/BuildingsController.h"

#include "rules/Numbers.h"
#include "server-client/ErrorCodes.h"

namespace Quendel
{
using namespace ErrorCodes;

bool BuildingsController::Create(
    const std::string& id, const std::string& templateId, bool spendResources, bool recordOperation)
{
    const Template row = NeedTemplateToCreate(id, templateId);
    if (!row)
        return false;
    // Build checks price and worker too, but by then the building is registered, and a refusal
    // would leave it behind at level -1.
    if (spendResources && !CanAfford(row->CostsAt(0)))
        return Refuse(BuildingsNoResources, id, templateId);
    if (!CheckWorker(id, templateId))
        return false;

    Register(id, templateId);
    if (recordOperation)
        RecordSuccess(id, templateId, row->CostsAt(0));
    return Build(id, 0, spendResources, false);
}

bool BuildingsController::CreateInstantly(
    const std::string& id, const std::string& templateId, bool spendResources, bool recordOperation)
{
    const Template row = NeedTemplateToCreate(id, templateId);
    if (!row)
        return false;
    // BuildInstantly works out its price again after Register. Both prices come from PremiumCostOf
    // at level 0, so the check here holds for the payment there. No worker is checked, since
    // BuildWithoutWaiting lends one.
    const BuildingCost price{resources->GetPremiumId(), CalculateCreatePremiumCost(templateId, false)};
    if (spendResources && !CanAfford({price}))
        return Refuse(BuildingsNoResources, id, templateId);

    Register(id, templateId);
    if (recordOperation)
        RecordSuccess(id, templateId, {price}, AtLevel(row->experience_reward, 0));
    return BuildInstantly(id, 0, spendResources, false);
}

bool BuildingsController::Build(const std::string& id, int level, bool spendResources, bool recordOperation)
{
    const Site site = NeedSiteToBuild(id, level);
    if (!site)
        return false;
    const auto& [building, row] = site;
    // HasLevel comes first because AtLevel repeats the last entry. With durations {10, -1}, level
    // 2 would read -1 and be called invalid, where it is past the last level.
    if (HasLevel(row->build_duration, level) && AtLevel(row->build_duration, level) < 0)
        return Refuse(BuildingsInvalidDefinition, *building);
    if (!row->Reaches(level))
        return Refuse(BuildingsMaxLevelReached, *building);
    if (!CheckWorker(id, building->templateId))
        return false;
    // Without spending the list is empty, which passes CanAfford and makes the loop below take
    // nothing.
    const auto costs = spendResources ? row->CostsAt(level) : std::vector<BuildingCost>();
    if (!CanAfford(costs))
        return Refuse(BuildingsNoResources, *building);

    // The checks end here, since from now on worker and price are being taken. EndConstruction
    // gives the worker back.
    if (RequiresWorker(building->templateId))
        UseWorker(row->worker_required);
    for (const auto& [resource, amount] : costs)
        if (resource != noResource)
            resources->Spend(resource, amount);
    StartConstruction(*building);
    if (recordOperation)
        RecordSuccess(*building, costs);
    if (AtLevel(row->build_duration, level) == 0)
        CompleteLevel(site); // FinishBuild could still refuse, after all has been paid
    return true;
}

bool BuildingsController::BuildInstantly(const std::string& id, int level, bool spendResources, bool recordOperation)
{
    const Site site = NeedSiteToBuild(id, level);
    if (!site)
        return false;
    const auto& [building, row] = site;
    if (!row->Reaches(level))
        return Refuse(BuildingsMaxLevelReached, *building);
    if (AtLevel(row->build_duration, level) < 0)
        return Refuse(BuildingsInvalidDefinition, *building);
    const BuildingCost price{
        resources->GetPremiumId(), spendResources ? CalculateBuildPremiumCost(id, level, false) : 0};
    if (spendResources && !CanAfford({price}))
        return Refuse(BuildingsNoResources, *building);
    // Build makes checks of its own and may refuse, so the premium is spent after it has
    // succeeded.
    if (!BuildWithoutWaiting(site, level))
        return false;

    if (spendResources)
        resources->Spend(price.resource, price.amount);
    // The level has already risen here, so it picks the reward of the level just built.
    if (recordOperation)
        RecordSuccess(*building, {price}, AtLevel(row->experience_reward, building->level));
    return true;
}

bool BuildingsController::FinishBuild(const std::string& id, bool recordOperation)
{
    const Site site = NeedSiteUnderConstruction(id);
    if (!site)
        return false;
    if (SecondsLeft(site, site.building->level + 1) > 0)
        return Refuse(BuildingsInvalidOperation, *site.building);

    const int xp = CompleteLevel(site);
    if (recordOperation)
        RecordSuccess(*site.building, {}, xp);
    return true;
}

bool BuildingsController::FinishBuildInstantly(const std::string& id, bool spendResources, bool recordOperation)
{
    const Site site = NeedSiteUnderConstruction(id);
    if (!site)
        return false;
    const int level = site.building->level + 1;
    if (AtLevel(site.row->build_duration, level) < 0)
        return Refuse(BuildingsInvalidDefinition, *site.building);
    // This converts the seconds left, without the level's two resource costs, which belong to the
    // start of the construction.
    const int cost = resources->CalculateConversionToPremium(timeResource, SecondsLeft(site, level));
    if (spendResources && resources->GetPremium() < cost)
        return Refuse(BuildingsNoResources, *site.building);

    if (spendResources)
        resources->Spend(resources->GetPremiumId(), cost);
    const int xp = CompleteLevel(site);
    if (recordOperation)
        RecordSuccess(*site.building, {{resources->GetPremiumId(), cost}}, xp);
    return true;
}

bool BuildingsController::CancelBuild(const std::string& id, bool recordOperation)
{
    const Site site = NeedSiteUnderConstruction(id);
    if (!site)
        return false;

    // The level rises on completion, so the one under construction is still level + 1.
    const auto refund = site.row->CostsAt(site.building->level + 1);
    for (const auto& [resource, amount] : refund)
        resources->Store(resource, amount);
    EndConstruction(site);
    if (recordOperation)
        RecordSuccess(*site.building, refund);
    // Cancelling leaves the level as it was, so -1 means that level 0 was still being built.
    // Destroy gets false to keep the record of the refund.
    return site.building->level != -1 || Destroy(id, false);
}

bool BuildingsController::Destroy(const std::string& id, bool recordOperation)
{
    const Data building = NeedData(id);
    if (!building)
        return false;

    // The local pointer shares the record, so its ids can still be read once it has left the
    // registry. RemoveData leaves the quantity alone, so it is lowered here.
    RemoveData(building->id);
    --buildings_type_quantities[building->templateId];
    if (recordOperation)
        RecordSuccess(*building);
    return true;
}

bool BuildingsController::CheckBuildCompletion(const std::string& id, bool recordOperation)
{
    const Site site = NeedSite(id);
    if (!site)
        return false;
    const bool done = SecondsLeft(site, site.building->level + 1) < 0;
    if (!done && recordOperation)
        RecordSuccess(*site.building);
    return done;
}

int BuildingsController::CalculateBuildRemainingTime(const std::string& id, int level, bool recordOperation)
{
    const Site site = NeedSite(id);
    if (!site)
        return -1;
    // A level past the last cost counts as the last one: with 3 costs, level 5 is read as 2.
    const int left = SecondsLeft(site, ClampedTo(site.row->build_cost_1, level));
    if (left >= 0 && recordOperation)
        RecordSuccess(*site.building);
    return std::max(left, 0);
}

int BuildingsController::CalculateCreatePremiumCost(const std::string& templateId, bool recordOperation)
{
    const Template row = NeedTemplate(templateId);
    if (!row)
        return -1;
    // No building exists yet, so the record has an empty building id.
    if (recordOperation)
        RecordSuccess("", templateId);
    return PremiumCostOf(*row, 0);
}

int BuildingsController::CalculateBuildPremiumCost(const std::string& id, int level, bool recordOperation)
{
    const Site site = NeedSite(id);
    if (!site)
        return -1;
    if (recordOperation)
        RecordSuccess(*site.building);
    return PremiumCostOf(*site.row, ClampedTo(site.row->build_cost_1, level));
}

int BuildingsController::CalculateFinishPremiumCost(const std::string& id, int level, bool recordOperation)
{
    const Site site = NeedSite(id);
    if (!site)
        return -1;
    // Once the time is up this is 0 and not negative, so no negative time is converted.
    const int left = CalculateBuildRemainingTime(id, ClampedTo(site.row->build_duration, level), false);
    if (recordOperation)
        RecordSuccess(*site.building);
    return resources->CalculateConversionToPremium(timeResource, left);
}

// The first check that fails is the one recorded. NeedTemplate and CheckMainBuilding record their
// own failures, and the chain then falls through to the null result.
BuildingsController::Template BuildingsController::NeedTemplateToCreate(
    const std::string& id, const std::string& templateId)
{
    if (!IsValidId(id))
        Refuse(BuildingsInvalidId, id, "");
    else if (!IsIdAvailable(id))
        Refuse(BuildingUsedId, id, "");
    else if (Template row = NeedTemplate(templateId); row && CheckMainBuilding(id, templateId, 0))
    {
        // Reaches must come first: it proves that the duration list has the entry 0 that is then
        // read directly.
        if (row->Reaches(0) && row->build_duration[0] >= 0)
            return row;
        Refuse(BuildingsInvalidDefinition, id, templateId);
    }
    return nullptr;
}

BuildingsController::Site BuildingsController::NeedSiteToBuild(const std::string& id, int level)
{
    // GetData records nothing, so a missing building is left for NeedSite to report. In the second
    // branch a valid site proves that `building` isn't null.
    if (const Data building = GetData(id); building && building->bIsBuilding == 1)
        Refuse(BuildingStateInvalid, *building);
    else if (Site site = NeedSite(id); site && CheckMainBuilding(id, building->templateId, level))
        return site;
    return {};
}

BuildingsController::Site BuildingsController::NeedSiteUnderConstruction(const std::string& id)
{
    Site site = NeedSite(id);
    // An empty site is passed on as it is, because NeedSite has already recorded why. Callers test
    // it before use.
    if (!site || site.building->bIsBuilding != 0)
        return site;
    Refuse(BuildingStateInvalid, *site.building);
    return {};
}

bool BuildingsController::CheckMainBuilding(const std::string& id, const std::string& templateId, int level)
{
    // The main building is exempt, as it could otherwise not be created before it exists.
    if (id == main_building_id)
        return true;
    if (!GetData(main_building_id))
        return Refuse(BuildingsMainBuildingMissing, id, templateId);
    // Create comes here twice, before and after Register. With a maximum of 1, the second pass
    // would count the new building itself and refuse it, so the quantity is tested just for an
    // unregistered id.
    const bool isNew = !GetData(id);
    if (isNew && !CanBeBuiltByQuantity(templateId))
        return Refuse(BuildingsMaxQuantityReached, id, templateId);
    if (!CanBeBuiltByLevel(templateId, level))
        return Refuse(BuildingsInvalidMainBuildingLevel, id, templateId);
    return true;
}

bool BuildingsController::CheckWorker(const std::string& id, const std::string& templateId)
{
    // RequiresWorker is false for an unknown template, so the pointer is read only if there is
    // one.
    if (RequiresWorker(templateId) && !IsWorkerAvailable(GetTemplate(templateId)->worker_required))
        return Refuse(BuildingsWorkerNotAvailable, id, templateId);
    return true;
}

int BuildingsController::PremiumCostOf(const BuildingStaticModel& row, int level) const
{
    // The sum is a double so that large parts can't overflow an int: 2000000000 and 1000000000
    // give 2147483647 in the end.
    double total = resources->CalculateConversionToPremium(timeResource, AtLevel(row.build_duration, level));
    for (const auto& [resource, amount] : row.CostsAt(level))
        total += resources->CalculateConversionToPremium(resource, amount);
    return SaturatedInt(total);
}

// A construction begun at 100 for 60 seconds has 1 left at 159, 0 at 160, when FinishBuild accepts
// it, and -1 at 161, when CheckBuildCompletion turns true. The double keeps a late start plus a
// long duration from overflowing.
int BuildingsController::SecondsLeft(const Site& site, int level) const
{
    const double duration = AtLevel(site.row->build_duration, level);
    return SaturatedInt(site.building->startBuildTime + duration - time);
}

// The fields not given here keep their defaults, among them level -1. SetData also counts the
// building, but silently skips an id that is taken, so the id must be checked before.
void BuildingsController::Register(const std::string& id, const std::string& templateId)
{
    SetData({std::make_shared<BuildingDynamicModel>(id, templateId)});
}

// Build insists on an idle worker, so one is added first. From 0 idle the loan makes 1 and Build
// takes it, back to 0. With a duration of 0, Build also completes the level and frees the worker,
// and with a refusal it takes none; in both cases 1 is left, and the loan is taken back below.
bool BuildingsController::BuildWithoutWaiting(const Site& site, int level)
{
    const auto& [building, row] = site;
    const bool lendsWorker = RequiresWorker(building->templateId);
    if (lendsWorker)
        FreeWorker(row->worker_required);
    const bool isBuilt = Build(building->id, level, false, false);
    if (building->bIsBuilding == 1) // it keeps the lent worker, so the player has as many as before
    {
        // Build has started a construction that takes time, so it is ended by hand.
        // EndConstruction would free the worker and leave the player one too many.
        building->bIsBuilding = 0;
        ++building->level;
    }
    else if (lendsWorker)
        UseWorker(row->worker_required);
    return isBuilt;
}

void BuildingsController::StartConstruction(BuildingDynamicModel& building)
{
    // The flag must be set before UpdateBoostState, which ends the boost of a building under
    // construction.
    building.bIsBuilding = 1;
    building.startBuildTime = time;
    RestartProduction(building);
    UpdateBoostState(building.id, false);
}

// CancelBuild and CompleteLevel share this, so it leaves the level to them. It returns the worker
// that Build took, and must run once for each construction.
void BuildingsController::EndConstruction(const Site& site)
{
    site.building->bIsBuilding = 0;
    RestartProduction(*site.building);
    if (RequiresWorker(site.building->templateId))
        FreeWorker(site.row->worker_required);
}

int BuildingsController::CompleteLevel(const Site& site)
{
    EndConstruction(site);
    // The level rises before the reward is read: a new building goes from -1 to 0 and earns entry
    // 0.
    return AtLevel(site.row->experience_reward, ++site.building->level);
}
} // namespace Quendel
