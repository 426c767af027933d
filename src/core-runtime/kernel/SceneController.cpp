/*
 * Starts one of a scene's two task sets after stopping both, and offers routines that check once a
 * frame until that set is no longer booting.
 */
#include "core-runtime/kernel/SceneController.h"

#include "core-runtime/tasks/TaskManager.h"
#include "engine/time/Routine.h"

namespace Quendel
{
const Registered<SceneController> sceneController;

namespace
{
Routine WhileBooting(Ref<TaskManager> tasks)
{
    // A missing set leaves the Ref empty, and the wait is over at once.
    while (tasks && tasks->IsBooting())
        co_await NextFrame();
}
} // namespace

void SceneController::Describe(Fields& fields)
{
    fields.Optional("enterTasks", _enterTasks).Optional("exitTasks", _exitTasks);
}

void SceneController::Begin(TaskManager* tasks)
{
    StopTasks();
    if (tasks)
        tasks->StartTasks();
}

// No coroutine itself, so the set starts at the call, not when the routine is first run.
Routine SceneController::EnterAndWait()
{
    Enter();
    return WhileBooting(_enterTasks);
}

Routine SceneController::ExitAndWait()
{
    Exit();
    return WhileBooting(_exitTasks);
}

void SceneController::StopTasks()
{
    for (TaskManager* tasks : {_enterTasks.Get(), _exitTasks.Get()})
        if (tasks)
            tasks->StopTasks();
}
} // namespace Quendel
