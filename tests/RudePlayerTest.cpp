// A player who doesn't wait for the screen is never left with a stuck menu, selection, zoom or lock.

#include "TestGame.h"

#include "campus/zones/ZoneSelectService.h"
#include "engine/canvas/FilteredInputModule.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/camera/CameraService.h"

namespace Quendel
{
namespace
{
constexpr auto rectorate = "T_RECTORATE";

struct RudePlayerTest : testing::Test
{
    RudePlayerTest()
    {
        // Short frames let PlayUntil stop close to the moment a condition comes true, in the
        // middle of an animation.
        game.clock.frame = 0.04;
        game.Start(TestSave("grown"));
        game.Wait(0.2);
        zoom = game.Get<CameraService>().ZoomFactor();
    }

    /// The campus shows as it did at first, and a building still opens.
    void ExpectAtRest()
    {
        // Gives menus and camera time to settle, so that what is still wrong afterwards is stuck
        // and not just on its way.
        game.Wait(1);
        for (const char* menu : {"BuildMenu", "GenericZoneMenu", "GemsPurchasePopup", "BinaryChoicePopup"})
            EXPECT_FALSE(game.player.Find(menu)) << menu;
        EXPECT_TRUE(game.player.Find("ClockLabel"));
        EXPECT_FALSE(game.Get<FilteredInputModule>().IsFilterEnabled());
        EXPECT_FALSE(game.Get<ZoneSelectService>().IsEdificeSelected());
        EXPECT_NEAR(game.Get<CameraService>().ZoomFactor(), zoom, 1e-4);

        // A lock may leave no trace in the checks above, so a building is opened as the last
        // proof.
        game.LookAt(rectorate);
        game.TapBuilding(rectorate);
        ASSERT_TRUE(game.player.Find("BuildMenu"));
        game.Back();
    }

    TestFolder profile;
    TestGame game{profile};
    float zoom = 0;
};

TEST_F(RudePlayerTest, ABuildingTappedWhileTheCameraStillReturnsKeepsThePlayersZoom)
{
    game.TapBuilding(rectorate);
    game.player.PressKey(Key::Back);
    // Goes on at the first frame without the menu, when the camera is still on its way back. If
    // the second opening remembered that halfway zoom as the player's, closing would return to it
    // and ExpectAtRest would see the difference.
    ASSERT_TRUE(game.PlayUntil([&] { return !game.player.Find("BuildMenu"); }));
    game.TapBuilding(rectorate);
    ASSERT_TRUE(game.player.Find("BuildMenu"));
    game.Back();
    ExpectAtRest();
}

TEST_F(RudePlayerTest, ARestartWhileTheMenuRisesStandsOrLeavesBringsAPlainCampus)
{
    // How long the menu has been opening when the game is put away, and whether Back was pressed
    // just before.
    for (const auto& [open, leaving] : {std::pair{0.0, false}, {0.1, false}, {0.6, false}, {0.6, true}})
    {
        game.player.Tap(game.PixelOf(rectorate));
        game.Wait(open);
        ASSERT_TRUE(game.Get<TavrinUISystem>().TopMostMenu());
        if (leaving)
            game.player.PressKey(Key::Back);
        game.PutAway(60);
        ASSERT_TRUE(game.PlayUntil([&] { return game.player.Find("Splash") != nullptr; }));
        game.Start();
        game.CloseWelcome();
        ExpectAtRest();
    }
}
} // namespace
} // namespace Quendel
