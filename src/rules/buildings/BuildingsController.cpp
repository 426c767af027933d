/*
 * Keeps the registry of templates and buildings, counts workers, answers what may be built, and
 * writes down how operations ended. Both maps hold shared pointers by id, and
 * buildings_type_quantities runs beside them: Init sets a type to 0, and SetData adds one for each
 * building it takes in. Most rules work on a Site, a building paired with its template. Refuse and
 * RecordSuccess replace lastOperation whole, so it tells of the latest recorded outcome alone.
 * Call Init before SetData, since it puts the quantities of its types back to 0.
 */
#include "rules/buildings/BuildingsController.h"

#include "rules/Numbers.h"
#include "server-client/ErrorCodes.h"

#include <algorithm>

namespace Quendel
{
namespace
{
// Codes without a case of their own, such as BuildingsInvalidOperation, get the general message at
// the end.
std::string MessageOf(int errorCode, const std::string& id, const std::string& templateId)
{
    using namespace ErrorCodes;
    const std::string building = id + " with template " + templateId;
    switch (errorCode)
    {
    case BuildingsInvalidTemplateId: return "Missing template with id " + templateId;
    case BuildingsInvalidInstanceId: return "Missing instance with id " + id;
    case BuildingsMainBuildingMissing: return "Missing main building to build " + building;
    case BuildingsMaxQuantityReached: return "Max amount of buildings of type " + templateId + " when building " + id;
    case BuildingsInvalidDefinition:
        return "Building construction definition with template " + templateId + " is invalid.";
    case BuildingsMaxLevelReached: return "Building " + building + " has reached max level.";
    case BuildingsNoResources: return "Not enough resource to build " + building;
    case BuildingsNoProduction: return "Building " + building + " has no production defined.";
    case BuildingsInvalidMainBuildingLevel: return "Main building level requirement not met by " + building;
    case BuildingsInvalidId:
        return "Id " + id + " is not valid for new buildings. It should contain at least a letter.";
    case BuildingUsedId: return "Id " + id + " is already in use by another building. Use unique Ids.";
    case BuildingStateInvalid: return "Building " + building + " is in a state where the operation can't be performed.";
    case BuildingsWorkerNotAvailable: return "Building " + building + " needs a worker but there is none available.";
    default: return "Invalid operation over " + building;
    }
}
} // namespace

void BuildingsController::Init(std::string_view buildingsJson)
{
    std::vector<BuildingStaticModel> rows;
    FromJson(buildingsJson, rows);
    for (const BuildingStaticModel& row : rows)
    {
        // An id that is already registered gets the new template. Buildings look theirs up by id
        // each time, so they follow it at once.
        buildings_templates[row.id] = std::make_shared<BuildingStaticModel>(row);
        buildings_type_quantities[row.id] = 0;
    }
}

void BuildingsController::Clear()
{
    ClearData();
    ClearTemplates();
}

void BuildingsController::ClearTemplates()
{
    buildings_templates.clear();
}

// The quantities count the buildings, so they must go together. A type without an entry counts as
// 0 in QuantityOf.
void BuildingsController::ClearData()
{
    buildings_data.clear();
    buildings_type_quantities.clear();
}

void BuildingsController::SetTemplates(const std::vector<Template>& templates)
{
    for (const Template& row : templates)
        buildings_templates[row->id] = row;
}

void BuildingsController::SetData(const std::vector<Data>& buildings)
{
    // Skipping a taken id also keeps its type from being counted twice. The pointers are read
    // unchecked, so none may be null.
    for (const Data& building : buildings)
        if (!buildings_data.contains(building->id))
        {
            buildings_data[building->id] = building;
            ++buildings_type_quantities[building->templateId];
        }
}

int BuildingsController::QuantityOf(const std::string& templateId) const
{
    // Find adds no entry for an unknown type, as indexing the map would.
    const int* quantity = buildings_type_quantities.Find(templateId);
    return quantity ? *quantity : 0;
}

BuildingsController::Template BuildingsController::GetTemplate(const std::string& id) const
{
    const Template* row = buildings_templates.Find(id);
    return row ? *row : nullptr;
}

BuildingsController::Data BuildingsController::GetData(const std::string& id) const
{
    const Data* building = buildings_data.Find(id);
    return building ? *building : nullptr;
}

void BuildingsController::RemoveData(const std::string& id)
{
    buildings_data.erase(id);
}

std::string BuildingsController::TemplatesList() const
{
    std::string list = "[";
    for (const auto& [id, row] : buildings_templates)
        list += id + ",";
    return list + "]";
}

bool BuildingsController::IsValidId(const std::string& id) const
{
    // ASCII letters count, in either case: "7_b" is valid, "7_1" is not. An empty id has no letter
    // and fails.
    return std::ranges::any_of(id, [](char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); });
}

