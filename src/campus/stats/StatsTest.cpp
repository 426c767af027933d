/*
 * Checks how a person's stats drift, alert and take teaching points, and how the generators roll
 * students and teachers. The PeopleStats tests fill the static model through the fixture and then
 * create a person or ask a generator for stats. The GeneratorRows tests read single rows from JSON
 * and need no services. Expected values are worked out by hand from the small tables in each test,
 * while two tests use the game's own tables.
 */
#include "campus/stats/Stats.h"

#include "campus/stats/GeneratorRows.h"
#include "campus/stats/PeopleStatsGenerators.h"
#include "engine/TestEngine.h"
#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "game-data/GameStaticModel.h"

#include <gmock/gmock.h>

#include <climits>
#include <set>

namespace Quendel
{
namespace
{
using enum eStatType;
using testing::ElementsAre;

template <class Row>
Row Read(const std::string& json)
{
    // A JsonError passes through to the caller, which the test of lists that don't match relies
    // on.
    Row row;
    FromJson(json, row);
    return row;
}

class PeopleStats : public testing::Test, public Referable
{
protected:
    // TavrinStatsService isn't bound here, since each person gets one of their own through Create.
    PeopleStats()
    {
        engine.services.Bind<GameStaticModel>();
        InstallStats(engine.services);
    }

    // Reads into the one bound model, so several calls fill different tables of it; RealTables
    // needs this for its five files.
    void Tables(const std::string& json) { FromJson(json, Get<GameStaticModel>()); }
    void RealTables()
    {
        for (const std::string name :
            {"stats", "studentStatsGenerator", "teacherStatsGenerator", "cacheGenerator", "rarityGenerator"})
            Tables("{\"" + name + "\": " + engine.files.Read("static-data/" + name + ".json") + "}");
    }

    /// With an energy of 50 of 100, which loses 30 an hour and alerts at 20.
    std::unique_ptr<TavrinStatsService> Person()
    {
        Tables(R"({"stats": {"energy": {"id": "energy", "maxValue": 100, "alertThreshold": 20,
                                        "deltaPerHour": -30, "deltaRegenerationPerHour": 30}}})");
        auto stats = engine.services.Create<TavrinStatsService>();
        // The negative time makes the first OnUnifiedTimeElapsed only set the clock, so a test can
        // start at whatever hour it likes.
        stats->Initialize(-1, 50, false);
        // The handlers add to one string, so a test checks the number and the order of alerts in a
        // single comparison.
        stats->onStatBelowThreshold.Call(this, [this](StatController& stat) { alerts += "low " + stat.ID() + ";"; });
        stats->onStatAboveThreshold.Call(this, [this](StatController& stat) { alerts += "well " + stat.ID() + ";"; });
        return stats;
    }

    static std::vector<int> EnergyAt(TavrinStatsService& stats, const std::vector<int>& times)
    {
        std::vector<int> values;
        for (const int time : times)
        {
            stats.OnUnifiedTimeElapsed(time);
            values.push_back(stats.GetStatValue(Energy));
        }
        return values;
    }

    template <class T>
    T& Get()
    {
        return engine.services.Get<T>();
    }

    TestEngine engine;
    std::string alerts;
};

TEST_F(PeopleStats, ALossTakesItsFirstPointAtOnceAndAGainWaitsForAWholeOne)
{
    const auto stats = Person();
    // Half a point is lost each minute. 2357 only starts the clock, 2358 takes a whole point and
    // keeps 0.5, 2359 uses that up, and 0 is one minute later, across midnight.
    EXPECT_THAT(EnergyAt(*stats, {2357, 2358, 2359, 0, 1}), ElementsAre(50, 49, 49, 48, 48));
    stats->Regenerating = true;
    // The first half point gained doesn't show, and the second makes 49. The repeated 3 is no time
    // at all rather than a whole day, and the 90 minutes to 133 bring 45 points.
    EXPECT_THAT(EnergyAt(*stats, {2, 3, 3, 133}), ElementsAre(48, 49, 49, 94));
    stats->Paused = true;
    EXPECT_THAT(EnergyAt(*stats, {500}), ElementsAre(94));
    stats->Paused = false;
    // Only the two minutes since 500 count, which make one point; the long stretch to 900 then
    // stops at the maximum.
    EXPECT_THAT(EnergyAt(*stats, {502, 900}), ElementsAre(95, 100));
}

