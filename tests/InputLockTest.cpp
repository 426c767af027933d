#include "TestGame.h"

#include "campus/tutorial/InputService.h"
#include "engine/canvas/FilteredInputModule.h"

namespace Quendel
{
TEST(InputLockTest, OnlyTheLastNamedElementAnswersUntilOneUnlockClearsEverything)
{
    TestFolder profile;
    TestGame game(profile);
    game.Start(TestSave("grown"));
    game.Wait(1);
    auto& input = game.Get<InputService>();
    auto& screens = game.Get<FilteredInputModule>();

    input.LockInput("T_FACULTY_MATHEMATICS");
    input.LockInput("T_GYM");
    game.TapBuilding("T_FACULTY_MATHEMATICS");
    EXPECT_FALSE(game.player.Find("BuildMenu"));

    screens.clickableWithoutCallbackObjects = {"SkipButton"};
    screens.onTouchHandled.Call(&input, [] { ADD_FAILURE() << "a lesson that is over still listens"; });
    input.UnlockInput();
    game.TapBuilding("T_FACULTY_MATHEMATICS");
    EXPECT_TRUE(game.player.Find("BuildMenu"));
    EXPECT_TRUE(screens.clickableWithoutCallbackObjects.empty());
    screens.onTouchHandled();
}
} // namespace Quendel
