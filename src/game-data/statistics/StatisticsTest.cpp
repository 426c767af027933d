/*
 * Runs the statistics against a player's data read from JSON, with an empty warehouse bound beside
 * it. The cases cover growth and its limit, which source wins, and the difference between no
 * message and an empty one.
 */
#include "game-data/statistics/Statistics.h"

#include "engine/objects/Container.h"
#include "game-data/GameDynamicModel.h"

#include <gtest/gtest.h>

#include <climits>

namespace Quendel::Frameworks
{
namespace
{
class ServerStatistics : public testing::Test
{
protected:
    ServerStatistics()
    {
        container.Bind<GameDynamicModel>();
        container.Bind<StatisticsWarehouse>();
        container.Bind<StatisticsSystem>();
        container.Fill(player, statistics);
        // "wins" has no message and "days" an empty one, which the last test tells apart.
        FromJson(
            R"({"statistics": {"wins": {"int_value": 10}, "days": {"int_value": 42, "string_value": ""}}})", *player);
    }

    Container container;
    GameDynamicModel* player = nullptr;
    StatisticsSystem* statistics = nullptr;
};

TEST_F(ServerStatistics, CountersOfThePlayersDataOnlyGrow)
{
    // 10 + 3 + 0 + 0 + 3 = 16: the -5 takes nothing away.
    for (const int amount : {3, -5, 0, 3})
        statistics->AddProgress("wins", amount);
    EXPECT_EQ(player->statistics.Find("wins")->int_value, 16);
    // 16 more than an int can hold, so the counter has to stop.
    statistics->AddProgress("wins", INT_MAX);
    EXPECT_EQ(statistics->GetProgressValue("wins", 0), INT_MAX);

    // Adding to an unknown counter throws, while reading it gives the default.
    EXPECT_THROW(statistics->AddProgress("losses", 1), std::invalid_argument);
    EXPECT_EQ(statistics->GetProgressValue("losses", -1), -1);
}

TEST_F(ServerStatistics, TheWarehouseGoesBeforeThePlayersData)
{
    // The player's data still says 10, so a 1 can come from the warehouse alone.
    container.Get<StatisticsWarehouse>().Register("wins", std::make_shared<StatisticsDynamicModel>("wins", 1));
    EXPECT_EQ(statistics->GetProgressValue("wins", 0), 1);
}

TEST_F(ServerStatistics, AMessageThatIsUnsetDiffersFromAnEmptyOne)
{
    EXPECT_EQ(statistics->GetProgressMessage("losses", "?"), "?");
    EXPECT_EQ(statistics->GetProgressMessage("wins", "?"), std::nullopt);
    EXPECT_EQ(statistics->GetProgressMessage("days", "?"), "");
    EXPECT_EQ(player->statistics.Find("wins")->GetStringValue(), std::nullopt);
    EXPECT_EQ(player->statistics.Find("days")->GetStringValue(), "42");
}
} // namespace
} // namespace Quendel::Frameworks
