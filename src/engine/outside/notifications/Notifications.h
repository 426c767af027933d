#pragma once

#include "engine/objects/Event.h"

#include <string>

namespace Quendel
{
struct Notification
{
    int id = 0;
    std::string title;
    std::string text;
};

/// Reminders that the device keeps for the player while the game is away. The engine binds LocalNotifications under it.
class INotifications
{
public:
    virtual ~INotifications() = default;

    /// Replaces the one with the same id.
    virtual void Schedule(const Notification& notification, int64_t secondsFromNow) = 0;
    /// Also those of earlier runs.
    virtual int ScheduledCount() const = 0;
    virtual void Cancel(int id) = 0;
    virtual void CancelAll() = 0;
    /// The number on the game's icon; 0 for none.
    virtual void SetBadge(int number) = 0;

    /// A frame has found it due. It is no longer scheduled.
    Event<Notification> received;
};
} // namespace Quendel
