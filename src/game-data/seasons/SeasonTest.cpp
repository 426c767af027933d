/*
 * Checks how a season reads its mode and period, and which rewards it is given through a container
 * with both warehouses.
 */
#include "game-data/seasons/Season.h"

#include "engine/objects/Container.h"

#include <gtest/gtest.h>

namespace Quendel
{
TEST(Season, AModeOrPeriodThatIsNotKnownIsTheFirst)
{
    // "Weekly" differs from the name WEEKLY in case alone.
    const Season known({.mode = "Asynchronous", .start = "Weekly"});
    EXPECT_EQ(known.Mode(), ESeasonMode::Asynchronous);
    EXPECT_EQ(known.Period(), ESeasonPeriod::WEEKLY);

    const Season unknown({.mode = "async"});
    EXPECT_EQ(unknown.Mode(), ESeasonMode::Synchronous);
    EXPECT_EQ(unknown.Period(), ESeasonPeriod::DAILY);
}

TEST(Season, GetsEachRewardThatBearsItsPrefixOnce)
{
    Container container;
    container.Bind<SeasonRewardsWarehouse>();
    container.Bind<SeasonsWarehouse>();
    // One id has the prefix in its middle, one in lower case, one not at all.
    for (const std::string id : {"x_WEEK_2", "week_3", "WEEK_1", "DAY_1"})
        container.Get<SeasonRewardsWarehouse>().Register(id, std::make_shared<SeasonRewardStaticModel>(id));

    const auto season = std::make_shared<Season>(SeasonStaticModel{.prizes_prefix = "WEEK"});
    container.Get<SeasonsWarehouse>().RegisterAndResolve("weekly", season);
    // Resolves once more; the size of 2 shows that nothing came in double.
    EXPECT_TRUE(container.Get<SeasonsWarehouse>().ResolveAllReferences());

    ASSERT_EQ(season->Rewards().size(), 2u);
    // The order is that of registration; sorted by id, "WEEK_1" would come first.
    EXPECT_EQ(season->Rewards()[0]->id, "x_WEEK_2");
    EXPECT_EQ(season->Rewards()[1]->id, "WEEK_1");
}
} // namespace Quendel
