/*
 * Writes a number as text with the separators and group sizes of a locale. ICU supplies just these
 * conventions, through Culture::Of; the digits are made here. Write reads the pattern, gets one
 * string of digits without a point from RoundedDigits, pads it, splits it by the number of
 * decimals and inserts the separators. Between these steps an empty digit string stands for a
 * value that rounds to zero.
 */
#include "core-runtime/formats/Culture.h"

#include "engine/data/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>
#include <unicode/decimfmt.h>

namespace Quendel
{
namespace
{
/// None for a language that the tables lack, for which they would give that of the machine, and for a separator that
/// the game's fonts lack.
std::optional<Culture> FindCulture(const std::string& locale)
{
    UErrorCode error = U_ZERO_ERROR;
    const icu::Locale withOurDigits((locale + "@numbers=latn").c_str());
    const std::unique_ptr<icu::NumberFormat> found(icu::NumberFormat::createInstance(withOurDigits, error));
    if (U_FAILURE(error) || found->getLocale(ULOC_VALID_LOCALE, error).getLanguage() != Split(locale, '_').front())
        return std::nullopt;

    const auto& format = static_cast<const icu::DecimalFormat&>(*found);
    const auto symbol = [&](icu::DecimalFormatSymbols::ENumberFormatSymbol which) {
        std::string text;
        format.getDecimalFormatSymbols()->getSymbol(which).toUTF8String(text);
        return Replace(text, "\u202F", "\u00A0"); // the wider of these spaces
    };
    const std::string group = symbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol);
    if (std::string_view(",.’\u00A0").find(group) == std::string_view::npos)
        return std::nullopt;
    const auto last = static_cast<size_t>(format.getGroupingSize());
    const auto others = static_cast<size_t>(format.getSecondaryGroupingSize());
    // A secondary size of 0 means that the other groups are as long as the last. Indian English
    // has 3 and 2.
    return Culture{group, symbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol), last, others > 0 ? others : last};
}

/// "fr_Latn_FR" for "oc_FR".
std::string MainLocaleOfCountry(std::string_view locale)
{
    // Without an underscore the country is empty, and "und" alone becomes the English of the
    // United States.
    const std::string country(locale.substr(std::min(locale.find('_'), locale.size())));
    UErrorCode error = U_ZERO_ERROR;
    icu::Locale found(("und" + country).c_str());
    found.addLikelySubtags(error);
    return found.getName();
}

struct Pattern
{
    bool grouped = false;
    size_t leastWhole = 1;
    size_t leastDecimals = 0;
    size_t mostDecimals = 0;
};

Pattern ReadPattern(std::string_view format)
{
    // An empty optional is not >= 0, so an N without a usable number falls through to the next
    // check, where the N itself makes it throw.
    if (const auto decimals = format.starts_with('N') ? ParseInteger(format.substr(1)) : std::nullopt; decimals >= 0)
        return {true, 1, static_cast<size_t>(*decimals), static_cast<size_t>(*decimals)};
    if (format.empty() || format.find_first_not_of("#0,.") != format.npos)
        throw std::invalid_argument("\"" + std::string(format) + "\" is no number format, unlike \"N2\" or \"0.0#\"");

    const std::string_view whole = format.substr(0, format.find('.'));
    // Without a point, whole.size() + 1 lies past the end and substr would throw; min leaves the
    // decimals empty instead.
    const std::string_view decimals = format.substr(std::min(whole.size() + 1, format.size()));
    const auto zeros = [](std::string_view part) { return static_cast<size_t>(std::ranges::count(part, '0')); };
    return {whole.find(',') != whole.npos, zeros(whole), zeros(decimals), decimals.size()};
}

// Carries through the nines at the end: "199" becomes "200", "999" becomes "1000", and an empty
// string becomes "1".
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

    // How many digits reach down to the last wanted decimal. For 2.675 with two decimals the
    // exponent is 0, so 3 are kept, and the 5 after 267 makes it 268. With 0 kept, as for 0.5
    // without decimals, the first digit decides between nothing and "1". Below 0 the value is
    // under a tenth of the last place and can't round up.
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
    // These have no exponent for RoundedDigits to find, so they must leave before it. The format
    // isn't read for them.
    if (!std::isfinite(value))
        return std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity";

    const Pattern pattern = ReadPattern(format);
    std::string digits = RoundedDigits(std::abs(value), significant, pattern.mostDecimals);
    const std::string sign = value < 0 && !digits.empty() ? "-" : "";
    // Zeros in front give "07" for 7 in "00", and make sure that the split below finds all its
    // decimals.
    if (const size_t least = pattern.leastWhole + pattern.mostDecimals; digits.size() < least)
        digits.insert(0, least - digits.size(), '0');

    std::string whole = digits.substr(0, digits.size() - pattern.mostDecimals);
    std::string decimals = digits.substr(whole.size());
    while (decimals.size() > pattern.leastDecimals && decimals.back() == '0')
        decimals.pop_back();
    // Works from the right, so an inserted separator doesn't shift the places still to come.
    // 1234567 with groups of 3 and then 2 is cut at 4 and at 2: "12,34,567".
    size_t group = culture.lastGroup;
    for (size_t place = whole.size(); pattern.grouped && place > group; group = culture.otherGroups)
        whole.insert(place -= group, culture.groupSeparator);
    return sign + whole + (decimals.empty() ? "" : culture.decimalSeparator + decimals);
}
} // namespace

Culture Culture::Of(std::string_view locale)
{
    for (const std::string& wanted : {std::string(locale), MainLocaleOfCountry(locale)})
        if (const auto culture = FindCulture(wanted))
            return *culture;
    return {};
}

std::string Culture::Format(double value, std::string_view format) const
{
    return Write(*this, value, 15, format);
}

std::string Culture::Format(float value, std::string_view format) const
{
    // As a double, 1.005f is about 1.004999995 and would give "1.00" in "N2"; seven digits make it
    // 1.005000 again, and so "1.01".
    return Write(*this, value, 7, format);
}
} // namespace Quendel
