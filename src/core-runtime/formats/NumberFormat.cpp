/*
 * Writes large amounts as a short number and a unit. The public To... methods differ just in the
 * Style they pass to Scale, which picks the unit, has the culture write the number and adds the
 * unit's name and the suffix. Inject must run before Awake, which takes the culture from the
 * texts' locale.
 */
#include "core-runtime/formats/NumberFormat.h"

#include "engine/objects/Container.h"
#include "engine/platform/Localization.h"

#include <array>

namespace Quendel
{
namespace
{
struct Unit
{
    const char* shortName;
    const char* longNameKey;
};

// The position gives the power of ten, so a row can't be moved or left out. With too few rows it
// would still compile, with null names at the end. Capitals matter: "q" and "Q" are different
// units.
constexpr std::array<Unit, NumberFormat::A_LOT + 1> numberUnits = {{{"M", "CM_MILLION"}, {"B", "CM_BILLION"},
    {"T", "CM_TRILLION"}, {"q", "CM_QUADRILLION"}, {"Q", "CM_QUINTILLION"}, {"s", "CM_SEXTILLION"},
    {"S", "CM_SEPTILLION"}, {"o", "CM_OCTILLION"}, {"N", "CM_NONILLION"}, {"d", "CM_DECILLION"},
    {"U", "CM_UNDECILLION"}, {"D", "CM_DUODECILLION"}, {"Td", "CM_TREDECILLION"}, {"qd", "CM_QUATTORDECILLION"},
    {"Qd", "CM_QUINDECILLION"}, {"sd", "CM_SEXDECILLION"}, {"Sd", "CM_SEPTENDECILLION"}, {"Od", "CM_OCTODECILLION"},
    {"Nd", "CM_NOVEMDECILLION"}, {"V", "CM_VIGINTILLION"}, {"Uv", "CM_UNVIGINTILLION"}, {"Dv", "CM_DUOVIGINTILLION"},
    {"Tv", "CM_TRESVIGINTILLION"}, {"qv", "CM_QUATTUORVIGINTILLION"}, {"Qv", "CM_QUINQUAVIGINTILLION"},
    {"sv", "CM_SESVIGINTILLION"}, {"Sv", "CM_SEPTEMVIGINTILLION"}, {"Ov", "CM_OCTOVIGINTILLION"},
    {"Nv", "CM_NOVEMVIGINTILLION"}, {"Tg", "CM_TRIGINTILLION"}, {"Ut", "CM_UNTRIGINTILLION"},
    {"Dt", "CM_DUOTRIGINTILLION"}, {"Tt", "CM_TRESTRIGINTILLION"}, {"qt", "CM_QUATTUORTRIGINTILLION"},
    {"Qt", "CM_QUINQUATRIGINTILLION"}, {"st", "CM_SESTRIGINTILLION"}, {"St", "CM_SEPTENTRIGINTILLION"},
    {"Ot", "CM_OCTOTRIGINTILLION"}, {"Nt", "CM_NOVENTRIGINTILLION"}, {"[X]", "CM_A_LOT"}}};

constexpr double firstScaled = 1e8;
constexpr double nextUnitFrom = 999.99999999; // dividing by 1000 again and again may leave a round number just short
} // namespace

void NumberFormat::Inject(Container& container)
{
    container.Fill(_texts);
}

void NumberFormat::Awake()
{
    // Read once: a later change of numberLocale doesn't reach this object.
    _culture = Culture::Of(_texts->numberLocale);
}

NumberWithUnit NumberFormat::Scale(double value, const Style& style) const
{
    // Negative values of whatever size end here too, and use smallFormat.
    if (value < firstScaled)
        return {ToDotSeparated(value, value < 100 ? style.smallFormat : "N0"), style.suffix};

    int unit = MILLION;
    // 1.5e9 starts as 1500 million and becomes 1.5 of the next unit. Infinity never shrinks, so
    // the limit on unit is what ends its loop, at A_LOT.
    for (value /= 1e6; value >= nextUnitFrom && unit < A_LOT; value /= 1000)
        ++unit;
    if (unit == A_LOT)
        return {_texts->Get(numberUnits[A_LOT].longNameKey, "COMMON"), ""};
    // As a float the number is cut to 7 digits. The name is chosen by the uncut value, and is
    // singular only for exactly 1.
    return {ToDotSeparated(static_cast<float>(value), style.scaledFormat),
        (style.longName ? GetUnitLongName(value, unit) : GetUnitShortName(unit)) + style.suffix};
}

std::string NumberFormat::GetUnitShortName(int unit)
{
    // at throws for a unit outside the table, and also for a negative one, which the cast turns
    // into a huge index.
    return numberUnits.at(static_cast<size_t>(unit)).shortName;
}

std::string NumberFormat::GetUnitLongName(double unitValue, int unit) const
{
    const std::string key = numberUnits.at(static_cast<size_t>(unit)).longNameKey;
    return _texts->Get(unitValue == 1 ? key : key + "S", "COMMON");
}
} // namespace Quendel
