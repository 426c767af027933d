// What the campus earns and pays, hour by hour.

#include "TestGame.h"

#include "campus/accounting/Accounting.h"
#include "campus/bonuses/BonusSystem.h"
#include "campus/managers/ManagerView.h"
#include "campus/money/CurrencyService.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "core-runtime/time/TimeService.h"
#include "game-data/GameStaticModel.h"
#include "game-data/save/LocalSave.h"

namespace Quendel
{
namespace
{
// Starts games with prepared saves and follows the money through the accounting. The report on
// show changes as soon as a building, a wage, a student or a bonus does, and the next full hour
// books it into the purse, within what the vault holds. Books plays frames until that booking
// happens and hands back the booked report, so a test can compare what was shown, what was booked
// and what the purse did. Expected sums are mostly differences to an earlier report of the same
// game, which keeps them free of the campus's other costs.
constexpr double grant = 190;

/// A game whose player watches the books.
struct Books : TestGame, Referable, IBonusLevelProvider
{
    explicit Books(const TestFolder& profile) : TestGame(profile) { clock.frame = 0.1; }

    double Vault() { return Get<CurrencyService>().MaxCurrency(); }
    AccountingReport Report() { return Get<AccountingService>().Report(); }
    EnergyService& Energy() { return Get<EnergyService>(); }

    /// Until the next hour is booked.
    AccountingReport PlayHour()
    {
        std::vector<AccountingReport> booked;
        // The callback writes into a local vector, so it has to be forgotten before this method
        // returns.
        Get<AccountingService>().onBalanceCommited.Call(this, [&](auto& report) { booked.push_back(report); });
        // A game hour lasts 15 seconds, thus 150 frames of 0.1. The limit of 160 leaves a little
        // room and ends the loop if no hour is ever booked.
        for (int frame = 0; frame < 160 && booked.empty(); ++frame)
            frames.RunOne();
        Get<AccountingService>().onBalanceCommited.Forget(this);
        EXPECT_EQ(booked.size(), 1u);
        // Without a booking, at() throws and ends the test here, where an index would read past an
        // empty vector.
        return booked.at(0);
    }

    // Puts a bonus of one level into the static data and applies it at once, with this game as the
    // provider of its level. The row must be in place before Create, which gets only its id.
    void ApplyBonus(const std::string& type, float value)
    {
        const TavrinBonusStaticModel row{"B_TEST", 1, {value}, type, "", ""};
        Get<GameStaticModel>().All<TavrinBonusStaticModel>().Set(row.id, std::make_shared<TavrinBonusStaticModel>(row));
        Get<BonusSystem>().Create(row.id, *this)->Apply();
    }
    int GetCurrentLevel() const override { return 1; }

