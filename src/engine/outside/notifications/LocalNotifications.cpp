#include "engine/outside/notifications/LocalNotifications.h"

#include "engine/objects/Container.h"
#include "engine/platform/SavedRecord.h"
#include "engine/time/Clock.h"
#include "engine/time/Frames.h"

#include <algorithm>

namespace Quendel
{
void LocalNotifications::Entry::Describe(Fields& fields)
{
    fields("id", id)("due", due)("title", title)("text", text);
}

void LocalNotifications::Kept::Describe(Fields& fields)
{
    fields("badge", badge)("scheduled", scheduled);
}

void LocalNotifications::Inject(Container& container)
{
    container.Fill(_clock, _files);
    container.Get<Frames>().On(Frames::Window, this, [this](float) { DeliverDue(); });
}

void LocalNotifications::Awake()
{
    try
    {
        _kept = ReadSavedRecord<Kept>(*_files, fileName);
    }
    catch (const std::exception&)
    {
        LogException("reading the notifications");
    }
}

void LocalNotifications::Schedule(const Notification& notification, int64_t secondsFromNow)
{
    const Entry entry{notification, static_cast<int64_t>(_clock->UnixTime()) + secondsFromNow};
    Remove(entry.id);
    _kept.scheduled.insert(std::ranges::upper_bound(_kept.scheduled, entry.due, {}, &Entry::due), entry);
    Save();
}

void LocalNotifications::Cancel(int id)
{
    if (Remove(id))
        Save();
}

void LocalNotifications::CancelAll()
{
    if (!std::exchange(_kept.scheduled, {}).empty())
        Save();
}

void LocalNotifications::SetBadge(int number)
{
    if (number != std::exchange(_kept.badge, number))
        Save();
}

bool LocalNotifications::Remove(int id)
{
    return std::erase_if(_kept.scheduled, [id](const Entry& entry) { return entry.id == id; }) > 0;
}

/// One a frame, since who hears of it may schedule the next.
void LocalNotifications::DeliverDue()
{
    if (_kept.scheduled.empty() || static_cast<double>(_kept.scheduled.front().due) > _clock->UnixTime())
        return;
    const Notification due = _kept.scheduled.front();
    Cancel(due.id);
    received(due);
}

/// This runs while the game quits, and a reminder is not worth stopping that.
void LocalNotifications::Save()
{
    try
    {
        WriteSavedRecord(*_files, fileName, _kept);
    }
    catch (const std::exception&)
    {
        LogException("keeping the notifications");
    }
}
} // namespace Quendel
