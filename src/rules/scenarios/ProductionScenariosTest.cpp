/*
 * Checks how much a building makes over time, first through the bare formulas and then through the
 * controller. The fixture creates a building, moves the clock, lets it produce into its own
 * storage and collects from there into the warehouse. What is owed follows from the time of the
 * last production, so the scenarios depend on the order in which they produce, collect and change
 * the stock. A building either fills its own storage or shares one limit with the warehouse, and
 * ProduceAt picks the operation that fits.
 */
#include "rules/scenarios/TestScenarios.h"

namespace Quendel
{
namespace
{
using namespace ErrorCodes;

/// The formulas, at 10 units an hour and with a boost that doubles them for an hour.
struct Period
{
    int from;
    int until;
    double units;
};
// In seconds. The boost lasts 3600 as well, so it covers 3600 to 7200.
constexpr int boostStart = 3600;

TEST(FormulaScenarios, testBoostedProduction)
{
    // Only the extra units of the boost count, for the part of the period that overlaps it. From 0
    // to 5400 that is 1800 seconds, which give 5, and a period outside the boost gives 0.
    const Period periods[] = {
        {3600, 7200, 10}, {7200, 9000, 0}, {0, 9000, 10}, {0, 3600, 0}, {0, 5400, 5}, {3600, 3960, 1}, {5400, 9000, 5}};
    for (const auto& [from, until, units] : periods)
        ASSERT_EQ(BuildingsController::CalculateBoostedProduction(10, from, boostStart, 3600, 2, until), units)
            << from << " to " << until;
}

TEST(FormulaScenarios, testRegularProduction)
{
    const Period periods[] = {{0, 3600, 10}, {0, 7200, 20}, {3600, 7200, 10}, {3600, 3600, 0}, {0, 360, 1}};
    for (const auto& [from, until, units] : periods)
        ASSERT_EQ(BuildingsController::CalculateRegularProduction(10, from, until), units) << from << " to " << until;
}

TEST(FormulaScenarios, testTotalProduction)
{
    // The regular units plus the extra ones: 1800 to 7200 makes 15 in its 5400 seconds, and 10
    // more during the boost, so 25.
    const Period periods[] = {{0, 1800, 5}, {1800, 5400, 15}, {0, 5400, 20}, {1800, 7200, 25}, {7200, 10800, 10},
        {3600, 7200, 20}, {3600, 5400, 10}};
    for (const auto& [from, until, units] : periods)
        ASSERT_EQ(BuildingsController::CalculateProduction(10, from, boostStart, 3600, 2, until), units)
            << from << " to " << until;
}

class ProductionScenarios : public BuildingScenario
{
protected:
    /// Creates a building with just the stock that it takes, and finishes it for gems at time 0.
    void CreateAndFinish(BuildingStaticModel& row)
    {
        row.max_per_main_building_level[0] = 99;
        SetStock(row.CostsAt(0));
        // No time has passed yet, so the gems must cover the whole duration. A scenario that
        // changes the duration has to do so before this call.
        resources->Set(
            resources->GetPremiumId(), resources->CalculateConversionToPremium("time", row.build_duration[0]));
        ASSERT_TRUE(controller.Create(id, row.id));
        ASSERT_TRUE(controller.FinishBuildInstantly(id));
    }

    /// Makes 30 lives an hour, up to 60 together with the warehouse.
    void CreateEnergyWell(int livesInStock)
    {
        // Free and without a duration, so it stands as soon as it is created.
        SetLevel(Row("VORTANE_ENERGY"), 0, 0);
        SetProduction(Row("VORTANE_ENERGY"), 0, "lives", 30, 60);
        SetStock({{"lives", livesInStock}});
        ASSERT_TRUE(controller.Create(id, "VORTANE_ENERGY"));
        ASSERT_TRUE(ProducesAndHandsOver(0, 0));
    }

