#include "game-data/GameDynamicModel.h"

#include "game-data/characters/CharacterRecords.h"
#include "game-data/chests/Chest.h"
#include "game-data/friends/Friends.h"
#include "game-data/inbox/Inbox.h"
#include "game-data/items/ItemRecords.h"
#include "game-data/quests/Quest.h"
#include "game-data/statistics/Statistics.h"
#include "game-data/store/Sales.h"
#include "rules/buildings/BuildingRecords.h"

namespace Quendel
{
namespace
{
const std::string mainPlayerKey = "MAIN_PLAYER";

/// Reading gives the record a whole new content, at its old address.
template <class T>
void DescribeRenewed(Fields& fields, std::string_view key, std::shared_ptr<T>& held)
{
    fields.Through(key, held, [&held](std::shared_ptr<T> read) {
        if (held && read)
            *held = *read;
        else
            held = read;
    });
}
} // namespace

void PlayerDynamicModel::Describe(Fields& fields)
{
    fields("ownedCharactersId", ownedCharactersId)("ownedItemsId", ownedItemsId);
    fields("ownedBuildingsId", ownedBuildingsId);
}

void ProgressDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("currentLevel", currentLevel);
}

GameDynamicModel::GameDynamicModel() : main_player_id(mainPlayerKey)
{
    characters.Set(mainPlayerKey, std::make_shared<CharacterDynamicModel>());
}

std::vector<std::string> GameDynamicModel::Characters() const
{
    std::vector<std::string> ids = characters.Ids();
    std::erase(ids, mainPlayerKey);
    return ids;
}

InventoryDynamicModel* GameDynamicModel::GetInventoryByTemplateId(std::string_view templateId)
{
    for (const auto& [id, inventory] : inventories)
        if (inventory->templateId == templateId)
            return inventory.get();
    return nullptr;
}

int GameDynamicModel::GetProgressLevel(std::string_view templateId) const
{
    const ProgressDynamicModel* record = progress.Find(templateId);
    return record ? record->currentLevel : -1;
}

std::vector<std::shared_ptr<BuildingDynamicModel>> GameDynamicModel::GetBuildingsArray() const
{
    std::vector<std::shared_ptr<BuildingDynamicModel>> records;
    for (const auto& [id, building] : buildings)
        records.push_back(building);
    return records;
}

template <class Action>
void GameDynamicModel::ForEachTable(Action action)
{
    action("players", players);
    action("characters", characters);
    action("items", items);
    action("buildings", buildings);
    action("inventories", inventories);
    action("progress", progress);
    action("statistics", statistics);
    action("quests", quests);
    action("questGroups", questGroups);
    action("sales", sales);
    action("incrementalSales", incrementalSales);
    action("playerChests", playerChests);
    action("freeChests", freeChests);
}

void GameDynamicModel::Clear()
{
    ForEachTable([](std::string_view, auto& table) { table.Clear(); });
}

void GameDynamicModel::Describe(Fields& fields)
{
    fields("main_player_id", main_player_id);
    ForEachTable([&](std::string_view key, auto& table) { fields(key, table); });
    if (CharacterDynamicModel* mainCharacter = GetMainCharacter())
        fields("main_player", *mainCharacter);
    DescribeRenewed(fields, "inbox", inbox);
    DescribeRenewed(fields, "friends", friends);
    DescribeRenewed(fields, "suggested_friends", suggested_friends);
}
} // namespace Quendel
