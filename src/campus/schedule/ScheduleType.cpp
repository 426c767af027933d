#include "campus/schedule/ScheduleType.h"

#include "engine/data/Log.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const std::vector<std::string_view> names = Names(eScheduleType());
}

eScheduleType ToScheduleType(std::string_view name)
{
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? eScheduleType::unknown : static_cast<eScheduleType>(found - names.begin());
}

eScheduleType ConvertStringToScheduleType(std::string_view name)
{
    if (std::ranges::count(names, name) == 0)
        LogWarning("Unable to parse " + std::string(name) + " to ScheduleType. Assigning Unknown.");
    return ToScheduleType(name);
}

std::string ConvertScheduleTypeToString(eScheduleType type)
{
    return std::string(names.at(static_cast<size_t>(type)));
}
} // namespace Quendel
