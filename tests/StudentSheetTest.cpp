// What a student's or a graduate's sheet says of energy and of a competition.

#include "TestContests.h"

#include "engine/canvas/Slider.h"
#include "screens/students/StudentWidgets.h"
#include "ui/shell/TavrinUISystem.h"

namespace Quendel
{
namespace
{
TEST(StudentSheetTest, EachQuarterOfEnergyBeginsTheNextWord)
{
    const std::pair<float, std::string> cases[] = {
        {0, "EXHAUSTED"}, {0.249f, "EXHAUSTED"}, {0.25f, "TIRED"}, {0.5f, "ACTIVE"}, {0.75f, "FRESH"}, {1, "FRESH"}};
    for (const auto& [energy, word] : cases)
        EXPECT_EQ(StudentFullInfoWidget::GetStudentEnergyText(energy), "UI_STUDENT_ENERGY_" + word);
}

using GraduateSheetTest = TestContests;

TEST_F(GraduateSheetTest, CountsDownItsCompetition)
{
    AddGraduate("ada", 100);
    AddGraduate("bob", 100);
    // Ada's contest lasts 70 s and all of them are left, so a label of 35s must go with half a
    // bar.
    AddStarted(70, 70, {"ada"});
    Start();

    auto& screen = game->Get<TavrinUISystem>().object.Make<StudentFullInfoScreenWidget>("StudentFullInfoScreenWidget");
    // The frames drive the screen through this callback, so waiting in the game is what moves its
    // countdown.
    game->frames.On(Frames::Components, &screen, [&](float seconds) { screen.Tick(seconds); });
    screen.Initialize(true);
    screen.Show();
    const auto show = [&](const char* id) {
        screen.Sheet().SetGraduate(*Graduate(id));
        game->Wait(0.3);
    };
    const auto bar = [&] { return game->player.Get("DurationSlider").Get<Bar>().Value(); };

    show("bob");
    EXPECT_EQ(game->player.TextOf("AvailabilityBar"), "Ready for a contest");
    EXPECT_FALSE(game->player.Find("FatigueBar"));

    show("ada");
    EXPECT_TRUE(game->player.TextOf("AvailabilityBar").starts_with("At a contest 1m "));
    EXPECT_FLOAT_EQ(bar(), 0.16f);
    ASSERT_TRUE(game->PlayUntil([&] { return game->player.TextOf("TimeLabel") == "35s"; }, 60));
    EXPECT_FLOAT_EQ(bar(), 0.5f);
    // From 35 s left, 40 s run 5 s past the end: the label stops at 0s and the bar at full.
    game->Wait(40);
    EXPECT_EQ(game->player.TextOf("AvailabilityBar"), "At a contest 0s");
    EXPECT_EQ(bar(), 1);
}
} // namespace
} // namespace Quendel
