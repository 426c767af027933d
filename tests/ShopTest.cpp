// The player buys in the shop, and gets what was paid for, whatever comes between.

#include "TestGame.h"

#include "campus/managers/ManagerView.h"
#include "campus/shop/PurchasesService.h"
#include "campus/shop/Shop.h"
#include "campus/workers/WorkersSystem.h"
#include "core-runtime/kernel/RestartManager.h"
#include "engine/outside/store/LocalStore.h"
#include "game-server/GameServer.h"
#include "screens/shop/ShopMenu.h"
#include "server-client/CoreServerSettings.h"
#include "services/TestIntercept.h"

namespace Quendel
{
namespace
{
// Buys offers by tapping through the shop and the store's question, then compares what the header
// and the lawn show with what was paid for. Customer is one start of the game on a profile folder,
// and another Customer on that folder is the next start. As a Customer ends without saving,
// whatever the next one owns must have been kept by the purchase itself. Several tests cut the
// purchase short, by a refusal, a silent server, a kill or a restart, and expect it to arrive once
// or to cost nothing.
constexpr const char* nothingPaid = "Nothing was bought, and nothing was paid";
constexpr const char* arrivesLater = "will arrive at the next start";

/// One start of a new campus. Its end is a kill: nothing is saved then.
struct Customer : TestGame
{
    explicit Customer(const TestFolder& profile, const std::string& server = "") : TestGame(profile, {.server = server})
    {
        clock.frame = 0.1;
        Start();
        Wait(0.5);
    }

    /// Up to the store's question.
    void Choose(const std::string& offer)
    {
        // The shop may still be open from the purchase before, and then its button is not tapped
        // again.
        if (!player.Find("ShopMenu"))
            Tap("ShopButton");
        // An offer further down has to be scrolled into the view before its button can be tapped.
        Get<ShopMenuController>().View().ScrollToTarget(player.Get(offer).Get<RectTransform>(), true);
        Tap(offer + "/BuyButton");
        Wait(0.5);
    }
    // Needs the store's question to come up. Where the store cannot be reached there is no
    // StoreBuyButton to tap, and a test uses Choose alone.
    void Buy(const std::string& offer)
    {
        Choose(offer);
        Tap("StoreBuyButton");
        Wait(1);
    }

