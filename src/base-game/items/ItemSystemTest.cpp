/*
 * Runs item operations in a complete example game and checks them twice: the local records
 * straight after the call, and the sync errors and callback outcomes once game.Wait has let the
 * replies arrive. The fixture keeps the example's bag and equipment at hand and collects error
 * codes and outcomes in two vectors. Tests either let the example answer the calls or fix the
 * reply with AnswerWith. Static data such as recipes and bag size is changed in place between
 * calls, so the order of statements within a test matters.
 */
#include "base-game/items/ItemSystem.h"

#include "base-game/example/TestExample.h"
#include "core-runtime/bus/MessageBus.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"
#include "server-client/ErrorCodes.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using namespace ErrorCodes;
using testing::ElementsAre;
using testing::IsEmpty;

/// The example's bag: a shield, a helmet, three potions, five herbs. A potion takes two herbs and 20 gold.
class ItemSystemTest : public testing::Test, public Referable
{
protected:
    ItemSystemTest()
    {
        auto& bus = game.Get<MessageBusController>();
        // Without this a sync error would restart the game in the middle of a test. The fixture
        // listens in its place and only notes the codes.
        bus.UnSubscribeFromGlobalBus<SyncErrorEvent>(&game.Get<RestartManager>());
        bus.Subscribe<SyncErrorEvent>(this, [this](const auto& event) { syncErrors.push_back(event.ErrorCode); });
    }

    /// "0:SHIELD*1 2:POTION*3"
    static std::string Content(const Inventory& inventory)
    {
        // Empty slots leave no entry, so a gap shows only in the slot numbers, as in "1:POTION*1
        // 3:HAMMER*1".
        std::vector<std::string> stacks;
        for (const auto& item : inventory.GetItems())
            stacks.push_back(std::to_string(inventory.GetSlotPostion(item->Id())) + ":" + item->Template->id + "*" +
                std::to_string(item->Data->quantity));
        return Join(stacks, " ");
    }
    void AnswerWith(const std::string& json) { game.Intercept({{"/index.php/", TestWebServer::Answer(json)}}); }
    // This is the live template, not a copy: what a test writes to it applies to the next craft or
    // improvement.
    ItemStaticModel& Potion() { return *game.Get<GameStaticModel>().All<ItemStaticModel>().Find("POTION"); }

    // The order of these members counts: the game is built on the profile, and the references
    // below are taken from the game.
    TestFolder profile;
    TestExample game{profile};
    ItemSystem& items = game.Get<ItemSystem>();
    Inventory& bag = *game.Get<InventoryWarehouse>().Find("bag");
    Inventory& equipment = *game.Get<InventoryWarehouse>().Find("equipment");
    const std::string atFirst = "0:SHIELD*1 1:HELMET*1 2:POTION*3 3:HERB*5";
    std::vector<int> syncErrors;
    std::vector<bool> outcomes;
    const ItemSystem::Callback note{this, [this](bool succeeded) { outcomes.push_back(succeeded); }};
};

TEST_F(ItemSystemTest, NoCorrectReplyIsTakenForAMismatchEvenWithAllCallsUnderWayAtOnce)
{
    // A braced list is evaluated from left to right, and later calls build on earlier ones. The
    // shield goes by slot 5 to the equipment, helmet and potions change places, and 3 potions
    // become 1. The herbs go from 5 to 4 to none, which empties slot 3 for the hammer.
    EXPECT_THAT((std::vector{items.MoveOrSwap("bag", 0, "bag", 5), items.MoveOrSwap("bag", 5, "equipment", 1),
                    items.MoveOrSwap("bag", 1, "bag", 2), items.Remove("bag", 1, 2), items.Remove("bag", 3, 1),
                    items.Remove("bag", 3, 4), items.MoveOrSwap("equipment", 0, "bag", 3)}),
        testing::Each(ItemsNone));
    const std::string expected = "1:POTION*1 2:HELMET*1 3:HAMMER*1";
    EXPECT_EQ(Content(bag), expected);
    game.Wait(1);

    // Replies to early calls arrive when the records are already further on. Comparing them with
    // the final state alone would report errors here.
    EXPECT_THAT(syncErrors, IsEmpty());
    EXPECT_EQ(Content(bag), expected);
    EXPECT_EQ(Content(equipment), "1:SHIELD*1");
    EXPECT_FALSE(game.Get<GameDynamicModel>().items.Find("Herbs"));
}

