/*
 * Checks the campus counters through a container that InstallStatistics has filled. One test goes
 * to the store directly, for its separate kinds, its events and its saves; the other writes
 * through the facade and compares the exact ids that arrive in the store. The fixture is built
 * anew for each test, so no counter carries over.
 */
#include "campus/statistics/Statistics.h"

#include "campus/statistics/TavrinStatisticsFacade.h"
#include "engine/data/Json.h"
#include "engine/objects/Container.h"

#include <gtest/gtest.h>

#include <climits>

namespace Quendel
{
namespace
{
struct CampusStatisticsTest : testing::Test, Referable
{
    CampusStatisticsTest() { InstallStatistics(services); }
    StatisticsSystem& Statistics() { return services.Get<StatisticsSystem>(); }

    Container services;
};
} // namespace

TEST_F(CampusStatisticsTest, TheKindsAreApartAndEachWriteIsTold)
{
    std::vector<int> told;
    Statistics().onStatisticIntValueChanged.Call(this, [&](const std::string&, int value) { told.push_back(value); });
    Statistics().SetDouble("A", 7);
    EXPECT_EQ(Statistics().GetInt("A"), 0);

    // Told in turn are 5, then 10, then 10 again for a SetInt that changes nothing, then INT_MAX,
    // where 10 + INT_MAX stops. Load puts A back to 5 without a fifth call, and B is gone because
    // it was set after the save.
    Statistics().AddInt("A", 5);
    const StatisticsSaveModel saved = Statistics().Save();
    Statistics().AddInt("A", 5);
    Statistics().SetInt("A", 10);
    Statistics().AddInt("A", INT_MAX);
    Statistics().SetFloat("B", 1);
    Statistics().Load(saved);
    EXPECT_EQ(told, (std::vector{5, 10, 10, INT_MAX}));
    EXPECT_EQ(ToJson(Statistics().Save()), R"({"intValues":{"A":5},"doubleValues":{"A":7.0},"floatValues":{}})");
}

TEST_F(CampusStatisticsTest, TheIdsAreThoseThatTablesAndSavesName)
{
    auto& facade = services.Get<TavrinStatisticsFacade>();
    facade.SetZonesGotLevelCount("classroom", "T_FACULTY_PHILOSOPHY", 2, 3);
    facade.SetZoneGotLevel("t_library", 4);
    facade.SetInvestigationFinished("i_lunch", 2);
    facade.SetCompetitionsWon(5);
    facade.SetParticipatedCompetitions(6);
    facade.AddGraduatedStudents(7);
    facade.SetEnrolledStudentsThisYear(8);
    facade.AddMoneyWonInCompetitions(1.5);
    facade.AddMoneyWonInCompetitions(2.25);
    // Writes the two zeros for those who graduated and gave up this year, which is why they are
    // expected below. The 8 enrolled must outlast it.
    facade.Initialize();

    const std::map<std::string, int> expected{{"T_FACULTY_PHILOSOPHY_CLASSROOM_LVL_2_COUNT", 3}, {"T_LIBRARY_LVL", 4},
        {"INVESTIGATION_FINISHED_I_LUNCH", 2}, {"COMPETITIONS_WON", 5}, {"COMPETITIONS_PARTICIPATED", 6},
        {"GRADUATED_STUDENTS", 7}, {"ENROLLED_STUDENTS_THIS_YEAR", 8}, {"GIVEN_UP_STUDENTS_THIS_YEAR", 0},
        {"GRADUATED_STUDENTS_THIS_YEAR", 0}};
    EXPECT_EQ(Statistics().Save().intValues, expected);
    EXPECT_EQ(Statistics().GetDouble("COMPETITIONS_MONEY_WON"), 3.75);
}
} // namespace Quendel
