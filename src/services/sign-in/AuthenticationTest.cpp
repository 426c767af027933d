/*
 * Checks when a start tries the platform's sign-in, how long that may hold the boot, and when the
 * player's account is linked on the server. Two tests use a service that keeps its answer back,
 * the others the desktop one with a forced id. The outcome is read from the preferences, the
 * requests sent and the user model.
 */
#include "services/sign-in/Authentication.h"

#include "engine/platform/Preferences.h"
#include "server-client/UserModel.h"
#include "services/TestBoot.h"

namespace Quendel
{
namespace
{
/// A service that answers when the test says so.
struct SlowService : IAuthenticationSystem
{
    std::string SocialNetworkName() const override { return "Slow"; }
    // The error callback is dropped, so this service can only succeed or stay silent.
    void Authenticate(OnSuccess onSuccess, OnError) override { waiting.push_back(onSuccess); }
    bool IsAuthenticated() const override { return isSignedIn; }
    std::string GetUserId() const override { return isSignedIn ? "slow-1" : ""; }
    void SignOff() override { isSignedIn = false; }

    std::vector<OnSuccess> waiting;
    bool isSignedIn = false;
};

TEST(SignIn, IsTriedOnTheFirstStartAndAgainOnlyIfItOnceWorked)
{
    const struct
    {
        bool hasTried, worked, isSignedIn;
        // How many sign-ins the start should ask for. Having tried without success rules out
        // another, and so does still being signed in.
        size_t attempts;
    } cases[] = {{false, false, false, 1}, {true, false, false, 0}, {true, true, false, 1}, {true, true, true, 0}};
    for (const auto& [hasTried, worked, isSignedIn, attempts] : cases)
    {
        // Declared before the game, so that it outlives the services that point to it.
        SlowService service;
        service.isSignedIn = isSignedIn;
        TestBoot game;
        game.services.RebindInstance<IAuthenticationSystem>(service);
        game.services.Get<Preferences>().SetBool("HasTriedAuthentication", hasTried);
        game.services.Get<Preferences>().SetBool("HasBeenAuthenticated", worked);
        // 4.9 seconds is just short of the sign-in's limit. A boot that asked is therefore still
        // waiting for its answer, and one that didn't is through.
        EXPECT_EQ(game.Boot(4.9), attempts == 0);
        EXPECT_EQ(service.waiting.size(), attempts);
        EXPECT_TRUE(game.services.Get<Preferences>().GetBool("HasTriedAuthentication"));
    }
}

TEST(SignIn, HoldsTheBootForFiveSecondsAndIsNotLinkedWhenItComesLater)
{
    SlowService service;
    TestBoot game;
    game.services.RebindInstance<IAuthenticationSystem>(service);
    game.Intercept();
    // The limit has just passed, so the boot has moved on without the sign-in but isn't finished.
    ASSERT_FALSE(game.Boot(5.02));
    service.isSignedIn = true;
    // The late answer arrives before the login, and still no link is checked.
    service.waiting.at(0)("slow-1");
    game.frames.Play(0.5);
    EXPECT_EQ(game.Requests("/index.php/User/Register"), 1);
    EXPECT_EQ(game.Requests("/index.php/User/CheckLink"), 0);
}

TEST(SignIn, LinksAnAccountThatHasNoLinkYetAndThenLeavesItAlone)
{
    TestBoot game;
    game.Intercept();
    // The first boot has no platform account, so the player registers without a link.
    ASSERT_TRUE(game.Boot());
    IAuthenticationSystem& system = game.services.Get<IAuthenticationSystem>();
    EXPECT_FALSE(system.IsAuthenticated());

    game.settings.Get<AuthenticationSettings>().forceEditorSocial = true;
    // This success is stored, which makes the following starts try again although one has been
    // tried already. The error callback may be null because a forced sign-in doesn't fail.
    system.Authenticate([](const std::string&) {}, nullptr);
    for (int start = 0; start < 2; ++start)
    {
        // Without this the player would still count as signed in and the start would skip the
        // attempt. The first round checks and links, the second finds the link in the user model,
        // so one check is sent in all.
        system.SignOff();
        ASSERT_TRUE(game.Boot());
        game.frames.Play(0.2);
    }
    EXPECT_EQ(game.Requests("/index.php/User/CheckLink"), 1);
    EXPECT_EQ(game.services.Get<UserModel>().social_network_data.at("Editor").id, "forcedSocialUserId000001");
}

TEST(SignIn, APlayerWhoIsSignedInRegistersWithTheLink)
{
    TestBoot game;
    // Forced before the first boot, so the sign-in is done by the time the player registers.
    game.settings.Get<AuthenticationSettings>().forceEditorSocial = true;
    ASSERT_TRUE(game.Boot());
    EXPECT_TRUE(game.services.Get<UserModel>().IsUserModelLinked());
}
} // namespace
} // namespace Quendel
