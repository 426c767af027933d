#pragma once

#include "engine/objects/GameObject.h"

#include <functional>

namespace Quendel
{
class TaskManager;

/// One step of starting, entering, leaving or restarting. It starts when the tasks it depends on have completed:
///
///     <TaskManager id="enterTasks">
///       <TaskLoadGame id="load" isBoot="true"/>
///       <TaskStartGame dependencies="load" isBoot="true"/>
///     </TaskManager>
///
/// Override DoStart, and call Complete when the work is done: at once, or from a routine. A task may be started many
/// times in one run of the game. One with fields of its own calls Task::Describe too.
class Task : public Component
{
public:
    std::vector<Ref<Task>> dependencies;
    /// Its set is not complete before it is.
    bool isBoot = false;
    /// From now on each start completes it at once.
    bool dontRunAgain = false;
    /// Its weight in the progress of its set.
    float maxProgress = 1;

    bool IsRunning() const { return _state == State::Started; }
    bool IsCompleted() const { return _state == State::Completed; }
    float Progress() const { return _progress; }

    /// Does nothing for a task that has been stopped, or that still waits.
    virtual void Complete();

protected:
    void Describe(Fields& fields) override;
    virtual void DoStart() { Complete(); }
    /// Undoes what DoStart began; its routines end by themselves. Also comes before each start.
    virtual void DoStop() {}

    void SetProgress(float progress) { _progress = progress; }

    /// Wraps a callback that may come late, such as a server's reply. It is dropped if the task has been stopped,
    /// started again or destroyed by then: `call->Call(ForThisStart([this](CallBase&) { Complete(); }));`
    template <class Callback>
    auto ForThisStart(Callback callback)
    {
        return [task = Ref<Task>(this), stops = _stops, callback](auto&&... arguments) {
            if (task && task->_stops == stops)
                callback(std::forward<decltype(arguments)>(arguments)...);
        };
    }

private:
    friend class TaskManager;

    enum class State
    {
        Idle,
        Started,
        Completed,
    };

    void StopTask();
    void WaitDependencies(TaskManager& manager);
    Routine StartWhenReady();
    bool AreDependenciesComplete() const;

    Ref<TaskManager> _manager;
    State _state = State::Idle;
    float _progress = 0;
    double _startTime = 0;
    int _stops = 0;
};
} // namespace Quendel
