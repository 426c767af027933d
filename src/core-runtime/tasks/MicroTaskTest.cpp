/*
 * Checks which of the work, continuations and error callbacks run, and in what order, mostly by
 * letters that they add to one string. The threaded task answers through a promise, and the
 * routines run on a test engine whose time is played forward.
 */
#include "core-runtime/tasks/MicroTask.h"

#include "engine/TestEngine.h"
#include "engine/time/Routine.h"

#include <future>
#include <thread>

namespace Quendel
{
namespace
{
Routine WorkForASecond(bool fails)
{
    co_await Seconds(1);
    if (fails)
        throw std::runtime_error("boom");
}

struct MicroTaskTest : testing::Test
{
    auto Noting(char letter)
    {
        // It takes any arguments, so it serves both as an Action and as an OnError.
        return [this, letter](auto...) { done += letter; };
    }

    const MicroTask::Action failing = [] { throw std::runtime_error("boom"); };
    std::string done;
};
} // namespace

TEST_F(MicroTaskTest, ItRunsOnceAndStopsAtTheFirstFailure)
{
    MicroTask task(Noting('w'), Noting('!'));
    task.Then(Noting('a')).Then(failing).Then(Noting('b')).Run();
    task.Run();
    EXPECT_EQ(done, "wa!");
    EXPECT_THROW(MicroTask(failing).Run(), std::runtime_error);
}

TEST_F(MicroTaskTest, AnAsyncOneRunsOnAnotherThread)
{
    // The promise is shared because std::function needs a callable it can copy, and a promise
    // can't be copied.
    const auto reported = std::make_shared<std::promise<std::thread::id>>();
    AsyncMicroTask(failing, [reported](auto) { reported->set_value(std::this_thread::get_id()); }).Run();
    EXPECT_NE(reported->get_future().get(), std::this_thread::get_id());
}

TEST_F(MicroTaskTest, ARoutineContinuesOrFailsAtItsEndUnlessItsHostIsGone)
{
    TestEngine engine({.content = "none"});
    GameObject& mortal = engine.scenes.Root().AddChild("Mortal");
    const auto run = [&](Referable* host, bool fails, char then) {
        const auto work = [fails] { return WorkForASecond(fails); };
        CoroutineMicroTask(engine.frames, host, work, Noting('!')).Then(Noting(then)).Run();
    };
    run(&engine.scenes, false, 'a');
    run(&engine.scenes, true, 'b');
    run(&mortal, false, 'c');
    engine.frames.Play(0.5);
    // Half of the second has passed, so no work has ended yet. From here c goes with its host, b
    // gives way to the error callback, and a follows its work.
    mortal.Destroy();
    EXPECT_EQ(done, "");
    engine.frames.Play(1);
    EXPECT_EQ(done, "a!");
}
} // namespace Quendel
