// The header and the HUD, as a player reads them.

#include "TestGame.h"

#include "campus/builders/Builders.h"
#include "campus/managers/Managers.h"
#include "campus/money/CurrencyService.h"
#include "campus/money/VideoProfits.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "core-runtime/time/TimeService.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Slider.h"
#include "engine/platform/Screen.h"
#include "engine/sound/TestSpeaker.h"
#include "game-data/GameStaticModel.h"
#include "game-data/save/SaveService.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "screens/hud/TavrinHeader.h"
#include "screens/hud/TavrinMainMenu.h"
#include "server-client/UserModel.h"
#include "ui/dialog/DialogService.h"
#include "ui/shell/TavrinUISystem.h"

namespace Quendel
{
namespace
{
// The tests compare what the header shows with what the services hold. Labels count towards a new
// value over several frames, so most comparisons follow a short wait.
struct HudTest : testing::Test
{
    HudTest()
    {
        game.clock.frame = 0.05;
        // The speaker is put in place before Start, so that the campus plays into the list of
        // sounds that the tests can count.
        game.services.RebindInstance<ISpeaker>(speaker);
    }

    int Reads(std::string_view name) { return game.player.NumberOf(name); }
    bool Shows(std::string_view name) { return game.player.Find(name) != nullptr; }
    // This stops in the very frame in which the hour turns, then gives the labels time to count to
    // their new values. An hour takes fifteen seconds, so sixteen are enough. The ASSERT leaves
    // only this helper, not the test that called it.
    void WaitForTheHour()
    {
        ASSERT_TRUE(game.PlayUntil([&] { return game.Get<TimeService>().HasGameHourElapsed(); }, 16));
        game.Wait(0.7);
    }

    // The speaker and the folder are declared before the game that uses them, so they outlive it.
    TestSpeaker speaker;
    TestFolder profile;
    TestGame game{profile};
};

TEST_F(HudTest, EachHourThePurseMovesByWhatTheHeaderAndTheNoticeSayUntilTheVaultIsFull)
{
    game.Start();
    const double balance = Reads("BalanceLabel");
    ASSERT_GT(balance, 0);
    EXPECT_FALSE(Shows("ProfitsWidget"));

    const double before = Reads("MoneyLabel");
    // Sounds from the start of the game are dropped, so that the count below covers only this
    // hour.
    speaker.sounds.clear();
    WaitForTheHour();
    EXPECT_EQ(Reads("MoneyLabel"), before + balance);
    EXPECT_EQ(Reads("ProfitsLabel"), balance);
    EXPECT_TRUE(Shows("EarningsBackground"));
    EXPECT_FALSE(Shows("LossesBackground"));
    EXPECT_EQ(std::ranges::count(speaker.sounds, "ui_count_resource"), 1);
    game.Wait(2);
    EXPECT_FALSE(Shows("ProfitsWidget"));

    CurrencyService& purse = game.Get<CurrencyService>();
    // This leaves room for a single coin. The hour would pay the whole balance, but the purse has
    // to stop at its limit: one coin more, not the balance more.
    purse.AddMoney(purse.MaxCurrency() - game.Money() - 1, "", eCurrencyConcept::Unknown);
    WaitForTheHour();
    EXPECT_EQ(Reads("MoneyLabel"), purse.MaxCurrency());
    EXPECT_EQ(game.player.Get("MoneyBar").Get<Bar>().Value(), 1);
    EXPECT_EQ(game.player.TextOf("BalanceWidget") + ", " + game.player.TextOf("ProfitsWidget/VaultFullTag"),
        "Vault full, Vault full");
    game.Look("vault-full");

    // As soon as there is room again, the tag must give way to the balance, without waiting for
    // the next hour.
    ASSERT_TRUE(purse.SpendMoney(100, "", eCurrencyConcept::Unknown));
    EXPECT_GT(Reads("BalanceWidget"), 0);
    EXPECT_FALSE(Shows("FullMoneyBar"));
}

TEST_F(HudTest, ALossIsRedAndSoundsLikeOne)
{
    // The table is written before Start, as the campus reads it while loading. It gives no free
    // energy and makes it dear enough to push the balance below zero, which the ASSERT confirms.
    game.files.Write(
        "static-data/energy.json", R"({"CITY_01": {"id": "CITY_01", "maxLevel": 1, "energyBaseCapacity": [0],
        "energyUpgradeCost": [0], "energy_cost_ranges": [1, 9999], "energyCostValues": [1000]}})");
    game.Start();
    const double balance = Reads("BalanceLabel");
    ASSERT_LT(balance, 0);
    WaitForTheHour();
    EXPECT_EQ(Reads("ProfitsLabel"), balance);
    EXPECT_TRUE(Shows("LossesBackground"));
    EXPECT_EQ(game.player.Get("BalanceLabel").Get<Text>().GetColor().Hex(), "#C23530");
    // The raw text is compared because the colour is set by a tag inside it; the text as the
    // player reads it would not show the tag.
    EXPECT_TRUE(game.player.Get("EnergyLabel").Get<Text>().GetText().starts_with("<color=#C23530>"));
    EXPECT_EQ(std::ranges::count(speaker.sounds, "ui_lose_money"), 1);
}

