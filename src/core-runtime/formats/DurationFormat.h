#pragma once

#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
class Localization;

enum class TIME_UNIT
{
    SECOND,
    MINUTE,
    HOUR,
    DAY,
};

/// Writes durations for the player. They are given in seconds, and rounded down. What doesn't fit the highest unit
/// stays in it, and what is below the lowest is dropped.
class DurationFormat : public Service
{
public:
    using enum TIME_UNIT;
    static constexpr int noLimit = -1;

    /// "1h 5s": units of 0 are left out, and don't count.
    std::string ToShortReadableTime(
        double seconds, int maxTimeUnits = noLimit, TIME_UNIT lowest = SECOND, TIME_UNIT highest = DAY) const;
    /// "1 hour 5 seconds"
    std::string ToLongReadableTime(
        double seconds, int maxTimeUnits = noLimit, TIME_UNIT lowest = SECOND, TIME_UNIT highest = DAY) const;
    /// "1:00:05"
    static std::string ToCronometer(double seconds, TIME_UNIT lowest = SECOND, TIME_UNIT highest = HOUR);

    /// In seconds.
    static int GetTimeUnitDuration(TIME_UNIT unit);
    std::string GetTimeUnitShortName(TIME_UNIT unit) const;
    /// With a space in front: " hours".
    std::string GetTimeUnitLongName(int64_t timeLapsed, TIME_UNIT unit) const;
    /// 5400 seconds are 90 minutes in all, and 30 beside their hour.
    static double GetTotalTimeLapsed(double seconds, TIME_UNIT unit) { return seconds / GetTimeUnitDuration(unit); }
    static int64_t GetTimeLapsed(double seconds, TIME_UNIT unit);

private:
    void Inject(Container& container) override;

    Localization* _texts = nullptr;
};
} // namespace Quendel
