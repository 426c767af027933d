/*
 * Checks the analytics services from the outside: records go in through IAnalyticsProvider, and
 * the tests compare the lines that the providers leave in the file of LocalAnalytics. The fixture
 * remembers how far it has read, so each look yields only what was written since the one before.
 * Firebase is started by hand where a test needs it, while the boot tasks are run from markup.
 */
#include "services/analytics/AnalyticsController.h"

#include "core-runtime/logging/Debug.h"
#include "engine/outside/analytics/LocalAnalytics.h"
#include "game-data/GameStaticModel.h"
#include "server-client/UserModel.h"
#include "services/TestBoot.h"
#include "services/analytics/FunnelSystem.h"

namespace Quendel
{
namespace
{
using Lines = std::vector<std::string>;
using enum ResourceEvent::EType;

class AnalyticsFanOut : public testing::Test
{
protected:
    AnalyticsFanOut()
    {
        // One premium currency, and a plain one whose id holds more than letters: the cases on
        // spending and on currency names need both.
        FromJson(R"({"resources": {"gems": {"premium": true}, "gold_2": {}}})", game.services.Get<GameStaticModel>());
    }

    /// What was written since the last look, without the time and the quotes: `Firebase logEvent name:login…`.
    Lines Written()
    {
        const std::string file = game.files.ReadSaved(LocalAnalytics::fileName).value_or("");
        Lines lines;
        // Uses the old read position and moves it to the end of the file in one step: with 100
        // characters at the last look and 160 now, the 60 new ones are split. The file may only
        // grow, since substr throws when the start lies past the end.
        for (const std::string& line : Split(file.substr(std::exchange(_read, file.size())), '\n'))
        {
            if (line.empty())
                continue;
            // Drops the last character and all quotes, then everything up to and including
            // provider:, which is 9 characters long. A line that ends in
            // "provider":"AppsFlyer","call":"start"} becomes AppsFlyer start.
            const std::string plain = Replace(line.substr(0, line.size() - 1), "\"", "");
            lines.push_back(Replace(plain.substr(plain.find("provider:") + 9), ",call:", " "));
        }
        return lines;
    }
    void StartCollecting()
    {
        game.services.Get<FirebaseAnalyticsProvider>().StartCollecting("device");
        // Discards the four lines that the start itself writes, the login event among them.
        Written();
    }
    void Run(const std::string& task)
    {
        game.Load("<TaskManager>" + task + "</TaskManager>").FindBelow<TaskManager>()->StartTasks();
        game.frames.Play(0.1);
    }

