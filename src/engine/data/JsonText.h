#pragma once

#include "engine/data/Json.h"

#include <algorithm>

namespace Quendel
{
/// None if it is no object, lacks the key, or holds something else there.
inline const std::string* TextUnder(const JsonValue& object, std::string_view key)
{
    const JsonValue* value = object.Find(key);
    return value ? value->If<std::string>() : nullptr;
}

/// Where the string that opens at this quote closes; the end if the JSON was cut short.
inline size_t ClosingQuote(std::string_view json, size_t opening)
{
    size_t at = opening + 1;
    while (at < json.size() && json[at] != '"')
        at += json[at] == '\\' ? 2 : 1;
    return std::min(at, json.size());
}
} // namespace Quendel
