#pragma once

#include "engine/data/Color.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
class Clock;
class INotifications;
class PushMessaging;
class Random;

struct NotificationArgs
{
    std::string Title;
    std::string SubTitle;
    std::string TickerText;
    std::string TrackingType;
    double Date = 0; // Unix seconds
    int BadgeNumber = 0;
    Color NotificationColor;
};

/// Single notifications at exact dates, night or day, for a game that has no LocalPushNotificationApi: that one
/// cancels these along with its own.
class RERirirodevaviVirarodi : public Service
{
public:
    /// With its title.
    Event<std::string> onNotificationReceived;

    /// It schedules from the first on, and tells until the second.
    void Initialize();
    void Destroy();

    /// Returns its id, which is drawn by chance; -1 if it isn't initialised.
    int ScheduleNotification(const NotificationArgs& args);
    void CancelNotification(int id);
    void CancelAllNotifications();

private:
    void Inject(Container& container) override;

    Clock* _clock = nullptr;
    INotifications* _notifications = nullptr;
    PushMessaging* _messaging = nullptr;
    Random* _random = nullptr;
    bool _isInitialized = false;
};
} // namespace Quendel
