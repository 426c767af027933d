/*
 * Checks production in a room whose workers each add a share to what it makes. The fixture leaves
 * the controller with the room's template alone and creates the room free of charge at time 0, so
 * an hour later 60 units are due. The scenarios then vary the workers, the storage, the warehouse
 * and the state of the room.
 */
#include "rules/scenarios/TestScenarios.h"

#include "rules/buildings/RoomOperations.h"

namespace Quendel
{
namespace
{
using RoomOperations::Worker;

/// The main building is the room. It stands from time 0, and makes 60 an hour.
class RoomScenarios : public RulesScenario
{
protected:
    RoomScenarios()
    {
        SetLevel(row, 0, 0, {"Gold", 0}, {"Wood", 0});
        SetProduction(row, 0, "Gold", 60, 999999);
        controller.SetTemplates({controller.GetTemplate(room)});
        EXPECT_TRUE(controller.Create(room, row.id));
    }

    int ProduceAt(int time, const std::vector<Worker>& workers)
    {
        controller.UpdateTime(time);
        return RoomOperations::ProduceResources(controller, room, workers);
    }

    // A reference, so that a scenario can also fill the room by hand.
    int& Stored() { return Building(room).storedResources; }

    const std::string room = "MAIN_BUILDING";
    // Declared after room, because its initializer reads it.
    BuildingStaticModel& row = Row(room);
};

TEST_F(RoomScenarios, testInvalidParameters)
{
    controller.UpdateTime(3600);
    ASSERT_EQ(Stored(), 0);
    // An empty id gives 0 and an unknown one -1. Neither touches the 60 that the room is owed.
    ASSERT_EQ(RoomOperations::ProduceResources(controller, "", {}), 0);
    ASSERT_EQ(RoomOperations::ProduceResources(controller, "unknown", {}), -1);
    ASSERT_EQ(Stored(), 0);
}

TEST_F(RoomScenarios, testProductionAtStart)
{
    ASSERT_EQ(ProduceAt(0, {}), 0);
    ASSERT_EQ(Stored(), 0);
}

TEST_F(RoomScenarios, testProductionWithoutWorkers)
{
    ASSERT_EQ(ProduceAt(3600, {}), 60);
    ASSERT_EQ(Stored(), 60);
}

TEST_F(RoomScenarios, testProductionWithOneWorker)
{
    ASSERT_EQ(ProduceAt(3600, {{"01", 0.1}}), 66);
    ASSERT_EQ(Stored(), 66);
}

TEST_F(RoomScenarios, testProductionWithVariousWorkers)
{
    // The shares are added up before they apply: 60 * 1.6 is 96.
    ASSERT_EQ(ProduceAt(3600, {{"01", 0.1}, {"02", 0.2}, {"03", 0.3}}), 96);
    ASSERT_EQ(Stored(), 96);
}

TEST_F(RoomScenarios, TheBonusIsCutAtTheStorage)
{
    SetProduction(row, 0, "Gold", 8, 100);
    Stored() = 90;
    // 8 with half as much again are 12, but only 10 fit.
    EXPECT_EQ(ProduceAt(3600, {{"01", 0.5}}), 10);
    EXPECT_EQ(Stored(), 100);
}

TEST_F(RoomScenarios, ACombinedRoomEarnsItsBonusAndLosesNothingToAnOverfullWarehouse)
{
    row.produce_when_full = false;
    SetProduction(row, 0, "Gold", 60, 100);
    SetStock({{"Gold", 80}});
    controller.UpdateTime(3600);
    // The warehouse leaves room for 20, and half as much again makes 30. Together with the 80 that
    // is 110, above the limit of 100, and the second call must give 0 rather than take the excess
    // away.
    EXPECT_EQ(RoomOperations::ProduceResourcesCombined(controller, room, {{"01", 0.5}}), 30);
    EXPECT_EQ(RoomOperations::ProduceResourcesCombined(controller, room, {{"01", 0.5}}), 0);
    EXPECT_EQ(Stored(), 30);
}

TEST_F(RoomScenarios, ARoomWithoutItsTemplateIsUnknownAndOneUnderConstructionIdle)
{
    controller.ClearTemplates();
    EXPECT_EQ(ProduceAt(3600, {}), -1);
    Building(room).bIsBuilding = 1;
    // The template is still gone, so construction is checked before the template is looked for.
    EXPECT_EQ(ProduceAt(3600, {}), 0);
}
} // namespace
} // namespace Quendel
