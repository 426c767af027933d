#include "screens/schedule/ScheduleLooks.h"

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
    return std::to_string((hour + 11) % 12 + 1) + (hour < 12 ? " AM" : " PM");
}
} // namespace Quendel::ScheduleLooks
