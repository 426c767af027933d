/*
 * Runs purchases against a booted game and checks what the player gets, which results come back
 * and what analytics hear. The fixture is also the receiver of paid purchases: a sale whose
 * receipt can be read reaches Book, whose call to the server ends the purchase, and Note collects
 * the result. Start boots the game and fills the pointers, so it precedes a purchase, while
 * changes to the kind of store, its reach, the locale or the data files come before it. Results
 * that need the store or the server arrive only as frames are played.
 */
#include "engine/outside/analytics/TestAnalytics.h"
#include "engine/outside/store/LocalStore.h"
#include "engine/platform/Localization.h"
#include "game-data/GameStaticModel.h"
#include "server-client/UserModel.h"
#include "services/TestBoot.h"
#include "services/purchases/InAppSystem.h"
#include "services/purchases/InGameSystem.h"

namespace Quendel
{
namespace
{
using enum PURCHASE_RESULT;
using testing::ElementsAre;

/// Sells at once, with the receipt that the test gives it.
struct OddStore : LocalStore
{
    // The listener goes to the base as well; the one kept here lets InitiatePurchase answer by
    // itself.
    void Initialize(Ref<IStoreListener> given) override { LocalStore::Initialize(listener = given); }
    void InitiatePurchase(const std::string& productId) override
    {
        // The answer comes within the call, before InitiatePurchase returns. Counting up gives
        // each sale its own number, "1" for the first, and shows a test how often the store was
        // asked.
        listener->ProcessPurchase({productId, std::to_string(++sales), receipt});
    }

    Ref<IStoreListener> listener;
    std::string receipt;
    int sales = 0;
};

struct PurchasesTest : testing::Test, Referable, IPurchaseReceiver
{
    // Returns nothing because ASSERT_TRUE can only stand in a void function. The pointers are null
    // until Fill has run.
    void Start()
    {
        game.Load("<RestartManager><TaskManager id=\"restartTasks\"/></RestartManager>");
        // A purchase switches checks of the RestartManager off while it is open, so the game needs
        // one among its services.
        game.services.BindInstance(*game.scenes.Root().FindBelow<RestartManager>());
        ASSERT_TRUE(game.Boot());
        game.services.Fill(native, inApps, inGames, rows);
        native->Initialize();
        inApps->DeliverTo(this);
        game.frames.Play(0.1);
        // What was reported up to here is dropped, so that a test counts only the events of its
        // own purchases.
        analytics.events.clear();
    }

    void Book(const PaidPurchase&, std::shared_ptr<CallInApp> call, Referable* owner, CallHandler onEnd) override
    {
        booked.push_back(call->callParameters);
        // One handler serves both outcomes, so the purchase goes on whether the server accepts or
        // refuses.
        call->Call(owner, onEnd, onEnd);
    }

    OnPurchase Note()
    {
        return {this, [this](PURCHASE_RESULT result) { results.push_back(result); }};
    }
    void Buy(const std::string& pack = "starter_pack")
    {
        inApps->Purchase(rows->Require<InAppStaticModel>(pack), "Shop", Note());
    }
    /// The ids of the design events of this category, with a space after each.
    std::string Reported(const std::string& category) const
    {
        std::string ids;
        for (const DesignEvent& event : analytics.All<DesignEvent>())
            if (std::ranges::count(event.Categories, category) > 0)
                ids += event.Id() + " ";
        return ids;
    }
    std::string Resources() const
    {
        std::string lines;
        for (const ResourceEvent& event : analytics.All<ResourceEvent>())
            lines +=
                FormatText("{0} {1} {2} {3} {4};", event.OperationType == ResourceEvent::EType::Addition ? "+" : "-",
                    event.ItemType, event.ItemId, event.ResourceAmount, event.ResourceType);
        return lines;
    }
    int Gems() { return game.services.Get<UserModel>().GetResourceAmount("gems"); }

