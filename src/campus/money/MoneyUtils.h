#pragma once

#include <string>

namespace Quendel
{
class NumberFormat;
}

namespace Quendel::MoneyUtils
{
/// "1,500", "12.50", "-123M"
std::string ToReadableMoney(const NumberFormat& format, double money);
} // namespace Quendel::MoneyUtils
