// The player reads the day on the clock and in its menu, and repaints it.

#include "TestStudents.h"

#include "campus/research/InvestigationSystem.h"
#include "campus/schedule/Schedule.h"
#include "campus/zones/CanteenController.h"
#include "screens/schedule/ScheduleEditorSubmenu.h"
#include "screens/schedule/ScheduleSubmenu.h"
#include "world/queues/Queue.h"

namespace Quendel
{
namespace
{
// Block names in order, without hours: sleep to 7, free to 8, study to 12, meals to 14, study to
// 17, free to 22, then sleep.
constexpr auto usualDay = "Sleep Free Study Meals Study Free Sleep";

TestSave WithTheEditor()
{
    TestSave save = TestSave("grown").WithStudents(3);
    // The editor's button shows only once this research is done, so the save has it finished.
    save.City().investigations.InvestigationSaveModels = {{.Id = "I_EDITOR_SCHEDULE", .Level = 1}};
    return save;
}

/// With the editor open.
struct Planner : LivingCampus
{
    // Times are written as hour times 100 plus minutes, so 100 is one o'clock at night and 2230 is
    // half past ten in the evening.
    explicit Planner(int time = 100, const TestSave& save = WithTheEditor()) : LivingCampus(save, time)
    {
        Tap("ScheduleButton");
        Tap("EditorButton");
    }

