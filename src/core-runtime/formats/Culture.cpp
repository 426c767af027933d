#include "core-runtime/formats/Culture.h"

#include "engine/data/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace Quendel
{
namespace
{
constexpr Culture points{".", ","};
constexpr Culture spaces{"\u00A0", ","};
constexpr std::pair<std::string_view, Culture> cultures[] = {{"ca", points}, {"de", points}, {"de_AT", spaces},
    {"de_CH", {"’", "."}}, {"en_ZA", spaces}, {"es", points}, {"es_MX", {}}, {"es_US", {}}, {"eu", points},
    {"fr", spaces}, {"it", points}, {"nl", points}, {"pl", spaces}, {"pt", points}, {"pt_PT", spaces}, {"ru", spaces},
    {"tr", points}};

struct Pattern
{
    bool grouped = false;
    size_t leastWhole = 1;
    size_t leastDecimals = 0;
    size_t mostDecimals = 0;
};

Pattern ReadPattern(std::string_view format)
{
    if (const auto decimals = format.starts_with('N') ? ParseInteger(format.substr(1)) : std::nullopt; decimals >= 0)
        return {true, 1, static_cast<size_t>(*decimals), static_cast<size_t>(*decimals)};
    if (format.empty() || format.find_first_not_of("#0,.") != format.npos)
        throw std::invalid_argument("\"" + std::string(format) + "\" is no number format, unlike \"N2\" or \"0.0#\"");

    const std::string_view whole = format.substr(0, format.find('.'));
    const std::string_view decimals = format.substr(std::min(whole.size() + 1, format.size()));
    const auto zeros = [](std::string_view part) { return static_cast<size_t>(std::ranges::count(part, '0')); };
    return {whole.find(',') != whole.npos, zeros(whole), zeros(decimals), decimals.size()};
}

void AddOne(std::string& digits)
{
    size_t place = digits.size();
    while (place > 0 && digits[place - 1] == '9')
        digits[--place] = '0';
    if (place == 0)
        digits.insert(0, "1");
    else
        ++digits[place - 1];
}

/// The digits of size × 10^decimals, rounded. It works on decimal digits: in binary, 2.675 is below its half.
std::string RoundedDigits(double size, int significant, size_t decimals)
{
    char text[32]; // "2.67500e+00"
    char* end = std::to_chars(text, std::end(text), size, std::chars_format::scientific, significant - 1).ptr;
    char* exponent = std::find(text, end, 'e');
    std::string digits = Replace({text, exponent}, ".", "");

    const int kept = std::stoi(std::string(exponent + 1, end)) + 1 + static_cast<int>(decimals);
    if (kept < 0)
        return "";
    const auto length = static_cast<size_t>(kept);
    const bool roundsUp = length < digits.size() && digits[length] >= '5';
    digits.resize(length, '0');
    if (roundsUp)
        AddOne(digits);
    return digits.erase(0, digits.find_first_not_of('0'));
}

std::string Write(const Culture& culture, double value, int significant, std::string_view format)
{
    if (!std::isfinite(value))
        return std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity";

    const Pattern pattern = ReadPattern(format);
    std::string digits = RoundedDigits(std::abs(value), significant, pattern.mostDecimals);
    const std::string sign = value < 0 && !digits.empty() ? "-" : "";
    if (const size_t least = pattern.leastWhole + pattern.mostDecimals; digits.size() < least)
        digits.insert(0, least - digits.size(), '0');

    std::string whole = digits.substr(0, digits.size() - pattern.mostDecimals);
    std::string decimals = digits.substr(whole.size());
    while (decimals.size() > pattern.leastDecimals && decimals.back() == '0')
        decimals.pop_back();
    for (size_t place = whole.size(); pattern.grouped && place > 3;)
        whole.insert(place -= 3, culture.groupSeparator);
    return sign + whole + (decimals.empty() ? "" : std::string(culture.decimalSeparator) + decimals);
}
} // namespace

Culture Culture::Of(std::string_view locale)
{
    for (const std::string_view wanted : {locale, locale.substr(0, locale.find('_'))})
        for (const auto& [name, culture] : cultures)
            if (name == wanted)
                return culture;
    return {};
}

std::string Culture::Format(double value, std::string_view format) const
{
    return Write(*this, value, 15, format);
}

std::string Culture::Format(float value, std::string_view format) const
{
    return Write(*this, value, 7, format);
}
} // namespace Quendel