bool BuildingsController::IsIdAvailable(const std::string& id) const
{
    return !GetData(id);
}

// Adds up the storage of the buildings that produce this worker. With storage {1, 2}, one building
// at level 0 and one at level 1 give 3.
int BuildingsController::CalculateWorkerCapacity(const std::string& workerId) const
{
    int capacity = 0;
    for (const auto& [building, row] : Sites())
    {
        const int level = ClampedTo(row->resource_storage, building->level);
        // A building at level -1 must be left out explicitly, because the clamped level would
        // credit it with the storage of level 0.
        if (building->level >= 0 && AtLevel(row->resource_produced, level) == workerId)
            capacity += AtLevel(row->resource_storage, level);
    }
    return capacity;
}

// Each construction holds one worker, so counting the buildings at work is enough. Those with an
// unknown template are left out by Sites.
int BuildingsController::CalculateWorkersInUse(const std::string& workerId) const
{
    return static_cast<int>(std::ranges::count_if(Sites(),
        [&](const Site& site) { return site.building->bIsBuilding == 1 && site.row->worker_required == workerId; }));
}

bool BuildingsController::IsWorkerAvailable(const std::string& workerId, bool recordOperation)
{
    const int idle = resources->Get(workerId);
    if (recordOperation)
    {
        const int inUse = CalculateWorkersInUse(workerId);
        const int capacity = CalculateWorkerCapacity(workerId);
        // This refuses even while a worker is idle: with 2 at work, a capacity of 2 and 1 idle,
        // the answer is no.
        if (inUse >= capacity)
        {
            lastOperation = GenerateAllWorkersUsedError(inUse, capacity, idle);
            return false;
        }
    }
    return idle > 0;
}

// A worker taken here must come back through FreeWorker, or the player has one less for good,
// since the warehouse amount is the sole count of idle ones.
void BuildingsController::UseWorker(const std::string& workerId)
{
    resources->Spend(workerId, 1);
}

void BuildingsController::FreeWorker(const std::string& workerId)
{
    resources->Store(workerId, 1);
}

bool BuildingsController::RequiresWorker(const std::string& templateId) const
{
    const Template row = GetTemplate(templateId);
    // False for an unknown template too, so a true result lets callers read the template without a
    // test.
    return row && row->worker_required != noResource;
}

// The limit is read at the main building's level. With limits {1, 2} and one building standing,
// level 0 gives 1 < 1 and refuses, while level 1 allows a second. An empty list gives a limit of
// 0.
bool BuildingsController::CanBeBuiltByQuantity(const std::string& templateId) const
{
    const Template row = GetTemplate(templateId);
    const Data main = GetData(main_building_id);
    return row && main && QuantityOf(templateId) < AtLevel(row->max_per_main_building_level, main->level);
}

bool BuildingsController::CanBeBuiltByLevel(const std::string& templateId, int level) const
{
    const Data main = GetData(main_building_id);
    // A main building still on its way to level 0 is at -1, which fails even a requirement of 0.
    return GetTemplate(templateId) && main && main->level >= GetMainBuildingRequirement(templateId, level);
}

bool BuildingsController::CanBeBuiltByResources(const std::string& templateId, int level) const
{
    const Template row = GetTemplate(templateId);
    // HasLevel is needed because CostsAt would answer for a level past the end with the costs of
    // the last one.
    return row && HasLevel(row->build_cost_1, level) && CanAfford(row->CostsAt(level));
}

int BuildingsController::GetMainBuildingRequirement(const std::string& templateId, int level) const
{
    const Template row = GetTemplate(templateId);
    // An unknown template gives 0, the same as no requirement, so CanBeBuiltByLevel tests for the
    // template itself.
    return row ? AtLevel(row->main_building_requeriment, level) : 0;
}