    void Paint(const std::string& activity, std::initializer_list<int> hours)
    {
        // The activity stays picked for all the hours that follow. Each row is scrolled into view
        // first, as a tap needs it on the screen.
        player.Tap("Toggle_" + activity);
        for (const int hour : hours)
        {
            const std::string row = "Hour_" + std::to_string(hour);
            ScrollTo("HoursList", row);
            player.Tap(row);
        }
    }
    bool IsEditing() { return player.Find("Editor") != nullptr; }
    bool CanApply() { return CanTap("ApplyButton"); }
    std::string Day(const std::string& which)
    {
        Tap(which + "Tab");
        return player.TextOf(which + "Page/Blocks");
    }
    /// The hours that have a separator over them.
    std::string Boundaries()
    {
        // Separators and hour rows are children of the same parent, so an hour starts a block when
        // the child right before it is a separator. Hour_7 is then noted as " 7".
        const std::vector<RectTransform*>& all = player.Get("Hours").Get<RectTransform>().Children();
        std::string hours;
        for (size_t i = 1; i < all.size(); ++i)
            if (all[i - 1]->object.Find<ScheduleSeparatorWidget>())
                hours += Replace(all[i]->object.name, "Hour_", " ");
        return hours;
    }
};

TEST(ScheduleMenuTest, TheClockNamesWhatStartsAndOpensTheDayWhoseBlocksSpanTheirHours)
{
    LivingCampus campus(TestSave("grown").WithStudents(0), 1130);
    const auto tabWidth = [&] { return campus.player.Get("TopTab").Get<RectTransform>().Size().x; };
    // Measured before the activity changes, to compare with the tab once it has shrunk again.
    const float atRest = campus.player.Get("ScheduleButton").Get<RectTransform>().Size().x;
    campus.PlayTo(1205);
    EXPECT_EQ(campus.player.TextOf("TopTab"), "Meals");
    EXPECT_EQ(tabWidth(), 600);
    campus.Wait(2);
    EXPECT_LT(tabWidth(), atRest);

    campus.Tap("ScheduleButton");
    EXPECT_EQ(campus.player.TextOf("Blocks"), usualDay);
    EXPECT_FALSE(campus.player.Find("EditorButton")); // it takes the research
    EXPECT_FALSE(campus.player.Find("NextScheduleMessage"));
    const auto blocks = campus.player.Get("Blocks").FindAll<ScheduleTabWidget>();
    const auto hours = campus.player.Get("HourColumn").Get<RectTransform>().Children();
    ASSERT_EQ(hours.size(), 24u);
    // The hours at which the seven blocks of the usual day start. The top of each block has to lie
    // level with the row of its hour, give or take 3 pixels.
    for (size_t block = 0; const size_t start : {0u, 7u, 8u, 12u, 14u, 17u, 22u})
        EXPECT_NEAR(blocks[block++]->rect.WorldCorners()[1].y, campus.player.PlaceOf(*hours[start]).y, 3) << start;

    campus.PlayTo(1300);
    EXPECT_EQ(campus.player.TextOf("NowLine"), hours[13]->object.Get<Text>().GetText());
    EXPECT_NEAR(campus.player.PlaceOf("NowLine").y, campus.player.PlaceOf(*hours[13]).y, 3);
    campus.Tap("TomorrowTab");
    EXPECT_FALSE(campus.player.Find("NowLine"));
    // The research ends while the menu is open, and the button must appear without reopening it.
    campus.Get<InvestigationSystem>().Find("I_EDITOR_SCHEDULE")->FinishLevelUp();
    EXPECT_TRUE(campus.player.Find("EditorButton"));
}

TEST(ScheduleMenuTest, ADayThatBreaksRulesIsRefusedWithThem)
{
    Planner planner;
    planner.Tap("InfoButton");
    EXPECT_EQ(planner.player.TextOf("Requirements"), "4h 6h 1h 1h 0h");
    planner.Tap("InfoButton");
    EXPECT_FALSE(planner.player.Find("Requirements"));

    planner.Tap("Hour_3"); // with no activity picked
    EXPECT_FALSE(planner.CanApply());
    EXPECT_EQ(planner.Boundaries(), " 7 8 12 14 17 22");

    // Meals now run from 8 to 14, six hours where four are allowed, and study keeps only the three
    // from 14 to 17. Both rules are named, and the boundary at 12 is gone because equal neighbours
    // merge.
    planner.Paint("eat", {8, 9, 10, 11});
    EXPECT_EQ(planner.Boundaries(), " 7 8 14 17 22");
    planner.Tap("ApplyButton");
    EXPECT_EQ(planner.player.TextOf("Warnings"), "Study: at least 4 h a day Meals: at most 4 h a day");
    planner.Back();

    // Two hours back to study make five of study and four of meals, which is allowed again. The
    // five extra hours are one too many, so only that warning is left.
    planner.Paint("study", {8, 10});
    planner.Paint("extra", {0, 1, 18, 20, 23});
    EXPECT_EQ(planner.Boundaries(), " 2 7 8 9 10 11 14 17 18 19 20 21 22 23");
    planner.Tap("ApplyButton");
    EXPECT_EQ(planner.player.TextOf("Warnings"), "Extra: at most 4 h a day");
    planner.Tap("EditorWarningPopup/CloseButton");
    planner.Tap("CancelButton");
    planner.Tap("ConfirmButton");
    EXPECT_EQ(planner.Day("Tomorrow"), usualDay);
}

TEST(ScheduleMenuTest, LeavingAsksOnlyAfterPaintingAndExtraTimeNeedsTheLibrary)
{
    Planner planner(100, WithTheEditor().WithLevel("T_LIBRARY", 0));
    EXPECT_FALSE(planner.player.Find("Toggle_extra"));
    planner.Paint("free", {6});
    planner.Back();
    // Cancelling the question keeps the editor open with the painted hour; confirming it drops the
    // paint, and hour 6 is sleep again when the editor is next opened.
    planner.Tap("BinaryChoicePopup/CancelButton");
    EXPECT_EQ(planner.player.TextOf("Hour_6"), "06:00 Free");
    planner.Back();
    planner.Tap("ConfirmButton");
    EXPECT_FALSE(planner.IsEditing());

    planner.Tap("EditorButton");
    EXPECT_EQ(planner.player.TextOf("Hour_6"), "06:00 Sleep");
    EXPECT_FALSE(planner.CanApply());
    planner.Tap("CancelButton");
    EXPECT_FALSE(planner.IsEditing());
    EXPECT_FALSE(planner.player.Find("BinaryChoicePopup"));
}

TEST(ScheduleMenuTest, ADoubleClickOnApplyLeavesTheEditorClosed)
{
    Planner planner;
    planner.Paint("free", {6});
    // The second click comes when the editor is already closing, and must neither open it again
    // nor bring up another menu.
    planner.DoubleClick("ApplyButton");
    EXPECT_FALSE(planner.IsEditing());
    EXPECT_EQ(planner.OpenMenus(), "ScheduleMenu");
}

TEST(ScheduleMenuTest, AValidDayRunsFromMidnightAfterARestartAndTheCanteenFollowsIt)
{
    constexpr auto lateDinner = "Sleep Free Study Free Study Free Sleep Meals";
    Planner planner(2230);
    planner.Paint("free", {12, 13});
    planner.Paint("eat", {23});
    planner.Tap("ApplyButton");
    EXPECT_TRUE(planner.player.Find("NextScheduleMessage"));
    // The new day waits for midnight, so today's page still shows the old one.
    EXPECT_EQ(planner.Day("Today"), usualDay);
    EXPECT_EQ(planner.Day("Tomorrow"), lateDinner);
    planner.Quit();

    TestGame game(planner.profile);
    game.clock.frame = 0.25;
    game.Start();
    game.Tap("ScheduleButton");
    const auto isCanteenOpenAt = [&](int time) {
        // Dividing by 10 accepts the whole ten minutes, 2330 to 2339, since a frame can skip a
        // single minute. The clock only runs forward, so the order of the calls below matters:
        // tonight on the old day, then noon, night and past midnight on the new one.
        EXPECT_TRUE(game.PlayUntil([&] { return game.Get<TimeService>().GameTime() / 10 == time / 10; }, 400));
        return game.Zone<CanteenController>("T_CANTEEN").Queue().Controller()->IsOpen();
    };
    EXPECT_FALSE(isCanteenOpenAt(2330));
    EXPECT_FALSE(isCanteenOpenAt(1230));
    EXPECT_EQ(game.player.TextOf("Blocks"), lateDinner);
    EXPECT_FALSE(game.player.Find("NextScheduleMessage"));
    EXPECT_TRUE(isCanteenOpenAt(2330));
    EXPECT_FALSE(isCanteenOpenAt(10));
}

TEST(ScheduleMenuTest, ThoseWhoGetUpDuringABreakfastGoToIt)
{
    Planner planner(2300, WithTheEditor().WithStudents(20));
    // Hour 7 was free time right after sleep, so the meal now starts just as the students get up.
    // Painted before midnight, it already counts for the next morning.
    planner.Paint("eat", {7});
    planner.Tap("ApplyButton");
    planner.PlayTo(750);
    const auto* canteen = &planner.Zone("T_CANTEEN");
    const auto goesThere = [&](auto& student) { return student.ZoneAssociated().AssociatedZone() == canteen; };
    EXPECT_GE(planner.CountStudents(goesThere), 10);
}

TEST(ScheduleMenuTest, MidnightLeavesAnOpenEditorAsItIsAndRestoreBringsBackTheFirstDay)
{
    Planner planner(2330);
    planner.Paint("extra", {17});
    planner.Tap("ApplyButton");
    planner.Tap("EditorButton");
    planner.Paint("extra", {18});
    planner.Tap("RestoreButton");
    // Midnight makes the applied day with extra time at 17 today's. The hour painted at 18 was
    // never applied, so it may show only in the editor, where both hours form one block from 17 to
    // 19.
    planner.PlayTo(5); // under the question
    planner.Tap("BinaryChoicePopup/CancelButton");
    EXPECT_EQ(planner.player.TextOf("TodayPage/Blocks"), "Sleep Free Study Meals Study Extra Free Sleep");
    EXPECT_EQ(planner.Boundaries(), " 7 8 12 14 17 19 22");
    // Still one row for each hour, so the change of day has not built the list a second time.
    EXPECT_EQ(planner.player.Get("Hours").FindAll<ScheduleEditorWidget>().size(), 24u);

    planner.Tap("RestoreButton");
    planner.Tap("ConfirmButton");
    EXPECT_FALSE(planner.IsEditing());
    EXPECT_EQ(planner.Day("Tomorrow"), usualDay);
}
} // namespace
} // namespace Quendel