    /// What the header shows and who stands on the lawn: "15 gems, 1/1 builders, PROFITS_ACCOUNTANT"
    std::string Owns()
    {
        std::string owned =
            player.TextOf("GemsPlusButton") + " gems, " + player.TextOf("BuildersPlusButton") + " builders";
        // The managers come in the order of the scene, not of their purchase: COFFER_CAPACITY_20
        // is listed before COFFER_CAPACITY_50 even when the latter was bought first.
        for (const ManagerView* manager : scenes.Root().FindAll<ManagerView>())
            owned += ", " + manager->Id();
        return owned;
    }
    // Compares heights only: corner 0 gives the lower edge of the scrolled area and corner 2 the
    // upper one. An offer counts as in view when its one point from PlaceOf lies strictly between
    // them.
    bool IsInView(const std::string& name)
    {
        const auto corners = player.Get("ScrollRect").Get<RectTransform>().WorldCorners();
        return corners[0].y < player.PlaceOf(name).y && player.PlaceOf(name).y < corners[2].y;
    }
    // Both ends must be settled: the store holds no sale that waits for its confirmation, and the
    // save holds no call that is still to be made.
    bool OwesNothing()
    {
        return Get<NativeInAppSystem>().Unconfirmed().empty() && Saved()["notedCalls"].Dump() == "[]";
    }
};

// The card is the offer's whole text before it is bought. What is owned afterwards includes the
// steps before, so the steps cannot be reordered without new expectations.
struct Step
{
    const char* offer;
    const char* card;
    const char* ownedAfter;
};

// Buys every step in one game, which is then killed, and checks in a second game that the last
// state is still there. The list must not be empty, since its last step is read at the end.
void BuyInTurn(const std::vector<Step>& steps)
{
    TestFolder profile;
    {
        Customer game(profile);
        game.Tap("ShopButton");
        for (const auto& [offer, card, ownedAfter] : steps)
        {
            SCOPED_TRACE(offer);
            // The card is read before the purchase, because it can change or go once its content
            // is owned.
            EXPECT_EQ(game.player.TextOf(offer), card);
            game.Buy(offer);
            game.Look(std::string("bought-") + offer);
            EXPECT_EQ(game.Owns(), ownedAfter);
            EXPECT_EQ(game.OpenMenus(), "ShopMenu");
        }
        EXPECT_TRUE(game.OwesNothing());
        EXPECT_FALSE(game.log.Has("transactionId")); // every receipt has it
    }
    Customer game(profile);
    EXPECT_EQ(game.Owns(), steps.back().ownedAfter);
    game.LookAt("T_RECTORATE");
    game.Look("managers");
}

TEST(ShopTest, EachPackGivesWhatItsCardSays)
{
    // The gems add up from the 15 of a new campus: 15 + 60 = 75, + 80 = 155, + 120 = 275, + 250 =
    // 525. The master pack adds three managers to the two that the packs before it brought.
    BuyInTurn({
        {"StarterPack", "Starter pack 60 Builders +1 $2.99", "75 gems, 2/2 builders"},
        {"AdvancedPack", "Advanced pack 80 Income +25% The manager replaces “More income”. $4.99",
            "155 gems, 2/2 builders, PROFITS_ACCOUNTANT"},
        {"AcademicPack", "Academic pack 120 Vault +50% $7.99",
            "275 gems, 2/2 builders, PROFITS_ACCOUNTANT, COFFER_CAPACITY_50"},
        {"MasterPack", "Master pack 250 Income +50% Vault +20% Vault +130% The manager replaces “More income”. $14.99",
            "525 gems, 2/2 builders, PROFITS_ACCOUNTANT, PROFITS_FINANCIER, COFFER_CAPACITY_20, COFFER_CAPACITY_50, "
            "COFFER_CAPACITY_130"},
    });
}

TEST(ShopTest, SoDoGemsAndManagers)
{
    // The gems go from 15 to 65, 365 and 1,065. The managers are paid for with money, so the gems
    // then stay as they are.
    BuyInTurn({
        {"HandfulOfGems", "50 Handful of gems $0.99", "65 gems, 1/1 builders"},
        {"BagOfGems", "300 Bag of gems $4.99", "365 gems, 1/1 builders"},
        {"ChestOfGems", "700 Chest of gems $9.99", "1,065 gems, 1/1 builders"},
        {"Accountant", "Accountant Finds more in every hour, in place of “More income”. Income +25% $2.99",
            "1,065 gems, 1/1 builders, PROFITS_ACCOUNTANT"},
        {"Financier", "Financier Makes money work overtime, in place of “More income”. Income +50% $4.99",
            "1,065 gems, 1/1 builders, PROFITS_ACCOUNTANT, PROFITS_FINANCIER"},
        {"Cashier", "Cashier Stacks the coins neatly. More fit in. Vault +20% $1.99",
            "1,065 gems, 1/1 builders, PROFITS_ACCOUNTANT, PROFITS_FINANCIER, COFFER_CAPACITY_20"},
        {"Banker", "Banker Brings a bigger safe along. Vault +50% $3.99",
            "1,065 gems, 1/1 builders, PROFITS_ACCOUNTANT, PROFITS_FINANCIER, COFFER_CAPACITY_20, COFFER_CAPACITY_50"},
        {"VaultKeeper", "Vault keeper Digs a second cellar for the vault. Vault +130% $6.99",
            "1,065 gems, 1/1 builders, PROFITS_ACCOUNTANT, PROFITS_FINANCIER, COFFER_CAPACITY_20, COFFER_CAPACITY_50, "
            "COFFER_CAPACITY_130"},
    });
}

TEST(ShopTest, WhatWouldGiveTooLittleIsNoLongerOffered)
{
    TestFolder profile;
    Customer game(profile);
    // Lists the packs still on offer in this fixed order, each followed by a space, the last one
    // too.
    const auto packs = [&] {
        std::string offered;
        for (const char* pack : {"StarterPack", "AdvancedPack", "AcademicPack", "MasterPack"})
            offered += game.player.Find(pack) ? std::string(pack) + " " : "";
        return offered;
    };

    // The cashier is one of the master pack's three managers. Two would still be new, so the pack
    // stays, and its card no longer names Vault +20%.
    game.Buy("Cashier");
    EXPECT_EQ(packs(), "StarterPack AdvancedPack AcademicPack MasterPack ");
    EXPECT_EQ(game.player.TextOf("MasterPack"),
        "Master pack 250 Income +50% Vault +130% The manager replaces “More income”. $14.99");
    EXPECT_FALSE(game.player.Find("Cashier/BuyButton"));
    EXPECT_THAT(game.player.TextOf("Cashier"), testing::EndsWith("Hired"));
    EXPECT_FALSE(game.player.Sees("No more ads"));
    // With the financier hired too, only one of the master pack's three managers would be new, and
    // the pack goes. The advanced pack goes with the accountant, its only manager.
    game.Buy("Financier");
    game.Buy("Accountant");
    EXPECT_EQ(packs(), "StarterPack AcademicPack ");

    // A new campus has one team of four, so three purchases fill it up. After that the starter
    // pack's builder would find no place, and that pack goes as well.
    for (const char* teams : {"2/4", "3/4", "4/4"})
    {
        game.Buy("BuilderTeam");
        EXPECT_EQ(game.player.TextOf("TeamsCountLabel"), teams);
    }
    EXPECT_FALSE(game.player.Find("BuilderTeam/BuyButton"));
    EXPECT_EQ(packs(), "AcademicPack ");
    EXPECT_TRUE(game.Get<ShopItemAvailabilityService>().ArePacksAvailables());

    // The banker is the +50% of the academic pack, the last pack left. With it the whole section
    // goes, its tab included, and the other tabs must still work.
    game.Buy("Banker");
    EXPECT_FALSE(game.Get<ShopItemAvailabilityService>().ArePacksAvailables());
    EXPECT_FALSE(game.player.Find("PacksButton"));
    game.Tap("GachasButton");
    game.Look("sold-out");
}

TEST(ShopTest, TheHeadersPlusesAndTheTabsLeadToTheirSections)
{
    TestFolder profile;
    Customer game(profile);
    game.Tap("GemsPlusButton");
    EXPECT_TRUE(game.IsInView("ChestOfGems"));
    game.Look("gems");

    const std::pair<const char*, const char*> ways[] = {{"MoneyPlusButton", "Accountant"},
        {"BuildersPlusButton", "BuilderTeam"}, {"PacksButton", "StarterPack"}, {"GemsButton", "BagOfGems"},
        {"GachasButton", "TalentSpin"}, {"BuildersButton", "BuilderTeam"}, {"ManagersButton", "Accountant"}};
    for (const auto& [button, offer] : ways)
    {
        // An offer already in view would prove nothing about the button, so another section is
        // shown first. StarterPack could not be moved away by PacksButton; it relies on the entry
        // before it, which leaves the view at BuilderTeam.
        if (game.IsInView(offer))
            game.Tap(offer == std::string("Accountant") ? "GemsButton" : "PacksButton");
        EXPECT_FALSE(game.IsInView(offer)) << button;
        game.Tap(button);
        EXPECT_TRUE(game.IsInView(offer)) << button;
        game.Look(button);
    }
    EXPECT_EQ(game.OpenMenus(), "ShopMenu");

    // The last way led to the managers. Opened anew by its own button, the shop begins at the
    // packs again.
    game.Back();
    game.Tap("ShopButton");
    EXPECT_TRUE(game.IsInView("StarterPack"));
}

TEST(ShopTest, EachPlusLeadsBackToItsMenuFromTheOtherOne)
{
    TestFolder profile;
    Customer game(profile);
    for (const auto& [first, second, menu] : {std::tuple("GemsPlusButton", "EnergyPlusButton", "ShopMenu"),
             std::tuple("EnergyPlusButton", "GemsPlusButton", "EnergyMenu")})
    {
        // The third tap asks for a menu that was opened before the other one. Exactly one menu may
        // be open then, so neither a second copy nor the other menu may remain.
        for (const char* plus : {first, second, first})
            game.Tap(plus);
        EXPECT_EQ(game.OpenMenus(), menu);
        game.Back();
    }
}

TEST(ShopTest, TheMenuOfABuildingBelowTheShopShowsWhatAManagerAdds)
{
    TestFolder profile;
    Customer game(profile);
    // Returns the text of the building's menu as it reads when freshly opened.
    const auto openRectorate = [&] {
        game.LookAt("T_RECTORATE");
        game.TapFloorOf("T_RECTORATE");
        return game.player.TextOf("BuildMenu");
    };
    const std::string before = openRectorate();
    // This opens the shop above the building's menu, which stays open below and has to follow the
    // purchase.
    game.Tap("MoneyPlusButton");
    game.Buy("AcademicPack");
    game.Back();
    const std::string after = game.player.TextOf("BuildMenu");
    EXPECT_NE(after, before);
    // A menu opened anew must read the same as the one that was brought up to date while it lay
    // below the shop.
    game.Back();
    EXPECT_EQ(after, openRectorate());
}

TEST(ShopTest, CancellingAndARefusalEndInTheErrorPopupAndCostNothing)
{
    TestFolder profile;
    Customer game(profile);
    // Ends with Back, which closes the popup, so that the next attempt begins in the shop again.
    const auto expectNothingBought = [&] {
        game.Wait(1);
        EXPECT_EQ(game.OpenMenus(), "ShopMenu BinaryChoicePopup");
        EXPECT_TRUE(game.player.Sees(nothingPaid));
        EXPECT_EQ(game.Owns(), "15 gems, 1/1 builders");
        game.Back();
    };

    game.Choose("AdvancedPack");
    EXPECT_THAT(game.player.TextOf("Dialog"), testing::ContainsRegex("Advanced pack.*4.99.*Nothing will be charged"));
    game.Look("question");
    game.Tap("StoreCancelButton");
    expectNothingBought();

    game.Choose("AdvancedPack");
    // Going back from the store's question counts as cancelling it.
    game.Back();
    expectNothingBought();

    game.Get<LocalStore>().refusal = StoreFailure::PaymentDeclined;
    game.Buy("AdvancedPack");
    expectNothingBought();

    // The popup comes without any question this time, so there is nothing to confirm.
    game.Get<LocalStore>().isReachable = false;
    game.Choose("AdvancedPack");
    expectNothingBought();
}

TEST(ShopTest, WhatTheServerDidNotAnswerArrivesAtTheNextStart)
{
    TestFolder profile;
    {
        TestIntercept server;
        Customer game(profile);
        game.log.expectsErrors = true;
        // The call that follows the payment gets an empty answer, so the game cannot know whether
        // the purchase was registered.
        server.Start(game.GameServices(), {{"/index.php/Buy/InApp", ""}});
        game.Buy("AdvancedPack");
        ASSERT_TRUE(game.PlayUntil([&] { return game.player.Sees(arrivesLater); }, 60));
        game.Wait(0.5);
        game.Look("delayed");
        EXPECT_EQ(game.OpenMenus(), "ShopMenu BinaryChoicePopup");
        // The player has paid by now, but nothing is handed out before the server has answered.
        EXPECT_EQ(game.Owns(), "15 gems, 1/1 builders");
    }
    // The first start delivers the 80 gems and the accountant, 15 + 80 = 95. The second shows that
    // they are not delivered again.
    for (int start = 0; start < 2; ++start)
    {
        Customer game(profile);
        EXPECT_EQ(game.Owns(), "95 gems, 1/1 builders, PROFITS_ACCOUNTANT");
        EXPECT_TRUE(game.OwesNothing());
    }
}

TEST(ShopTest, WhatIsOnItsWayIsNotSoldAgainInAnotherPack)
{
    TestFolder profile;
    TestIntercept server;
    Customer game(profile);
    game.log.expectsErrors = true;
    Container& services = game.GameServices();
    server.Start(services, {{"/index.php/Buy/InApp", ""}});
    // Leaves an accountant and one builder team paid for but not delivered.
    for (const char* unanswered : {"AdvancedPack", "BuilderTeam"})
    {
        game.Buy(unanswered);
        ASSERT_TRUE(game.PlayUntil([&] { return game.player.Sees(arrivesLater); }, 60));
        game.Wait(0.5);
        game.Back();
    }

    // With an empty list the server's own answers come through again. The two sales remain open
    // until something asks for them.
    server.Start(services, {});
    // The accountant is part of the unanswered advanced pack, and the starter pack has a builder
    // like the unanswered team. Both must wait.
    for (const char* overlapping : {"Accountant", "StarterPack"})
    {
        game.Choose(overlapping);
        ASSERT_TRUE(game.player.Sees("An earlier purchase brings some of the same")) << overlapping;
        game.Look("must-wait");
        game.Back();
    }
    // Nothing on its way contains a financier, so this sale goes through.
    game.Buy("Financier");
    game.Choose("BuilderTeam"); // the store hands out the same sale again, unasked
    game.Wait(1);
    // The team has arrived by now, so the starter pack is free to be sold: 15 + 60 = 75 gems, and
    // 1 + 1 + 1 builders. The accountant is missing because the advanced pack is still on its way.
    game.Buy("StarterPack");
    EXPECT_EQ(game.Owns(), "75 gems, 3/3 builders, PROFITS_FINANCIER");
}

TEST(ShopTest, KilledInAnyFrameAfterTheSaleTheGameDeliversOnce)
{
    bool wasDelivered = false;
    // Each round takes a fresh profile and kills the game one frame later than the round before.
    // The last round is the one in which the delivery came before the kill.
    for (int frames = 0; !wasDelivered; ++frames)
    {
        // Ends the test if the delivery never comes, where the loop would run on forever.
        ASSERT_LT(frames, 10);
        TestFolder profile;
        {
            Customer game(profile);
            game.Choose("AdvancedPack");
            game.player.Tap("StoreBuyButton");
            // The frames are counted from the moment the sale is known, as money has changed hands
            // from there on.
            ASSERT_TRUE(game.PlayUntil([&] { return game.Get<PurchasesService>().IsPaidFor("advanced_pack"); }));
            for (int frame = 0; frame < frames; ++frame)
                game.frames.RunOne();
            // The mark is gone once the purchase is delivered, so this tells on which side of the
            // delivery the kill fell.
            wasDelivered = !game.Get<PurchasesService>().IsPaidFor("advanced_pack");
        }
        Customer game(profile);
        EXPECT_EQ(game.Owns(), "95 gems, 1/1 builders, PROFITS_ACCOUNTANT") << "killed after " << frames;
        EXPECT_TRUE(game.OwesNothing());
    }
}

TEST(ShopTest, KilledInAnyFrameAfterTheSaleAnotherMachineGetsAllOfItOrNothing)
{
    constexpr const char* nothing = "15 gems, 1/1 builders";
    constexpr const char* all = "95 gems, 1/1 builders, PROFITS_ACCOUNTANT";
    int framesWithAll = 0;
    // Goes on until three kill times have given the other machine everything, so the frames just
    // after the change are tried too.
    for (int frames = 0; framesWithAll < 3; ++frames)
    {
        SCOPED_TRACE(frames);
        ASSERT_LT(frames, 30);
        TestFolder profile, other, records;
        const Files files(ContentFolder(), records.path);
        // Game and server must hold the same value to understand each other, so the server takes
        // it from the game's settings.
        const auto secret = Settings(files).Get<CoreServerSettings>().serverHash();
        GameServer server(files, {.secret = secret});
        // Sets the server to the time at which the test games begin.
        server.SetTime(TestEngine().clock.Timestamp());
        // This start makes the player known to the server and saves. The copy of its folder is
        // then a second machine of the same player.
        Customer(profile, server.Url()).Quit();
        std::filesystem::copy(profile.path, other.path, std::filesystem::copy_options::recursive);
        {
            Customer game(profile, server.Url());
            game.Choose("AdvancedPack");
            game.player.Tap("StoreBuyButton");
            ASSERT_TRUE(game.PlayUntil([&] { return game.Get<PurchasesService>().IsPaidFor("advanced_pack"); }));
            for (int frame = 0; frame < frames; ++frame)
                game.frames.RunOne();
        }
        {
            Customer game(other, server.Url());
            const std::string owned = game.Owns();
            // Gems without the manager, or the manager without gems, would be a purchase torn in
            // two.
            EXPECT_TRUE(owned == nothing || owned == all) << owned;
            framesWithAll += owned == all;
            // The other machine saves its state as well, so the first one has to get its purchase
            // in spite of what was saved in between.
            game.Quit();
        }
        Customer game(profile, server.Url());
        EXPECT_EQ(game.Owns(), all);
        EXPECT_TRUE(game.Get<NativeInAppSystem>().Unconfirmed().empty());
    }
}

TEST(ShopTest, ARestartBehindTheStoresQuestionLeavesThePurchaseAlone)
{
    TestFolder profile;
    Customer game(profile);
    game.log.expectsErrors = true; // a restart is one
    game.Choose("AdvancedPack");
    // The store's question outlives the restart. Its answer comes to a game that did not ask it
    // and must still lead to the delivery.
    game.Get<RestartManager>().Restart();
    game.Wait(0.5);
    game.Start();
    game.Tap("StoreBuyButton");
    game.Wait(1);
    EXPECT_EQ(game.Owns(), "95 gems, 1/1 builders, PROFITS_ACCOUNTANT");

    // Another purchase shows that the restart left nothing blocked: 95 + 50 = 145.
    game.Buy("HandfulOfGems");
    EXPECT_EQ(game.Owns(), "145 gems, 1/1 builders, PROFITS_ACCOUNTANT");
}

TEST(ShopTest, EveryPurchaseEndsInOneResponseAfterTheLoadingPopupHasGone)
{
    TestFolder profile;
    TestGame game(profile);
    // Written before the start, so that the game loads this pack, which costs 10 gems and gives 3
    // tokens.
    game.files.Write("static-data/inGames.json", R"({"tokens": {"id": "tokens", "resource": "gems", "amount": 10,
        "result_resource": "teachertoken", "amount_result": 3}})");
    game.clock.frame = 0.1;
    game.Start();
    game.log.expectsErrors = true;
    PurchasesService& purchases = game.Get<PurchasesService>();
    std::string heard;
    // Makes a response that notes its word, or "too early" if the loading popup is still there.
    // The word is copied because the parameter is gone when the response runs.
    const auto hear = [&](std::string word) {
        return [&, word] { heard += game.player.Find("LoadingPopup") ? "too early " : word; };
    };
    const PurchasesService::Responses responses{hear("success "), hear("fail "), hear("cancel ")};

