/*
 * Checks the building rules by running a controller through small scenes: refusals and their
 * messages, operation records, costs, workers, construction times, production, boosts and loading.
 * A test first sets template rows, stock and time, then calls the controller and compares what it
 * returned, what it recorded and what is in stock. Time is a plain number of seconds moved by
 * UpdateTime, so the expected amounts can be worked out by hand from hourly rates. State carries
 * over from one call to the next within a test, so the order of its lines matters.
 */
#include "rules/scenarios/TestScenarios.h"

namespace Quendel
{
namespace
{
using namespace ErrorCodes;

// Adds a standing tavern to the scenario, with helpers that turn records and state into strings,
// so that one comparison covers many fields.
class BuildingsControllerTest : public BuildingScenario
{
protected:
    /// A tavern named "inn" stands at level 0, at time 100.
    BuildingsControllerTest()
    {
        // The time comes first because the creation takes it as the start of production: a later
        // test counts the tavern's output from 100.
        controller.UpdateTime(100);
        EXPECT_TRUE(controller.CreateInstantly("inn", "TAVERN", false));
    }

    /// The last record in a line: "inn TAVERN wood=100 xp=5".
    std::string Recorded() const
    {
        // value() throws when nothing was recorded, so a test can't go on with an empty record.
        const BuildingOperationRecord& record = controller.lastOperation.value();
        EXPECT_TRUE(record.success && record.errorCode == BuildingsNone && record.message.empty()) << record.message;
        EXPECT_EQ(record.time, controller.time);
        std::string line = record.buildingDataId + " " + record.buildingTemplateId;
        for (size_t i = 0; i < record.resources.size(); ++i)
            line += " " + record.resources[i] + "=" + std::to_string(record.amounts.at(i));
        // Experience is left out when it is zero, so a line without "xp=" also proves that none
        // was given.
        return record.xp == 0 ? line : line + " xp=" + std::to_string(record.xp);
    }

    std::string Everything() const
    {
        // Buildings, counts per type and stock are joined into one text. Equal texts before and
        // after a call mean that none of the three changed.
        return ToJson(controller.buildings_data) + ToJson(controller.buildings_type_quantities) +
            ToJson(resources->resources);
    }

