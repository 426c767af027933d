/*
 * Turns amounts into short text with their sign, and lets a label count from one amount to
 * another. The tweens call the same text functions at each step, so a running label and a still
 * one look alike.
 */
#include "campus/money/MoneyUtils.h"

#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Text.h"
#include "engine/objects/Container.h"
#include "engine/objects/GameObject.h"

#include <cmath>

namespace Quendel::MoneyUtils
{
std::string ToReadableMoney(const NumberFormat& format, double money)
{
    const double size = std::abs(money);
    // Rounds to hundredths first: 1499.999 counts as whole, 12.5 doesn't.
    const bool isWhole = std::fmod(std::nearbyint(size * 100), 100) == 0;
    const NumberWithUnit text =
        isWhole ? format.ToShortNeverDecimalsInUnit(size) : format.ToShortNoDecimalsInUnit(size);
    // The size was formatted without its sign, so the minus is put back here.
    return (money < 0 ? "-" : "") + text.Joined();
}

std::string ToReadableMoneyDelta(const NumberFormat& format, double money)
{
    // A negative amount brings its own minus; zero gets a plus.
    return (money < 0 ? "" : "+") + ToReadableMoney(format, money);
}

Tween DOMoney(Text& label, double from, double to, float seconds)
{
    Container& services = label.object.Services();
    const auto show = [&label, &format = services.Get<NumberFormat>()](
                          double money) { label.SetText(ToReadableMoney(format, money)); };
    return services.Get<Tweens>().Between(&label, from, to, seconds, show);
}

Tween DOMoneyBalance(Text& label, double from, double to, Color positive, Color negative, float seconds)
{
    Container& services = label.object.Services();
    const auto show = [&label, &format = services.Get<NumberFormat>(), positive, negative](double money) {
        label.SetText(ToReadableMoneyDelta(format, money));
        label.SetColor(money < 0 ? negative : positive);
    };
    return services.Get<Tweens>().Between(&label, from, to, seconds, show);
}
} // namespace Quendel::MoneyUtils
