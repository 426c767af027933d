#include "game-data/items/Item.h"

#include "game-data/EntryOr.h"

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
    _modifiers.clear();
    for (int i = 0; i < std::ssize(Data->stats_modified); ++i)
    {
        if (Data->stats_modified[i].empty())
            continue;
        const auto kind = RPG::StatType::Parse(Data->stats_modified[i]);
        if (kind == RPG::StatType::NONE)
            continue;
        const std::string value = EntryOr(Data->stats_modified_values, i);
        _modifiers.push_back(RPG::StatModifierFactory::Parse(value, kind, false, false, RPG::EStatValueType::Equipped));
    }
}

Inventory::Inventory(
    const InventoryStaticModel& definition, std::shared_ptr<InventoryDynamicModel> data, const ItemWarehouse& items)
    : Template(&definition), Data(std::move(data)), _itemsWarehouse(items)
{}

ItemWarehouse::Elements Inventory::GetItems() const
{
    ItemWarehouse::Elements items;
    for (const auto& slot : Data->Slots())
        if (auto item = _itemsWarehouse.Find(slot.itemId))
            items.push_back(std::move(item));
    return items;
}
} // namespace Quendel
