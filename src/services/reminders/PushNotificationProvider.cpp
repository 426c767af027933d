/*
 * Passes single notifications to the device's notification service and reports the title of each
 * one that arrives. Until Initialize has run, scheduling answers -1 and cancelling does nothing.
 * Each listener is tied to this object, so Destroy can drop it by owner.
 */
#include "services/reminders/PushNotificationProvider.h"

#include "core-runtime/logging/Debug.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"
#include "engine/outside/notifications/Notifications.h"
#include "engine/outside/notifications/PushMessaging.h"
#include "engine/time/Clock.h"

namespace Quendel
{
void RERirirodevaviVirarodi::Inject(Container& container)
{
    container.Fill(_clock, _notifications, _messaging, _random);
}

void RERirirodevaviVirarodi::Initialize()
{
    _notifications->received.Call(this, [this](const Notification& due) { onNotificationReceived(due.title); });
    // Without the token: whoever has it can send to this device.
    _messaging->tokenReceived.Call(
        this, [](const std::string&) { Debug::Log("RERirirodevaviVirarodi -- OnSendRegistrationId"); });
    _isInitialized = true;
}

void RERirirodevaviVirarodi::Destroy()
{
    _notifications->received.Forget(this);
    _messaging->tokenReceived.Forget(this);
}

// The id comes back so that the caller can cancel this one notification later. It is drawn at
// random and not compared with those already in use.
int RERirirodevaviVirarodi::ScheduleNotification(const NotificationArgs& args)
{
    if (!_isInitialized)
        return -1;
    const int id = _random->Integer(0, INT32_MAX);
    // The date is absolute but the service gets a delay in whole seconds: a date 90.5 seconds
    // ahead is passed as 90.
    _notifications->Schedule({id, args.Title, args.SubTitle}, static_cast<int64_t>(args.Date - _clock->UnixTime()));
    return id;
}

void RERirirodevaviVirarodi::CancelNotification(int id)
{
    if (_isInitialized)
        _notifications->Cancel(id);
}

void RERirirodevaviVirarodi::CancelAllNotifications()
{
    if (_isInitialized)
        _notifications->CancelAll();
}
} // namespace Quendel
