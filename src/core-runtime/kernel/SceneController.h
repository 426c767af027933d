#pragma once

#include "engine/objects/GameObject.h"

namespace Quendel
{
class TaskManager;

/// Holds the task sets `enterTasks` and `exitTasks` of a main scene. Either may be missing.
class SceneController : public Component
{
public:
    // Each stops both sets first.
    void Enter() { Begin(_enterTasks); }
    void Exit() { Begin(_exitTasks); }
    /// These end when the set's boot tasks are complete, or when it is stopped.
    Routine EnterAndWait();
    Routine ExitAndWait();

    void StopTasks();

private:
    void Describe(Fields& fields) override;
    void Begin(TaskManager* tasks);

    Ref<TaskManager> _enterTasks;
    Ref<TaskManager> _exitTasks;
};
} // namespace Quendel