TEST_F(HudTest, AConstructionTakesTheBuilderAndItsEndShowsInEveryValue)
{
    game.Start(TestSave("grown").WithLevel("T_RECTORATE", 4).WithMoney(5000));
    auto& rectorate = game.Zone("T_RECTORATE");
    const auto vaultShare = [&] { return game.player.Get("MoneyBar").Get<Bar>().Value(); };
    const double prestige = Reads("PrestigeLabel");
    const std::string energy = game.player.TextOf("EnergyLabel");
    const float share = vaultShare();

    // The upgrade and the builder are started directly, so the menu plays no part. The number of
    // idle builders must be right without a frame in between.
    rectorate.Build().LevelUp();
    game.Get<BuildersService>().PutToWork(game.Get<BuildersService>().AnyIdle(), rectorate);
    EXPECT_EQ(game.player.Get("BuildersLabel").Get<Text>().GetText(), "<color=#C23530>0</color>/1");
    rectorate.Build().FinishBuildingProcess();
    game.Wait(0.2);
    // The star is still flying after 0.2 s and gone after 0.8 s. The values are read only then,
    // when the header has taken in the finished building.
    EXPECT_TRUE(Shows("StarFx/FlyingIcon"));
    game.Wait(0.6);
    EXPECT_FALSE(Shows("StarFx/FlyingIcon"));
    EXPECT_EQ(game.player.TextOf("BuildersLabel"), "1/1");
    EXPECT_GT(Reads("PrestigeLabel"), prestige);
    EXPECT_NE(game.player.TextOf("EnergyLabel"), energy);
    EXPECT_LT(vaultShare(), share);
}

TEST_F(HudTest, AtMidnightTheSummaryTellsTheFiguresBeforeTheyStartAnew)
{
    TestSave save("grown");
    save.gameTime = 2350;
    // Without students nobody can give up or graduate, so the figures are just those the test
    // sets.
    game.Start(save.WithStudents(0));
    game.Get<TavrinStatisticsFacade>().SetGivenUpStudentsThisYear(3);
    ASSERT_TRUE(game.PlayUntil([&] { return Shows("DaySummary"); }));
    // Midnight has long cleared the year's figures, yet the summary must still read 3, the value
    // from before. With no graduates, their board and the flying caps stay away.
    game.Wait(3.9);
    EXPECT_EQ(game.player.TextOf("GiveUpValue"), "3");
    EXPECT_FALSE(Shows("GraduatedBoard"));
    EXPECT_FALSE(Shows("Caps/FlyingIcon"));

    game.Get<TavrinStatisticsFacade>().SetGraduatedStudentsThisYear(12);
    // A second day ends while the first summary is up. The new one has to take its place and stay
    // for its full time, instead of leaving when the first would have.
    game.Get<TavrinMainMenu>().OnGameDayElapsed(0); // while the first is still there
    game.Wait(1);
    EXPECT_TRUE(Shows("Caps/FlyingIcon"));
    game.Wait(3);
    // The 3 from the first summary is gone, since midnight reset it, and 12 is the figure set
    // after that.
    EXPECT_EQ(game.player.TextOf("GiveUpValue"), "0");
    EXPECT_EQ(game.player.TextOf("GraduatedValue"), "12");
    // At 0 the summary still stands in its place and has not begun to slide out; 0.6 s later it is
    // gone.
    EXPECT_EQ(game.player.Get("DaySummary").Get<RectTransform>().AnchoredPosition().x, 0);
    game.Wait(0.6);
    EXPECT_FALSE(Shows("DaySummary"));
}

