// Coming back: what has moved on meanwhile, and the screens that tell of it.

#include "TestStudents.h"

#include "campus/accounting/Accounting.h"
#include "campus/away/AwayBalance.h"
#include "campus/builders/Builders.h"
#include "campus/competitions/CompetitionSystem.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/profile/PlayerInfo.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/schedule/Schedule.h"
#include "campus/schedule/ScheduleSources.h"
#include "campus/shop/PurchasesService.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/zones/CanteenController.h"
#include "campus/zones/ZoneStats.h"
#include "engine/outside/notifications/LocalNotifications.h"
#include "game-data/GameStaticModel.h"
#include "screens/shop/ShopMenu.h"
#include "screens/welcome/WelcomeMenu.h"
#include "server-client/UserModel.h"
#include "services/TestIntercept.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::HasSubstr;
using testing::Not;

// Real seconds.
constexpr double gameHour = LivingCampus::hour, gameDay = 24 * gameHour, gameYear = 2 * gameDay, realDay = 86400;
constexpr double vault = 850'000; // of the grown campus

/// The grown campus, whose last report promised so much an hour.
TestSave Earning(double grant, double salaries = 0)
{
    TestSave save("grown");
    save.accounting = {.tavrinGrant = grant, .teacherSalaries = salaries};
    return save;
}

/// It takes as long as the table says.
TestSave& Building(TestSave& save, const std::string& zoneId, float secondsDone = 0)
{
    save.City().zones[zoneId].buildJob =
        BuildJobSaveModel{.duration = 1e6, .timeElapsed = secondsDone, .speedLevel = 1};
    return save;
}

/// A start of the game, exactly so long after the save.
struct Return : WithSpeaker, TestGame, Referable
{
    Return(const TestFolder& profile, const std::optional<TestSave>& save, double secondsAway) : TestGame(profile)
    {
        services.RebindInstance<ISpeaker>(speaker);
        if (save)
            ImportSave(services, *save);
        clock.frame = 0.05;
        frames.On(Frames::Window, this, [this](float) { clock.unixTime = _heldTime.value_or(clock.unixTime); });
        ComeBackAfter(secondsAway);
    }

    /// Plays until the welcome would be open.
    void ComeBackAfter(double seconds)
    {
        _heldTime = clock.unixTime += seconds + 0.001;
        frames.SetPaused(false);
        frames.RunOne();
        EXPECT_TRUE(PlayUntil([this] { return application.Game() && application.Game()->IsPlaying(); }));
        _heldTime.reset();
        timeAtStart = Get<TimeService>().GameTime();
        moneyAtStart = Money();
        soundsAtStart = std::exchange(speaker.sounds, {});
        Get<AccountingService>().onBalanceCommited.Call(this, [](auto&) { ADD_FAILURE() << "an hour has passed"; });
        Start();
        Wait(0.6);
    }

    bool IsWelcomed() { return player.Find("WelcomeMenu") != nullptr; }
    double Balance() { return Get<AwayBalanceService>().Amount(); }
    /// Returns what that brought, once the coins have landed.
    double Continue()
    {
        Tap("WelcomeMenu/ContinueButton");
        Wait(0.6);
        return Money() - moneyAtStart;
    }
    const std::vector<StudentController*>& Students() { return Get<StudentSystem>().Students(); }
    int InYear(int completed)
    {
        const auto years = [](const auto* student) { return student->Model().CompletedAcademicYears; };
        return static_cast<int>(std::ranges::count(Students(), completed, years));
    }

    int timeAtStart = 0;
    double moneyAtStart = 0;
    std::vector<std::string> soundsAtStart;

private:
    std::optional<double> _heldTime; // the start-up takes no time
};

