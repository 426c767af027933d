/*
 * Splits seconds into whole days, hours, minutes and seconds and joins them as text. Amounts does
 * the division for the three writers and for GetTimeLapsed. The short and long forms pass its
 * result through WorthWriting, while the chronometer keeps the zeros. Unit names come from _texts,
 * so Inject has to run before they are asked for; the static methods do without it.
 */
#include "core-runtime/formats/DurationFormat.h"

#include "engine/objects/Container.h"
#include "engine/platform/Localization.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
// Indexed by the value of TIME_UNIT, so the two orders must agree. The keys are stems that get
// "_SHORT" or a plural "S".
constexpr struct
{
    int seconds;
    const char* key;
} timeUnits[] = {{1, "CM_SECOND"}, {60, "CM_MINUTE"}, {3600, "CM_HOUR"}, {86400, "CM_DAY"}};

struct Amount
{
    int64_t count;
    TIME_UNIT unit;
};

std::string KeyOf(TIME_UNIT unit)
{
    return timeUnits[static_cast<int>(unit)].key;
}

/// One for each unit, the highest first.
std::vector<Amount> Amounts(double seconds, TIME_UNIT lowest, TIME_UNIT highest)
{
    constexpr double most = 1e18; // a wait without an end, too, has to fit a whole number
    // clamp would let NaN through, and casting NaN or infinity to an integer is undefined.
    auto rest = static_cast<int64_t>(std::isnan(seconds) ? 0 : std::clamp(std::floor(seconds), -most, most));
    std::vector<Amount> amounts;
    // The highest unit keeps what would belong above it: 3725 from MINUTE down gives 62 and 5.
    // With lowest above highest the loop doesn't run, and the text ends up empty.
    for (int unit = static_cast<int>(highest); unit >= static_cast<int>(lowest); --unit)
    {
        amounts.push_back({rest / timeUnits[unit].seconds, static_cast<TIME_UNIT>(unit)});
        rest %= timeUnits[unit].seconds;
    }
    return amounts;
}

std::vector<Amount> WorthWriting(const std::vector<Amount>& amounts, int maxTimeUnits)
{
    std::vector<Amount> written;
    // The last amount is written if nothing came before it, so 0 gives "0s", and -0.5, floored to
    // -1, gives "-1s". The limit is tested after writing, so a limit of 0 acts like 1.
    for (const Amount& amount : amounts)
        if (amount.count > 0 || (written.empty() && &amount == &amounts.back()))
        {
            written.push_back(amount);
            if (maxTimeUnits >= 0 && std::ssize(written) >= maxTimeUnits)
                break;
        }
    return written;
}
} // namespace

void DurationFormat::Inject(Container& container)
{
    container.Fill(_texts);
}

std::string DurationFormat::ToShortReadableTime(
    double seconds, int maxTimeUnits, TIME_UNIT lowest, TIME_UNIT highest) const
{
    std::vector<std::string> pieces;
    for (const auto& [count, unit] : WorthWriting(Amounts(seconds, lowest, highest), maxTimeUnits))
        pieces.push_back(std::to_string(count) + GetTimeUnitShortName(unit));
    return Join(pieces, " ");
}

std::string DurationFormat::ToLongReadableTime(
    double seconds, int maxTimeUnits, TIME_UNIT lowest, TIME_UNIT highest) const
{
    std::vector<std::string> pieces;
    for (const auto& [count, unit] : WorthWriting(Amounts(seconds, lowest, highest), maxTimeUnits))
        pieces.push_back(std::to_string(count) + GetTimeUnitLongName(count, unit));
    return Join(pieces, " ");
}

std::string DurationFormat::ToCronometer(double seconds, TIME_UNIT lowest, TIME_UNIT highest)
{
    std::vector<std::string> pieces;
    for (const Amount& amount : Amounts(seconds, lowest, highest))
        pieces.push_back(Padded(amount.count, pieces.empty() ? 1 : 2));
    return Join(pieces, ":");
}

int DurationFormat::GetTimeUnitDuration(TIME_UNIT unit)
{
    return timeUnits[static_cast<int>(unit)].seconds;
}

std::string DurationFormat::GetTimeUnitShortName(TIME_UNIT unit) const
{
    return _texts->Get(KeyOf(unit) + "_SHORT", "COMMON");
}

std::string DurationFormat::GetTimeUnitLongName(int64_t timeLapsed, TIME_UNIT unit) const
{
    return " " + _texts->Get(KeyOf(unit) + (timeLapsed == 1 ? "" : "S"), "COMMON");
}

int64_t DurationFormat::GetTimeLapsed(double seconds, TIME_UNIT unit)
{
    // Dropping the fraction first makes -0.5 count as 0 instead of -1. As DAY is the top unit,
    // there is an entry for back() whatever the unit.
    return Amounts(std::trunc(seconds), unit, DAY).back().count;
}
} // namespace Quendel
