/*
 * Buys the example game's two sales, gem_sale and starter_sale, through the menu and the store's
 * question, and checks what the game, the server and the analytics make of it. Buyer does the
 * tapping and puts the outcome into short strings, so that one comparison covers the balance, the
 * sales on offer and a purchase left unbooked. What outlasts a game is its TestFolder: a second
 * Buyer on the same folder plays the restart, after the first has ended.
 */
#include "base-game/sales/SalesSystem.h"

#include "base-game/example/TestExample.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/network/TestWebServer.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/store/Sales.h"
#include "server-client/CallFactory.h"
#include "server-client/ErrorCodes.h"
#include "server-client/TestDeafServer.h"

namespace Quendel
{
namespace
{
using enum SalesSystem::EError;

// It is Referable so that it can own the callbacks of the calls that a test makes itself.
struct Buyer : TestExample, Referable
{
    using TestExample::TestExample;

    /// The first button of the list, up to the store's question.
    void ChooseFirstSale()
    {
        // After an earlier choice the menu may still be open, and then its button is not tapped
        // again.
        if (!player.Find("SalesContainer"))
            Tap("SalesButton");
        player.Tap(player.PlaceOf(Buttons().front()->rect));
        Wait(0.6);
    }
    void AnswerForFirstSale(const char* answer)
    {
        ChooseFirstSale();
        Tap(answer);
        Wait(1);
    }
    // Looked up at each call, because the rows change after a purchase.
    std::vector<Button*> Buttons() { return player.Get("SalesContainer").FindAll<Button>(); }
    /// "gem_sale:good starter_sale:row "
    std::string Listed()
    {
        std::string listed;
        for (Button* button : Buttons())
            listed += button->object.FindBelow<Text>()->GetText() + ":" + button->object.Get<Image>().Sprite() + " ";
        return listed;
    }
    /// "100 gems, starter_sale"
    std::string State()
    {
        std::string state = std::to_string(Balance("gems")) + " gems";
        for (const auto& sale : Get<SalesWarehouse>().All())
            state += ", " + sale->Data->id;
        // A purchase that is paid but not booked shows up in neither the balance nor the sales, so
        // it gets a mark of its own.
        return state + (Get<NativeInAppSystem>().Unconfirmed().empty() ? "" : ", one unbooked");
    }
    std::string Reported()
    {
        std::string ids;
        // The game reports other design events too, which must not disturb the comparison.
        for (const DesignEvent& event : analytics.All<DesignEvent>())
            if (event.Id().starts_with("Sales:"))
                ids += event.Id() + " ";
        return ids;
    }
};

TEST(SalesTest, ASaleIsBoughtOnceAndTheServerSaysTheSameAfterARestart)
{
    TestFolder profile;
    {
        Buyer game(profile);
        EXPECT_EQ(game.Reported(), "Sales:Assigned:gem_sale Sales:Assigned:starter_sale ");
        // Drops the two assignments of the start, so that the empty report below means that the
        // purchase added none.
        game.analytics.events.clear();
        game.AnswerForFirstSale("StoreBuyButton");
        game.Look("sales");
        EXPECT_EQ(game.State(), "100 gems, starter_sale");
        // The two old rows are still there, the bought one now marked good, and the row of the
        // remaining sale follows them. Opening the menu anew leaves only that last row.
        EXPECT_EQ(game.Listed(), "gem_sale:good starter_sale:row starter_sale:row ");
        EXPECT_EQ(game.analytics.All<BusinessEvent>().at(0).Screen, "SALE");
        EXPECT_EQ(game.Reported(), "");

        game.Tap("CloseButton");
        game.Tap("SalesButton");
        EXPECT_EQ(game.Listed(), "starter_sale:row ");
    }
    // The block above has ended the first game, so this one starts from what the profile and the
    // server kept.
    Buyer game(profile);
    EXPECT_EQ(game.State(), "100 gems, starter_sale");
    game.AnswerForFirstSale("StoreBuyButton");
    // The first row is now starter_sale, which adds 60 gems to the 100.
    EXPECT_EQ(game.State(), "160 gems");
    EXPECT_EQ(game.Balance("wood"), 800);
}

TEST(SalesTest, ACancelledSaleStaysOnOfferAndIsNoError)
{
    TestFolder profile;
    Buyer game(profile);
    game.analytics.events.clear();
    game.AnswerForFirstSale("StoreCancelButton");
    EXPECT_EQ(game.Get<SalesSystem>().LastOperationError(), NATIVE_CANCELED);
    EXPECT_EQ(game.State(), "50 gems, gem_sale, starter_sale");
    // Again the old rows come first, the cancelled one marked warn, and then both sales, as
    // neither was sold.
    EXPECT_EQ(game.Listed(), "gem_sale:warn starter_sale:row gem_sale:row starter_sale:row ");
    EXPECT_EQ(game.Reported(), "Sales:Canceled:gem_sale ");
    for (const ErrorEvent& error : game.analytics.All<ErrorEvent>())
        EXPECT_EQ(error.Name, "PURCHASE_CANCELED");
}

TEST(SalesTest, TheBackKeyAnswersTheStoreAndLeavesTheMenuOpen)
{
    TestFolder profile;
    Buyer game(profile);
    game.ChooseFirstSale();
    game.player.PressKey(Key::Back);
    game.Wait(1);
    // The key counts as the answer to the store's question, just like its cancel button, and does
    // not reach the menu behind it.
    EXPECT_EQ(game.Get<SalesSystem>().LastOperationError(), NATIVE_CANCELED);
    EXPECT_TRUE(game.player.Find("SalesContainer"));
}

TEST(SalesTest, ASaleWhoseBookingFailsIsBookedAtTheNextStartOnce)
{
    // The connection fails either before or after the server has acted. The player's game sees the
    // same error both times, and must end with the same balance.
    for (const bool serverHasActed : {false, true})
    {
        SCOPED_TRACE(serverHasActed);
        TestFolder profile;
        {
            Buyer game(profile);
            game.log.expectsErrors = true;
            // Lasts until the end of this block, so the starts below reach a server that answers.
            const TestDeafServer deaf(game.settings.Get<CoreServerSettings>(), serverHasActed);
            game.AnswerForFirstSale("StoreBuyButton");
            ASSERT_TRUE(game.PlayUntil([&] { return game.Get<SalesSystem>().LastOperationError() == SERVER_ERROR; }));
            EXPECT_EQ(game.Get<SalesSystem>().LastServerErrorCode(), ErrorCodes::ConnectionError);
            EXPECT_EQ(game.State(), "50 gems, gem_sale, starter_sale, one unbooked");
        }
        // The first start books the purchase, from 50 to 100 gems. The second shows that it is not
        // booked again, which would give 150.
        for (int start = 0; start < 2; ++start)
            EXPECT_EQ(Buyer(profile).State(), "100 gems, starter_sale");
    }
}

TEST(SalesTest, ARefreshTakesTheServersListAndAReplyMaySayThatThereAreNone)
{
    TestFolder profile;
    Buyer game(profile);
    int refreshed = 0;
    const auto refresh = [&] {
        game.Get<SalesSystem>().Refresh({&game, [&] { ++refreshed; }}, {});
        game.Wait(0.2);
        return game.State();
    };
    game.Intercept({{"/index.php/Sales/", TestWebServer::Answer(R"({"result": 1, "errorCode": 0, "noSales": true})")},
        {"/index.php/IncrementalSales/", TestWebServer::Answer(R"({"result": 1, "noIncrementalSales": true})")}});
    EXPECT_EQ(refresh(), "50 gems");

    // Put into both the model and the warehouse by hand, so that the reply has something to remove
    // from each.
    const auto offer = std::make_shared<IncrementalSaleDynamicModel>();
    game.Get<GameDynamicModel>().incrementalSales.Set("a", offer);
    game.Get<IncrementalSalesWarehouse>().Register("a", offer);
    game.Get<CallFactory>().Create<CallRefreshIncrementalSales>()->Call(&game);
    game.Wait(0.2);
    EXPECT_TRUE(game.Get<GameDynamicModel>().incrementalSales.empty());
    EXPECT_TRUE(game.Get<IncrementalSalesWarehouse>().All().empty());

    // Without arguments it ends the prepared answers, and the test server's own list comes back.
    game.Intercept();
    EXPECT_EQ(refresh(), "50 gems, gem_sale, starter_sale");
    // A reply without sales counts as a success too, so both refreshes have called back.
    EXPECT_EQ(refreshed, 2);
}
} // namespace
} // namespace Quendel
