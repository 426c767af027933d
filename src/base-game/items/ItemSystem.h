#pragma once

#include "engine/objects/OwnedCallback.h"
#include "game-data/items/Item.h"

#include <functional>

namespace Quendel
{
class CallBase;
class CallFactory;
class Clock;
class GameDynamicModel;
class GameStaticModel;
class MessageBusController;
class Random;
class ServerTimeController;
class UserController;

/// Moves, removes, improves and crafts the player's items: at once in the records, and then on the server.
///
/// Each operation returns ErrorCodes::ItemsNone, or says why it has changed nothing. Nothing is ever rolled back: if
/// the server refuses or disagrees, a SyncErrorEvent restarts the game.
class ItemSystem : public Service
{
public:
    using Callback = OwnedCallback<bool>; // whether the server agreed

    /// The two slots exchange what they hold. Whether the categories fit is for the caller to ask.
    int MoveOrSwap(const std::string& sourceId, int sourceSlot, const std::string& targetId, int targetSlot);
    /// With the last of its stack the item ceases to exist.
    int Remove(const std::string& inventoryId, int slot, int quantity);

    /// Takes its template's materials from the inventory, and raises its level.
    int ImproveItem(const std::string& itemId, Inventory& resources, Callback callback = {});
    /// This stack grows by the quantity, and each of them takes the template's price and materials.
    int CraftItem(const Item& item, Inventory& resources, Callback callback, int quantity);
    /// The same for the inventory's stack of the template, which is begun if there is none.
    int CraftItem(const std::string& templateId, Inventory& resources, Callback callback, int quantity);

    /// One of it, under a new id, and registered nowhere. None if there is no such template.
    std::shared_ptr<Item> CreateNewItem(const std::string& templateId);

private:
    void Inject(Container& container) override;

    int DoCraftItem(const std::shared_ptr<Item>& item, Inventory& resources, Callback callback, int quantity);
    void AddCrafted(const std::shared_ptr<Item>& item, Inventory& resources, int quantity);
    /// What the player's data has there; none if it lacks the inventory.
    std::optional<std::string> ItemIdAt(const std::string& inventoryId, int slot) const;
    /// The check runs when the reply has been applied to the player's data.
    void SendAndCheck(CallBase& call, std::function<bool()> agrees);
    void SendSyncErrorEvent(int errorCode);

    GameStaticModel* _gameStaticModel = nullptr;
    GameDynamicModel* _gameDynamicModel = nullptr;
    ItemWarehouse* _itemWarehouse = nullptr;
    InventoryWarehouse* _inventoryWarehouse = nullptr;
    MessageBusController* _messageBus = nullptr;
    ServerTimeController* _serverTime = nullptr;
    CallFactory* _callFactory = nullptr;
    UserController* _userController = nullptr;
    Clock* _clock = nullptr;
    Random* _random = nullptr;
};
} // namespace Quendel
