/*
 * Plays small tutorials from graphs written as XML, against the real server. Lesson boots the
 * game, writes the graph and loads a scene with one tutorial and two task managers, "Start" and
 * "Stop". The tests run these, send touches or set progress, and read the outcome from the user
 * model, the input module, the graph, analytics and the calls sent. Replies come only when
 * awaited, which lets a test look at what happens before them.
 */
#include "base-game/tutorial/TutorialController.h"

#include "engine/canvas/FilteredInputModule.h"
#include "services/TestScriptedGame.h"

#include <gmock/gmock.h>

namespace Quendel::Core
{
namespace
{
using testing::ElementsAre;

// Placed beside the controller, it keeps the tutorial from being enabled.
struct TestNotYet : Component, ITutorialCondition
{
    bool CanEnableTutorial() const override { return false; }
};

// Names the state after its step, so the graph's state name tells which step was resumed.
std::string ResumeState(int step)
{
    const std::string number = std::to_string(step);
    return R"(<State id=")" + number + R"("><ResumeBelowProgress tutorialStep=")" + number + R"("/></State>)";
}

// The graph's own start. Its step isn't resumable, so a tutorial doesn't begin here.
const std::string idle = R"(<State id="Idle"><Wait seconds="1000"/></State>)";
// An unhandled touch enters "Ask" again, and a handled one leads to "End". That state writes the
// completed level before it finishes, since Finish writes none.
const std::string lesson = R"(
    <State id="Resume"><ResumeBelowProgress tutorialStep="1"/><On event="FINISHED" to="Ask"/></State>
    <State id="Ask">
      <TrackTutorialStep tutorialStep="1"/> <TrackTutorialStep tutorialStep="2"/>
      <FilterInput clickableObject="Yes" clickableWithoutCallbackObjects="Help"/>
      <On event="OnTouchUnhandled" to="Ask"/> <On event="OnTouchHandled" to="End"/>
    </State>
    <State id="End"><SetTutorialProgress progressLevel="100000"/><Core.FinishTutorial/></State>)";

/// Logged in to the real server.
struct Lesson : ScriptedGame
{
    explicit Lesson(const std::string& states)
    {
        services.Bind<GraphLibrary>();
        EXPECT_TRUE(Boot());
        // Drops the calls of the boot, so that the tests count only their own.
        sent.clear();
        files.Write("graphs/Lesson.xml", R"(<Graph start="Idle">)" + idle + states + "</Graph>");
        // The task is marked as one the boot waits for, so BootCompleted tells whether the
        // tutorial has ended.
        Scene& scene = Load(R"(
            <DITutorialControllersInstaller>
              <TutorialController id="tutorials" tutorialId="a"><Fsm id="fsm" graph="Lesson"/></TutorialController>
            </DITutorialControllersInstaller>
            <TaskManager name="Start"><TaskInitTutorial tutorial="tutorials" isBoot="true"/></TaskManager>
            <TaskManager name="Stop"><TaskStopAllTutorials/></TaskManager>)");
        tutorial = scene.services.Get<DITutorialControllersInstaller>().Find("tutorial_a");
        graph = scene.FindBelow<Fsm>();
    }

    // Awaits the replies before it returns, so progress sent on the way is in the record.
    TaskManager& Run(std::string_view name)
    {
        TaskManager& tasks = scenes.Root().FindNamed(name)->Get<TaskManager>();
        tasks.StartTasks();
        AwaitReplies();
        return tasks;
    }

    void Reach(int level)
    {
        tutorial->SetProgress(level);
        AwaitReplies();
    }

    size_t Completions() const { return analytics.All<TutorialCompletionEvent>().size(); }