TEST(TimeAwayTest, ANewGameAndLessThanAMinuteBringNoWelcomeButConstructionsAndTheBoosterGoOn)
{
    const TestFolder empty;
    EXPECT_FALSE(Return(empty, std::nullopt, 0).IsWelcomed());

    TestSave save = Earning(1000);
    save.videoProfits.remainingTime = 100;
    TestFolder profile;
    Return game(profile, Building(save, "T_GYM", 310), 59); // of 360
    EXPECT_FALSE(game.IsWelcomed());
    EXPECT_FALSE(game.player.Find("CompletedOfflineMenu"));
    EXPECT_EQ(game.Money(), 250'000);
    EXPECT_EQ(game.timeAtStart, 1200);
    EXPECT_EQ(game.Zone("T_GYM").Level(), 3);
    EXPECT_NEAR(game.Get<VideoProfitsService>().GetProfitsRemainingTime(), 39, 2);
}

TEST(TimeAwayTest, TheBalanceIsTheSavedReportTimesTheGameHoursAndTheVaultHoldsIt)
{
    const struct
    {
        double away;
        float boost;
        double grant, salaries, balance;
        int time;
    } cases[] = {
        {60, 0, 10.7, 3.9, 42 - 15, 1600},
        {10 * gameHour + 5, 4 * gameHour + 14, 100, 30, 1200 - 300, 2220},
        {600, 3600, 100, 30, 40 * (150 - 30), 400},
        {8 * 3600, 0, 100, 30, 1920 * 70, 1200},
        {30 * realDay + 1, 0, 20'000, 30, 172'800. * 19'970, 1204},
        {3650 * realDay + 61, 0, 20'000, 30, 21'024'004. * 19'970, 1604},
        {4500 * realDay, 0, 0, 20'000, 25'920'000. * -20'000, 1200},
    };
    for (const auto& [away, boost, grant, salaries, balance, time] : cases)
    {
        SCOPED_TRACE(away);
        TestSave save = Earning(grant, salaries);
        save.videoProfits.remainingTime = boost;
        TestFolder profile;
        Return game(profile, save, away);
        ASSERT_TRUE(game.IsWelcomed());
        EXPECT_EQ(game.Balance(), balance);
        EXPECT_EQ(game.timeAtStart, time);
        EXPECT_EQ(game.Money(), 250'000); // no hour is paid beside it
        game.Continue();
        EXPECT_EQ(game.Money(), std::clamp(250'000 + balance, 0., vault));
        EXPECT_FALSE(game.IsWelcomed());
        EXPECT_FALSE(game.player.Find("CompletedOfflineMenu"));
    }
}

TEST(TimeAwayTest, TheWelcomeHasFourStatesAndItsVideoDoublesAGainOrForgivesALoss)
{
    const struct
    {
        std::string name;
        double money, hourly;
        std::string shown, video, shownAfter;
        double booked;
    } cases[] = {
        {"under-limit", 250'000, 100, "+ 2,400", "DoubleButton", "+ 4,800", 4800},
        {"over-limit", 849'000, 100'000, "+ 850,000", "", "", 1000},
        {"full", vault, 100, "+ 2,400", "", "", 0},
        {"loss", 200, -100, "- 2,400", "ForgiveButton", "+ 0", 0},
    };
    for (const auto& [name, money, hourly, shown, video, shownAfter, booked] : cases)
    {
        SCOPED_TRACE(name);
        TestFolder profile;
        Return game(profile, Earning(std::max(hourly, 0.), std::max(-hourly, 0.)).WithMoney(money), gameDay);
        game.Look("welcome-" + name);
        EXPECT_EQ(game.player.TextOf("IncomeAmountLabel"), shown);
        EXPECT_EQ(game.player.TextOf("VaultLimitLabel"), "/ 850,000");
        EXPECT_EQ(game.player.Sees("the campus lost"), hourly < 0);
        EXPECT_EQ(game.player.Sees("The vault is full"), name == "full");
        EXPECT_EQ(game.player.Sees("earned over"), name == "over-limit");
        EXPECT_EQ(game.player.Sees("Only 1,000 fits in the vault"), name == "over-limit");
        for (const std::string button : {"DoubleButton", "ForgiveButton"})
            EXPECT_EQ(game.player.Find(button) != nullptr, button == video);
        if (!video.empty())
        {
            game.Tap(video);
            EXPECT_EQ(game.player.TextOf("IncomeAmountLabel"), shownAfter);
            EXPECT_FALSE(game.player.Find(video));
        }
        EXPECT_EQ(game.Continue(), booked);
        EXPECT_THAT(game.speaker.sounds, testing::Contains("ui_win_resource"));
    }
}

TEST(TimeAwayTest, AVaultThatGrowsUnderTheWelcomeShowsAndBringsNoSecondVideo)
{
    TestFolder profile;
    Return game(profile, Earning(100), gameDay);
    game.Tap("DoubleButton");
    game.Tap("WelcomeMenu/ShopButton");
    ASSERT_TRUE(game.player.Find("ShopMenu"));
    game.Look("shop");
    for (const auto& [id, manager] : game.Get<GameStaticModel>().All<ManagerStaticModel>())
        if (manager->type == ManagersService::CURRENCY_CAPACITY_TYPE)
            game.Get<ManagersService>().HireManager(id);
    game.Back();
    EXPECT_NE(game.player.TextOf("VaultLimitLabel"), "/ 850,000");
    EXPECT_FALSE(game.player.Find("DoubleButton"));
    EXPECT_EQ(game.Continue(), 4800);

    game.ComeBackAfter(gameDay);
    EXPECT_TRUE(game.IsWelcomed());
    EXPECT_FALSE(game.player.Find("WelcomeMenu/OfferGroup")); // no manager is left to buy
}

/// From the welcome. The server doesn't answer.
void PayForVaultThatComesLater(Return& game, TestIntercept& server)
{
    game.log.expectsErrors = true;
    game.Tap("WelcomeMenu/ShopButton");
    auto& shop = game.Get<ShopMenuController>().View();
    shop.ScrollToTarget(game.player.Get("AcademicPack").Get<RectTransform>(), true);
    server.Start(game.GameServices(), {{"/index.php/Buy/InApp", ""}});
    game.Tap("AcademicPack/BuyButton");
    game.Wait(0.5);
    game.player.Tap("StoreBuyButton");
    ASSERT_TRUE(game.PlayUntil([&] { return game.Get<PurchasesService>().IsPaidFor("academic_pack"); }));
}

TEST(TimeAwayTest, AVaultThatIsPaidForAndComesWithTheNextStartTakesTheBalanceBeforeIt)
{
    for (const double awayAgain : {10., gameDay})
    {
        SCOPED_TRACE(awayAgain);
        TestFolder profile;
        {
            TestIntercept server;
            Return game(profile, Earning(100'000), gameDay);
            PayForVaultThatComesLater(game, server);
            game.frames.SetFocused(false); // and then it is killed
        }
        Return game(profile, std::nullopt, gameDay + awayAgain);
        game.Wait(1);
        EXPECT_EQ(game.Money(), 1.5 * vault);
        game.Get<ManagersService>().HireManager("COFFER_CAPACITY_20");
        EXPECT_EQ(game.Money(), 1.5 * vault) << "the rest is lost, whatever is bought later";
        EXPECT_EQ(game.IsWelcomed(), awayAgain == gameDay);
    }
}

TEST(TimeAwayTest, AVaultThatComesWhileTheCoinsFlyOrLaterTakesTheWholeBalanceOnce)
{
    for (const double seconds : {0., 0.5, 1.5}) // they fly for one
    {
        SCOPED_TRACE(seconds);
        TestFolder profile;
        TestIntercept server;
        Return game(profile, Earning(30'000), gameDay);
        PayForVaultThatComesLater(game, server);
        while (!game.IsWelcomed() || game.OpenMenus() != "WelcomeMenu")
            game.Back();
        game.player.Tap("WelcomeMenu/ContinueButton");
        game.Wait(seconds);
        game.Get<ManagersService>().HireManager("COFFER_CAPACITY_50");
        game.Wait(1.5);
        EXPECT_EQ(game.Money(), 250'000 + 24 * 30'000);
    }
}

TEST(TimeAwayTest, WithoutAPackToBuyTheVaultsHintLeadsToTheManagers)
{
    TestSave save = Earning(100);
    for (const char* id : {"PROFITS_ACCOUNTANT", "PROFITS_FINANCIER", "COFFER_CAPACITY_20", "COFFER_CAPACITY_50"})
        save.managers.unlockedManagers.emplace_back(id);
    TestFolder profile;
    Return game(profile, save, gameDay);
    game.Get<UserModel>().resources["builder"].Set(BuildersService::MAX_BUILDERS);
    game.Tap("WelcomeMenu/ShopButton");
    game.Look("vault-hint");
    ASSERT_FALSE(game.player.Find("PacksButton"));
    const auto list = game.player.Get("ScrollRect").Get<RectTransform>().WorldCorners();
    const float manager = game.player.PlaceOf("ShopMenu/Cashier").y;
    EXPECT_TRUE(list[0].y < manager && manager < list[2].y);
}

TEST(TimeAwayTest, TheBalanceIsBookedOnceHoweverTheWelcomeEnds)
{
    const auto loseFocus = [](Return& game) { game.frames.SetFocused(false); };
    const struct
    {
        std::string name;
        std::function<void(Return&)> end; // where it doesn't quit, the game is killed
        double times = 1;
    } endings[] = {
        {"quit while the coins fly", [](Return& game) { game.player.Tap("WelcomeMenu/ContinueButton"), game.Quit(); }},
        {"back key", [](Return& game) { game.Back(), game.Quit(); }},
        {"quit", [](Return& game) { game.Quit(); }},
        {"doubled", [](Return& game) { game.Tap("DoubleButton"), game.Quit(); }, 2},
        {"killed after a save", loseFocus},
        {"killed", [](Return&) {}},
    };
    for (const auto& [name, end, times] : endings)
        for (const double hourly : {100, -100})
        {
            if (hourly < 0 && name != "quit" && name != "back key")
                continue;
            SCOPED_TRACE(name);
            TestFolder profile;
            {
                Return game(profile, Earning(std::max(hourly, 0.), std::max(-hourly, 0.)).WithStudents(3), gameDay);
                end(game);
            }
            Return again(profile, std::nullopt, name == "killed" ? gameDay : gameDay + 10);
            EXPECT_EQ(again.IsWelcomed(), name == "killed");
            if (again.IsWelcomed())
                again.Continue();
            EXPECT_EQ(again.Money(), 250'000 + 24 * hourly * times);
            again.Quit();
            EXPECT_EQ(again.Saved()["awayBalance"].Dump(), JsonValue(0.).Dump());
        }
}

TEST(TimeAwayTest, ALossThatNoCampusCouldMakeDoesNotEmptyThePurse)
{
    TestFolder profile;
    TestGame game(profile);
    TestSave save("grown");
    save.awayBalance = -1e15;
    game.clock.unixTime += 120;
    game.Start(save);
    EXPECT_GT(game.Money(), 200'000);
}

TEST(TimeAwayTest, ASaveInTheMiddleOfTheStartUpKeepsTheTimeAway)
{
    TestFolder profile;
    TestGame game(profile);
    ImportSave(game.services, Earning(100));
    game.clock.unixTime += 600;
    ASSERT_TRUE(game.PlayUntil([&] { return game.application.Game() != nullptr; }));
    bool hasSaved = false;
    game.Get<AccountingService>().onReportGenerated.Call(&game.application, [&](auto&) {
        if (game.Get<TimeService>().Hour() == 12 && !std::exchange(hasSaved, true)) // the campus has just loaded
            game.Get<SaveService>().Save();
    });
    game.Start();
    EXPECT_TRUE(hasSaved);
    EXPECT_EQ(game.Get<TimeService>().Hour(), 4);
}

TEST(TimeAwayTest, ClosedMinimisedOrAsleepTheSameTimeBringsTheSame)
{
    for (const double away : {60., 8 * 3600. + 100})
    {
        std::vector<std::tuple<double, double, int, int>> results;
        for (const std::string way : {"closed", "minimised", "asleep"})
        {
            TestSave save("grown");
            TestFolder profile;
            auto game = std::make_unique<Return>(profile, Building(save, "T_GYM", 310), 0);
            const double played = std::floor(game->clock.unixTime) - FastClock().unixTime;
            if (way == "closed")
            {
                game->Quit();
                game.reset();
                game = std::make_unique<Return>(profile, std::nullopt, played + away);
            }
            else
            {
                game->frames.SetPaused(way == "minimised");
                game->ComeBackAfter(away);
            }
            ASSERT_TRUE(game->IsWelcomed()) << way;
            results.emplace_back(game->moneyAtStart, game->Balance(), game->timeAtStart, game->Zone("T_GYM").Level());
        }
        EXPECT_THAT(results, testing::Each(results[0]));
        EXPECT_GT(std::get<1>(results[0]), 0);
    }
}

TEST(TimeAwayTest, ConstructionsAndTheBoosterCatchUpWithLessThanAMinuteMinimisedOrAsleep)
{
    for (const bool isMinimised : {true, false})
    {
        TestSave save("grown");
        save.videoProfits.remainingTime = 500;
        TestFolder profile;
        Return game(profile, Building(save, "T_GYM", 200), 0); // of 360
        for (const int level : {2, 2, 3})
        {
            game.frames.SetPaused(isMinimised);
            game.clock.unixTime += 55;
            game.frames.SetPaused(false);
            game.Wait(0.1);
            EXPECT_EQ(game.Zone("T_GYM").Level(), level);
        }
        EXPECT_NEAR(game.Get<VideoProfitsService>().GetProfitsRemainingTime(), 500 - 3 * 55, 3);
        EXPECT_EQ(game.Money(), game.moneyAtStart);
    }
}

TEST(TimeAwayTest, HoursAwayBehindTheStoresQuestionAreMadeUpForWhateverFollows)
{
    const double away = 8 * 3600;
    for (const std::string ending : {"StoreBuyButton", "StoreCancelButton", "quit"})
    {
        SCOPED_TRACE(ending);
        TestSave save("grown");
        TestFolder profile;
        auto game = std::make_unique<Return>(profile, Building(save, "T_GYM"), 0);
        const double hourly = game->Get<AccountingService>().Report().Balance();
        game->Tap("ShopButton");
        game->Tap("StarterPack/BuyButton");
        game->Wait(0.5);
        game->PutAway(away);
        game->Wait(1);
        EXPECT_EQ(game->Zone("T_GYM").Level(), 2);
        EXPECT_EQ(game->Money(), game->moneyAtStart);
        if (ending == "quit")
        {
            game->Quit();
            game.reset();
            game = std::make_unique<Return>(profile, std::nullopt, away + 10);
        }
        else
        {
            const Ref<GameSystem> before = game->application.Game();
            game->player.Tap(ending);
            EXPECT_TRUE(game->PlayUntil([&] { return !before; }));
            game->ComeBackAfter(0);
        }
        EXPECT_TRUE(game->IsWelcomed());
        EXPECT_NEAR(game->Balance(), away / gameHour * hourly, 1);
        EXPECT_EQ(game->Zone("T_GYM").Level(), 3);
    }
}

TEST(TimeAwayTest, WhatWasCompletedIsListedAfterTheWelcome)
{
    TestSave save("grown");
    for (const std::string zone : {"T_GYM", "T_LIBRARY_SHELVES", "T_RECTORATE", firstBoard.c_str()})
        Building(save, zone);
    TestFolder profile;
    Return game(profile, save, 0);
    InvestigationController& research = *game.Get<InvestigationSystem>().Find("I_CLASS_ENERGY");
    const std::string researched = research.Name();
    research.StartLevelUp();
    game.ComeBackAfter(600);
    game.Back();
    game.Look("completed");
    const std::string list = game.player.TextOf("CompletedOfflineMenu");
    EXPECT_THAT(list, HasSubstr(game.Zone("T_GYM").Name() + ". Level 3"));
    EXPECT_THAT(list, HasSubstr(game.Zone("T_LIBRARY_SHELVES").Name() + ", Library. Level 3"));
    EXPECT_THAT(list, HasSubstr("Blackboard, Classroom 1, Philosophy Faculty. Level"));
    EXPECT_THAT(list, Not(HasSubstr(game.Zone("T_RECTORATE").Name())));
    EXPECT_THAT(list, HasSubstr("Research " + researched + "."));
    game.Tap("CompletedOfflineMenu/AcceptButton");
    EXPECT_FALSE(game.player.Find("CompletedOfflineMenu"));
}

TEST(TimeAwayTest, AStrayClickTakesNeitherTheWelcomesOfferNorTheListOfWhatWasCompleted)
{
    TestSave save("grown");
    TestFolder profile;
    TestGame game(profile);
    ImportSave(game.services, Building(save, "T_GYM"));
    game.clock.unixTime += 600;
    game.Start();
    const vec2 beside(20);
    ASSERT_TRUE(game.PlayUntil([&] { return game.player.Find("WelcomeMenu/ContinueButton") != nullptr; }));
    game.player.Tap("WelcomeMenu/ContinueButton"); // on what was there a moment ago
    game.Wait(1);
    game.player.Tap(beside);
    game.Wait(1);
    EXPECT_EQ(game.OpenMenus(), "WelcomeMenu");
    game.Back();
    game.Wait(1);
    game.player.Tap(beside);
    game.Wait(1);
    EXPECT_EQ(game.OpenMenus(), "CompletedOfflineMenu");
    game.Back();
    EXPECT_EQ(game.OpenMenus(), "");
}

TEST(TimeAwayTest, ADoubleClickOnContinueLeavesTheListOfWhatWasCompleted)
{
    TestSave save("grown");
    TestFolder profile;
    Return game(profile, Building(save, "T_GYM"), 600);
    game.DoubleClick("WelcomeMenu/ContinueButton");
    EXPECT_EQ(game.OpenMenus(), "CompletedOfflineMenu");
}

TEST(TimeAwayTest, ALongListOfWhatWasCompletedLeavesItsButtonInReach)
{
    TestSave save("grown");
    for (const auto& [id, zone] : save.City().zones)
        if (id.starts_with("T_CLASSROOM") && zone.level < 3)
            Building(save, id);
    TestFolder profile;
    Return game(profile, save, realDay);
    game.Back();
    game.Look("completed-long");
    game.Tap("CompletedOfflineMenu/AcceptButton");
    EXPECT_FALSE(game.player.Find("CompletedOfflineMenu"));
}

TEST(TimeAwayTest, InADayAwayEachLearnsItsBestSubjectUpToTheWeakestClassroomsLimit)
{
    using enum eStatType;
    TestSave save = TestSave("grown").WithStudents(3).WithLevel("T_FACULTY_MATHEMATICS", 5); // it limits neither room
    int next = 0;
    for (auto& student : save.City().peoplePersistentModel.studentPersistentModels)
        student.Stats = {{"Science", std::array{20, 150, 300}[next++]}, {"Techs", 1}, {"Letters", 1}, {"Socials", 1},
            {"Arts", 1}, {"Sports", 1}, {"Motivation", 50}, {"Energy", 0}};
    TestFolder profile;
    Return game(profile, save, gameDay);
    game.Quit();

    // Its two teachers know 336 and 179, and give 12.5 and 7.5 points in each of seven hours.
    const auto stat = [&](int student, eStatType type) { return game.Students().at(student)->Stats().GetStat(type); };
    EXPECT_EQ(stat(0, Science), 20 + 7 * 9);
    EXPECT_EQ(stat(1, Science), 179);
    EXPECT_EQ(stat(2, Science), 300);
    EXPECT_EQ(stat(0, Arts), 1);
    EXPECT_NEAR(stat(0, Motivation), 50 + 15 * -1.8 + 9 * 3 + 7 * 2, 1); // they have lived a few minutes since
    const int garden = game.Zone("T_GARDEN").Model().GetExtraStat(4);
    EXPECT_NEAR(stat(0, Energy), std::min(6 * garden + 8 * -4 + 9 * 12 + 7 * -4, 100), 1);
    EXPECT_EQ(game.Get<CalendarService>().CurrentDay(), 1);
    EXPECT_EQ(game.InYear(0), 1);
}

TEST(TimeAwayTest, ASubjectWithoutATeacherGivesWayToATaughtOneAndWithoutTeachersNobodyLearns)
{
    for (const size_t teachers : {1, 0})
    {
        TestSave save = TestSave("grown").WithStudents(1);
        PeoplePersistentModel& people = save.City().peoplePersistentModel;
        people.teacherPersistentModels.resize(teachers); // the first gives 10 points of Letters
        people.studentPersistentModels[0].Stats = {{"Science", 1000}, {"Letters", 5}};
        TestFolder profile;
        Return game(profile, save, gameDay);
        EXPECT_EQ(game.Students().at(0)->Stats().GetStat(eStatType::Letters), teachers ? 75 : 5);
    }
}

TEST(TimeAwayTest, QuickStartsTireAndBoreNobody)
{
    TestSave save = TestSave("grown").WithStudents(5);
    save.gameTime = 800;
    for (auto& student : save.City().peoplePersistentModel.studentPersistentModels)
        student.Stats["Motivation"] = student.Stats["Energy"] = 80;
    TestFolder profile;
    for (int start = 0; start < 6; ++start) // half an hour of the campus
    {
        Return game(profile, start == 0 ? std::optional(save) : std::nullopt, start);
        game.Quit();
        for (const StudentController* student : game.Students())
        {
            EXPECT_GE(student->Stats().GetStat(eStatType::Motivation), 78) << start;
            EXPECT_GE(student->Stats().GetStat(eStatType::Energy), 77) << start;
        }
    }
}

TEST(TimeAwayTest, ANewTimetableHoldsFromTheFirstMidnightAwayAndForTheDaysThatFollowIt)
{
    const struct
    {
        double hours;
        bool holds;
        int studied; // hours of the days away
    } cases[] = {{11, false, 0}, {13, true, 0}, {25, true, 4}, {48, true, 8}};
    for (const auto& [hours, holds, studied] : cases)
    {
        SCOPED_TRACE(hours);
        TestSave save = TestSave("grown").WithStudents(1);
        PeoplePersistentModel& people = save.City().peoplePersistentModel;
        people.teacherPersistentModels.resize(1); // gives 10 points of Letters
        people.studentPersistentModels[0].Stats = {{"Letters", 5}};
        save.City().schedulePersistentModel.cachedSchedule = {{"a", {"", "sleep", {0, 800}, ""}},
            {"b", {"", "study", {800, 1200}, ""}}, {"c", {"", "eat", {1200, 1400}, ""}},
            {"d", {"", "free", {1400, 2400}, ""}}};
        TestFolder profile;
        Return game(profile, save, hours * gameHour);
        const auto& timetable = game.Get<TavrinScheduleService>();
        EXPECT_EQ(!timetable.IsScheduleEventActive(eScheduleType::study, 1500), holds);
        EXPECT_EQ(game.Students().at(0)->Stats().GetStat(eStatType::Letters), 5 + 10 * studied);
    }
}

TEST(TimeAwayTest, EachYearAwayGraduatesItsStudentsOnceAndAdmitsOnce)
{
    for (const int years : {1, 2, 3, 16}) // a career takes three
    {
        SCOPED_TRACE(years);
        TestFolder profile;
        Return game(profile, TestSave("grown"), years * gameYear);
        const int seats = StudentCap(game.Get<ZonesSystem>());
        auto& statistics = game.Get<TavrinStatisticsFacade>();
        EXPECT_EQ(std::ssize(game.Students()), seats);
        EXPECT_EQ(game.InYear(3), 0);
        EXPECT_EQ(game.InYear(2), years < 3 ? 48 : seats - 96);
        EXPECT_EQ(statistics.GetEnrolledStudentsThisYear(), game.InYear(0));
        EXPECT_EQ(statistics.GetGraduatedStudents(), 48 * years);
        EXPECT_EQ(std::ssize(game.Get<GraduateSystem>().Graduates()), 12);
        EXPECT_TRUE(std::ranges::none_of(game.Students(), [](auto* student) { return student->Model().NewStudent; }));
        EXPECT_TRUE(std::ranges::all_of(game.Students(), [](auto* student) { return IsSeen(*student); }));
    }
}

TEST(TimeAwayTest, TheSummaryOfAYearThatEndedWhileAwayCountsItsOwnNewStudentsOnly)
{
    TestSave save("grown");
    save.City().calendarPersistentModel.CurrentDay = 1; // the year's last, at noon
    TestFolder profile;
    Return game(profile, save, 13 * gameHour);
    ASSERT_EQ(game.InYear(0), 48);
    ASSERT_EQ(game.InYear(1), 48);
    game.Look("year-ended-away");
    EXPECT_EQ(game.scenes.Root().FindNamed("NewEnrolmentsValue", Which::All)->Get<Text>().GetText(), "48");
    EXPECT_FALSE(game.player.Find("Confetti/Scrap")) << "it would hide the welcome";
}

TEST(TimeAwayTest, WholeCareersAwayLeaveTheSameYearsWithNewFaces)
{
    TestSave save("grown");
    for (auto& student : save.City().peoplePersistentModel.studentPersistentModels)
        student.nameId = student.visualId = 1;
    TestFolder profile;
    Return game(profile, save, gameYear + 1000 * 3 * gameYear + gameDay);
    const int seats = StudentCap(game.Get<ZonesSystem>());
    EXPECT_EQ(game.InYear(1), 48);
    EXPECT_EQ(game.InYear(2), 48);
    EXPECT_EQ(game.Get<CalendarService>().CurrentDay(), 1);
    EXPECT_EQ(game.Get<TavrinStatisticsFacade>().GetGraduatedStudents(), 48 + 1000 - seats);
    const auto isUnchanged = [](const auto& person) { return person->Model().nameId * person->Model().visualId == 1; };
    EXPECT_LT(std::ranges::count_if(game.Students(), isUnchanged), 4);
    EXPECT_LT(std::ranges::count_if(game.Get<GraduateSystem>().Graduates() | std::views::values, isUnchanged), 3);
}

TEST(TimeAwayTest, WhoLeavesBeforeTheFirstStudentsComeHasNoGraduates)
{
    TestFolder profile;
    TestGame game(profile);
    game.TeachLessons();
    game.Start();
    game.PutAway(realDay);
    game.Start();
    EXPECT_EQ(game.Get<TavrinStatisticsFacade>().GetGraduatedStudents(), 0);
}

TEST(TimeAwayTest, PeopleAndFoodAreWhereTheHourPutsThemAndNoBellHasRung)
{
    const struct
    {
        double hours;
        bool areSeen, hasFood;
    } cases[] = {{11.4, false, false}, {21.4, true, false}, {23, true, true}, {25, true, true}, {26, true, false}};
    for (const auto& [hours, areSeen, hasFood] : cases)
    {
        SCOPED_TRACE(hours);
        TestFolder profile;
        TestSave save("grown");
        Return game(profile, save, hours * gameHour);
        EXPECT_THAT(game.soundsAtStart, testing::Each(testing::AnyOf(HasSubstr("popup"), HasSubstr("tram"))));
        EXPECT_EQ(
            std::ranges::count_if(game.Students(), [](auto* student) { return IsSeen(*student); }) > 100, areSeen);
        const int food = game.Zone<CanteenController>("T_CANTEEN").Consumable().Amount();
        const int seats = StudentCap(game.Get<ZonesSystem>());
        EXPECT_EQ(food >= 0.4 * seats && food <= seats, hasFood) << food; // three chefs
    }
}

/// A year away has brought graduates. Then a construction, a research, a competition, a new schedule and the booster
/// are all under way.
std::unique_ptr<Return> InTheMiddleOfEverything(const TestFolder& profile)
{
    auto game = std::make_unique<Return>(profile, Earning(10), gameYear);
    game->Continue();
    game->Get<UserDefinedScheduleModelsService>().SetScheduleModification(
        {{"a", {"", "study", {700, 1200, 1400, 1700}}}, {"b", {"", "sleep", {0, 700, 2200, 2400}}},
            {"c", {"", "free", {1700, 2200}}}, {"d", {"", "eat", {1200, 1400}}}});
    game->Zone("T_GYM").Build().LevelUp();
    game->Zone("T_FACULTY_MATHEMATICS").Build().LevelUp();
    game->Get<InvestigationSystem>().Find("I_CLASS_ENERGY")->StartLevelUp();
    game->Get<VideoProfitsService>().OnProfitVideoWatched();

    auto& competitions = game->Get<CompetitionSystem>();
    competitions.CreateCompetition(eCompetitionType::local);
    CompetitionController& competition = *competitions.Competitions().at(0);
    for (const auto& [id, graduate] : game->Get<GraduateSystem>().Graduates())
        competition.AddCompetitor(graduate);
    EXPECT_TRUE(competition.StartCompetition());
    return game;
}

TEST(TimeAwayTest, ACampusInTheMiddleOfEverythingIsSavedAgainAsItWasLoaded)
{
    TestFolder profile;
    auto first = InTheMiddleOfEverything(profile);
    first->Quit();
    JsonValue before = first->Saved();
    const double left = first->clock.unixTime;
    first.reset();

    TestGame game(profile);
    game.clock.unixTime = left;
    ASSERT_TRUE(game.PlayUntil([&] { return game.application.Game() && game.application.Game()->IsPlaying(); }));
    game.Quit();
    JsonValue after = game.Saved();

    const auto each = [](JsonValue& list) -> JsonValue::List& { return *list.If<JsonValue::List>(); };
    const auto passed = [&](auto field) {
        EXPECT_NEAR(std::stod(field(before).Dump()), std::stod(field(after).Dump()), 2);
        field(before) = field(after);
    };
    passed([](JsonValue& save) -> auto& { return save["timestamp"]; });
    passed([](JsonValue& save) -> auto& { return save["cities"]["1"]["timestamp"]; });
    passed([](JsonValue& save) -> auto& { return save["videoProfits"]["remainingTime"]; });
    for (const char* zone : {"T_GYM", "T_FACULTY_MATHEMATICS"})
        passed([&](JsonValue& save) -> auto& { return save["cities"]["1"]["zones"][zone]["buildJob"]["timeElapsed"]; });
    for (JsonValue* save : {&before, &after})
    {
        (*save)["statistics"]["intValues"]["ENROLLED_STUDENTS_THIS_YEAR"] = 0; // it counts from each start
        for (JsonValue& competition : each((*save)["competitions"]["competitions"]))
        {
            if (competition["startTimestamp"] == JsonValue(0))
                competition["highScore"] = JsonValue(); // its rival is drawn anew
            std::erase(each(competition["competitors"]), JsonValue("CPU_COMPETITOR_ID"));
        }
        for (JsonValue& student : each((*save)["cities"]["1"]["peoplePersistentModel"]["studentPersistentModels"]))
            student["associatedZoneId"] = JsonValue(); // the hour places them anew
    }
    EXPECT_EQ(before.Dump(1), after.Dump(1));
    EXPECT_THAT(after.Dump(), testing::AllOf(HasSubstr("CACHED_STUDY"), HasSubstr(R"("IsLeveling":true)")));
}

TEST(TimeAwayTest, WhatWasLeftStaysLeftWhenAClockThatWasAheadIsSetRight)
{
    for (const bool isClosed : {true, false})
    {
        TestFolder profile;
        auto game = InTheMiddleOfEverything(profile);
        const auto secondsLeft = [&] {
            return std::vector{game->Get<InvestigationSystem>().IsAnyInvestigationLeveling()->TimeProgress(),
                game->Get<CompetitionSystem>().Competitions().at(0)->SecondsLeft()};
        };
        game->PutAway(50);
        const std::vector<int> before = secondsLeft();
        const double right = game->clock.unixTime - 3 * realDay;
        if (isClosed)
        {
            game->Quit();
            game.reset();
            game = std::make_unique<Return>(profile, std::nullopt, right - FastClock().unixTime);
        }
        else
        {
            game->clock.unixTime = right;
            game->ComeBackAfter(0);
        }
        EXPECT_FALSE(game->IsWelcomed());
        EXPECT_THAT(secondsLeft(), testing::Pointwise(testing::DoubleNear(3), before));
        game->ComeBackAfter(600);
        EXPECT_TRUE(game->IsWelcomed());
    }
}

TEST(TimeAwayTest, AMinimisedCampusRemindsOfWhatIsUnderWay)
{
    setenv("TZ", "TEST+12", 1); // ten in the morning, and no reminder is moved out of the night
    TestFolder profile;
    const auto game = InTheMiddleOfEverything(profile);
    const auto reminders = [&] {
        game->frames.SetPaused(true);
        std::multimap<std::string, double> seconds;
        for (const auto& entry : game->services.Get<LocalNotifications>().Scheduled())
            if (entry.title != "Campus")
                seconds.emplace(entry.title, static_cast<double>(entry.due) - game->clock.unixTime);
        game->frames.SetPaused(false);
        return seconds;
    };
    const auto in = [](const char* title, double seconds) {
        return testing::Pair(title, testing::DoubleNear(seconds, 5));
    };
    const auto contest = in("The contest is over", game->Get<CompetitionSystem>().Competitions()[0]->Model().duration);
    const auto filled = [&](double capacity) {
        const double hours = std::trunc((capacity - game->Money()) / game->Get<AccountingService>().Report().Balance());
        return in("The vault is full", hours * gameHour);
    };
    const auto applicants = testing::Pair("New teachers have applied", testing::Ge(3500));
    EXPECT_THAT(reminders(),
        testing::UnorderedElementsAre(
            contest, in("Building finished", 360), filled(vault), applicants, in("Research finished", 240)));

    game->Zone("T_RECTORATE").Build().LevelUp(); // half an hour
    EXPECT_THAT(reminders(), testing::Contains(filled(2'000'000)));

    game->Get<CurrencyService>().AddMoney(vault - game->Money() - 5000, "", eCurrencyConcept::Hack);
    game->Get<TavrinUserModel>().freeSpins["TEACHER_GACHA_SPIN_PREMIUM_LOW"] = game->clock.Timestamp() + 100;
    game->Zone("T_GYM").Build().FinishBuildingProcess();
    game->Get<InvestigationSystem>().Find("I_CLASS_ENERGY")->FinishLevelUp();
    EXPECT_THAT(reminders(),
        testing::UnorderedElementsAre(
            contest, in("Building finished", 420), applicants, in("A free teacher card", 100)));
    unsetenv("TZ");
}
} // namespace
} // namespace Quendel
