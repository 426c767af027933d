/*
 * Checks what creating or upgrading a tavern instantly costs in gems, and that a refusal leaves
 * the stock as it was. CreateWith brings the tavern to level 0 at a price of 10 gems, and the
 * upgrade scenarios then ask for level 1 with the gems that are left. The first scenario sets its
 * own durations and costs instead, to take the price apart.
 */
#include "rules/scenarios/TestScenarios.h"

namespace Quendel
{
namespace
{
using namespace ErrorCodes;

class InstantScenarios : public BuildingScenario
{
protected:
    InstantScenarios() { SetFortySecondLevels(); }

    /// Creates a tavern instantly from this stock, of which it takes 10 gems and nothing else.
    void CreateWith(int wood, int gold, int gems)
    {
        SetStock({{"wood", wood}, {"gold", gold}, {"gems", gems}});
        ASSERT_TRUE(controller.CreateInstantly(id, "TAVERN"));
        ASSERT_TRUE(StandsAt(id, 0));
        ASSERT_TRUE(StockIs({{"wood", wood}, {"gold", gold}, {"gems", gems - 10}}));
    }
};

TEST_F(InstantScenarios, testInstantBuilding)
{
    // Three taverns are created below, and the fixture allows only one.
    AllowTaverns(999);
    SetLevel(tavern, 0, 10, {"wood", 100});
    SetLevel(tavern, 1, 10, {"wood", 200});
    SetStock({{"wood", 99999}, {"gems", 500}});
    ASSERT_TRUE(controller.CreateInstantly("first", "TAVERN"));
    ASSERT_EQ(resources->GetPremium(), 498);

    SetStock({{"gems", 500}});
    ASSERT_TRUE(controller.BuildInstantly("first", 0));
    ASSERT_EQ(resources->GetPremium(), 498) << "the level that is asked for selects the price";

    // Without a duration the tavern stands as soon as it is created, so there is nothing to finish
    // and no gem is taken.
    tavern.build_duration[0] = 0;
    SetStock({{"gems", 500}});
    ASSERT_TRUE(controller.Create("second", "TAVERN"));
    ASSERT_TRUE(IsRefused(controller.FinishBuildInstantly("second"), BuildingStateInvalid));
    ASSERT_EQ(resources->GetPremium(), 500);

    // With the 10 seconds gone the price falls from 2 gems to 1, which is left for the 100 wood.
    ASSERT_TRUE(controller.CreateInstantly("third", "TAVERN"));
    ASSERT_TRUE(StandsAt("third", 0));
    ASSERT_EQ(resources->GetPremium(), 499);

    tavern.build_duration[1] = 0;
    // The 200 wood of level 1 make 2 gems, and a stock of exactly the price is enough.
    SetStock({{"gems", controller.CalculateBuildPremiumCost("third", 1)}});
    ASSERT_EQ(resources->GetPremium(), 2);
    ASSERT_TRUE(controller.BuildInstantly("third", 1));
    ASSERT_EQ(resources->GetPremium(), 0);
}

TEST_F(InstantScenarios, testInstantlyCreationOnlyPremium)
{
    CreateWith(0, 0, 10);
}

TEST_F(InstantScenarios, testInstantlyCreationWithRegularResources)
{
    CreateWith(100, 1000, 10);
}

TEST_F(InstantScenarios, testInstantlyCreationWithNoResources)
{
    // The wood and gold would pay for a normal creation, but they do not stand in for the 5 gems
    // that are short.
    SetStock({{"wood", 100}, {"gold", 1000}, {"gems", 5}});
    ASSERT_TRUE(IsRefused(controller.CreateInstantly(id, "TAVERN"), BuildingsNoResources));
    ASSERT_EQ(controller.GetData(id), nullptr);
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gold", 1000}, {"gems", 5}}));
}

TEST_F(InstantScenarios, testInstantlyUpgradeWithOnlyPremium)
{
    // 10 gems go to level 0 and 10 to level 1.
    ASSERT_NO_FATAL_FAILURE(CreateWith(0, 0, 20));
    ASSERT_TRUE(controller.BuildInstantly(id, 1));
    ASSERT_TRUE(StandsAt(id, 1));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gold", 0}, {"gems", 0}}));
}

TEST_F(InstantScenarios, testInstantlyUpgradeWithRegularResources)
{
    ASSERT_NO_FATAL_FAILURE(CreateWith(200, 2000, 20));
    ASSERT_TRUE(controller.BuildInstantly(id, 1));
    ASSERT_TRUE(StandsAt(id, 1));
    ASSERT_TRUE(StockIs({{"wood", 200}, {"gold", 2000}, {"gems", 0}}));
}

TEST_F(InstantScenarios, testInstantlyUpgradeWithNoResources)
{
    ASSERT_NO_FATAL_FAILURE(CreateWith(200, 2000, 10));
    ASSERT_TRUE(IsRefused(controller.BuildInstantly(id, 1), BuildingsNoResources));
    ASSERT_TRUE(StandsAt(id, 0));
    ASSERT_TRUE(StockIs({{"wood", 200}, {"gold", 2000}, {"gems", 0}}));
}
} // namespace
} // namespace Quendel
