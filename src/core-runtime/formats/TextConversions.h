#pragma once

#include "engine/data/Fields.h"
#include "engine/platform/Localization.h"

namespace Quendel
{
/// "LevelUp" and "Level Up" become "Level_Up". The first and the last character stay as they are.
std::string ToDashSeparated(std::string_view text);

// These read data, so the device's language doesn't matter. A text that is no such number throws.
std::vector<int> ToIntegersArray(const std::vector<std::string>& source);
std::vector<float> ToFloatArray(const std::vector<std::string>& source);

/// The member whose name is the text as it is, or in capitals, or in small letters.
template <Named T>
T ToEnum(std::string_view text, T defaultValue = T())
{
    const std::vector<std::string_view> names = Names(defaultValue);
    for (const std::string& spelling : {std::string(text), ToUpper(text), ToLower(text)})
        for (size_t i = 0; i < names.size(); ++i)
            if (names[i] == spelling)
                return static_cast<T>(i);
    return defaultValue;
}

template <Named T>
std::vector<T> ToEnum(const std::vector<std::string>& source)
{
    std::vector<T> members;
    for (const std::string& text : source)
        members.push_back(ToEnum<T>(text));
    return members;
}

/// Joins texts or numbers.
template <class List>
std::string ToReadableString(const List& list, std::string_view separator)
{
    std::vector<std::string> pieces;
    for (const auto& element : list)
        pieces.push_back(FormatText("{0}", element));
    return Join(pieces, separator);
}
} // namespace Quendel
