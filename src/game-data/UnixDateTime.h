#pragma once

#include <compare>
#include <cstdint>

namespace Quendel
{
class Fields;

/// A moment, in data a whole number of seconds since 1970, UTC.
struct UnixDateTime
{
    int64_t seconds = 0;

    auto operator<=>(const UnixDateTime&) const = default;
    void Describe(Fields& fields);
};
} // namespace Quendel
