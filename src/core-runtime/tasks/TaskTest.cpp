/*
 * Runs a TaskManager on small sets of tasks written as markup and checks the order, the end and
 * the log of each run. Load has to come first, since it binds the bus and the notes that the tasks
 * are given and sets `tasks`. After that a test starts the set, plays frames, and reads what
 * completed from `notes` and the ends of the set from `ends`.
 */
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/tasks/GeneralTasks.h"
#include "core-runtime/tasks/TaskManager.h"
#include "core-runtime/tasks/TestTasks.h"

namespace Quendel
{
namespace
{
/// Completes when the test lets the reply of one of its starts arrive.
struct ToyRequestTask : TaskCacheable
{
    void DoStartCache() override
    {
        // Holding the reply back lets a test deliver it late, even after a stop or another start.
        replies.push_back(ForThisStart([this] { Complete(); }));
    }

    // In the order of the starts: index 0 answers the first.
    std::vector<std::function<void()>> replies;
};
const Registered<ToyRequestTask> toyRequestTask;

struct TaskTest : testing::Test, Referable
{
    void Load(const std::string& elements, const std::string& attributes = "")
    {
        InstallMessageBus(engine.services);
        engine.services.BindInstance(notes);
        engine.services.Get<MessageBus>().Subscribe<LoadingEndEvent>(
            this, [this](const LoadingEndEvent& event) { ends.push_back(event); });
        tasks = engine.Load("<TaskManager " + attributes + ">" + elements + "</TaskManager>").FindBelow<TaskManager>();
    }

    TaskNotes notes;
    TestEngine engine{{.content = "none"}};
    TaskManager* tasks = nullptr;
    std::vector<LoadingEndEvent> ends;
};
} // namespace

TEST_F(TaskTest, FreeTasksStartAtOnceAndTheSetEndsAFrameLater)
{
    // `a` completes within its own start, so `b` follows in the same call. `off` and `skipped`
    // leave no note, and `skipped` doesn't hold up `c`.
    Load(R"(<NotedTask id="a"> <NotedTask id="b" dependencies="a"/> </NotedTask> <NotedTask id="off" active="false"/>
            <NotedTask id="skipped" dontRunAgain="true"/> <NotedTask id="c" dependencies="skipped"/>)");
    tasks->StartTasks();
    EXPECT_EQ(notes.Take(), "A B C");
    EXPECT_FALSE(tasks->BootCompleted());
    engine.frames.RunOne();
    EXPECT_TRUE(tasks->BootCompleted());
    ASSERT_EQ(ends.size(), 1u);
    EXPECT_EQ(ends[0].scene, "Test");
}

TEST_F(TaskTest, OnlyBootTasksHoldTheSetAndCountForItsProgress)
{
    // The wait weighs as much as the two plain tasks together, so progress stands at half until
    // its 2 s are over. The request never gets its reply, yet the set ends.
    Load(R"(<Task isBoot="true"/> <Task isBoot="true"/> <TaskWait secondsToWait="2" isBoot="true" maxProgress="2"/>
            <ToyRequestTask/>)");
    EXPECT_EQ(tasks->GetBootProgress(), 0);
    tasks->StartTasks();
    engine.frames.Play(1.9);
    EXPECT_EQ(tasks->GetBootProgress(), 0.5);
    EXPECT_FALSE(tasks->BootCompleted());
    engine.frames.Play(1);
    ASSERT_EQ(ends.size(), 1u);
    EXPECT_NEAR(ends[0].delta, 2, 0.04);
}

TEST_F(TaskTest, ASecondStartKeepsTheOrderOfDependencies)
{
    // `tasks` names two of the three, so the last one never runs. `late` comes first in the list
    // but still has to wait.
    Load(R"(<NotedTask id="late" dependencies="early"/> <NotedTask id="early" seconds="0.1"/> <NotedTask/>)",
        R"(tasks="late early")");
    // If the second start kept the completion of `early`, `late` would be noted first, as `early`
    // needs 0.1 s again.
    for (int start = 0; start < 2; ++start)
    {
        tasks->StartTasks();
        engine.frames.Play(1);
        EXPECT_EQ(notes.Take(), "Early Late");
    }
}

TEST_F(TaskTest, AReplyToAnEarlierStartCompletesNothing)
{
    Load(R"(<ToyRequestTask id="request"/> <NotedTask id="next" dependencies="request"/>)");
    ToyRequestTask& request = *tasks->object.FindBelow<ToyRequestTask>();
    tasks->StartTasks();
    tasks->StopTasks();
    request.Complete();
    EXPECT_FALSE(request.IsCompleted());

    tasks->StartTasks();
    // This reply belongs to the start that was stopped, so `next` goes on waiting until the second
    // reply.
    request.replies.at(0)();
    engine.frames.Play(1);
    EXPECT_EQ(notes.Take(), "");
    request.replies.at(1)();
    engine.frames.Play(1);
    EXPECT_EQ(notes.Take(), "Next");

    tasks->StartTasks();
    EXPECT_EQ(notes.Take(), "Next") << "the work of a cacheable task is done once";
}

TEST_F(TaskTest, ADestroyedDependencyHoldsNobodyAndTheLogSaysWhoWaits)
{
    engine.settings.Get<TaskManagerSettings>().enableTaskLogs = true;
    Load(R"(<ToyRequestTask id="request" isBoot="true"/> <TaskUnloadScene id="unload" sceneName="Absent"/>
            <NotedTask id="next" dependencies="unload request"/>)");
    tasks->StartTasks();
    EXPECT_TRUE(engine.log.Has("#Tasks# Task Request has not yet finished, and is a dependency for task Next\n"));
    // The only boot task goes away unfinished, which both frees `next` and lets the set end.
    tasks->object.FindNamed("Request")->Destroy();
    engine.frames.Play(0.1);
    EXPECT_EQ(notes.Take(), "Next");
    EXPECT_TRUE(tasks->BootCompleted());
}
} // namespace Quendel
