#pragma once

#include "base-game/Warehouses.h"
#include "engine/objects/OwnedCallback.h"
#include "game-data/chests/Chest.h"
#include "game-data/store/StoreRecords.h"

#include <optional>

namespace Quendel
{
class CallFactory;
class GameDynamicModel;
class ServerTimeController;
class UserModel;

/// Opens the player's chests; the server draws the prizes. Each operation calls one of its callbacks: at once with a
/// `Chests…` code of ErrorCodes if it can't be, or with ResultCallError if the server refuses, for whatever reason.
/// `chestInventoryIndex` is the chest's key in the player's data, which need not be its id.
class ChestSystem : public Service
{
public:
    using OnChestStartOpenSuccess = OwnedCallback<>;
    using OnChestSuccess = OwnedCallback<const std::vector<GachaPrizesModel>&>;
    using OnChestError = OwnedCallback<int>;

    void StartOpen(const std::string& chestId, OnChestStartOpenSuccess onSuccess = {}, OnChestError onError = {});
    // When its time is over.
    void FinishOpen(const std::string& chestId, const std::string& chestInventoryIndex, OnChestSuccess onSuccess = {},
        OnChestError onError = {});
    void FinishOpenFree(const std::string& chestId, OnChestSuccess onSuccess = {}, OnChestError onError = {});
    // For the premium resource: one that is closed, and one that is opening.
    void OpenInstantly(const std::string& chestId, const std::string& chestInventoryIndex,
        OnChestSuccess onSuccess = {}, OnChestError onError = {});
    void FinishOpenInstantly(const std::string& chestId, const std::string& chestInventoryIndex,
        OnChestSuccess onSuccess = {}, OnChestError onError = {});

    /// Seconds: negative when the opening is over, and all that it takes before it has begun.
    int GetOpenTimeLeft(const ChestDynamicModel& chest) const;
    /// The price of that time.
    int GetOpenInstantlyPriceQuantity(const ChestDynamicModel& chest) const;
    std::string GetOpenInstantlyPriceResource() const;

private:
    /// What an operation asks of its chest.
    struct Needs
    {
        bool isOpening = false;
        bool premium = false;
    };

    void Inject(Container& container) override;
    const ChestDynamicModel* GetChest(const std::string& chestId) const;
    std::optional<int> FindRefusal(const std::string& chestId, Needs needs) const;
    template <class Call>
    void Send(const std::string& chestId, Needs needs, std::function<void(Call&)> onOk, OnChestError onError);
    template <class Call>
    void Collect(const std::string& chestId, const std::string& chestInventoryIndex, Needs needs,
        OnChestSuccess onSuccess, OnChestError onError);

    GameDynamicModel* _gameDynamicModel = nullptr;
    GameStaticModel* _gameStaticModel = nullptr;
    UserModel* _user = nullptr;
    ServerTimeController* _serverTime = nullptr;
    CallFactory* _callFactory = nullptr;
    ChestWarehouse* _chestWarehouse = nullptr;
};
} // namespace Quendel
