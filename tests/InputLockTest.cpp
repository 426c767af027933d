/*
 * Checks the input lock from two sides, first by calls to the service and then through steps that
 * a student's state graph runs. Both tests judge a lock by tapping a building or button and
 * looking for the menu behind it, so the filter is tested together with the call that set it.
 */
#include "TestStudents.h"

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
    // The callback fails the test if it ever runs. It is called by hand after the unlock, so the
    // test passes only if UnlockInput has dropped the listener too.
    screens.onTouchHandled.Call(&input, [] { ADD_FAILURE() << "a lesson that is over still listens"; });
    input.UnlockInput();
    game.TapBuilding("T_FACULTY_MATHEMATICS");
    EXPECT_TRUE(game.player.Find("BuildMenu"));
    EXPECT_TRUE(screens.clickableWithoutCallbackObjects.empty());
    screens.onTouchHandled();
}

TEST(InputLockTest, AGraphLocksEverythingOrAllButOneButtonAndUnlocks)
{
    LivingCampus campus(TestSave("grown").WithStudents(0), 1200);
    StudentController& runsTheGraph = campus.NewStudent();
    const std::pair<const char*, bool> cases[] = {
        {"<LockInput/>", false},
        {R"(<LockInputToElement ElementName="EnergyPlusButton"/>)", true},
        {R"(<LockInputToElement ElementName="T_GYM"/>)", false},
        {"<LockInput/><UnlockInput/>", true},
    };
    for (const auto& [steps, opens] : cases)
    {
        campus.Ask(runsTheGraph, steps);
        campus.Tap("EnergyPlusButton");
        EXPECT_EQ(campus.player.Find("EnergyMenu") != nullptr, opens) << steps;
        // A menu left open would be found again by the next case, which may expect none.
        if (opens)
            campus.Back();
    }
}
} // namespace Quendel