    TutorialController* tutorial = nullptr;
    Fsm* graph = nullptr;
    // These are fetched before the constructor's body runs, and so before the boot.
    FilteredInputModule& input = services.Get<FilteredInputModule>();
    UserModel& user = services.Get<UserModel>();
};

TEST(TutorialControllerTest, ItFiltersTracksEachStepOnceAndFinishes)
{
    Lesson game(lesson);
    const TaskManager& tasks = game.Run("Start");
    EXPECT_EQ(game.user.currentTutorialId, "a");
    EXPECT_EQ(game.input.clickableObject, "Yes");
    EXPECT_THAT(game.input.clickableWithoutCallbackObjects, ElementsAre("Help"));
    // Enters "Ask" a second time, yet steps 1 and 2 are not reported again.
    game.input.onTouchUnhandled();
    // Step 0 is reported although the graph begins with 1, because the record starts at -1 and
    // TrackStep fills the gap.
    EXPECT_THAT(game.Reported("Tutorial"), ElementsAre("Tutorial:a:0", "Tutorial:a:1", "Tutorial:a:2"));
    EXPECT_EQ(game.tutorial->GetTrackingProgress(), 2);
    EXPECT_FALSE(tasks.BootCompleted());

    game.input.onTouchHandled();
    game.AwaitReplies();
    EXPECT_TRUE(tasks.BootCompleted() && game.tutorial->IsTutorialCompleted());
    EXPECT_FALSE(game.user.isTutorialRunning || game.input.IsFilterEnabled() || game.graph->IsEnabled());
    // The tutorial is completed, so the task ends without enabling it and no second completion is
    // tracked.
    EXPECT_TRUE(game.Run("Start").BootCompleted());
    EXPECT_EQ(game.Completions(), 1u);
}

TEST(TutorialControllerTest, ItResumesAtTheEarliestStepThatAsks)
{
    // The waiting step isn't resumable and bars the whole state, although the step beside it asks
    // and has the lower number.
    const std::string mixed = R"(<State id="X"><ResumeBelowProgress tutorialStep="2"/><Wait seconds="9"/></State>)";
    // A plain ResumableTutorialStep doesn't ask to resume, so its low number doesn't count.
    const std::string never = R"(<State id="Y"><ResumableTutorialStep tutorialStep="1"/></State>)";
    // The first two rows show that the number decides and not the order in the graph. A progress
    // of 4 rules out step 4, which asks only below its own number, so 7 is next; in the last row
    // nothing is left and the tutorial is over at once.
    const std::tuple<std::string, int, const char*> cases[] = {
        {ResumeState(7) + ResumeState(4), 0, "4"},
        {ResumeState(4) + ResumeState(7), 3, "4"},
        {ResumeState(4) + ResumeState(7), 4, "7"},
        {mixed + never + ResumeState(4), 0, "4"},
        {never + ResumeState(4), 4, ""},
    };
    for (const auto& [states, progress, state] : cases)
    {
        SCOPED_TRACE(states);
        Lesson game(states);
        game.Reach(progress);
        const bool isOver = game.Run("Start").BootCompleted();
        EXPECT_EQ(game.graph->StateName(), state);
        EXPECT_EQ(isOver, *state == 0);
        EXPECT_EQ(game.tutorial->IsTutorialCompleted(), isOver);
        EXPECT_EQ(game.Completions(), isOver ? 1u : 0u);
    }
}

TEST(TutorialControllerTest, ProgressOnlyRisesAndCompletionIsFinal)
{
    Lesson game("");
    // Sends 5, 100001 and 100000. The repeated 5 and the 4 don't rise, and nothing follows
    // completion, not even 100002.
    for (const int level : {5, 5, 4, 100001, 100000, 100000, 100002})
        game.Reach(level);
    EXPECT_EQ(game.sent.size(), 3u);
    EXPECT_EQ(game.tutorial->GetProgress(), 100000);
}

TEST(TutorialControllerTest, ALowerLevelDoesNotUndoOneThatIsStillOnItsWay)
{
    Lesson game("");
    // The replies aren't awaited in between, so 5 can be refused only because 100000 is remembered
    // as sent. The same holds for 7 and 4.
    for (const int level : {100000, 5})
        game.tutorial->SetProgress(level);
    for (const int step : {7, 4})
        game.tutorial->SetTrackingProgress(step);
    game.AwaitReplies();
    EXPECT_TRUE(game.tutorial->IsTutorialCompleted());
    EXPECT_EQ(game.tutorial->GetTrackingProgress(), 7);
}

TEST(TutorialControllerTest, StoppedItFreesTheInputAndStartsOnlyWhenItMay)
{
    Lesson game(lesson);
    game.Run("Start");
    game.Run("Stop");
    EXPECT_FALSE(game.user.isTutorialRunning || game.input.IsFilterEnabled() || game.tutorial->IsRunning());
    // Stopping leaves the progress short of completion, so the tutorial may start again until the
    // condition is added.
    EXPECT_TRUE(game.tutorial->CanBeEnabled());
    game.tutorial->object.Add<TestNotYet>();
    EXPECT_TRUE(game.Run("Start").BootCompleted());
    // Neither being stopped nor being refused counts as a completion.
    EXPECT_EQ(game.Completions(), 0u);
}

TEST(TutorialControllerTest, SkippingAppliesTheStepsThatAreLeft)
{
    Lesson game(
        ResumeState(2) + ResumeState(4) + ResumeState(100000) + R"(<State id="E"><Core.FinishTutorial/></State>)");
    game.Reach(2);
    const TaskManager& tasks = game.Run("Start");
    game.tutorial->SkipTutorial();
    game.AwaitReplies();
    // One call comes from Reach and two from the skipped steps 4 and 100000. Step 2 is already
    // behind and sends nothing.
    EXPECT_EQ(game.sent.size(), 3u);
    EXPECT_TRUE(tasks.BootCompleted() && game.tutorial->IsTutorialCompleted());
    EXPECT_FALSE(game.user.isTutorialRunning);
}
} // namespace
} // namespace Quendel::Core
