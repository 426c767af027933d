/*
 * Binds the warehouses and links records to the objects whose ids they name. Each
 * ResolveReferences reads the ids in a record's Data, looks them up through the member that Inject
 * filled in, and tells whether all were found. A false leaves the record pending, so the same
 * method can run on it again later.
 */
#include "base-game/Warehouses.h"

#include "base-game/buildings/Building.h"
#include "engine/objects/Container.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/characters/Character.h"
#include "game-data/chests/Chest.h"
#include "game-data/quests/Quest.h"
#include "game-data/seasons/Season.h"
#include "game-data/statistics/Statistics.h"
#include "game-data/store/Sales.h"
#include "game-data/store/StoreRecords.h"
#include "services/user/UserController.h"

namespace Quendel
{
void PlayerWarehouse::Inject(Container& container)
{
    container.Fill(_charactersWarehouse);
}

bool PlayerWarehouse::ResolveReferences(Player& player)
{
    // Emptied first, since a further try would otherwise append the same characters again.
    player.OwnedCharacters.clear();
    for (const std::string& id : player.Data->ownedCharactersId)
        if (auto character = _charactersWarehouse->Find(id))
            player.OwnedCharacters.push_back(std::move(character));
    // Of "bob", "nobody" and "ann" two are found: 2 is not 3, so the player stays unresolved, yet
    // keeps both, in the order of the ids.
    return player.OwnedCharacters.size() == player.Data->ownedCharactersId.size();
}

void SalesWarehouse::Inject(Container& container)
{
    container.Fill(_gameStaticModel);
}

bool SalesWarehouse::ResolveReferences(Sale& sale)
{
    if (sale.Data->in_app.empty())
        return true;
    sale.InApp = _gameStaticModel->Find<InAppStaticModel>(sale.Data->in_app);
    return sale.InApp != nullptr;
}

void QuestsGroupsWarehouse::Inject(Container& container)
{
    container.Fill(_questsWarehouse);
}

bool QuestsGroupsWarehouse::ResolveReferences(QuestGroup& group)
{
    bool foundAll = true;
    // Quests are keyed by id, so a quest named twice fills one entry. Comparing sizes would then
    // never succeed; a flag is kept instead.
    for (const std::string& id : group.Data->quests)
        if (const auto quest = _questsWarehouse->Find(id))
            group.Quests[quest->Id()] = quest;
        else
            foundAll = false;
    return foundAll;
}

void InstallWarehouses(Container& container)
{
    container.Bind<BuildingWarehouse>();
    container.Bind<InventoryWarehouse>();
    container.Bind<ItemWarehouse>();
    container.Bind<PlayerWarehouse>();
    container.Bind<ArenasWarehouse>();
    container.Bind<StatisticsWarehouse>();
    container.Bind<ChestWarehouse>();
    container.Bind<SalesWarehouse>();
    container.Bind<IncrementalSalesWarehouse>();
    container.Bind<QuestsWarehouse>();
    container.Bind<QuestsGroupsWarehouse>();
}
} // namespace Quendel
