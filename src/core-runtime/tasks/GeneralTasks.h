#pragma once

#include "core-runtime/tasks/Task.h"

namespace Quendel
{
class Scenes;

class TaskWait : public Task
{
private:
    void Describe(Fields& fields) override;
    void DoStart() override;
    Routine WaitAndComplete();

    float _secondsToWait = 0;
};

/// Completes at once if no scene of that name is loaded.
class TaskUnloadScene : public Task
{
private:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    void DoStart() override;
    Routine CompleteWhenDeleted();

    Scenes* _scenes = nullptr;
    std::string _sceneName;
};

/// A task whose work is done once: when it has completed, later starts complete it at once.
class TaskCacheable : public Task
{
public:
    void Complete() override;

protected:
    /// Calls Complete when the work is done.
    virtual void DoStartCache() = 0;

private:
    void DoStart() override;

    bool _alreadyCompleted = false;
};
} // namespace Quendel
