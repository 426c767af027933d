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

/// An inventory of the player with its definition.
class Inventory
{
public:
    Inventory(const InventoryStaticModel& definition, std::shared_ptr<InventoryDynamicModel> data,
        const ItemWarehouse& items);

    bool IsOwnerAffected() const { return Template->affect_owner; }
    /// By position, without those that the warehouse doesn't know.
    ItemWarehouse::Elements GetItems() const;

    const InventoryStaticModel* const Template;
    const std::shared_ptr<InventoryDynamicModel> Data;

private:
    const ItemWarehouse& _itemsWarehouse;
};

using InventoryWarehouse = DataWarehouse<Inventory>;
} // namespace Quendel
