// The tasks with which scenes drive the kernel and the restart manager. Only data names them.

#include "core-runtime/kernel/Kernel.h"
#include "core-runtime/kernel/RestartManager.h"
#include "core-runtime/tasks/Task.h"
#include "core-runtime/utilities/LanguageUtil.h"
#include "engine/data/Log.h"
#include "engine/platform/Localization.h"
#include "engine/platform/Settings.h"

namespace Quendel
{
namespace
{
// Fetches the kernel and its settings, so that the tasks derived from it have little more than
// DoStart to write.
class KernelTask : public Task
{
protected:
    Kernel* _kernel = nullptr;
    KernelSettings* _settings = nullptr;

private:
    void Inject(Container& container) override
    {
        container.Fill(_kernel);
        _settings = &container.Get<Settings>().Get<KernelSettings>();
    }
};

// Completes at once, because StartTasks only launches the boot routine. A task that depends on
// this one doesn't wait for the boot.
class TaskStartKernel : public KernelTask
{
    void DoStart() override
    {
        _kernel->StartTasks();
        Complete();
    }
};

// In a restart this has to come before TaskStartKernel, or it would stop the new boot instead of
// the old one.
class TaskStopKernel : public KernelTask
{
    void DoStart() override
    {
        _kernel->StopTasks();
        Complete();
    }
};

/// Asks for the scene of `sceneName`, or else of `sceneId`, and doesn't wait for it.
class TaskEnterScene : public KernelTask
{
    void Describe(Fields& fields) override
    {
        Task::Describe(fields);
        fields("sceneId", _sceneId)("sceneName", _sceneName);
    }

    void DoStart() override
    {
        // The id counts only when no name is given: an unknown name is an error even beside a
        // valid id. The task completes in either case, so those that depend on it go on.
        if (_sceneName.empty())
            _kernel->EnterScene(_sceneId);
        else if (SceneModel* scene = _settings->GetSceneByName(_sceneName))
            _kernel->EnterScene(*scene);
        else
            LogError("The scene doesn't exist, name: " + _sceneName);
        Complete();
    }

    int _sceneId = 0;
    std::string _sceneName;
};

/// Waits for its turn, and until the initial scene is there.
class TaskEnterInitialScene : public KernelTask
{
    void DoStart() override { Run(Enter()); }

    Routine Enter()
    {
        // EnterScene refuses requests while the lock is set, so a change under way is waited out
        // first.
        while (_kernel->ChangingMainScene())
            co_await NextFrame();
        _kernel->EnterScene(_settings->initialSceneId);
        // An unknown id starts no change, so this loop ends at once and the task still completes.
        while (_kernel->ChangingMainScene())
            co_await NextFrame();
        Complete();
    }
};

class RestartManagerTask : public Task
{
protected:
    RestartManager* _restartManager = nullptr;

private:
    void Inject(Container& container) override { container.Fill(_restartManager); }
};

class TaskRestart : public RestartManagerTask
{
    void DoStart() override
    {
        _restartManager->Restart();
        Complete();
    }
};

// Restart and the inactivity alarm both switch the check off, so this has to run again after
// either. It also starts the waiting time anew.
class TaskEnableInactivityCheck : public RestartManagerTask
{
    void DoStart() override
    {
        _restartManager->SetInactivityCheckDisabled(false);
        Complete();
    }
};

/// Switches to the device's language, or to the forced one. If that fails the boot goes on in English.
class TaskInitLocale : public Task
{
    void Inject(Container& container) override
    {
        container.Fill(_texts);
        _settings = &container.Get<Settings>().Get<KernelSettings>();
    }

    void DoStart() override
    {
        // A restart starts the boot tasks again, and this keeps them from switching the language a
        // second time.
        dontRunAgain = true;
        const bool isForced = _settings->forcedLanguage != KernelSettings::LANGUAGE_CODE::DISABLED;
        // The member's name serves as the code: a forced ZH_TW is passed on as "ZH_TW".
        const std::string_view code =
            isForced ? NameOf(_settings->forcedLanguage) : LanguageUtil::GetLanguageCode(_texts->DeviceLanguage());
        if (!_texts->SwitchLanguage(code))
            LogError("Local localization loading failed");
        Complete();
    }

    Localization* _texts = nullptr;
    const KernelSettings* _settings = nullptr;
};

const Registered<TaskStartKernel> taskStartKernel;
const Registered<TaskStopKernel> taskStopKernel;
const Registered<TaskEnterScene> taskEnterScene;
const Registered<TaskEnterInitialScene> taskEnterInitialScene;
const Registered<TaskRestart> taskRestart;
const Registered<TaskEnableInactivityCheck> taskEnableInactivityCheck;
const Registered<TaskInitLocale> taskInitLocale;
} // namespace
} // namespace Quendel
