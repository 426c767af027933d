/*
 * Buys gems through a test store and the real game server, and compares the store's catalog with
 * the server's packs. The first test sends the listener's receipt and signature in a call and
 * measures what the player's balance gains. The second starts no server and works on the content
 * alone.
 */
#include "engine/outside/store/ProductCatalog.h"
#include "engine/outside/store/TestStoreListener.h"
#include "game-server/TestServer.h"

namespace Quendel
{
namespace
{
struct BringReceipt : CallBase
{
    BringReceipt() : CallBase("Buy/InApp") {}
    // The reply is read straight into the user model, so the balance after the call is the
    // server's.
    void Describe(Fields& fields) override { fields("player", *player); }

    UserModel* player = nullptr;
};

TEST(StoreReceipts, TheServerGrantsEachSaleOnce)
{
    TestEngine engine;
    TestServer server(engine);
    server.LogIn();
    UserModel& user = engine.services.Get<UserModel>();
    TestStoreListener customer(engine);
    customer.Connect();

    const auto buyGems = [&] {
        const int before = user.GetResourceAmount("gems");
        customer.Buy("campus.gems_small");
        const auto call = engine.services.Get<CallFactory>().Create<BringReceipt>();
        // Has to be set before the call is made, since Describe dereferences it.
        call->player = &user;
        call->AddParameter("inApp", "gems_small");
        call->AddParameter("receipt", customer.ReceiptPart("json"));
        call->AddParameter("key", customer.ReceiptPart("signature"));
        call->Call(&user);
        EXPECT_TRUE(engine.PlayUntil([&] { return call->result == CallBase::RESULT_OK; })) << call->errorCode;
        // A difference, so the test doesn't depend on what a new account starts with.
        return user.GetResourceAmount("gems") - before;
    };
    EXPECT_EQ(buyGems(), 50);
    EXPECT_EQ(buyGems(), 0) << "the unconfirmed sale was granted again";
    customer.store.ConfirmPurchase(customer.last.transactionId);
    EXPECT_EQ(buyGems(), 50);
}

TEST(StoreReceipts, TheStoreSellsEveryPackOfTheServerInEveryMarket)
{
    TestEngine engine;
    const ProductCatalog& catalog = engine.settings.Get<ProductCatalog>();
    std::map<std::string, JsonValue> packs;
    FromJson(engine.files.Read("static-data/inApps.json"), packs);
    // Together with the lookup of each sku below, equal sizes leave no product without a pack, as
    // long as no two packs share a sku.
    EXPECT_EQ(catalog.products.size(), packs.size());
    for (auto& [id, pack] : packs)
    {
        const ProductCatalog::Product* product = catalog.products.Find(*pack["sku"].If<std::string>());
        ASSERT_TRUE(product) << id;
        for (const ProductCatalog::Market& market : catalog.markets)
            EXPECT_TRUE(product->prices.Find(market.currencyCode)) << id << " in " << market.currencyCode;
    }
}
} // namespace
} // namespace Quendel
