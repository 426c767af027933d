/*
 * Plays pointer, wheel and touch input against a small scene and checks where the camera ends up
 * and which objects get selected. The fixture loads the scene, starts the services and ticks the
 * camera with the engine's frames; the tests then act through TestPlayer, raw Input or
 * CameraService. They measure by LookAt, the ground in the middle of the view, and by PixelOf, the
 * screen position of a world point. Time passes only when a test plays frames, so input shows its
 * effect after that.
 */
#include "engine/TestEngine.h"
#include "engine/canvas/TestPlayer.h"
#include "engine/look/Camera.h"
#include "world/camera/CameraService.h"
#include "world/graphs/Fsm.h"
#include "world/graphs/GraphLibrary.h"
#include "world/selection/SelectService.h"

namespace Quendel
{
namespace
{
/// The campus's camera over two houses, with a panel along the lower edge of the screen.
struct CameraTest : testing::Test, Referable
{
    CameraTest()
    {
        scene.services.Bind<SelectService>();
        scene.services.Get<SelectService>().onSceneObjectSelected.Call(this, &CameraTest::OnSceneObjectSelected);
        scene.services.Get<SelectService>().Initialize();
        camera.Initialize();
        // Tick is hooked up here by hand, so following and gliding go on whenever a test plays
        // frames.
        engine.frames.On(Frames::Components, this, [this](float seconds) { camera.Tick(seconds); });
        engine.frames.RunOne();
    }

    void OnSceneObjectSelected(GameObject& object) { selected += object.name + " "; }

    vec3 LookAt() const { return camera.ViewportToWorldPoint(vec2(0.5f)); }
    vec2 PixelOf(vec3 point) const { return vec2(camera.GetCamera().WorldToScreenPoint(point)); }
    float Distance() const { return glm::distance(LookAt(), camera.GetCamera().transform.WorldPosition()); }
    /// How far a swipe from there moves the view.
    float Swipe(vec2 from = middle)
    {
        const vec3 before = LookAt();
        player.Drag(from, {40, 0});
        // The 4 seconds let the glide run, so the result covers both the drag and what follows it.
        // A locked camera must give 0.
        engine.frames.Play(4);
        return glm::distance(before, LookAt());
    }
    void Wheel(float notches)
    {
        engine.services.Get<Input>().SendWheel(notches);
        engine.frames.RunOne();
    }

    // The panel is 300 high, so a pointer at height 100 is on it and one at 960 is well above it.
    static constexpr vec2 middle{540, 960}, onPanel{540, 100};

