#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace Quendel
{
// Texts are UTF-8, in which a letter may take several bytes.

inline bool StartsLetter(char byte)
{
    return (byte & 0xC0) != 0x80;
}

inline int CountLetters(std::string_view text)
{
    return static_cast<int>(std::ranges::count_if(text, StartsLetter));
}

/// As the length of a name is counted: a letter of four bytes, such as an emoji, is two.
inline int CountUtf16Units(std::string_view text)
{
    const auto startsDoubleOne = [](unsigned char byte) { return byte >= 0xF0; };
    return CountLetters(text) + static_cast<int>(std::ranges::count_if(text, startsDoubleOne));
}

inline std::string FirstLetters(std::string_view text, int count)
{
    const auto end = std::ranges::find_if(text, [&count](char byte) { return StartsLetter(byte) && count-- <= 0; });
    return {text.begin(), end};
}
} // namespace Quendel