    TestBoot game;
    // Must stay below game, because members are initialized in the order of their declaration and
    // this one reads the services of game.
    IAnalyticsProvider& analytics = game.services.Get<IAnalyticsProvider>();

private:
    size_t _read = 0;
};

TEST_F(AnalyticsFanOut, EachRecordBecomesWhatEachProviderExpects)
{
    // A provider that is missing from a case's lines must write nothing. Spent gems reach Facebook
    // and AppsFlyer because they are premium; earned gems and spent gold_2 stay with
    // GameAnalytics. The item id a & b becomes aAndb for the first two providers, while the other
    // two get it unchanged.
    const std::pair<AnalyticsEvent, Lines> cases[] = {
        {DesignEvent{"C", {{"key", "value"}}, {"A", "B"}, 2},
            {"GameAnalytics design,id:A:B:C,value:2.0", "Firebase logEvent,name:DESIGN:A:B:C,parameters:{key:value}"}},
        {BusinessEvent{"pack", "a & b", 4.99f, "4.99 €", "EUR", "SHOP", "the receipt", "its signature"},
            {"GameAnalytics business,currency:EUR,amount:499,itemType:pack,itemId:aAndb,cartType:SHOP",
                "Firebase logEvent,name:BUSSINESS:pack:aAndb,parameters:{}",
                "Facebook logPurchase,amount:4.99,currency:EUR,parameters:{fb_num_items:1,fb_content_type:pack,"
                "fb_content_id:a & b,fb_currency:EUR}",
                "AppsFlyer sendEvent,name:af_purchase,values:{af_content_type:pack,af_content_id:a & b,"
                "af_currency:EUR,af_quantity:1,af_revenue:4.99}"}},
        {ResourceEvent{Substraction, "Spin", "rare", 120, "gems"},
            {"GameAnalytics resource,flow:sink,currency:gems,amount:120,itemType:Spin,itemId:rare",
                "Facebook logAppEvent,name:fb_mobile_spent_credits,value:120.0,parameters:{fb_content_type:Spin,"
                "fb_content_id:rare}",
                "AppsFlyer sendEvent,name:af_spent_credits,values:{af_price:120,af_content_type:Spin,"
                "af_content_id:rare}"}},
        {ResourceEvent{Addition, "Quest", "q", 5, "gems"},
            {"GameAnalytics resource,flow:source,currency:gems,amount:5,itemType:Quest,itemId:q"}},
        {ResourceEvent{Substraction, "Build", "gym", 9, "gold_2"},
            {"GameAnalytics resource,flow:sink,currency:gold,amount:9,itemType:Build,itemId:gym"}},
        {ErrorEvent{"LOST", ErrorEvent::ESeverity::Critical, "why"},
            {"GameAnalytics error,severity:Critical,message:why"}},
        {VideoAdEvent{VideoAdEvent::VIDEO_AD_EVENT_ACTION::Saw, "shop", "local"},
            {"GameAnalytics design,id:Saw:local:shop:VIDEO",
                "Firebase logEvent,name:VIDEO:Saw:local:shop:VIDEO,parameters:{}"}},
        {CheckoutInitiatedEvent{"pack", "a", 0.99f, "EUR"},
            {"Facebook logAppEvent,name:fb_mobile_initiated_checkout,value:0.99,parameters:{fb_num_items:1,"
             "fb_content_type:pack,fb_content_id:a,fb_currency:EUR,fb_payment_info_available:1}"}},
        {TutorialCompletionEvent{"first"},
            {"Facebook logAppEvent,name:fb_mobile_tutorial_completion,parameters:{fb_success:1,fb_content_id:first}",
                "AppsFlyer sendEvent,name:af_tutorial_completion,values:{af_success:True,af_content_id:first}"}},
        {LoginEvent{}, {"AppsFlyer sendEvent,name:af_login,values:{}"}},
    };
    StartCollecting();
    for (const auto& [event, lines] : cases)
    {
        // Holds for LoginEvent too, though Firebase and Facebook have no call for it.
        EXPECT_TRUE(analytics.SendEvent(event));
        EXPECT_EQ(Written(), lines);
    }
}

TEST_F(AnalyticsFanOut, TheOthersGetTheirRecordsBeforeTheSecondServiceHasStarted)
{
    // Firebase has not been started, so it takes nothing and makes the result false, yet the other
    // three have written their lines.
    EXPECT_FALSE(analytics.SendEvent(BusinessEvent{"pack", "a"}));
    EXPECT_THAT(Written(),
        testing::ElementsAre(
            testing::StartsWith("GameAnalytics"), testing::StartsWith("Facebook"), testing::StartsWith("AppsFlyer")));
}

TEST_F(AnalyticsFanOut, OnlyADevelopersBuildCanBeSilenced)
{
    StartCollecting();
    game.settings.Get<AnalyticsSettings>().analyticsInDevelopmentEnabled = false;
    for (const bool isDebugBuild : {true, false})
    {
        // The flag is static, so it is put back at the end of the round for the tests that follow.
        const bool was = std::exchange(Debug::isDebugBuild, isDebugBuild);
        EXPECT_TRUE(analytics.SendEvent(BusinessEvent{"pack", "a"}));
        EXPECT_EQ(Written().size(), isDebugBuild ? 0 : 4);
        Debug::isDebugBuild = was;
    }
}

TEST_F(AnalyticsFanOut, TheBootDeclaresTheCurrenciesInLettersAndEachReturnActivatesTheApp)
{
    game.settings.Get<AnalyticsSettings>().resourceCurrencies = {"gems", "gold_2"};
    Run("<TaskInitAnalytics/>");
    EXPECT_EQ(Written(),
        (Lines{"GameAnalytics initialize,resourceCurrencies:[gems,gold]", "Facebook initialize", "Facebook activateApp",
            "AppsFlyer initialize,appId:", "AppsFlyer start"}));
    // The warning names the id from the settings, not the shortened form that is sent.
    EXPECT_TRUE(game.log.Has("gold_2"));

    // Going into the pause writes nothing; only the way back does.
    game.frames.SetPaused(true);
    EXPECT_EQ(Written(), Lines());
    game.frames.SetPaused(false);
    EXPECT_EQ(Written(), Lines{"Facebook activateApp"});
}

TEST_F(AnalyticsFanOut, OnlyTheFirstSessionOfADayTellsWhatThePlayerOwns)
{
    game.services.Get<GameStaticModel>().SetLocalUserId("7");
    UserModel& user = game.services.Get<UserModel>();
    FromJson(R"({"isfirstSessionOfDay": true, "resources": {"gems": 15}})", user);
    Run("<TaskTrackAppLaunch/>");
    // The player's data hold no gold_2, which is reported as 0 instead of being left out.
    EXPECT_EQ(Written(),
        (Lines{"AppsFlyer setCustomerUserId,id:7", "AppsFlyer sendEvent,name:SESSION,values:{gems:15,gold_2:0}"}));

    user.isfirstSessionOfDay = false;
    Run("<TaskTrackAppLaunch/>");
    EXPECT_EQ(Written(), Lines{"AppsFlyer setCustomerUserId,id:7"});
}

TEST_F(AnalyticsFanOut, AFunnelWithoutANameIsNone)
{
    game.settings.Get<FunnelSettings>().funnelNames = {"a", "b"};
    // With two names only 0 and 1 are valid. The neighbours -1 and 2 must give an empty id instead
    // of reading outside the list.
    for (const auto& [funnel, id] : {std::pair{-1, ""}, {0, "a"}, {1, "b"}, {2, ""}})
    {
        game.services.Get<UserModel>().funnel = funnel;
        EXPECT_EQ(game.services.Get<FunnelSystem>().FunnelId(), id);
    }
}
} // namespace
} // namespace Quendel