TEST_F(HudTest, WhatTheSummaryAndTheTasksTellGivesWayToWhateverOpensAndComesAgainWhole)
{
    game.Start();
    DialogService& dialog = game.Get<DialogService>();
    const std::function<void()> back = [&] { game.Back(); };
    // Each case names a zone whose raising completes a task, and a way to cover the HUD and to
    // uncover it. The zones differ because a task can be completed just once in this game. The
    // dialog is included because it is not a menu and is closed in another way.
    const std::tuple<const char*, std::function<void()>, std::function<void()>> cases[] = {
        {firstBoard.c_str(), [&] { game.Tap("EmployeesButton"); }, back},
        {secondRoom.c_str(), [&] { game.Tap("QuestsButton"); }, back},
        {"T_CANTEEN", [&] { dialog.ShowDialog({.messageKey = "STAT_LIMIT_2_TEACHER", .sheet = "TUTORIAL"}, nullptr); },
            [&] { dialog.HideDialog(); }},
    };
    for (const auto& [zone, cover, uncover] : cases)
    {
        SCOPED_TRACE(zone);
        // Two days end one after the other, and only the second may be told: the summary has to
        // read 3, not 2.
        for (const int givenUp : {2, 3}) // only the latest is news
        {
            game.Get<TavrinStatisticsFacade>().SetGivenUpStudentsThisYear(givenUp);
            game.Get<TavrinMainMenu>().OnGameDayElapsed(0);
        }
        // The figures are cleared while the summary is still waiting, so it must have kept its own
        // copy to show 3 later.
        game.Get<TavrinStatisticsFacade>().ResetThisYearValues();
        game.Raise(zone);
        cover(); // in the same frame
        // Six seconds are longer than either notice stays. Both must still come afterwards, so the
        // time under cover may not count.
        game.Wait(6);
        uncover();
        game.Wait(0.6);
        EXPECT_TRUE(Shows("QuestAchievedWidget"));
        ASSERT_TRUE(Shows("DaySummary"));
        EXPECT_EQ(game.player.TextOf("GiveUpValue"), "3");
        // This time the notices are covered after they have appeared. They must go quickly, and
        // later start over rather than spend just the rest of their time.
        cover();
        game.Wait(0.3);
        EXPECT_FALSE(Shows("DaySummary"));
        EXPECT_FALSE(Shows("QuestAchievedWidget"));
        game.Wait(6);
        uncover();
        game.Wait(0.6);
        EXPECT_TRUE(Shows("QuestAchievedWidget"));
        // That is 3.1 s after the uncovering, and the summary is still there; at 5.1 s both
        // notices are gone, so they do not stay for good either.
        game.Wait(2.5);
        EXPECT_TRUE(Shows("DaySummary"));
        game.Wait(2);
        EXPECT_FALSE(Shows("DaySummary"));
        EXPECT_FALSE(Shows("QuestAchievedWidget"));
    }
}

