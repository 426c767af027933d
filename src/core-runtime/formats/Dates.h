#pragma once

#include <chrono>

namespace Quendel
{
/// UTC. Data and the server give it as a timestamp: whole seconds since 1970.
using DateTime = std::chrono::sys_seconds;

constexpr int ToTimestamp(DateTime date)
{
    return static_cast<int>(date.time_since_epoch().count());
}

constexpr DateTime ToDateTime(int timestamp)
{
    return DateTime(std::chrono::seconds(timestamp));
}

/// The midnight that began the last such weekday, which may be the date's own day.
constexpr DateTime StartOfWeek(DateTime date, std::chrono::weekday startOfWeek)
{
    const auto day = std::chrono::floor<std::chrono::days>(date);
    return day - (std::chrono::weekday(day) - startOfWeek);
}
} // namespace Quendel
