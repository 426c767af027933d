/*
 * Reads a number from the front of a text, and brings a double into the range of int.
 */
#include "rules/Numbers.h"

#include "engine/data/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace Quendel
{
namespace
{
template <class Number>
std::optional<Number> Leading(std::string_view text)
{
    text = Trim(text);
    // from_chars takes no plus sign, so it is dropped here. In "+-5" it stays, so that the text
    // fails instead of reading as -5.
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    Number number{};
    // Stops at the first character that doesn't fit: "12px" gives 12, while "px" or a value too
    // large for the type gives none.
    const std::errc error = std::from_chars(text.data(), text.data() + text.size(), number).ec;
    // from_chars also accepts "inf" and "nan" for a double, which isfinite turns into none.
    return error == std::errc() && std::isfinite(number) ? std::optional(number) : std::nullopt;
}
} // namespace

int SaturatedInt(double number)
{
    using Limits = std::numeric_limits<int>;
    // NaN is handled first, since clamp would pass it on and casting it to int is undefined. 3e9
    // becomes 2147483647, and 2.9 becomes 2.
    return std::isnan(number) ? 0 : static_cast<int>(std::clamp<double>(number, Limits::min(), Limits::max()));
}

std::optional<int> LeadingInteger(std::string_view text)
{
    return Leading<int>(text);
}

std::optional<double> LeadingNumber(std::string_view text)
{
    return Leading<double>(text);
}
} // namespace Quendel
