/*
 * Builds the player's characters and works out their stats from definition, level and equipment.
 * The factory collects the inventories, constructs the character and calls Init, which sets the
 * base stats before any item adds its modifiers. Equipped items and modifier lists change
 * together, so each entry in _equipedItems stands for one applied list.
 */
#include "game-data/characters/Character.h"

#include "engine/objects/Container.h"

#include <cmath>

namespace Quendel
{
Character::Character(const CharacterStaticModel& definition, std::shared_ptr<CharacterDynamicModel> data)
    : Template(&definition), Data(std::move(data))
{}

void Character::Init(const Leveling& leveling, Inventories inventories)
{
    const LevelingStaticModel* healthCurve = leveling.Find(Template->hp_curve);
    const float health = CalculateStatValue(Template->hp, healthCurve ? healthCurve->curve : std::vector<float>());
    _statsCollection.AddStat(std::make_shared<RPG::Stat>(RPG::StatType::MAX_HP, health));
    _statsCollection.AddStat(std::make_shared<RPG::Stat>(RPG::StatType::HP, health));
    _inventories = std::move(inventories);
    // Virtual, which is why this is in Init: called from the constructor, it wouldn't reach a
    // derived class.
    SetupStats(leveling);
    EquipAllItems();
}

float Character::CalculateStatValue(const std::vector<int>& limits, const std::vector<float>& curve) const
{
    if (limits.size() < 2 || curve.empty())
    {
        LogError("A stat of the character " + ToString() + " is 0: it needs two limits and a curve in \"leveling\"");
        return 0;
    }
    const int64_t points = std::ssize(curve);
    // Multiplies before dividing to keep the fraction. With 10 points and a top level of 50, level
    // 25 gives point 5; level 50 gives 10, which the clamp below brings back to 9.
    const int64_t point = Template->max_level == 0 ? 0 : Level() * points / Template->max_level;
    const auto min = static_cast<float>(limits[0]);
    const auto max = static_cast<float>(limits[1]);
    // Limits 100 and 200 with a curve value of 0.5 give 150.
    return std::ceil((max - min) * curve[std::clamp<int64_t>(point, 0, points - 1)] + min);
}

void Character::EquipAllItems()
{
    // The parameter is a copy, so the loop isn't disturbed while entries are erased from
    // _equipedItems.
    UnEquipItems(_equipedItems);
    for (const auto& [templateId, inventory] : _inventories)
        if (inventory->IsOwnerAffected())
            EquipItems(inventory->GetItems());
}

Inventory* Character::GetInventoryByTemplate(std::string_view templateId) const
{
    const auto* found = _inventories.Find(templateId);
    return found ? found->get() : nullptr;
}

void Character::EquipItem(const std::shared_ptr<Item>& item)
{
    if (!item)
        return LogWarning("#Item# trying to add null item");
    _statsCollection.AddModifierList(item->Modifiers());
    _equipedItems.push_back(item);
}

void Character::EquipItems(const ItemWarehouse::Elements& items)
{
    for (const auto& item : items)
        EquipItem(item);
}

void Character::UnEquipitem(std::shared_ptr<Item> item)
{
    const auto found = std::ranges::find(_equipedItems, item);
    if (found == _equipedItems.end())
        return LogError("#Item# trying to delete unequiped item");
    // Removes one entry only, so an item equipped twice still counts once. The parameter holds its
    // own share, which keeps the item alive for the next line.
    _equipedItems.erase(found);
    _statsCollection.RemoveModifierList(item->Modifiers());
}

void Character::UnEquipItems(ItemWarehouse::Elements items)
{
    for (const auto& item : items)
        UnEquipitem(item);
}

void CharacterFactory::Inject(Container& container)
{
    container.Fill(_gameModel, _inventoryWarehouse);
}

std::shared_ptr<Character> CharacterFactory::Create(
    const CharacterStaticModel& definition, std::shared_ptr<CharacterDynamicModel> data) const
{
    Character::Inventories inventories;
    for (const std::string& id : data->inventories)
    {
        const auto inventory = _inventoryWarehouse->Find(id);
        // Ids that the warehouse doesn't know are skipped, and a later inventory of the same
        // template is ignored.
        if (inventory && !inventories.contains(inventory->Template->id))
            inventories[inventory->Template->id] = inventory;
    }
    // The data is moved away here, so its inventory ids have to be read before.
    auto character = std::make_shared<Character>(definition, std::move(data));
    character->Init(_gameModel->All<LevelingStaticModel>(), std::move(inventories));
    return character;
}

bool CharacterWarehouse::ResolveReferences(Character& character)
{
    // A character that doesn't evolve has nothing to resolve, which counts as success.
    if (character.Template->evolution_target.empty())
        return true;
    character.EvolutionTarget = Find(character.Template->evolution_target);
    // Expired right after the assignment means that no such character was found.
    return !character.EvolutionTarget.expired();
}
} // namespace Quendel
