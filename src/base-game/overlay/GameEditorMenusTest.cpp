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
        game.player.Press(vec2(x, game.screen.size.y - editor.Sizes().MenuY() - 15));
        game.player.Release();
        game.Wait(0.5);
        game.WaitForMenu();
        return game.Get<UserController>().GetIdUser();
    };

    const std::string first = game.Get<UserController>().GetIdUser();
    EXPECT_NE(userAfterButtonAt(40), first);
    EXPECT_EQ(userAfterButtonAt(110), first);
}
} // namespace
} // namespace Quendel
