#pragma once

#include "game-data/DataWarehouse.h"
#include "game-data/GameStaticModel.h"
#include "game-data/characters/CharacterRecords.h"
#include "game-data/items/Item.h"
#include "rules/stats/StatsCollection.h"

namespace Quendel
{
/// A character of the player with its definition and its stats. These are worked out once, for the level that it has
/// then: to see those of a new level, make it anew.
class Character
{
public:
    using Leveling = StaticTable<LevelingStaticModel>;
    using Inventories = OrderedMap<std::string, std::shared_ptr<Inventory>>; // by template id

    Character(const CharacterStaticModel& definition, std::shared_ptr<CharacterDynamicModel> data);
    virtual ~Character() = default;

    /// Works out the stats, then equips what lies in the inventories that affect their owner.
    void Init(const Leveling& leveling, Inventories inventories);

    const std::string& Id() const { return Data->id; }
    int Level() const { return Data->level.Get(); }
    /// "c1[knight]"
    std::string ToString() const { return Id() + "[" + Template->id + "]"; }

    /// One that is always 0 if the character has none of that type.
    RPG::IStat& GetStat(const RPG::StatType& type) const { return _statsCollection.GetStat(type); }
    float GetStatValue(const RPG::StatType& type) const { return GetStat(type).GetCurrentValue(); }

    /// Twice equipped, an item counts twice.
    void EquipItem(const std::shared_ptr<Item>& item);
    void EquipItems(const ItemWarehouse::Elements& items);
    void UnEquipitem(std::shared_ptr<Item> item);
    void UnEquipItems(ItemWarehouse::Elements items);
    const ItemWarehouse::Elements& EquipedItems() const { return _equipedItems; }

    const CharacterStaticModel* const Template;
    const std::shared_ptr<CharacterDynamicModel> Data;
    std::weak_ptr<Character> EvolutionTarget;

protected:
    /// Where a derived class adds its own stats, before any item counts.
    virtual void SetupStats(const Leveling& /*leveling*/) {}
    /// The value between the two limits at which the curve stands at this level, rounded up.
    float CalculateStatValue(const std::vector<int>& limits, const std::vector<float>& curve) const;
    void EquipAllItems();
    Inventory* GetInventoryByTemplate(std::string_view templateId) const;

    RPG::StatsCollection _statsCollection;

private:
    Inventories _inventories;
    ItemWarehouse::Elements _equipedItems;
};

class CharacterFactory : public Service
{
public:
    /// With those of its inventories that their warehouse holds; of two with one template, the first.
    std::shared_ptr<Character> Create(
        const CharacterStaticModel& definition, std::shared_ptr<CharacterDynamicModel> data) const;

private:
    void Inject(Container& container) override;

    GameStaticModel* _gameModel = nullptr;
    InventoryWarehouse* _inventoryWarehouse = nullptr;
};

/// By the id of the player's record; the player's own is "MAIN_PLAYER-" and the user's id.
class CharacterWarehouse : public DataWarehouse<Character>
{
public:
    /// Finds what the character evolves into.
    bool ResolveReferences(Character& character) override;
};
} // namespace Quendel
