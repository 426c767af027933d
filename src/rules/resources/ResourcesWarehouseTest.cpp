/*
 * These tests use the warehouse alone, without buildings. They cover what definitions do to
 * amounts, the limits of spending and storing, and the conversion to the premium resource. The
 * conversion is checked with a table of cases that run against several small price tables.
 */
#include "rules/resources/ResourcesWarehouse.h"

#include "engine/TestEngine.h"

namespace Quendel
{
namespace
{
TEST(ResourcesWarehouseTest, DefinitionsResetTheirAmountsAndTheLastPremiumOneCounts)
{
    ResourcesWarehouse warehouse;
    // The amount is set before there is any definition, to show that registering one overwrites
    // it.
    warehouse.Set("gold", 7);
    EXPECT_EQ(warehouse.GetPremiumId(), "");
    EXPECT_EQ(warehouse.GetPremium(), 0);

    warehouse.Init(R"([{"id": "rubies", "premium": true}, {"id": "gems", "premium": true, "initial": 3},
                       {"id": "gold", "initial": 100}])");
    EXPECT_EQ(warehouse.Get("gold"), 100);
    EXPECT_EQ(warehouse.GetPremiumId(), "gems");
    EXPECT_EQ(warehouse.GetPremium(), 3);
}

TEST(ResourcesWarehouseTest, RefusesNegativeAmountsAndDebts)
{
    ResourcesWarehouse warehouse;
    warehouse.Set("gold", 20);
    EXPECT_FALSE(warehouse.Spend("gold", 21));
    EXPECT_FALSE(warehouse.Spend("gold", -5));
    EXPECT_FALSE(warehouse.Store("gold", -5));
    EXPECT_EQ(warehouse.Get("gold"), 20);

    // Spending nothing is no debt, even for a resource that was unknown until now.
    EXPECT_TRUE(warehouse.Spend("wood", 0));
    EXPECT_TRUE(warehouse.resources.contains("wood"));
    EXPECT_TRUE(warehouse.Store("gold", 2147483647));
    EXPECT_EQ(warehouse.Get("gold"), 2147483647) << "a full int never wraps into a debt";
}

TEST(ResourcesWarehouseTest, ConvertsToPremiumInStepsOrAlongALine)
{
    ResourcesWarehouse warehouse;
    // Each call adds one definition and leaves the earlier ones, so all five are there for the
    // cases.
    const auto define = [&](const std::string& id, bool interpolate, DynamicList ranges, DynamicList values) {
        warehouse.InitWithArray({{.id = id,
            .interpolate_conversion = interpolate,
            .premium_conversion_range = ranges,
            .premium_conversion_value = values}});
    };
    // Two points share the amount 20, and the later decides: 25 is worth 3.
    define("steps", false, {10, 20, 20}, {1, 2, 3});
    define("line", true, {10, 20}, {1, 3});
    // The slope changes at each point, so a wrong pair of neighbours shows. 21 lies between 20 and
    // 40 at 110.1, rounded up to 111; 60 continues the last piece to 114.
    define("bent", true, {0, 10, 20, 40}, {0, 100, 110, 112});
    // The line runs from (0, 0) through the only point, so 30 is worth 6.
    define("one point", true, {10}, {2});
    define("no table", true, {}, {});
    const struct
    {
        std::string resource;
        int amount;
        int premium;
    } cases[] = {{"steps", 5, 0}, {"steps", 10, 1}, {"steps", 15, 1}, {"steps", 25, 3}, {"line", 5, 1}, {"line", 10, 1},
        {"line", 15, 2}, {"line", 20, 3}, {"line", 30, 5}, {"line", -1, 0}, {"bent", 5, 50}, {"bent", 15, 105},
        {"bent", 21, 111}, {"bent", 60, 114}, {"one point", 10, 2}, {"one point", 30, 6}, {"no table", 9, 0},
        {"none", 500, 0}};
    for (const auto& [resource, amount, premium] : cases)
        EXPECT_EQ(warehouse.CalculateConversionToPremium(resource, amount), premium) << amount << " of " << resource;
}

TEST(ResourcesWarehouseTest, AResourceWithoutADefinitionIsReported)
{
    TestLog log;
    log.expectsErrors = true;
    // Time is converted like a resource and needs a definition just the same.
    EXPECT_EQ(ResourcesWarehouse().CalculateConversionToPremium("time", 60), 0);
    EXPECT_TRUE(log.Has("\"time\" has no premium price"));
}
} // namespace
} // namespace Quendel
