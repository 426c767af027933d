#include "engine/outside/notifications/DesktopNotifications.h"

#include "engine/outside/notifications/Notifications.h"

#include <libnotify/notify.h>

#include <mutex>
#include <thread>

namespace Quendel
{
namespace
{
constinit std::mutex library; // it is not made for threads

/// Takes half a minute and more where the bus or its service doesn't answer.
void ShowAndWait(const std::string& appName, const std::string& icon, const Notification& notification)
{
    const std::lock_guard lock(library);
    if (!notify_is_initted() && !notify_init(appName.c_str()))
        return;
    NotifyNotification* shown =
        notify_notification_new(notification.title.c_str(), notification.text.c_str(), icon.c_str());
    GError* error = nullptr;
    notify_notification_show(shown, &error);
    g_clear_error(&error);
    g_object_unref(shown);
}
} // namespace

void ShowOnDesktop(const std::string& appName, const std::string& icon, const Notification& notification)
{
    std::thread(ShowAndWait, appName, icon, notification).detach(); // a quit doesn't wait for it either
}
} // namespace Quendel
