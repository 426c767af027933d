#pragma once

#include "engine/TestEngine.h"
#include "rules/buildings/BuildingsController.h"
#include "server-client/ErrorCodes.h"

namespace Quendel
{
/// The rules at time 0 with the two data files of this folder, and nothing built.
class RulesScenario : public testing::Test
{
protected:
    using Amounts = std::vector<BuildingCost>;

    RulesScenario()
    {
        const Files files(ContentFolder() + "/../src/rules/scenarios", "");
        resources->Init(files.Read("resources.json"));
        controller.Init(files.Read("buildings.json"));
        controller.resources = resources;
    }

    /// The template that the rules use: what a scenario writes there holds.
    BuildingStaticModel& Row(const std::string& templateId) { return *controller.buildings_templates.at(templateId); }
    BuildingDynamicModel& Building(const std::string& id) { return *controller.buildings_data.at(id); }

    static void SetLevel(BuildingStaticModel& row, size_t level, int seconds, BuildingCost first = {"none", 0},
        BuildingCost second = {"none", 0})
    {
        row.build_duration.at(level) = seconds;
        row.build_resource_1.at(level) = first.resource;
        row.build_cost_1.at(level) = first.amount;
        row.build_resource_2.at(level) = second.resource;
        row.build_cost_2.at(level) = second.amount;
    }

    static void SetProduction(
        BuildingStaticModel& row, size_t level, const std::string& resource, int perHour, int storage)
    {
        row.resource_produced.at(level) = resource;
        row.resource_production.at(level) = perHour;
        row.resource_storage.at(level) = storage;
    }

    void SetStock(const Amounts& amounts)
    {
        for (const auto& [resource, amount] : amounts)
            resources->Set(resource, amount);
    }

    testing::AssertionResult StockIs(const Amounts& amounts) const
    {
        for (const auto& [resource, amount] : amounts)
            if (const int held = resources->Get(resource); held != amount)
                return testing::AssertionFailure() << "there are " << held << " " << resource << ", not " << amount;
        return testing::AssertionSuccess();
    }

    /// At that level, and not under construction.
    testing::AssertionResult StandsAt(const std::string& id, int level) { return IsInState(id, level, 0); }
    /// Still at that level, while the next is built.
    testing::AssertionResult IsRisingFrom(const std::string& id, int level) { return IsInState(id, level, 1); }

    /// Takes the result of an operation, which is false or 0 if it failed.
    testing::AssertionResult IsRefused(int result, int errorCode) const
    {
        const BuildingOperationRecord& record = controller.lastOperation.value();
        return testing::AssertionResult(result == 0 && !record.success && record.errorCode == errorCode)
            << "it gave " << result << " with code " << record.errorCode << " " << record.message;
    }

    TestLog log;
    BuildingsController controller;
    std::shared_ptr<ResourcesWarehouse> resources = std::make_shared<ResourcesWarehouse>();

private:
    testing::AssertionResult IsInState(const std::string& id, int level, int isBuilding)
    {
        const BuildingDynamicModel& building = Building(id);
        return testing::AssertionResult(building.level == level && building.bIsBuilding == isBuilding)
            << id << " has level " << building.level << " and bIsBuilding " << building.bIsBuilding;
    }
};

/// The main building and the builders' guild stand at level 0. There may be one tavern, which needs no worker.
class BuildingScenario : public RulesScenario
{
protected:
    BuildingScenario()
    {
        BuildingStaticModel& main = Row("MAIN_BUILDING");
        main.build_duration[0] = 0;
        SetStock(main.CostsAt(0));
        EXPECT_TRUE(controller.Create("MAIN_BUILDING", main.id));
        EXPECT_TRUE(controller.Create("BUILDERS_GUILD", "BUILDERS_GUILD"));
    }

    void AllowTaverns(int count) { tavern.max_per_main_building_level[0] = count; }

    /// Levels 0 and 1 take 40 seconds, 100 wood and 1000 gold each, or else 10 gems.
    void SetFortySecondLevels()
    {
        for (const size_t level : {0, 1})
            SetLevel(tavern, level, 40, {"wood", 100}, {"gold", 1000});
    }

    bool FinishAt(int time, const std::string& building)
    {
        controller.UpdateTime(time);
        return controller.FinishBuild(building);
    }

    BuildingStaticModel& tavern = Row("TAVERN");
    const std::string id = "Test_Building_01";
};
} // namespace Quendel
