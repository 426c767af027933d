#pragma once

#include "engine/objects/GameObject.h"

#include <optional>

namespace Quendel
{
class Frames;
class Input;
class ITimeProvider;
struct KernelSettings;
class TaskManager;

/// The game and the server disagree. Published through the MessageBusController, it restarts the game.
struct SyncErrorEvent
{
    int ErrorCode = 0;
};

/// What the restart manager needs of the user.
class ITutorialState
{
public:
    virtual ~ITutorialState() = default;
    virtual bool IsTutorialRunning() const = 0;
};

/// Starts its `restartTasks` when the player comes back after a long time, on a sync error and on request, and its
/// `inactivityTasks` after a long time without a touch. It binds itself for its scene.
///
/// Without an ITimeProvider it doesn't watch the time away, and without an ITutorialState not the touches.
class RestartManager : public Component
{
public:
    void Restart();

    /// Set it while the player is sent elsewhere, such as to the store.
    bool isMinimizedCheckDisabled = false;

    /// True at first, and again after a restart and after the inactivity tasks were started.
    bool IsInactivityCheckDisabled() const { return _isInactivityCheckDisabled; }
    /// Enabling it lets the whole time run anew.
    void SetInactivityCheckDisabled(bool disabled);

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override;
    void Inject(Container& container) override;
    void Update(float seconds) override;

    void OnSyncError(const SyncErrorEvent& event);
    void OnPause(bool paused);

    const KernelSettings* _settings = nullptr;
    Frames* _frames = nullptr;
    Input* _input = nullptr;
    ITimeProvider* _serverTime = nullptr;
    ITutorialState* _user = nullptr;
    Ref<TaskManager> _restartTasks;
    Ref<TaskManager> _inactivityTasks;

    bool _isInactivityCheckDisabled = true;
    std::optional<int> _pauseTime;
    double _lastTouchTime = 0;
};
} // namespace Quendel
