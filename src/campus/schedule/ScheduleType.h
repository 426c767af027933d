#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace Quendel
{
/// What a part of the day is for.
enum class eScheduleType
{
    unknown,
    study,
    sleep,
    free,
    eat,
    extra,
};

inline std::vector<std::string_view> Names(eScheduleType)
{
    return {"unknown", "study", "sleep", "free", "eat", "extra"};
}

/// All but unknown. Of those that start or end in the same minute, the earlier here is told first.
inline constexpr std::array scheduleTypes{
    eScheduleType::study, eScheduleType::sleep, eScheduleType::free, eScheduleType::eat, eScheduleType::extra};

/// Unknown unless the text is exactly a type's name.
eScheduleType ToScheduleType(std::string_view name);
/// The same, with a warning if it is not.
eScheduleType ConvertStringToScheduleType(std::string_view name);
std::string ConvertScheduleTypeToString(eScheduleType type);
} // namespace Quendel
