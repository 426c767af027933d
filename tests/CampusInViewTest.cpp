// What the camera shows of the campus, in every shape of window.

#include "TestGame.h"

namespace Quendel
{
namespace
{
// Runs once for each window size listed at the end of the file. The size is set before the start,
// so the game begins in that shape, and the campus has no students. The helpers turn places in the
// world into pixels or shares of the window, where y grows upwards.
struct CampusInViewTest : testing::TestWithParam<std::pair<int, int>>
{
    CampusInViewTest()
    {
        game.clock.frame = 0.1;
        game.screen.size = {GetParam().first, GetParam().second};
        game.Start(TestSave("grown").WithStudents(0));
        game.Wait(1);
    }

    CameraService& Eye() { return game.Get<CameraService>(); }
    const TavrinZoneView& ViewOf(std::string_view id) { return *game.Zone(id).View(); }

    /// The lower left and the upper right of what the zone covers, in pixels.
    std::pair<vec2, vec2> Covered(std::string_view id)
    {
        // Starting from the wrong infinities lets the first point replace both. Without any point
        // the box stays inside out, and the share of the free space then comes out as minus
        // infinity, which fails.
        vec2 low(INFINITY), high(-INFINITY);
        for (const vec3 point : ViewOf(id).Outskirts())
        {
            const vec2 pixel(Eye().GetCamera().WorldToScreenPoint(point));
            low = glm::min(low, pixel);
            high = glm::max(high, pixel);
        }
        return {low, high};
    }

    bool Shows(std::string_view id)
    {
        const vec2 seen(Eye().GetCamera().WorldToViewportPoint(ViewOf(id).transform.WorldPosition()));
        // Clamping leaves a value as it is just when both coordinates lie between 0 and 1, so a
        // point on the edge counts as seen. This looks at the middle of the zone, not at its
        // outline.
        return seen == glm::clamp(seen, 0.0f, 1.0f);
    }

    float SheetTop(const std::string& menu)
    {
        return game.player.Find(menu + "/Sheet")->Get<RectTransform>().WorldCorners()[1].y;
    }

    void ExpectAboveTheSheetAndLarge(std::string_view id, const std::string& menu)
    {
        SCOPED_TRACE(id);
        const vec2 screen(game.screen.size);
        const float sheetTop = SheetTop(menu);
        const auto [low, high] = Covered(id);
        EXPECT_GE(low.x, 0);
        EXPECT_LE(high.x, screen.x);
        EXPECT_GE(low.y, sheetTop);
        EXPECT_LE(high.y, screen.y);
        // A building can't fit both directions at once, so the larger share counts. With a window
        // of 540 by 960 and a sheet up to 400, the free space is 540 by 560; a building of 420 by
        // 300 has the shares 0.78 and 0.54 and passes.
        const vec2 share = (high - low) / vec2(screen.x, screen.y - sheetTop);
        EXPECT_GT(std::max(share.x, share.y), 0.72f);
    }

