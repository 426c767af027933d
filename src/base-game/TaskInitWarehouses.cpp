/*
 * Two tasks that carry the player's data into and out of a session. TaskInitWarehouses goes
 * through the warehouses one by one: it empties each, joins the player's records with their rows
 * in the static definitions, and registers the results under their ids. TaskForgetPlayerData works
 * on the data itself and leaves the warehouses alone, so they keep their old contents until the
 * first task runs again. Each calls Complete as its last step, when its work is done.
 */
#include "base-game/Warehouses.h"
#include "base-game/buildings/BuildingSystem.h"
#include "base-game/sales/SalesSystem.h"
#include "core-runtime/tasks/Task.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/characters/Character.h"
#include "game-data/chests/Chest.h"
#include "game-data/seasons/Season.h"
#include "game-data/store/Sales.h"
#include "services/user/UserController.h"

namespace Quendel
{
namespace
{
/// Fills the warehouses anew from the player's data, after the login. A record without a template is passed over; the
/// static model reports it.
class TaskInitWarehouses : public Task
{
    void Inject(Container& container) override { container.Fill(_player, _definitions); }

    /// Each finds what it refers to among those before it.
    void DoStart() override
    {
        // Keep this order when adding a warehouse. Inventories, for one, are built with the item
        // warehouse at hand, so the items have to be refilled before them or they would meet those
        // of the last login.
        Refill<BuildingWarehouse>(&TaskInitWarehouses::AddBuildings);
        Refill<ItemWarehouse>(&TaskInitWarehouses::AddItems);
        Refill<InventoryWarehouse>(&TaskInitWarehouses::AddInventories);
        Refill<CharacterWarehouse>(&TaskInitWarehouses::AddCharacters);
        Refill<PlayerWarehouse>(&TaskInitWarehouses::AddPlayers);
        Refill<ArenasWarehouse>(&TaskInitWarehouses::AddArenas);
        Refill<IncrementalSalesWarehouse>(&TaskInitWarehouses::AddIncrementalSales);
        Refill<ChestWarehouse>(&TaskInitWarehouses::AddChests);
        // These two work on filled warehouses, so they come after the last Refill and before the
        // task reports that it is complete.
        object.Services().Get<SalesSystem>().RefreshWarehouses();
        object.Services().Get<BuildingSystem>().Init();
        Complete();
    }

    template <class Warehouse>
    void Refill(void (TaskInitWarehouses::*add)(Warehouse&))
    {
        Warehouse& warehouse = object.Services().Get<Warehouse>();
        // Clearing first lets the task run again after another login without keeping what is gone
        // from the player's data. The pending references are resolved last, when the whole
        // warehouse is registered.
        warehouse.Clear();
        (this->*add)(warehouse);
        warehouse.ResolvePending();
    }

    void AddBuildings(BuildingWarehouse& warehouse)
    {
        for (const auto& [id, record] : _player->buildings)
            if (const auto* row = _definitions->Find<BuildingStaticModel>(record->templateId))
                warehouse.Register(id, std::make_shared<Building>(row, record));
    }

    void AddItems(ItemWarehouse& warehouse)
    {
        for (const auto& [id, record] : _player->items)
            if (const auto* row = _definitions->Find<ItemStaticModel>(record->templateId))
                warehouse.Register(id, std::make_shared<Item>(*row, record));
    }

    void AddInventories(InventoryWarehouse& warehouse)
    {
        const ItemWarehouse& items = object.Services().Get<ItemWarehouse>();
        for (const auto& [id, record] : _player->inventories)
            if (const auto* row = _definitions->Find<InventoryStaticModel>(record->templateId))
                warehouse.Register(id, std::make_shared<Inventory>(*row, record, items));
    }

    /// Under their records' own ids, the main one last. Until a reply fills it, its record is only an empty place.
    void AddCharacters(CharacterWarehouse& warehouse)
    {
        std::vector<std::string> keys = _player->Characters();
        // Moves the main character to the end: with "b" as the main one, a, b, c becomes a, c, b.
        // If the list lacks it, it is added all the same.
        std::erase(keys, _player->main_player_id);
        keys.push_back(_player->main_player_id);
        const CharacterFactory& factory = object.Services().Get<CharacterFactory>();
        // A key may have no record, and a record may have no template yet; both are passed over.
        // The main id can be such a key, as it was added above without a check.
        for (const std::string& key : keys)
            if (const auto record = _player->characters.Share(key); record && !record->templateId.empty())
                if (const auto* row = _definitions->Find<CharacterStaticModel>(record->templateId))
                    warehouse.Register(record->id, factory.Create(*row, record));
    }

    void AddPlayers(PlayerWarehouse& warehouse)
    {
        // Players have no template to look up, so each record gets its Player.
        for (const auto& [id, record] : _player->players)
            warehouse.Register(id, std::make_shared<Player>(record));
    }

    void AddArenas(ArenasWarehouse& warehouse)
    {
        // Arenas come from the definitions alone, and are the same whatever the player owns.
        for (const auto& [id, row] : _definitions->All<ArenaStaticModel>())
            warehouse.Register(id, row);
    }

    void AddIncrementalSales(IncrementalSalesWarehouse& warehouse)
    {
        for (const auto& [id, record] : _player->incrementalSales)
            warehouse.Register(id, record);
    }

    void AddChests(ChestWarehouse& warehouse)
    {
        // Both kinds of chest share one warehouse, under the id in the record and not the key of
        // the map.
        for (const auto* chests : {&_player->playerChests, &_player->freeChests})
            for (const auto& [id, record] : *chests)
                if (const auto* row = _definitions->Find<ChestStaticModel>(record->templateId))
                    warehouse.Register(record->id, std::make_shared<ChestModel>(row, record));
    }

    // Inject fills both pointers, and they are null before it. The task doesn't own what they
    // point to.
    GameDynamicModel* _player = nullptr;
    GameStaticModel* _definitions = nullptr;
};

/// For a restart. A login only adds to the player's data, so what the server never accepted would outlive it.
class TaskForgetPlayerData : public Task
{
    void DoStart() override
    {
        GameDynamicModel& player = object.Services().Get<GameDynamicModel>();
        // Clear goes first, or it would take the new record with it. That record keeps a place for
        // the main character until a reply fills it.
        player.Clear();
        player.characters.Set(player.main_player_id, std::make_shared<CharacterDynamicModel>());
        Complete();
    }
};

const Registered<TaskInitWarehouses> taskInitWarehouses;
const Registered<TaskForgetPlayerData> taskForgetPlayerData;
} // namespace
} // namespace Quendel