TEST_F(PeopleStats, OnlyAStepRightAcrossTheThresholdAlerts)
{
    const auto stats = Person();
    // Each step starts or ends on 20 or stays on one side of it, so none is a crossing.
    for (const int value : {25, 20, 19, 20, 25})
        stats->SetStat(Energy, value);
    EXPECT_EQ(alerts, "");

    stats->ModifyStat(Energy, -500);
    EXPECT_EQ(stats->GetStatValue(Energy), 0);
    stats->SetStat(Energy, 21);
    // The sum goes beyond the range of int and must still end at 100. It tells nothing, as 21 was
    // already above the threshold.
    stats->ModifyStat(Energy, INT_MAX);
    EXPECT_EQ(stats->GetStatValue(Energy), 100);
    EXPECT_EQ(alerts, "low energy;well energy;");
}

TEST_F(PeopleStats, OnlyATeachersStatHasTeachingPointsAndItStillAlerts)
{
    const auto stats = Person();
    stats->SetStatDelta(Energy, 4);
    EXPECT_EQ(stats->GetStat(Energy)->DeltaPoints(), 0);

    // Going from 50 to 70 crosses nothing. The later fall to 5 shows that an overridden stat still
    // has its threshold and its owner.
    stats->OverrideAsTeacherStat(Energy, TeacherStatModel(*stats->GetStat(Energy)->Model().staticModel, 70, 2));
    EXPECT_EQ(stats->GetStatValue(Energy), 70);
    stats->SetStatDelta(Energy, 4);
    EXPECT_EQ(stats->GetStat(Energy)->DeltaPoints(), 4);
    stats->SetStat(Energy, 5);
    EXPECT_EQ(alerts, "low energy;");
}

TEST_F(PeopleStats, RowsWithoutAnIdOfTheirOwnAndMissingStatsAreReported)
{
    engine.log.expectsErrors = true;
    // Person adds its own row to these two, so the id energy comes twice, under the keys a and
    // energy, and is kept once.
    Tables(R"({"stats": {"a": {"id": "energy"}, "b": {}}})");
    const auto stats = Person();
    EXPECT_THAT(stats->StatTypes(), ElementsAre("energy"));
    EXPECT_TRUE(engine.log.Has("ID energy repeated") && engine.log.Has("Empty stat definition ID"));

    // Setting a stat that the table lacks logs an error and changes nothing.
    stats->SetStat(ToStat("ARTS"), 5);
    EXPECT_EQ(stats->GetStatValue(ToStat("")), 0);
    EXPECT_TRUE(engine.log.Has("No stat with id arts") && engine.log.Has("No stat with id unknown"));
}

TEST(GeneratorRows, PrestigeTeachingPointsAndFeeFollowTheirBands)
{
    const auto teacher = Read<TeacherStatsGeneratorStaticModel>(R"({
        "stats_ranges": [0, 9, 10, 19, 20, 29, 40, 60, 70, 70], "prestige_points": [1, 2, 3, 0.5, 0],
        "delta_ranges": [0, 0, 0, 0, 0, 0, 2, 6, 9, 12],
        "prestige_ranges": [0, 9], "probabilities_by_prestige_range": [[100]]})");
    // Each value reached adds the points of its band. 15 gives ten times 1 and six times 2, which
    // is 22, and 35 lies in a gap and keeps the 60 of the bands below. 40 makes 60.5 and 42 makes
    // 61.5, so 60 and 62 show halves going to the even number.
    for (const auto& [value, prestige] : {std::pair{-1, 0}, {15, 22}, {35, 60}, {40, 60}, {42, 62}})
        EXPECT_EQ(teacher.GetGeneratedPrestige(value), prestige) << value;
    // Points rise evenly within a band: 50 is halfway from 40 to 60 and gets 4, halfway from 2 to
    // 6. A value between bands gets 0, and a band of one value gives its lower number.
    for (const auto& [value, points] : {std::pair{40, 2}, {50, 4}, {60, 6}, {61, 0}, {70, 9}})
        EXPECT_EQ(teacher.GetDeltaPoints(value), points) << value;

    const auto fees = Read<CacheGeneratorStaticModel>(R"({"prestige_ranges": [0, 99, 100, 199], "min_value": 30,
        "prestige_fractions": [10, 20], "prestige_fraction_multipliers": [5, 8]})");
    // The first band is full and gives 100 / 10 * 5 = 50, the second gives 51 / 20 * 8 = 20.4, and
    // 70.4 * 1.5 = 105.6 is rounded to 106. The fee below would be only 3, so the minimum of 30
    // applies.
    EXPECT_EQ(fees.GenerateCacheFromPrestige(150, 1.5f), 106);
    EXPECT_EQ(fees.GenerateCacheFromPrestige(5, 1), 30);
}

