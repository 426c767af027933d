/*
 * Plays the Player and InApp menus inside a whole example game and checks the user id and the
 * balances that result. Both tests load the Overlay scene, show the editor directly instead of by
 * a long press, and push the menu by name. They press at pixel offsets below the menu bar, so
 * moving a row in these menus means changing the numbers here.
 */
#include "base-game/example/TestExample.h"
#include "base-game/overlay/GameEditor.h"

namespace Quendel
{
namespace
{
TEST(GameEditorMenus, RegisterMakesANewUserAndReloginLeadsBackToTheOld)
{
    TestFolder profile;
    TestExample game(profile);
    game.log.expectsErrors = true; // each restart is one
    GameEditor& editor = *game.scenes.Load("Overlay", &game.Boot()).FindBelow<GameEditor>();
    game.Wait(0.1);
    editor.isShown = true;
    editor.PushMenu("Player");
    const auto userAfterButtonAt = [&](float x) {
        game.Wait(0.1);
        // Screen points count from the bottom, so this is 15 pixels below the bar: the first row,
        // with Register at 40 and Relogin at 110.
        game.player.Press(vec2(x, game.screen.size.y - editor.Sizes().MenuY() - 15));
        game.player.Release();
        game.Wait(0.5);
        game.WaitForMenu();
        return game.Get<UserController>().GetIdUser();
    };

    const std::string first = game.Get<UserController>().GetIdUser();
    EXPECT_NE(userAfterButtonAt(40), first);
    // The menu filled its field before Register was pressed, and Register leaves the field alone,
    // so Relogin still goes back to the first account.
    EXPECT_EQ(userAfterButtonAt(110), first);
}

TEST(GameEditorMenus, TheInAppPanelBuysPacksForMoneyAndForGems)
{
    TestFolder profile;
    TestExample game(profile);
    GameEditor& editor = *game.scenes.Load("Overlay", &game.Boot()).FindBelow<GameEditor>();
    game.Wait(0.1);
    editor.isShown = true;
    editor.PushMenu("InApp");
    const auto click = [&](float down) {
        game.Wait(0.1);
        game.player.Tap(vec2(40, game.screen.size.y - editor.Sizes().MenuY() - down));
        game.Wait(0.6);
        game.Look("panel" + std::to_string(static_cast<int>(down)));
    };

    // The lower section opens first, because its rows then leave the header of InApps at 50.
    click(85); // the section InGames, then its pack
    click(150);
    EXPECT_EQ(game.Balance("gems"), 48);
    EXPECT_EQ(game.Balance("wood"), 700);

    click(50); // the section InApps, then its first pack
    click(115);
    editor.isShown = false;
    game.Tap("StoreBuyButton");
    game.Wait(1);
    // The 48 gems left from before and 50 from the pack.
    EXPECT_EQ(game.Balance("gems"), 98);
}
} // namespace
} // namespace Quendel
