/*
 * Plays a whole small game on a TestEngine to check the boot, changes of scene, restarts,
 * inactivity and the choice of language. The fixture writes settings and scenes as files, loads
 * the boot scene and fetches the kernel and the restart manager from its services. NotedTasks
 * leave notes when they are through, and Play lets some seconds pass and then takes the notes, so
 * an expected text such as "Login Splash" gives the order of the tasks since the last take.
 */
#include "core-runtime/kernel/Kernel.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/RestartManager.h"
#include "core-runtime/tasks/TaskManager.h"
#include "core-runtime/tasks/TestTasks.h"
#include "core-runtime/utilities/SceneFinder.h"
#include "engine/platform/Input.h"
#include "engine/platform/Localization.h"

namespace Quendel
{
namespace
{
// A game in small. Its tasks are listed against their order, so that only their dependencies can get it right.
constexpr auto catalogue = R"({"initialSceneId": 0, "scenes": [
    {"id": 0, "sceneName": "Start", "sceneControllerName": "StartController", "loadType": "ASYNC"},
    {"id": 1, "sceneName": "Game", "sceneControllerName": "GameController", "loadType": "ADDITIVE_ASYNC"},
    {"id": 2, "sceneName": "Extra", "loadType": "ADDITIVE_SYNC"},
    {"id": 3, "sceneName": "Missing", "sceneControllerName": "Nobody", "loadType": "SYNC"}]})";

// By their dependencies the restart tasks run as clean, stop, back and then the kernel's start:
// the old boot is stopped before the way back, and the new one begins only when the start scene is
// there.
constexpr auto bootScene = R"(<Scene>
  <CoreRuntimeInstaller/>
  <Kernel startScene="Start">
    <TaskManager id="tasks">
      <NotedTask id="login" dependencies="locale" seconds="0.5" isBoot="true"/>
      <TaskInitLocale id="locale" isBoot="true"/>
    </TaskManager>
  </Kernel>
  <RestartManager>
    <TaskManager id="restartTasks">
      <TaskStartKernel dependencies="back"/>
      <TaskEnterInitialScene id="back" dependencies="stop"/>
      <TaskStopKernel id="stop" dependencies="clean"/>
      <NotedTask id="clean"/>
    </TaskManager>
    <TaskManager id="inactivityTasks"> <NotedTask id="doze"/> </TaskManager>
  </RestartManager>
  <ToyCurtain/>
</Scene>)";

// The name wins over the id, so this enters Game and not scene 3.
constexpr auto startScene = R"(<Scene>
  <SceneController id="startController">
    <TaskManager id="enterTasks">
      <TaskEnterScene sceneName="Game" sceneId="3" dependencies="splash"/>
      <NotedTask id="splash"/>
    </TaskManager>
  </SceneController>
</Scene>)";

// Game is additive, so Start stays beside it until the unload task removes it, between load and
// play.
constexpr auto gameScene = R"(<Scene>
  <SceneController id="gameController">
    <TaskManager id="enterTasks">
      <NotedTask id="play" dependencies="unload" isBoot="true"/>
      <TaskUnloadScene id="unload" sceneName="Start" dependencies="load" isBoot="true"/>
      <NotedTask id="load" seconds="0.5" isBoot="true"/>
      <TaskEnableInactivityCheck dependencies="play"/>
    </TaskManager>
    <TaskManager id="exitTasks"> <NotedTask id="leave" seconds="0.1" isBoot="true"/> </TaskManager>
  </SceneController>
</Scene>)";

// Covers at once but never reports to the kernel, so the test itself decides when the change may
// go on.
struct ToyCurtain : Component, ILoadingScreen
{
    bool IsCovering() const override { return visible; }
    void Cover() override { visible = true; }
    void Uncover() override { visible = false; }
    void SetProgress(float value) override { progress = value; }

    bool visible = false;
    float progress = -1;
};
const Registered<ToyCurtain> toyCurtain;

struct KernelTest : testing::Test, ITutorialState
{
    KernelTest()
    {
        engine.files.Write("settings/KernelSettings.json", catalogue);
        engine.files.Write("scenes/Boot.xml", bootScene);
        engine.files.Write("scenes/Start.xml", startScene);
        engine.files.Write("scenes/Game.xml", gameScene);
        engine.files.Write("scenes/Extra.xml", "<Scene/>");
        // Bound before the boot scene is loaded, because RestartManager looks for it during
        // injection and without it never checks for inactivity.
        engine.services.BindInstance<ITutorialState>(*this);
        engine.services.BindInstance(notes);
        boot = &engine.scenes.Load("Boot");
        boot->services.Fill(kernel, restarts);
    }

    bool IsTutorialRunning() const override { return tutorial; }