TEST(GeneratorRows, RollsFollowTheChancesOfTheNearestBand)
{
    const auto teacher = Read<TeacherStatsGeneratorStaticModel>(R"({
        "stats_ranges": [1, 2, 10, 11, 20, 21], "prestige_points": [0, 0, 0], "delta_ranges": [0, 0, 0, 0, 0, 0],
        "prestige_ranges": [0, 9, 10, 19], "probabilities_by_prestige_range": [[99, 0, 1], [0, 60, 0]]})");
    Random random(1);
    // Only rolled values get a key, so comparing the keys also proves that nothing else came up.
    std::map<int, int> below, above;
    for (int i = 0; i < 10000; ++i)
    {
        ++below[teacher.GetRandomStatValue(-1, random)];
        ++above[teacher.GetRandomStatValue(500, random)];
    }
    // -1 uses the first row of chances and 500 the last. The upper end of a band isn't rolled, so
    // 1 to 2 gives just 1.
    EXPECT_THAT(below, ElementsAre(testing::Key(1), testing::Key(20)));
    // A chance of 1 in 100 over 10000 rolls gives about 100, with a standard deviation near 10.
    EXPECT_NEAR(below[20], 100, 35);
    // A lone chance of 60 takes every roll, so the chances needn't add up to 100.
    EXPECT_THAT(above, ElementsAre(testing::Key(10)));

    const auto student = Read<StudentStatsGeneratorStaticModel>(
        R"({"admision_ranges": [10, 100, 101, 500], "deltas_by_admision_range": [[50, 51], [90, 91, 33, 33]]})");
    // A mark of 9 uses the nearest band, and 50 percent of it, 4.5, becomes 4. In the last line
    // place 7 is past the end of the list and uses its last pair, 33 percent of 300.
    EXPECT_EQ(student.GetRandomStatValue(9, 0, random), 4);
    EXPECT_EQ(student.GetRandomStatValue(300, 0, random), 270);
    EXPECT_EQ(student.GetRandomStatValue(300, 7, random), 99);
}

TEST(GeneratorRows, ListsThatDontMatchAreRefused)
{
    EXPECT_THROW(Read<StudentStatsGeneratorStaticModel>(R"({"admision_ranges": [1, 500]})"), JsonError);
    EXPECT_THROW(Read<CacheGeneratorStaticModel>(R"({"prestige_ranges": [0, 9]})"), JsonError);
}

TEST_F(PeopleStats, StudentsOfOneMarkAreWorthTheSameButStrongInDifferentSubjects)
{
    RealTables();
    std::set<std::string> strongest;
    for (int i = 0; i < 60; ++i)
    {
        const StatModels stats = Get<StudentStatsGenerator>().GenerateStats("cutoff", 100);
        // The multiset sorts the values, so the comparison doesn't depend on which subject got
        // which.
        std::multiset<int> subjects;
        for (const eStatType subject : GetAcademicStats())
        {
            subjects.insert(stats.at(ToStringLower(subject)).value);
            if (stats.at(ToStringLower(subject)).value == 90)
                strongest.insert(ToStringLower(subject));
        }
        ASSERT_THAT(subjects, ElementsAre(23, 28, 38, 50, 65, 90));
        ASSERT_EQ(stats.at("motivation").value, 55);
        ASSERT_EQ(stats.at("prestige").value, 17 + 21 + 28 + 37 + 48 + 66);
    }
    // Were each subject equally likely to be strongest, one given subject would be missing after
    // 60 students about twice in 100000 runs.
    EXPECT_EQ(strongest.size(), 6u);
}

