// The example's spin and its video button, against its real server.

#include "base-game/example/TestExample.h"
#include "engine/look/Figure.h"

namespace Quendel
{
namespace
{
TEST(ExampleSpinTest, EachSpinShowsOnlyItsOwnPrizesWhichTheServerKeeps)
{
    TestFolder profile;
    // Counted outside the block, because the second game is checked against them after the first
    // has closed at the block's end.
    int supplies = 0, heroes = 0;
    {
        TestExample game(profile);
        const auto figures = [&] { return game.scenes.Root().FindAll<Figure>(Which::All).size(); };
        game.Tap("GachaButton");
        // A spin costs at least 2 gems on balance, so 50 gems are gone after 23 spins at the
        // latest. The limit of 30 just ends the loop if the balance fails to fall.
        while (game.Balance("gems") >= 5 && supplies + heroes < 30)
        {
            game.Tap("SpinButton");
            const bool isHero = game.player.Find("GachaMenu/Preview");
            ++(isHero ? heroes : supplies);
            ASSERT_EQ(game.player.TextOf("IconGrid"), isHero ? "3" : "100 40");
            // A hero stands in the preview as one figure. Supplies have none, so the figure of an
            // earlier hero must be gone by then.
            ASSERT_EQ(figures(), isHero ? 1u : 0u);
            game.Look(isHero ? "spin-hero" : "spin-supplies");
        }
        EXPECT_TRUE(supplies > 0 && heroes > 0);
        game.Tap("SpinButton");
        EXPECT_EQ(game.player.TextOf("GachaMenu/ResultLabel"), "You can't pay for a spin");

        game.Tap("GachaMenu/CloseButton");
        game.Tap("GachaButton");
        EXPECT_EQ(game.player.TextOf("IconGrid"), "");
        EXPECT_EQ(figures(), 0u);
    }
    TestExample game(profile);
    // A spin costs 5 gems. A hero comes with 3, the number in the grid, which leaves a cost of 2.
    EXPECT_EQ(game.Balance("gems"), 50 - 5 * supplies - 2 * heroes);
    EXPECT_EQ(game.Balance("wood"), 500 + 100 * supplies);
    EXPECT_EQ(game.Balance("HERO"), heroes);
}

TEST(ExampleSpinTest, TheMainMenuPlaysAVideo)
{
    TestFolder profile;
    TestExample game(profile);
    game.Look("navigation");
    // Closes the navigation menu, which lies over the main menu and its video button.
    game.player.PressKey(Key::Back);
    game.Wait(0.5);
    game.Tap("VideoButton");
    game.Wait(1);
    game.Look("video");
    EXPECT_EQ(game.player.TextOf("VideoLabel"), "Watched today: 1");
    EXPECT_EQ(game.analytics.All<VideoAdEvent>().back().Id(), "Saw:IronSource:MAIN_MENU:VIDEO");
}
} // namespace
} // namespace Quendel
