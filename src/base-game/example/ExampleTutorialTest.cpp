/*
 * Plays the tutorial over several games that share one folder. Start closes the running game
 * before it opens the next, so a lesson that continues there must come from what was saved.
 * Progress is read from the hints on the screen and from the completion event.
 */
#include "base-game/example/TestExample.h"

namespace Quendel
{
namespace
{
class ExampleTutorialTest : public testing::Test
{
protected:
    void Start()
    {
        game.reset();
        game.emplace(profile, nullptr, true);
    }

    TestFolder profile;
    std::optional<TestExample> game;
};

TEST_F(ExampleTutorialTest, StoppedInTheMiddleItResumesThereAndThenStaysCompleted)
{
    Start();
    game->Look("tutorial-welcome");
    // Not the button the lesson asks for, so the levels must stay closed and the hint must stay.
    game->Tap("LevelsButton");
    game->player.PressKey(Key::Back);
    game->Wait(0.4);
    EXPECT_FALSE(game->player.Sees("Level 0"));
    EXPECT_TRUE(game->player.Sees("Tap Buildings"));
    game->Tap("BuildingsButton");
    game->Look("tutorial-tester");
    game->Tap("CloseButton");
    EXPECT_TRUE(game->player.Sees("Now tap Inventory"));

    Start();
    EXPECT_TRUE(game->player.Sees("Now tap Inventory"));
    game->Tap("BuildingsButton");
    EXPECT_FALSE(game->player.Sees("Building tester"));
    game->Tap("InventoryButton");
    EXPECT_TRUE(game->player.Sees("Equipment"));
    EXPECT_FALSE(game->player.Find("HintLabel"));
    EXPECT_EQ(game->analytics.All<TutorialCompletionEvent>().size(), 1u);

    // This game has analytics of its own, so the empty list shows that completion is not reported
    // again.
    Start();
    EXPECT_FALSE(game->player.Find("HintLabel"));
    game->Tap("LevelsButton");
    EXPECT_TRUE(game->player.Sees("Level 0"));
    EXPECT_TRUE(game->analytics.All<TutorialCompletionEvent>().empty());
}

TEST_F(ExampleTutorialTest, ARestartInALessonBeginsThatLessonAgain)
{
    Start();
    game->Tap("BuildingsButton");
    // Buildings is open but not yet closed, so the lesson is unfinished and starts over from its
    // first hint.
    game->Get<RestartManager>().Restart();
    game->Wait(0.5);
    game->WaitForMenu();
    EXPECT_TRUE(game->player.Sees("Tap Buildings"));
    game->Tap("BuildingsButton");
    EXPECT_TRUE(game->player.Sees("close it with the cross"));
}
} // namespace
} // namespace Quendel
