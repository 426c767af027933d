#pragma once

#include "core-runtime/utilities/EnumBaseType.h"
#include "game-data/DataWarehouse.h"
#include "game-data/items/ItemRecords.h"
#include "rules/stats/StatModifier.h"

namespace Quendel
{
/// A slot of the category ALL takes every item.
struct ItemCategory : EnumBaseType<ItemCategory>
{
    static const ItemCategory NONE, WEAPON, SHIELD, HEAD, CHEST, FEET, ONE_HAND, EQUIPPABLE, CONSUMABLE, CRAFTING,
        FRAGMENTS, ALL;
    static ItemCategory GetDefaultValue() { return NONE; }
};

struct ItemType : EnumBaseType<ItemType>
{
    static const ItemType NONE, ITEM, CRAFTING, PETFRAGMENT, SLOTITEM, CHEST;
    static ItemType GetDefaultValue() { return NONE; }
};

/// An item of the player with its definition.
class Item
{
public:
    Item(const ItemStaticModel& definition, std::shared_ptr<ItemDynamicModel> data);

    const std::string& Id() const { return Data->id; }
    /// As it is shown: from 1.
    int Level() const { return Data->level + 1; }
    void LevelUp() { ++Data->level; }

    /// What it does to its owner's stats, after the player's record and not the definition.
    const RPG::StatModifierList& Modifiers() const { return _modifiers; }
    /// Makes the modifiers anew. Take the item off before: its owner can only lose the modifiers that it has now.
    void Refresh();

    const ItemStaticModel* const Template;
    const std::shared_ptr<ItemDynamicModel> Data;
    const ItemType Type;
    const std::vector<ItemCategory> Categories;

private:
    RPG::StatModifierList _modifiers;
};

using ItemWarehouse = DataWarehouse<Item>;

/// An inventory of the player with its definition. It changes only its own record; the ItemSystem tells the server.
class Inventory
{
public:
    Inventory(const InventoryStaticModel& definition, std::shared_ptr<InventoryDynamicModel> data,
        const ItemWarehouse& items);

    const std::string& Id() const { return Data->id; }
    bool IsOwnerAffected() const { return Template->affect_owner; }
    /// At its level. Only the positions below it take items.
    int Size() const;
    int UpgradeCost() const;

    // These pass over items that the warehouse doesn't know.
    /// By position.
    ItemWarehouse::Elements GetItems() const;
    std::shared_ptr<Item> GetItemBySlotPosition(int position) const;
    std::shared_ptr<Item> GetItemById(std::string_view itemId) const;
    /// The first stack of which something is left, or else the last empty one.
    std::shared_ptr<Item> GetitemByTemplate(std::string_view templateId) const;

    bool Contains(std::string_view itemId) const { return GetSlotPostion(itemId) >= 0; }
    /// -1 if no slot holds it.
    int GetSlotPostion(std::string_view itemId) const { return Data->GetSlotByItemId(itemId).position; }
    /// That of the stack of its template, which may be another item.
    int GetSlotPostion(const Item& item) const;

    /// The position takes the item's category, and is empty or holds its template.
    bool IsValidSlot(int position, const Item& item) const;
    bool CanStoreItem(const Item& item) const { return FirstValidSlot(item) >= 0; }
    /// Where a stack of its template is present, that grows instead, without a limit. False if the item is here
    /// already, or the position is not valid.
    bool AddItemAtSlot(int position, const Item& item);
    bool AddItem(const Item& item) { return AddItemAtSlot(FirstValidSlot(item), item); }
    /// Only frees its slot.
    void Remove(const Item& item) { Data->RemoveSlot(GetSlotPostion(item.Id())); }

    const InventoryStaticModel* const Template;
    const std::shared_ptr<InventoryDynamicModel> Data;
    /// One for each position of its highest level.
    const std::vector<ItemCategory> CategoriesAllowed;

private:
    int FirstValidSlot(const Item& item) const;

    const ItemWarehouse& _itemsWarehouse;
};

using InventoryWarehouse = DataWarehouse<Inventory>;
} // namespace Quendel
