#pragma once

#include <string>
#include <string_view>

namespace Quendel
{
/// How the people of a place write numbers.
///
/// A format is "N2" (grouped by threes, two decimals) or a pattern of digits such as "00", "#0" or "0.0##", where each
/// 0 is always written. Halves round away from zero, after a double is cut to 15 digits and a float to 7.
struct Culture
{
    std::string_view groupSeparator = ",";
    std::string_view decimalSeparator = ".";

    /// Of "de_CH" or "de". A country that is unknown here writes as its language does, an unknown language as English.
    static Culture Of(std::string_view locale);

    std::string Format(double value, std::string_view format) const;
    std::string Format(float value, std::string_view format) const;
    std::string Format(int value, std::string_view format) const { return Format(static_cast<double>(value), format); }
};

/// "1 234.50" for every player.
template <class Number>
std::string ToSpaceSeparated(Number value, std::string_view format = "N0")
{
    return Culture{" ", "."}.Format(value, format);
}
} // namespace Quendel
