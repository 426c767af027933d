#pragma once

#include "engine/data/Json.h"

namespace Quendel
{
/// None if it is no object, lacks the key, or holds something else there.
inline const std::string* TextUnder(const JsonValue& object, std::string_view key)
{
    const JsonValue* value = object.Find(key);
    return value ? value->If<std::string>() : nullptr;
}
} // namespace Quendel
