#include "engine/outside/store/TestStoreListener.h"

#include "engine/platform/Localization.h"

#include <sys/stat.h>
#include <unistd.h>

namespace Quendel
{
namespace
{
const std::string gems = "campus.gems_small";
const std::string sold = "sold " + gems;

/// One run of the game.
struct Visit
{
    explicit Visit(const TestFolder& saved) : engine({.saved = saved.path}) {}

    TestEngine engine;
    TestStoreListener customer{engine};
};

class StoreTest : public testing::Test
{
protected:
    TestFolder saved;
    TestEngine engine{{.saved = saved.path}};
    TestStoreListener customer{engine};
    LocalStore& store = customer.store;
};

TEST_F(StoreTest, PricesAreThoseOfTheDevicesCountry)
{
    const struct
    {
        const char* locale;
        const char* text;
        const char* currency;
        double price;
    } cases[] = {{"en_US", "$0.99", "USD", 0.99}, {"de_AT", "0,99 €", "EUR", 0.99}, {"en_GB", "£0.99", "GBP", 0.99},
        {"ja_JP", "¥150", "JPY", 150}, {"pt_BR", "$0.99", "USD", 0.99}, {"C", "$0.99", "USD", 0.99}};
    for (const auto& [locale, text, currency, price] : cases)
    {
        SCOPED_TRACE(locale);
        engine.services.Get<Localization>().deviceLocale = locale;
        ASSERT_EQ(customer.Connect(), "ready");
        const StoreProduct* product = store.FindProduct(gems);
        ASSERT_TRUE(product);
        EXPECT_EQ(product->priceText, text);
        EXPECT_EQ(product->currencyCode, currency);
        EXPECT_EQ(product->price, price);
        EXPECT_EQ(product->title, "Handful of gems");
    }
    EXPECT_EQ(engine.log.text, "") << "every product has its texts";
}

TEST_F(StoreTest, APurchaseComesAgainUntilItIsConfirmed)
{
    customer.Connect();
    ASSERT_EQ(customer.Buy(gems), sold);
    const StorePurchase first = customer.last;
    EXPECT_NE(customer.ReceiptPart("signature"), "");
    EXPECT_EQ(customer.Buy(gems), sold);
    EXPECT_EQ(customer.last.receipt, first.receipt) << "it was paid twice";

    Visit second(saved);
    EXPECT_EQ(second.customer.Connect(), "ready, " + sold);
    EXPECT_EQ(second.customer.last.receipt, first.receipt);
    second.customer.Buy("campus.no_ads");
    second.customer.store.ConfirmPurchase(first.transactionId);
    second.customer.store.ConfirmPurchase(first.transactionId);

    Visit third(saved);
    EXPECT_EQ(third.customer.Connect(), "ready, sold campus.no_ads");
    EXPECT_EQ(third.customer.Buy(gems), sold);
    EXPECT_NE(third.customer.last.receipt, first.receipt) << "the same seed and time gave the same receipt";
}

TEST_F(StoreTest, AFailedPurchaseSaysWhyAndSellsNothing)
{
    store.isReachable = false;
    EXPECT_EQ(customer.Connect(), "closed PurchasingUnavailable");
    store.isReachable = true;
    EXPECT_EQ(customer.Buy(gems), "PurchasingUnavailable");

    customer.Connect();
    EXPECT_EQ(customer.Buy("campus.moon"), "ProductUnavailable");
    store.refusal = StoreFailure::PaymentDeclined;
    EXPECT_EQ(customer.Buy(gems), "PaymentDeclined");
    store.refusal = StoreFailure::UserCancelled;
    store.InitiatePurchase(gems);
    EXPECT_EQ(customer.Buy("campus.no_ads"), "ExistingPurchasePending, UserCancelled");
    EXPECT_EQ(customer.Connect(), "ready");
}

TEST_F(StoreTest, ANewListenerGetsThePurchaseOfOneThatIsGone)
{
    for (const double secondsWithout : {0., 2.})
    {
        auto gone = std::make_unique<TestStoreListener>(engine);
        gone->Connect();
        store.InitiatePurchase(gems);
        gone.reset();
        engine.frames.Play(secondsWithout);

        store.Initialize(&customer);
        EXPECT_EQ(customer.Connect(), "ready, " + sold) << secondsWithout;
        store.ConfirmPurchase(customer.last.transactionId);
    }
}

TEST_F(StoreTest, WhatCannotBeKeptIsNotSold)
{
    engine.log.expectsErrors = true;
    customer.Connect();
    const std::string file = engine.files.SavedPath(LocalStore::fileName);
    ASSERT_EQ(mkdir(file.c_str(), 0700), 0);
    EXPECT_EQ(customer.Buy(gems), "Unknown");
    EXPECT_EQ(customer.Connect(), "closed PurchasingUnavailable");

    rmdir(file.c_str());
    EXPECT_EQ(customer.Connect(), "ready");
}

TEST_F(StoreTest, DamagedPurchasesAreSetAside)
{
    const std::string cut = R"([{"productId": "campus.no_ads", "transa)";
    engine.files.WriteSaved(LocalStore::fileName, cut);
    EXPECT_EQ(customer.Connect(), "ready");
    EXPECT_EQ(customer.Buy(gems), sold);
    EXPECT_EQ(engine.files.ReadSaved(LocalStore::fileName + std::string(".damaged")), cut);
}

TEST_F(StoreTest, ABrokenCatalogueClosesTheStore)
{
    engine.log.expectsErrors = true;
    engine.files.Write("settings/ProductCatalog.json", R"({"markets": [{"decimals": -1}]})");
    EXPECT_EQ(customer.Connect(), "closed PurchasingUnavailable");
    EXPECT_TRUE(engine.log.Has("settings/ProductCatalog.json")) << engine.log.text;
}
} // namespace
} // namespace Quendel
