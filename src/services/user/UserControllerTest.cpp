/*
 * Checks the user services against a booted test game: watching balances, paying with the premium
 * resource, and how account calls end. SetUp gives each test 10 gems, from which its numbers
 * follow. Where a test waits for the server, it plays frames.
 */
#include "services/user/UserController.h"

#include "engine/outside/analytics/TestAnalytics.h"
#include "server-client/ErrorCodes.h"
#include "services/TestBoot.h"
#include "services/user/CallUserController.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;

class UserControllerTest : public testing::Test
{
protected:
    void SetUp() override
    {
        ASSERT_TRUE(game.Boot());
        // Adds the difference, so the balance is 10 whatever the boot gave: from 25 it adds -15.
        user.AddResourceAmount("gems", 10 - user.GetResourceAmount("gems"));
    }

    TestBoot game;
    // Members are built in the order of declaration, so game has to stay above the two that use
    // its services.
    TestAnalytics analytics{game.services};
    UserController& user = game.services.Get<UserController>();
};

TEST_F(UserControllerTest, WatchersHearOfEachBalanceUntilTheyUnsubscribe)
{
    std::vector<int> heard;
    const auto note = [&](int value) { heard.push_back(value); };
    Service other;
    EXPECT_FALSE(user.SubscribeLocal(&game, "pearls", note));
    EXPECT_EQ(user.AddResourceAmount("pearls", 5), 0);

    EXPECT_TRUE(user.SubscribeLocal(&game, "gems", note));
    EXPECT_EQ(user.SpendResource("gems", 12), -2);
    user.SubscribeLocal(&other, "gems", [&](int value) { note(100 * value); });
    user.UnSubscribeLocal(&game);
    user.AddResourceAmount("gems", 3);
    user.UnSubscribeLocalAll();
    user.AddResourceAmount("gems", 3);
    // Subscribing gives 10 and spending 12 gives -2. The second owner then hears -200 at once, and
    // 100 when 3 more gems make the balance 1. Nobody hears the last 3.
    EXPECT_THAT(heard, ElementsAre(10, -2, -200, 100));
    EXPECT_EQ(user.GetUserCurrentLevel(), -1);
}

TEST_F(UserControllerTest, AConversionCountsAtOnceAndItsRefusalIsASyncError)
{
    int syncErrors = 0;
    game.services.Get<MessageBus>().Subscribe<SyncErrorEvent>(&game, [&](SyncErrorEvent) { ++syncErrors; });
    // Leaves 4 of the 10 gems, exactly the price.
    user.SpendResource("gems", 6);
    EXPECT_FALSE(user.ConvertResourcesFromPremium("gems", "time", 300)) << "300 seconds cost exactly the 4 gems";

    user.AddResourceAmount("gems", 1);
    EXPECT_TRUE(user.ConvertResourcesFromPremium("gems", "time", 300));
    EXPECT_EQ(user.GetResourceAmount("gems"), 1);
    EXPECT_EQ(user.GetResourceAmount("time"), 300);
    // The refusal arrives while these frames play; the balances above had changed without waiting
    // for it.
    game.frames.Play(0.1);
    EXPECT_EQ(syncErrors, 1);
}

TEST_F(UserControllerTest, AccountCallsTellHowTheyEnded)
{
    std::vector<int> outcomes;
    const CallOutcome outcome{&game, [&] { outcomes.push_back(0); }, [&](int code) { outcomes.push_back(code); }};
    CallUserController& calls = game.services.Get<CallUserController>();
    calls.ChangeNick("Elmfield", outcome);
    calls.ChangeNick("Oakfield", outcome);
    calls.ChangeNick("Ashfield", {});
    calls.ChangeAvatar("owl", outcome);
    game.frames.Play(0.2);

    // The first nick is accepted, the second is refused because there is one now, and the last 0
    // is the avatar's. "Ashfield" has an empty outcome and adds nothing.
    EXPECT_THAT(outcomes, ElementsAre(0, ErrorCodes::UserAlreadyHasNick, 0));
    EXPECT_THAT(
        analytics.All<DesignEvent>(), testing::Contains(testing::Field(&DesignEvent::Name, "PLAYER:AVATAR_CHANGE")));
    // Booting again before the nick is read shows that the accepted name outlasts the session.
    ASSERT_TRUE(game.Boot());
    EXPECT_EQ(user.GetNick(), "Elmfield");
}
} // namespace
} // namespace Quendel