    // The members are initialised in the order they stand here, before the constructor's body: the
    // scene needs the engine, and the camera needs the scene.
    TestEngine engine{{.templates = R"(<Template id="Tour"><Fsm graph="Tour" isManualUpdate="false"/></Template>)"}};
    // The camera starts out looking at the world's origin: with a pitch of 45 degrees and a
    // distance of 136 its height is 136 * sin 45 = 96.17. The tests use this when they compare
    // LookAt with vec3(0).
    Scene& scene = engine.Load(R"(
        <Object>
          <Camera with="CameraInsideVolume3d CameraBounds3dZoom CameraGameInstaller" position="18.35 96.17 94.4"
                  rotation="45 191 0" Distance="136" checkUiItself="true" minimumZoom="0.4" maximumZoom="1.2"
                  ReducePinchFactor="4000" leftPlane="left" rightPlane="right" bottomPlane="bottom" topPlane="top"/>
          <Object id="left" position="-36 0 0" rotation="0 191 0"/>
          <Object id="right" position="36 0 0" rotation="0 191 0"/>
          <Object id="bottom" position="0 0 46" rotation="-45 191 0"/>
          <Object id="top" position="0 0 -32" rotation="-45 191 0"/>
        </Object>
        <BoxCollider name="House" layer="Gameplay" size="8 4 8" isTrigger="true">
          <WorldLabel position="13 2 0" width="20" height="20" fill="paper"/>
        </BoxCollider>
        <BoxCollider name="Hut" layer="Gameplay" size="8 4 8" position="10 0 0"/>
        <BoxCollider name="Cloud" size="90 1 90" position="0 20 0"/>
        <BoxCollider name="Shed" layer="Gameplay" size="90 1 30" position="0 0 45"/>
        <Canvas><Image fill="paper" left="0" right="0" bottom="0" height="300"/></Canvas>)");
    CameraService& camera = scene.services.Get<CameraService>();
    TestPlayer player{engine};
    std::string selected;
};
} // namespace

// The ground point first held must stay within a pixel of the finger. The second swipe is released
// while moving, so the view must go on by more than 3 units, end at rest, keep its distance and
// select nothing.
TEST_F(CameraTest, TheGroundFollowsTheFingerAndGlidesOnAfterIt)
{
    const vec3 held = LookAt();
    player.Press(middle);
    player.MoveTo(middle + vec2(200, -100));
    engine.frames.Play(1);
    EXPECT_LT(glm::distance(PixelOf(held), middle + vec2(200, -100)), 1);
    player.Release();

    player.Drag(middle, {-100, 0});
    const vec3 released = LookAt();
    engine.frames.Play(4);
    EXPECT_GT(LookAt().x, released.x + 3);
    EXPECT_EQ(scene.FindBelow<CameraBounds3d>()->Status(), CameraBounds3d::enumStatus::NONE);
    EXPECT_NEAR(Distance(), 136, 0.01);
    EXPECT_EQ(selected, "");
}

// Press, move and release arrive within one frame of 0.1 s. After that frame the held ground must
// already be at the release point, 200 pixels away; one frame later it must be more than 300 away,
// which only a glide explains. The second round swipes the other way while the first glide may
// still run.
TEST_F(CameraTest, ASwipeThatIsShorterThanAFrameMovesTheGroundAndTurnsAGlideAround)
{
    engine.clock.frame = 0.1;
    Input& input = engine.services.Get<Input>();
    for (const vec2 way : {vec2(200, 0), vec2(-200, 0)})
    {
        const vec3 held = scene.FindBelow<CameraBounds3d>()->GroundAt(middle);
        input.Send({PointerEvent::Down, middle});
        input.Send({PointerEvent::Move, middle + way / 2.0f});
        input.Send({PointerEvent::Up, middle + way});
        engine.frames.RunOne();
        EXPECT_LT(glm::distance(PixelOf(held), middle + way), 1);
        engine.frames.RunOne();
        EXPECT_GT(glm::distance(PixelOf(held), middle), 300); // it glides on
    }
}

// Eight long drags push the view against the bound on one side, once from the closest zoom and
// once from the widest. Both must stop at the same ground point, between 30 and 46 units from the
// origin.
TEST_F(CameraTest, ItStopsAtTheSameBoundsAtEveryZoom)
{
    for (const vec2 way : {vec2(500, 0), vec2(-500, 0), vec2(0, 600), vec2(0, -600)})
    {
        std::vector<vec3> stops;
        for (const float zoom : {0.f, 1.f})
        {
            camera.CenterOnPoint(vec3(0), zoom, 0);
            for (int i = 0; i < 8; ++i)
                player.Drag(middle, way);
            engine.frames.Play(4);
            stops.push_back(LookAt());
        }
        EXPECT_LT(glm::distance(stops[0], stops[1]), 0.1);
        EXPECT_NEAR(glm::length(stops[0]), 38, 8);
    }
}

// This camera has no zoom component, and SetLimits gives it two corner objects. It is sent to z =
// -90, but the top edge of the view must stop at the marker's -40, so it is the visible ground
// that is bounded and not just its middle.
TEST_F(CameraTest, CornerMarkersKeepTheWholeViewInside)
{
    Scene& yard = engine.Load(R"(
        <Camera with="CameraBounds3d CameraGameInstaller" rotation="80 180 0" position="0 50 0" Distance="50"/>
        <Object name="Low" position="-30 0 40"/> <Object name="High" position="30 0 -40"/>)");
    CameraService& bounded = yard.services.Get<CameraService>();
    bounded.Initialize();
    bounded.SetLimits(*yard.FindNamed("Low"), *yard.FindNamed("High"));
    bounded.CenterOn(vec3(0, 0, -90), 0);
    EXPECT_NEAR(bounded.ViewportToWorldPoint({0.5f, 1}).z, -40, 0.01);
}

TEST_F(CameraTest, TheWheelZoomsWithinItsLimitsButNotOverAPanel)
{
    player.MoveTo(onPanel);
    Wheel(3);
    EXPECT_NEAR(Distance(), 136, 0.01);
    player.MoveTo(middle);
    Wheel(50);
    // Far more notches than needed, so the limit decides: minimumZoom 0.4 gives a distance of 136
    // * 0.4 = 54.4. The other way must end at factor 1, where panning still has to work.
    EXPECT_NEAR(Distance(), 136 * 0.4, 0.01);
    Wheel(-50);
    EXPECT_NEAR(camera.ZoomFactor(), 1, 1e-5);
    EXPECT_GT(Swipe(), 1);
}

// Zooming in by 4 notches and out by 2 must keep the ground under the pointer in place, which
// moves the middle of the view off the origin. Under a lock the middle has to stay where it is.
TEST_F(CameraTest, TheWheelZoomsToThePointerUnlessTheCameraIsLocked)
{
    const vec2 aside = middle + vec2(-300, 250);
    player.MoveTo(aside);
    const vec3 seen = scene.FindBelow<CameraBounds3d>()->GroundAt(aside);
    Wheel(4);
    Wheel(-2);
    EXPECT_LT(glm::distance(PixelOf(seen), aside), 1);
    EXPECT_GT(glm::distance(LookAt(), vec3(0)), 1);

    const vec3 before = LookAt();
    camera.Lock();
    Wheel(2);
    EXPECT_LT(glm::distance(LookAt(), before), 0.01);
}

TEST_F(CameraTest, TwoFingersZoomAndHoldThePanningOffUntilOneIsLifted)
{
    Input& input = engine.services.Get<Input>();
    const auto touch = [&](int finger, PointerEvent::Phase phase, vec2 offset) {
        input.Send({phase, middle + offset, finger});
        engine.frames.Play(0.5);
    };
    const vec3 before = LookAt();
    touch(0, PointerEvent::Down, {-100, 0});
    touch(1, PointerEvent::Down, {100, 0});
    touch(0, PointerEvent::Move, {-500, 0});
    // The fingers go from 200 to 600 pixels apart. The growth of 400 divided by the
    // ReducePinchFactor of 4000 is 0.1, so the distance shrinks to 0.9 of 136. The middle of the
    // view stays, although the point between the fingers has moved.
    EXPECT_NEAR(Distance(), 136 * 0.9, 0.01);
    EXPECT_LT(glm::distance(LookAt(), before), 0.01);

    touch(1, PointerEvent::Up, {100, 0});
    touch(0, PointerEvent::Move, {-300, 0});
    EXPECT_GT(glm::distance(LookAt(), before), 1);
    EXPECT_EQ(selected, "");
}

TEST_F(CameraTest, ALockOutlastsTheMoveDuringWhichItCame)
{
    player.Drag(middle, {300, 0});
    const Running moving = engine.frames.Start(&camera, camera.CenterOnAndWait(vec3(10, 0, 5), 0.5f));
    camera.Lock();
    // Locked twice on purpose: the single Unlock below must be enough to free the camera.
    camera.Lock();
    ASSERT_TRUE(engine.PlayUntil([&] { return !moving; }, 1));
    EXPECT_LT(glm::distance(LookAt(), vec3(10, 0, 5)), 0.01);
    EXPECT_EQ(Swipe(), 0);

    camera.Unlock();
    // A swipe on the panel cannot pan, so movement seen here could only come from the old glide.
    EXPECT_LT(Swipe(onPanel), 0.001); // nor does the glide that the move cut off come back
    EXPECT_GT(Swipe(), 1);
}

// The second move cuts the first short, which still runs the first one's callback. That starts the
// third, which cuts the second short in turn, so "second" is noted at once and "third" on arrival,
// with the view at the third goal.
TEST_F(CameraTest, AMoveThatIsCutShortMayStartTheNextOne)
{
    std::string ended;
    camera.CenterOn(vec3(10, 0, 0), 1, [&] { camera.CenterOn(vec3(0, 0, 20), 0.2f, [&] { ended += "third "; }); });
    camera.CenterOn(vec3(-10, 0, 0), 1, [&] { ended += "second "; });
    engine.frames.Play(2);
    EXPECT_EQ(ended, "second third ");
    EXPECT_LT(glm::distance(LookAt(), vec3(0, 0, 20)), 0.01);
}

// The drag leaves a glide that LockOnElement has to stop. Otherwise it would merely pause during
// the following and move the view after Unlock.
TEST_F(CameraTest, AGlideDoesNotComeBackAfterFollowingSomething)
{
    player.Drag(middle, {300, 0});
    camera.LockOnElement(*scene.FindNamed("Hut"));
    engine.frames.Play(3);
    camera.Unlock();
    const vec3 before = LookAt();
    engine.frames.Play(1);
    EXPECT_LT(glm::distance(LookAt(), before), 0.01);
}

TEST_F(CameraTest, AGraphMovesLocksAndFreesItAndGoesOnWhenItsObjectIsGone)
{
    scene.services.Bind<GraphLibrary>();
    engine.files.Write("graphs/Tour.xml", R"(
        <Graph id="Tour" start="Wait">
          <GameObject name="Sight"/>
          <On event="POINT" to="Point"/> <On event="SIGHT" to="Sight"/> <On event="FOLLOW" to="Follow"/> <On event="FREE" to="Free"/>
          <State id="Wait"/>
          <State id="Point"><LockCamera/><CenterCameraOnPoint FocusPoint="-8 0 6" Duration="1"/><On event="FINISHED" to="Wait"/></State>
          <State id="Sight"><CenterCameraOnElement SceneObject="$Sight" Duration="0"/><On event="FINISHED" to="Wait"/></State>
          <State id="Follow"><LockCameraOnElement SceneObject="$Sight"/><On event="FINISHED" to="Wait"/></State>
          <State id="Free"><UnlockCameraFromSceneElement/><On event="FINISHED" to="Wait"/></State>
        </Graph>)");
    Fsm& tour = scene.Make<Fsm>("Tour");
    GameObject& hut = *scene.FindNamed("Hut");
    tour.Initialize();
    tour.SetGameObject("Sight", &hut);
    tour.Enable();
    const auto stateAfter = [&](const char* event, double seconds) {
        tour.SendEvent(event);
        engine.frames.Play(seconds);
        return tour.StateName();
    };

    // LockCamera finishes at once, but the state waits for the move of 1 s as well: after 0.5 s it
    // is still Point, after 1.1 s it is Wait.
    EXPECT_EQ(stateAfter("POINT", 0.5), "Point");
    EXPECT_EQ(stateAfter("", 0.6), "Wait");
    EXPECT_LT(glm::distance(LookAt(), vec3(-8, 0, 6)), 0.01);
    EXPECT_EQ(Swipe(), 0);
    EXPECT_EQ(stateAfter("SIGHT", 0), "Wait");
    EXPECT_LT(glm::distance(LookAt(), vec3(10, 0, 0)), 0.01);
    hut.transform.SetPosition({-20, 0, 0});
    EXPECT_EQ(stateAfter("FOLLOW", 3), "Wait");
    // The view rests 4 units short of the hut along a yaw of 191 degrees, which is about 0.76 in
    // x, hence the tolerance of 1.
    EXPECT_NEAR(LookAt().x, -20, 1);
    EXPECT_EQ(stateAfter("FREE", 0), "Wait");
    EXPECT_GT(Swipe(), 1);

    // With the object gone, both steps must log errors yet let the graph go on, and the failed
    // FOLLOW must leave the camera unlocked, as the last swipe shows.
    engine.log.expectsErrors = true;
    hut.Destroy();
    EXPECT_EQ(stateAfter("SIGHT", 0.1), "Wait");
    EXPECT_EQ(stateAfter("FOLLOW", 0.1), "Wait");
    EXPECT_GT(Swipe(), 1);
}

TEST_F(CameraTest, ABuildingIsShownAboveItsMenu)
{
    camera.CenterOn(vec3(10, 0, 0), 0.3f, 0.45f, 0.2f);
    engine.frames.Play(0.3);
    EXPECT_NEAR(camera.ZoomFactor(), 0.3, 1e-5);
    EXPECT_NEAR(PixelOf({10, 0, 0}).x, 540, 1);
    // By a plain share of the screen, 0.45 of the way from 960 to 1920 would be 1392. The offset
    // is measured on the ground, though, and perspective squeezes the far part, so the point lands
    // higher.
    EXPECT_NEAR(PixelOf({10, 0, 0}).y, 1460, 60);
}

TEST_F(CameraTest, ItFollowsAnObjectUntilThatLeavesTheWorld)
{
    GameObject& hut = *scene.FindNamed("Hut");
    camera.LockOnElement(hut);
    engine.frames.Play(3);
    // The 4 is the distance that ZOOM_POINT_FACTOR keeps from an object at height 0.
    EXPECT_NEAR(glm::distance(LookAt(), hut.transform.Position()), 4, 0.05);

    const vec3 before = LookAt();
    hut.SetActive(false);
    // One frame has to run while the hut is inactive, since only Tick notices that and drops it.
    engine.frames.RunOne();
    hut.SetActive(true);
    hut.transform.SetPosition({-20, 0, 0});
    engine.frames.Play(1);
    EXPECT_EQ(LookAt(), before);
}

// The four taps aim at the house, the hut, bare ground and the panel. The cloud hangs above them
// but is not on the Gameplay layer, so it must not catch a tap. With the canvas off, the fourth
// tap reaches the shed behind the panel.
TEST_F(CameraTest, ATapSelectsWhatLiesUnderItUnlessAPanelOrALockIsInTheWay)
{
    const auto tapAll = [&] {
        for (const vec2 pixel : {PixelOf({0, 2, 0}), PixelOf({10, 2, 0}), PixelOf({-15, 0, 0}), onPanel})
            player.Tap(pixel);
        return std::exchange(selected, "");
    };
    EXPECT_EQ(tapAll(), "House Hut ");
    scene.services.Get<SelectService>().Lock("Hut");
    EXPECT_EQ(tapAll(), "Hut ");
    scene.services.Get<SelectService>().Unlock();
    scene.FindNamed("Canvas")->SetActive(false);
    EXPECT_EQ(tapAll(), "House Hut Shed ");
}

// The label belongs to the house but hangs 13 units along x, where the hut spans 6 to 14. It must
// select its parent, the house; with selection locked to the hut, the tap has to pass through the
// label.
TEST_F(CameraTest, ATapOnALabelSelectsWhatItStandsIn)
{
    const auto tapLabel = [&] {
        player.Tap(PixelOf({13, 2, 0})); // in front of the hut
        return std::exchange(selected, "");
    };
    EXPECT_EQ(tapLabel(), "House ");
    scene.services.Get<SelectService>().Lock("Hut");
    EXPECT_EQ(tapLabel(), "Hut ");
}
} // namespace Quendel
