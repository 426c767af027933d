#pragma once

#include "engine/objects/GameObject.h"

#include <optional>

namespace Quendel
{
class Clock;
class Frames;
class Input;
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

/// Starts its `restartTasks` when the player comes back or the machine wakes after a long time, when the clock is set
/// back as far, on a sync error and on request, and its `inactivityTasks` after a long time without a touch. It binds
/// itself for its scene.
///
/// Without an ITutorialState it doesn't watch the touches.
class RestartManager : public Component
{
public:
    void Restart();

    /// Set it while the player is sent elsewhere, such as to the store. The restart follows when it is cleared.
    bool isMinimizedCheckDisabled = false;

    // Seconds in which no frames ran: minimised, or with the machine asleep.

    /// Right before this frame, and too few for a restart. What goes on by itself catches up by them.
    float ShortTimeAway() const { return _shortTimeAway; }
    /// Those that the next restart has to make up for; below 0 if the clock was set back.
    double LongTimeAway() const { return _longTimeAway; }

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
    void WatchTimeAway();

    const KernelSettings* _settings = nullptr;
    Frames* _frames = nullptr;
    Input* _input = nullptr;
    Clock* _clock = nullptr;
    ITutorialState* _user = nullptr;
    Ref<TaskManager> _restartTasks;
    Ref<TaskManager> _inactivityTasks;

    bool _isInactivityCheckDisabled = true;
    std::optional<double> _lastFrameTime;
    float _shortTimeAway = 0;
    double _longTimeAway = 0;
    double _lastTouchTime = 0;
};
} // namespace Quendel
