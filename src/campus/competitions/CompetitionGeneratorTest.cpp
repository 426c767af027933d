/*
 * Checks the drawing of places and subjects, the rival's stats with their rounding, and the way
 * back from a duration to its type. The tests share one small row and a random source with a fixed
 * seed.
 */
#include "campus/competitions/CompetitionGenerator.h"

#include "engine/data/Random.h"

#include <gmock/gmock.h>

#include <set>

namespace Quendel
{
namespace
{
using enum eStatType;
using testing::ElementsAre;

struct CompetitionGeneratorTest : testing::Test
{
    CompetitionGeneratorTest()
    {
        row.difficulties = {1};
        // Draws 2, 3 or 4, as the upper end is left out.
        row.CompetitorCapRange = {2, 5};
        row.shortDuration = {10};
        row.midDuration = {20, 25};
        // 25 stands in the middle list as well, for the test of a duration that two lists share.
        row.longDuration = {25, 30};
        row.cpuCompetitorStatFactors = {0.5f, 0.25f, 0.25f, 0.25f, 0.25f, 0};
        row.CpuCompetitorMotivationRange = {70, 70};
    }

    std::set<int> CapsWith(const std::vector<eStatType>& subjects)
    {
        std::set<int> caps;
        // Many draws, so that each possible cap should turn up at least once.
        for (int draw = 0; draw < 100; ++draw)
        {
            const auto drawn = row.GenerateRandomValues(random, subjects, eDurationType::Short);
            const std::set different(drawn.mainStats.begin(), drawn.mainStats.end());
            // One subject for each place but the rival's. Without subjects the cap is still 2,
            // though no main stat is drawn.
            EXPECT_EQ(different.size(), subjects.empty() ? 0 : drawn.competitorCap - 1);
            EXPECT_THAT(drawn.mainStats, testing::IsSubsetOf(subjects));
            caps.insert(drawn.competitorCap);
        }
        return caps;
    }

    CompetitionGeneratorStaticModel row;
    Random random{1};
};

TEST_F(CompetitionGeneratorTest, EachPlaceHasASubjectOfItsOwnAndOneIsTheRivals)
{
    EXPECT_THAT(CapsWith({Science, Techs, Letters, Arts, Sports}), ElementsAre(2, 3, 4));
    EXPECT_THAT(CapsWith({Science, Arts}), ElementsAre(2, 3));
    EXPECT_THAT(CapsWith({}), ElementsAre(2));
}

TEST_F(CompetitionGeneratorTest, TheRivalIsBestInTheFirstMainStatAndItsHalvesRoundToEven)
{
    // When the turn comes to Science, it is in the list twice. That does no harm, as only the
    // front entry decides.
    for (const eStatType first : GetAcademicStats())
    {
        auto stats = row.GenerateCpuCompetitorStats(random, 10, {first, Science}, 1.25f);
        EXPECT_EQ(stats[Motivation], 88); // 87.5
        EXPECT_EQ(stats[first], 6); // 5 * 1.25
        // Which subject gets which of the lower factors is left to chance, so the values are
        // compared as a sorted whole, with repeats kept.
        std::multiset<int> all;
        for (const eStatType subject : GetAcademicStats())
            all.insert(stats[subject]);
        EXPECT_THAT(all, ElementsAre(0, 2, 2, 2, 2, 6)); // 2.5 becomes 2, and 2 * 1.25 does again
    }
}

TEST_F(CompetitionGeneratorTest, ADurationOfTwoListsIsMiddlingAndOneOfNoneIsShort)
{
    EXPECT_EQ(row.GetDurationType(25), eDurationType::Mid);
    EXPECT_EQ(row.GetDurationType(30), eDurationType::Long);
    EXPECT_EQ(row.GetDurationType(99), eDurationType::Short);
}
} // namespace
} // namespace Quendel
