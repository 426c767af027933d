/*
 * Tests the splash screen together with its two tasks, the login popups and the kernel's change of
 * scenes. The fixture writes small scenes into the engine's files and starts a kernel that waits
 * at a login task. A test then either completes that login, which lets the boot go on, or sends a
 * login error over the message bus, which brings up a popup. The last test leaves the boot aside
 * and follows a plain loading screen through a change of scene.
 */
#include "screens/splash/SplashScreen.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/tasks/Task.h"
#include "engine/canvas/Slider.h"
#include "engine/outside/support/Browser.h"
#include "server-client/ErrorCodes.h"
#include "server-client/UserModel.h"
#include "services/login/LoginEvents.h"
#include "ui/TestMenus.h"

namespace Quendel
{
namespace
{
/// A boot whose login the test decides.
struct SplashScreenTest : TestMenus
{
    explicit SplashScreenTest(const std::string& storeAddress = "")
    {
        engine.settings.Get<GameSettings>().URL_GOOGLE_PLAY = storeAddress;
        engine.services.Bind<UserModel>();
        auto& kernel = engine.settings.Get<KernelSettings>();
        kernel.initialSceneId = 0;
        // Yard has id 1 because that is the scene the splash screen enters. Gate holds the task
        // that refreshes the splash, and Yard the one that hides it.
        kernel.scenes = {{"Gate", 0, "GateController"},
            {"Yard", 1, "YardController", SceneModel::LOAD_TYPE::ADDITIVE_ASYNC}, {"Hall", 2}};
        engine.settings.Get<GameSettings>().APP_VERSION = 1.25f;
        engine.files.Write("scenes/Gate.xml", R"(<Scene><StartScreens/>
            <SceneController name="GateController"><TaskManager id="enterTasks">
              <TaskRefreshSplashScreen splashScreen="splash" loginErrorPopup="loginError" newVersionPopup="newVersion"/>
            </TaskManager></SceneController></Scene>)");
        engine.files.Write("scenes/Yard.xml", R"(<Scene><SceneController name="YardController">
            <TaskManager id="enterTasks"><TaskHideSplashScreen isBoot="true"/></TaskManager></SceneController></Scene>)");
        engine.files.Write("scenes/Hall.xml", "<Scene><Object id='bench'/></Scene>");
        // The login task stands in the kernel's own list, so the boot stays at the splash until
        // the test completes it. The curtain starts inactive and at 0.5, so a test can tell
        // whether its progress was reset.
        scene = &engine.Load(
            R"(<Kernel startScene="Gate"><TaskManager id="tasks"><TaskAwaitLogin id="login" isBoot="true"/></TaskManager></Kernel>
            <LoadingScreen id="curtain" active="false"><Bar id="progressBar" name="CurtainBar" value="0.5"/></LoadingScreen>)");
        engine.frames.RunOne();
    }

