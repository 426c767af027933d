#pragma once

#include "engine/data/Fields.h"

#include <stdexcept>

namespace Quendel
{
/// Both ends belong to it.
template <class T>
struct Range
{
    T Min{};
    T Max{};

    /// Where the value lies: -1 below, 0 inside, 1 above.
    int CompareTo(const T& value) const { return value < Min ? -1 : (Min < value && Max < value ? 1 : 0); }
    bool ContainsValue(const T& value) const { return CompareTo(value) == 0; }

    bool operator==(const Range&) const = default;
};

/// From min, max, min, max, … Throws if the last has no partner.
template <class T>
std::vector<Range<T>> GenerateRanges(const std::vector<T>& ends)
{
    if (ends.size() % 2 != 0)
        throw std::invalid_argument("A list of ranges holds pairs of min and max");
    std::vector<Range<T>> ranges;
    for (size_t i = 0; i < ends.size(); i += 2)
        ranges.push_back({ends[i], ends[i + 1]});
    return ranges;
}

/// A field that data writes as min, max, min, max, …
template <class T>
void DescribeRanges(Fields& fields, std::string_view key, std::vector<Range<T>>& ranges)
{
    std::vector<T> ends;
    for (const Range<T>& range : ranges)
        ends.insert(ends.end(), {range.Min, range.Max});
    fields.Through(key, ends, [&](const std::vector<T>& read) {
        if (read.size() % 2 != 0)
            fields.Fail("has a min without its max in " + std::string(key));
        ranges = GenerateRanges(read);
    });
}
} // namespace Quendel