bool BuildingsController::HasEnoughResources(const std::string& resource, int amount) const
{
    // A cost in noResource is met whatever its amount, so an unused second cost can't block a
    // building.
    return resource == noResource || resources->Get(resource) >= amount;
}

bool BuildingsController::CanAfford(const std::vector<BuildingCost>& costs) const
{
    OrderedMap<std::string, double> totals; // both costs may be in one resource
    return std::ranges::all_of(costs, [&](const BuildingCost& cost) {
        // Each cost is added to the total of its resource before the test. Against 100 units,
        // costs of 60 and 50 in one resource pass at 60 and fail at 110. The sum is a double, so
        // it can't overflow before it is cut to an int.
        return HasEnoughResources(cost.resource, SaturatedInt(totals[cost.resource] += cost.amount));
    });
}

// Builds the record without storing it; Refuse does that. Resources, amounts and experience stay
// empty, as a failure moves nothing.
BuildingOperationRecord BuildingsController::GenerateError(
    int errorCode, const std::string& dataId, const std::string& templateId) const
{
    return {{time, false, MessageOf(errorCode, dataId, templateId), errorCode}, dataId, templateId};
}

BuildingOperationRecord BuildingsController::GenerateAllWorkersUsedError(
    int currentWorkersUsed, int workersCapacity, int workersInResources) const
{
    const std::string message = "There are " + std::to_string(currentWorkersUsed) + "/" +
        std::to_string(workersCapacity) +
        " workers being used, so no more workers can be used. (Workers in resources = " +
        std::to_string(workersInResources);
    // The shortage concerns a kind of worker and not one building, so both ids stay empty.
    return {{time, false, message, ErrorCodes::BuildingsMaxWorkersUsed}};
}

BuildingsController::Data BuildingsController::NeedData(const std::string& id)
{
    Data building = GetData(id);
    if (!building)
        Refuse(ErrorCodes::BuildingsInvalidInstanceId, id, "");
    return building;
}

BuildingsController::Template BuildingsController::NeedTemplate(const std::string& templateId)
{
    Template row = GetTemplate(templateId);
    if (!row)
        Refuse(ErrorCodes::BuildingsInvalidTemplateId, "", templateId);
    return row;
}

// The template is looked up only if the building exists, so the failure recorded for a missing
// building isn't replaced by a second one.
BuildingsController::Site BuildingsController::NeedSite(const std::string& id)
{
    const Data building = NeedData(id);
    return {building, building ? NeedTemplate(building->templateId) : nullptr};
}

// The result holds its own shared pointers, so it stays usable if the registry changes while a
// caller goes through it.
std::vector<BuildingsController::Site> BuildingsController::Sites() const
{
    std::vector<Site> sites;
    for (const auto& [id, building] : buildings_data)
        if (Template row = GetTemplate(building->templateId))
            sites.push_back({building, std::move(row)});
    return sites;
}

// The constant false lets a check record its failure and leave in one statement.
bool BuildingsController::Refuse(int errorCode, const std::string& dataId, const std::string& templateId)
{
    lastOperation = GenerateError(errorCode, dataId, templateId);
    return false;
}

bool BuildingsController::Refuse(int errorCode, const BuildingDynamicModel& building)
{
    return Refuse(errorCode, building.id, building.templateId);
}

void BuildingsController::RecordSuccess(
    const std::string& dataId, const std::string& templateId, const std::vector<BuildingCost>& moved, int xp)
{
    // The costs are split into two lists that must stay equally long, entry by entry. A cost in
    // noResource is listed too, so the costs of a level always give two entries.
    BuildingOperationRecord record{{time, true, "", ErrorCodes::BuildingsNone}, dataId, templateId, {}, {}, xp};
    for (const auto& [resource, amount] : moved)
    {
        record.resources.push_back(resource);
        record.amounts.push_back(amount);
    }
    lastOperation = std::move(record);
}

void BuildingsController::RecordSuccess(
    const BuildingDynamicModel& building, const std::vector<BuildingCost>& moved, int xp)
{
    RecordSuccess(building.id, building.templateId, moved, xp);
}
} // namespace Quendel
