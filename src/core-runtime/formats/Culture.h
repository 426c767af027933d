#pragma once

#include <string>
#include <string_view>

namespace Quendel
{
/// How the people of a place write numbers.
///
/// A format is "N2" (in groups, two decimals) or a pattern of digits such as "00", "#0" or "0.0##", where each
/// 0 is always written. Halves round away from zero, after a double is cut to 15 digits and a float to 7.
struct Culture
{
    std::string groupSeparator = ",";
    std::string decimalSeparator = ".";
    size_t lastGroup = 3; // 12,34,567 has its last three digits in one group
    size_t otherGroups = 3;

    /// Of "de_CH" or "de", with the digits 0 to 9 for everybody. In an unknown language it is that of the country, in
    /// an unknown country that of the language, and English if nothing else.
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
