/*
 * Checks that an inventory's slots stay unique and in order of position through reading, setting
 * and removing.
 */
#include "game-data/items/ItemRecords.h"

#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace Quendel
{
TEST(InventoryDynamicModel, HoldsOneItemForEachPosition)
{
    InventoryDynamicModel bag;
    FromJson(R"({"slots": [{"position": 5, "itemId": "old"}]})", bag);
    // This read replaces the slot at 5 instead of adding to it, and brings its positions out of
    // order to test the sorting.
    FromJson(R"({"slots": [{"position": 3, "itemId": "a"}, {"position": 0, "itemId": "b"}]})", bag);
    bag.SetOrRemoveSlot(3, "c");
    bag.SetOrRemoveSlot(1, "d");
    bag.SetOrRemoveSlot(0, "");

    EXPECT_EQ(ToJson(bag.Slots()), R"([{"position":1,"itemId":"d"},{"position":3,"itemId":"c"}])");
    EXPECT_EQ(bag.GetSlotByItemId("c").position, 3);
    EXPECT_EQ(bag.GetSlotByItemId("a").position, -1);
    EXPECT_EQ(bag.GetSlotByPosition(5).itemId, "");
    EXPECT_THROW(FromJson(R"({"slots": [{"position": 2}, {"position": 2}]})", bag), JsonError);
}
} // namespace Quendel
