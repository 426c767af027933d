#pragma once

#include "engine/objects/Service.h"
#include "game-data/store/StoreRecords.h"

namespace Quendel
{
class BuildersService;
class GameStaticModel;
class ManagersService;
class NativeInAppSystem;
struct NativeInApp;

/// A row of "inApps". The server grants its resources, and the game hires its managers.
struct TavrinInAppStaticModel : InAppStaticModel
{
    std::vector<std::string> managers;

    int AmountOf(std::string_view resource) const;
    int GetGemsReward() const { return AmountOf("gems"); }
    /// Both give something that the player can have only so often: the same manager, or a team of builders.
    bool Overlaps(const TavrinInAppStaticModel& other) const;
    void Describe(Fields& fields);
};

/// Which packs are still worth offering.
class ShopItemAvailabilityService : public Service
{
public:
    /// Whatever is not one of the four packs always is.
    bool IsAvailable(std::string_view staticId) const;
    bool ArePacksAvailables() const;

private:
    void Inject(Container& container) override;
    bool HasEnoughNewManagers(std::string_view packId, int minimum) const;

    BuildersService* _builders = nullptr;
    GameStaticModel* _staticModel = nullptr;
    ManagersService* _managers = nullptr;
};

/// What the shop's screen asks about a row of "inApps".
class ShopService : public Service
{
public:
    bool IsAvailableInApp(std::string_view staticId) const { return _availability->IsAvailable(staticId); }
    /// None, with an error in the log, if the store doesn't sell it.
    const NativeInApp* FindNativeInApp(const std::string& staticId) const;

private:
    void Inject(Container& container) override;

    GameStaticModel* _staticModel = nullptr;
    NativeInAppSystem* _native = nullptr;
    ShopItemAvailabilityService* _availability = nullptr;
};

/// These two, and PurchasesService.
void InstallShop(Container& container);
} // namespace Quendel
