/*
 * Starts a set of tasks together and announces when its boot tasks are done. StartTasks resets the
 * tasks, lets each wait for its own dependencies, and leaves a routine that checks the boot tasks
 * at an interval and then publishes the end of loading. Tasks without isBoot don't hold that up.
 * The count of resets tells a StartTasks still in its loop that the set was stopped or started
 * again.
 */
#include "core-runtime/tasks/TaskManager.h"

#include "core-runtime/bus/MessageBus.h"
#include "engine/objects/Scenes.h"
#include "engine/platform/Settings.h"
#include "engine/time/Frames.h"
#include "engine/time/Routine.h"

#include <algorithm>

namespace Quendel
{
const Registered<TaskManager> taskManager;

void TaskManagerSettings::Describe(Fields& fields)
{
    fields("checkCompletedTaskInterval", checkCompletedTaskInterval)("enableTaskLogs", enableTaskLogs);
}

void TaskManager::Describe(Fields& fields)
{
    fields.Optional("taskContainer", _taskContainer)("tasks", _tasks);
}

void TaskManager::Inject(Container& container)
{
    container.Fill(_bus, _frames);
    _settings = &container.Get<Settings>().Get<TaskManagerSettings>();
}

void TaskManager::Awake()
{
    // With neither a container nor a list, the tasks are looked for from its own object.
    if (!_taskContainer && _tasks.empty())
        _taskContainer = &object;
}

double TaskManager::Now() const
{
    return _frames->Seconds();
}

void TaskManager::StartTasks()
{
    _booting = true;
    _bootCompleted = false;
    _startTime = Now();
    _bus->Notify(LoadingStartEvent{static_cast<float>(_startTime)});
    if (_taskContainer)
    {
        // The search is made at each start, so it replaces the list of the last run.
        const std::vector<Task*> found = _taskContainer->FindAll<Task>();
        _tasks.assign(found.begin(), found.end());
    }

    ResetTasks(); // all before the first starts, or it might take a later one for complete from the last run
    const int resets = _resets;
    // The loop needs a copy, because a task that starts the set again makes a nested StartTasks
    // assign _tasks.
    for (Task* task : std::vector(_tasks))
    {
        if (task)
            task->WaitDependencies(*this);
        if (_resets != resets) // the task has stopped its own set, or started it again
            return;
    }
    Run(WaitForBootTasks());
}

void TaskManager::StopTasks()
{
    _booting = false;
    StopRoutines();
    ResetTasks();
}

void TaskManager::ResetTasks()
{
    ++_resets;
    for (Task* task : std::vector(_tasks))
        if (task)
            task->StopTask();
}

Routine TaskManager::WaitForBootTasks()
{
    const auto holdsBoot = [](const Task* task) { return task && task->isBoot && !task->IsCompleted(); };
    // It waits before it looks, so even a set without boot tasks takes one interval to complete.
    do
        co_await Seconds(_settings->checkCompletedTaskInterval);
    while (std::ranges::any_of(_tasks, holdsBoot));

    _booting = false;
    _bootCompleted = true;
    const GameObject* scene = &object;
    // The object must lie within a Scene, or the walk runs out of parents.
    while (!dynamic_cast<const Scene*>(scene))
        scene = scene->Parent();
    _bus->Notify(LoadingEndEvent{static_cast<float>(Now()), static_cast<float>(Now() - _startTime), scene->name});
    OnBootTasksCompleted();
}

float TaskManager::GetBootProgress() const
{
    float progress = 0;
    float most = 0;
    for (const Task* task : _tasks)
        if (task && task->isBoot)
        {
            progress += task->Progress();
            most += task->maxProgress;
        }
    // Three boot tasks of weight 1, at 1, 0.5 and 0, give 1.5 / 3 = 0.5. The test for 0 also
    // covers a set without boot tasks, where the division would be 0 / 0.
    return progress == 0 ? 0 : progress / most;
}
} // namespace Quendel
