#pragma once

#include "engine/data/Json.h"

// For a player's data, where one bad value must not cost the others. Each adds to `problems` what it passed over.

namespace Quendel
{
/// Takes from the JSON each value, element or entry that `read` can't take, until it gets through. So `read` must begin
/// with a new record each time. Throws only if the JSON is of the wrong kind altogether.
void ReadLeniently(
    JsonValue json, const std::function<void(const JsonValue&)>& read, std::vector<std::string>& problems);

/// A number that isn't finite becomes null, and is passed over by ReadLeniently.
JsonValue WriteLeniently(const std::function<void(Fields&)>& visit, std::vector<std::string>& problems);
} // namespace Quendel
