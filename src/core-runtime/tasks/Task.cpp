/*
 * Carries a task from waiting to started to completed. Its manager stops it first and then calls
 * WaitDependencies, whose routine checks the dependencies at an interval, starts the work when
 * they are complete, and leaves it to Complete to end the run. A stop returns the task to idle and
 * ends its routines.
 */
#include "core-runtime/tasks/Task.h"

#include "core-runtime/tasks/TaskManager.h"
#include "engine/time/Routine.h"

namespace Quendel
{
const Registered<Task> task;

void Task::Describe(Fields& fields)
{
    fields("dependencies", dependencies)("isBoot", isBoot)("dontRunAgain", dontRunAgain)("maxProgress", maxProgress);
}

void Task::StopTask()
{
    // Callbacks wrapped by ForThisStart hold the earlier count and are dropped from here on.
    ++_stops;
    _state = State::Idle;
    _progress = 0;
    StopRoutines();
    DoStop();
}

void Task::WaitDependencies(TaskManager& manager)
{
    _manager = &manager;
    manager.Log("Task {0} is now waiting for its dependencies to complete.", object.name);
    Run(StartWhenReady());
}

bool Task::AreDependenciesComplete() const
{
    // An empty reference counts as complete.
    for (const Task* dependency : dependencies)
        if (dependency && !dependency->IsCompleted())
        {
            _manager->Log("Task {0} has not yet finished, and is a dependency for task {1}", dependency->object.name,
                object.name);
            return false;
        }
    return true;
}

Routine Task::StartWhenReady()
{
    if (!AreDependenciesComplete())
    {
        _manager->Log("Task {0} can't start because some dependencies have not completed.", object.name);
        do
            co_await Seconds(_manager->_settings->checkCompletedTaskInterval);
        while (!AreDependenciesComplete());
    }

    // The state is set before DoStart, which may call Complete at once; in any other state that
    // call would be ignored.
    _state = State::Started;
    _startTime = _manager->Now();
    _manager->Log("Dependencies for task {0} have completed and now can start.", object.name);
    _manager->Log("{0} started at {1}", object.name, static_cast<float>(_startTime));
    if (dontRunAgain)
        Complete();
    else
        DoStart();
}

void Task::Complete()
{
    // A second call, or one that comes after a stop, changes neither state nor progress.
    if (_state != State::Started)
        return;
    _state = State::Completed;
    _progress = 1;
    if (_manager)
        _manager->Log("{0} completed. Start: {1} Duration:{2} IsBoot: {3} Total duration: {4}", object.name,
            static_cast<float>(_startTime), static_cast<float>(_manager->Now() - _startTime), isBoot ? "True" : "False",
            static_cast<float>(_manager->Now() - _manager->_startTime));
}
} // namespace Quendel
