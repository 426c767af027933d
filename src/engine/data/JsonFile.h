#pragma once

#include "engine/data/Json.h"

namespace Quendel
{
/// The keys and list positions that lead to a value: {"T_GYM", "moneyCost", "0"}.
using JsonPath = std::vector<std::string>;

/// Sound JSON, with a value that its record can't take.
struct JsonMisfit : JsonError
{
    JsonMisfit(const std::string& message, JsonPath where) : JsonError(message), path(std::move(where)) {}

    JsonPath path;
};

/// Where that value's key, or the element, stands in a sound text. From 1, which is also the line of what isn't there.
int LineOf(std::string_view text, const JsonPath& path);

/// Reads the text of a file. The JsonError that it throws names the file and the line.
void ReadJsonFile(const std::string& file, std::string_view text, const std::function<void(Fields&)>& visit);
} // namespace Quendel
