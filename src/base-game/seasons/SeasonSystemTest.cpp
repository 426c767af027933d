/*
 * Checks the season periods and the choice of rewards against fixed dates, with the real
 * warehouses and controllers of a TestBoot. The fixture's helpers add seasons, set the two clocks
 * and put one player into a ranking, and the tests then ask the SeasonSystem. The clocks can be
 * set apart, which shows which of them picks the period and which measures it.
 */
#include "base-game/seasons/SeasonSystem.h"

#include "game-data/rankings/RankingController.h"
#include "server-client/ServerTimeController.h"
#include "services/TestBoot.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using namespace std::chrono_literals;
using std::chrono::sys_days;
constexpr int day = 86400;

class SeasonSystemTest : public testing::Test
{
protected:
    SeasonSystemTest() { InstallSeasons(game.services); }

    SeasonSystem& Seasons() { return game.services.Get<SeasonSystem>(); }

    // The rewards go in first, so that they are registered by the time the season is resolved.
    void Add(const SeasonStaticModel& season, const std::vector<SeasonRewardStaticModel>& rewards = {})
    {
        for (const auto& reward : rewards)
            game.services.Get<SeasonRewardsWarehouse>().Register(
                reward.id, std::make_shared<SeasonRewardStaticModel>(reward));
        game.services.Get<SeasonsWarehouse>().RegisterAndResolve(season.id, std::make_shared<Season>(season));
    }

    // Both clocks start from the same moment, and serverAhead, in seconds, moves only the
    // server's.
    void SetClocks(DateTime device, int serverAhead = 0)
    {
        game.clock.unixTime = ToTimestamp(device);
        game.services.Get<ServerTimeController>().SetServerReferenceTime(ToTimestamp(device) + serverAhead);
    }

    // Fills a ranking with count entries, of which only the one at index is the player "me". The
    // index counts from 0 and must be below count.
    void Rank(const std::string& ranking, int count, int index, int score)
    {
        RankingModel model{.ranking = std::vector<RankingItemModel>(count)};
        model.ranking[index] = {.id_user = "me", .ranking_score = score};
        game.services.Get<RankingController>().SetRankings({{ranking, model}});
    }

    static std::string IdOf(const Season::Reward& reward) { return reward ? reward->id : "-"; }

    TestBoot game;
};

// Half an hour into a day with an hour of pre-season, 1800 seconds have passed since midnight and
// 1800 are left until the season proper.
TEST_F(SeasonSystemTest, ADayBeginsWithItsPreSeason)
{
    Add({.id = "S", .start = "daily", .pre_season_duration = 3600});
    SetClocks(sys_days(2024y / 4 / 10) + 30min);
    EXPECT_TRUE(Seasons().IsPreSeason("S"));
    EXPECT_FALSE(Seasons().HasStarted("S"));
    EXPECT_EQ(Seasons().CalculateSecondsElapsed("S", true), 1800);
    EXPECT_EQ(Seasons().CalculateSecondsElapsed("S", false), -1800);
    EXPECT_EQ(Seasons().CalculatePreSeasonSecondsRemaining("S"), 1800);
    EXPECT_EQ(Seasons().CalculateDuration("S", false), day - 3600);
    EXPECT_EQ(Seasons().CalculatePreSeasonDuration("S"), 3600);

    // The moment at which the pre-season ends already belongs to the season proper.
    SetClocks(sys_days(2024y / 4 / 10) + 1h);
    EXPECT_FALSE(Seasons().IsPreSeason("S"));
    EXPECT_TRUE(Seasons().HasStarted("S"));
    SetClocks(sys_days(2024y / 4 / 10) + 2h);
    EXPECT_EQ(Seasons().CalculatePreSeasonSecondsRemaining("S"), 0);

    // An unknown season is neither before its start, nor running, nor over.
    EXPECT_FALSE(Seasons().HasStarted("unknown") || Seasons().IsPreSeason("unknown"));
    EXPECT_FALSE(Seasons().HasFinished("unknown"));
}