    /// Asks for production every so many seconds for an hour, and returns what it got.
    int ProduceForAnHour(int interval)
    {
        const int start = controller.time;
        int units = 0;
        // The interval must be above zero and divide 3600, or the last request comes before the
        // hour is up: steps of 7 would stop at 3598 seconds.
        for (int time = start + interval; time <= start + 3600; time += interval)
        {
            controller.UpdateTime(time);
            units += tavern.produce_when_full ? controller.ProduceResources("inn")
                                              : controller.ProduceCombinedResources("inn");
        }
        return units;
    }
};

// Runs one operation per error code against the same controller. This works because a refused call
// leaves buildings, counts and stock alone, so no case disturbs the next.
TEST_F(BuildingsControllerTest, ARefusalSaysWhyAndChangesNothing)
{
    const auto add = [&](BuildingDynamicModel building) {
        // SetData adds to the buildings already there, so the inn stays. It also takes a building
        // whose template doesn't exist, which Create refuses with 211.
        controller.SetData({std::make_shared<BuildingDynamicModel>(building)});
    };
    add({.id = "ruin", .templateId = "LOST", .level = 0});
    add({.id = "mine", .templateId = "LIFE_MINE", .level = 0});
    tavern.build_duration[2] = -1;
    // A duration alone doesn't make a level: building the mine to level 1 is still expected to
    // fail with 207.
    Row("LIFE_MINE").build_duration.push_back(10);
    Row("MAIN_BUILDING").worker_required = "builder";
    Row("VORTANE_ENERGY").build_cost_1.clear();
    BuildingsController& rules = controller;
    const struct
    {
        // An int result takes both the bool of calls such as Build and the unit count of calls
        // such as ProduceResources.
        std::function<int()> operation;
        int code;
        std::string message;
    } cases[] = {
        {[&] { return rules.Create("x", "LOST"); }, 211, "Missing template with id LOST"},
        {[&] { return rules.CollectResources("ruin"); }, 211, "Missing template with id LOST"},
        {[&] { return rules.Destroy("x"); }, 213, "Missing instance with id x"},
        {[&] { return rules.Build("x", 1); }, 213, "Missing instance with id x"},
        {[&] { return rules.CreateInstantly("x", "TAVERN"); }, 206,
            "Max amount of buildings of type TAVERN when building x"},
        {[&] { return rules.Build("inn", 2); }, 203,
            "Building construction definition with template TAVERN is invalid."},
        {[&] { return rules.BuildInstantly("inn", 2); }, 203,
            "Building construction definition with template TAVERN is invalid."},
        {[&] { return rules.Create("x", "VORTANE_ENERGY"); }, 203,
            "Building construction definition with template VORTANE_ENERGY is invalid."},
        {[&] { return rules.Build("mine", 1); }, 207, "Building mine with template LIFE_MINE has reached max level."},
        {[&] { return rules.BoostProduction("inn"); }, 201, "Not enough resource to build inn with template TAVERN"},
        {[&] { return rules.UpdateLastProductionTime("BUILDERS_GUILD"); }, 212,
            "Building BUILDERS_GUILD with template BUILDERS_GUILD has no production defined."},
        {[&] { return rules.ProduceResources("mine"); }, 202, "Invalid operation over mine with template LIFE_MINE"},
        {[&] { return rules.ProduceCombinedResources("inn"); }, 202, "Invalid operation over inn with template TAVERN"},
        {[&] { return rules.Create("x", "SIMPLE_BUILDING"); }, 205,
            "Main building level requirement not met by x with template SIMPLE_BUILDING"},
        {[&] { return rules.Create("_1", "TAVERN"); }, 214,
            "Id _1 is not valid for new buildings. It should contain at least a letter."},
        {[&] { return rules.Create("inn", "TAVERN"); }, 215,
            "Id inn is already in use by another building. Use unique Ids."},
        {[&] { return rules.CancelBuild("inn", false); }, 216,
            "Building inn with template TAVERN is in a state where the operation can't be performed."},
        {[&] { return rules.Build("MAIN_BUILDING", 1); }, 217,
            "Building MAIN_BUILDING with template MAIN_BUILDING needs a worker but there is none available."},
        {[&] {
             // This change stays on the controller, so the case has to be the last one; those
             // after it would run without a main building. Everything() doesn't cover the field.
             rules.main_building_id = "castle";
             return rules.Build("inn", 1);
         },
            204, "Missing main building to build inn with template TAVERN"},
    };
    const std::string before = Everything();
    for (const auto& [operation, code, message] : cases)
    {
        // Without the reset, an operation that fails silently could be judged by the record of the
        // case before it.
        controller.lastOperation.reset();
        EXPECT_TRUE(IsRefused(operation(), code)) << message;
        EXPECT_EQ(controller.lastOperation->message, message);
        EXPECT_EQ(controller.lastOperation->time, 100);
        EXPECT_EQ(Everything(), before) << message;
    }
    // The two calculations report failure as -1, since 0 could be a real price or a real remaining
    // time.
    EXPECT_EQ(controller.CalculateBuildPremiumCost("ruin", 0), -1);
    EXPECT_EQ(controller.CalculateBuildRemainingTime("x", 0), -1);
}

// Follows one tavern through its life and reads the record after each step. Later amounts build on
// earlier steps, so the steps can't be reordered.
TEST_F(BuildingsControllerTest, EachOperationRecordsWhatItMoved)
{
    SetStock({{"wood", 200}, {"gems", 100}});
    // Setting the stock leaves no record, so this is still the creation made in the constructor.
    EXPECT_EQ(Recorded(), "inn TAVERN gems=2 xp=5") << "the price of a creation, also of a free one";
    controller.Build("inn", 1);
    EXPECT_EQ(Recorded(), "inn TAVERN wood=200 none=0");
    controller.CancelBuild("inn");
    EXPECT_EQ(Recorded(), "inn TAVERN wood=200 none=0");
    controller.Build("inn", 1, false);
    EXPECT_EQ(Recorded(), "inn TAVERN");
    controller.FinishBuildInstantly("inn", false);
    EXPECT_EQ(Recorded(), "inn TAVERN gems=2 xp=10");
    controller.BuildInstantly("inn", 2);
    EXPECT_EQ(Recorded(), "inn TAVERN gems=13 xp=15");

    controller.UpdateTime(100 + 1800);
    // Half an hour at 30 gold an hour gives 15 units, which stay in the building until they are
    // collected.
    EXPECT_EQ(controller.ProduceResources("inn"), 15);
    EXPECT_EQ(Recorded(), "inn TAVERN gold=30") << "the hourly rate";
    EXPECT_EQ(controller.CalculateCurrentAmount("gold"), 15);
    EXPECT_EQ(controller.CalculateMaxCapacity("gold"), 0) << "a producer is no store";
    // A negative amount is raised to zero, so removal can't be used to add units.
    EXPECT_EQ(controller.RemoveResources("inn", -9), 0);
    controller.RemoveResources("inn", 5);
    EXPECT_EQ(Recorded(), "inn TAVERN gold=-5");
    controller.CollectResources("inn");
    EXPECT_EQ(Recorded(), "inn TAVERN gold=10");
    controller.BoostProduction("inn");
    EXPECT_EQ(Recorded(), "inn TAVERN gems=3");
    controller.Destroy("inn", false);
    EXPECT_EQ(Recorded(), "inn TAVERN gems=3") << "unless it is told not to";
    EXPECT_EQ(controller.QuantityOf("TAVERN"), 0);
    // The 200 wood were spent and came back with the cancellation. Of the 15 gold, 5 were removed
    // and 10 collected.
    EXPECT_TRUE(StockIs({{"wood", 200}, {"gold", 10}, {"gems", 84}}));
}

// Either price alone could be paid with 159 wood, but together they need 160. A check that looked
// at each price by itself would let the building through.
TEST_F(BuildingsControllerTest, TwoCostsInOneResourceAddUp)
{
    // A second tavern has to be allowed, or Create would be refused for the number of taverns and
    // not for the wood.
    AllowTaverns(2);
    for (const size_t level : {0, 1})
        SetLevel(tavern, level, 10, {"wood", 100}, {"wood", 60});
    SetStock({{"wood", 159}});
    EXPECT_FALSE(controller.CanBeBuiltByResources("TAVERN", 1));
    EXPECT_TRUE(IsRefused(controller.Create(id, "TAVERN"), BuildingsNoResources));
    EXPECT_TRUE(IsRefused(controller.Build("inn", 1), BuildingsNoResources));
    SetStock({{"wood", 160}});
    EXPECT_TRUE(controller.CanBeBuiltByResources("TAVERN", 1));
    EXPECT_TRUE(controller.Build("inn", 1));
    EXPECT_TRUE(StockIs({{"wood", 0}}));
}

// Construction starts at 100 and still isn't complete at 120, only at 121. The second half gives
// the inn a level beyond its table.
TEST_F(BuildingsControllerTest, CompletionIsReportedASecondAfterTheTimeIsUpAndNeverReadsPastTheLastLevel)
{
    controller.Build("inn", 1, false);
    controller.UpdateTime(120);
    EXPECT_FALSE(controller.CheckBuildCompletion("inn"));
    controller.UpdateTime(121);
    EXPECT_TRUE(controller.CheckBuildCompletion("inn"));

    // Replacing the whole building also ends the construction. Its level 7 is clamped to the
    // table, so production reads the last entry.
    Building("inn") = {.id = "inn", .templateId = "TAVERN", .level = 7};
    controller.UpdateTime(3600);
    EXPECT_TRUE(controller.CheckBuildCompletion("inn"));
    EXPECT_EQ(controller.ProduceResources("inn"), 30);
}

// Of 5 builders each construction takes one, even when its resources are not charged, which leaves
// 3 in stock with 2 at work.
TEST_F(BuildingsControllerTest, TheCapacityRuleCountsWorkersInUseAndCancellingFreesThem)
{
    tavern.worker_required = "builder";
    AllowTaverns(2);
    SetStock({{"builder", 5}});
    controller.Build("inn", 1, false);
    EXPECT_TRUE(controller.IsWorkerAvailable("builder", true));
    controller.Create(id, "TAVERN", false);
    // The plain question looks at the stock and finds 3 builders. Only with the second argument
    // does the limit of 2 at work count, and then the same state is refused.
    EXPECT_TRUE(controller.IsWorkerAvailable("builder"));
    EXPECT_TRUE(IsRefused(controller.IsWorkerAvailable("builder", true), BuildingsMaxWorkersUsed));
    EXPECT_EQ(controller.lastOperation->message,
        "There are 2/2 workers being used, so no more workers can be used. (Workers in resources = 3");

    // Cancelling a first construction removes the building as well, so one builder returns and one
    // tavern is left.
    controller.CancelBuild(id);
    EXPECT_TRUE(StockIs({{"builder", 4}}));
    EXPECT_EQ(controller.QuantityOf("TAVERN"), 1);
}

// Compares many small requests with a single large one. Fractions lost at each request would show
// here: at 10 an hour, a request every second is owed only 1/360 of a unit.
TEST_F(BuildingsControllerTest, AnHourGivesAnHoursProductionHoweverOftenItIsAskedFor)
{
    const struct
    {
        int perHour;
        int boostSeconds; // at ten times the rate
        int interval;
        // The whole units due after the hour. For 70 an hour with 1000 boosted seconds, 70 regular
        // units and 9 * 70 * 1000 / 3600 = 175 extra ones make 245.
        int units;
    } cases[] = {{10, 0, 1, 10}, {7, 0, 5, 7}, {4999, 0, 1, 4999}, {4999, 0, 3600, 4999}, {10, 3600, 1, 100},
        {600, 3600, 9, 6000}, {70, 1000, 3, 245}, {70, 1000, 3600, 245}};
    tavern.boost_factor = 10;
    SetStock({{"gems", 1000}});
    for (const bool fillsItsOwn : {true, false})
        for (const auto& [perHour, boostSeconds, interval, units] : cases)
        {
            tavern.produce_when_full = fillsItsOwn;
            tavern.boost_duration = boostSeconds;
            // The storage is far above any amount made here, so that room never limits the result.
            SetProduction(tavern, 0, "gold", perHour, 1'000'000);
            const int start = 1'700'000'000;
            controller.UpdateTime(start);
            // A fresh building drops the units, the carried fraction and the boost of the case
            // before. With the old boost flag still set, BoostProduction would refuse.
            Building("inn") = {.id = "inn", .templateId = "TAVERN", .level = 0, .lastProductionTime = start};
            ASSERT_TRUE(controller.BoostProduction("inn"));
            EXPECT_EQ(ProduceForAnHour(interval), units) << perHour << " an hour, asked every " << interval;
        }
}

// At 5000 an hour the 2500 places are full after 1800 seconds. From then on nothing fits and the
// production clock stands still at 1900.
TEST_F(BuildingsControllerTest, AFullBuildingIsStillOwedWhatDidNotFit)
{
    SetProduction(tavern, 0, "gold", 5000, 2500);
    EXPECT_EQ(ProduceForAnHour(10), 2500);
    EXPECT_EQ(Building("inn").lastProductionTime, 100 + 1800);
    controller.RemoveResources("inn", 2000);
    // The second half hour is owed another 2500 units, but removing 2000 made room for just 2000.
    // The other 500 stay owed.
    EXPECT_EQ(controller.ProduceResources("inn"), 2000);

    controller.RemoveResources("inn", 2000);
    // Restarting the clock gives up those 500, so nothing comes although there is room again.
    EXPECT_TRUE(controller.UpdateLastProductionTime("inn"));
    EXPECT_EQ(controller.ProduceResources("inn"), 0);
}

// A boost of 50 seconds from 100 ends at 150, and that second still counts. A second boost is
// refused while the first one runs.
TEST_F(BuildingsControllerTest, ABoostLastsThroughItsLastSecondUnlessAConstructionStarts)
{
    tavern.boost_duration = 50;
    SetStock({{"gems", 6}});
    EXPECT_TRUE(controller.BoostProduction("inn"));
    EXPECT_TRUE(IsRefused(controller.BoostProduction("inn"), BuildingsInvalidOperation));
    controller.UpdateTime(130);
    EXPECT_EQ(controller.CalculateRemainingBoostTime("inn"), 20);
    controller.UpdateTime(150);
    EXPECT_TRUE(controller.UpdateBoostState("inn"));
    controller.UpdateTime(151);
    EXPECT_FALSE(controller.UpdateBoostState("inn"));
    EXPECT_EQ(controller.CalculateRemainingBoostTime("inn"), 0);

    EXPECT_TRUE(controller.BoostProduction("inn"));
    // Even a construction that is over at once ends the boost, though its time isn't up.
    controller.BuildInstantly("inn", 1, false);
    EXPECT_EQ(Building("inn").bIsBoosted, 0);
}

// The saved text must come back exactly, including the order of its fields, so a renamed or moved
// field breaks this test.
TEST_F(BuildingsControllerTest, SavedBuildingsComeBackSharedAndTheFirstOfAnIdWins)
{
    const std::string saved = R"({"id":"inn","templateId":"TAVERN","level":1,"storedResources":2,)"
                              R"("lastProductionTime":3,"startBuildTime":4,"bIsBuilding":1,"bIsBoosted":0,)"
                              R"("boostStartTime":5,"position":6})";
    std::vector<BuildingsController::Data> loaded;
    FromJson("[" + saved + R"(, {"id": "inn", "templateId": "TAVERN"}])", loaded);
    controller.ClearData();
    controller.SetData(loaded);
    EXPECT_EQ(ToJson(Building("inn")), saved);
    EXPECT_TRUE(controller.FinishBuild("inn"));
    // The controller keeps the loaded object itself and not a copy, so the finished level shows
    // through the caller's pointer.
    EXPECT_EQ(loaded[0]->level, 2);

    controller.RemoveData("inn");
    EXPECT_EQ(controller.QuantityOf("TAVERN"), 1);
}

// Create has to ask the overridden HasEnoughResources, since 9 wood are needed and this controller
// was given none.
TEST(BuildingRulesTest, AnOverrideChangesItsRuleEverywhere)
{
    struct Sandbox : BuildingsController
    {
        bool HasEnoughResources(const std::string&, int) const override { return true; }
    } sandbox;
    EXPECT_EQ(sandbox.TemplatesList(), "[]");
    sandbox.Init(R"([{"id": "B", "build_resource_1": ["wood"], "build_cost_1": [9], "build_duration": [0]},
                     {"id": "A"}])");
    // The list keeps the order of the table, B before A, and puts a comma after each name.
    EXPECT_EQ(sandbox.TemplatesList(), "[B,A,]");
    EXPECT_TRUE(sandbox.Create("MAIN_BUILDING", "B"));
}

// BuildInstantly has to go through the virtual Build and, when that refuses, leave gems and
// builders as they were.
TEST_F(BuildingsControllerTest, ARuleAgainstBuildingAlsoStopsTheInstantFormWhichThenTakesNothing)
{
    struct Curfew : BuildingsController
    {
        bool Build(const std::string&, int, bool, bool) override { return false; }
    } curfew;
    curfew.resources = resources;
    curfew.buildings_templates = controller.buildings_templates;
    // Buildings are held by shared pointers, so a level raised by the curfew controller would show
    // in the fixture's inn too.
    curfew.buildings_data = controller.buildings_data;
    tavern.worker_required = "builder";
    SetStock({{"gems", 100}, {"builder", 0}});

    EXPECT_FALSE(curfew.BuildInstantly("inn", 1));
    EXPECT_TRUE(StandsAt("inn", 0));
    EXPECT_TRUE(StockIs({{"gems", 100}, {"builder", 0}}));
}

// The level asked for decides the duration, here 0 for level 2, but the inn rises by one step from
// 0 to 1.
TEST_F(BuildingsControllerTest, ALevelThatTakesNoTimeIsCompletedWhicheverWasAskedFor)
{
    tavern.build_duration = {0, 20, 0};
    for (auto build : {&BuildingsController::Build, &BuildingsController::BuildInstantly})
    {
        Building("inn").level = 0;
        // Default arguments don't apply to a call through a member pointer, so all four are
        // written out.
        EXPECT_TRUE((controller.*build)("inn", 2, false, true));
        EXPECT_TRUE(StandsAt("inn", 1));
    }
}

// Covers levels with and without a duration, each with no builder and with one. Having none must
// not stop an instant build, and having one must not use it up.
TEST_F(BuildingsControllerTest, AnInstantBuildLeavesTheWorkersAsTheyWereHoweverLongTheLevelTakes)
{
    tavern.worker_required = "builder";
    for (const int seconds : {0, 20})
        for (const int builders : {0, 1})
        {
            tavern.build_duration[1] = seconds;
            Building("inn").level = 0;
            SetStock({{"builder", builders}});
            EXPECT_TRUE(controller.BuildInstantly("inn", 1, false));
            EXPECT_EQ(Recorded(), "inn TAVERN gems=0 xp=10");
            EXPECT_TRUE(StandsAt("inn", 1));
            EXPECT_TRUE(StockIs({{"builder", builders}})) << "with a level of " << seconds << " seconds";
        }
}
} // namespace
} // namespace Quendel
