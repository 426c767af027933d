#pragma once

#include "core-runtime/tasks/Task.h"
#include "engine/TestEngine.h"
#include "engine/data/Text.h"
#include "engine/time/Routine.h"

namespace Quendel
{
/// The names of the NotedTasks that have completed. A test binds it.
struct TaskNotes
{
    /// Those since the last time, with spaces between.
    std::string Take() { return Join(std::exchange(names, {}), " "); }

    std::vector<std::string> names;
};

/// Works for so many `seconds`, and notes its name.
class NotedTask : public Task
{
    void Describe(Fields& fields) override
    {
        Task::Describe(fields);
        fields("seconds", _seconds);
    }
    void Inject(Container& container) override { container.Fill(_notes); }
    void DoStart() override { Run(Work()); }

    Routine Work()
    {
        if (_seconds > 0)
            co_await Seconds(_seconds);
        _notes->names.push_back(object.name);
        Complete();
    }

    TaskNotes* _notes = nullptr;
    float _seconds = 0;
};
inline const Registered<NotedTask> notedTask;
} // namespace Quendel
