#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

namespace Quendel
{
/// The whole part of a number, or the nearest int if it is beyond them all. What is no number gives 0.
inline int SaturatedInt(double number)
{
    using Limits = std::numeric_limits<int>;
    return std::isnan(number) ? 0 : static_cast<int>(std::clamp<double>(number, Limits::min(), Limits::max()));
}
} // namespace Quendel