    std::string Play(double seconds = 3)
    {
        engine.frames.Play(seconds);
        return notes.Take();
    }
    std::string PlayAfterBeingAway(int seconds)
    {
        engine.frames.SetPaused(true);
        // The clock jumps with no frame in between, so the next frame sees the whole absence at
        // once.
        engine.clock.unixTime += seconds;
        engine.frames.SetPaused(false);
        return Play();
    }
    Scene* Loaded(std::string_view name) { return FindScene(*boot, name); }

    static constexpr auto wholeRestart = "Clean Leave Login Splash Load Play";

    TaskNotes notes;
    bool tutorial = false;
    TestEngine engine{{.content = "none"}};
    Scene* boot = nullptr;
    Kernel* kernel = nullptr;
    RestartManager* restarts = nullptr;
};
} // namespace

TEST_F(KernelTest, TheBootRunsInDependencyOrderIntoTheGameScene)
{
    engine.frames.RunOne();
    EXPECT_TRUE(Loaded("Start"));
    EXPECT_EQ(Play(), "Login Splash Load Play");
    EXPECT_EQ(kernel->CurrentScene()->sceneName, "Game");
    EXPECT_FALSE(kernel->ChangingMainScene());
    EXPECT_FALSE(Loaded("Start"));
    // Finding the kernel through Game's services shows that Game was loaded below it.
    EXPECT_EQ(Loaded("Game")->services.Find<Kernel>(), kernel);
}

TEST_F(KernelTest, SixtySecondsInTheBackgroundRestartTheGameAndFiftyNineDoNot)
{
    Play();
    const Ref<Scene> first = Loaded("Game");
    EXPECT_EQ(PlayAfterBeingAway(59), "");
    EXPECT_EQ(PlayAfterBeingAway(60), wholeRestart);
    EXPECT_FALSE(first);
    EXPECT_TRUE(Loaded("Game"));

    // While the check is off, the 600 seconds are remembered, and the 30 after them are too short
    // to count. Once it is on again, the next frame restarts the game.
    restarts->isMinimizedCheckDisabled = true;
    EXPECT_EQ(PlayAfterBeingAway(600), "");
    EXPECT_EQ(PlayAfterBeingAway(30), "");
    restarts->isMinimizedCheckDisabled = false;
    EXPECT_EQ(Play(), wholeRestart) << "it was put off";

    restarts->isMinimizedCheckDisabled = true;
    restarts->Restart();
    // Restart has turned the minimized check on again, so the next absence works without another
    // line here.
    EXPECT_EQ(Play(), wholeRestart);
    EXPECT_EQ(PlayAfterBeingAway(600), wholeRestart);
}

TEST_F(KernelTest, ARestartAtAnyFrameOfTheBootOrOfARestartEndsInANewGame)
{
    std::string large = gameScene; // it takes some frames to load
    for (int i = 0; i < 2000; ++i)
        large.insert(large.find("<SceneController"), "<Object/>");
    engine.files.Write("scenes/Game.xml", large);
    // Each round restarts twice: the first restart is checked, the second is left for the next
    // round to interrupt. So round 1 cuts into the boot after one frame, and rounds 2 to 89 cut
    // into a restart.
    for (int frames = 1; frames < 90; ++frames)
    {
        for (int i = 0; i < frames; ++i)
            engine.frames.RunOne();
        const Ref<Scene> before = Loaded("Game");
        notes.Take();
        restarts->Restart();
        const std::string done = Play();
        // What comes before these notes depends on the frame, so only the end is compared. A
        // single Play shows that the old game didn't go on beside the new one.
        ASSERT_TRUE(done.ends_with("Login Splash Load Play")) << "after " << frames << " frames";
        ASSERT_EQ(done.find("Play"), done.rfind("Play")) << "after " << frames << " frames";
        ASSERT_FALSE(kernel->ChangingMainScene() || Loaded("Start") || before) << "after " << frames << " frames";
        restarts->Restart();
    }
}

TEST_F(KernelTest, OnlyASyncErrorThroughTheControllerRestarts)
{
    engine.log.expectsErrors = true;
    Play();
    // RestartManager subscribes to the global bus through the controller, so the same event on the
    // plain bus isn't heard.
    boot->services.Get<MessageBus>().Notify(SyncErrorEvent{3});
    EXPECT_EQ(Play(), "");
    boot->services.Get<MessageBusController>().Notify(SyncErrorEvent{3});
    EXPECT_EQ(Play(), wholeRestart);
    EXPECT_TRUE(engine.log.Has("Sync Error event received"));
}

TEST_F(KernelTest, ATaskRestartsTheGameThatItIsPartOf)
{
    Play();
    engine.files.Write("scenes/Extra.xml", "<Scene><TaskManager><TaskRestart/></TaskManager></Scene>");
    // Extra goes down with Game while its own task has asked for the restart; the restart tasks
    // stand in the boot scene and outlive it.
    const Ref<Scene> extra = &engine.scenes.Load("Extra", Loaded("Game"));
    extra->FindBelow<TaskManager>()->StartTasks();
    EXPECT_EQ(Play(), wholeRestart);
    EXPECT_FALSE(extra);
}

