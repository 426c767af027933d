/*
 * Keeps the warehouse of sales in step with the player's records and takes a purchase through the
 * store and then the server. Purchase asks the store, PurchaseSaleInServer books what was paid,
 * and the reply's sales replace the old ones before the caller hears of success. Failures after
 * the sale is found end in Fail, which records the error, reports it and calls back. Paid
 * purchases that the in-app system hands over enter through TakeOver and take the same path to the
 * server.
 */
#include "base-game/sales/SalesSystem.h"

#include "core-runtime/tasks/Task.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Preferences.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/store/Sales.h"
#include "server-client/CallFactory.h"
#include "server-client/UserModel.h"
#include "services/analytics/FunnelSystem.h"

namespace Quendel
{
using enum SalesSystem::EError;

namespace
{
constexpr const char* currentSaleKey = "CURRENT_SALE";

class TaskInitSales : public Task
{
    // Initialize waits for nothing, so the task completes in the same step.
    void DoStart() override
    {
        object.Services().Get<SalesSystem>().Initialize();
        Complete();
    }
};

const Registered<TaskInitSales> taskInitSales;
} // namespace

void SalesSystem::Inject(Container& container)
{
    container.Fill(_analytics, _callFactory, _funnelSystem, _gameDynamicModel, _inApps, _native);
    container.Fill(_preferences, _restartManager, _salesWarehouse, _userModel);
}

void SalesSystem::Initialize()
{
    _lastOperationError = NONE;
    // From here on the in-app system can turn to this object, through Book and TakeOver.
    _inApps->DeliverTo(this);
}

void SalesSystem::RefreshWarehouses()
{
    // Each sale is built anew, so a purchase under way must hold its sale itself and not count on
    // the warehouse. References are resolved after the loop, once for all.
    _salesWarehouse->Clear();
    for (const auto& [id, record] : _gameDynamicModel->sales)
    {
        _salesWarehouse->Register(id, std::make_shared<Sale>(record));
        AssignSale(record->id);
    }
    _salesWarehouse->ResolveAllReferences();
}

void SalesSystem::AssignSale(const std::string& saleId)
{
    // The id is kept in the preferences, so a sale that is still the stored one is not reported as
    // assigned again.
    if (_preferences->GetString(currentSaleKey) == saleId)
        return;
    _analytics->SendEvent(DesignEvent{.Name = saleId, .Categories = {"Sales", "Assigned"}});
    _preferences->SetString(currentSaleKey, saleId);
}

void SalesSystem::TakeSalesOfReply(bool noSales)
{
    if (noSales)
        _gameDynamicModel->sales.Clear();
    RefreshWarehouses();
}

void SalesSystem::Refresh(OwnedCallback<> onSuccess, OwnedCallback<> onFailure)
{
    // One handler serves both outcomes and tells them apart by the result. A failed refresh leaves
    // the sales as they were, and the error code is stored either way.
    const auto end = [this, onSuccess, onFailure](CallRefreshSales& call) {
        _lastServerErrorCode = call.errorCode;
        if (call.result != CallBase::RESULT_OK)
            return onFailure();
        TakeSalesOfReply(call.noSales);
        onSuccess();
    };
    _callFactory->Create<CallRefreshSales>()->Call(this, end, end);
}

void SalesSystem::Purchase(const std::string& saleId, OnPurchased onSuccess, OwnedCallback<> onFailure)
{
    // An unknown id calls back at once and leaves the last error as it was, since Fail needs a
    // sale to report.
    const std::shared_ptr<Sale> sale = _salesWarehouse->Find(saleId);
    if (!sale)
        return onFailure();
    _lastOperationError = NONE;
    _lastServerErrorCode = 0;
    // A sale without a pack has nothing to buy in the store, and a second purchase must not start
    // while one is running.
    if (!sale->InApp || _native->IsBuying())
        return Fail(*sale, NATIVE_ERROR, onFailure);

    // The shared pointer keeps the sale alive if a refresh rebuilds the warehouse while the store
    // is open.
    const auto onStoreAnswer = [this, sale, onSuccess, onFailure](PURCHASE_RESULT result) {
        _restartManager->SetInactivityCheckDisabled(false);
        if (result == PURCHASE_RESULT::SUCCESS)
            PurchaseSaleInServer(*sale, _native->LastPurchase(), onSuccess, onFailure);
        else
            Fail(*sale, result == PURCHASE_RESULT::CANCEL ? NATIVE_CANCELED : NATIVE_ERROR, onFailure);
    };
    // Switched off before the store is asked, because the answer switches it on again; the other
    // way round, an immediate answer would leave it off.
    _restartManager->SetInactivityCheckDisabled(true);
    _native->Purchase(sale->InApp->sku, {this, onStoreAnswer});
}

void SalesSystem::PurchaseSaleInServer(
    const Sale& sale, PaidPurchase purchase, OnPurchased onSuccess, OwnedCallback<> onFailure)
{
    // The sale is captured as a copy, because taking the reply's sales clears the warehouse before
    // the analytics read it.
    const auto onBooked = [this, sale, purchase, onSuccess](CallPurchaseSale& reply) {
        TakeSalesOfReply(reply.noSales);
        _lastOperationError = NONE;
        // Settle decides only whether revenue is reported; the caller hears of success in both
        // cases.
        if (_native->Settle(purchase, reply))
            SendPurchaseAnalytic(sale, purchase);
        onSuccess(reply);
    };
    const auto onFailed = [this, sale, purchase, onFailure](CallBase& failed) {
        // A failed booking is settled too, and before the caller's handler runs.
        _native->Settle(purchase, failed);
        _lastServerErrorCode = failed.errorCode;
        Fail(sale, SERVER_ERROR, onFailure);
    };
    const auto call = _callFactory->Create<CallPurchaseSale>();
    call->SetSaleId(sale.Data->id);
    call->SetPurchase(*sale.InApp, purchase, _native->Product(purchase.sku));
    call->Call(this, onBooked, onFailed);
}

void SalesSystem::Book(const PaidPurchase&, std::shared_ptr<CallInApp> call, Referable* owner, CallHandler onEnd)
{
    call->Call(owner, onEnd, onEnd);
}

/// If its sale is gone, the purchase is booked as a plain pack, which the server grants unless it has done so before.
bool SalesSystem::TakeOver(const PaidPurchase& purchase)
{
    // The purchase names no sale, so the pack's sku is matched, and the first sale with it is
    // taken. Nobody waits for the result, hence the empty callbacks.
    const auto sales =
        _salesWarehouse->Find([&](const Sale& sale) { return sale.InApp && sale.InApp->sku == purchase.sku; });
    if (!sales.empty())
        PurchaseSaleInServer(*sales.front(), purchase, {}, {});
    return !sales.empty();
}

void SalesSystem::Fail(const Sale& sale, EError error, const OwnedCallback<>& onFailure)
{
    // Set before the callback, so that the caller can read the reason there.
    _lastOperationError = error;
    // Canceling is the player's choice, so it goes to the funnel and not among the errors. A
    // server error weighs more than a store error, since the store has reported success by then.
    if (error == NATIVE_CANCELED)
    {
        _analytics->SendEvent(DesignEvent{.Name = sale.Data->id, .Categories = {"Sales", "Canceled"}});
        SendFunnelAnalytic(sale, "Canceled");
    }
    else
    {
        const std::string name = error == NATIVE_ERROR ? "NATIVE_ERROR" : "SERVER_ERROR";
        const auto severity = error == NATIVE_ERROR ? ErrorEvent::ESeverity::Info : ErrorEvent::ESeverity::Error;
        _analytics->SendEvent(ErrorEvent{"SALE_ERROR_" + name, severity, "Failed to purchase sale with error " + name});
    }
    onFailure();
}

void SalesSystem::SendPurchaseAnalytic(const Sale& sale, const PaidPurchase& purchase)
{
    const InAppStaticModel& pack = *sale.InApp;
    _analytics->SendEvent(RevenueOf(pack, purchase, _native->Product(pack.sku), "SALE"));
    SendFunnelAnalytic(sale, "Purchased");
    // Amounts and types are parallel lists, and each resource of the pack gets its own event.
    for (int index = 0; index < pack.GetResourcesCount(); ++index)
        _analytics->SendEvent(ResourceEvent{ResourceEvent::EType::Addition, pack.code, pack.id,
            pack.GetResourceAmount(index), pack.GetResourceType(index)});
}

void SalesSystem::SendFunnelAnalytic(const Sale& sale, const std::string& step)
{
    // A negative funnel means none, while 0 is a valid one.
    if (_userModel->funnel >= 0)
        _analytics->SendEvent(
            DesignEvent{.Name = sale.Data->id, .Categories = {"Sales", _funnelSystem->FunnelId(), step}});
}
} // namespace Quendel
