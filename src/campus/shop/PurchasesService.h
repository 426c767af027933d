#pragma once

#include "services/purchases/InAppSystem.h"

namespace Quendel
{
class InGameSystem;
class LoadingPopupController;
class ManagersService;
class NotedCalls;

struct InAppData
{
    std::string id; // a row of "inApps"
    std::string context; // where the purchase starts, for the analytics
};
/// Its id is a row of "inGames".
using InGameData = InAppData;

/// How the campus's screens buy: behind the loading popup. It also hires the managers of each pack that the server has
/// granted, be it in a later start.
class PurchasesService : public Service, public IPurchaseReceiver
{
public:
    /// Exactly one runs, when the popup has gone. Each may be left out.
    struct Responses
    {
        std::function<void()> success;
        std::function<void()> fail;
        std::function<void()> cancel;
    };

    /// From now on purchases are delivered: the campus must be fit to be saved.
    void OnGameStart();

    void PurchaseInApp(const InAppData& data, Responses responses);
    void PurchaseInGame(const InGameData& data, Responses responses);
    /// After a failure: the store has sold the pack, and it will be delivered at the next start.
    bool IsPaidFor(const std::string& packId) const;
    /// Another pack is paid for and not delivered, and with this one the two might give less than their cards say.
    bool MustWait(const std::string& packId) const;

    /// The store's price; for the id of a pack, its stand-by price; else "-".
    std::string GetInAppPrice(const std::string& inAppSKU) const;
    const InGameStaticModel* GetInGame(const std::string& id) const;

private:
    void Inject(Container& container) override;
    void Book(
        const PaidPurchase& purchase, std::shared_ptr<CallInApp> call, Referable* owner, CallHandler onEnd) override;
    void HireManagersOf(const std::string& packId);
    void End(int callResult, const Responses& responses);

    GameStaticModel* _staticModel = nullptr;
    InAppSystem* _inApps = nullptr;
    InGameSystem* _inGames = nullptr;
    LoadingPopupController* _loading = nullptr;
    ManagersService* _managers = nullptr;
    NativeInAppSystem* _native = nullptr;
    NotedCalls* _notedCalls = nullptr;
};
} // namespace Quendel