TEST_F(ItemSystemTest, ARefusalOrAnotherQuantityIsASyncError)
{
    game.log.expectsErrors = true;
    items.MoveOrSwap("bag", 3, "equipment", 2); // herbs are no helmet
    game.Wait(0.2);
    // The reply reports success, but 3 potions where the local removal has left 2. That mismatch
    // is noted as None, and the 99 that came with a successful result is not passed on.
    AnswerWith(R"({"result": 1, "errorCode": 99, "dynamicData": {"items": {"Potions": {"quantity": 3}}}})");
    items.Remove("bag", 2, 1);
    game.Wait(0.2);
    EXPECT_THAT(syncErrors, ElementsAre(InventoryInvalidSlot, None));
}

TEST_F(ItemSystemTest, WhatIsRefusedChangesAndSendsNothing)
{
    game.Intercept();
    EXPECT_EQ(items.MoveOrSwap("bag", 0, "chest", 0), InventoryInvalidInstanceId);
    // Slot 6 is within the bag but holds nothing, so there is nothing to move.
    EXPECT_EQ(items.MoveOrSwap("bag", 6, "bag", 0), InventoryInvalidSlot);
    EXPECT_EQ(items.MoveOrSwap("bag", 0, "bag", 8), InventoryInvalidSlot) << "a slot of the next level";
    EXPECT_EQ(items.Remove("bag", 2, 4), ItemsNoQuantity);
    EXPECT_EQ(items.Remove("bag", 2, -1), ItemsNoQuantity);
    EXPECT_EQ(items.ImproveItem("Nothing", bag), ItemsInvalidInstanceId);
    EXPECT_EQ(items.ImproveItem("Hammer", bag), ItemsInvalidOperation);
    EXPECT_EQ(items.CraftItem("POTION", equipment, note, 1), ItemsSourceItemNotFound);

    // Each entry alone could be met from 5 herbs, but together they need 6. Amounts of a material
    // that is listed twice must be added up before the check.
    Potion().crafting_materials = {"HERB", "HERB"};
    Potion().crafting_amount = {3, 3};
    EXPECT_EQ(items.CraftItem("POTION", bag, note, 1), ItemsCraftingInsufficientItems);
    // The herbs are still too few, yet the gold is what gets reported: 201 is asked and 200 is
    // there, and the price is checked before the materials.
    Potion().crafting_cost = 201;
    EXPECT_EQ(items.CraftItem("POTION", bag, note, 1), ItemsCraftingNotEnoughResources);

    game.Wait(0.2);
    EXPECT_EQ(game.server.Requests("/"), 0);
    EXPECT_EQ(Content(bag), atFirst);
    EXPECT_EQ(game.Balance("gold"), 200);
}

TEST_F(ItemSystemTest, CraftingGrowsTheStackOrBeginsOneAndEachHasItsPrice)
{
    AnswerWith(R"({"result": 1})");
    // Three potions at 2 herbs each need 6, and the bag has 5. The refusal must not call the
    // callback, or there would be four outcomes at the end.
    EXPECT_EQ(items.CraftItem("POTION", bag, note, 3), ItemsCraftingInsufficientItems);
    Potion().crafting_amount = {1};
    EXPECT_EQ(items.CraftItem("POTION", bag, note, 2), ItemsNone);
    EXPECT_EQ(Content(bag), "0:SHIELD*1 1:HELMET*1 2:POTION*5 3:HERB*3");

    items.MoveOrSwap("bag", 2, "equipment", 3);
    // The potions now lie in the equipment while the materials still come from the bag: the herbs
    // fall from 3 to 2.
    EXPECT_EQ(items.CraftItem(*equipment.GetItemById("Potions"), bag, note, 1), ItemsNone);
    EXPECT_EQ(Content(equipment), "0:HAMMER*1 3:POTION*6");

    Potion().crafting_amount = {2};
    // The bag has no potions any more, so a new stack begins. The last 2 herbs are used up and
    // their stack disappears.
    EXPECT_EQ(items.CraftItem("POTION", bag, note, 1), ItemsNone);
    EXPECT_EQ(Content(bag), "0:SHIELD*1 1:HELMET*1 2:POTION*1");
    // CreateNewItem registers its item nowhere, so crafting has to enter a new stack in the
    // player's data itself.
    EXPECT_TRUE(game.Get<GameDynamicModel>().items.Find(bag.GetItemBySlotPosition(2)->Id()));
    // Four potions at 20 gold each: 200 - 80 = 120.
    EXPECT_EQ(game.Balance("gold"), 120);

    game.Wait(0.5);
    EXPECT_EQ(game.server.Requests("/index.php/Item/Craft"), 3);
    EXPECT_THAT(outcomes, ElementsAre(true, true, true));
}