TEST_F(HudTest, TheSummaryTellsWhoWasNewInTheYearThatEndsAlsoAfterARestart)
{
    const auto summaryOf = [](TestGame& night) {
        auto& time = night.Get<TimeService>();
        // The clock jumps to the last hour of the day: from eight o'clock that is fifteen hours
        // ahead. Midnight itself is then played, because the summary comes from the hour passing.
        time.AdvanceGameTime((23 - time.Hour()) * TimeService::MINUTES_IN_HOUR);
        EXPECT_TRUE(night.PlayUntil([&] { return night.player.Find("DaySummary") != nullptr; }, 16));
        night.Wait(1);
        const std::string summary = night.player.TextOf("DaySummary");
        night.Look(summary);
        // The summary has to be gone before the helper returns, or the next call would find this
        // one at once and read it again.
        night.Wait(4);
        return summary;
    };
    game.Start(TestSave("grown").WithStudents(100)); // who leave room for more
    // The first night is in the middle of the year, and the second ends it. The same 34 are
    // therefore called new this year and then new last year.
    EXPECT_THAT(summaryOf(game), testing::StartsWith("New this year 34 "));
    EXPECT_THAT(summaryOf(game), testing::StartsWith("New last year 34 "));
    const auto isNew = [](const StudentController* student) { return student->Model().CompletedAcademicYears == 0; };
    const auto came = std::ranges::count_if(game.Get<StudentSystem>().Students(), isNew);
    // The new year must have brought another number than 34, or a figure left from the old year
    // would pass below.
    ASSERT_GT(came, 34);
    // The newcomers were counted before this student leaves, and the summary must still give that
    // number after the restart: it tells who came, not who stayed.
    game.Get<StudentSystem>().Students().back()->GiveUp();
    game.Quit();

    TestGame next(profile);
    next.clock.frame = 0.05;
    next.Start();
    EXPECT_THAT(summaryOf(next), testing::StartsWith("New this year " + std::to_string(came) + " "));
    EXPECT_THAT(summaryOf(next), testing::StartsWith("New last year " + std::to_string(came) + " "));
}

TEST_F(HudTest, RewardsCountWhenTheyArriveAndASecondOneLandsTheFirst)
{
    game.Start();
    auto& effects = game.Get<ResourcesEffectsService>();
    const double before = game.Money();
    effects.AddMoneyAnimated(100, vec2(0), "VIP");
    // The gems are already in the account when the trail starts, but the label keeps the old 15
    // until it arrives. Money works the other way: it is added to the purse only on landing.
    game.Get<UserModel>().resources["gems"] = 40;
    effects.RefreshGemsAnimated(vec3(0));
    game.Wait(0.5);
    EXPECT_EQ(game.Money(), before);
    EXPECT_EQ(Reads("GemsLabel"), 15);

    // Starting a second reward pays out the first at once, so the 100 count here although their
    // flight was not over. The new 20 are still on their way 0.7 s later.
    effects.AddMoneyAnimated(20, vec3(0), "VIP");
    EXPECT_EQ(game.Money(), before + 100);
    game.Wait(0.7);
    EXPECT_EQ(game.Money(), before + 100);
    EXPECT_EQ(Reads("GemsLabel"), 40);
    game.Wait(1);
    EXPECT_EQ(Reads("MoneyLabel"), before + 120);

    // A change that no trail announces has to reach the label within the next frames, without an
    // animation to wait for.
    game.Get<UserModel>().resources["gems"] = 7; // without a trail
    game.Get<UserModel>().resources["teachertoken"] = 1200;
    game.Wait(0.1);
    EXPECT_EQ(Reads("GemsLabel"), 7);
    EXPECT_EQ(game.player.TextOf("TokensLabel"), "1,200");
}

TEST(FlyingMoneyTest, ItIsNeitherLostNorPaidTwiceHoweverTheGameEnds)
{
    // Each ending leaves the game with 500 still in the air at some point. The quit has to pay
    // them, the save has to remember them, and the landing after a save must not add them twice.
    const std::pair<const char*, void (*)(TestGame&)> endings[] = {
        {"a quit", [](TestGame& game) { game.Quit(); }},
        {"a save and a crash", [](TestGame& game) { game.Get<SaveService>().Save(); }},
        {"a save, the landing and a quit",
            [](TestGame& game) {
                game.Get<SaveService>().Save();
                game.Wait(1.5);
                game.Quit();
            }},
    };
    for (const auto& [ending, end] : endings)
    {
        TestFolder profile;
        {
            TestGame game(profile);
            game.clock.frame = 0.1;
            game.Start();
            game.Get<ResourcesEffectsService>().AddMoneyAnimated(500, vec2(0), "VIP");
            // After 0.3 s the money is still flying, which is the moment the test is about.
            game.Wait(0.3);
            end(game);
        }
        TestGame again(profile);
        again.clock.frame = 0.1;
        again.Start();
        // The purse starts with 3,000, so 3,500 is right for every ending; 3,000 would mean lost
        // and 4,000 paid twice.
        EXPECT_EQ(again.player.TextOf("MoneyLabel"), "3,500") << ending;
    }
}

