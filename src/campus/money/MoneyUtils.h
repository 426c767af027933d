#pragma once

#include "engine/time/Tweens.h"

#include <string>

namespace Quendel
{
class NumberFormat;
class Text;
struct Color;
} // namespace Quendel

namespace Quendel::MoneyUtils
{
/// "1,500", "12.50", "-123M"
std::string ToReadableMoney(const NumberFormat& format, double money);
/// "+1,500", "+0", "-123M"
std::string ToReadableMoneyDelta(const NumberFormat& format, double money);

/// Counts the label from one amount to the other. The label owns the tween.
Tween DOMoney(Text& label, double from, double to, float seconds);
/// The same with a sign, and in the colour of that sign.
Tween DOMoneyBalance(Text& label, double from, double to, Color positive, Color negative, float seconds);
} // namespace Quendel::MoneyUtils
