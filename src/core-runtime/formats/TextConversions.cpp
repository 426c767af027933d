/*
 * Turns names and lists of texts from data into underscored names and numbers. The list
 * conversions trim and parse one element at a time and throw at the first that doesn't fit, so the
 * caller gets a whole list or none.
 */
#include "core-runtime/formats/TextConversions.h"

#include <cctype>
#include <stdexcept>

namespace Quendel
{
std::string ToDashSeparated(std::string_view text)
{
    std::string dashed;
    for (size_t i = 0; i < text.size(); ++i)
    {
        const auto letter = static_cast<unsigned char>(text[i]);
        const bool isInner = i > 0 && i + 1 < text.size();
        // In "Level Up" the U follows a space, not a small letter, so the underscore isn't
        // doubled.
        if (isInner && std::isupper(letter) && std::islower(static_cast<unsigned char>(text[i - 1])))
            dashed += '_';
        dashed += isInner && std::isspace(letter) ? '_' : text[i];
    }
    return dashed;
}

std::vector<int> ToIntegersArray(const std::vector<std::string>& source)
{
    std::vector<int> numbers;
    for (const std::string& text : source)
    {
        const auto number = ParseInteger(Trim(text));
        // A number beyond int, such as 2147483648, is refused here rather than changed by the cast
        // below.
        if (!number || !std::in_range<int>(*number))
            throw std::invalid_argument("\"" + text + "\" is no whole number of 32 bits");
        numbers.push_back(static_cast<int>(*number));
    }
    return numbers;
}

std::vector<float> ToFloatArray(const std::vector<std::string>& source)
{
    std::vector<float> numbers;
    for (const std::string& text : source)
    {
        const auto number = ParseNumber(Trim(text));
        if (!number)
            throw std::invalid_argument("\"" + text + "\" is no number");
        numbers.push_back(static_cast<float>(*number));
    }
    return numbers;
}
} // namespace Quendel