TEST_F(SeasonSystemTest, TheDevicePicksThePeriodAndTheServerSaysHowFarItIs)
{
    // The monthly season is added first, so GetFirstNotFinishedSeason gives it until it has ended,
    // even where the weekly or daily one ends sooner.
    for (const char* period : {"MONTHLY", "WEEKLY", "DAILY"})
        Add({.id = period, .start = period});
    // On 30 April the monthly season is already over and the weekly one takes its place. In the
    // last row the device still says 9 April, 23:30, while the server is at 00:30 on the 10th: the
    // device picks the 9th, which ended 1800 seconds ago.
    const struct
    {
        const char* season;
        DateTime device;
        int serverAhead, duration, remaining;
        const char* firstNotFinished;
    } cases[] = {
        {"WEEKLY", sys_days(2024y / 4 / 14) + 23h, 0, 7 * day, 3600, "MONTHLY"}, // a Sunday
        {"WEEKLY", sys_days(2024y / 4 / 15), 0, 7 * day, 7 * day, "MONTHLY"},
        {"MONTHLY", sys_days(2024y / 4 / 30) - 1s, 0, 29 * day, 1, "MONTHLY"},
        {"MONTHLY", sys_days(2024y / 4 / 30), 0, 29 * day, 0, "WEEKLY"},
        {"DAILY", sys_days(2024y / 4 / 10) - 30min, 3600, day, -1800, "MONTHLY"},
    };
    for (const auto& [season, device, serverAhead, duration, remaining, firstNotFinished] : cases)
    {
        SCOPED_TRACE(ToTimestamp(device));
        SetClocks(device, serverAhead);
        EXPECT_EQ(Seasons().CalculateDuration(season, true), duration);
        EXPECT_EQ(Seasons().CalculateSecondsRemaining(season), remaining);
        // With 0 seconds remaining a season has finished, as its end is exclusive.
        EXPECT_EQ(Seasons().HasFinished(season), remaining <= 0);
        EXPECT_EQ(Seasons().GetFirstNotFinishedSeason()->Template.id, firstNotFinished);
    }
}

TEST_F(SeasonSystemTest, TheFirstRewardThatFitsIsChosen)
{
    // "never" has no criterion. "band" has a position too, but its score limits come first and the
    // position is ignored.
    Add({.id = "S"},
        {{.id = "never"}, {.id = "band", .position = 5, .min_elo = 1000, .max_elo = 2000}, {.id = "top", .percent = 20},
            {.id = "podium", .position = 3}});
    // With a score of 2000, index 4 misses the band although it is within the first five, and 44.4
    // percent and the podium are out of reach too. With a score of 0, index 1 is at 11.1 percent
    // and gets "top", index 2 is at 22.2 and falls through to "podium". A lone player is at 0
    // percent.
    const struct
    {
        int count, index, score;
        const char* reward;
    } cases[] = {{10, 9, 1000, "band"}, {10, 0, 1999, "band"}, {10, 4, 2000, "-"}, {10, 1, 0, "top"},
        {10, 2, 0, "podium"}, {10, 3, 0, "-"}, {1, 0, 0, "top"}};
    for (const auto& [count, index, score, reward] : cases)
    {
        Rank("A", count, index, score);
        EXPECT_EQ(IdOf(Seasons().SelectReward("me", "A", "S")), reward) << index << " of " << count << ", " << score;
    }
    // Ids are compared exactly, so another case is another player.
    EXPECT_FALSE(Seasons().SelectReward("ME", "A", "S"));
}

TEST_F(SeasonSystemTest, EachWalkGivesOneRewardOrNoneForEachNamedRanking)
{
    // Made before the season exists: the lookup waits for the walk, so the first walk is empty and
    // the second finds the season.
    const auto rewards = Seasons().SelectRewards("me", "S");
    const auto walk = [&] {
        std::string ids;
        for (const Season::Reward& reward : rewards)
            ids += IdOf(reward) + " ";
        return ids;
    };
    EXPECT_EQ(walk(), "");
    Add({.id = "S", .ranking_names = {"A", "", "B"}}, {{.id = "first", .position = 1}});
    Rank("B", 2, 0, 0);
    // "A" has no ranking and gives none, the empty name is passed over, and "B" has the player in
    // first place.
    EXPECT_EQ(walk(), "- first ");
}
} // namespace
} // namespace Quendel
