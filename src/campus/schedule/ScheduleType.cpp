/*
 * Turns names into schedule types and back, with one exact lookup behind both parsers.
 */
#include "campus/schedule/ScheduleType.h"

#include "engine/data/EnumUtils.h"
#include "engine/data/Log.h"

namespace Quendel
{
eScheduleType ToScheduleType(std::string_view name)
{
    return FindExactEnum<eScheduleType>(name).value_or(eScheduleType::unknown);
}

eScheduleType ConvertStringToScheduleType(std::string_view name)
{
    // Looked up here as well, because a result of unknown doesn't tell whether the lookup failed.
    if (!FindExactEnum<eScheduleType>(name))
        LogWarning("Unable to parse " + std::string(name) + " to ScheduleType. Assigning Unknown.");
    return ToScheduleType(name);
}

std::string ConvertScheduleTypeToString(eScheduleType type)
{
    return std::string(NameOf(type));
}
} // namespace Quendel