TEST_F(ItemSystemTest, NothingIsPaidForWhatHasNoRoomButUsedUpMaterialsMakeSome)
{
    AnswerWith(R"({"result": 1})");
    game.Get<GameStaticModel>().All<InventoryStaticModel>().Find("PLAYERBASE")->size = {4};
    // The hammer takes the potions' slot, so all four slots are full and no potion stack is left
    // to grow.
    bag.Data->SetSlot(2, "Hammer");
    EXPECT_EQ(items.CraftItem("POTION", bag, note, 1), InventoryFull);
    EXPECT_EQ(game.Balance("gold"), 200);
    // Now all 5 herbs are used up, which frees slot 3 for the potion. The check for room must
    // therefore count the slots that the materials will vacate.
    Potion().crafting_amount = {5};
    EXPECT_EQ(items.CraftItem("POTION", bag, note, 1), ItemsNone);
    EXPECT_EQ(Content(bag), "0:SHIELD*1 1:HELMET*1 2:HAMMER*1 3:POTION*1");
}

TEST_F(ItemSystemTest, ImprovingTakesTheMaterialsAndAFailureIsNotRolledBack)
{
    game.log.expectsErrors = true;
    AnswerWith(R"({"result": 2, "errorCode": 354})");
    Potion().crafting_amount = {5};
    EXPECT_EQ(items.ImproveItem("Potions", bag, note), ItemsNone);
    game.Wait(0.2);

    // The server has refused, yet the herbs stay spent and the level stays raised. The used-up
    // stack remains in its slot with quantity 0, and the last line shows that it can't be moved.
    EXPECT_EQ(Content(bag), "0:SHIELD*1 1:HELMET*1 2:POTION*3 3:HERB*0");
    EXPECT_EQ(bag.GetItemById("Potions")->Level(), 2);
    EXPECT_THAT(outcomes, ElementsAre(false));
    EXPECT_THAT(syncErrors, ElementsAre(ItemsNotUpgradable));
    EXPECT_EQ(items.MoveOrSwap("bag", 3, "bag", 4), ItemsNoQuantity);
}

TEST_F(ItemSystemTest, AnInventoryAddsToTheStackThatItHasOrTakesTheFirstSlotThatFits)
{
    const auto potion = items.CreateNewItem("POTION");
    potion->Data->quantity = 2;
    EXPECT_TRUE(bag.AddItem(*potion));
    // The herbs are already in this bag. Adding them to themselves would double the stack, so it
    // is refused and stays at 5.
    EXPECT_FALSE(bag.AddItem(*bag.GetItemById("Herbs")));
    EXPECT_EQ(Content(bag), "0:SHIELD*1 1:HELMET*1 2:POTION*5 3:HERB*5");

    EXPECT_FALSE(equipment.AddItem(*bag.GetItemById("Herbs")));
    // Slot 1 is free but passed over, since a helmet only fits in slot 2. Herbs fit in none of the
    // slots.
    EXPECT_TRUE(equipment.AddItem(*bag.GetItemById("Helmet")));
    EXPECT_EQ(Content(equipment), "0:HAMMER*1 2:HELMET*1");
}
} // namespace
} // namespace Quendel