    TestBoot game;
    // Has to stand after the game, because members are built in the order of their declaration and
    // this one takes the game's services.
    TestAnalytics analytics{game.services};
    NativeInAppSystem* native = nullptr;
    InAppSystem* inApps = nullptr;
    InGameSystem* inGames = nullptr;
    GameStaticModel* rows = nullptr;
    std::vector<PURCHASE_RESULT> results;
    std::vector<JsonValue> booked;
};

TEST_F(PurchasesTest, OnePurchaseAtATimeIsSoldGrantedAndReported)
{
    Start();
    const RestartManager& restarts = game.services.Get<RestartManager>();
    Buy();
    // Comes while the first purchase is still open. It is dropped without a result, which is why a
    // single SUCCESS is expected below.
    Buy("gems_small");
    EXPECT_TRUE(restarts.isMinimizedCheckDisabled && restarts.IsInactivityCheckDisabled());
    game.frames.Play(1);
    EXPECT_THAT(results, ElementsAre(SUCCESS));
    EXPECT_FALSE(restarts.isMinimizedCheckDisabled || restarts.IsInactivityCheckDisabled());
    // The pack adds 60 gems to the 15 that the player starts with.
    EXPECT_EQ(Gems(), 75);

    std::vector<std::string> keys;
    for (const auto& [key, value] : *booked.at(0).If<JsonValue::Members>())
        keys.push_back(key);
    EXPECT_EQ(Join(keys, " "), "session inApp receipt idfa quantity quantityStrign currencyCode packName key");
    EXPECT_THAT(
        booked[0].Dump(), testing::HasSubstr(R"("quantity":"2.99","quantityStrign":"$2.99","currencyCode":"USD")"));

    EXPECT_EQ(Reported("Client"),
        "InApps:Client:Start:campus.starter_pack InApps:Client:Try:campus.starter_pack "
        "InApps:Client:Success:campus.starter_pack ");
    EXPECT_EQ(Reported("InApp"), "Shop:InApp:starter_pack ");
    EXPECT_EQ(analytics.All<CheckoutInitiatedEvent>().size(), 1);
    EXPECT_EQ(analytics.All<BusinessEvent>().at(0).PriceInMinorUnits(), 299);
    EXPECT_EQ(Resources(), "+ Shop starter_pack 60 gems;+ Shop starter_pack 1 builder;");
    EXPECT_FALSE(game.log.Has(native->LastPurchase().transactionId));
    EXPECT_FALSE(game.log.Has(native->LastPurchase().signature));
}

TEST_F(PurchasesTest, AnErrorOfTheStoreIsTriedAgainAndACancelIsNot)
{
    Start();
    const struct
    {
        StoreFailure refusal;
        // Counts the tries after the first: with 1 the store is asked twice, with 0 once. A
        // cancelled or declined payment ends after one try, even with 1.
        int maxPurchaseTries;
        PURCHASE_RESULT result;
        const char* steps;
    } cases[] = {
        {StoreFailure::Unknown, 1, ERROR, "Start Try Try Failed "},
        {StoreFailure::Unknown, 0, ERROR, "Start Try Failed "},
        {StoreFailure::UserCancelled, 1, CANCEL, "Start Try Canceled "},
        {StoreFailure::PaymentDeclined, 1, CANCEL, "Start Try Canceled "},
    };
    for (const auto& [refusal, tries, result, steps] : cases)
    {
        game.services.Get<LocalStore>().refusal = refusal;
        game.settings.Get<InAppSettings>().maxPurchaseTries = tries;
        // All cases share one game, so what the case before left has to go.
        results.clear();
        analytics.events.clear();
        Buy();
        game.frames.Play(2);
        EXPECT_THAT(results, ElementsAre(result));
        // Cutting both ends off an id leaves its step: "InApps:Client:Try:campus.starter_pack "
        // becomes "Try ".
        EXPECT_EQ(Replace(Replace(Reported("Client"), "InApps:Client:", ""), ":campus.starter_pack", ""), steps);
    }
    EXPECT_TRUE(booked.empty());
}

TEST_F(PurchasesTest, WithoutAStoreAPurchaseFailsAtOnce)
{
    // Set before Start, which initializes the native shop.
    game.services.Get<LocalStore>().isReachable = false;
    Start();
    Buy();
    // No frame is played after Buy, so the result has to be there when Purchase returns.
    EXPECT_THAT(results, ElementsAre(ERROR));
    EXPECT_TRUE(booked.empty());
}

TEST_F(PurchasesTest, AReceiptIsReadAsFarAsItGoesAndWhatIsSoldIsNotBoughtAgain)
{
    // The store is replaced before Start, or the game would boot with the usual one.
    game.services.Rebind<OddStore, IStore>();
    Start();
    game.log.expectsErrors = true;
    OddStore& store = game.services.Get<OddStore>();
    // Beside each receipt stand the "receipt" and "key" that the server is sent. A Payload that is
    // JSON gives its json and signature, another Payload is sent as it is, and without a Payload
    // nothing is booked.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Payload": "{\"json\": \"a\", \"signature\": \"s\"}"})", "a s"},
        {R"({"Payload": "{\"json\": \"b\"}"})", "b -"},
        {R"({"Payload": "plain"})", "plain -"},
        {R"({"payload": "c"})", ""},
        {"[", ""},
    };
    for (const auto& [receipt, sent] : cases)
    {
        store.receipt = receipt;
        booked.clear();
        Buy();
        game.frames.Play(0.2);
        const auto text = [&](const char* key) {
            // A dash stands for a member that the call lacks, as "key" does without a signature.
            return booked[0].Find(key) ? *booked[0][key].If<std::string>() : "-";
        };
        EXPECT_EQ(booked.empty() ? "" : text("receipt") + " " + text("key"), sent);
    }
    EXPECT_THAT(results, ElementsAre(SUCCESS, SUCCESS, SUCCESS, ERROR, ERROR));
    // One sale for each of the five cases: a receipt that can't be read ends in ERROR, but the
    // store isn't asked again.
    EXPECT_EQ(store.sales, 5);
}

TEST_F(PurchasesTest, AJapaneseDeviceShowsYenWhateverTheStoreWrites)
{
    game.services.Get<Localization>().deviceLocale = "ja_JP";
    Start();
    EXPECT_EQ(native->Product("campus.master_pack").price, "¥2,250");
}

TEST_F(PurchasesTest, TheServerDecidesATradeOfResources)
{
    game.files.Write("static-data/inGames.json", R"({"tokens": {"id": "tokens", "resource": "gems", "amount": 10,
        "result_resource": "teachertoken", "amount_result": 3}})");
    Start();
    game.log.expectsErrors = true;
    // The first round takes 10 of the 15 gems. The 5 that are left can't pay for the second, which
    // ends in ERROR and changes nothing. In each round the purchase from "Ignored" comes while the
    // other is open, and gets no result.
    for (int round = 0; round < 2; ++round)
    {
        inGames->Purchase(rows->Require<InGameStaticModel>("tokens"), "Here", Note());
        inGames->Purchase(rows->Require<InGameStaticModel>("tokens"), "Ignored", Note());
        game.frames.Play(0.2);
    }
    EXPECT_THAT(results, ElementsAre(SUCCESS, ERROR));
    EXPECT_EQ(Gems(), 5);
    EXPECT_EQ(Reported("InGame"), "Here:InGame:tokens ");
    EXPECT_EQ(Resources(), "- Here tokens 10 gems;+ Here tokens 3 teachertoken;");
}
} // namespace
} // namespace Quendel