    // The ids come in the order of the scene, which need not be the order of hiring.
    std::vector<std::string> ManagersInSight()
    {
        std::vector<std::string> ids;
        for (const ManagerView* view : scenes.Root().FindAll<ManagerView>())
            ids.push_back(view->Id());
        return ids;
    }
};

struct EarningTest : testing::Test
{
    TestFolder profile;
};
} // namespace

TEST_F(EarningTest, ANewGameEarnsItsGrantFromTheFirstHour)
{
    Books game(profile);
    game.Start();
    const AccountingReport shown = game.Report();
    EXPECT_EQ(game.Money(), 3000); // setting the clock books nothing
    EXPECT_EQ(shown.Income(), grant);
    EXPECT_EQ(shown.EnergyCosts, 0);
    EXPECT_GT(shown.Balance(), 0);

    // Nothing changed since the start, so the hour must book exactly the report that the player
    // was shown.
    EXPECT_EQ(game.PlayHour(), shown);
    EXPECT_EQ(game.Money(), 3000 + shown.Balance());
    // Times are written as hours and minutes in one number: 1300 is 13:00, an hour after the start
    // at noon.
    EXPECT_EQ(game.Get<TimeService>().GameTime(), 1300);
}

TEST_F(EarningTest, ThroughADayThePurseMovesByEachReportUpToTheVaultWhichAHigherRectorateWidens)
{
    Books game(profile);
    game.Start(TestSave("grown").WithLevel("T_RECTORATE", 1).WithMoney(0));
    ASSERT_EQ(game.Vault(), 10000);
    for (int hour = 0; hour < 24; ++hour)
    {
        const double before = game.Money();
        const AccountingReport booked = game.PlayHour();
        EXPECT_EQ(game.Report(), booked);
        // The part that doesn't fit is lost: with 9,900 in the purse and a balance of 300, the
        // hour ends at 10,000.
        EXPECT_EQ(game.Money(), std::min(before + booked.Balance(), 10000.)) << hour;
    }
    // Makes sure that the day was long enough to reach the limit, or the loop would have proved
    // only the adding.
    EXPECT_EQ(game.Money(), 10000);

    EXPECT_EQ(game.Get<CurrencyService>().NextMaxCurrency(), 35000);
    game.Raise("T_RECTORATE");
    EXPECT_EQ(game.Vault(), 35000);
    const double balance = game.PlayHour().Balance();
    // The wider vault has room again, so the balance arrives in full.
    EXPECT_EQ(game.Money(), 10000 + balance);
}

// The vault limits what an hour adds, not what the player has: 10 million over a vault of 9
// million must not be cut down. A next vault of 0 stands for "there is none".
TEST_F(EarningTest, MoneyAboveTheVaultStaysAndTheLastRectorateHasNoNextVault)
{
    Books game(profile);
    game.Start(TestSave("grown").WithLevel("T_RECTORATE", 8).WithMoney(1e7));
    EXPECT_EQ(game.Vault(), 9e6);
    EXPECT_EQ(game.Get<CurrencyService>().NextMaxCurrency(), 0);
    game.PlayHour();
    EXPECT_EQ(game.Money(), 1e7);
}

TEST_F(EarningTest, ALossIsPaidUnlessItIsLargerThanThePurse)
{
    Books game(profile);
    TestSave save = TestSave("grown").WithStudents(0).WithMoney(0);
    // No students and an energy level of 0 push the costs over the grant, which gives the loss
    // that this test needs.
    save.City().energy.level = 0;
    game.Start(save);
    const double loss = -game.Report().Balance();
    // With a loss of more than 1, the rest of loss - 1 is above zero, so an untouched purse can be
    // told from an emptied one.
    ASSERT_GT(loss, 1);
    // Enough for one loss but 1 short of two. With a loss of 100 the purse goes from 199 to 99 and
    // then stays there, though the second hour still reports -100.
    game.Get<CurrencyService>().AddMoney(2 * loss - 1, "", eCurrencyConcept::Unknown);

    game.PlayHour();
    EXPECT_EQ(game.Money(), loss - 1);
    EXPECT_EQ(game.PlayHour().Balance(), -loss);
    EXPECT_EQ(game.Money(), loss - 1);
}

TEST_F(EarningTest, EachStudentPaysForWhatStandsAndEachWageCountsAtOnce)
{
    Books game(profile);
    game.Start(TestSave("grown").WithStudents(10));
    int changes = 0;
    game.Get<AccountingService>().onBalanceChanged.Call(&game, [&](const AccountingReport&) { ++changes; });
    const AccountingReport before = game.Report();
    // A report that equals the last one must not be announced, so the count stays at 0.
    game.Get<AccountingService>().GenerateReport();
    EXPECT_EQ(changes, 0);

    game.Raise("T_LIBRARY"); // from 1 to 1.5 a student
    EXPECT_EQ(game.Report().Enrollments, before.Enrollments + 10 * 0.5);

    auto& workers = game.Get<WorkersSystem>();
    workers.Fire(eWorkerType::Janitor);
    EXPECT_EQ(game.Report().StaffSalaries, before.StaffSalaries - workers.RowOf(eWorkerType::Janitor).hourlyMoney);
    StatModels stats;
    // The salary is the only stat given, so the hiring must move the teachers' wages by exactly
    // 37.
    stats["salary"] = TeacherStatModel(game.Get<GameStaticModel>().Require<TavrinStatStaticModel>("salary"), 37, 0);
    workers.Hire(eWorkerType::Teacher, stats);
    EXPECT_EQ(game.Report().TeacherSalaries, before.TeacherSalaries + 37);
    // One announcement each for the library, the janitor and the teacher.
    EXPECT_EQ(changes, 3);
}

TEST_F(EarningTest, WhoGivesUpLeavesTheReportAtOnceSoTheHourBringsWhatWasShown)
{
    Books game(profile);
    game.Start(TestSave("grown").WithStudents(10));
    const double fees = game.Report().Enrollments;
    game.Get<StudentSystem>().Students().front()->GiveUp();
    const AccountingReport shown = game.Report();
    // Ten students pay alike, so nine tenths are left. The division may round, hence the
    // comparison for doubles.
    EXPECT_DOUBLE_EQ(shown.Enrollments, fees / 10 * 9);
    EXPECT_EQ(game.PlayHour(), shown);
}

TEST_F(EarningTest, BuildingPastTheEnergyLimitRaisesTheBillAndTheNextLevelLowersIt)
{
    Books game(profile);
    game.Start();
    for (const char* subject : {"PHILOSOPHY", "MATHEMATICS", "ECONOMICS", "ENGINEERING", "ARTS", "SPORTS"})
        for (int level = 0; level < 3 && game.Energy().EnergyConsumed() <= 170; ++level)
        {
            game.Raise(std::string("T_FACULTY_") + subject);
            const int excess = game.Energy().EnergyConsumed() - 150;
            // The bill goes by steps, not by unit: nothing up to the limit, 30 for an excess of 1
            // to 20, 80 beyond that.
            EXPECT_EQ(game.Report().EnergyCosts, excess > 20 ? 80 : excess > 0 ? 30 : 0) << excess;
        }
    // Without this, a campus that never got past the second step would make the next check
    // meaningless.
    ASSERT_EQ(game.Report().EnergyCosts, 80);
    const double balance = game.Report().Balance();

    game.Energy().LevelUp();
    // The limit rises from 150 to 200, which covers the excess, so the whole 80 comes back.
    EXPECT_EQ(game.Report().Balance(), balance + 80);
    EXPECT_EQ(game.Get<StatisticsSystem>().GetInt("ENERGY_LIMIT"), 200);
}

TEST_F(EarningTest, BonusesAndManagersAddUpAndAVideoMultipliesUntilAManagerOfProfitsComes)
{
    Books game(profile);
    game.Start(TestSave("grown"));
    const AccountingReport plain = game.Report();
    auto& managers = game.Get<ManagersService>();
    EXPECT_TRUE(game.ManagersInSight().empty());

    game.Get<VideoProfitsService>().Load({1});
    game.Get<AccountingService>().GenerateReport();
    game.Wait(1.2);
    // What was loaded must not count as a running video, neither in a fresh report nor after a
    // second has passed.
    EXPECT_EQ(game.Report(), plain);

    game.Get<VideoProfitsService>().OnProfitVideoWatched();
    EXPECT_EQ(game.Report().Income(), plain.Income() * 1.5);
    EXPECT_EQ(game.Report().Expense(), plain.Expense());
    managers.HireManager("COFFER_CAPACITY_50");
    EXPECT_EQ(game.Vault(), 850000 * 1.5);
    EXPECT_EQ(game.Report().IncomeMultiplier, 1.5f);

    // Hiring somebody twice and hiring an unknown id must both change nothing, as the percentages
    // and the saved list show below.
    for (const char* id : {"PROFITS_ACCOUNTANT", "PROFITS_ACCOUNTANT", "NOBODY"})
        managers.HireManager(id);
    game.ApplyBonus("TOTAL_EARNINGS", 0.25f);
    // The manager's 25% and the bonus of 0.25 add up to 1.5, so the grant of 190 becomes 285. Were
    // the video still multiplying, it would be 427.50.
    EXPECT_EQ(game.Report().TavrinGrant, grant * 1.5);
    EXPECT_NEAR(game.Report().Income(), plain.Income() * 1.5, 1e-6);
    EXPECT_EQ(game.Get<ManagerMultipliersService>().GetTotalProfitsPercent(), 25);
    EXPECT_EQ(game.Get<ManagerMultipliersService>().GetMaxProfitsPercent(), 75);
    EXPECT_EQ(game.ManagersInSight(), (std::vector<std::string>{"PROFITS_ACCOUNTANT", "COFFER_CAPACITY_50"}));

    JsonValue saved = game.Saved(); // without a quit
    EXPECT_EQ(saved["managers"].Dump(), R"({"unlockedManagers":["COFFER_CAPACITY_50","PROFITS_ACCOUNTANT"]})");
}

TEST_F(EarningTest, AfterAQuitAndAStartPurseReportAndStatisticsReadAsBefore)
{
    double money = 0, left = 0;
    AccountingReport report;
    StatisticsSaveModel statistics;
    {
        Books game(profile);
        TestSave save("grown");
        // A manager named twice counts once. An id that the static data doesn't know still counts
        // as hired but has nobody to show, hence 2 hired and one in sight below.
        save.managers.unlockedManagers = {"COFFER_CAPACITY_20", "GONE", "COFFER_CAPACITY_20"};
        game.Start(save);
        game.Energy().LevelUp();
        game.Get<VideoProfitsService>().OnProfitVideoWatched();
        game.Get<TavrinStatisticsFacade>().SetCompetitionsWon(3);
        report = game.PlayHour();
        money = game.Money();
        // Taken before the count of those who gave up is set to 2. The next start must drop that 2
        // again to match this copy.
        statistics = game.Get<StatisticsSystem>().Save();
        EXPECT_EQ(statistics.doubleValues["CURRENT_MONEY"], money);
        game.Get<TavrinStatisticsFacade>().SetGivenUpStudentsThisYear(2); // only the day's counts start anew
        game.Quit();
        left = game.clock.unixTime;

        GamePersistentModel saved;
        FromJson(game.Get<LocalSave>().Read().value(), saved);
        EXPECT_EQ(saved.accounting.value().Deserialize().BaseIncome(), report.BaseIncome());
        EXPECT_EQ(saved.accounting.value().Deserialize().BaseExpense(), report.BaseExpense());
    }
    Books game(profile);
    // The second game opens at the very second when the first closed, so time away cannot explain
    // a difference.
    game.clock.unixTime = left;
    game.Start();
    EXPECT_EQ(game.Money(), money);
    EXPECT_EQ(game.Report(), report);
    EXPECT_EQ(game.Get<StatisticsSystem>().Save(), statistics);
    EXPECT_EQ(game.Vault(), 850000 * 1.2f);
    EXPECT_EQ(game.Get<ManagersService>().TotalManagerHired(), 2);
    EXPECT_EQ(game.ManagersInSight(), std::vector<std::string>{"COFFER_CAPACITY_20"});
}
} // namespace Quendel
