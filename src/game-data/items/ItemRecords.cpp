/*
 * Binds the item and inventory records to their serialized names and keeps an inventory's slots.
 * The slots stay sorted by position with at most one for each, both when they are read and when
 * they are set one by one. Lookups return a copy of a slot, so changes have to go through SetSlot,
 * RemoveSlot or SetOrRemoveSlot.
 */
#include "game-data/items/ItemRecords.h"

#include "engine/data/Fields.h"

#include <algorithm>

namespace Quendel
{
void ItemStaticModel::Describe(Fields& fields)
{
    fields("id", id)("type", type)("is_stackable", is_stackable)("stack_size", stack_size);
    fields("categories", categories)("definition_key", definition_key);
    fields("stats_modified", stats_modified)("stats_modified_values", stats_modified_values);
    fields("crafting_materials", crafting_materials)("crafting_amount", crafting_amount);
    fields("crafting_stats", crafting_stats)("crafting_stats_amount", crafting_stats_amount);
    fields("crafting_currency", crafting_currency)("crafting_cost", crafting_cost);
    fields("find_in_levels", find_in_levels)("sell_price", sell_price);
}

void ItemDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("templateId", templateId)("level", level)("quantity", quantity);
    fields("stats_modified", stats_modified)("stats_modified_values", stats_modified_values)("inventory", inventory);
}

void InventoryStaticModel::Describe(Fields& fields)
{
    fields("id", id)("affect_owner", affect_owner)("size", size);
    fields("upgrade_resource", upgrade_resource)("upgrade_cost", upgrade_cost)("slot_groups", slot_groups);
}

void InventoryDynamicModel::Slot::Describe(Fields& fields)
{
    fields("position", position)("itemId", itemId);
}

InventoryDynamicModel::Slot InventoryDynamicModel::GetSlotByPosition(int position) const
{
    const auto found = std::ranges::find(_slots, position, &Slot::position);
    return found == _slots.end() ? Slot() : *found;
}

InventoryDynamicModel::Slot InventoryDynamicModel::GetSlotByItemId(std::string_view itemId) const
{
    const auto found = std::ranges::find(_slots, itemId, &Slot::itemId);
    // The default Slot has position -1, which is what Inventory::Contains tests for.
    return found == _slots.end() ? Slot() : *found;
}

void InventoryDynamicModel::SetSlot(int position, const std::string& itemId)
{
    // The id is copied before anything is removed, because itemId may refer to the string inside
    // the slot that RemoveSlot erases.
    Slot slot{position, itemId};
    RemoveSlot(position);
    // Inserts before the first higher position: 3 goes between 0 and 5. The old slot is gone by
    // now, so no position appears twice.
    _slots.insert(std::ranges::lower_bound(_slots, position, {}, &Slot::position), std::move(slot));
}

void InventoryDynamicModel::RemoveSlot(int position)
{
    // A position that no slot has changes nothing, so freeing an item that isn't held does no
    // harm.
    std::erase_if(_slots, [position](const Slot& slot) { return slot.position == position; });
}

void InventoryDynamicModel::SetOrRemoveSlot(int position, const std::string& itemId)
{
    if (itemId.empty())
        RemoveSlot(position);
    else
        SetSlot(position, itemId);
}

void InventoryDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("templateId", templateId)("level", level);
    fields.Through("slots", _slots, [&](std::vector<Slot> read) {
        // Sorting comes first because adjacent_find compares only neighbours: positions 2, 0, 2
        // become 0, 2, 2 and the pair is found. It also gives SetSlot the order that its
        // lower_bound needs.
        std::ranges::sort(read, {}, &Slot::position);
        if (std::ranges::adjacent_find(read, {}, &Slot::position) != read.end())
            fields.Fail("has two slots at one position");
        _slots = std::move(read);
    });
}
} // namespace Quendel