    // Of the 15 gems the first pack leaves 5, too few for the second. The third pack does not
    // exist, so one success and two failures follow.
    for (const char* pack : {"tokens", "tokens", "unknown"})
    {
        purchases.PurchaseInGame({pack}, responses);
        game.Wait(1);
    }
    // The unknown pack fails without a question. The other one waits at the store's question until
    // Back cancels it below.
    for (const char* pack : {"unknown", "gems_small"})
    {
        purchases.PurchaseInApp({pack, "Test"}, responses);
        game.Wait(1);
    }
    game.Back();
    game.Wait(1);
    EXPECT_EQ(heard, "success fail fail fail cancel ");
    EXPECT_EQ(game.player.TextOf("TokensLabel"), "3");

    // With its prefix the id gives the price on the card, without it another text, and an unknown
    // id gives a dash.
    EXPECT_EQ(purchases.GetInAppPrice("campus.master_pack"), "$14.99");
    EXPECT_EQ(purchases.GetInAppPrice("master_pack"), "15$");
    EXPECT_EQ(purchases.GetInAppPrice("unknown"), "-");
}

TEST(ShopTest, TheFreeSpinGivesWayToItsPriceAndACountdownAndAFullRosterShutsTheSpins)
{
    TestFolder profile;
    Customer game(profile);
    game.Tap("ShopButton");
    game.Tap("GachasButton");
    EXPECT_EQ(game.player.TextOf("TalentSpin"), "Talent pack Free");
    EXPECT_EQ(game.player.TextOf("TokenSpin"), "Token pack 10");
    game.Tap("StarSpin/BuyButton");
    EXPECT_EQ(game.OpenMenus(), "ShopMenu SpinInfoPopup");
    game.Back();

    WorkersSystem& workers = game.Get<WorkersSystem>();
    game.Tap("TalentSpin/VideoButton");
    EXPECT_EQ(game.OpenMenus(), "ShopMenu TeacherGachaMenu");
    EXPECT_EQ(workers.GetWorkersHiredCount(eWorkerType::Teacher), 1);
    // Fills the roster by hiring directly, since the spins would need gems and time.
    while (!workers.IsWorkersCountAtMax(eWorkerType::Teacher))
        workers.Hire(eWorkerType::Teacher);
    game.Wait(5);
    game.Back();
    // The wait has used up between one and ten seconds of the 24 hours, so the seconds begin with
    // a 5. The last one is left open.
    EXPECT_THAT(game.player.TextOf("TalentSpin"), testing::MatchesRegex("23h 59m 5.s Talent pack 20"));
    EXPECT_TRUE(game.player.Sees("There is no room for another teacher"));
    game.Look("roster-full");
    // The same tap opened the offer above while there was room.
    game.Tap("StarSpin/BuyButton");
    EXPECT_EQ(game.OpenMenus(), "ShopMenu");
}
} // namespace
} // namespace Quendel
