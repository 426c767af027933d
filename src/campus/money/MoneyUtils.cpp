#include "campus/money/MoneyUtils.h"

#include "core-runtime/formats/NumberFormat.h"

#include <cmath>

namespace Quendel::MoneyUtils
{
std::string ToReadableMoney(const NumberFormat& format, double money)
{
    const double size = std::abs(money);
    const bool isWhole = std::fmod(std::nearbyint(size * 100), 100) == 0;
    const NumberWithUnit text =
        isWhole ? format.ToShortNeverDecimalsInUnit(size) : format.ToShortNoDecimalsInUnit(size);
    return (money < 0 ? "-" : "") + text.Joined();
}
} // namespace Quendel::MoneyUtils
