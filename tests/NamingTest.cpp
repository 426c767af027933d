// The player picks a rector, and gives the campus its name and badge.

#include "TestGame.h"

#include "campus/profile/PlayerInfo.h"
#include "campus/zones/Rector.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/InputField.h"
#include "game-server/LocalGameServer.h"
#include "screens/rector/BannerMenu.h"
#include "screens/rector/RectorMenu.h"

namespace Quendel
{
namespace
{
struct NamingTest : testing::Test
{
    NamingTest()
    {
        game.clock.frame = 0.1;
        game.Start();
    }

    template <class Controller>
    void Open()
    {
        game.Get<Controller>().Show();
        game.Wait(1);
    }
    /// So many cards on.
    void Swipe(const std::string& picker, int cards)
    {
        // The drag is one whole width of the picker to the left, which turns exactly one card. The
        // wait after it lets the card settle before the next drag begins.
        const auto corners = game.player.Get(picker + "/PaginationScroll").Get<RectTransform>().WorldCorners();
        for (int i = 0; i < cards; ++i)
        {
            game.player.Drag(picker + "/PaginationScroll", {corners[0].x - corners[2].x, 0});
            game.Wait(0.5);
        }
    }
    void Name(const std::string& name)
    {
        // Typing adds to what the field holds, so the old name goes first. The tap then gives the
        // field the keyboard.
        game.player.Get("NameInputField").Get<InputField>().SetText("");
        game.Tap("NameInputField");
        game.player.Type(name);
    }
    /// Until the waiting is over.
    void Accept()
    {
        game.Tap("AcceptButton");
        // Gives up after 120 waits of a second without failing by itself; the checks that follow
        // notice a popup that stayed. The last 0.6 seconds let the menu close.
        for (int second = 0; second < 120 && game.player.Find("LoadingPopup"); ++second)
            game.Wait(1);
        game.Wait(0.6);
    }
    /// "name shield crest", as the server has answered.
    std::string Account()
    {
        const PlayerInfoModel info = game.Get<PlayerInfoService>().Model();
        return info.nick + " " + std::to_string(info.shieldIndex) + " " + std::to_string(info.crestIndex);
    }

    TestFolder profile;
    TestGame game{profile};
};

TEST_F(NamingTest, OnlyAnAcceptedRectorIsStored)
{
    Open<RectorMenuController>();
    Swipe("RectorSelection", 2);
    game.Back();
    EXPECT_FALSE(game.Get<RectorService>().HasRectorSelected());

    // Nothing was stored by leaving with Back, yet the picker keeps its place: accepting without
    // another swipe stores 3.
    Open<RectorMenuController>(); // where it was left
    Accept();
    EXPECT_FALSE(game.player.Find("RectorMenu"));
    EXPECT_EQ(game.Get<RectorService>().RectorIndex(), 3);
}

TEST_F(NamingTest, ANameHasFiveToTwelveCharactersInAnyScript)
{
    Open<BannerMenuController>();
    // Length is counted in UTF-16 units, neither bytes nor code points. "Сова" is 8 bytes but 4
    // units, too short. Three owls are 6 units and pass, while six owls and a mark are 7 code
    // points but 13 units, too long. "Университеты" has exactly 12.
    const std::pair<const char*, bool> cases[] = {{"", false}, {"Owls", false}, {"Owlet", true}, {"Сова", false},
        {"Twelve signs", true}, {"🦉🦉🦉", true}, {"🦉🦉🦉🦉🦉🦉!", false}, {"みみずく大学", true},
        {"Университеты", true}};
    for (const auto& [name, isAccepted] : cases)
    {
        Name(name);
        EXPECT_EQ(game.CanTap("AcceptButton"), isAccepted) << name;
    }
    // Neither Back nor a tap beside the menu may close it while the campus has no name.
    game.Back();
    game.player.Tap(game.player.PlaceOf("MoneyLabel"));
    game.Wait(0.6);
    ASSERT_TRUE(game.player.Find("BannerMenu"));

    // The field still holds the last name of the loop, so that is the one the account must show.
    Accept();
    EXPECT_FALSE(game.player.Find("BannerMenu"));
    EXPECT_EQ(Account(), "Университеты 0 0");
}

TEST_F(NamingTest, TheKeyboardAloneNamesTheCampus)
{
    Open<RectorMenuController>();
    game.player.PressKey(Key::Enter);
    game.Wait(0.6);
    EXPECT_TRUE(game.Get<RectorService>().HasRectorSelected());

    Open<BannerMenuController>();
    // No tap on the field comes first: the menu takes the keyboard as soon as it opens. Three
    // characters are too few, so Enter must leave it open.
    game.player.Type("Owl");
    game.player.PressKey(Key::Enter); // too short
    game.Wait(0.6);
    ASSERT_TRUE(game.player.Find("BannerMenu"));
    Name("Owl Hill");
    game.player.PressKey(Key::Enter);
    game.Wait(2);
    EXPECT_FALSE(game.player.Find("BannerMenu"));
    EXPECT_EQ(Account(), "Owl Hill 0 0");
}

TEST_F(NamingTest, AfterARefusalOrASilentServerTheChoicesStandForAnotherTry)
{
    game.log.expectsErrors = true;
    Open<BannerMenuController>();
    Swipe("CrestSelection", 2);
    Swipe("ShieldSelection", 1);
    // Sprites are numbered from one and the stored indices from zero: crest 2 shows icon_crest_3,
    // and shield 1 shows icon_shield_2.
    EXPECT_EQ(game.player.Get("CrestImage").Get<Image>().Sprite(), "icon_crest_3");
    EXPECT_EQ(game.player.Get("ShieldImage").Get<Image>().Sprite(), "icon_shield_2");

    // Six spaces are long enough for the button to work, so this refusal comes only after the name
    // has been sent.
    Name("      ");
    Accept();
    EXPECT_TRUE(game.player.Sees("Please try another name"));
    game.Tap("ConfirmButton");

    Name("Owl Hill");
    // With the server stopped, Accept waits until the loading popup gives up, which must happen
    // within its 120 seconds.
    game.Get<LocalGameServer>().Stop();
    Accept();
    EXPECT_TRUE(game.player.Sees("The server gave no answer"));
    game.Back();

    game.Get<LocalGameServer>().Start();
    // Nothing is chosen again here. The account then proves that name, shield and crest outlived
    // both the refusal and the silence.
    Accept();
    EXPECT_FALSE(game.player.Find("BannerMenu"));
    EXPECT_EQ(Account(), "Owl Hill 1 2");
}

TEST_F(NamingTest, ACampusThatHasItsNameKeepsItAndTheMenuLetsThePlayerGo)
{
    game.log.expectsErrors = true;
    Open<BannerMenuController>();
    Name("Owl Hill");
    Accept();
    // The refusal can be left by its button or by Back, and either way the banner menu has to
    // close too, or the player would be stuck in a menu that can't succeed.
    for (const bool byKey : {false, true})
    {
        Open<BannerMenuController>();
        Name("Lark Vale");
        Accept();
        EXPECT_TRUE(game.player.Sees("Already named"));
        byKey ? game.Back() : game.Tap("ConfirmButton");
        game.Wait(0.6);
        EXPECT_FALSE(game.player.Find("BannerMenu"));
    }
    EXPECT_EQ(Account(), "Owl Hill 0 0");
}
} // namespace
} // namespace Quendel
