/*
 * Boots the game from a start scene and then moves between main scenes, with routines that spread
 * the work over frames. Start loads the first scene, Boot waits for the boot tasks before it
 * enters that scene's controller, and EnterScene hands main changes to ExitAndEnterScene, which
 * exits, loads and enters in that order. The lock keeps a second change out until the first has
 * loaded, and the counters _changes and _stops tell a step that a newer request has overtaken it.
 */
#include "core-runtime/kernel/Kernel.h"

#include "core-runtime/kernel/SceneController.h"
#include "core-runtime/logging/Debug.h"
#include "core-runtime/tasks/TaskManager.h"
#include "core-runtime/utilities/SceneFinder.h"
#include "engine/platform/Settings.h"
#include "engine/time/Clock.h"

namespace Quendel
{
const Registered<Kernel> kernel;

constexpr int FRAME_RATE = 60;

void Kernel::Describe(Fields& fields)
{
    fields("tasks", _tasks)("startScene", _startScene);
}

void Kernel::Install(Container& container)
{
    container.BindInstance(*this);
}

void Kernel::Inject(Container& container)
{
    container.Fill(_scenes);
    container.Get<Clock>().SetFrameRate(FRAME_RATE);
    _settings = &container.Get<Settings>().Get<KernelSettings>();
}

void Kernel::Start()
{
    // A start scene that the settings don't list is still loaded by its name, but without a
    // current scene Boot finds no controller to enter.
    _currentScene = _settings->GetSceneByName(_startScene);
    if (!_currentScene)
        LogWarning("The initial scene isn't defined in KernelSettings. Add it to fix the error.");
    if (!_startScene.empty())
        _scenes->Load(_startScene, &object);
    StartTasks();
}

void Kernel::StartTasks()
{
    Debug::Log("#Kernel# Kernel initialized. Start tasks can now be started.");
    _boot = Run(Boot());
}

void Kernel::StopTasks()
{
    // A change that is loading goes on, but it compares this count with the one it began with and
    // skips its enter tasks if they differ.
    ++_stops;
    _boot.Stop();
    _tasks->StopTasks();
    if (SceneController* controller = FindController(_currentScene))
        controller->StopTasks();
}

Routine Kernel::Boot()
{
    Debug::Log("#Kernel# Starting kernel initial tasks.");
    _tasks->StartTasks();
    while (!_tasks->BootCompleted())
        co_await NextFrame();

    if (SceneController* controller = FindController(_currentScene))
        controller->Enter();
    else
        LogWarning("Unable to enter current scene from kernel: " +
            (_currentScene ? "the controller of " + _currentScene->sceneName + " isn't there" : "there is none"));
}

SceneController* Kernel::FindController(const SceneModel* model)
{
    GameObject* named = model ? object.FindNamed(model->sceneControllerName) : nullptr;
    return named ? named->Find<SceneController>() : nullptr;
}

void Kernel::EnterScene(int sceneId, Ref<ILoadingScreen> loadingScreen)
{
    if (SceneModel* scene = _settings->GetSceneById(sceneId))
        EnterScene(*scene, loadingScreen);
    else
        LogError("The scene doesn't exist, id: " + std::to_string(sceneId));
}

void Kernel::EnterScene(SceneModel& newScene, Ref<ILoadingScreen> loadingScreen)
{
    // Such a scene bypasses the lock and leaves the current scene as it is, since it has nothing
    // to enter.
    if (newScene.sceneControllerName.empty() && newScene.IsAdditive())
        Run(LoadScene(&newScene, nullptr));
    else if (_enterMainSceneLocked)
        LogError("EnterScene ignored, already changing scene");
    else
    {
        _change.Stop();
        // An enter task may call EnterScene again while Run is still at work. If this call takes
        // number 5 and the nested one 6, then 5 no longer equals _changes afterwards, and _change
        // keeps the nested routine.
        const int change = ++_changes;
        Running started = Run(ExitAndEnterScene(&newScene, loadingScreen));
        if (change == _changes)
            _change = started;
        else
            started.Stop(); // one of its enter tasks has asked for the next change already
    }
}

void Kernel::RestartScene()
{
    if (!_previousScene)
        return LogError("RestartScene ignored, there is no previous scene");
    _change.Stop();
    // The stopped routine won't reach the lines that clear these flags, and with the lock still
    // set EnterScene would refuse the request.
    _changingMainScene = false;
    _enterMainSceneLocked = false;
    EnterScene(*_previousScene);
}

Routine Kernel::ExitAndEnterScene(SceneModel* newScene, Ref<ILoadingScreen> loadingScreen)
{
    const int stops = _stops;
    _changingMainScene = true;
    _enterMainSceneLocked = true;
    _previousScene = std::exchange(_currentScene, newScene);
    if (_previousScene)
        _previousScene->loadProgress = 0;

    if (loadingScreen && !loadingScreen->IsCovering())
    {
        loadingScreen->Cover();
        // The screen is tested anew in each frame, so one that is destroyed meanwhile doesn't hold
        // up the change.
        while (loadingScreen && !_hasLoadingScreenFinishedShowing)
            co_await NextFrame();
    }
    if (SceneController* left = FindController(_previousScene))
        co_await left->ExitAndWait();
    const Scene* loaded = FindScene(object, newScene->sceneName);
    if (!loaded)
        co_await LoadScene(newScene, loadingScreen);
    else if (!newScene->IsAdditive())
        DestroyScenesBeside(*loaded); // a restart during the loading must not enter what it has half loaded

    // Unlocked before the enter tasks, so that one of them can ask for the next scene.
    _enterMainSceneLocked = false;
    if (_stops == stops && newScene->id != _settings->initialSceneId) // a restart waits for no game to begin
        if (SceneController* entered = FindController(newScene))
            co_await entered->EnterAndWait();

    if (loadingScreen)
        loadingScreen->Uncover();
    _hasLoadingScreenFinishedShowing = false;
    newScene->loadProgress = 0;
    _changingMainScene = false;
}

Routine Kernel::LoadScene(SceneModel* model, Ref<ILoadingScreen> loadingScreen)
{
    const auto report = [&](double progress) {
        model->loadProgress = static_cast<float>(progress);
        if (loadingScreen)
            loadingScreen->SetProgress(model->loadProgress);
    };
    report(0);
    const Ref<Scene> scene = BeginLoading(*model);
    // If the loading couldn't begin, the loop is skipped and the progress still ends at 1, so the
    // caller goes on and releases the lock.
    while (scene && !scene->IsLoaded())
    {
        report(scene->Progress());
        co_await NextFrame();
    }
    report(1);
}

void Kernel::DestroyScenesBeside(const Scene& scene)
{
    // Only scenes directly below the kernel's object are destroyed, so the one that holds the
    // kernel stays.
    for (GameObject* other : object.Children())
        if (other != &scene && dynamic_cast<Scene*>(other))
            other->Destroy();
}

Scene* Kernel::BeginLoading(const SceneModel& model)
try
{
    Scene& scene = _scenes->StartLoading(model.sceneName, &object);
    // The other scenes go only after StartLoading has succeeded; if it throws, they are kept.
    if (!model.IsAdditive())
        DestroyScenesBeside(scene);
    if (!model.IsAsync())
        scene.FinishLoading();
    return &scene;
}
catch (const std::exception&)
{
    LogException("loading the scene " + model.sceneName);
    return nullptr;
}
} // namespace Quendel
