/*
 * Checks what the settings menu changes, when the game asks for a review and what it reports to
 * analytics. Each test drives a real game through its buttons and then looks at the services
 * behind them or at the files it wrote. A second game on the same TestFolder stands for a later
 * start, so whatever it still knows must have been kept in the profile. Settings that a test
 * changes have to be in place before the menu or the game that reads them opens.
 */
#include "TestGame.h"

#include "campus/profile/PlayerInfo.h"
#include "core-runtime/audio/Audio.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "engine/network/Device.h"
#include "engine/outside/analytics/LocalAnalytics.h"
#include "engine/outside/support/Browser.h"
#include "server-client/CoreServerSettings.h"
#include "services/sign-in/Authentication.h"
#include "ui/buttons/ToggleButton.h"

namespace Quendel
{
namespace
{
using testing::HasSubstr;

TEST(Options, MusicAndSoundsStayAsTheyWereSet)
{
    TestFolder profile;
    {
        // The inner block ends this game before the next one starts on the same profile.
        TestGame game(profile);
        game.Start();
        game.Tap("SettingsButton");
        game.Tap("MusicToogleButton");
        EXPECT_EQ(game.Get<MusicService>().Volume(), 0);
        EXPECT_EQ(game.Get<SoundService>().Volume(), 1);
    }
    TestGame game(profile);
    game.Start();
    // Nothing has been tapped in this game yet, so the silence can only come from the profile.
    EXPECT_EQ(game.Get<MusicService>().Volume(), 0);
    game.Tap("SettingsButton");
    // The buttons flip what they find: music goes from 0 back to 1, and sounds from 1 to 0. That
    // also shows that neither moves the other.
    game.Tap("MusicToogleButton");
    game.Tap("SoundToogleButton");
    EXPECT_EQ(game.Get<MusicService>().Volume(), 1);
    EXPECT_EQ(game.Get<SoundService>().Volume(), 0);
}

TEST(Options, ShowTheCampusByNameOrElseTheAccountAndOpenTheHelp)
{
    TestFolder profile;
    TestGame game(profile);
    game.Start();
    game.Tap("SettingsButton");
    // No name has been given yet, so the label falls back to the user's id.
    EXPECT_EQ(game.player.TextOf("UserID"), game.Get<UserModel>().id_user);
    EXPECT_FALSE(game.player.Find("GameCenterToogleButton")) << "a desktop has no account to sign in to";
    game.Tap("SupportButton");
    EXPECT_THAT(game.Get<Browser>().LastAddress(), testing::EndsWith("help/en.html"));
    // Raised by hand, as if the page couldn't be shown. The popup must then name the address, so
    // that the player can still find the help.
    game.Get<Browser>().onNotShown("/home/owl/help/en.html");
    game.Wait(0.6);
    EXPECT_THAT(game.player.TextOf("BinaryChoicePopup/MessageLabel"), HasSubstr("/home/owl/help/en.html"));
    game.Back();

    game.Back();
    game.Get<PlayerInfoService>().SetPlayerInfo("<b>Elm</b>", 2, 3);
    game.Wait(0.5);
    game.Tap("SettingsButton");
    // The tags must come back as typed characters and not vanish as markup.
    EXPECT_EQ(game.player.TextOf("UserID"), "<b>Elm</b>");
}

TEST(Options, SigningInLinksTheAccountOnceAndRestarts)
{
    TestFolder profile;
    TestGame game(profile);
    game.Start();
    // This brings the account button to a desktop, where the test above finds none. It has to be
    // set before the menu is opened.
    game.settings.Get<AuthenticationSettings>().forceEditorSocial = true;
    game.Tap("SettingsButton");
    game.Tap("GameCenterToogleButton");
    EXPECT_THAT(game.player.TextOf("BinaryChoicePopup/MessageLabel"), HasSubstr("is linked"));
    // The Ref doesn't keep the game alive. It turns false once the old game is gone, which proves
    // a real restart and not just a closed menu.
    const Ref<GameSystem> first = game.application.Game();
    game.Tap("BinaryChoicePopup/ConfirmButton");
    game.Start();
    EXPECT_FALSE(first);

    game.Tap("SettingsButton");
    game.Tap("GameCenterToogleButton");
    game.Back();
    game.Tap("SettingsButton");
    // Going back from the second attempt must not leave the button switched on.
    EXPECT_FALSE(game.player.Find("GameCenterToogleButton")->Get<ToggleButton>().IsOn());
    game.Tap("GameCenterToogleButton");
    EXPECT_THAT(game.player.TextOf("BinaryChoicePopup/MessageLabel"), HasSubstr("already belongs"));
}

TEST(Review, IsAskedForWithAFirstFacultyUntilThePlayerAgreesAndOnlyWhereThereIsAStore)
{
    const std::string store = "https://example.org/campus";
    TestFolder profile;
    // Starts a game, builds the first faculty and tells whether the question came. If it did, the
    // answer is given and the address opened is checked: the store's after a yes, none after a no.
    const auto isAsked = [&](const std::string& address, const char* answer) {
        TestGame game(profile); // never saved, so each start has the faculty still to build
        game.settings.Get<GameSettings>().URL_GOOGLE_PLAY = address;
        game.Start();
        game.Raise("T_FACULTY_ECONOMICS");
        game.Wait(0.5);
        if (!game.player.Find("ChoicePopup/ConfirmButton"))
            return false;
        game.Tap(answer);
        // The answer is made a std::string so that the characters are compared and not the
        // pointers.
        EXPECT_EQ(game.Get<Browser>().LastAddress(), answer == std::string("ConfirmButton") ? store : "");
        return true;
    };
    EXPECT_FALSE(isAsked("", "ConfirmButton"));
    // The four calls share one profile, so their order matters. A refusal is followed by another
    // question, while an agreement is remembered and ends the asking, although the campus itself
    // starts anew.
    EXPECT_TRUE(isAsked(store, "RejectButton"));
    EXPECT_TRUE(isAsked(store, "ConfirmButton"));
    EXPECT_FALSE(isAsked(store, "ConfirmButton"));
}

TEST(Analytics, AllFourProvidersHearOfAFirstGameAndNoneOfASecret)
{
    TestFolder profile;
    TestGame game(profile);
    game.Start();
    game.Quit();
    // Read only after Quit, when the game has finished writing. A file that is missing makes
    // value() throw, which fails the test.
    const std::string written = game.files.ReadSaved(LocalAnalytics::fileName).value();
    for (const char* record : {R"("GameAnalytics","call":"design","id":"Server:Calls:Success:USER_REGISTER")",
             R"("Firebase","call":"logEvent","name":"DESIGN:Server:Calls:Started:USER_REGISTER")",
             R"("Facebook","call":"logAppEvent","name":"fb_mobile_complete_registration")",
             R"("AppsFlyer","call":"sendEvent","name":"SESSION","values":{"gems":"15",)"})
        EXPECT_THAT(written, HasSubstr(record));
    const CoreServerSettings& server = game.settings.Get<CoreServerSettings>();
    // The events and the log are searched as one text, so a secret that slips into either of them
    // is found.
    for (const std::string& secret : {game.services.Get<Device>().UniqueId(), server.session, server.serverHash()})
        EXPECT_EQ((written + game.log.text).find(secret), std::string::npos);
}
} // namespace
} // namespace Quendel
