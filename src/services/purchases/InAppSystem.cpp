/*
 * Takes a real-money purchase from the store's sale to the server's grant, then tells the caller
 * and the analytics. Purchase keeps the pack, context and callback while NativeInAppSystem sells.
 * OnPurchaseFinished then hands a sale to RequestInApp, or any other outcome to EndUnsent, and
 * both finish in End. Purchases of an earlier start don't touch those fields: BookEarlierPurchase
 * sends them straight to RequestInApp. Nothing can be booked before DeliverTo has set a receiver.
 */
#include "services/purchases/InAppSystem.h"

#include "core-runtime/kernel/RestartManager.h"
#include "core-runtime/tasks/Task.h"
#include "engine/data/JsonText.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/network/Device.h"
#include "engine/outside/analytics/Analytics.h"
#include "game-data/GameStaticModel.h"
#include "server-client/CallFactory.h"
#include "services/purchases/InGameSystem.h"

namespace Quendel
{
using enum PURCHASE_RESULT;

namespace
{
/// The context of a purchase that an earlier start left unfinished.
constexpr const char* lateDelivery = "LateDelivery";

PURCHASE_RESULT ResultOf(const CallInApp& call)
{
    switch (call.result)
    {
    case CallBase::RESULT_OK: return SUCCESS;
    case CallInApp::RESULT_CANCEL: return CANCEL;
    case CallInApp::RESULT_UNAVAILABLE: return PURCHASING_UNAVAILABLE;
    // RESULT_CALL_ERROR ends up here too, which is what EndUnsent is given for a failed attempt.
    default: return ERROR;
    }
}

/// It doesn't wait for the store.
class TaskInitNativeInApps : public Task
{
    void DoStart() override
    {
        object.Services().Get<NativeInAppSystem>().Initialize();
        object.Services().Get<InAppSystem>().Initialize();
        object.Services().Get<InGameSystem>().Initialize();
        Complete();
    }
};

const Registered<TaskInitNativeInApps> taskInitNativeInApps;
} // namespace

void CallInApp::Inject(Container& container)
{
    PlayerCall::Inject(container);
    container.Fill(_device);
}

// The product may be the empty one, for instance when an earlier purchase is booked before the
// store has listed its products. The price is then 0 and its texts are empty.
void CallInApp::SetPurchase(const InAppStaticModel& pack, const PaidPurchase& purchase, const NativeInApp& product)
{
    AddParameter("inApp", pack.id);
    AddParameter("receipt", purchase.receipt);
    AddParameter("idfa", _device->Model()); // a desktop has no advertising id
    AddParameter("quantity", NumberText(product.priceValue));
    AddParameter("quantityStrign", product.price);
    AddParameter("currencyCode", product.currencyCode);
    AddParameter("packName", pack.id);
    if (!purchase.signature.empty())
        AddParameter("key", purchase.signature);
}

std::string CallInApp::PackId() const
{
    const std::string* id = TextUnder(callParameters, "inApp");
    return id ? *id : "";
}

void InAppSystem::Inject(Container& container)
{
    container.Fill(_analytics, _callFactory, _native, _restartManager, _staticModel);
}

void InAppSystem::Awake()
{
    // A purchase told before there is a receiver isn't lost: it waits in Unconfirmed until
    // DeliverTo goes through that list.
    _native->onEarlierPurchase.Call(this, &InAppSystem::BookEarlierPurchase);
}

void InAppSystem::Initialize()
{
    // If the server call was cut off, End never comes, and a remaining IN_PROCESS would block
    // every later purchase. While the store is still buying, OnPurchaseFinished will follow, so
    // the state stays.
    if (!_native->IsBuying())
        _lastPurchaseResult = SUCCESS;
}

void InAppSystem::DeliverTo(Ref<IPurchaseReceiver> receiver)
{
    _receiver = receiver;
    // Goes through a copy, because a booking that ends meanwhile makes Settle erase from the
    // original list.
    for (const PaidPurchase& purchase : std::vector(_native->Unconfirmed()))
        BookEarlierPurchase(purchase);
}

void InAppSystem::BookEarlierPurchase(const PaidPurchase& purchase)
{
    if (!_receiver || _receiver->TakeOver(purchase))
        return;
    // The first pack with this sku wins. Nobody waits for the outcome, so the callback is empty.
    for (const auto& [id, pack] : _staticModel->All<InAppStaticModel>())
        if (pack->sku == purchase.sku)
            return RequestInApp(*pack, purchase, lateDelivery, {});
    LogWarning("#InApp# " + purchase.sku + " is paid for, but no pack has this sku. It stays with the store.");
}

void InAppSystem::Purchase(const InAppStaticModel& inApp, const std::string& context, OnPurchase onEnd)
{
    Purchase(inApp, context, {this, [onEnd](const CallInApp& call) { onEnd(ResultOf(call)); }});
}

void InAppSystem::Purchase(const InAppStaticModel& inApp, const std::string& context, OnPurchaseEnds onEnd)
{
    if (_lastPurchaseResult == IN_PROCESS)
        return;
    // Stored before the next check, because EndUnsent answers through _onEnd.
    _onEnd = std::move(onEnd);
    _inApp = &inApp;
    _context = context;
    // NativeInAppSystem ignores a request while it is buying and wouldn't call back, so that case
    // has to end here.
    if (!_native->AreNativeInAppsLoaded() || _native->IsBuying())
        return EndUnsent(CallBase::RESULT_CALL_ERROR);

    _lastPurchaseResult = IN_PROCESS;
    // Stays off while the player is in the store. End turns it on again.
    _restartManager->SetInactivityCheckDisabled(true);
    if (const NativeInApp* product = _native->NativeInApps().Find(inApp.sku))
        _analytics->SendEvent(CheckoutInitiatedEvent{inApp.code, inApp.id, product->priceValue, product->currencyCode});
    _native->Purchase(inApp.sku, {this, [this](PURCHASE_RESULT result) { OnPurchaseFinished(result); }});
}

void InAppSystem::OnPurchaseFinished(PURCHASE_RESULT result)
{
    // A sale without a receiver falls through to the last branch. The caller hears of an error,
    // but the purchase stays in Unconfirmed for the next DeliverTo.
    if (result == SUCCESS && _receiver)
        RequestInApp(*_inApp, _native->LastPurchase(), _context, {this, [this](const CallInApp& call) { End(call); }});
    else if (result == CANCEL)
        EndUnsent(CallInApp::RESULT_CANCEL);
    else if (result == PURCHASING_UNAVAILABLE)
        EndUnsent(CallInApp::RESULT_UNAVAILABLE);
    else
        EndUnsent(CallBase::RESULT_CALL_ERROR);
}

void InAppSystem::RequestInApp(
    const InAppStaticModel& pack, PaidPurchase purchase, const std::string& context, OnPurchaseEnds onEnd)
{
    const auto call = _callFactory->Create<CallInApp>();
    call->SetPurchase(pack, purchase, _native->Product(pack.sku));
    // The handler holds its own copy of the purchase, since Settle removes the listed one. The
    // pack is held by reference and must outlive the call.
    _receiver->Book(purchase, call, this, [this, &pack, purchase, context, onEnd](CallInApp& ended) {
        // Settle is true only once for a transaction, so a repeated booking doesn't count the
        // revenue twice.
        if (_native->Settle(purchase, ended))
            SendEventsToAnalytics(pack, purchase, context);
        onEnd(ended);
    });
}

// The call is never sent. It only carries the result, so that callers get a CallInApp however the
// purchase ended.
void InAppSystem::EndUnsent(int callResult)
{
    const auto call = _callFactory->Create<CallInApp>();
    call->result = callResult;
    End(*call);
}

void InAppSystem::End(const CallInApp& call)
{
    _restartManager->SetInactivityCheckDisabled(false);
    _lastPurchaseResult = ResultOf(call);
    // _onEnd is emptied and the result set before the callback runs, so the callback may start the
    // next purchase.
    std::exchange(_onEnd, {})(call);
}

void InAppSystem::SendEventsToAnalytics(
    const InAppStaticModel& pack, const PaidPurchase& purchase, const std::string& context)
{
    _analytics->SendEvent(DesignEvent{.Name = pack.id, .Categories = {context, "InApp"}});
    _analytics->SendEvent(RevenueOf(pack, purchase, _native->Product(pack.sku), context));
    for (int index = 0; index < pack.GetResourcesCount(); ++index)
    {
        const std::string resource = pack.GetResourceType(index);
        const int amount = pack.GetResourceAmount(index);
        // Unused slots of a pack are left out: 100 "gems" are reported, but not an amount of 0 or
        // a resource named "-".
        if (amount > 0 && !resource.empty() && resource != "-")
            _analytics->SendEvent(ResourceEvent{ResourceEvent::EType::Addition, context, pack.id, amount, resource});
    }
}

BusinessEvent RevenueOf(
    const InAppStaticModel& pack, const PaidPurchase& purchase, const NativeInApp& product, const std::string& screen)
{
    return {pack.code, pack.id, product.priceValue, product.price, product.currencyCode, screen, purchase.receipt,
        purchase.signature};
}

void InstallPurchases(Container& container)
{
    container.Bind<NativeInAppSystem>();
    container.Bind<InAppSystem>();
    container.Bind<InGameSystem>();
}
} // namespace Quendel
