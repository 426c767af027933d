/*
 * Opens the sample menus over a started campus and closes them with Back, the offer popup first
 * and the teachers menu under it; with both gone, the next Back asks whether to leave.
 */
#include "screens/samples/SampleMenus.h"

#include "TestGame.h"

namespace Quendel
{
namespace
{
TEST(SampleMenusTest, OpenOverTheRunningCampusAndTheThirdBackKeyAsksToQuit)
{
    TestFolder profile;
    TestGame game(profile);
    game.Start();
    game.Wait(1);
    OpenSampleMenus(game.Get<TavrinUISystem>());
    game.Wait(1);
    for (const char* top : {"SampleOfferPopup", "SampleTeachersMenu"})
    {
        EXPECT_TRUE(game.player.Find(top));
        game.Back();
        EXPECT_FALSE(game.player.Find(top));
    }
    EXPECT_FALSE(game.player.Sees("Leave the campus?"));
    game.Back();
    EXPECT_TRUE(game.player.Sees("Leave the campus?"));
}
} // namespace
} // namespace Quendel
