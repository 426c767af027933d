/*
 * These scenarios run buildings through creation, upgrade, finishing and cancelling, and after the
 * steps they compare the stock and the state of the building. A building that is being created
 * rises from level -1 and then stands at level 0. The tests set the costs and durations of the
 * tavern before they act, and give it a stock that makes the expected outcome unambiguous. Time
 * moves only when a test sets it, and is counted from the start of the scenario, not of the
 * construction.
 */
#include "rules/scenarios/TestScenarios.h"

namespace Quendel
{
namespace
{
using namespace ErrorCodes;

class ConstructionScenarios : public BuildingScenario
{
protected:
    /// A level of the tavern for 100 wood and 10 gold.
    void SetPlainLevel(size_t level, int seconds) { SetLevel(tavern, level, seconds, {"wood", 100}, {"gold", 10}); }
};

TEST_F(ConstructionScenarios, testCreateBuildingInvalidId)
{
    SetPlainLevel(0, 0);
    // The stock would cover the price, so the refusal can only come from the id, and nothing may
    // be taken for it.
    SetStock({{"wood", 150}, {"gold", 15}});
    ASSERT_TRUE(IsRefused(controller.Create("01", "TAVERN"), BuildingsInvalidId));
    ASSERT_TRUE(StockIs({{"wood", 150}, {"gold", 15}}));
}

TEST_F(ConstructionScenarios, testCreateBuildingUsedId)
{
    SetPlainLevel(0, 0);
    // After the first tavern there is still enough for a second. The used id is therefore the
    // reason for the refusal, and not a lack of wood or gold.
    SetStock({{"wood", 250}, {"gold", 25}});
    ASSERT_TRUE(controller.Create("building_01", "TAVERN"));
    ASSERT_TRUE(StockIs({{"wood", 150}, {"gold", 15}}));
    ASSERT_TRUE(IsRefused(controller.Create("building_01", "TAVERN"), BuildingUsedId));
    ASSERT_TRUE(StockIs({{"wood", 150}, {"gold", 15}}));
}

TEST_F(ConstructionScenarios, testCreateBuildingWithNoTime)
{
    SetPlainLevel(0, 0);
    SetStock({{"wood", 150}, {"gold", 15}});
    ASSERT_TRUE(controller.Create("building_01", "TAVERN"));
    // With a duration of 0 the building skips the rising state and stands at once, but the price
    // is still paid.
    ASSERT_TRUE(StandsAt("building_01", 0));
    ASSERT_TRUE(StockIs({{"wood", 50}, {"gold", 5}}));
}

TEST_F(ConstructionScenarios, testCreateBuildingWithTime)
{
    SetPlainLevel(0, 60);
    SetStock({{"wood", 150}, {"gold", 15}});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    ASSERT_TRUE(IsRisingFrom(id, -1));
    ASSERT_TRUE(StockIs({{"wood", 50}, {"gold", 5}}));
    ASSERT_EQ(controller.CalculateBuildRemainingTime(id, 0), 60);

    // Trying too early is refused and leaves the construction running, right up to the last second
    // before its end.
    for (const int time : {0, 30, 59})
    {
        ASSERT_TRUE(IsRefused(FinishAt(time, id), BuildingsInvalidOperation)) << "at " << time;
        ASSERT_TRUE(IsRisingFrom(id, -1));
        ASSERT_EQ(controller.CalculateBuildRemainingTime(id, 0), 60 - time);
    }

    ASSERT_TRUE(FinishAt(60, id));
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_EQ(controller.CalculateBuildRemainingTime(id, 0), 0);

    // Once the building stands there is nothing to finish, which is a different error from trying
    // too early.
    ASSERT_TRUE(IsRefused(FinishAt(90, id), BuildingStateInvalid));
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_EQ(controller.CalculateBuildRemainingTime(id, 0), 0);
}

TEST_F(ConstructionScenarios, testBuildingUpgradeLevel)
{
    SetPlainLevel(0, 60);
    SetPlainLevel(1, 60);
    // This is exactly the price of both levels. The stock falls when a level is started, and
    // finishing it takes nothing more.
    SetStock({{"wood", 200}, {"gold", 20}});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gold", 10}}));
    ASSERT_TRUE(IsRisingFrom(id, -1));

    ASSERT_TRUE(FinishAt(60, id));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gold", 10}}));
    ASSERT_TRUE(StandsAt(id, 0));

    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gold", 0}}));
    ASSERT_TRUE(IsRisingFrom(id, 0));

    // The second minute starts where the first ended, at 60, so it is over at 120.
    ASSERT_TRUE(FinishAt(120, id));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gold", 0}}));
    ASSERT_TRUE(StandsAt(id, 1));
}

TEST_F(ConstructionScenarios, testCreateVarious)
{
    SetPlainLevel(0, 10);
    AllowTaverns(2);
    // The stock is enough for three taverns, so that the third is refused for the number allowed
    // and not for its price.
    SetStock({{"wood", 300}, {"gold", 30}});
    ASSERT_TRUE(controller.Create("building_01", "TAVERN"));
    ASSERT_TRUE(FinishAt(10, "building_01"));
    ASSERT_TRUE(controller.Create("building_02", "TAVERN"));
    ASSERT_TRUE(FinishAt(20, "building_02"));
    ASSERT_TRUE(IsRefused(controller.Create("building_03", "TAVERN"), BuildingsMaxQuantityReached));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gold", 10}}));
}

TEST_F(ConstructionScenarios, testUpgradeBuilding)
{
    SetPlainLevel(0, 0);
    SetLevel(tavern, 1, 10, {"wood", 200}, {"gold", 20});
    SetStock({{"wood", 1000}, {"gold", 100}});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(IsRisingFrom(id, 0));
    ASSERT_TRUE(FinishAt(10, id));
    ASSERT_TRUE(StandsAt(id, 1));
    // Creating took 100 wood and 10 gold, and level 1 took 200 and 20. Level 2 keeps the cost it
    // has in the fixture, which the remainder doesn't cover.
    ASSERT_TRUE(IsRefused(controller.Build(id, 2), BuildingsNoResources)) << "1000 wood, with 700 left";
}

TEST_F(ConstructionScenarios, testUpgradeBuildingStillBuilding)
{
    SetPlainLevel(0, 0);
    // Level 1 takes no time, so level 2 can be started right after it.
    SetLevel(tavern, 1, 0, {"wood", 200}, {"gold", 20});
    SetLevel(tavern, 2, 10, {"wood", 200}, {"gold", 20});
    SetStock({{"wood", 1000}, {"gold", 100}});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(controller.Build(id, 2));
    // 500 wood and 50 gold are left, enough to pay for level 2 again. The refusal comes from the
    // construction that is still running.
    ASSERT_TRUE(IsRefused(controller.Build(id, 2), BuildingStateInvalid));
}

TEST_F(ConstructionScenarios, testCreation)
{
    SetLevel(tavern, 0, 10, {"wood", 100}, {"gold", 50});
    SetStock({{"wood", 500}, {"gold", 100}});
    ASSERT_TRUE(StockIs({{"wood", 500}, {"gold", 100}}));
    // The row's own id names the template here, in place of the literal used elsewhere.
    ASSERT_TRUE(controller.Create(id, tavern.id));
    ASSERT_TRUE(StockIs({{"wood", 400}, {"gold", 50}}));
    ASSERT_TRUE(IsRisingFrom(id, -1));
    // A building under construction already has its data, with nothing stored in it.
    ASSERT_EQ(Building(id).storedResources, 0);
    ASSERT_TRUE(FinishAt(10, id));
    ASSERT_TRUE(StandsAt(id, 0));
}

TEST_F(ConstructionScenarios, testCheckFinished)
{
    AllowTaverns(99);
    tavern.build_duration[0] = 2;
    // The stock is exactly the price of the level, so nothing is left that could pay for finishing
    // early.
    SetStock(tavern.CostsAt(0));
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    controller.UpdateTime(5);
    ASSERT_TRUE(controller.CheckBuildCompletion(id));
    ASSERT_TRUE(controller.FinishBuildInstantly(id)) << "free, since the time is up";
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_EQ(Building(id).storedResources, 0);
    // Production counts from the moment of finishing, 5, and not from 2, when the construction was
    // due.
    ASSERT_EQ(Building(id).lastProductionTime, 5);
}

TEST_F(ConstructionScenarios, testCheckUnfinished)
{
    SetLevel(tavern, 0, 10, {"wood", 100});
    SetStock({{"wood", 200}});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    // Half of the ten seconds have passed. The check says no and leaves the building as it is.
    controller.UpdateTime(5);
    ASSERT_FALSE(controller.CheckBuildCompletion(id));
    ASSERT_TRUE(IsRisingFrom(id, -1));
    ASSERT_EQ(Building(id).storedResources, 0);
}

TEST_F(ConstructionScenarios, testUpgrade)
{
    SetLevel(tavern, 0, 0, {"wood", 100});
    SetLevel(tavern, 1, 10, {"wood", 100});
    SetStock({{"wood", 9999}});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    ASSERT_TRUE(controller.Build(id, 1));
    // The upgrade started at 0 and takes 10 seconds, so it is overdue by now and can be finished
    // although the stock holds no gems.
    controller.UpdateTime(20);
    ASSERT_TRUE(controller.CheckBuildCompletion(id));
    ASSERT_TRUE(controller.FinishBuildInstantly(id));
    ASSERT_TRUE(StandsAt(id, 1));
}

TEST_F(ConstructionScenarios, testCancelBuilding)
{
    AllowTaverns(999);
    SetLevel(tavern, 0, 10, {"wood", 100}, {"gold", 50});
    SetStock({{"wood", 100}, {"gold", 100}});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gold", 50}}));
    ASSERT_TRUE(IsRisingFrom(id, -1));
    ASSERT_TRUE(controller.CancelBuild(id));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gold", 100}}));
    // Cancelling a creation removes the building altogether and returns the full price. Its id is
    // free again, and the second half of the test uses it once more.
    ASSERT_EQ(controller.GetData(id), nullptr);

    // The row is changed while the controller is in use, and the next creation follows it: the
    // tavern now stands at once.
    tavern.build_duration[0] = 0;
    SetLevel(tavern, 1, 10, {"wood", 100}, {"gold", 50});
    SetStock({{"wood", 200}, {"gold", 150}});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gold", 100}}));
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gold", 50}}));
    ASSERT_TRUE(IsRisingFrom(id, 0));
    ASSERT_TRUE(controller.CancelBuild(id));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gold", 100}}));
    // Cancelling an upgrade returns only the price of that upgrade. The building stays, at the
    // level it had before.
    ASSERT_TRUE(StandsAt(id, 0));
}

TEST_F(ConstructionScenarios, testCreationWithNoTime)
{
    SetPlainLevel(0, 0);
    SetStock({{"wood", 150}, {"gold", 15}});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    // The amounts stand in the order of the costs, wood first and then gold.
    ASSERT_EQ(controller.lastOperation->amounts, std::vector({100, 10}));
    ASSERT_EQ(controller.lastOperation->xp, 0) << "a level that completes at once reports none";
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_TRUE(StockIs({{"wood", 50}, {"gold", 5}}));
}

// Adds common starting points for the upgrade tests. A failed ASSERT leaves only the helper it
// stands in, so tests call these helpers through ASSERT_NO_FATAL_FAILURE, which stops the test as
// well.
class UpgradeScenarios : public ConstructionScenarios
{
protected:
    /// Creates a tavern at once, with just enough left for an upgrade that takes so long.
    void CreateBeforeUpgradeOf(int seconds)
    {
        SetPlainLevel(0, 0);
        SetPlainLevel(1, seconds);
        // 250 wood and 25 gold pay for the creation and leave 150 and 15, of which the upgrade
        // takes 100 and 10.
        SetStock({{"wood", 250}, {"gold", 25}});
        ASSERT_TRUE(controller.Create(id, "TAVERN"));
        ASSERT_TRUE(StandsAt(id, 0));
        ASSERT_TRUE(StockIs({{"wood", 150}, {"gold", 15}}));
    }

