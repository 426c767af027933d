#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Event.h"
#include "engine/objects/OwnedCallback.h"
#include "engine/objects/Service.h"
#include "engine/outside/store/Store.h"
#include "engine/time/Routine.h"

namespace Quendel
{
class CallBase;
class Fields;
class Frames;
class IAnalyticsProvider;
class Localization;
class RestartManager;

enum class PURCHASE_RESULT
{
    ERROR,
    IN_PROCESS, // new purchases are ignored
    SUCCESS,
    CANCEL,
    PURCHASING_UNAVAILABLE,
};

using OnPurchase = OwnedCallback<PURCHASE_RESULT>;

struct InAppSettings
{
    int maxPurchaseTries = 1; // how often a failed attempt is repeated

    void Describe(Fields& fields);
};

/// A product as the store offers it to this player.
struct NativeInApp
{
    std::string sku;
    std::string title;
    std::string description;
    std::string price; // "2,99 €"
    std::string currencyCode;
    float priceValue = 0;
};

/// Something that the player has paid for. Its receipt and signature prove that: never log them.
struct PaidPurchase
{
    std::string sku;
    std::string transactionId;
    std::string receipt;
    std::string signature; // may be empty
};

/// The first half of a purchase with real money: the store sells one product at a time. InAppSystem has the second.
class NativeInAppSystem : public Service, public IStoreListener
{
public:
    /// The store has told of a purchase that nobody waits for: one from an earlier start.
    Event<const PaidPurchase&> onEarlierPurchase;
    /// A purchase has left Unconfirmed: delivered, or refused for good.
    Event<> onSettled;

    /// Connects to the store, which answers later. A purchase that is under way goes on.
    void Initialize();
    /// Forgets that the products are loaded.
    void RequestInAppsData();

    bool AreNativeInAppsLoaded() const { return _areNativeInAppsLoaded; }
    const OrderedMap<std::string, NativeInApp>& NativeInApps() const { return _nativeInApps; }

    /// An empty one if the store doesn't list it.
    NativeInApp Product(const std::string& sku) const;

    bool IsBuying() const { return _isBuying; }
    /// Does nothing, and doesn't call back, while it is buying.
    void Purchase(const std::string& sku, OnPurchase callback);
    PURCHASE_RESULT LastPurchaseResult() const { return _lastPurchaseResult; }
    /// The last that succeeded.
    const PaidPurchase& LastPurchase() const { return _lastPurchase; }

    /// What is paid for and not delivered. The store tells of each at every start, until it is confirmed.
    const std::vector<PaidPurchase>& Unconfirmed() const { return _unconfirmed; }
    /// When the call that books it has ended: confirms it, unless a later start may still get it granted. True if the
    /// server has granted it and it was not confirmed before.
    bool Settle(const PaidPurchase& purchase, const CallBase& booking);

private:
    void Inject(Container& container) override;

    void OnInitialized() override;
    void OnInitializeFailed(StoreFailure reason) override;
    void ProcessPurchase(const StorePurchase& purchase) override;
    void OnPurchaseFailed(const std::string& productId, StoreFailure reason) override;

    std::string PriceText(const StoreProduct& product) const;
    Routine Buy(OnPurchase callback);
    void ForcePurchase(int tries);
    void Report(const std::string& step, int tries = 0);

    Frames* _frames = nullptr;
    IAnalyticsProvider* _analytics = nullptr;
    IStore* _store = nullptr;
    Localization* _texts = nullptr;
    RestartManager* _restartManager = nullptr;
    const InAppSettings* _settings = nullptr;

    OrderedMap<std::string, NativeInApp> _nativeInApps; // by sku
    bool _areNativeInAppsLoaded = false;
    std::vector<PaidPurchase> _unconfirmed;

    PURCHASE_RESULT _lastPurchaseResult = PURCHASE_RESULT::ERROR;
    PaidPurchase _lastPurchase;
    std::string _sku; // that is being bought
    bool _isBuying = false; // a frame longer than IN_PROCESS
    bool _hasSold = false;
};
} // namespace Quendel
