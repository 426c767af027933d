// The player works through the lists of tasks: the HUD's button and banner, the menu, and the claims.

#include "TestGame.h"

#include "campus/builders/Builders.h"
#include "campus/energy/Energy.h"
#include "campus/managers/Managers.h"
#include "campus/quests/QuestSystem.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "core-runtime/kernel/Kernel.h"
#include "engine/outside/analytics/TestAnalytics.h"
#include "game-data/GameStaticModel.h"
#include "server-client/TestDeafServer.h"
#include "server-client/UserModel.h"

namespace Quendel
{
namespace
{
// A game with short names for what the tests read from the HUD and the menu, and with ways to
// claim a reward or to bring a goal nearer. What it reads is the text on the screen, so the tests
// notice when a label doesn't follow the model.
struct QuestsGame : TestGame
{
    // Small frames, since the tests look at banners after waits as short as 0.1 seconds, which are
    // two frames here.
    explicit QuestsGame(const TestFolder& profile) : TestGame(profile) { clock.frame = 0.05; }

    // A badge or banner that isn't there reads as "none", so its absence can be compared like a
    // text.
    std::string Text(const std::string& name) { return player.Find(name) ? player.TextOf(name) : "none"; }
    std::string Badge() { return Text("QuestsButton/Notification"); }
    std::string Banner() { return Text("QuestAchievedWidget"); }
    std::string Lists()
    {
        std::vector<std::string> names;
        for (const GameObject* card : player.Get("QuestMenu/Cards").Children())
            if (card->IsActive())
                names.push_back(card->name);
        return Join(names, " ");
    }

    void Claim(const std::string& id)
    {
        // The task may lie below the visible part of the list, where a tap would miss it. The wait
        // afterwards gives the claim time to be answered.
        ScrollTo("QuestMenu/List", id);
        Tap(id + "/ClaimButton");
        Wait(0.4);
    }