    void LogIn()
    {
        // The id must be there before the task completes, because the splash reads it when the
        // boot initialises it.
        engine.services.Get<UserModel>().id_user = "4711";
        The<Task>("Login").Complete();
    }
    void FailLogin(int code)
    {
        // The event goes straight to the bus, and the login task stays open.
        engine.services.Get<MessageBusController>().Notify(LoginErrorEvent{0, code});
        Settle();
    }
    Kernel& TheKernel() { return scene->services.Get<Kernel>(); }
};

class TaskAwaitLogin : public Task
{
    // Does nothing, so the task ends only when LogIn completes it.
    void DoStart() override {}
};
const Registered<TaskAwaitLogin> taskAwaitLogin;

TEST_F(SplashScreenTest, IsWholeFromTheFirstFrameUntilTheCampusIsThere)
{
    EXPECT_EQ(player.TextOf("VersionLabel"), "1.25");
    EXPECT_NEAR(player.PlaceOf("VersionArea").x, 540, 0.5);
    std::set<std::string> tips;
    // Each round plays the 5 seconds between two tips. If all 17 are equally likely, 200 draws
    // miss one in about 1 of 10,000 runs.
    for (int tip = 0; tip < 200; ++tip, engine.frames.Play(5))
        tips.insert(The<Text>("TipLabel").GetText());
    // This is the default of `_tipsCount`, and shows that both the first and the last tip can be
    // drawn.
    EXPECT_EQ(tips.size(), 17);
    EXPECT_FALSE(engine.log.Has("UI_TIP_"));

    LogIn();
    ASSERT_TRUE(engine.PlayUntil([&] { return TheKernel().ChangingMainScene(); }));
    EXPECT_EQ(player.TextOf("UserIdLabel"), "4711");
    // Refresh finds the screen visible and so plays no entrance, which would have scaled the bar
    // away first.
    EXPECT_TRUE(player.Find("ProgressBarArea")) << "what is up doesn't blink";
    ASSERT_TRUE(engine.PlayUntil([&] { return !TheKernel().ChangingMainScene(); }));
    EXPECT_FALSE(player.Find("Splash"));
    // The kernel sets the scene's progress back to 0 when it is done, yet the bar keeps the
    // highest value it has reached.
    EXPECT_EQ(The<Bar>("ProgressBar").Value(), 1);
}

TEST_F(SplashScreenTest, OneThatWasHiddenMakesItsEntranceBeforeItLeaves)
{
    auto& splash = The<SplashScreen>("Splash");
    // An inactive splash isn't visible, so Refresh has to hide it instantly and show it with its
    // full entrance.
    splash.object.SetActive(false);
    LogIn();
    ASSERT_TRUE(engine.PlayUntil([&] { return splash.IsTransitioning(); }));
    // The picture is up already while the tip area is still scaled to nothing.
    EXPECT_TRUE(player.Find("Splash") && !player.Find("TipArea"));
    ASSERT_TRUE(engine.PlayUntil([&] { return splash.IsVisible(); }));
    EXPECT_NEAR(player.PlaceOf("VersionArea").x, 540, 0.5);
    ASSERT_TRUE(engine.PlayUntil([&] { return !TheKernel().ChangingMainScene(); }));
    // The hiding task waits for the entrance to end, so the splash is gone here however quick the
    // boot was.
    EXPECT_FALSE(player.Find("Splash"));
}

TEST_F(SplashScreenTest, AFailedLoginSaysWhatIsWrong)
{
    // This code means that nothing failed, so no popup may come up.
    FailLogin(ErrorCodes::None);
    EXPECT_FALSE(player.Find("LoginError"));
    FailLogin(ErrorCodes::ConnectionError);
    EXPECT_TRUE(player.Sees("Check the connection") && player.Sees("Error 4"));
    FailLogin(ErrorCodes::ProxyError);
    EXPECT_TRUE(player.Sees("sign in first") && player.Sees("Error 7"));
    EXPECT_FALSE(player.Find("NewVersion"));
    // With a full disk, the unexpected error is explained by the disk.
    engine.files.isFull = true;
    FailLogin(ErrorCodes::UnexpectedException);
    EXPECT_TRUE(player.Sees("The disk is full") && player.Sees("Error 3"));
}

TEST_F(SplashScreenTest, WithoutAStoreAnOldGameIsOfferedNoButton)
{
    FailLogin(ErrorCodes::ClientVersionRequireUpdate);
    EXPECT_TRUE(player.Sees("A new version is here"));
    EXPECT_FALSE(player.Find("DownloadButton"));
}

struct SplashScreenWithStoreTest : SplashScreenTest
{
    // TEST_F builds its fixture without arguments, so the address needs a fixture of its own.
    SplashScreenWithStoreTest() : SplashScreenTest("https://store.example/campus") {}
};

TEST_F(SplashScreenWithStoreTest, AnOldGameIsSentToTheStore)
{
    FailLogin(ErrorCodes::ClientVersionRequireUpdate);
    // An outdated version gets its own popup in place of the general error.
    EXPECT_FALSE(player.Find("LoginError"));
    player.Tap("DownloadButton");
    EXPECT_EQ(engine.services.Get<Browser>().LastAddress(), "https://store.example/campus");
}

TEST_F(SplashScreenTest, ALoadingScreenCoversAChangeOfScene)
{
    auto& curtain = The<LoadingScreen>("Curtain");
    std::string seen;
    // One string collects both events, so a single comparison checks their order, their number and
    // the progress at each.
    curtain.onShow.Call(&curtain, [&](Menu*) { seen += "up" + std::to_string(int(curtain.Progress() * 100)); });
    curtain.onHide.Call(&curtain, [&](Menu*) { seen += " down" + std::to_string(int(curtain.Progress() * 100)); });
    TheKernel().EnterScene(2, &curtain);
    // The curtain must be up as soon as the call returns, before another frame runs.
    EXPECT_TRUE(curtain.IsActive());
    Settle();
    EXPECT_EQ(seen, "up0 down100");
    EXPECT_TRUE(scene->FindNamed("Bench"));
    EXPECT_FALSE(curtain.IsActive());
}
} // namespace
} // namespace Quendel
