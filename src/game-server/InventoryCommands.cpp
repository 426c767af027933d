#include "game-server/Commands.h"

// The game compares each reply with what it has done itself, so a reply has the records as this command left them.
namespace Quendel::Server
{
namespace
{
OwnInventory& InventoryOf(Exchange& call, std::string_view key)
{
    OwnInventory* inventory = call.OwnBelongings().inventories.Find(call.Parameter(key));
    Require(inventory != nullptr, ErrorCodes::InventoryInvalidInstanceId);
    return *inventory;
}

void ReplyWith(Exchange& call, const OwnInventory& inventory)
{
    call.reply["dynamicData"]["inventories"][inventory.id] = ToJsonValue(inventory);
    call.reply["inventoryId"] = inventory.id;
}

void Put(Exchange& call, OwnInventory& inventory, int position, const std::string& itemId)
{
    if (!itemId.empty())
    {
        const OwnItem& item = RequireRow(call.OwnBelongings().items, itemId, ErrorCodes::InventoryInvalidItem);
        const ItemRow& kind = RequireRow(call.tables.items, item.templateId, ErrorCodes::ItemsInvalidTemplateId);
        const InventoryRow& row =
            RequireRow(call.tables.inventories, inventory.templateId, ErrorCodes::InventoryInvalidTemplateId);
        Require(row.Takes(kind, position, inventory.level), ErrorCodes::InventoryInvalidSlot);
    }
    inventory.Put(position, itemId);
}

void ExchangeSlots(Exchange& call, OwnInventory& source, OwnInventory& target)
{
    const int from = call.NumberInText("sourceSlotId");
    const int to = call.NumberInText("targetSlotId");
    const std::string moved = source.ItemAt(from);
    Require(!moved.empty(), ErrorCodes::InventoryInvalidSlot);
    Put(call, source, from, target.ItemAt(to));
    Put(call, target, to, moved);
    ReplyWith(call, target);
    ReplyWith(call, source);
}
} // namespace

void MoveItem(Exchange& call)
{
    ExchangeSlots(call, InventoryOf(call, "dynamicInventoryId"), InventoryOf(call, "targetInventoryId"));
}

void SwapItems(Exchange& call)
{
    OwnInventory& inventory = InventoryOf(call, "dynamicInventoryId");
    ExchangeSlots(call, inventory, inventory);
}

void RemoveItem(Exchange& call)
{
    OwnInventory& inventory = InventoryOf(call, "dynamicInventoryId");
    const std::string id = call.Parameter("dynamicItemId");
    const auto slot = std::ranges::find(inventory.slots, id, &OwnInventory::Slot::itemId);
    OwnItem* item = call.OwnBelongings().items.Find(id);
    Require(item && slot != inventory.slots.end(), ErrorCodes::InventoryInvalidItem);
    const int quantity = call.NumberInText("quantity");
    Require(quantity >= 0 && quantity <= item->quantity, ErrorCodes::ItemsNoQuantity);

    item->quantity -= quantity;
    if (item->quantity > 0)
        call.reply["dynamicData"]["items"][id] = ToJsonValue(*item);
    else
    {
        inventory.slots.erase(slot);
        call.OwnBelongings().items.erase(id);
    }
    ReplyWith(call, inventory);
}
} // namespace Quendel::Server
