/*
 * Moves, removes, improves and crafts items in the local game data first, and tells the server
 * afterwards. Each operation checks its input and returns an error code before it changes
 * anything; ItemsNone means that the local change is made and the call is sent, not that the
 * server has agreed. When the reply comes, moves and removals compare the data with what they
 * expected, while improving and crafting tell their callback. A failed call or a mismatch goes out
 * as a SyncErrorEvent, and the local change is not rolled back here.
 */
#include "base-game/items/ItemSystem.h"

#include "base-game/utilities/RandomIdGenerator.h"
#include "core-runtime/bus/MessageBus.h"
#include "engine/data/Text.h"
#include "game-data/EntryOr.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"
#include "server-client/CallFactory.h"
#include "server-client/ErrorCodes.h"
#include "server-client/ServerTimeController.h"
#include "services/calls/ItemCalls.h"
#include "services/user/UserController.h"

namespace Quendel
{
using namespace ErrorCodes;

namespace
{
/// For so many, by template id. One that is listed twice is needed twice.
OrderedMap<std::string, int64_t> MaterialsOf(const ItemStaticModel& definition, int quantity)
{
    OrderedMap<std::string, int64_t> amounts;
    // Wood listed twice with amounts 2 and 3 comes to 20 for a quantity of 4. The product is
    // widened to 64 bits so that a large quantity cannot overflow it.
    for (int i = 0; i < std::ssize(definition.crafting_materials); ++i)
        amounts[definition.crafting_materials[i]] += int64_t{quantity} * EntryOr(definition.crafting_amount, i);
    return amounts;
}

int CheckMaterials(const ItemStaticModel& definition, const Inventory& resources, int quantity = 1)
{
    // An item without materials is refused just like one whose first material has "none" in its
    // name, in whatever case.
    if (ToLower(EntryOr(definition.crafting_materials, 0, "none")).find("none") != std::string::npos)
        return ItemsInvalidOperation;
    for (const auto& [material, amount] : MaterialsOf(definition, quantity))
    {
        const auto stack = resources.GetitemByTemplate(material);
        if (!stack)
            return ItemsSourceItemNotFound;
        // One stack must cover the whole amount; others of the same template are not added to it.
        if (stack->Data->quantity < amount)
            return ItemsCraftingInsufficientItems;
    }
    return ItemsNone;
}

void UseMaterials(const ItemStaticModel& definition, const Inventory& resources, int quantity = 1)
{
    // Needs a CheckMaterials that passed with the same quantity: it ensures that each stack exists
    // and holds the amount, which therefore fits an int.
    for (const auto& [material, amount] : MaterialsOf(definition, quantity))
        resources.GetitemByTemplate(material)->Data->quantity -= static_cast<int>(amount);
}

/// The slots that the inventory has left once these materials are used up.
InventoryDynamicModel SlotsAfterCrafting(const ItemStaticModel& definition, const Inventory& resources, int quantity)
{
    // Works on a copy, so that crafting can still be refused without a change. It must run before
    // UseMaterials, as it compares the full stacks: of 5 wood, needing 5 frees the slot, and
    // needing 4 does not.
    InventoryDynamicModel slots = *resources.Data;
    for (const auto& [material, amount] : MaterialsOf(definition, quantity))
        if (const auto stack = resources.GetitemByTemplate(material); stack->Data->quantity == amount)
            slots.RemoveSlot(resources.GetSlotPostion(stack->Id()));
    return slots;
}
} // namespace

void ItemSystem::Inject(Container& container)
{
    container.Fill(_gameStaticModel, _gameDynamicModel, _itemWarehouse, _inventoryWarehouse, _messageBus);
    container.Fill(_serverTime, _callFactory, _userController, _clock, _random);
}

int ItemSystem::MoveOrSwap(const std::string& sourceId, int sourceSlot, const std::string& targetId, int targetSlot)
{
    const auto source = _inventoryWarehouse->Find(sourceId);
    const auto target = _inventoryWarehouse->Find(targetId);
    if (!source || !target)
        return InventoryInvalidInstanceId;
    const auto moved = source->GetItemBySlotPosition(sourceSlot);
    if (!moved || targetSlot < 0 || targetSlot >= target->Size())
        return InventoryInvalidSlot;
    if (moved->Data->quantity <= 0)
        return ItemsNoQuantity;

    // Both ids are copied before either slot is written, because the first write may replace what
    // the second needs. The reply check uses them later too.
    const std::string movedId = moved->Id();
    const std::string displacedId = target->Data->GetSlotByPosition(targetSlot).itemId;
    source->Data->SetOrRemoveSlot(sourceSlot, displacedId);
    target->Data->SetOrRemoveSlot(targetSlot, movedId);

    // Within one inventory the call is a swap, which names no target inventory; between two it is
    // a move, which does.
    const auto move = source == target ? nullptr : _callFactory->Create<CallMove>();
    const auto call = move ? std::shared_ptr<CallSlotsBase>(move) : _callFactory->Create<CallSwap>();
    call->SetTime(_serverTime->GetServerTimestamp());
    call->SetSourceInventoryId(sourceId);
    call->SetSourceSlotId(std::to_string(sourceSlot));
    call->SetTargetSlotId(std::to_string(targetSlot));
    if (move)
        move->SetTargetInventoryId(targetId);
    // The reply comes after this method has returned, so the ids and slots are captured by value.
    SendAndCheck(*call, [=, this] {
        return ItemIdAt(sourceId, sourceSlot) == displacedId && ItemIdAt(targetId, targetSlot) == movedId;
    });
    return ItemsNone;
}

int ItemSystem::Remove(const std::string& inventoryId, int slot, int quantity)
{
    const auto inventory = _inventoryWarehouse->Find(inventoryId);
    if (!inventory)
        return InventoryInvalidInstanceId;
    const auto item = inventory->GetItemBySlotPosition(slot);
    if (!item)
        return InventoryInvalidSlot;
    // A negative quantity counts as 0. From a stack of 5, removing 2 leaves 3, while removing 6 or
    // 0 is refused; a stack of 0 accepts a quantity of 0.
    const int left = item->Data->quantity - std::max(quantity, 0);
    if (left < 0 || (quantity < 1 && left > 0)) // a stack that is used up can still be thrown away
        return ItemsNoQuantity;

    const std::string itemId = item->Id();
    if (left > 0)
        item->Data->quantity = left;
    else
    {
        // A used up item has to leave its slot, the warehouse and the game data alike, or one of
        // them would still offer it.
        inventory->Data->RemoveSlot(slot);
        _itemWarehouse->Unregister(itemId);
        _gameDynamicModel->items.Remove(itemId);
    }

    const auto call = _callFactory->Create<CallRemove>();
    call->SetTime(_serverTime->GetServerTimestamp());
    call->SetSourceInventoryId(inventoryId);
    call->SetItemId(itemId);
    call->SetQuantity(quantity);
    SendAndCheck(*call, [=, this] {
        if (left == 0)
        {
            _gameDynamicModel->items.Remove(itemId); // an earlier reply may have brought it back
            return ItemIdAt(inventoryId, slot) == "";
        }
        const ItemDynamicModel* record = _gameDynamicModel->items.Find(itemId);
        // After a partial removal the same item must still lie in the slot, with just the
        // remainder.
        return ItemIdAt(inventoryId, slot) == itemId && record && record->quantity == left;
    });
    return ItemsNone;
}

int ItemSystem::ImproveItem(const std::string& itemId, Inventory& resources, Callback callback)
{
    const auto item = _itemWarehouse->Find(itemId);
    if (!item)
        return ItemsInvalidInstanceId;
    if (const int code = CheckMaterials(*item->Template, resources); code != ItemsNone)
        return code;

    // A material stack that falls to 0 keeps its slot here, unlike in crafting, and can be removed
    // later.
    UseMaterials(*item->Template, resources);
    item->LevelUp();

    const auto call = _callFactory->Create<CallImproveItem>();
    call->SetTime(_serverTime->GetServerTimestamp());
    call->SetDynamicItemId(itemId);
    const auto onFail = [this, callback](CallBase& failed) {
        callback(false);
        SendSyncErrorEvent(failed.errorCode);
    };
    call->Call(this, [callback] { callback(true); }, onFail);
    return ItemsNone;
}

int ItemSystem::CraftItem(const Item& item, Inventory& resources, Callback callback, int quantity)
{
    // A known item is crafted onto directly, even if it lies in another inventory. An unknown one
    // counts just by its template.
    if (const auto known = _itemWarehouse->Find(item.Id()))
        return DoCraftItem(known, resources, std::move(callback), quantity);
    return CraftItem(item.Template->id, resources, std::move(callback), quantity);
}

int ItemSystem::CraftItem(const std::string& templateId, Inventory& resources, Callback callback, int quantity)
{
    // A stack in this inventory is preferred, so that it grows. A new item stays unregistered for
    // now, by which DoCraftItem knows it as new.
    std::shared_ptr<Item> item = resources.GetitemByTemplate(templateId);
    if (!item)
        item = CreateNewItem(templateId);
    return item ? DoCraftItem(item, resources, std::move(callback), quantity) : ItemsInvalidTemplateId;
}

int ItemSystem::DoCraftItem(const std::shared_ptr<Item>& item, Inventory& resources, Callback callback, int quantity)
{
    const ItemStaticModel& definition = *item->Template;
    if (quantity < 1)
        return ItemsNoQuantity;
    // Widened before it is multiplied: 100000 pieces at 50000 each cost 5000000000, too much for a
    // 32-bit int, and the comparison needs the true sum.
    const int64_t cost = int64_t{quantity} * definition.crafting_cost;
    if (_userController->GetResourceAmount(definition.crafting_currency) < cost)
        return ItemsCraftingNotEnoughResources;
    if (const int code = CheckMaterials(definition, resources, quantity); code != ItemsNone)
        return code;
    const auto slots = std::make_shared<InventoryDynamicModel>(SlotsAfterCrafting(definition, resources, quantity));
    // Only an item that is not yet in the warehouse needs room. It is tried against the slots left
    // after crafting, so a slot that its own materials free can take it.
    if (!_itemWarehouse->Find(item->Id()) &&
        !Inventory(*resources.Template, slots, *_itemWarehouse).CanStoreItem(*item))
        return InventoryFull;

    // The checks end here, and from now on nothing is refused. The materials are looked up in the
    // inventory, so they are used while their stacks still have their slots.
    _userController->SpendResource(definition.crafting_currency, static_cast<int>(cost));
    UseMaterials(definition, resources, quantity);
    *resources.Data = *slots;
    // Comes after the slots are written back, which would otherwise wipe out the slot that a new
    // item gets here.
    AddCrafted(item, resources, quantity);

    const auto call = _callFactory->Create<CallCraftItem>();
    call->SetTime(_serverTime->GetServerTimestamp());
    call->SetStaticItemId(definition.id);
    call->SetDynamicItemId(item->Id());
    call->SetTargetInventory(resources.Id());
    call->SetQuantity(quantity);
    const auto onFail = [this, callback](CallBase& failed) {
        SendSyncErrorEvent(failed.errorCode);
        callback(false);
    };
    call->Call(this, [callback] { callback(true); }, onFail);
    return ItemsNone;
}

/// A stack that lies in an inventory grows where it is.
void ItemSystem::AddCrafted(const std::shared_ptr<Item>& item, Inventory& resources, int quantity)
{
    if (_itemWarehouse->Find(item->Id()))
        item->Data->quantity += quantity;
    else
    {
        // Replaces the 1 that CreateNewItem put in, so crafting 3 gives 3 and not 4.
        item->Data->quantity = quantity;
        _gameDynamicModel->items.Set(item->Id(), item->Data);
        _itemWarehouse->RegisterAndResolve(item->Id(), item);
    }
    // A new item lies in no inventory yet and so goes into this one; a stack found elsewhere is
    // not moved.
    if (_inventoryWarehouse->Find([&](const Inventory& inventory) { return inventory.Contains(item->Id()); }).empty())
        resources.AddItem(*item);
}

std::shared_ptr<Item> ItemSystem::CreateNewItem(const std::string& templateId)
{
    const auto* definition = _gameStaticModel->Find<ItemStaticModel>(templateId);
    if (!definition)
        return nullptr;
    const auto record = std::make_shared<ItemDynamicModel>(ItemDynamicModel{.templateId = templateId, .quantity = 1});
    // Draws again while an item with that id exists, since the id is the key of the record and
    // goes to the server with the call.
    do
        record->id = RandomIdGenerator::GenerateNewId(*_clock, *_random);
    while (_gameDynamicModel->items.Find(record->id));
    return std::make_shared<Item>(*definition, record);
}

std::optional<std::string> ItemSystem::ItemIdAt(const std::string& inventoryId, int slot) const
{
    const InventoryDynamicModel* record = _gameDynamicModel->inventories.Find(inventoryId);
    // A missing inventory gives no value, which differs from the empty id of an empty slot, so a
    // check for an empty slot fails if the inventory is gone.
    return record ? std::optional(record->GetSlotByPosition(slot).itemId) : std::nullopt;
}

void ItemSystem::SendAndCheck(CallBase& call, std::function<bool()> agrees)
{
    // The check runs when the reply is in, against the data as it then stands. A call that
    // succeeded can thus still end in a sync error, with the code that its reply carries.
    const auto onOk = [this, agrees](CallBase& answered) {
        if (!agrees())
            SendSyncErrorEvent(answered.errorCode);
    };
    call.Call(this, onOk, [this](CallBase& failed) { SendSyncErrorEvent(failed.errorCode); });
}

void ItemSystem::SendSyncErrorEvent(int errorCode)
{
    _messageBus->Notify(SyncErrorEvent{errorCode});
}
} // namespace Quendel
