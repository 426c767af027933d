/*
 * Starts the restart tasks after a long jump of the clock, a sync error or a direct call, and the
 * inactivity tasks when the player has left the game alone. WatchTimeAway measures the clock from
 * frame to frame, while Update measures game time since the last touch.
 */
#include "core-runtime/kernel/RestartManager.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "core-runtime/tasks/TaskManager.h"
#include "engine/platform/Input.h"
#include "engine/platform/Settings.h"
#include "engine/time/Clock.h"
#include "engine/time/Frames.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
const Registered<RestartManager> restartManager;

void RestartManager::Describe(Fields& fields)
{
    fields("restartTasks", _restartTasks).Optional("inactivityTasks", _inactivityTasks);
}

void RestartManager::Install(Container& container)
{
    container.BindInstance(*this);
}

void RestartManager::Inject(Container& container)
{
    container.Fill(_frames, _input, _clock);
    _settings = &container.Get<Settings>().Get<KernelSettings>();
    _user = container.Find<ITutorialState>();
    container.Get<MessageBusController>().SubscribeToGlobalBus<SyncErrorEvent>(this, &RestartManager::OnSyncError);
    _frames->On(Frames::Input, this, [this](float) { WatchTimeAway(); });
    _frames->paused.Call(this, [this](bool) { _lastTouchTime = _frames->Seconds(); });
}

void RestartManager::Restart()
{
    isMinimizedCheckDisabled = false;
    _isInactivityCheckDisabled = true;
    // Cleared here, or WatchTimeAway would restart again on the next frame.
    _longTimeAway = 0;
    _restartTasks->StartTasks();
}

void RestartManager::SetInactivityCheckDisabled(bool disabled)
{
    _isInactivityCheckDisabled = disabled;
    if (!disabled)
        _lastTouchTime = _frames->Seconds();
}

void RestartManager::OnSyncError(const SyncErrorEvent&)
{
    LogError("Sync Error event received");
    Restart();
}

/// Nobody tells of the machine's sleep, or of a clock that is set right.
void RestartManager::WatchTimeAway()
{
    const double now = _clock->UnixTime();
    // The first frame has none before it, so its distance is 0.
    const double away = now - _lastFrameTime.value_or(now);
    _lastFrameTime = now;
    const bool isLong = std::abs(away) >= _settings->maxMinimizedDuration;
    // Jumps add up while the check is off, and a clock set back counts as negative: 90 seconds
    // forward and 90 back leave 0 and cause no restart.
    _longTimeAway += isLong ? away : 0;
    _shortTimeAway = isLong || away <= Frames::longest ? 0 : static_cast<float>(away) - _frames->Length();
    if (_longTimeAway != 0 && !isMinimizedCheckDisabled)
        Restart();
}

void RestartManager::Update(float)
{
    if (!_user || _isInactivityCheckDisabled)
        return;
    const auto isPressOrRelease = [](const PointerEvent& event) { return event.phase != PointerEvent::Move; };
    if (std::ranges::any_of(_input->ThisFrame().pointers, isPressOrRelease))
        _lastTouchTime = _frames->Seconds();
    if (_input->IsTouched() || _user->IsTutorialRunning())
        return;
    if (_frames->Seconds() - _lastTouchTime < _settings->maxInactivityDuration)
        return;
    // Switched off first, so the tasks start once and not in each later frame, until
    // SetInactivityCheckDisabled(false) allows them again.
    _isInactivityCheckDisabled = true;
    if (_inactivityTasks)
        _inactivityTasks->StartTasks();
}
} // namespace Quendel