    const std::vector<std::string> outermost{
        "T_FACULTY_ARTS", "T_FACULTY_SPORTS", "T_LIBRARY", "T_RESIDENCE", "T_CANTEEN", "T_GYM"};
    TestFolder profile;
    TestGame game{profile};
};

TEST_P(CampusInViewTest, ATappedBuildingFillsWhatItsMenuLeavesFree)
{
    const std::pair<const char*, const char*> cases[] = {{"T_FACULTY_PHILOSOPHY", "BuildMenu"},
        {"T_FACULTY_ARTS", "BuildMenu"}, {"T_RECTORATE", "BuildMenu"}, {"T_LIBRARY", "GenericZoneMenu"},
        {"T_CANTEEN", "GenericZoneMenu"}};
    for (const auto& [id, menu] : cases)
    {
        game.LookAt(id);
        game.TapBuilding(id);
        ExpectAboveTheSheetAndLarge(id, menu);
        game.Back();
    }
}

TEST_P(CampusInViewTest, ItIsFramedAnewWhenItsRoofComesBackAndWhenTheWindowTurns)
{
    const char* id = "T_FACULTY_MATHEMATICS";
    game.TapBuilding(id);
    game.Tap("UpgradeButton");
    // Without the roof the next line would measure the opened building again and prove nothing
    // about the new framing.
    ASSERT_TRUE(ViewOf(id).IsRoofBeingShown());
    ExpectAboveTheSheetAndLarge(id, "BuildMenu");

    // The menu stays open while 540 by 960 becomes 960 by 540. The helper reads the size afresh,
    // so it measures against the turned window.
    std::swap(game.screen.size.x, game.screen.size.y);
    game.Wait(0.6);
    ExpectAboveTheSheetAndLarge(id, "BuildMenu");
}

TEST_P(CampusInViewTest, NoDragBesideItsMenuLosesTheBuilding)
{
    const vec2 screen(game.screen.size);
    for (const auto& [id, menu] : {std::pair("T_CANTEEN", "GenericZoneMenu"), std::pair("T_FACULTY_ARTS", "BuildMenu")})
    {
        game.LookAt(id);
        game.TapBuilding(id);
        for (const vec2 way : {vec2(0, 1), vec2(0, -1)})
        {
            // Six drags of a fifth of the height add up to 1.2 windows, enough to push the
            // building out if nothing held the camera. The second direction goes on from where the
            // first ended.
            for (int i = 0; i < 6; ++i)
                game.player.Drag(screen * vec2(0.5f, 0.7f), screen * way * 0.2f, 3);
            EXPECT_TRUE(Shows(id)) << id << " towards " << way.y;
            const float middle = Eye().GetCamera().WorldToScreenPoint(ViewOf(id).transform.WorldPosition()).y;
            // The middle may dip a little behind the sheet: with its top at 400 pixels, 360 is the
            // limit.
            EXPECT_GT(middle, 0.9f * SheetTop(menu)) << id;
        }
        game.Back();
    }
}

TEST_P(CampusInViewTest, TheCountdownOfWhatIsBuiltInsideIsWellBelowTheTop)
{
    const std::pair<const char*, const char*> cases[] = {
        {"T_CANTEEN", "T_CANTEEN_TABLES"}, {"T_LIBRARY", "T_LIBRARY_SHELVES"}, {"T_GYM", "T_GYM_COURT"}};
    for (const auto& [building, inside] : cases)
    {
        game.LookAt(building);
        game.TapBuilding(building);
        EXPECT_LT(Eye().GetCamera().WorldToViewportPoint(ViewOf(inside).BuildIndicatorPosition()).y, 0.92f) << inside;
        game.Back();
    }
}

TEST_P(CampusInViewTest, ZoomedOutAllOfItFitsAndNoCornerLosesIt)
{
    Eye().SetZoomFactor(1);
    Eye().CenterOn(vec3(0), 0);
    for (const std::string& id : outermost)
        EXPECT_TRUE(Shows(id)) << id;

    for (const float zoom : {0.3f, 0.6f, 1.0f})
        for (const vec3 far : {vec3(-80, 0, -80), vec3(80, 0, -80), vec3(-80, 0, 80), vec3(80, 0, 80)})
        {
            Eye().SetZoomFactor(zoom);
            Eye().CenterOn(far, 0);
            // Which of them is still seen depends on the corner, so one is enough.
            EXPECT_TRUE(std::ranges::any_of(outermost, [&](const std::string& id) { return Shows(id); }))
                << zoom << " towards " << far.x << " " << far.z;
        }
}

INSTANTIATE_TEST_SUITE_P(Windows, CampusInViewTest,
    testing::Values(std::pair(540, 960), std::pair(540, 1200), std::pair(1024, 768), std::pair(1920, 1080)));
} // namespace
} // namespace Quendel
