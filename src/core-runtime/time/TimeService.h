#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
class Fields;
class ITimeProvider;
class ShaderGlobals;

// A unified time is hour × 100 + minute: 730 is 07:30. A unified duration is the same without the end of the day:
// 2530 is a day, an hour and thirty minutes. Reckon with them only through the functions of TimeService.

struct TimeSettings
{
    int realSecondsForGameHour = 15;
    int sunriseUnifiedTime = 600;
    int midnightUnifiedTime = 0;
    std::vector<std::string> countryCodesWithAMPMFormat;

    bool Is24HoursFormatCountry(const std::string& countryCode) const;
    void Describe(Fields& fields);
};

/// A part of each day. Both ends are outside it, and it can't cross midnight: a night takes two.
struct TimeSchedule
{
    int startTime = 0;
    int finishTime = 0;

    bool Contains(int unifiedTime) const { return startTime < unifiedTime && unifiedTime < finishTime; }
    bool ValidateFinishTime(int finish) const { return finish > startTime; }
    void Describe(Fields& fields);
};

/// Something that the clock switches on and off. It is a Referable too, and keeps its own state.
class ITimeScheduled
{
public:
    virtual ~ITimeScheduled() = default;
    virtual const std::vector<TimeSchedule>& Schedule() const = 0;
    virtual bool IsOnSchedule() const = 0;
    /// These two are for whoever registers it; the clock never calls them.
    virtual void Initialize() {}
    virtual void Dispose() {}
    virtual void OnTimeScheduleStart(int unifiedTime) = 0;
    virtual void OnTimeScheduleFinish(int unifiedTime) = 0;
};

class IPlayerCountry
{
public:
    virtual ~IPlayerCountry() = default;
    /// "US"; empty while it is unknown.
    virtual std::string CountryCode() const = 0;
};

/// The game clock: turns real seconds into the minutes, hours and days of the campus. The game ticks it.
///
/// It uses an IPlayerCountry and (for RealTime) an ITimeProvider if they are bound.
class TimeService : public Service
{
public:
    static constexpr int UNIFIED_MINUTE = 1, UNIFIED_HOUR = 100, UNIFIED_DAY = 2400;
    static constexpr int SECONDS_IN_MINUTE = 60, SECONDS_IN_HOUR = 3600, SECONDS_IN_DAY = 86400, MINUTES_IN_HOUR = 60;
    static constexpr int HOURS_IN_DAY = 24;

    struct HoursAndMinutes
    {
        int hours = 0;
        int minutes = 0;
    };
    struct DaysHoursAndMinutes
    {
        int days = 0;
        int hours = 0;
        int minutes = 0;
    };

    // Each with the unified time. A tick tells at most one of each, in this order, however many have passed.
    Event<int> onGameDayElapsed;
    Event<int> onGameHourElapsed;
    Event<int> onGameMinuteElapsed;

    void Tick(float deltaTime);
    void AdvanceGameTime(int gameMinutes);
    /// Also goes back to day 0. Counters and events follow at the next tick.
    void SetGameTime(int unifiedTime);

    /// The server's Unix seconds.
    int RealTime() const;
    /// Unified.
    int GameTime() const { return ConvertToUnifiedTime(_hour, _minutes); }
    int Day() const { return _day; }
    int Hour() const { return _hour; }
    int Minutes() const { return _minutes; }
    /// How much of the day has passed, from 0 to 1. Each tick hands it to the shaders, for day and night.
    float CyclePosition() const;

    // Whether the last tick changed that counter.
    bool HasGameMinuteElapsed() const { return _minuteElapsed; }
    bool HasGameHourElapsed() const { return _hourElapsed; }
    bool HasGameDayElapsed() const { return _dayElapsed; }

    /// Until it is unregistered or gone.
    void Register(Ref<ITimeScheduled> timeScheduled);
    void Unregister(const ITimeScheduled* timeScheduled);

    /// Whether the player's country counts the hours up to 24.
    bool Has24HoursFormat() const;
    /// "13:05" or "01:05 PM", as the player's country has it.
    std::string ToReadableGameTime(int gameTime) const;
    static std::string ToReadable24HoursFormat(int gameTime);
    static std::string ToReadableAMPMFormat(int gameTime);
    /// Minutes of -1 are left out: "01 PM".
    static std::string HourToAMPM(int hour, int minutes = -1);

    int ConvertFromRealDurationToUnifiedDuration(float realDurationInSeconds) const;
    DaysHoursAndMinutes ConvertFromRealDurationToSeparateUnits(float realDurationInSeconds) const;
    float ConvertUnifiedDurationToRealSeconds(int unifiedDuration) const;

    static int ConvertToUnifiedTime(int hour, int minute) { return (hour * UNIFIED_HOUR + minute) % UNIFIED_DAY; }
    static int ConvertToUnifiedDuration(int hour, int minute) { return hour * UNIFIED_HOUR + minute; }
    /// Also of a duration, whose days count as 24 hours each.
    static HoursAndMinutes ConvertFromUnifiedTime(int unified);
    static int ToMinutes(int unified);
    static int ConvertToDays(int seconds) { return seconds / SECONDS_IN_DAY; }
    /// An earlier time lies on the next day.
    static int CalculateDuration(int fromUnifiedTime, int toUnifiedTime);
    static int AddUnifiedDurationToTime(int unifiedTime, int unifiedDuration);
    /// For durations up to a day.
    static int SubstractDurationToTime(int unifiedTime, int unifiedDuration);
    static int AddDurationToDuration(int durationA, int durationB);
    /// Never below 0.
    static int SubstractDurationToDuration(int durationA, int durationB);

private:
    void Inject(Container& container) override;
    double GameSeconds(float realSeconds) const;
    void Pass(double gameSeconds);
    void TellOfChanges();
    void CheckScheduledElements();

    const TimeSettings* _settings = nullptr;
    ShaderGlobals* _shaderGlobals = nullptr;
    ITimeProvider* _serverTime = nullptr;
    IPlayerCountry* _country = nullptr;

    std::vector<Ref<ITimeScheduled>> _scheduled;
    double _daySecondsElapsed = 0; // game seconds since the clock was set, over many days
    int _day = 0;
    int _hour = 0;
    int _minutes = 0;
    bool _minuteElapsed = false;
    bool _hourElapsed = false;
    bool _dayElapsed = false;
};
} // namespace Quendel