TEST_F(HudTest, AfterAQuitTheHeaderReadsAsBefore)
{
    game.Start(TestSave("grown"));
    game.Tap("EnergyPlusButton");
    // An upgrade is started first, so the header has something under way to restore and not just
    // the values of a new game.
    game.Tap("EnergyMenu/LevelUpButton");
    WaitForTheHour();
    const std::string header = game.player.TextOf("TopBar");
    game.Quit();

    TestGame again(profile);
    again.clock.frame = 0.1;
    // The second game begins at the very moment the first one ended. With a later time the campus
    // would have earned while away, and the header would differ.
    again.clock.unixTime = game.clock.unixTime;
    again.Start();
    EXPECT_EQ(again.player.TextOf("TopBar"), header);
}

TEST_F(HudTest, NoTextIsWrittenWhileItsValueStays)
{
    game.Start();
    game.Wait(1);
    // Hidden texts are included, since writing one costs as much as writing a shown one. A marker
    // in each of them reveals any write, even of the same value.
    std::vector<Text*> texts = game.Get<TavrinHeader>().object.FindAll<Text>(Which::All);
    std::ranges::copy(game.Get<TavrinMainMenu>().object.FindAll<Text>(Which::All), std::back_inserter(texts));
    for (Text* text : texts)
        text->SetText("old");

    Text& clock = game.player.Get("ClockLabel").Get<Text>();
    for (int frame = 0; frame < 60; ++frame)
    {
        game.frames.RunOne();
        // The comparison works both ways: the clock must be written in a frame in which a minute
        // passes, and in no other. The marker is put back each time, so every frame is judged by
        // itself.
        EXPECT_EQ(clock.GetText() != "old", game.Get<TimeService>().HasGameMinuteElapsed());
        clock.SetText("old");
    }
    for (Text* text : texts)
        EXPECT_EQ(text->GetText(), "old") << text->object.Path();
}

TEST_F(HudTest, TheLargestNumbersFitOnAPhoneAndOnADesktop)
{
    game.Start();
    GameObject& header = game.Get<TavrinHeader>().object;
    // The plus marks are switched on by hand, because they take up room and the texts have to fit
    // beside them.
    for (GameObject* plus : header.Tree(Which::All))
        if (plus->name == "PlusMark" && plus->Parent()->name.ends_with("PlusButton"))
            plus->SetActive(true);
    game.Get<UserModel>().resources["gems"] = 999'999'999;
    game.Get<UserModel>().resources["teachertoken"] = 999'999'999;
    const std::pair<const char*, const char*> others[] = {{"PrestigeLabel", "999,999,999"},
        {"StudentsLabel", "999 / 999"}, {"BalanceLabel", "+999,999/h"}, {"EnergyLabel", "9,999/9,999"},
        {"BuildersLabel", "10/10"}};

    const std::pair<double, const char*> purses[] = {
        {99'999'999, "99,999,999"}, {999'999'999, "1,000M"}, {8.88e17, "888q"}};
    for (const auto& [money, reads] : purses)
    {
        // The purse is loaded with 1,000 too much and then spends it, so it ends on the amount
        // meant: 100,000,999 becomes 99,999,999. The label then counts to it during the wait.
        game.Get<CurrencyService>().Load({"Money", money + 1000});
        EXPECT_TRUE(game.Get<CurrencyService>().SpendMoney(1000, "", eCurrencyConcept::Unknown));
        game.Wait(0.6);
        EXPECT_EQ(game.player.TextOf("MoneyLabel"), reads);
        game.player.Get("MoneyLabel").Get<Text>().SetCounting(true); // at its widest
        header.FindNamed("BalanceLabel", Which::All)->SetActive(true); // a vault so full has taken it away
        // These texts are written after the wait, so that the header does not replace them with
        // the real values before they are measured.
        for (const auto& [label, text] : others)
            game.player.Get(label).Get<Text>().SetText(text);
        for (const glm::ivec2 size : {glm::ivec2(360, 780), glm::ivec2(1600, 900)})
        {
            game.services.Get<Screen>().size = size;
            for (Text* text : header.FindAll<Text>())
                EXPECT_TRUE(text->Fits()) << text->PlainText() << " at " << size.x;
            // The second check covers the boxes around the texts: what lies in one may be wider
            // than the box by at most one unit, which allows for rounding.
            for (RectTransform* rect : header.FindAll<RectTransform>())
                EXPECT_LE(rect->ContentSize().x, rect->Size().x + 1) << rect->object.Path();
        }
    }
}

