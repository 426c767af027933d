/*
 * Turns an activity into the names of its sprites, its text key and its theme colour, all built
 * from the string of ConvertScheduleTypeToString, and writes an hour as the clock setting asks.
 */
#include "screens/schedule/ScheduleLooks.h"

#include "core-runtime/time/TimeService.h"
#include "engine/canvas/Theme.h"
#include "engine/data/Text.h"

namespace Quendel::ScheduleLooks
{
std::string GetTabIcon(eScheduleType type)
{
    return "icon_" + ConvertScheduleTypeToString(type);
}

std::string GetTabBackground(eScheduleType type)
{
    return "tab_" + ConvertScheduleTypeToString(type);
}

std::string GetTabEditorBackground(eScheduleType type)
{
    return GetTabBackground(type) + "_editor";
}

std::string GetTabTitle(eScheduleType type)
{
    return "UI_SCHEDULE_" + ToUpper(ConvertScheduleTypeToString(type));
}

Color GetTypeColor(const Theme& theme, eScheduleType type)
{
    return theme.GetAssociatedColor("schedule_" + ConvertScheduleTypeToString(type));
}

std::string FormatedHour(int hour)
{
    // Adding 11 before the remainder makes noon and midnight 12 instead of 0: hour 12 gives 23 %
    // 12 + 1 = 12, and PM since it isn't below 12.
    return std::to_string((hour + 11) % 12 + 1) + (hour < 12 ? " AM" : " PM");
}

std::string HourOfClock(const TimeService& clock, int hour)
{
    return clock.Has24HoursFormat() ? TimeService::ToReadable24HoursFormat(hour * TimeService::UNIFIED_HOUR)
                                    : FormatedHour(hour);
}
} // namespace Quendel::ScheduleLooks