    /// One step towards the goal that reads this statistic. False if the campus has none to take.
    bool WorkTowards(const std::string& statistic)
    {
        for (TavrinZoneController* zone : Get<ZonesSystem>().Find<TavrinZoneController>())
            if (TavrinStatisticsFacade::GenerateZoneGotLevelName(zone->Id()) == statistic && !zone->IsAtMaxLevel())
            {
                Raise(zone->Id());
                return true;
            }
        for (InvestigationController* research : Get<InvestigationSystem>().Investigations())
            if (TavrinStatisticsFacade::GenerateInvestigationFinishedName(research->Model().Id()) == statistic)
            {
                research->FinishLevelUp();
                return true;
            }
        if (statistic == "ENERGY_LIMIT" && !Get<EnergyService>().Model().IsMaxLevel())
        {
            Get<EnergyService>().LevelUp();
            return true;
        }

        // These take years, so they are counted as the year's end and the contests' screens count them.
        auto& counts = Get<TavrinStatisticsFacade>();
        const int before = Get<StatisticsSystem>().GetInt(statistic);
        // Each comparison adds 1 for the statistic that is wanted and 0 for the others. With
        // "COMPETITIONS_WON" only the wins grow by one, and the other two counts stay.
        counts.AddGraduatedStudents(statistic == "GRADUATED_STUDENTS");
        counts.SetCompetitionsWon(counts.GetCompetitionsWon() + (statistic == "COMPETITIONS_WON"));
        counts.SetParticipatedCompetitions(
            counts.GetParticipatedCompetitions() + (statistic == "COMPETITIONS_PARTICIPATED"));
        // A statistic that none of the ways above knows stays as it was. This gives false, and the
        // caller can stop instead of trying forever.
        return Get<StatisticsSystem>().GetInt(statistic) > before;
    }
};

class QuestsTest : public testing::Test
{
protected:
    // Shared by the games of one test, so a second game goes on where the first stopped.
    TestFolder profile;
};

TEST_F(QuestsTest, TheFirstListPaysGoldAndGemsAndBringsTheSecondBuilder)
{
    QuestsGame game(profile);
    // Has to listen before Start, so that no event is missed.
    const TestAnalytics analytics(game.scenes.Root().FindBelow<Kernel>()->object.Services());
    game.Start();
    EXPECT_EQ(game.Badge(), "none");
    game.Tap("QuestsButton");
    EXPECT_FALSE(game.player.Find("ClockLabel"));
    EXPECT_EQ(game.Lists(), "QG_OPENING QG_LEARNING QG_GROWING");
    EXPECT_EQ(game.Text("QG_OPENING"),
        "First bell: +1 builder Hang up the first blackboard +500 0/1 Build a second classroom +1,000 0/1 "
        "Open the canteen +5 0/1 For the whole list +5 +1 0/3");

    game.Raise(firstBoard); // while the menu is open
    // Taken after the building is raised, so that only the reward can change it from here on.
    const double money = game.Money();
    // Two taps without the wait that Claim has in it, so the second can come before the first is
    // answered. Only one reward may be paid.
    game.player.Tap("Q_FIRST_BOARD/ClaimButton");
    game.player.Tap("Q_FIRST_BOARD/ClaimButton");
    ASSERT_TRUE(game.PlayUntil([&] { return game.Money() != money; }));
    // The save must hold the reward as soon as the purse does, or a game that ends now would lose
    // it.
    EXPECT_EQ(game.Saved()["cities"]["1"]["currency"]["amount"].Dump(), JsonValue(money + 500).Dump());
    game.Wait(0.5);
    // The purse is already paid, but the label counts up only as the coins arrive: 3,000 after
    // half a second and 3,500 after 1.7.
    EXPECT_EQ(game.Text("MoneyLabel"), "3,000") << "the coins are still flying";
    game.Wait(1.2);
    EXPECT_EQ(game.Text("MoneyLabel"), "3,500");
    EXPECT_EQ(game.Text("Q_FIRST_BOARD"), "Hang up the first blackboard +500 Done");

    game.Raise(secondRoom);
    game.Raise("T_CANTEEN");
    game.Claim("Q_CANTEEN");
    // Too early, with one task unclaimed, so this tap must do nothing.
    game.Claim("QG_OPENING_REWARD");
    // All three tasks are done by now, but the list counts those that are claimed, hence 2/3.
    EXPECT_EQ(game.Text("QG_OPENING_REWARD"), "For the whole list +5 +1 2/3");
    game.Claim("Q_SECOND_ROOM");
    EXPECT_EQ(game.Text("QG_OPENING_REWARD"), "For the whole list +5 +1 Claim");
    game.Wait(1);
    game.Claim("QG_OPENING_REWARD");
    game.Wait(1);
    // The finished list leaves, the other two move up and the next one joins at the end, so three
    // are shown again.
    EXPECT_EQ(game.Lists(), "QG_LEARNING QG_GROWING QG_RENOWN");
    // The 15 gems of a new game, 5 for the canteen and 5 for the list make 25. The list's builder
    // is the second.
    EXPECT_EQ(game.Text("GemsLabel") + " " + game.Text("BuildersLabel"), "25 2/2");
    game.Back();
    EXPECT_TRUE(game.player.Find("ClockLabel"));

    std::string reported;
    for (const ResourceEvent& event : analytics.All<ResourceEvent>())
        if (event.ItemType == "Quest")
            reported += event.ItemId + " " + std::to_string(event.ResourceAmount) + " " + event.ResourceType + ";";
    // One entry for each thing paid, in the order of the claims. Neither the double tap nor the
    // early claim of the list may leave a trace here.
    EXPECT_EQ(reported,
        "Q_FIRST_BOARD 500 gold;Q_CANTEEN 5 gems;Q_SECOND_ROOM 1000 gold;"
        "QG_OPENING_REWARD 5 gems;QG_OPENING_REWARD 1 builder;");
}

TEST_F(QuestsTest, WhoHasEveryTeamOfBuildersIsPromisedNoOtherAndGetsTheRest)
{
    QuestsGame game(profile);
    game.Start();
    for (const std::string& zone : {firstBoard, secondRoom, std::string("T_CANTEEN")})
        game.Raise(zone);
    game.Tap("QuestsButton");
    for (const char* id : {"Q_FIRST_BOARD", "Q_SECOND_ROOM", "Q_CANTEEN"})
        game.Claim(id);
    EXPECT_EQ(game.Text("QG_OPENING/TitleText"), "First bell: +1 builder");
    // The promise of a builder must leave the title and the reward at once, without the menu being
    // opened again.
    game.Get<UserModel>().resources["builder"] = BuildersService::MAX_BUILDERS; // while the menu is open
    EXPECT_EQ(game.Text("QG_OPENING/TitleText"), "Ring the first bell");
    EXPECT_EQ(game.Text("QG_OPENING_REWARD"), "For the whole list +5 Claim");
    game.Wait(1);
    game.Claim("QG_OPENING_REWARD");
    game.Wait(1);
    // The list still pays its 5 gems on top of the canteen's 5, and the builders stay at their
    // limit.
    EXPECT_EQ(game.Text("GemsLabel") + " " + game.Text("BuildersLabel"), "25 4/4");
}

TEST_F(QuestsTest, ATaskThatPaysMoreThanTheVaultTakesSaysSoBeforeTheClaim)
{
    QuestsGame game(profile);
    game.Start();
    CurrencyService& purse = game.Get<CurrencyService>();
    // Fills the purse so that exactly this much still fits. It loads one coin too few and adds the
    // last by AddMoney, so that the open menu hears of a change as it would in play. For a room of
    // 192 that is the maximum less 193, plus 1.
    const auto leaveRoomFor = [&](double room) {
        purse.Load({CurrencyService::MONEY_CURRENCY, purse.MaxCurrency() - room - 1});
        purse.AddMoney(1, "", eCurrencyConcept::Unknown);
    };
    game.Raise(firstBoard);
    game.Tap("QuestsButton");
    EXPECT_EQ(game.Text("Q_FIRST_BOARD"), "Hang up the first blackboard +500 Claim");
    leaveRoomFor(0);
    EXPECT_EQ(game.Text("Q_FIRST_BOARD"), "Hang up the first blackboard +500 Vault full Claim");
    // The manager makes the vault larger while the money stays the same. The warning has to follow
    // the room that is left and not only the purse.
    game.Get<ManagersService>().HireManager("COFFER_CAPACITY_20");
    EXPECT_EQ(game.Text("Q_FIRST_BOARD"), "Hang up the first blackboard +500 Claim");
    leaveRoomFor(192);
    // The reward is 500, so with room for 192 the player is told how much would arrive.
    EXPECT_EQ(game.Text("Q_FIRST_BOARD"), "Hang up the first blackboard +500 Only 192 fits Claim");
    EXPECT_EQ(game.Text("Q_SECOND_ROOM"), "Build a second classroom +1,000 0/1") << "there is time to make room";
    game.Look("vault-task");
    const double before = game.Money();
    game.Claim("Q_FIRST_BOARD");
    // Only 192 of the 500 coins are paid. The task is done all the same, so the other 308 can't be
    // claimed later.
    EXPECT_EQ(game.Money(), before + 192);
    EXPECT_EQ(game.Text("Q_FIRST_BOARD"), "Hang up the first blackboard +500 Done");
}

TEST_F(QuestsTest, EachTaskAndThenItsListHasItsBannerOnceAndCountsOnTheBadge)
{
    QuestsGame game(profile);
    game.Start();
    game.Raise("T_GYM"); // of a list that isn't shown yet
    game.Wait(0.5);
    EXPECT_EQ(game.Banner() + " " + game.Badge(), "none none");

    game.Tap("QuestsButton");
    // The tasks are finished behind the open menu. Their banners must wait for it to close, and
    // the three seconds show that they don't run out meanwhile.
    for (const std::string& zone : {firstBoard, secondRoom, std::string("T_CANTEEN")})
        game.Raise(zone);
    game.Wait(3);
    game.Back();
    EXPECT_EQ(game.Badge(), "3");
    EXPECT_EQ(game.Banner(), "Task done Hang up the first blackboard");
    game.Wait(0.3); // before, a tap there is still for the campus
    game.Tap("QuestAchievedWidget");
    // The tap sends away this banner only. The others still come in their turn.
    EXPECT_EQ(game.Banner(), "none");
    // The waits are set so that each look falls within the next banner's time. The list's own
    // banner comes after those of its tasks, and then there are no more.
    for (const char* next : {"Task done Build a second classroom", "Task done Open the canteen",
             "Whole list done First bell: +1 builder", "none"})
    {
        game.Wait(1.7);
        EXPECT_EQ(game.Banner(), next);
    }

    game.Tap("QuestsButton");
    for (const char* id : {"Q_FIRST_BOARD", "Q_SECOND_ROOM", "Q_CANTEEN"})
        game.Claim(id);
    game.Back();
    // The three claimed tasks have left the badge. The 1 is the list's reward, which is still to
    // be claimed.
    EXPECT_EQ(game.Banner() + " " + game.Badge(), "none 1");

    game.Tap("QuestsButton");
    game.Claim("QG_OPENING_REWARD");
    // Two tasks of the lists now shown are done with the menu open, but the library's is claimed
    // before it closes. Only the rectorate is left for the banner and the badge.
    game.Raise("T_LIBRARY");
    game.Raise("T_RECTORATE");
    game.Claim("Q_LIBRARY");
    game.Back();
    EXPECT_EQ(game.Banner() + " " + game.Badge(), "Task done Bring the rectorate to level 2 1")
        << "the library is no news any more";
}

TEST_F(QuestsTest, ATaskThatIsClaimedWhileItsBannerComesIsNoNewsAnyMore)
{
    QuestsGame game(profile);
    game.Start();
    game.Wait(1);
    for (const std::string& zone : {firstBoard, secondRoom})
        game.Raise(zone);
    // Long enough for the first banner to appear, but too short for it to finish, so the claim
    // comes in the middle of it.
    game.Wait(0.1);
    EXPECT_EQ(game.Banner(), "Task done Hang up the first blackboard");
    game.Tap("QuestsButton");
    game.Claim("Q_FIRST_BOARD");
    game.Back();
    // The claimed task's banner doesn't come back after the menu. The one behind it takes its
    // place.
    EXPECT_EQ(game.Banner(), "Task done Build a second classroom");
    game.Wait(2);
    EXPECT_EQ(game.Banner(), "none");
}

TEST_F(QuestsTest, EveryQuestCanBeCompletedAndClaimedListAfterList)
{
    QuestsGame game(profile);
    // Larger frames than in the other tests, as this one plays through every list.
    game.clock.frame = 0.1;
    game.Start();
    game.Tap("QuestsButton");
    const TavrinQuestSystem& quests = game.Get<TavrinQuestSystem>();
    size_t claims = 0;
    while (!quests.ActiveQuestsGroup().empty())
    {
        // The last of the active lists is worked on, so Claim has to scroll and the lists are not
        // finished in their usual order.
        const QuestGroupController& list = *quests.ActiveQuestsGroup().back().controller; // one to scroll to
        // A copy of the pointer, which keeps the quest alive when its list is done and leaves. The
        // id below is a reference into the quest's model and depends on it.
        const std::shared_ptr<QuestController> quest = list.Quests().begin()->second;
        const std::string& id = quest->GetStaticModel().id;
        for (int steps = 0; !quest->IsCompleted(); ++steps)
            ASSERT_TRUE(steps < 1000 && game.WorkTowards(quest->GetStaticModel().goal_parameter.at(0))) << id;
        game.Claim(id);
        // Without this check a claim that fails would bring the same quest back forever.
        ASSERT_TRUE(quest->GetDynamicModel().is_claimed.Get()) << id;
        ++claims;
    }
    // The claims must be as many as the quests in the table, so a quest in a list that never opens
    // is noticed.
    EXPECT_EQ(claims, game.Get<GameStaticModel>().All<QuestStaticModel>().size());
    EXPECT_TRUE(game.player.Sees("All tasks done"));
    game.Wait(1.5);
    EXPECT_EQ(game.Text("BuildersLabel"), "3/3");
}

TEST_F(QuestsTest, WhatWasFinishedWhileTheGameWasClosedIsAnnouncedAndWhatWasReadBeforeIsNot)
{
    // One absence is short enough to pass without a greeting, the other brings the welcome and the
    // menu of what was completed.
    for (const double away : {30., 3600.})
    {
        SCOPED_TRACE(away);
        // A folder for each round, as the second must not find the campus of the first.
        const TestFolder player;
        {
            QuestsGame game(player);
            game.Start();
            game.Raise(firstBoard);
            // Time enough for the first banner to be shown to its end, so that it counts as read.
            game.Wait(2.5);
            game.Raise(secondRoom); // nobody has read this yet
            game.Zone("T_CANTEEN").Build().LevelUp();
            // Leaves ten seconds of building time. Both absences are longer, so the canteen is
            // finished while the game is closed.
            game.Get<ZonesSystem>().Tick(static_cast<float>(game.Zone("T_CANTEEN").Build().RemainingTime()) - 10);
            game.Quit();
        }
        QuestsGame game(player);
        // The clock is moved before Start, where the game works out how long the player was away.
        game.clock.unixTime += away;
        game.Start();
        if (away > 60)
        {
            game.Wait(3); // the player reads the welcome
            game.CloseWelcome();
            game.Tap("CompletedOfflineMenu/AcceptButton");
        }
        game.Wait(0.5);
        // The first board was announced before the game closed and has no banner now. It is still
        // unclaimed, so the badge counts it and shows 3.
        EXPECT_EQ(game.Banner() + ", " + game.Badge(), "Task done Build a second classroom, 3");
        for (const char* next : {"Task done Open the canteen", "Whole list done First bell: +1 builder", "none"})
        {
            game.Wait(1.9);
            EXPECT_EQ(game.Banner(), next);
        }
        game.Quit();
        QuestsGame next(player);
        // The new game takes over the old one's time, so no further absence comes in between.
        next.clock.unixTime = game.clock.unixTime;
        next.Start();
        next.Tap("QuestsButton");
        for (const char* id : {"Q_FIRST_BOARD", "Q_SECOND_ROOM", "Q_CANTEEN"})
            next.Claim(id);
        next.Back();
        EXPECT_EQ(next.Banner(), "none") << "the list is no news any more";
    }
}

TEST_F(QuestsTest, AClaimWithoutAnAnswerIsPaidOnceByTheNextTryOrTheNextStart)
{
    double money = 0;
    {
        QuestsGame game(profile);
        // Claims that get no answer are logged as errors, which would otherwise fail the test.
        game.log.expectsErrors = true;
        game.Start();
        game.Raise(firstBoard);
        game.Raise(secondRoom);
        money = game.Money();
        game.Tap("QuestsButton");

        // From here until Reconnect the claims get no answer. Each must tell the player that the
        // reward is kept, and no money may arrive yet.
        const TestDeafServer deaf(game.settings.Get<CoreServerSettings>());
        for (const char* id : {"Q_FIRST_BOARD", "Q_SECOND_ROOM"})
        {
            game.Claim(id);
            game.Wait(0.5);
            EXPECT_TRUE(game.player.Sees("Your reward is safe"));
            game.Tap("BinaryChoicePopup/ConfirmButton");
        }
        EXPECT_EQ(game.Money(), money);
        deaf.Reconnect();
        // The second try for the same task pays its 500 once, although the first try may still be
        // pending.
        game.Claim("Q_FIRST_BOARD");
        EXPECT_EQ(game.Money(), money + 500);
    } // killed
    // The first start pays the 1,000 still owed for the second classroom, which makes 1,500 with
    // the 500 from before. The second start must find the same sum, as nothing may be paid again.
    for (int start = 0; start < 2; ++start)
    {
        QuestsGame game(profile);
        game.Start();
        game.Tap("QuestsButton");
        EXPECT_EQ(game.Money(), money + 1500);
        // Both tasks count as claimed, so neither can be claimed a second time.
        EXPECT_EQ(game.Text("QG_OPENING_REWARD"), "For the whole list +5 +1 2/3");
    }
}
} // namespace
} // namespace Quendel
