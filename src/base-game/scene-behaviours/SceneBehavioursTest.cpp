/*
 * Loads small scenes from text, plays some frames and checks what the scene components have done
 * to objects, shader values and pixels. The components are reached by their names in the scene, or
 * through an interface such as IDragHandler, as their classes are private to their files. The
 * tests share an engine fixture with a two-state animator controller that starts in "close".
 */
#include "base-game/scene-behaviours/AnimatorBehaviours.h"
#include "engine/TestEngine.h"
#include "engine/canvas/PointerHandlers.h"
#include "engine/graphics/Display.h"
#include "engine/look/Animator.h"
#include "engine/look/ShaderGlobals.h"

namespace Quendel
{
namespace
{
struct SceneBehaviours : testing::Test
{
    SceneBehaviours()
    {
        // Written before a test loads its scene, whose animators name this controller.
        engine.files.Write("animators/test.xml", R"(<Animators>
            <Controller id="TestDoor" start="close"><State id="close"/><State id="open"/></Controller></Animators>)");
    }

    TestEngine engine;
};

struct FinishedAnimationsLog : Component, IAnimationFinishedListener
{
    // Strings the states together, so a second report would show as "openopen".
    void OnAnimationFinished(const std::string& state) override { states += state; }
    std::string states;
};
// Lets the scene text below create it by name.
const Registered<FinishedAnimationsLog> finishedAnimationsLog;

TEST_F(SceneBehaviours, AStateSwitchesItsObjectsAndTellsOfItsEnd)
{
    Scene& scene = engine.Load(R"(
        <FinishedAnimationsLog><Animator controller="TestDoor">
          <Object id="bolt"/> <Object><Object id="bell" active="false"/></Object> <Object id="light" active="false"/>
          <DisableChildObjects state="open" objectNames="Bolt"/>
          <EnableChildObjects state="open" objectNames="Bell" onEnter="false" onExit="true"/>
          <ShowChildObjects state="close" objectNames="Nothing Light"/>
          <AnimationFinishedInformer state="open"/>
        </Animator></FinishedAnimationsLog>)");
    const auto active = [&] {
        std::string names;
        // An inactive object is not found here and adds nothing, so the string holds just the
        // active ones.
        for (const char* name : {"Bolt", "Bell", "Light"})
            names += scene.FindNamed(name) ? name : "";
        return names;
    };
    Animator& animator = *scene.FindBelow<Animator>();

    // The first state counts as entered: Light, inactive in the scene, is already on.
    EXPECT_EQ(active(), "BoltLight");
    animator.Play("open");
    // Entering "open" disables Bolt, and leaving "close" hides Light. Bell waits for the end of
    // "open".
    EXPECT_EQ(active(), "");
    animator.Play("close");
    // Leaving "open" enables Bell and entering "close" shows Light, while Bolt stays off because
    // nothing enables it again.
    EXPECT_EQ(active(), "BellLight");
    // The listener is on the object above the animator, which has none itself.
    EXPECT_EQ(scene.FindBelow<FinishedAnimationsLog>()->states, "open");
}

TEST_F(SceneBehaviours, ADoorStaysOpenUntilTheLastActivatorHasGone)
{
    Scene& scene = engine.Load(R"(
        <DoorSensor with="BoxCollider DoorView Animator" controller="TestDoor" size="3 3 3"/>
        <SphereCollider id="cat" isBody="true"/>
        <SphereCollider id="ann" with="DoorActivator" isBody="true" position="9 0 0"/>
        <SphereCollider id="bob" with="DoorActivator" isBody="true" position="9 0 0"/>)");
    const auto stateAfter = [&](const char* name, float x) {
        scene.FindNamed(name)->transform.SetPosition({x, 0, 0});
        engine.frames.Play(0.3);
        return scene.FindBelow<Animator>()->State().id;
    };

    // The cat is a body inside the sensor, but has no DoorActivator, so the door stays closed.
    EXPECT_EQ(stateAfter("Cat", 0), "close");
    EXPECT_EQ(stateAfter("Ann", 0), "open");
    EXPECT_EQ(stateAfter("Bob", 1), "open");
    // Ann is out at 9, but Bob at 1 is still within the sensor, which reaches 1.5 to each side.
    EXPECT_EQ(stateAfter("Ann", 9), "open");
    // He is destroyed while inside, and his collider must still be reported as leaving. The cat's
    // move to where it already stands only lets frames pass.
    scene.FindNamed("Bob")->Destroy();
    EXPECT_EQ(stateAfter("Cat", 0), "close");
}

TEST_F(SceneBehaviours, DayCyclePlanesAndTurningFollowTheirSettings)
{
    Scene& scene = engine.Load(R"(
        <SetDayCycleTime secondsPerDay="4"/>
        <SetMaskPlanes plane2Position="1 2 3" plane2Rotation="90 0 0"/>
        <Rotate id="vane" Axis="0 1 0" RotationSpeed="18"/>)");
    engine.frames.Play(5);

    const auto& globals = engine.services.Get<ShaderGlobals>();
    // After 5 seconds of a 4-second day, 1 second of the second day has passed: 1 / 4 = 0.25.
    EXPECT_NEAR(globals.GetFloat("_CyclePosition"), 0.25, 0.01);
    EXPECT_EQ(globals.GetVector("_Plane2Position"), vec4(1, 2, 3, 0));
    // The normal of an unturned plane points up along y, and 90 degrees about x turn it to z.
    EXPECT_NEAR(globals.GetVector("_Plane2Normal").z, 1, 1e-5);
    // 18 degrees a second for 5 seconds make 90, which turn forward from z to x.
    EXPECT_NEAR(scene.FindNamed("Vane")->transform.WorldForward().x, 1, 0.01);
}

TEST_F(SceneBehaviours, ADragTurnsTheTargetAboutItsOwnUpAxis)
{
    Scene& scene =
        engine.Load(R"(<RotateTargetByTouch> <Object id="target" rotation="0 0 90"/> </RotateTargetByTouch>)");
    // The 90 pixels sideways turn it by -90 degrees, and the 30 upright ones do nothing. The
    // target lies on its side, so its forward ends at -y. About the world's up axis it would end
    // at -x.
    scene.FindBelow<IDragHandler>()->OnDrag({.delta = {90, 30}});
    EXPECT_NEAR(scene.FindNamed("Target")->transform.WorldForward().y, -1, 1e-5);
}

TEST_F(SceneBehaviours, AnImageEffectChangesThePicture)
{
    engine.screen.size = {16, 16};
    engine.files.Write("shaders/negative.frag", R"(
        precision mediump float; in vec2 uv; uniform sampler2D picture; out vec4 color;
        void main() { color = vec4(1.0 - texture(picture, uv).rgb, 1.0); })");
    auto& display = engine.services.Get<Display>();
    // Taken before the effect exists, to compare with. It is empty where there is no OpenGL, and
    // the test is then skipped.
    const std::optional<Snapshot> plain = display.TakeSnapshot();
    if (!plain)
        GTEST_SKIP() << "no OpenGL";

    engine.Load(R"(<CameraImageEffect EffectMaterial="negative"/>)");
    // The shader gives 1 minus each color value, so a byte of 200 would become 55.
    EXPECT_EQ(display.TakeSnapshot()->pixels[1], 255 - plain->pixels[1]);
}
} // namespace
} // namespace Quendel