    /// Starts the minute's construction of a free tavern that holds gold.
    void StartTavern(int perHour, int storage)
    {
        SetLevel(tavern, 0, 60, {"wood", 0});
        SetProduction(tavern, 0, "gold", perHour, storage);
        ASSERT_TRUE(controller.Create(id, "TAVERN"));
        ASSERT_TRUE(IsRisingFrom(id, -1));
    }

    // Returns the units newly made, not those held. The template's produce_when_full decides
    // whether the building's own storage is the limit, or the storage less what the warehouse
    // already has.
    int ProduceAt(int time)
    {
        controller.UpdateTime(time);
        const bool fillsItsOwn = Row(Building(id).templateId).produce_when_full;
        return fillsItsOwn ? controller.ProduceResources(id) : controller.ProduceCombinedResources(id);
    }

    int Stored() { return Building(id).storedResources; }

    /// At that time it produces so many units without an error, holds them, and is empty once they are collected.
    testing::AssertionResult ProducesAndHandsOver(int time, int units)
    {
        const int produced = ProduceAt(time);
        // Read before collecting, so that the code is still that of the production.
        const int code = controller.lastOperation->errorCode;
        const int held = Stored();
        const int collected = controller.CollectResources(id);
        // The held units must equal the new ones, so the storage has to be empty beforehand.
        const bool isRight = produced == units && held == units && collected == units && Stored() == 0;
        return testing::AssertionResult(isRight && code == BuildingsNone)
            << "it produced " << produced << " with code " << code << ", held " << held << ", handed over " << collected
            << " and kept " << Stored();
    }
};

TEST_F(ProductionScenarios, testProduction)
{
    SetProduction(tavern, 0, "gold", 10, 20);
    ASSERT_NO_FATAL_FAILURE(CreateAndFinish(tavern));
    ASSERT_TRUE(ProducesAndHandsOver(0, 0));
    ASSERT_TRUE(ProducesAndHandsOver(1800, 5));
    ASSERT_TRUE(ProducesAndHandsOver(3600, 5));
    // The 10 gold collected before do not count against the storage of 20, as this building fills
    // its own.
    ASSERT_TRUE(ProducesAndHandsOver(18000, 20)) << "40 are owed";
    ASSERT_TRUE(ProducesAndHandsOver(18360, 1)) << "collecting a full building drops the rest";
}

TEST_F(ProductionScenarios, testCombinedProduction)
{
    BuildingStaticModel& mine = Row("LIFE_MINE");
    SetProduction(mine, 0, "lives", 2, 5);
    mine.build_duration[0] = 10;
    SetStock({{"lives", 5}});
    ASSERT_NO_FATAL_FAILURE(CreateAndFinish(mine));
    ASSERT_TRUE(ProducesAndHandsOver(0, 0));
    // One unit is owed here. ProduceAt is used alone because collecting with a full warehouse
    // would drop it, and the next step still expects it.
    ASSERT_EQ(ProduceAt(1800), 0) << "the warehouse fills the storage";
    ASSERT_EQ(Stored(), 0);

    SetStock({{"lives", 0}});
    ASSERT_TRUE(ProducesAndHandsOver(1800, 1));
    ASSERT_TRUE(ProducesAndHandsOver(3600, 1));
    ASSERT_TRUE(StockIs({{"lives", 2}}));
    // The warehouse holds 2 of the 5 that both may have together, so there is room for 3.
    ASSERT_TRUE(ProducesAndHandsOver(18000, 3)) << "8 are owed";
}

TEST_F(ProductionScenarios, testCombinedProductionFail)
{
    ASSERT_NO_FATAL_FAILURE(CreateEnergyWell(0));
    ASSERT_TRUE(ProducesAndHandsOver(3600, 30));
    resources->Store("lives", 30);
    ASSERT_TRUE(ProducesAndHandsOver(3600, 0));
    ASSERT_TRUE(ProducesAndHandsOver(3780, 0)) << "1.5 are owed, but the warehouse fills the storage";
}

TEST_F(ProductionScenarios, testCombinedProductionWhenFull)
{
    ASSERT_NO_FATAL_FAILURE(CreateEnergyWell(60));
    ASSERT_TRUE(ProducesAndHandsOver(3600, 0));
    ASSERT_TRUE(resources->Spend("lives", 3));
    ASSERT_TRUE(ProducesAndHandsOver(3600, 0)) << "collecting with a full warehouse dropped the 30 that were owed";
}

TEST_F(ProductionScenarios, testProductionPrecision)
{
    SetProduction(tavern, 0, "gold", 2, 10);
    ASSERT_NO_FATAL_FAILURE(CreateAndFinish(tavern));
    // 2700 seconds at 2 an hour make 1.5 units. Only the whole one is handed out, and the clock
    // moves on by just the 1800 seconds it took. Had it moved to 2700, the half would be lost and
    // the next call would give 0.
    ASSERT_EQ(ProduceAt(2700), 1);
    ASSERT_EQ(Building(id).lastProductionTime, 1800);
    ASSERT_EQ(ProduceAt(3600), 1);
}

TEST_F(ProductionScenarios, testProduceWhileCreating)
{
    ASSERT_NO_FATAL_FAILURE(StartTavern(60, 60));
    ASSERT_TRUE(IsRefused(ProduceAt(30), BuildingStateInvalid));
    // At 30 half of the minute is left, and the price is asked for at that moment. The stock is
    // exactly enough.
    SetStock({{"gems", controller.CalculateFinishPremiumCost(id, 0)}});
    ASSERT_TRUE(controller.FinishBuildInstantly(id));
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_TRUE(StockIs({{"gems", 0}}));
    ASSERT_EQ(ProduceAt(30), 0);
    ASSERT_EQ(Stored(), 0);
    // 1800 seconds after the finish, at 60 an hour.
    ASSERT_EQ(ProduceAt(1830), 30);
    ASSERT_EQ(Stored(), 30);
}

TEST_F(ProductionScenarios, testProductionWithCorruptedBuilding)
{
    ASSERT_NO_FATAL_FAILURE(StartTavern(60, 60));
    // The level is still -1, so the building is now neither standing nor under construction.
    // Production must refuse it however much time has passed.
    Building(id).bIsBuilding = 0;
    ASSERT_TRUE(IsRefused(ProduceAt(3600), BuildingStateInvalid));
}

TEST_F(ProductionScenarios, testCapacity)
{
    ASSERT_NO_FATAL_FAILURE(StartTavern(0, 60));
    // A first construction adds no capacity until it is finished.
    ASSERT_EQ(controller.CalculateMaxCapacity("gold"), 0);
    ASSERT_TRUE(FinishAt(60, id));
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_EQ(controller.CalculateMaxCapacity("gold"), 60);

    SetLevel(tavern, 1, 60, {"wood", 0});
    SetProduction(tavern, 1, "gold", 0, 120);
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(IsRisingFrom(id, 0));
    // During an upgrade the storage of the old level still counts. Once finished, the 120 replace
    // the 60 and are not added to them.
    ASSERT_EQ(controller.CalculateMaxCapacity("gold"), 60);
    ASSERT_TRUE(FinishAt(120, id));
    ASSERT_TRUE(StandsAt(id, 1));
    ASSERT_EQ(controller.CalculateMaxCapacity("gold"), 120);
}

TEST_F(ProductionScenarios, testRemoveResources)
{
    ASSERT_NO_FATAL_FAILURE(StartTavern(100, 100));
    ASSERT_TRUE(FinishAt(60, id));
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_EQ(Stored(), 0);
    // An hour after the finish at 60.
    ASSERT_EQ(ProduceAt(3660), 100);
    ASSERT_EQ(Stored(), 100);
    ASSERT_EQ(controller.RemoveResources(id, 40), 40);
    ASSERT_EQ(Stored(), 60);
    // No more can be removed than is held, and the result tells how much that was.
    ASSERT_EQ(controller.RemoveResources(id, 100), 60);
    ASSERT_EQ(Stored(), 0);
}
} // namespace
} // namespace Quendel