TEST_F(KernelTest, AMinuteWithoutATouchStartsTheInactivityTasksOnce)
{
    Input& input = engine.services.Get<Input>();
    Play();
    input.Send(PointerEvent{PointerEvent::Down});
    EXPECT_EQ(Play(70), "") << "held down";
    input.Send(PointerEvent{PointerEvent::Up});
    EXPECT_EQ(Play(55), "");
    // Coming back sets the last touch to now. The 3 seconds played here and the next 55 make 58,
    // below the limit of 60; without that reset it would be 113.
    EXPECT_EQ(PlayAfterBeingAway(10), "");
    EXPECT_EQ(Play(55), "") << "coming back counts as a touch";
    // The wait now reaches 68 seconds, but a running tutorial holds the tasks back. They start
    // once it is over, and 130 seconds bring only one Doze.
    tutorial = true;
    EXPECT_EQ(Play(10), "");
    tutorial = false;
    EXPECT_EQ(Play(130), "Doze");

    restarts->SetInactivityCheckDisabled(false);
    EXPECT_EQ(Play(59), "");
    EXPECT_EQ(Play(2), "Doze");
}

TEST_F(KernelTest, AChangeWaitsForItsLoadingScreenAndRefusesOthersMeanwhile)
{
    engine.log.expectsErrors = true;
    Play();
    ToyCurtain* curtain = boot->FindBelow<ToyCurtain>();
    kernel->EnterScene(0, curtain);
    kernel->EnterScene(1);
    EXPECT_TRUE(engine.log.Has("EnterScene ignored, already changing scene"));
    kernel->EnterScene(2);
    EXPECT_TRUE(Loaded("Extra")) << "a scene without a controller comes at any time";
    // The curtain isn't marked as shown yet, so not even Game's exit tasks have run.
    EXPECT_EQ(Play(), "");
    EXPECT_TRUE(curtain->visible);

    kernel->MarksLoadingScreenAsShown();
    EXPECT_EQ(Play(), "Leave") << "the initial scene's enter tasks are left to the boot";
    EXPECT_EQ(curtain->progress, 1);
    EXPECT_FALSE(curtain->visible || Loaded("Game") || Loaded("Extra"));

    kernel->RestartScene();
    EXPECT_EQ(Play(), "Load Play");
}

TEST_F(KernelTest, ARequestDuringTheEnterTasksTakesOver)
{
    ASSERT_TRUE(engine.PlayUntil([&] { return Loaded("Game") && !kernel->EnterMainSceneLocked(); }));
    const Ref<Scene> game = Loaded("Game");
    kernel->EnterScene(1);
    // Load is noted once, because the second request cut off the first enter tasks within its half
    // second.
    EXPECT_EQ(Play(), "Login Splash Leave Load Play");
    EXPECT_EQ(kernel->PreviousScene()->sceneName, "Game");
    EXPECT_TRUE(game) << "it was there already";
}

TEST_F(KernelTest, AnUnknownSceneIsReportedAndLocksNothing)
{
    engine.log.expectsErrors = true;
    Play();
    kernel->EnterScene(9);
    EXPECT_TRUE(engine.log.Has("The scene doesn't exist, id: 9"));
    // Scene 3 is listed but has no file. Its loading fails, yet the change has to end and release
    // the lock for the next request.
    kernel->EnterScene(3);
    Play();
    EXPECT_TRUE(engine.log.Has("scenes/Missing.xml"));
    kernel->EnterScene(1);
    EXPECT_EQ(Play(), "Load Play");
}

TEST_F(KernelTest, TheBootTakesTheDevicesLanguageOnce)
{
    engine.files.Write("texts/es.json", "{}");
    Localization& texts = engine.services.Get<Localization>();
    texts.deviceLocale = "ca_ES";
    Play();
    EXPECT_EQ(texts.Language(), "ES");

    // The restart runs the boot again, but TaskInitLocale has marked itself as not to be repeated,
    // so the new locale isn't looked at.
    texts.deviceLocale = "pt_BR";
    EXPECT_EQ(PlayAfterBeingAway(60), wholeRestart);
    EXPECT_EQ(texts.Language(), "ES");
}

TEST_F(KernelTest, AForcedLanguageWithoutTextsDoesNotHoldTheBoot)
{
    engine.log.expectsErrors = true;
    // No texts are written for ZH_TW, so the switch fails. Login depends on that task, and its
    // note shows that it completed all the same.
    engine.settings.Get<KernelSettings>().forcedLanguage = KernelSettings::LANGUAGE_CODE::ZH_TW;
    EXPECT_EQ(Play(), "Login Splash Load Play");
    EXPECT_TRUE(engine.log.Has("Local localization loading failed"));
}
} // namespace Quendel
