/*
 * Checks where the screen arrow comes to lie, on screens built from markup. Showing the pointer
 * merely stores a target or starts a move, so the tests play frames before they read positions
 * back. The fixture has a single target for direction, bounds and following, while the test with
 * neighbours builds its own dock to check what the arrow avoids.
 */
#include "engine/platform/Screen.h"
#include "screens/tutorial/Pointers.h"
#include "ui/TestMenus.h"

namespace Quendel
{
namespace
{
struct PointersTest : TestMenus
{
    PointersTest()
    {
        Start("", R"(<Stack id="target" x="0" y="0" width="300" height="100"/><ScreenPointerService/>)");
        target = &player.Get("Target").Get<RectTransform>();
        pointer = &scene->services.Get<ScreenPointerService>();
    }

    // In screen pixels, which is why Way divides by the canvas scale.
    vec2 Arrow() { return player.PlaceOf("ScreenPointerService/Arrow"); }
    /// From the middle of the target to that of the arrow, in canvas units.
    vec2 Way(float scale = 1) { return (Arrow() - player.PlaceOf("Target")) / scale; }
    void ExpectBesideTarget(float scale = 1)
    {
        // Clear on one axis is enough. For the target of 300 by 100, a way of (102, 102) leaves
        // (-48, 52), and 52 passes.
        const vec2 beyond = glm::abs(Way(scale)) - target->Size() / 2.0f;
        EXPECT_GE(std::max(beyond.x, beyond.y), 40); // only its tip covers the target
    }

    Ref<RectTransform> target;
    ScreenPointerService* pointer = nullptr;
};

TEST_F(PointersTest, TheArrowPointsFromTheSideOfTheMiddleAndStaysOnTheScreen)
{
    struct Case
    {
        vec2 at; // from the middle of the screen
        vec2 side;
        float degrees;
    };
    // The sign of each side follows from the target's place: one at the lower left has its arrow
    // to the upper right. The angle is that of the same direction.
    for (const auto& [at, side, degrees] : {
             Case{{0, 0}, {1, 1}, 45},
             Case{{-380, -900}, {1, 1}, 45},
             Case{{-380, 900}, {1, -1}, -45},
             Case{{380, -900}, {-1, 1}, 135},
             Case{{380, 900}, {-1, -1}, -135},
         })
    {
        SCOPED_TRACE(testing::Message() << at.x << " " << at.y);
        target->SetAnchoredPosition(at);
        pointer->ShowScreenPointer(target->object);
        // From the second case on, the arrow is already visible and takes half a second to leave
        // before it appears at the new place.
        engine.frames.Play(1);
        EXPECT_EQ(glm::sign(Way()), side);
        ExpectBesideTarget();
        const vec2 arrow = Arrow();
        // 88 is half the arrow's length, so its ends stay on the screen too.
        EXPECT_TRUE(arrow.x > 88 && arrow.x < 1080 - 88 && arrow.y > 88 && arrow.y < 1920 - 88);
        // PointAt turns the outer object, the parent of the one that bobs.
        const quat turn = player.Get("ScreenPointerService/Arrow").Parent()->transform.Rotation();
        EXPECT_NEAR(glm::degrees(glm::roll(turn)), degrees, 0.1);
    }
}

/// Whoever sees an arrow takes what lies under it for its target.
TEST(PointersAmongOthersTest, TheArrowLiesOnNoNeighbourAndHidesNoText)
{
    struct Dock : TestMenus
    {
        Dock()
        {
            std::string row;
            for (const char* name : {"One", "Two", "Three"})
                row += "<Button name=\"" + std::string(name) + "\" width=\"170\" height=\"170\"/>";
            // The buttons of the row are just 4 units apart, so an arrow beside one would lie on
            // the next. The number begins 12 units above the wide button, where an arrow could
            // easily cover it.
            Start("",
                "<Row left=\"20\" bottom=\"0\" gap=\"4\">" + row + "</Row>" +
                    R"(<Button name="Wide" left="20" right="20" bottom="600" height="128"/>
                    <Text name="Number" left="300" bottom="740" text="1,200"/><ScreenPointerService/>)");
        }
        // The test framework declares this as pure virtual, and without it the local fixture could
        // not be created by hand.
        void TestBody() override {}
        UIExtensions::Box On(const char* name)
        {
            return UIExtensions::TransformBoundsTo(
                &player.Get(name).Get<RectTransform>(), player.Get("ScreenPointerService").Get<RectTransform>());
        }
    } dock;
    for (const std::string target : {"One", "Two", "Three", "Wide"})
    {
        dock.scene->services.Get<ScreenPointerService>().ShowScreenPointer(dock.player.Get(target));
        // Covers the half second of the move and the looks that follow it.
        dock.engine.frames.Play(2);
        const vec2 arrow = dock.On("ScreenPointerService/Arrow").Center();
        for (const std::string other : {"One", "Two", "Three", "Wide", "Number"})
        {
            const UIExtensions::Box box = dock.On(other.c_str());
            // The clamp gives the point of the box nearest to the arrow's middle. If the arrow's
            // middle is inside the box, the distance is 0 and the check fails.
            if (other != target)
                EXPECT_GT(glm::distance(arrow, glm::clamp(arrow, box.min, box.max)), 60) << target << " " << other;
        }
    }
    // While the target is away, a neighbour comes to where the arrow was.
    dock.player.Get("Number").Get<RectTransform>().SetAnchoredPosition(
        dock.On("ScreenPointerService/Arrow").Center() - dock.On("Number").Center());
    GameObject& wide = dock.player.Get("Wide");
    // Going away is what refills the looks here: the button comes back with the same box, so a
    // comparison of boxes alone would not start a new search.
    wide.SetActive(false);
    dock.engine.frames.Play(1);
    wide.SetActive(true);
    dock.engine.frames.Play(2);
    const UIExtensions::Box number = dock.On("Number");
    const vec2 arrow = dock.On("ScreenPointerService/Arrow").Center();
    EXPECT_GT(glm::distance(arrow, glm::clamp(arrow, number.min, number.max)), 60);
}

TEST_F(PointersTest, TheArrowFollowsItsTargetAndGoesWithIt)
{
    pointer->ShowScreenPointer(target->object);
    engine.frames.Play(1);
    for (const glm::ivec2 size : {glm::ivec2(540, 960), glm::ivec2(1280, 720)})
    {
        engine.services.Get<Screen>().size = size;
        target->SetAnchoredPosition({200, 300});
        // A single frame has to be enough, as the arrow follows without a tween.
        engine.frames.RunOne();
        // The canvas is 1080 by 1920 units. At 540 by 960 the scale is a half, and at 1280 by 720
        // the height decides, which gives 0.375.
        ExpectBesideTarget(size.x == 540 ? 0.5f : 720 / 1920.0f);
    }
}
} // namespace
} // namespace Quendel
