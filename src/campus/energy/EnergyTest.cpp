/*
 * Tests the energy rules from the bill of a single row up to a whole campus. The first two tests
 * read the row from JSON and need no services. The last one puts the same row under a campus id,
 * then builds a faculty and buys a level while it records each event.
 */
#include "campus/energy/Energy.h"

#include "campus/TestCampus.h"
#include "campus/money/TestPurse.h"

namespace Quendel
{
namespace
{
// The ranges are written as pairs in one flat list: 1 to 10, 11 to 50, 51 to 9999.
constexpr auto rowText = R"({"maxLevel": 2, "energyBaseCapacity": [10, 30], "energyUpgradeCost": [0, 500],
    "energy_cost_ranges": [1, 10, 11, 50, 51, 9999], "energyCostValues": [100, 400, 1500]})";
}

TEST(EnergyTest, TheBillRisesInSteps)
{
    EnergyStaticModel row;
    FromJson(rowText, row);
    // Covers both ends of the first range, the starts of the next two, and values below and beyond
    // them all.
    const std::pair<int, double> bills[] = {{-5, 0}, {0, 0}, {1, 100}, {10, 100}, {11, 400}, {51, 1500}, {10000, 1500}};
    for (const auto& [overcharge, bill] : bills)
        EXPECT_EQ(EnergyModel{row}.GetEnergyCost(overcharge), bill) << overcharge;
}

TEST(EnergyTest, ARowFromWhichNoBillFollowsIsRefused)
{
    // One list at a time is emptied in an otherwise valid row, so each check has to refuse it
    // alone.
    for (const char* key : {"energyBaseCapacity", "energyUpgradeCost", "energy_cost_ranges", "energyCostValues"})
    {
        JsonValue json = JsonValue::Parse(rowText);
        json[key] = JsonValue::List();
        EnergyStaticModel row;
        EXPECT_THROW(FromJsonValue(json, row), JsonError) << key;
    }
}

TEST(EnergyTest, OnlyWhatStandsConsumesAndOnlyChangesAreTold)
{
    TestCampus campus;
    TestPurse purse(campus.services);
    InstallEnergy(campus.services);
    campus.Start();
    FromJson(std::string(R"({"CITY_01": )") + rowText + "}",
        campus.services.Get<GameStaticModel>().All<EnergyStaticModel>());
    auto& energy = campus.services.Get<EnergyService>();
    energy.Initialize("CITY_01");
    // Sets level 0 and refreshes. The listener is added afterwards, so what this raises isn't
    // recorded.
    energy.Load({});
    std::vector<int> told;
    energy.onEnergyValueChanged.Call(&campus, [&](int capacity) { told.push_back(capacity); });
    const int atFirst = energy.EnergyConsumed();

    TavrinZoneController& faculty = campus.Zone("T_FACULTY_MATHEMATICS");
    TavrinZoneController& room = campus.Zone("T_CLASSROOM_THEORY_MATHEMATICS_1");
    ASSERT_EQ(faculty.Level(), 0);
    // The room would consume something at its level, so the next check can fail only because it
    // isn't built.
    ASSERT_GT(room.Model().GetEnergyConsumed(room.Level()), 0);
    EXPECT_FALSE(energy.ZoneHasEnergy(room));
    energy.Refresh();
    EXPECT_TRUE(told.empty());

    faculty.Build().LevelUp();
    faculty.Build().FinishBuildingProcess();
    energy.Refresh();
    EXPECT_EQ(energy.EnergyConsumed(), atFirst + faculty.Stats().TotalEnergyCost());
    // Even an addition of 0 doesn't fit: the consumption is already above the capacity of 10.
    EXPECT_FALSE(energy.HasEnough(0));

    // One short of the 500 that level 1 costs.
    purse.Hold(499);
    EXPECT_FALSE(energy.BuyLevel());
    purse.Hold(1100);
    EXPECT_TRUE(energy.BuyLevel());
    EXPECT_FALSE(energy.BuyLevel()); // there is no third
    // 1100 - 500. The 600 left would pay for another level, so it was the last level that refused
    // the second purchase.
    EXPECT_EQ((*purse).MoneyAmount(), 600);
    // The 10 came with the changed consumption and the 30 with the new capacity.
    EXPECT_EQ(told, (std::vector{10, 30}));
    EXPECT_EQ(energy.Save().level, 1);
    EXPECT_EQ(energy.Model().GetLevelUpCost(), 0);
}
} // namespace Quendel
