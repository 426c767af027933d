#pragma once

#include "core-runtime/tasks/Task.h"
#include "engine/data/Log.h"
#include "engine/platform/Localization.h"

namespace Quendel
{
class Frames;
class MessageBus;

struct TaskManagerSettings
{
    float checkCompletedTaskInterval = 0.016f; // seconds
    bool enableTaskLogs = false;

    void Describe(Fields& fields);
};

/// A set of tasks starts. Times are seconds of play since the game started.
struct LoadingStartEvent
{
    float startTime = 0;
};

/// Its boot tasks are complete.
struct LoadingEndEvent
{
    float endTime = 0;
    float delta = 0;
    std::string scene; // that holds the set
};

/// Runs a set of tasks: the active ones below it, or below its `taskContainer`, or those that `tasks` names.
class TaskManager : public Component
{
public:
    /// Resets every task, then starts those that have nothing to wait for, in their order.
    void StartTasks();
    void StopTasks();

    /// All boot tasks have completed since the last start. The others may still be on their way.
    bool BootCompleted() const { return _bootCompleted; }
    /// Started, and neither stopped nor through with its boot tasks.
    bool IsBooting() const { return _booting; }
    /// From 0 to 1.
    float GetBootProgress() const;

protected:
    /// After the LoadingEndEvent.
    virtual void OnBootTasksCompleted() {}

private:
    friend class Task;

    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    void Awake() override;

    void ResetTasks();
    Routine WaitForBootTasks();
    double Now() const;

    template <class... Arguments>
    void Log(std::string_view line, const Arguments&... arguments) const
    {
        if (_settings->enableTaskLogs)
            LogInfo("#Tasks# " + FormatText(line, arguments...));
    }

    MessageBus* _bus = nullptr;
    Frames* _frames = nullptr;
    const TaskManagerSettings* _settings = nullptr;

    Ref<GameObject> _taskContainer;
    std::vector<Ref<Task>> _tasks;
    double _startTime = 0;
    int _resets = 0;
    bool _booting = false;
    bool _bootCompleted = false;
};
} // namespace Quendel
