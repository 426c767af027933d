#pragma once

#include <optional>
#include <string_view>

namespace Quendel
{
/// The whole part of a number, or the nearest int if it is beyond them all. What is no number gives 0.
int SaturatedInt(double number);

/// The number with which a text starts, after any spaces: " 12 gems" gives 12. None if it starts with none.
std::optional<int> LeadingInteger(std::string_view text);
std::optional<double> LeadingNumber(std::string_view text);
} // namespace Quendel
