#pragma once

#include "engine/objects/Ref.h"

#include <string>
#include <string_view>
#include <vector>

namespace Quendel
{
/// Something that is sold for real money, in the player's language and currency.
struct StoreProduct
{
    std::string id; // the sku of a pack
    std::string title;
    std::string description;
    std::string priceText; // "2,99 €"
    std::string currencyCode; // ISO 4217
    double price = 0;
};

struct StorePurchase
{
    std::string productId;
    std::string transactionId;
    /// JSON whose "Payload" is a JSON text with "json", which the game server takes as the receipt, and "signature".
    /// It proves the purchase: never log it.
    std::string receipt;
};

enum class StoreFailure
{
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    UserCancelled,
    PaymentDeclined,
    Unknown,
};

inline std::vector<std::string_view> Names(StoreFailure)
{
    return {"PurchasingUnavailable", "ExistingPurchasePending", "ProductUnavailable", "UserCancelled",
        "PaymentDeclined", "Unknown"};
}

/// The store answers in a later frame, never inside the call that asked. Its listener is also a Referable.
class IStoreListener
{
public:
    virtual ~IStoreListener() = default;

    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(StoreFailure reason) = 0;
    /// The player has paid. Confirm the purchase once they have what they paid for.
    virtual void ProcessPurchase(const StorePurchase& purchase) = 0;
    virtual void OnPurchaseFailed(const std::string& productId, StoreFailure reason) = 0;
};

/// Sells packs for real money. The engine binds LocalStore under it.
///
/// Until a purchase is confirmed, the listener gets it again, with the same receipt: after each OnInitialized, also in
/// a later run of the game, and in place of a new sale when its product is bought once more.
class IStore
{
public:
    virtual ~IStore() = default;

    /// May be called again: a purchase that is under way goes on, and the new listener gets its answer.
    virtual void Initialize(Ref<IStoreListener> listener) = 0;

    /// In the catalogue's order. Empty until OnInitialized.
    virtual const std::vector<StoreProduct>& Products() const = 0;
    /// None if the store doesn't sell it.
    virtual const StoreProduct* FindProduct(std::string_view id) const = 0;

    /// Each call is answered once, by ProcessPurchase or OnPurchaseFailed.
    virtual void InitiatePurchase(const std::string& productId) = 0;
    /// Harmless twice.
    virtual void ConfirmPurchase(const std::string& transactionId) = 0;
};
} // namespace Quendel
