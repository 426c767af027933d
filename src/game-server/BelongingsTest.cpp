// What the example game would never send. What it does send is tested by playing it.

#include "engine/TestEngine.h"
#include "game-server/GameServer.h"
#include "game-server/TestClient.h"
#include "server-client/ErrorCodes.h"

namespace Quendel
{
namespace
{
using namespace ErrorCodes;

// Each test starts its own server on a folder of its own and sends it commands as a client. The
// helpers return the reply's error code, so a refusal can be compared directly.
class BelongingsTest : public testing::Test
{
protected:
    void Start(const std::string& game)
    {
        if (!game.empty())
            files.EnterGame(game);
        server.emplace(files, GameServerOptions{"secret"});
        // Fixes the server's clock, so that a command's time can be set exactly before or after
        // it.
        server->SetTime(now);
        // The port is known once the server exists, so the client comes after it.
        client = {server->Port(), "secret"};
        client.Enter();
    }

    // The last argument is how many seconds the client's time is ahead of the server's; negative
    // is behind.
    int Build(const std::string& command, const std::string& id, const std::string& templateId = "", int ahead = 0)
    {
        return client.Code("BuildingService/" + command,
            {{"Id", id}, {"templateId", templateId}, {"Time", std::to_string(now + ahead)}});
    }
    // Slots are passed as text, so that a test can send what is no valid number for one.
    int Move(const std::string& from, const std::string& source, const std::string& to, const std::string& target)
    {
        return client.Code("InventoryService/Move",
            {{"dynamicInventoryId", from}, {"sourceSlotId", source}, {"targetInventoryId", to},
                {"targetSlotId", target}});
    }
    int Remove(const std::string& item, const std::string& quantity)
    {
        return client.Code("InventoryService/Remove",
            {{"dynamicInventoryId", "bag"}, {"dynamicItemId", item}, {"quantity", quantity}});
    }

    static constexpr int now = 1'700'000'000;
    // The order counts: members are built as declared, and the files need the folder's path.
    TestFolder folder;
    TestFiles files{ContentFolder(), folder.path};
    std::optional<GameServer> server;
    TestClient client;
};

TEST_F(BelongingsTest, NoBuildingGetsAroundTheRulesOrTheClock)
{
    Start("example");
    EXPECT_EQ(Build("CreateInstantly", "MAIN_BUILDING", "WOOD_STORE"), BuildingsInvalidId);
    ASSERT_EQ(Build("CreateInstantly", "MAIN_BUILDING", "MAIN_BUILDING"), None);
    // Claims a start 1000 seconds ago, which would make the inn ready at once if it were believed.
    ASSERT_EQ(Build("Create", "inn", "TAVERN", -1000), None);
    EXPECT_EQ(Build("FinishLevelUp", "inn"), BuildingsInvalidOperation) << "it began no earlier than the hall";
    // Ten seconds ahead of the server's clock is refused for the time itself, before the
    // building's state matters.
    EXPECT_EQ(Build("FinishLevelUp", "inn", "", 10), BuildingsInvalidTime);
    ASSERT_EQ(Build("Create", "inn2", "TAVERN"), None);
    // Two taverns are under way by now, so no worker is left for a third building.
    EXPECT_EQ(Build("Create", "mill", "SAWMILL"), BuildingsWorkerNotAvailable);
    EXPECT_EQ(Build("Collect", "nothing"), BuildingsInvalidInstanceId);
    // The exact balance would also betray a refused command that had taken wood.
    EXPECT_EQ(client.Balance("wood"), 300);
}

TEST_F(BelongingsTest, ARefundIsCutAsTheGameCutsIt)
{
    // The player starts with 500 wood, above the capacity of 480, so giving back the full price
    // would pass the limit. The file is written before the server starts.
    files.Write("static-data/resources.json", R"({"builder": {"id": "builder", "initial": 1},
        "wood": {"id": "wood", "initial": 500, "min_warehouse_capacity": 480}})");
    Start("example");
    ASSERT_EQ(Build("CreateMainBuilding", ""), None);
    ASSERT_EQ(Build("CancelLevelUp", "MAIN_BUILDING"), None);
    EXPECT_EQ(client.Balance("wood"), 480);
    // The cancelled building has given its builder back.
    EXPECT_EQ(client.Balance("builder"), 1);
}

TEST_F(BelongingsTest, ARefusedMoveOrRemovalLeavesTheItemsAsTheyWere)
{
    Start("example");
    // The whole of the data is kept, so that the comparison at the end catches a change by any of
    // the refused commands.
    const JsonValue before = client.Enter()["dynamicData"];
    EXPECT_EQ(Move("bag", "0", "equipment", "2"), InventoryInvalidSlot);
    EXPECT_EQ(Move("equipment", "0", "bag", "3"), InventoryInvalidSlot) << "the herbs would become the weapon";
    EXPECT_EQ(Move("bag", "0", "bag", "8"), InventoryInvalidSlot);
    EXPECT_EQ(Move("bag", "0", "chest", "0"), InventoryInvalidInstanceId);
    // Too large for an int, so it fails as a parameter and not as a slot.
    EXPECT_EQ(Move("bag", "0", "bag", "99999999999"), BadParameters);
    // Taking away a negative quantity would add potions.
    EXPECT_EQ(Remove("Potions", "-5"), ItemsNoQuantity);
    EXPECT_EQ(Remove("Potions", "4"), ItemsNoQuantity);
    EXPECT_EQ(Remove("Hammer", "1"), InventoryInvalidItem);
    EXPECT_EQ(client.Enter()["dynamicData"], before);
}

TEST_F(BelongingsTest, ACampusAccountHasNone)
{
    // An empty name skips EnterGame(), which leaves the server with the campus.
    Start("");
    EXPECT_FALSE(client.Enter()["dynamicData"].Find("main_player"));
    EXPECT_EQ(Build("CreateMainBuilding", ""), NotImplemented);
}
} // namespace
} // namespace Quendel
