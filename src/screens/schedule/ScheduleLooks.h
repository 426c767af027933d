#pragma once

#include "campus/schedule/ScheduleType.h"
#include "engine/data/Color.h"

namespace Quendel
{
class Theme;
class TimeService;
} // namespace Quendel

/// How an activity and an hour show on any screen.
namespace Quendel::ScheduleLooks
{
// Sprites.
std::string GetTabIcon(eScheduleType type);
std::string GetTabBackground(eScheduleType type);
std::string GetTabEditorBackground(eScheduleType type);

/// The key of its name.
std::string GetTabTitle(eScheduleType type);
Color GetTypeColor(const Theme& theme, eScheduleType type);

/// "12 AM" for 0, "1 PM" for 13.
std::string FormatedHour(int hour);
/// The same or, where the clock counts up to 24, "13:00".
std::string HourOfClock(const TimeService& clock, int hour);
} // namespace Quendel::ScheduleLooks
