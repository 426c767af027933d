#include "engine/outside/store/LocalStore.h"

#include "engine/data/Crypto.h"
#include "engine/objects/Container.h"
#include "engine/outside/store/ProductCatalog.h"
#include "engine/platform/Localization.h"
#include "engine/platform/SavedRecord.h"
#include "engine/platform/Settings.h"
#include "engine/time/Clock.h"
#include "engine/time/Frames.h"

#include <algorithm>

namespace Quendel
{
void LocalStore::Sale::Describe(Fields& fields)
{
    fields("productId", productId)("transactionId", transactionId)("purchaseTime", purchaseTime);
}

/// With no key to sign with, the signature is a mere digest.
StorePurchase LocalStore::Sale::WithReceipt() const
{
    const std::string data = ToJson(*this);
    const JsonValue payload = JsonValue::Members{{"json", data}, {"signature", Crypto::ToBase64(Crypto::Sha256(data))}};
    JsonValue receipt;
    receipt["Payload"] = payload.Dump();
    return {productId, transactionId, receipt.Dump()};
}

void LocalStore::Inject(Container& container)
{
    container.Fill(_clock, _files, _frames, _texts, _settings);
}

void LocalStore::Initialize(Ref<IStoreListener> listener)
{
    _listener = listener;
    _connecting.Stop();
    _connecting = _frames->Start(this, Connect());
}

Routine LocalStore::Connect()
{
    co_await NextFrame();
    const bool isReady = isReachable && Load();
    if (!_listener)
        co_return;
    if (!isReady)
    {
        _listener->OnInitializeFailed(StoreFailure::PurchasingUnavailable);
        co_return;
    }
    const std::vector<Sale> unconfirmed = _unconfirmed; // the listener may confirm them as they come
    _listener->OnInitialized();
    for (const Sale& sale : unconfirmed)
        if (_listener)
            _listener->ProcessPurchase(sale.WithReceipt());
}

bool LocalStore::Load()
{
    try
    {
        _unconfirmed = ReadSavedRecord<std::vector<Sale>>(*_files, fileName);
        _products = _settings->Get<ProductCatalog>().Offer(*_texts);
        return !_products.empty();
    }
    catch (const std::exception&)
    {
        LogException("opening the store");
        return false;
    }
}

const StoreProduct* LocalStore::FindProduct(std::string_view id) const
{
    const auto found = std::ranges::find(_products, id, &StoreProduct::id);
    return found == _products.end() ? nullptr : &*found;
}

void LocalStore::InitiatePurchase(const std::string& productId)
{
    if (!isReachable || _products.empty())
        _frames->Start(this, Refuse(productId, StoreFailure::PurchasingUnavailable));
    else if (!FindProduct(productId))
        _frames->Start(this, Refuse(productId, StoreFailure::ProductUnavailable));
    else if (_isSelling)
        _frames->Start(this, Refuse(productId, StoreFailure::ExistingPurchasePending));
    else
        _frames->Start(this, Sell(productId));
}

Routine LocalStore::Refuse(std::string productId, StoreFailure reason)
{
    co_await NextFrame();
    if (_listener)
        _listener->OnPurchaseFailed(productId, reason);
}

Routine LocalStore::Sell(std::string productId)
{
    _isSelling = true;
    bool buys = true;
    if (question && !FindUnconfirmed(productId))
        co_await question->Ask(*FindProduct(productId), &buys);
    if (!buys)
    {
        _isSelling = false;
        co_return co_await Refuse(productId, StoreFailure::UserCancelled);
    }
    co_await Seconds(purchaseSeconds);
    _isSelling = false;

    const std::optional<Sale> sale = refusal ? std::nullopt : Charge(productId);
    if (!_listener)
        co_return;
    if (sale)
        _listener->ProcessPurchase(sale->WithReceipt());
    else
        _listener->OnPurchaseFailed(productId, refusal.value_or(StoreFailure::Unknown));
}

const LocalStore::Sale* LocalStore::FindUnconfirmed(const std::string& productId) const
{
    const auto found = std::ranges::find(_unconfirmed, productId, &Sale::productId);
    return found == _unconfirmed.end() ? nullptr : &*found;
}

/// The sale is on the disk before anybody hears of it. Its id is not from Random: the game server takes a receipt
/// only once, and two games may have the same seed.
std::optional<LocalStore::Sale> LocalStore::Charge(const std::string& productId)
{
    if (const Sale* paid = FindUnconfirmed(productId))
        return *paid;
    const Sale sale{productId, Crypto::ToHex(Crypto::RandomBytes(16)), static_cast<int64_t>(_clock->UnixTime())};
    std::vector<Sale> unconfirmed = _unconfirmed;
    unconfirmed.push_back(sale);
    return Keep(std::move(unconfirmed)) ? std::optional(sale) : std::nullopt;
}

void LocalStore::ConfirmPurchase(const std::string& transactionId)
{
    std::vector<Sale> unconfirmed = _unconfirmed;
    if (std::erase_if(unconfirmed, [&](const Sale& sale) { return sale.transactionId == transactionId; }) > 0)
        Keep(std::move(unconfirmed));
}

bool LocalStore::Keep(std::vector<Sale> unconfirmed)
{
    try
    {
        WriteSavedRecord(*_files, fileName, unconfirmed);
        _unconfirmed = std::move(unconfirmed);
        return true;
    }
    catch (const std::exception&)
    {
        LogException("keeping the store's purchases");
        return false;
    }
}
} // namespace Quendel
