/*
 * Replaces the teachers on offer when the wait since the last roll is over or a video has been
 * watched. Each second event settles the time of the last roll, rolls if one is due, and then lets
 * the video counters start anew once the device's midnight has passed. Both ways meet in
 * RefreshCandidates, which fills DraftSystem before it tells the listeners. The stored times go
 * through NotInFuture before they are compared, so a clock that was once ahead can't hold up the
 * rolls.
 */
#include "campus/draft/DraftService.h"

#include "campus/city/TavrinConfiguration.h"
#include "campus/draft/DraftSystem.h"
#include "campus/people/TavrinPeopleModel.h"
#include "core-runtime/bus/MessageBus.h"
#include "engine/network/Device.h"
#include "engine/objects/Container.h"
#include "server-client/ServerTimeController.h"

namespace Quendel
{
namespace
{
using SecondElapsedEvent = ServerTimeController::SecondElapsedEvent;

constexpr int hour = 3600, day = 24 * hour;

int ValueOf(const OrderedMap<int, int>& values, eTavrinPeopleType type)
{
    // A type without an entry reads as 0: no videos yet, or a roll so long ago that the next is
    // due.
    const int* found = values.Find(static_cast<int>(type));
    return found ? *found : 0;
}

/// Until the device's next midnight. Summer time may begin or end before that.
int SecondsToMidnight(int time)
{
    const int offset = Device::UtcOffsetSecondsAt(time);
    // The sum is made in 64 bits, since a late time plus the offset could overflow an int. At
    // midnight itself the remainder is 0 and the result a whole day, so it is never 0 here.
    const int seconds = day - static_cast<int>((int64_t{time} + offset) % day);
    // The offset is taken one second before the estimated midnight, so a change at that very
    // moment doesn't count yet. If the offset grows from 3600 to 7200 during the day, 86400
    // seconds become 82800.
    return seconds + offset - Device::UtcOffsetSecondsAt(int64_t{time} + seconds - 1);
}

/// A wrong clock may have left a time in the future. It counts as now, or as never if it is more than a whole wait
/// away.
int NotInFuture(int time, int now, int wait)
{
    // With now at 1000 and a wait of 100, 1050 becomes 1000, 1101 becomes 0 and 900 stays.
    return time - now > wait ? 0 : std::min(time, now);
}
} // namespace

void TavrinDraftService::Inject(Container& container)
{
    container.Fill(_draftSystem, _staticModel, _messageBus, _serverTime);
}

const TavrinConfigurationStaticModel& TavrinDraftService::Configuration() const
{
    return _staticModel->Require<TavrinConfigurationStaticModel>("config");
}

void TavrinDraftService::SubscribeToEvents()
{
    _messageBus->Subscribe<SecondElapsedEvent>(this, [this](const auto& second) { OnSecondElapsed(second.Time); });
}

void TavrinDraftService::OnSecondElapsed(int now)
{
    constexpr auto teacher = eTavrinPeopleType::Teacher;
    const int last = LastRollTime(teacher);
    // The wait must be exceeded: with 8 hours, 28800 seconds aren't enough and 28801 are. After a
    // long absence there is still just one roll.
    const bool isDue = now - last > SecondsBetweenRolls();
    // Stored even when nothing is due, so that a time corrected to now stays fixed and the
    // countdown runs on from it. It precedes the refresh, so listeners already see the new wait.
    LastRollsTime[static_cast<int>(teacher)] = isDue ? now : last;
    if (isDue)
        RefreshCandidates(teacher);
    TryResetRollsCounter();
}

void TavrinDraftService::TryResetRollsCounter()
{
    const int now = _serverTime->Time();
    LastResetTimeStamp = NotInFuture(LastResetTimeStamp, now, day);
    // Compares the time since the last reset with what was then left of that day. After a reset at
    // 20:00 that is 14400 seconds: at 23:00 only 10800 have passed, at midnight all of them. A
    // stamp of 0 is long past and resets at once.
    if (now - LastResetTimeStamp < SecondsToMidnight(LastResetTimeStamp))
        return;
    LastResetTimeStamp = now;
    RollsByVideoDone.clear();
}

void TavrinDraftService::RefreshCandidates(eTavrinPeopleType type, const std::string& variant)
{
    if (type == eTavrinPeopleType::Teacher)
        _draftSystem->GenerateCandidates(Configuration().teachersDraftAmount, type, variant);
    // Raised for other types too, though only teachers are generated. It comes last, so listeners
    // find the new candidates.
    onRefreshCandidates(type);
}

void TavrinDraftService::OnVideoWatched(eTavrinPeopleType type)
{
    // Counted before the refresh, so a listener that asks for the videos left gets the lowered
    // number.
    ++RollsByVideoDone[static_cast<int>(type)];
    RefreshCandidates(type);
}

int TavrinDraftService::VideoRerollsLeft(eTavrinPeopleType type) const
{
    // Falls below 0 if more videos were counted than the configuration now allows, so compare it
    // with > 0 and not with != 0.
    return MaxVideoRerolls() - ValueOf(RollsByVideoDone, type);
}

int TavrinDraftService::MaxVideoRerolls() const
{
    return Configuration().teachersMaxRerollVideos;
}

int TavrinDraftService::SecondsBetweenRolls() const
{
    return Configuration().teachersDraftRollEveryHours * hour;
}

int TavrinDraftService::LastRollTime(eTavrinPeopleType type) const
{
    return NotInFuture(ValueOf(LastRollsTime, type), _serverTime->Time(), SecondsBetweenRolls());
}

int TavrinDraftService::SecondsLeftForNextAutoReroll(eTavrinPeopleType type) const
{
    return LastRollTime(type) - _serverTime->Time() + SecondsBetweenRolls();
}

int TavrinDraftService::SecondsLeftForNextManualReroll() const
{
    return SecondsToMidnight(_serverTime->Time());
}
} // namespace Quendel