    /// Creates and finishes a tavern of forty-second levels, with so much left afterwards.
    void CreateLeaving(int wood, int gold)
    {
        SetFortySecondLevels();
        // The first level costs 100 wood and 1000 gold, which are added here so that the amounts
        // asked for are what remains. The gems must stay untouched, since this way of building
        // waits for its time.
        SetStock({{"wood", wood + 100}, {"gold", gold + 1000}, {"gems", 10}});
        ASSERT_TRUE(controller.Create(id, "TAVERN"));
        ASSERT_TRUE(IsRisingFrom(id, -1));
        ASSERT_TRUE(StockIs({{"wood", wood}, {"gold", gold}, {"gems", 10}}));
        // The time is 40 when this helper returns, so a following upgrade of forty seconds is over
        // at 80.
        ASSERT_TRUE(FinishAt(40, id));
        ASSERT_TRUE(StandsAt(id, 0));
        ASSERT_TRUE(StockIs({{"wood", wood}, {"gold", gold}, {"gems", 10}}));
    }

    /// Creates a tavern of three free levels of a minute each, and finishes it for gems.
    void CreateWithThreeLevels()
    {
        for (const size_t level : {0, 1, 2})
        {
            SetLevel(tavern, level, 60, {"wood", 0});
            // A production of 0 keeps the passing of time from adding gold.
            SetProduction(tavern, level, "gold", 0, 60);
        }
        SetStock({{"gems", 100}});
        ASSERT_TRUE(controller.Create(id, "TAVERN"));
        ASSERT_TRUE(IsRisingFrom(id, -1));
        // No time has passed, so the whole minute is paid for with gems.
        ASSERT_TRUE(controller.FinishBuildInstantly(id));
        ASSERT_TRUE(StandsAt(id, 0));
    }
};

TEST_F(UpgradeScenarios, testMixedUpgradeWithNoResources)
{
    ASSERT_NO_FATAL_FAILURE(CreateLeaving(0, 0));
    ASSERT_TRUE(controller.BuildInstantly(id, 1));
    ASSERT_TRUE(StandsAt(id, 1));
    // The ten gems have paid for everything that was missing: 100 wood, 1000 gold and the forty
    // seconds.
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gold", 0}, {"gems", 0}}));
}

TEST_F(UpgradeScenarios, testCancelUpgrade)
{
    // What is left is exactly the price of the upgrade. The stock falls to 0 and comes back in
    // full, while the gems don't change in either step.
    ASSERT_NO_FATAL_FAILURE(CreateLeaving(100, 1000));
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(IsRisingFrom(id, 0));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gold", 0}, {"gems", 10}}));
    ASSERT_TRUE(controller.CancelBuild(id));
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gold", 1000}, {"gems", 10}}));
}

TEST_F(UpgradeScenarios, testXpReward)
{
    // There is one reward for each level, starting with level 0. It is set before the creation, so
    // that the first level already pays it.
    tavern.experience_reward = {10, 20, 30};
    ASSERT_NO_FATAL_FAILURE(CreateLeaving(100, 1000));
    // The reward comes with the finishing of a level: 10 for level 0 here, and 20 after level 1 is
    // finished at 80.
    ASSERT_EQ(controller.lastOperation->xp, 10);
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(IsRisingFrom(id, 0));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gold", 0}, {"gems", 10}}));
    ASSERT_TRUE(FinishAt(80, id));
    ASSERT_TRUE(StandsAt(id, 1));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gold", 0}, {"gems", 10}}));
    ASSERT_EQ(controller.lastOperation->xp, 20);
}

TEST_F(UpgradeScenarios, testBuildWithNoTime)
{
    ASSERT_NO_FATAL_FAILURE(CreateBeforeUpgradeOf(0));
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(StandsAt(id, 1));
    // Both levels are complete without any waiting, and each has been paid for: 250 wood less
    // twice 100 leaves 50.
    ASSERT_TRUE(StockIs({{"wood", 50}, {"gold", 5}}));
}

TEST_F(UpgradeScenarios, testBuildWithMixedTime)
{
    // The creation takes no time and the upgrade takes ten seconds, so the two ways of completing
    // a level meet in one building.
    ASSERT_NO_FATAL_FAILURE(CreateBeforeUpgradeOf(10));
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(IsRisingFrom(id, 0));
    ASSERT_TRUE(StockIs({{"wood", 50}, {"gold", 5}}));
    ASSERT_TRUE(FinishAt(10, id));
    ASSERT_TRUE(StandsAt(id, 1));
    ASSERT_TRUE(StockIs({{"wood", 50}, {"gold", 5}}));
}

TEST_F(UpgradeScenarios, testSimpleBuild)
{
    // The levels of the main building are free, so only its level can stand in the way of the
    // other building.
    Row("MAIN_BUILDING").build_cost_1 = {0, 0, 0, 0, 0, 0};
    Row("MAIN_BUILDING").build_duration = {10, 20, 30, 40, 50, 60};
    SetStock({{"wood", 1000}});
    int level = 0;
    // These are running sums of the durations of levels 1 to 5: 20, then 20 + 30 = 50, and so on
    // up to 200. The 10 of level 0 isn't in them, because the main building already stands at that
    // level.
    for (const int finishTime : {20, 50, 90, 140, 200})
    {
        // The refusal is repeated at main levels 0 to 4. A refused creation doesn't use up the id,
        // which succeeds at level 5.
        ASSERT_TRUE(IsRefused(controller.Create("ID1", "SIMPLE_BUILDING"), BuildingsInvalidMainBuildingLevel));
        ASSERT_TRUE(controller.Build("MAIN_BUILDING", ++level));
        ASSERT_TRUE(FinishAt(finishTime, "MAIN_BUILDING")) << "level " << level;
    }
    ASSERT_TRUE(controller.Create("ID1", "SIMPLE_BUILDING"));
}

TEST_F(UpgradeScenarios, testMaxUpgradeWithBuild)
{
    ASSERT_NO_FATAL_FAILURE(CreateWithThreeLevels());
    for (const int level : {1, 2})
    {
        // Building instantly goes straight to the new level, without a rising state in between.
        ASSERT_TRUE(controller.BuildInstantly(id, level));
        ASSERT_TRUE(StandsAt(id, level));
    }
    // Three levels are defined, 0 to 2, so level 3 doesn't exist. The refusal leaves the building
    // at its last level.
    ASSERT_TRUE(IsRefused(controller.BuildInstantly(id, 3), BuildingsMaxLevelReached));
    ASSERT_TRUE(StandsAt(id, 2));
}

TEST_F(UpgradeScenarios, testMaxUpgradeWithFinish)
{
    ASSERT_NO_FATAL_FAILURE(CreateWithThreeLevels());
    for (const int level : {1, 2})
    {
        // The same climb as in the test before, but in two steps: the level is started first and
        // then finished for gems. The limit must hold on this path too.
        ASSERT_TRUE(controller.Build(id, level));
        ASSERT_TRUE(IsRisingFrom(id, level - 1));
        ASSERT_TRUE(controller.FinishBuildInstantly(id));
        ASSERT_TRUE(StandsAt(id, level));
    }
    ASSERT_TRUE(IsRefused(controller.Build(id, 3), BuildingsMaxLevelReached));
    ASSERT_TRUE(StandsAt(id, 2));
}

TEST_F(ConstructionScenarios, testClear)
{
    SetLevel(tavern, 0, 60, {"wood", 0});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    ASSERT_TRUE(IsRisingFrom(id, -1));
    // The building is still rising at this point, and clearing removes it all the same. The
    // templates go too, so nothing can be created until they are defined again.
    controller.Clear();
    ASSERT_EQ(controller.GetTemplate("TAVERN"), nullptr);
    ASSERT_EQ(controller.GetData(id), nullptr);
    ASSERT_EQ(controller.QuantityOf("TAVERN"), 0);
}
} // namespace
} // namespace Quendel
