/*
 * Buys from the store and keeps a list of what is paid for but not yet confirmed. Purchase starts
 * the routine Buy, which asks through ForcePurchase and then waits, frame by frame, until the
 * store calls ProcessPurchase or OnPurchaseFailed. Those two answer by changing
 * _lastPurchaseResult, which the routine watches. A readable receipt enters _unconfirmed and
 * leaves it through Settle, or through Initialize, after which the store reports it anew.
 */
#include "services/purchases/NativeInAppSystem.h"

#include "core-runtime/formats/Culture.h"
#include "core-runtime/kernel/RestartManager.h"
#include "engine/data/JsonText.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Localization.h"
#include "engine/platform/Settings.h"
#include "engine/time/Frames.h"
#include "server-client/CallBase.h"
#include "server-client/ErrorCodes.h"

#include <algorithm>
#include <optional>

namespace Quendel
{
using enum PURCHASE_RESULT;

namespace
{
/// The text under a key of a JSON object; none if either is something else.
std::optional<std::string> TextIn(const std::string& json, std::string_view key)
{
    // Text that isn't JSON counts as having no such key, which lets ReadReceipt fall back to the
    // plain payload.
    try
    {
        const JsonValue object = JsonValue::Parse(json);
        if (const std::string* text = TextUnder(object, key))
            return *text;
    }
    catch (const JsonError&)
    {}
    return std::nullopt;
}

// The payload is a text that may itself be JSON. With {"json":"A","signature":"B"} the receipt is
// A and the signature B. With plain xyz the receipt is xyz and the signature is empty. Without a
// payload there is no purchase to book.
std::optional<PaidPurchase> ReadReceipt(const StorePurchase& purchase)
{
    const auto payload = TextIn(purchase.receipt, "Payload");
    if (!payload)
        return std::nullopt;
    return PaidPurchase{purchase.productId, purchase.transactionId, TextIn(*payload, "json").value_or(*payload),
        TextIn(*payload, "signature").value_or("")};
}
} // namespace

void InAppSettings::Describe(Fields& fields)
{
    fields("maxPurchaseTries", maxPurchaseTries);
}

void NativeInAppSystem::Inject(Container& container)
{
    container.Fill(_analytics, _frames, _restartManager, _store, _texts);
    _settings = &container.Get<Settings>().Get<InAppSettings>();
}

void NativeInAppSystem::Initialize()
{
    LogInfo("#InApp# Initialize");
    // Buy waits as long as the state is IN_PROCESS. Resetting it during a purchase would end that
    // wait as a failure and could start a second attempt.
    if (!_isBuying)
        _lastPurchaseResult = ERROR;
    _unconfirmed.clear(); // the store tells of them again
    _store->Initialize(this);
}

void NativeInAppSystem::RequestInAppsData()
{
    LogInfo("#InApp# RequestInAppsData");
    _areNativeInAppsLoaded = false;
}

void NativeInAppSystem::OnInitialized()
{
    LogInfo("Setting native in apps with products = " + std::to_string(_store->Products().size()));
    for (const StoreProduct& product : _store->Products())
    {
        // A product that is already known keeps its first title and price when the store answers
        // again.
        if (_nativeInApps.contains(product.id))
            continue;
        _nativeInApps[product.id] = {product.id, product.title, product.description, PriceText(product),
            product.currencyCode, static_cast<float>(product.price)};
        LogInfo("Product with sku " + product.id + " id " + product.id + " title " + product.title + " desc " +
            product.description + " price " + product.priceText);
    }
    _areNativeInAppsLoaded = true;
}

std::string NativeInAppSystem::PriceText(const StoreProduct& product) const
{
    return _texts->DeviceLanguage() == "Japanese" ? "¥" + Culture().Format(product.price, "N0") : product.priceText;
}

NativeInApp NativeInAppSystem::Product(const std::string& sku) const
{
    const NativeInApp* product = _nativeInApps.Find(sku);
    return product ? *product : NativeInApp();
}

void NativeInAppSystem::OnInitializeFailed(StoreFailure reason)
{
    _analytics->SendEvent(ErrorEvent{"INAPP_SYSTEM_INIT_FAILED", ErrorEvent::ESeverity::Critical,
        "The native in-app system failed to initialize: " + std::string(NameOf(reason))});
}

void NativeInAppSystem::Purchase(const std::string& sku, OnPurchase callback)
{
    // Tests and sets the flag in one step. If it was already true, nothing has changed.
    if (std::exchange(_isBuying, true))
        return;
    _sku = sku;
    _hasSold = false;
    Report("Start");
    _frames->Start(this, Buy(std::move(callback)));
}

/// What the store has sold is never asked for again, even if its receipt can't be read.
Routine NativeInAppSystem::Buy(OnPurchase callback)
{
    int tries = 0;
    do
    {
        ForcePurchase(++tries);
        // Skipped when ForcePurchase found no product, as the state is then ERROR at once.
        while (_lastPurchaseResult == IN_PROCESS)
            co_await NextFrame();
    } while (_lastPurchaseResult == ERROR && !_hasSold && tries <= _settings->maxPurchaseTries);

    const std::string outcome = _lastPurchaseResult == SUCCESS ? "Success"
        : _lastPurchaseResult == CANCEL                        ? "Canceled"
                                                               : "Failed";
    Report(outcome);
    LogInfo("Purchase finished: " + _sku + ", " + outcome);
    // Cleared before the callback, so that the callback can start the next purchase.
    _isBuying = false;
    callback(_lastPurchaseResult);

    co_await NextFrame();
    // If the callback has started another purchase, _isBuying is true again and the check stays
    // disabled for it.
    _restartManager->isMinimizedCheckDisabled = _isBuying;
}

void NativeInAppSystem::ForcePurchase(int tries)
{
    LogInfo("ForcePurchase productId: " + _sku);
    _restartManager->isMinimizedCheckDisabled = true; // a store may take the player out of the game
    Report("Try", tries);
    // Set before the store is asked, because an answer given during InitiatePurchase would
    // otherwise be overwritten.
    _lastPurchaseResult = _store->FindProduct(_sku) ? IN_PROCESS : ERROR;
    if (_lastPurchaseResult == IN_PROCESS)
        _store->InitiatePurchase(_sku);
    else
        LogError("Failed to purchase product with ID " + _sku + ". No product with that ID.");
}

void NativeInAppSystem::ProcessPurchase(const StorePurchase& purchase)
{
    const std::optional<PaidPurchase> paid = ReadReceipt(purchase);
    if (!paid)
        LogError("purchase error, the receipt of " + purchase.productId + " has no Payload");
    else if (std::ranges::count(_unconfirmed, paid->transactionId, &PaidPurchase::transactionId) == 0)
        _unconfirmed.push_back(*paid);

    // Only the awaited product answers the running purchase. If "a" is being bought and "b" is
    // reported, "b" goes to onEarlierPurchase and Buy keeps waiting.
    if (_lastPurchaseResult == IN_PROCESS && purchase.productId == _sku)
    {
        _hasSold = true;
        // With an unreadable receipt the previous purchase is kept. _hasSold then stops Buy from
        // asking for the product again.
        _lastPurchase = paid.value_or(_lastPurchase);
        _lastPurchaseResult = paid ? SUCCESS : ERROR;
    }
    else if (paid)
        onEarlierPurchase(*paid);
}

void NativeInAppSystem::OnPurchaseFailed(const std::string& productId, StoreFailure reason)
{
    using enum ErrorEvent::ESeverity;
    // A declined payment is treated like a cancellation, so Buy doesn't try again.
    const bool isCancelled = reason == StoreFailure::UserCancelled || reason == StoreFailure::PaymentDeclined;
    _lastPurchaseResult = isCancelled ? CANCEL : ERROR;
    if (isCancelled)
        _analytics->SendEvent(ErrorEvent{"PURCHASE_CANCELED", Debug, productId + " purchase canceled by the user."});
    else
        _analytics->SendEvent(ErrorEvent{
            "Purchase failed", Error, productId + " purchase failed with error " + std::string(NameOf(reason))});
}

bool NativeInAppSystem::Settle(const PaidPurchase& purchase, const CallBase& booking)
{
    const bool isGranted = booking.result == CallBase::RESULT_OK;
    const bool isAnotherAccounts = booking.errorCode == ErrorCodes::InAppInvalidReceipt;
    // With any other failure, such as a lost connection, the purchase stays unconfirmed and can be
    // booked later. An invalid receipt is confirmed too, as it would be refused each time, but it
    // doesn't count as granted.
    if (!isGranted && !isAnotherAccounts)
        return false;
    // A copy, because the purchase passed in may be an element of _unconfirmed, which is erased
    // below.
    const std::string id = purchase.transactionId;
    _store->ConfirmPurchase(id);
    const auto isThis = [&](const PaidPurchase& other) { return other.transactionId == id; };
    const bool wasUnconfirmed = std::erase_if(_unconfirmed, isThis) > 0;
    onSettled();
    // A second booking of the same transaction finds nothing to erase and returns false, even if
    // the server answers OK.
    return isGranted && wasUnconfirmed;
}

void NativeInAppSystem::Report(const std::string& step, int tries)
{
    DesignEvent event{.Name = _sku, .Categories = {"InApps", "Client", step}};
    event.Parameters["sku"] = _sku;
    // Attempts count from 1, so the 0 of "Start" and of the outcomes means that no number is sent.
    if (tries > 0)
        event.Parameters["tries"] = std::to_string(tries);
    _analytics->SendEvent(event);
}
} // namespace Quendel
