/*
 * Runs a chain of actions until one throws, and hands the error to a callback. Then collects the
 * chain, and Run moves it out of the task and executes it on the calling thread, on a new one, or,
 * behind a routine, through Frames.
 */
#include "core-runtime/tasks/MicroTask.h"

#include "engine/time/Frames.h"
#include "engine/time/Routine.h"

#include <cstdio>
#include <stdexcept>
#include <thread>

namespace Quendel
{
namespace
{
void Report(const MicroTask::OnError& onError, std::exception_ptr error)
{
    if (!onError)
        throw std::runtime_error("task failed");
    onError(error);
}

void Execute(const std::vector<MicroTask::Action>& actions, const MicroTask::OnError& onError)
{
    try
    {
        for (const MicroTask::Action& action : actions)
            action();
    }
    catch (...)
    {
        Report(onError, std::current_exception());
    }
}

// The parameters are taken by value so that they live in the coroutine: the task may be gone by
// the time the work ends.
Routine ExecuteAfter(std::function<Routine()> work, std::vector<MicroTask::Action> actions, MicroTask::OnError onError)
{
    try
    {
        co_await work();
    }
    catch (...)
    {
        Report(onError, std::current_exception());
        co_return;
    }
    // This stands outside the try because Execute reports its own failures; an exception from the
    // callback would otherwise be reported a second time.
    Execute(actions, onError);
}
} // namespace

MicroTask::MicroTask(Action work, OnError onError) : _onError(std::move(onError))
{
    Then(std::move(work));
}

MicroTask& MicroTask::Then(Action continuation)
{
    if (continuation)
        _actions.push_back(std::move(continuation));
    return *this;
}

void MicroTask::Run()
{
    // Both are emptied before the first action runs, so a second Run finds nothing to do.
    Execute(std::exchange(_actions, {}), std::exchange(_onError, nullptr));
}

void AsyncMicroTask::Run()
{
    std::thread([actions = std::exchange(_actions, {}), onError = std::exchange(_onError, nullptr)] {
        // An exception that left the thread's function would end the program, so the one that
        // Report throws without a callback is printed.
        try
        {
            Execute(actions, onError);
        }
        catch (const std::exception& error)
        {
            std::fprintf(stderr, "%s\n", error.what()); // the game's log belongs to the main thread
        }
    }).detach();
}

// The base gets no work, and Then drops an empty action, so _actions holds the continuations
// alone.
CoroutineMicroTask::CoroutineMicroTask(
    Frames& frames, Ref<Referable> host, std::function<Routine()> work, OnError onError)
    : MicroTask(nullptr, std::move(onError)), _frames(&frames), _host(host), _work(std::move(work))
{}

void CoroutineMicroTask::Run()
{
    if (_host && _work)
        _frames->Start(_host,
            ExecuteAfter(std::exchange(_work, nullptr), std::exchange(_actions, {}), std::exchange(_onError, nullptr)));
}
} // namespace Quendel