TEST_F(PeopleStats, ATeacherIsGradedByTheRollAndThenReducedFromTheStrongestDown)
{
    JsonValue tables = JsonValue::Parse(R"({
        "stats": {"prestige": {}, "rarity": {}, "cache": {}},
        "rarityGenerator": {"draft": {"prestige_diff_ranges": [0, 1, 1, 3], "rarities": [1, 2], "cache_bonus": [1, 2],
                                      "reductions_by_rarity": [[1], [0.9, 0.8, 0.5]]}},
        "cacheGenerator": {"draft": {"prestige_ranges": [1, 999], "prestige_fractions": [10],
                                     "prestige_fraction_multipliers": [1]}}})");
    // The chances of 0 and 100 always pick the second band, whose only value is the one given
    // here, so nothing is left to luck.
    for (const auto& [id, value] : {std::pair{"science", "80"}, {"arts", "60"}, {"salary", "70"}, {"motivation", "90"}})
    {
        // Only the capitals are placeholders; the lower-case key id stays as it is.
        const auto filled = [&](std::string json) {
            return JsonValue::Parse(Replace(Replace(json, "ID", id), "VALUE", value));
        };
        tables["stats"][id] = filled(R"({"id": "ID", "holders": ["teacher"]})");
        tables["teacherStatsGenerator"][id] = filled(R"({"type": "draft", "stats": ["ID"],
            "stats_ranges": [1, 59, VALUE, VALUE], "prestige_points": [0, 50], "delta_ranges": [3, 3, 9, 9],
            "prestige_ranges": [0, 999], "probabilities_by_prestige_range": [[0, 100]]})");
    }
    Tables(tables.Dump());

    const StatModels stats = Get<TeacherStatsGenerator>().GenerateStats("draft", 100);
    // Each of the four rolled values is worth 50, hence a prestige of 200, which the reductions
    // don't lower. Motivation is left out of them, and the others, strongest first, become 80 *
    // 0.9, 70 * 0.8 and 60 * 0.5. The fee is 200 / 10, doubled by the bonus of rarity 2.
    const std::map<std::string, int> expected{{"science", 72}, {"salary", 56}, {"arts", 30}, {"motivation", 90},
        {"prestige", 200}, {"rarity", 2}, {"cache", 40}};
    for (const auto& [id, value] : expected)
        EXPECT_EQ(stats.at(id).value, value) << id;
    // Teaching points follow the reduced value: 30 is in the band that gives 3, while the rolled
    // 60 would have given 9.
    EXPECT_EQ(stats.at("arts").deltaPoints, 3);
    EXPECT_EQ(stats.at("motivation").deltaPoints, 9);
    EXPECT_EQ(Get<TeacherStatsGenerator>().GenerateStats("draft", 0).at("rarity").value, 1);
}

TEST_F(PeopleStats, TheTablesHaveTeachersOfEachRarityAndOfNoOtherType)
{
    RealTables();
    // The types are in the order of eRarityType, from Draft as 1 to Genius as 4. EXPECT_EQ
    // evaluates its arguments once, so the increment is counted once.
    for (int rarity = 0; const char* type : {"draft", "professor", "eminence", "genius"})
        EXPECT_EQ(Get<TeacherStatsGenerator>().GenerateStats(type, 300).at("rarity").value, ++rarity);

    engine.log.expectsErrors = true;
    EXPECT_TRUE(Get<TeacherStatsGenerator>().GenerateStats("wizard", 300).empty());
    EXPECT_TRUE(engine.log.Has("has no row of the type \"wizard\""));
}
} // namespace
} // namespace Quendel
