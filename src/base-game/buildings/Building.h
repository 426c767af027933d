#pragma once

#include "game-data/DataWarehouse.h"
#include "rules/buildings/BuildingRecords.h"

namespace Quendel
{
/// A building of the player with its template. The rules and the player's data hold the same record, so it always
/// tells the present state.
struct Building
{
    const BuildingStaticModel* Template = nullptr;
    std::shared_ptr<BuildingDynamicModel> Data;

    const std::string& Id() const { return Data->id; }
    const std::string& TemplateId() const { return Template->id; }
    /// -1 until it has first been finished.
    int Level() const { return Data->level; }
    int MaxLevel() const { return static_cast<int>(Template->build_duration.size()) - 1; }
    bool IsBuilding() const { return Data->bIsBuilding != 0; }
    bool IsBoosted() const { return Data->bIsBoosted != 0; }

    // A level beyond a list reads its nearest end. A level has the costs 0 and 1; any other is 0 of "none".
    std::string GetBuildResource(int level, int resourceIndex) const { return Cost(level, resourceIndex).resource; }
    int GetBuildCost(int level, int resourceIndex) const { return Cost(level, resourceIndex).amount; }
    int GetBuildDuration(int level) const { return AtLevel(Template->build_duration, level); }
    int GetExperienceReward(int level) const { return AtLevel(Template->experience_reward, level); }
    int GetMainBuildingRequirement(int level) const { return AtLevel(Template->main_building_requeriment, level); }
    int GetMaxPerMainBuildingLevel(int mainBuildingLevel) const
    {
        return AtLevel(Template->max_per_main_building_level, mainBuildingLevel);
    }
    std::string GetResourceProduced(int level) const { return AtLevel(Template->resource_produced, level); }
    int GetResourceProduction(int level) const { return AtLevel(Template->resource_production, level); }
    int GetResourceStorage(int level) const { return AtLevel(Template->resource_storage, level); }
    int GetBoostCost(int level) const { return AtLevel(Template->boost_cost, level); }

private:
    BuildingCost Cost(int level, int resourceIndex) const
    {
        return resourceIndex == 0 || resourceIndex == 1 ? Template->CostsAt(level)[resourceIndex]
                                                        : BuildingCost{"none"};
    }
};

using BuildingWarehouse = DataWarehouse<Building>;
} // namespace Quendel
