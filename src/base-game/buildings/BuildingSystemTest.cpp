/*
 * Runs building operations and the events dispatcher inside a whole test game and checks what they
 * leave behind: balances, buildings, analytics and bus events. The fixture first sets up a
 * finished main building and empties the analytics, so that a test sees only its own flows.
 * Operations take effect at once while replies need frames to run, so calls made without a Wait
 * between them are under way together. Some tests use Intercept to force a certain reply.
 */
#include "base-game/buildings/BuildingSystem.h"

#include "base-game/buildings/BuildingsEventsDispatcher.h"
#include "base-game/example/TestExample.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/RestartManager.h"
#include "engine/data/Json.h"
#include "game-data/GameDynamicModel.h"
#include "server-client/ErrorCodes.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using ErrorCodes::BuildingsNone;
using testing::ElementsAre;
using testing::IsEmpty;

// Both a template id and a building id: the first id that GetNewBuildingId gives for this template
// is the same string, so tests pass it to Build and CancelBuild.
const std::string hall = "MAIN_BUILDING";

class BuildingSystemTest : public testing::Test, public Referable
{
protected:
    BuildingSystemTest()
    {
        EXPECT_EQ(system.CreateInstantly(system.GetNewBuildingId(hall), hall, true), BuildingsNone);
        // Lets the reply to this creation come in before the analytics are cleared; otherwise its
        // flow could turn up in a test's Flows().
        game.Wait(0.2);
        game.analytics.events.clear();
    }

    /// "-100 wood Build Tavern"
    std::vector<std::string> Flows() const
    {
        std::vector<std::string> flows;
        for (const ResourceEvent& event : game.analytics.All<ResourceEvent>())
            flows.push_back((event.OperationType == ResourceEvent::EType::Addition ? "+" : "-") +
                Join({std::to_string(event.ResourceAmount), event.ResourceType, event.ItemType, event.ItemId}, " "));
        return flows;
    }
    std::vector<std::string> Failures() const
    {
        std::vector<std::string> failures;
        for (const ErrorEvent& event : game.analytics.All<ErrorEvent>())
            if (event.Name.starts_with("BUILDING_"))
                failures.push_back(event.Name + ": " + event.Message);
        return failures;
    }

    // Call it before creating what should be announced: the buildings that stand when the
    // dispatcher is first asked for count as known, so the main building is not heard as new.
    BuildingsEventsDispatcher& ListenToDispatcher()
    {
        MessageBus& bus = game.Get<MessageBus>();
        bus.Subscribe<BuildingCreatedEvent>(
            this, [this](auto& event) { heard.push_back("new " + event.building->Id()); });
        bus.Subscribe<BuildingFinishedEvent>(
            this, [this](auto& event) { heard.push_back("done " + event.building->Id()); });
        return game.Get<BuildingsEventsDispatcher>();
    }

    TestFolder profile;
    TestExample game{profile};
    BuildingSystem& system = game.Get<BuildingSystem>();
    std::vector<std::string> heard;
};

TEST_F(BuildingSystemTest, NoCorrectReplyIsTakenForAMismatchEvenWithAllCallsUnderWayAtOnce)
{
    // No frame runs until the first Wait, so these calls are pending together. The first
    // CancelBuild removes a building that was never finished; the second only ends an upgrade, so
    // the inn stays.
    system.Create("gone", "TAVERN", true);
    system.CancelBuild("gone");
    system.Create("inn", "TAVERN", true);
    system.FinishBuildInstantly("inn", true);
    system.Build("inn", 0, true);
    system.CancelBuild("inn");
    system.BuildInstantly("inn", 0, true);
    system.BoostProduction("inn");
    game.Wait(5);
    const int collected = system.ProduceAndCollectResources("inn");
    game.Wait(0.5);

    EXPECT_THAT(Flows(),
        ElementsAre("-100 wood Build Tavern", "+100 wood Cancel TAVERN", "-100 wood Build Tavern",
            "-1 gems Build Tavern", "-200 wood Build Tavern", "+200 wood Cancel TAVERN", "-4 gems Build Tavern",
            "-3 gems Boost BOOST-Tavern", "+10 gold Collect TAVERN"));
    EXPECT_THAT(Failures(), IsEmpty());
    // The balance gets the collected gold only with the reply, hence the second Wait: 200 + 10 =
    // 210.
    EXPECT_EQ(game.Balance("gold"), 200 + collected);
    EXPECT_THAT(game.Get<GameDynamicModel>().buildings.Ids(), ElementsAre(hall, "inn"));
    EXPECT_EQ(system.buildings.size(), 2u);
}

TEST_F(BuildingSystemTest, AReplyDoesNotGiveBackWhatTheCallsUnderWayHavePaid)
{
    const int wood = game.Balance("wood");
    system.Create("inn", "TAVERN", true);
    system.Create("mill", "TAVERN", true);
    system.CancelBuild("inn");
    // Wood goes from 500 to 300 for two taverns and back to 400 with the refund. Each frame must
    // show 400, whichever replies are in: what the pending calls have moved still counts.
    for (int frame = 0; frame < 20; ++frame)
    {
        ASSERT_EQ(game.Balance("wood"), wood - 100) << "in frame " << frame;
        game.frames.RunOne();
    }
    EXPECT_EQ(Flows().size(), 3u);
}

TEST_F(BuildingSystemTest, ARestartForgetsTheCallsThatItStopped)
{
    const int wood = game.Balance("wood");
    system.Create("inn", "TAVERN", true); // stopped before it is sent
    game.Get<RestartManager>().Restart();
    game.Wait(1);
    game.WaitForMenu();
    EXPECT_EQ(game.Balance("wood"), wood);
}

