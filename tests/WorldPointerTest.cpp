/*
 * Follows one marker through its life on a 540 by 960 screen: shown above a building, held at the
 * edge when the camera moves away, lifted over an open sheet, and hidden. Both callbacks write
 * into one string, so the test checks their order as well as their timing.
 */
#include "TestGame.h"
#include "screens/tutorial/Pointers.h"

namespace Quendel
{
namespace
{
TEST(WorldPointerTest, TheMarkerStaysInWhatTheScreensLeaveFree)
{
    TestFolder profile;
    TestGame game(profile);
    game.screen.size = {540, 960};
    game.Start(TestSave("grown"));
    const auto arrow = [&] { return game.player.PlaceOf("WorldPointerService/Arrow"); };
    const vec3 library = game.Zone("T_LIBRARY").View()->transform.WorldPosition();
    auto& pointer = game.Get<WorldPointerService>();
    std::string heard;

    game.LookAt("T_LIBRARY");
    pointer.ShowWorldPointer(library + vec3(0, 4, 0), [&] { heard += "shown "; });
    // The callback is due between 0.9 and 1.1 s, once the marker has appeared, and not when it is
    // asked for.
    game.Wait(0.9);
    EXPECT_EQ(heard, "");
    game.Wait(0.2);
    EXPECT_EQ(heard, "shown ");
    const vec2 above = arrow() - game.PixelOf("T_LIBRARY");
    EXPECT_NEAR(above.x, 0, 1);
    EXPECT_TRUE(above.y > 40 && above.y < 60) << above.y; // half an arrow, and it bobs
    game.Look("marker");

    game.Get<CameraService>().CenterOn(library + vec3(60, 0, 0), 0);
    game.Wait(0.1);
    EXPECT_LT(game.PixelOf("T_LIBRARY").x, 0);
    EXPECT_GT(arrow().x, 40);
    game.Look("marker-aside");

    game.LookAt("T_LIBRARY");
    game.TapBuilding("T_LIBRARY");
    EXPECT_GT(arrow().y - 40, game.player.Get("GenericZoneMenu/Sheet").Get<RectTransform>().WorldCorners()[1].y);
    game.Look("marker-sheet");

    pointer.HideWorldPointer([&] { heard += "hidden "; });
    game.Wait(1.1);
    EXPECT_EQ(heard, "shown hidden ");
    EXPECT_FALSE(game.player.Find("WorldPointerService/Arrow/Arrow"));
}
} // namespace
} // namespace Quendel
