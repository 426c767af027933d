/*
 * Plays the two demo scenes through simulated input, as a user would. The walk test types letters
 * and counts figures and walkers; the graph test clicks and reads the innermost state's name, the
 * cube's rotation and its tint.
 */
#include "engine/TestEngine.h"
#include "engine/look/Figure.h"
#include "engine/look/ModelRenderer.h"
#include "engine/navigation/Pathfinder.h"
#include "engine/platform/Input.h"
#include "world/graphs/Fsm.h"
#include "world/walk/UnitWalkSystem.h"

namespace Quendel
{
namespace
{
TEST(DemosTest, WalkersComeAndGoByKeyAndNeverStopOrStray)
{
    TestEngine engine;
    Scene& scene = engine.scenes.Load("WalkDemo");
    const auto type = [&](const char* keys) {
        engine.services.Get<Input>().SendText(keys);
        engine.frames.RunOne();
        return scene.FindAll<Figure>().size();
    };
    // Both letters arrive in one frame, and the demo looks for A first, so the D is passed over.
    // The next D then takes 51 back to 50.
    EXPECT_EQ(type("ad"), 51u);
    EXPECT_EQ(type("d"), 50u);

    const NavigationGraph& ground = engine.services.Get<Pathfinder>().Graph();
    for (int second = 0; second < 60; ++second)
    {
        engine.frames.Play(1);
        EXPECT_GE(scene.services.Get<UnitWalkSystem>().WalkingCount(), 46); // some wait a frame for their next path
        for (const Figure* figure : scene.FindAll<Figure>())
            EXPECT_TRUE(ground.IsWalkable(figure->transform.WorldPosition()));
    }
    // More presses than the 50 walkers: the last five find none left and must do no harm.
    for (int i = 0; i < 55; ++i)
        type("d");
    EXPECT_EQ(scene.services.Get<UnitWalkSystem>().WalkingCount(), 0);
}

TEST(DemosTest, ClicksLeadDownTheNestedGraphsAndUpAgain)
{
    TestEngine engine;
    Scene& scene = engine.scenes.Load("FsmDemo");
    Input& input = engine.services.Get<Input>();
    Fsm& root = *scene.FindBelow<Fsm>();
    const Transform& cube = scene.FindNamed("Cube")->transform;
    const Color& color = scene.FindBelow<ModelRenderer>()->tint;
    const auto click = [&](auto button) {
        input.Send(button);
        engine.frames.Play(0.1);
        return root.Innermost().Name();
    };
    // The demo takes the release of a pointer as its left click, hence Up.
    const PointerEvent left{PointerEvent::Up};
    // Turning about the cube's own Y axis keeps this true, while tipping it about X does not.
    const auto isUpright = [&] { return (cube.Rotation() * vec3(0, 1, 0)).y > 0.999f; };

    // A copy, because `color` refers to the live tint.
    const Color first = color;
    EXPECT_EQ(click(left), "Horizontal");
    EXPECT_TRUE(isUpright() && cube.WorldForward().z < 0.99f);
    EXPECT_EQ(click(left), "Vertical");
    EXPECT_FALSE(isUpright());
    click(Key::MiddleButton);
    EXPECT_EQ(color, first) << "only the outermost graph paints";

    EXPECT_EQ(click(Key::RightButton), "Horizontal");
    EXPECT_EQ(click(Key::RightButton), root.Name());
    EXPECT_EQ(cube.Rotation(), quat(1, 0, 0, 0));
    click(Key::MiddleButton);
    EXPECT_NE(color, first);
}
} // namespace
} // namespace Quendel
