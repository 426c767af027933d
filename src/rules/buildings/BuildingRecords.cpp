/*
 * Reads a template's lists by level, and names the fields of both records to a Fields object.
 */
#include "rules/buildings/BuildingRecords.h"

#include "rules/resources/ResourcesWarehouse.h"

namespace Quendel
{
bool BuildingStaticModel::Reaches(int level) const
{
    // The shorter list sets the last level: 3 costs and 2 durations reach level 1.
    return HasLevel(build_cost_1, level) && HasLevel(build_duration, level);
}

std::vector<BuildingCost> BuildingStaticModel::CostsAt(int level) const
{
    // An empty resource list gives noResource, and an empty cost list 0. A level past the end
    // repeats the last entry, so Reaches must tell first whether the level exists.
    return {{AtLevel(build_resource_1, level, noResource), AtLevel(build_cost_1, level)},
        {AtLevel(build_resource_2, level, noResource), AtLevel(build_cost_2, level)}};
}

void BuildingStaticModel::Describe(Fields& fields)
{
    fields("id", id)("name", name)("width", width)("height", height)("category", category);
    fields("worker_required", worker_required);
    fields("build_resource_1", build_resource_1)("build_cost_1", build_cost_1);
    fields("build_resource_2", build_resource_2)("build_cost_2", build_cost_2);
    fields("build_duration", build_duration)("experience_reward", experience_reward);
    fields("main_building_requeriment", main_building_requeriment);
    fields("max_per_main_building_level", max_per_main_building_level);
    fields("resource_produced", resource_produced)("resource_production", resource_production);
    fields("resource_storage", resource_storage);
    fields("boost_cost", boost_cost)("boost_duration", boost_duration)("boost_factor", boost_factor);
    fields("produce_when_full", produce_when_full);
}

void BuildingDynamicModel::Describe(Fields& fields)
{
    // Kept to notice whether the fields replace lastProductionTime. The carry is a remainder
    // counted from the old time, so a new time makes it void.
    const int accountedUntil = lastProductionTime;
    fields("id", id)("templateId", templateId)("level", level)("storedResources", storedResources);
    fields("lastProductionTime", lastProductionTime)("startBuildTime", startBuildTime);
    fields("bIsBuilding", bIsBuilding)("bIsBoosted", bIsBoosted)("boostStartTime", boostStartTime);
    fields("position", position);
    if (lastProductionTime != accountedUntil)
        productionCarry = 0;
}
} // namespace Quendel
