#pragma once

#include "services/calls/ModelCall.h"
#include "services/purchases/NativeInAppSystem.h"

namespace Quendel
{
class CallFactory;
class Device;
struct BusinessEvent;

/// Brings the store's receipt to the server, which grants the pack, and for each receipt only once.
class CallInApp : public PlayerCall
{
public:
    /// Beside those of every call, for a purchase that ended in the store.
    static constexpr int RESULT_CANCEL = -1;
    static constexpr int RESULT_UNAVAILABLE = -2;

    explicit CallInApp(std::string command = "Buy/InApp") : PlayerCall(std::move(command)) {}

    void SetPurchase(const InAppStaticModel& pack, const PaidPurchase& purchase, const NativeInApp& product);
    void SetPrice(float price) { AddParameter("price", price); }
    std::string PackId() const;

    std::vector<GachaPrizesModel> prizes;

    void Describe(Fields& fields) override { PlayerCall::Describe(fields("prizes", prizes)); }

private:
    void Inject(Container& container) override;

    Device* _device = nullptr;
};

using OnPurchaseEnds = OwnedCallback<const CallInApp&>;

/// The running game, which gets what the player has paid for. It is also a Referable.
class IPurchaseReceiver
{
public:
    virtual ~IPurchaseReceiver() = default;
    /// Sends the call. If that succeeds, all that the pack gives is safe by the time of `onEnd`.
    virtual void Book(
        const PaidPurchase& purchase, std::shared_ptr<CallInApp> call, Referable* owner, CallHandler onEnd) = 0;
    /// True for a purchase of an earlier start that it books in a way of its own.
    virtual bool TakeOver(const PaidPurchase& /*purchase*/) { return false; }
};

/// Buys one pack at a time with real money: the store sells it, the server grants it, and only then is the sale
/// confirmed. So whatever comes between, the store tells of it again at the next start, and it is booked then.
class InAppSystem : public Service
{
public:
    /// Also after a restart, which ends a call without an answer. A purchase that is still in the store goes on.
    void Initialize();
    /// Books what was paid for and not delivered. Without a receiver, purchases wait for the next one.
    void DeliverTo(Ref<IPurchaseReceiver> receiver);

    /// Of the last or running purchase; none before the first.
    const InAppStaticModel* InApp() const { return _inApp; }
    PURCHASE_RESULT LastPurchaseResult() const { return _lastPurchaseResult; }

    /// `context` says where it was started. Does nothing, and doesn't call back, while another is in process.
    void Purchase(const InAppStaticModel& inApp, const std::string& context, OnPurchaseEnds onEnd);
    void Purchase(const InAppStaticModel& inApp, const std::string& context, OnPurchase onEnd);

private:
    void Inject(Container& container) override;
    void Awake() override;

    void OnPurchaseFinished(PURCHASE_RESULT result);
    void RequestInApp(
        const InAppStaticModel& pack, PaidPurchase purchase, const std::string& context, OnPurchaseEnds onEnd);
    void BookEarlierPurchase(const PaidPurchase& purchase);
    void EndUnsent(int callResult);
    void End(const CallInApp& call);
    void SendEventsToAnalytics(const InAppStaticModel& pack, const PaidPurchase& purchase, const std::string& context);

    CallFactory* _callFactory = nullptr;
    GameStaticModel* _staticModel = nullptr;
    IAnalyticsProvider* _analytics = nullptr;
    NativeInAppSystem* _native = nullptr;
    RestartManager* _restartManager = nullptr;
    Ref<IPurchaseReceiver> _receiver;

    PURCHASE_RESULT _lastPurchaseResult = PURCHASE_RESULT::SUCCESS;
    const InAppStaticModel* _inApp = nullptr;
    std::string _context;
    OnPurchaseEnds _onEnd;
};

/// What the analytics hear of a granted pack. `screen` is where it was bought.
BusinessEvent RevenueOf(
    const InAppStaticModel& pack, const PaidPurchase& purchase, const NativeInApp& product, const std::string& screen);

/// This system, the store's and InGameSystem. `<TaskInitNativeInApps/>` starts them after the login.
void InstallPurchases(Container& container);
} // namespace Quendel