TEST_F(BuildingSystemTest, AClockThatWasAheadAndIsSetRightLengthensNoConstruction)
{
    system.Create("inn", "TAVERN", true); // ten seconds
    game.Wait(0.5);
    // Three days back, 259200 seconds. A start time kept from the old clock would lie that far
    // ahead and add as much to the remaining time.
    game.clock.unixTime -= 3 * 86400;
    game.Wait(1);
    game.WaitForMenu();
    system.Create("mill", "TAVERN", true);
    game.Wait(0.5);
    for (const char* id : {"inn", "mill"})
        EXPECT_NEAR(system.CalculateBuildRemainingTime(id, 0), 9, 2) << id;
}

TEST_F(BuildingSystemTest, AReplyThatDisagreesReportsNoFlow)
{
    // Accepted, but the record in the reply says that the tavern is not being built, while Create
    // has left it under construction; that mismatch keeps the payment out of the flows.
    game.Intercept({{"/index.php/BuildingService/",
        TestWebServer::Answer(R"({"result": 1, "dynamicData": {"buildings": {"inn": {"bIsBuilding": 0}}}})")}});
    system.Create("inn", "TAVERN", true);
    game.Wait(0.2);
    EXPECT_THAT(Flows(), IsEmpty());
}

TEST_F(BuildingSystemTest, WhatTheServerRefusesIsReportedAndStays)
{
    game.log.expectsErrors = true;
    game.Intercept({{"/index.php/BuildingService/", TestWebServer::Answer(R"({"result": 2, "errorCode": 201})")}});
    system.Create("inn", "TAVERN", true);
    system.FinishBuildInstantly("inn", true);
    system.Build("inn", 0, true);
    system.CancelBuild("inn");
    game.Wait(0.5);

    EXPECT_THAT(Failures(),
        ElementsAre("BUILDING_CREATE_FAILED: Failed to create building of type TAVERN with error code 201",
            "BUILDING_FINISH_INSTANTLY_FAILED: Failed to finish building inn(TAVERN) using premium with error code 201",
            "BUILDING_CREATE_FAILED: Failed to upgrade building inn(TAVERN) to level 0 with error code 201",
            "BUILDING_CANCEL_FAILED: Failed to cancel construction of building inn(TAVERN) with error code 201"));
    EXPECT_THAT(Flows(), IsEmpty());
    // Nothing is rolled back: 500 - 100 for the tavern - 200 for the upgrade + 200 refunded = 400.
    EXPECT_EQ(game.Balance("wood"), 400);
}

TEST_F(BuildingSystemTest, WhatTheRulesRefuseIsNeitherPaidNorSent)
{
    game.Intercept();
    game.Get<UserController>().SpendResource("wood", 450);
    EXPECT_EQ(system.Create("inn", "TAVERN", true), ErrorCodes::BuildingsNoResources);
    EXPECT_EQ(system.CancelBuild("nothing"), ErrorCodes::BuildingsInvalidInstanceId);
    game.Wait(0.2);
    EXPECT_EQ(game.server.Requests("/"), 0);
    EXPECT_EQ(game.Balance("wood"), 50);
}

TEST_F(BuildingSystemTest, ARefundFillsTheStoresAndNeverTakesAnything)
{
    game.Intercept({{"/index.php/BuildingService/", TestWebServer::Answer(R"({"result": 1})")}});
    // The refund is 100, even for a building created free, and the store holds 1000: 300 becomes
    // 400, 980 gets only 20, and 1200 stays, as the limit must not cut what is already above it.
    for (const auto& [held, afterwards] : {std::pair(300, 400), {980, 1000}, {1200, 1200}})
    {
        ASSERT_EQ(system.Create("inn", "TAVERN", false), BuildingsNone);
        game.Get<UserController>().AddResourceAmount("wood", held - game.Balance("wood"));
        EXPECT_EQ(system.CancelBuild("inn"), BuildingsNone);
        EXPECT_EQ(game.Balance("wood"), afterwards);
    }
}

TEST_F(BuildingSystemTest, TheDispatcherFinishesAnUpgradeWhenItsOwnTimeIsUpAndTellsOnce)
{
    BuildingsEventsDispatcher& dispatcher = ListenToDispatcher();
    system.CreateInstantly("inn", "TAVERN", true);
    game.Wait(2);
    EXPECT_THAT(heard, IsEmpty()) << "before it is enabled";

    dispatcher.Enable();
    system.Build(hall, 0, true); // 20 seconds; the level before took 5
    // Past the 5 seconds of the level before but short of 20, so a check that used the wrong
    // level's time would show up here.
    game.Wait(18);
    EXPECT_THAT(heard, ElementsAre("new inn"));
    game.Wait(6);
    EXPECT_THAT(heard, ElementsAre("new inn", "done " + hall));
    EXPECT_EQ(system.buildings[0]->Level(), 1);
    EXPECT_THAT(Failures(), IsEmpty());
}

TEST_F(BuildingSystemTest, TheDispatcherTellsOfAnInstantFinishButNotOfACancel)
{
    BuildingsEventsDispatcher& dispatcher = ListenToDispatcher();
    system.Build(hall, 0, true);
    // Checks are made by hand here. This one records the construction; without it the next would
    // see no change after the cancel, and below a finish would go untold.
    dispatcher.CheckForEvents();
    system.CancelBuild(hall);
    dispatcher.CheckForEvents();
    EXPECT_THAT(heard, IsEmpty());

    system.Build(hall, 0, true);
    dispatcher.CheckForEvents();
    system.FinishBuildInstantly(hall, true);
    dispatcher.CheckForEvents();
    EXPECT_THAT(heard, ElementsAre("done " + hall));
}
} // namespace
} // namespace Quendel
