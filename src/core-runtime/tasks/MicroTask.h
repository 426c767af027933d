#pragma once

#include "engine/objects/Ref.h"

#include <exception>
#include <functional>

namespace Quendel
{
class Frames;
class Routine;

/// A piece of work, and what follows unless it fails. It runs once, and need not be kept after Run:
///
///     MicroTask(work, onError).Then(next).Run();
class MicroTask
{
public:
    using Action = std::function<void()>;
    /// Gets what the work or a continuation threw. A task without one throws "task failed" in its place.
    using OnError = std::function<void(std::exception_ptr error)>;

    explicit MicroTask(Action work, OnError onError = nullptr);
    virtual ~MicroTask() = default;

    MicroTask& Then(Action continuation);
    /// At once.
    virtual void Run();

protected:
    std::vector<Action> _actions;
    OnError _onError;
};

/// Runs all of it, the error callback too, on a new thread that nobody waits for. None of it may touch the game.
class AsyncMicroTask : public MicroTask
{
public:
    using MicroTask::MicroTask;
    void Run() override;
};

/// Its work is a routine, which fails by throwing. It ends with its host, without a word.
class CoroutineMicroTask : public MicroTask
{
public:
    CoroutineMicroTask(Frames& frames, Ref<Referable> host, std::function<Routine()> work, OnError onError = nullptr);
    void Run() override;

private:
    Frames* _frames;
    Ref<Referable> _host;
    std::function<Routine()> _work;
};
} // namespace Quendel
