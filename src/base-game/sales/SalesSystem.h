#pragma once

#include "base-game/sales/SalesCalls.h"

namespace Quendel
{
class FunnelSystem;
class Preferences;

/// The offers that the server makes to this player for a limited time. The store sells a sale's pack, and the server
/// books it. One whose booking fails stays with the store, and is booked at the next start.
class SalesSystem : public Service, public IPurchaseReceiver
{
public:
    enum class EError
    {
        NONE = 0,
        NATIVE_CANCELED = 2,
        NATIVE_ERROR = 3,
        SERVER_ERROR = 4,
    };
    using OnPurchased = OwnedCallback<const CallPurchaseSale&>;

    /// `<TaskInitSales/>` does this, once the warehouses are filled and the store is started.
    void Initialize();
    /// Fills the warehouse of sales anew from the player's data.
    void RefreshWarehouses();

    void Refresh(OwnedCallback<> onSuccess, OwnedCallback<> onFailure);
    void Purchase(const std::string& saleId, OnPurchased onSuccess, OwnedCallback<> onFailure);

    // Of the last purchase or refresh.
    EError LastOperationError() const { return _lastOperationError; }
    int LastServerErrorCode() const { return _lastServerErrorCode; }

private:
    void Inject(Container& container) override;

    // The server keeps all that a pack gives in this game, so nothing is left to do after its reply.
    void Book(const PaidPurchase&, std::shared_ptr<CallInApp> call, Referable* owner, CallHandler onEnd) override;
    bool TakeOver(const PaidPurchase& purchase) override;

    void AssignSale(const std::string& saleId);
    void TakeSalesOfReply(bool noSales);
    void PurchaseSaleInServer(
        const Sale& sale, PaidPurchase purchase, OnPurchased onSuccess, OwnedCallback<> onFailure);
    void Fail(const Sale& sale, EError error, const OwnedCallback<>& onFailure);
    void SendPurchaseAnalytic(const Sale& sale, const PaidPurchase& purchase);
    void SendFunnelAnalytic(const Sale& sale, const std::string& step);

    CallFactory* _callFactory = nullptr;
    FunnelSystem* _funnelSystem = nullptr;
    GameDynamicModel* _gameDynamicModel = nullptr;
    IAnalyticsProvider* _analytics = nullptr;
    InAppSystem* _inApps = nullptr;
    NativeInAppSystem* _native = nullptr;
    Preferences* _preferences = nullptr;
    RestartManager* _restartManager = nullptr;
    SalesWarehouse* _salesWarehouse = nullptr;
    UserModel* _userModel = nullptr;

    EError _lastOperationError = EError::NONE;
    int _lastServerErrorCode = 0;
};
} // namespace Quendel
