/*
 * Tasks that wait for a time, unload a scene by name, or do their work once and complete at once
 * from then on. Each begins in DoStart and ends in Complete, directly or from a routine.
 */
#include "core-runtime/tasks/GeneralTasks.h"

#include "core-runtime/utilities/SceneFinder.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Routine.h"

namespace Quendel
{
const Registered<TaskWait> taskWait;
const Registered<TaskUnloadScene> taskUnloadScene;

void TaskWait::Describe(Fields& fields)
{
    Task::Describe(fields);
    fields("secondsToWait", _secondsToWait);
}

void TaskWait::DoStart()
{
    Run(WaitAndComplete());
}

Routine TaskWait::WaitAndComplete()
{
    co_await Seconds(_secondsToWait);
    Complete();
}

void TaskUnloadScene::Describe(Fields& fields)
{
    Task::Describe(fields);
    fields("sceneName", _sceneName);
}

void TaskUnloadScene::Inject(Container& container)
{
    container.Fill(_scenes);
}

void TaskUnloadScene::DoStart()
{
    Scene* scene = FindScene(_scenes->Root(), _sceneName);
    if (!scene)
        return Complete();
    scene->Destroy();
    Run(CompleteWhenDeleted());
}

Routine TaskUnloadScene::CompleteWhenDeleted()
{
    co_await NextFrame();
    Complete();
}

void TaskCacheable::DoStart()
{
    if (_alreadyCompleted)
        Complete();
    else
        DoStartCache();
}

void TaskCacheable::Complete()
{
    Task::Complete();
    // The base ignores a task that isn't started, so a late call after a stop doesn't count the
    // work as done. Once set, the flag outlasts later stops.
    _alreadyCompleted = _alreadyCompleted || IsCompleted();
}
} // namespace Quendel
