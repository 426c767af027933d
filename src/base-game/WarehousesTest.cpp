/*
 * Checks the warehouses against a whole example game. The first test loads JSON into the models
 * and runs the filling task twice; the second registers records by hand and resolves them before
 * and after the things they name exist.
 */
#include "base-game/Warehouses.h"

#include "base-game/buildings/Building.h"
#include "base-game/example/TestExample.h"
#include "core-runtime/tasks/TaskManager.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/characters/Character.h"
#include "game-data/chests/Chest.h"
#include "game-data/quests/Quest.h"
#include "game-data/seasons/Season.h"
#include "game-data/store/Sales.h"
#include "game-data/store/StoreRecords.h"

namespace Quendel
{
namespace
{
class WarehousesTest : public testing::Test
{
protected:
    // Runs the real task through a scene that holds nothing else, then lets the game run on for a
    // moment so that it can finish.
    void Refill()
    {
        game.files.Write("scenes/Refill.xml", "<Scene><TaskManager><TaskInitWarehouses/></TaskManager></Scene>");
        Scene& scene = game.scenes.Load("Refill", &game.Get<RestartManager>().object);
        scene.FindBelow<TaskManager>()->StartTasks();
        game.Wait(0.1);
    }

    // Declared before the game, which is built from it and so must also be destroyed first.
    TestFolder profile;
    TestExample game{profile};
};

TEST_F(WarehousesTest, TheyAreFilledAnewAndARecordWithoutATemplateIsPassedOver)
{
    game.log.expectsErrors = true;
    FromJson(R"({"arenas": {"pit": {"id": "pit"}}, "chests": {"OAK": {"id": "OAK"}}})", game.Get<GameStaticModel>());
    // The keys "key1" and "key2" differ from the ids "ann" and "bob", and only the ids are looked
    // up below. The ruin names a template that the static model lacks, and the player a character
    // that does not exist.
    FromJson(R"({
        "buildings": {"ruin": {"id": "ruin", "templateId": "CASTLE"}, "inn": {"id": "inn", "templateId": "TAVERN"}},
        "characters": {"key1": {"id": "ann", "templateId": "HERO"}, "key2": {"id": "bob", "templateId": "HERO"}},
        "players": {"me": {"ownedCharactersId": ["bob", "nobody", "ann"]}},
        "incrementalSales": {"more": {"id": "more"}},
        "playerChests": {"1": {"id": "won", "templateId": "OAK"}},
        "freeChests": {"1": {"id": "free", "templateId": "OAK"}}})",
        game.Get<GameDynamicModel>());
    Refill();
    // The second run meets warehouses that are already full. Unless they were emptied first, each
    // id would be registered twice and the log would say so.
    Refill();

    EXPECT_TRUE(game.log.Has("Missing static of type Building with id CASTLE"));
    EXPECT_FALSE(game.log.Has("already in warehouse"));
    EXPECT_EQ(game.Get<BuildingWarehouse>().All(), std::vector{game.Get<BuildingWarehouse>().Find("inn")});
    CharacterWarehouse& characters = game.Get<CharacterWarehouse>();
    // Bob comes before Ann, as in the player's list and not as in the characters' table.
    EXPECT_EQ(game.Get<PlayerWarehouse>().Find("me")->OwnedCharacters,
        (std::vector{characters.Find("bob"), characters.Find("ann")}));
    // "nobody" keeps the player among the failed elements, though Find still returns them.
    EXPECT_EQ(game.Get<PlayerWarehouse>().FailedElements().Count(), 1u);
    EXPECT_EQ(game.Get<UserController>().GetUserCurrentLevel(), 1);
    EXPECT_TRUE(game.Get<ArenasWarehouse>().Find("pit"));
    EXPECT_TRUE(game.Get<IncrementalSalesWarehouse>().Find("more"));
    EXPECT_TRUE(game.Get<ChestWarehouse>().Find("won") && game.Get<ChestWarehouse>().Find("free"));
}

TEST_F(WarehousesTest, ASaleOrAGroupStaysPendingUntilWhatItNamesIsThere)
{
    game.log.expectsErrors = true;
    auto& sales = game.Get<SalesWarehouse>();
    sales.Register("sale", std::make_shared<Sale>(std::make_shared<SaleDynamicModel>("sale", "PACK")));
    auto& groups = game.Get<QuestsGroupsWarehouse>();
    const auto group = std::make_shared<QuestGroup>(nullptr, std::make_shared<QuestGroupDynamicModel>());
    // Named twice on purpose: the group must count as complete with a single entry in its map.
    group->Data->quests = {"errand", "errand"};
    groups.Register("group", group);
    EXPECT_FALSE(sales.ResolvePending());
    EXPECT_FALSE(groups.ResolvePending());

    FromJson(R"({"inApps": {"PACK": {"id": "PACK"}}})", game.Get<GameStaticModel>());
    const QuestStaticModel definition;
    const auto errand = std::make_shared<QuestDynamicModel>();
    errand->id = "errand";
    game.Get<QuestsWarehouse>().Register("errand", std::make_shared<Quest>(definition, errand));
    ASSERT_TRUE(sales.ResolvePending() && groups.ResolvePending());
    EXPECT_EQ(sales.Find("sale")->InApp->id, "PACK");
    EXPECT_EQ(group->Quests.size(), 1u);
}
} // namespace
} // namespace Quendel
