/*
 * Joins the player's item and inventory records with their definitions and applies the rules for
 * storing items. An Item turns the stats in its record into modifiers. An Inventory holds only
 * item ids in its slots and resolves them through the warehouse, which it keeps by reference and
 * which must therefore outlive it. Adding an item checks the position first, and then either grows
 * a stack of the same template or fills the slot.
 */
#include "game-data/items/Item.h"

#include "game-data/EntryOr.h"
#include "rules/buildings/BuildingRecords.h"

namespace Quendel
{
const ItemCategory ItemCategory::NONE = Define("NONE");
const ItemCategory ItemCategory::WEAPON = Define("WEAPON");
const ItemCategory ItemCategory::SHIELD = Define("SHIELD");
const ItemCategory ItemCategory::HEAD = Define("HEAD");
const ItemCategory ItemCategory::CHEST = Define("CHEST");
const ItemCategory ItemCategory::FEET = Define("FEET");
const ItemCategory ItemCategory::ONE_HAND = Define("ONE_HAND");
const ItemCategory ItemCategory::EQUIPPABLE = Define("EQUIPPABLE");
const ItemCategory ItemCategory::CONSUMABLE = Define("CONSUMABLE");
const ItemCategory ItemCategory::CRAFTING = Define("CRAFTING");
const ItemCategory ItemCategory::FRAGMENTS = Define("FRAGMENTS");
const ItemCategory ItemCategory::ALL = Define("ALL");

const ItemType ItemType::NONE = Define("NONE");
const ItemType ItemType::ITEM = Define("ITEM");
const ItemType ItemType::CRAFTING = Define("CRAFTING");
const ItemType ItemType::PETFRAGMENT = Define("PETFRAGMENT");
const ItemType ItemType::SLOTITEM = Define("SLOTITEM");
const ItemType ItemType::CHEST = Define("CHEST");

namespace
{
std::vector<ItemCategory> CategoriesOf(const InventoryStaticModel& definition)
{
    std::vector<ItemCategory> categories;
    // The last size sets how many positions get a category. With sizes 2 and 4 and the groups
    // WEAPON and ALL, position 0 takes weapons and positions 1 to 3 take everything. The check for
    // empty comes first because back() needs an element.
    for (int position = 0; !definition.size.empty() && position < definition.size.back(); ++position)
        categories.push_back(ItemCategory::Parse(AtLevel<std::string>(definition.slot_groups, position, "ALL")));
    return categories;
}
} // namespace

Item::Item(const ItemStaticModel& definition, std::shared_ptr<ItemDynamicModel> data)
    : Template(&definition),
      Data(std::move(data)),
      Type(ItemType::Parse(definition.type)),
      Categories(ItemCategory::Parse(definition.categories))
{
    Refresh();
}

void Item::Refresh()
{
    // Without this, a second call would add each modifier again.
    _modifiers.clear();
    for (int i = 0; i < std::ssize(Data->stats_modified); ++i)
    {
        if (Data->stats_modified[i].empty())
            continue;
        const auto kind = RPG::StatType::Parse(Data->stats_modified[i]);
        if (kind == RPG::StatType::NONE)
            continue;
        // The index i is that of the stat, also after skipped entries, so each value stays with
        // its own stat.
        const std::string value = EntryOr(Data->stats_modified_values, i);
        _modifiers.push_back(RPG::StatModifierFactory::Parse(value, kind, false, false, RPG::EStatValueType::Equipped));
    }
}

Inventory::Inventory(
    const InventoryStaticModel& definition, std::shared_ptr<InventoryDynamicModel> data, const ItemWarehouse& items)
    : Template(&definition), Data(std::move(data)), CategoriesAllowed(CategoriesOf(definition)), _itemsWarehouse(items)
{}

int Inventory::Size() const
{
    // IsValidSlot indexes CategoriesAllowed with positions below this size, so the size may not
    // exceed that list. With sizes 6 and 4, level 0 gives 4.
    return std::min(AtLevel(Template->size, Data->level), static_cast<int>(CategoriesAllowed.size()));
}

int Inventory::UpgradeCost() const
{
    return AtLevel(Template->upgrade_cost, Data->level);
}

ItemWarehouse::Elements Inventory::GetItems() const
{
    ItemWarehouse::Elements items;
    for (const auto& slot : Data->Slots())
        if (auto item = _itemsWarehouse.Find(slot.itemId))
            items.push_back(std::move(item));
    return items;
}

std::shared_ptr<Item> Inventory::GetItemBySlotPosition(int position) const
{
    return _itemsWarehouse.Find(Data->GetSlotByPosition(position).itemId);
}

std::shared_ptr<Item> Inventory::GetItemById(std::string_view itemId) const
{
    // The warehouse can also know items that lie elsewhere, so the slots are asked first.
    return Contains(itemId) ? _itemsWarehouse.Find(itemId) : nullptr;
}

std::shared_ptr<Item> Inventory::GetitemByTemplate(std::string_view templateId) const
{
    std::shared_ptr<Item> found;
    // A found stack is replaced only while it is empty. Quantities 0, 5, 3 give the second stack,
    // and 0, 0 also give the second.
    for (const auto& item : GetItems())
        if (item->Template->id == templateId && (!found || found->Data->quantity < 1))
            found = item;
    return found;
}

int Inventory::GetSlotPostion(const Item& item) const
{
    const auto stack = GetitemByTemplate(item.Template->id);
    // Without a known stack of the template, the item's own id is sought, which gives -1 if no
    // slot holds it.
    return GetSlotPostion(stack ? stack->Id() : item.Id());
}

bool Inventory::IsValidSlot(int position, const Item& item) const
{
    if (position < 0 || position >= Size())
        return false;
    const ItemCategory& allowed = CategoriesAllowed[position];
    if (allowed != ItemCategory::ALL && std::ranges::count(item.Categories, allowed) == 0)
        return false;
    const auto held = GetItemBySlotPosition(position);
    // A position held by the same template stays valid, so that AddItem can reach a stack even
    // when no slot is free.
    return !held || held->Template->id == item.Template->id;
}

int Inventory::FirstValidSlot(const Item& item) const
{
    for (int position = 0; position < Size(); ++position)
        if (IsValidSlot(position, item))
            return position;
    // AddItem passes this on to AddItemAtSlot, where the range check in IsValidSlot turns it into
    // false.
    return -1;
}

bool Inventory::AddItemAtSlot(int position, const Item& item)
{
    // An item that is already here could find itself as the stack below and add its quantity to
    // itself.
    if (!IsValidSlot(position, item) || Contains(item.Id()))
        return false;
    // The stack may lie at another position than the one asked for. An item with quantity 0 counts
    // as one, so a stack of 3 becomes 4. The added item gets no slot and its own record stays as
    // it was.
    if (const auto stack = GetitemByTemplate(item.Template->id))
        stack->Data->quantity += std::max(item.Data->quantity, 1);
    else
        Data->SetSlot(position, item.Id());
    return true;
}
} // namespace Quendel