TEST_F(HudTest, EveryButtonThatCanBeTappedOpensAMenu)
{
    game.Start();
    std::vector<Button*> buttons = game.Get<TavrinHeader>().object.FindAll<Button>();
    std::ranges::copy(game.Get<TavrinMainMenu>().object.FindAll<Button>(), std::back_inserter(buttons));
    // Buttons that cannot be used at the moment are left out. The ASSERT that follows keeps the
    // test from passing with nothing to tap.
    std::erase_if(buttons, [](const Button* button) { return !button->IsInteractable(); });
    ASSERT_FALSE(buttons.empty());
    for (const Button* button : buttons)
    {
        game.Tap(button->object.name);
        // The test stops at the first button that opens nothing, because the Back after it would
        // then act on the bare campus.
        ASSERT_TRUE(game.Get<TavrinUISystem>().TopMostMenu()) << button->object.Path();
        game.Back();
    }
}

TEST_F(HudTest, TheBoosterCountsDownUntilAManagerTakesItsPlace)
{
    game.Start();
    game.Get<TavrinMainMenu>().object.FindNamed("BoosterPanel", Which::All)->SetActive(true);
    EXPECT_FALSE(Shows("CountdownLabel"));
    game.Get<VideoProfitsService>().OnProfitVideoWatched();
    game.Wait(3);
    // The boost starts at ten minutes, so three seconds later the label reads 9m and fifty-some
    // seconds.
    EXPECT_TRUE(game.player.TextOf("CountdownLabel").starts_with("9m 5"));

    bool isFirst = true;
    for (const auto& [id, manager] : game.Get<GameStaticModel>().All<ManagerStaticModel>())
        if (manager->type == "Profits")
        {
            // The exchange gives true just once, so the button for more managers must be missing
            // before the first is hired, and be there before each of the others. After the loop
            // nobody is left to hire, and it must be gone again.
            EXPECT_EQ(Shows("MoreManagersButton"), !std::exchange(isFirst, false));
            game.Get<ManagersService>().HireManager(id);
            game.Wait(1.1);
        }
    EXPECT_EQ(Reads("ManagerMultiplierLabel"), game.Get<ManagerMultipliersService>().GetMaxProfitsPercent());
    EXPECT_FALSE(Shows("CountdownLabel"));
    EXPECT_FALSE(Shows("MoreManagersButton"));
}

TEST_F(HudTest, ALessonFadesTheHeaderAndEachPanelByItself)
{
    game.Start();
    const auto alphaOf = [&](const char* name) { return game.player.Get(name).Get<CanvasGroup>().alpha; };
    TavrinHeader& header = game.Get<TavrinHeader>();
    header.Hide();
    EXPECT_FALSE(Shows("MoneyLabel"));
    // The money is spent while the header is hidden, and the label must have caught up once it is
    // shown: 3,000 less 1,000.
    EXPECT_TRUE(game.Get<CurrencyService>().SpendMoney(1000, "", eCurrencyConcept::Unknown));
    header.Show();
    header.ShowRightPanel(false, 0.2f);
    // A fade of five seconds is replaced at once by an immediate showing. If the slow one kept
    // running, the panel would be partly faded when the alphas are read.
    game.Get<TavrinMainMenu>().ShowPanel("SchedulePanel", false, 5);
    game.Get<TavrinMainMenu>().ShowPanel("SchedulePanel", true, 0); // and the slow fade is over
    game.Get<TavrinMainMenu>().ShowPanel("ProfitsPanel", false, 0.2f);
    game.Wait(0.7);
    EXPECT_EQ(game.player.TextOf("MoneyLabel"), "2,000");
    // The two panels faded over 0.2 s are at 0 by now, and the rest are at 1, so fading one panel
    // has not touched its neighbours.
    for (const auto& [name, alpha] :
        {std::pair{"TopBar", 1}, {"LeftPanel", 1}, {"RightPanel", 0}, {"SchedulePanel", 1}, {"ProfitsPanel", 0}})
        EXPECT_EQ(alphaOf(name), alpha) << name;
}
} // namespace
} // namespace Quendel
