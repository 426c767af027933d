/*
 * Keeps the game clock as one running total of game seconds, from which the day, hour and minute
 * are split off. Tick and AdvanceGameTime both end in Pass, which renews the counters, switches
 * the scheduled elements, then fires the events and hands the position in the day to the shaders.
 * SetGameTime changes just the total, so the counters lag behind until the next Pass. The sums on
 * unified times go through plain minutes and back, because the numbers from 60 to 99 in each
 * hundred are no minutes.
 */
#include "core-runtime/time/TimeService.h"

#include "core-runtime/time/TimeProvider.h"
#include "engine/data/Text.h"
#include "engine/look/ShaderGlobals.h"
#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Quendel
{
namespace
{
// Rounds down below zero too, where a bare cast would go towards zero: -0.3 gives -1.
int Floor(double number)
{
    return static_cast<int>(std::floor(number));
}

// 91,800 seconds are 1 day with 5,400 left, so 1 hour and 30 minutes; odd seconds are dropped. The
// days are multiplied as a double because an int of seconds overflows after some 24,855 days.
TimeService::DaysHoursAndMinutes SplitGameSeconds(double seconds)
{
    const int days = Floor(seconds / TimeService::SECONDS_IN_DAY);
    const int rest = Floor(seconds - static_cast<double>(days) * TimeService::SECONDS_IN_DAY);
    return {days, rest / TimeService::SECONDS_IN_HOUR,
        rest % TimeService::SECONDS_IN_HOUR / TimeService::SECONDS_IN_MINUTE};
}

// The way back from ToMinutes: 450 gives 730. Hours aren't wrapped at 24, so it serves durations
// of more than a day.
int FromMinutes(int minutes)
{
    return TimeService::ConvertToUnifiedDuration(
        minutes / TimeService::MINUTES_IN_HOUR, minutes % TimeService::MINUTES_IN_HOUR);
}
} // namespace

bool TimeSettings::Is24HoursFormatCountry(const std::string& countryCode) const
{
    // The comparison is exact, so "us" doesn't match a listed "US".
    return countryCode.empty() || std::ranges::count(countryCodesWithAMPMFormat, countryCode) == 0;
}

void TimeSettings::Describe(Fields& fields)
{
    fields("realSecondsForGameHour", realSecondsForGameHour);
    fields("sunriseUnifiedTime", sunriseUnifiedTime)("midnightUnifiedTime", midnightUnifiedTime);
    fields("countryCodesWithAMPMFormat", countryCodesWithAMPMFormat);
    // GameSeconds divides by this, and a negative value would turn the clock back.
    if (fields.IsReading() && realSecondsForGameHour <= 0)
        fields.Fail("realSecondsForGameHour should be above 0");
}

void TimeSchedule::Describe(Fields& fields)
{
    fields("startTime", startTime)("finishTime", finishTime);
}

void TimeService::Inject(Container& container)
{
    container.Fill(_shaderGlobals);
    // Kept as a pointer, so a changed setting counts from the next use. The two lookups below may
    // find nothing, and their users check for null.
    _settings = &container.Get<Settings>().Get<TimeSettings>();
    _serverTime = container.Find<ITimeProvider>();
    _country = container.Find<IPlayerCountry>();
}

int TimeService::RealTime() const
{
    if (!_serverTime)
        throw std::logic_error("the real time was asked for, but nothing is bound under ITimeProvider");
    return _serverTime->Time();
}

double TimeService::GameSeconds(float realSeconds) const
{
    // With 15 real seconds to the game hour, one real second gives 240 game seconds, which is 4
    // minutes.
    return static_cast<double>(realSeconds) * SECONDS_IN_HOUR / _settings->realSecondsForGameHour;
}

void TimeService::Tick(float deltaTime)
{
    Pass(GameSeconds(deltaTime));
}

void TimeService::AdvanceGameTime(int gameMinutes)
{
    Pass(static_cast<double>(gameMinutes) * SECONDS_IN_MINUTE);
}

void TimeService::SetGameTime(int unifiedTime)
{
    _daySecondsElapsed = static_cast<double>(ToMinutes(unifiedTime)) * SECONDS_IN_MINUTE;
}

// All counters and flags are renewed before anyone is told, so a listener reads the new time. A
// flag compares only its own counter: a jump of exactly 24 hours sets the day flag and neither of
// the others.
void TimeService::Pass(double gameSeconds)
{
    _daySecondsElapsed += gameSeconds;
    const auto [day, hour, minutes] = SplitGameSeconds(_daySecondsElapsed);
    _dayElapsed = std::exchange(_day, day) != day;
    _hourElapsed = std::exchange(_hour, hour) != hour;
    _minuteElapsed = std::exchange(_minutes, minutes) != minutes;
    if (_dayElapsed || _hourElapsed || _minuteElapsed)
        TellOfChanges();
    // Done on every pass, as the position also moves between two changes of the minute.
    _shaderGlobals->SetFloat("_CyclePosition", CyclePosition());
}

void TimeService::TellOfChanges()
{
    const int time = GameTime(); // these three stay as they are if a listener ticks the clock
    const bool newDay = _dayElapsed;
    const bool newHour = _dayElapsed || _hourElapsed;
    // Comes before the events, so their listeners find the elements already switched.
    CheckScheduledElements();
    if (newDay)
        onGameDayElapsed(time);
    if (newHour)
        onGameHourElapsed(time);
    // Needs no condition: this runs only after some change, and a new hour or day counts as a new
    // minute even if the number is the same, as from 1000 to 1100.
    onGameMinuteElapsed(time);
}

float TimeService::CyclePosition() const
{
    // Whole game seconds within the day: 6:00 is 21,600 of 86,400, so 0.25. The remainder of a
    // negative total is negative, which the next line lifts to 0.
    const double second = std::floor(std::fmod(_daySecondsElapsed, SECONDS_IN_DAY));
    return static_cast<float>(std::max(second, 0.) / SECONDS_IN_DAY);
}

void TimeService::Register(Ref<ITimeScheduled> timeScheduled)
{
    if (std::ranges::count(_scheduled, timeScheduled.Get(), &Ref<ITimeScheduled>::Get) == 0)
        _scheduled.push_back(timeScheduled);
}

void TimeService::Unregister(const ITimeScheduled* timeScheduled)
{
    for (Ref<ITimeScheduled>& element : _scheduled)
        if (element.Get() == timeScheduled)
            element = nullptr; // its place stays until the next check, since one may be on its way
}

// Calls an element only when its own state differs from what its windows say, so a jump over a
// whole window switches nothing.
void TimeService::CheckScheduledElements()
{
    std::erase_if(_scheduled, [](const Ref<ITimeScheduled>& element) { return !element; });
    const int time = GameTime();
    const auto isNow = [time](const TimeSchedule& window) { return window.Contains(time); };
    // Going backwards by index lets a callback register elements: they land behind `i` and get
    // their turn at the next check. The bound is tested again because a callback that ticks the
    // clock can run this check inside itself and shorten the list.
    for (size_t i = _scheduled.size(); i-- > 0;)
        if (ITimeScheduled* element = i < _scheduled.size() ? _scheduled[i].Get() : nullptr)
        {
            const bool inside = std::ranges::any_of(element->Schedule(), isNow);
            if (inside && !element->IsOnSchedule())
                element->OnTimeScheduleStart(time);
            else if (!inside && element->IsOnSchedule())
                element->OnTimeScheduleFinish(time);
        }
}

bool TimeService::Has24HoursFormat() const
{
    return _settings->Is24HoursFormatCountry(_country ? _country->CountryCode() : "");
}

std::string TimeService::ToReadableGameTime(int gameTime) const
{
    return Has24HoursFormat() ? ToReadable24HoursFormat(gameTime) : ToReadableAMPMFormat(gameTime);
}

std::string TimeService::ToReadable24HoursFormat(int gameTime)
{
    const auto [hour, minutes] = ConvertFromUnifiedTime(gameTime);
    return Padded(hour, 2) + ":" + Padded(minutes, 2);
}

std::string TimeService::ToReadableAMPMFormat(int gameTime)
{
    const auto [hour, minutes] = ConvertFromUnifiedTime(gameTime);
    return HourToAMPM(hour, minutes);
}

std::string TimeService::HourToAMPM(int hour, int minutes)
{
    // Hour 0 shows as 12 AM and 13 as 01 PM, while noon keeps its 12 and is PM. Meant for hours 0
    // to 23.
    const int shown = hour == 0 ? 12 : hour > 12 ? hour - 12 : hour;
    return Padded(shown, 2) + (minutes == -1 ? "" : ":" + Padded(minutes, 2)) + (hour > 11 ? " PM" : " AM");
}

// At 7 real seconds to the game hour, 0.7 s should be 360 game seconds, or 6 minutes; without the
// cast to float it comes out just below and would be cut to 5.
TimeService::DaysHoursAndMinutes TimeService::ConvertFromRealDurationToSeparateUnits(float realDurationInSeconds) const
{
    // As a float, 0.7 s is a little less than that. Rounding the product the same way keeps whole minutes whole.
    return SplitGameSeconds(static_cast<float>(GameSeconds(realDurationInSeconds)));
}

int TimeService::ConvertFromRealDurationToUnifiedDuration(float realDurationInSeconds) const
{
    const auto [days, hours, minutes] = ConvertFromRealDurationToSeparateUnits(realDurationInSeconds);
    return days * UNIFIED_DAY + ConvertToUnifiedDuration(hours, minutes);
}

float TimeService::ConvertUnifiedDurationToRealSeconds(int unifiedDuration) const
{
    // 2530 is 1,530 minutes, which at 15 real seconds an hour makes 382.5.
    const double minutes = ToMinutes(unifiedDuration);
    return static_cast<float>(minutes * _settings->realSecondsForGameHour / MINUTES_IN_HOUR);
}

TimeService::HoursAndMinutes TimeService::ConvertFromUnifiedTime(int unified)
{
    const int hours = Floor(static_cast<double>(unified) / UNIFIED_HOUR);
    return {hours, unified - hours * UNIFIED_HOUR};
}

int TimeService::ToMinutes(int unified)
{
    const auto [hours, minutes] = ConvertFromUnifiedTime(unified);
    return hours * MINUTES_IN_HOUR + minutes;
}

int TimeService::CalculateDuration(int fromUnifiedTime, int toUnifiedTime)
{
    // From 2300 to 100 the end becomes 2500, and 1,500 less 1,380 minutes is 120, so 200. Equal
    // times give 0, not a full day.
    const int to = toUnifiedTime < fromUnifiedTime ? toUnifiedTime + UNIFIED_DAY : toUnifiedTime;
    return FromMinutes(ToMinutes(to) - ToMinutes(fromUnifiedTime));
}

int TimeService::AddUnifiedDurationToTime(int unifiedTime, int unifiedDuration)
{
    // The remainder can be taken from the unified number itself, as each day is exactly 2400 of
    // it: 1200 plus 5000 is 6200, which leaves 1400.
    return AddDurationToDuration(unifiedTime, unifiedDuration) % UNIFIED_DAY;
}

int TimeService::SubstractDurationToTime(int unifiedTime, int unifiedDuration)
{
    // The stretch from the duration to the time is the time less the duration. For 3 less 5 a day
    // is borrowed: 2403 less 5 is 2358.
    return CalculateDuration(unifiedDuration, unifiedTime) % UNIFIED_DAY;
}

int TimeService::AddDurationToDuration(int durationA, int durationB)
{
    return FromMinutes(ToMinutes(durationA) + ToMinutes(durationB));
}

int TimeService::SubstractDurationToDuration(int durationA, int durationB)
{
    // Without this check the smaller number would be taken for the next day, and 45 less 130 would
    // give 2315.
    return durationA < durationB ? 0 : CalculateDuration(durationB, durationA);
}
} // namespace Quendel
