#pragma once

#include "core-runtime/kernel/KernelSettings.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Routine.h"

namespace Quendel
{
class SceneController;
class TaskManager;

/// A component that covers a change of scene. When it has appeared, it calls Kernel::MarksLoadingScreenAsShown.
class ILoadingScreen
{
public:
    virtual ~ILoadingScreen() = default;
    virtual bool IsCovering() const = 0;
    virtual void Cover() = 0;
    virtual void Uncover() = 0;
    virtual void SetProgress(float progress) = 0;
};

/// Starts the game and changes its main scene. It stands in a scene that is never unloaded, and binds itself there:
///
///     <Kernel startScene="Start"> <TaskManager id="tasks"> … </TaskManager> </Kernel>
///
/// In its first frame it loads the start scene and starts its `tasks`. When they are through, it starts the enter tasks
/// of the current scene. Main scenes are listed in KernelSettings, and loaded below the kernel to use its services.
class Kernel : public Component
{
public:
    /// The boot, from its first task.
    void StartTasks();
    /// Stops the boot, and the tasks of the current scene. One that is still loading won't begin its own.
    void StopTasks();

    /// Runs the old scene's exit tasks, loads the new one unless it is there, and runs its enter tasks; those of the
    /// initial scene are left to the boot. An additive scene without a controller is only loaded.
    void EnterScene(int sceneId, Ref<ILoadingScreen> loadingScreen = nullptr);
    void EnterScene(SceneModel& newScene, Ref<ILoadingScreen> loadingScreen = nullptr);
    /// Gives up a change that is under way, and goes back to the previous scene.
    void RestartScene();
    void MarksLoadingScreenAsShown() { _hasLoadingScreenFinishedShowing = true; }

    // These may be none.
    const SceneModel* CurrentScene() const { return _currentScene; }
    const SceneModel* PreviousScene() const { return _previousScene; }
    /// From the request until the new scene's enter tasks are through.
    bool ChangingMainScene() const { return _changingMainScene; }
    /// From the request until the new scene is loaded: other requests are refused meanwhile.
    bool EnterMainSceneLocked() const { return _enterMainSceneLocked; }

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override;
    void Inject(Container& container) override;
    void Start() override;

    Routine Boot();
    Routine ExitAndEnterScene(SceneModel* newScene, Ref<ILoadingScreen> loadingScreen);
    Routine LoadScene(SceneModel* model, Ref<ILoadingScreen> loadingScreen);
    /// None if its file is broken.
    Scene* BeginLoading(const SceneModel& model);
    void DestroyScenesBeside(const Scene& scene);
    SceneController* FindController(const SceneModel* model);

    KernelSettings* _settings = nullptr;
    Scenes* _scenes = nullptr;
    Ref<TaskManager> _tasks;
    std::string _startScene;

    SceneModel* _currentScene = nullptr;
    SceneModel* _previousScene = nullptr;
    Running _boot;
    Running _change;
    int _changes = 0;
    int _stops = 0;
    bool _changingMainScene = false;
    bool _enterMainSceneLocked = false;
    bool _hasLoadingScreenFinishedShowing = false;
};
} // namespace Quendel
