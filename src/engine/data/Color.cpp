#include "engine/data/Color.h"

#include "engine/data/Fields.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Quendel
{
std::optional<Color> Color::Parse(std::string_view text)
{
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9))
        return std::nullopt;
    uint32_t bytes = 0;
    if (std::from_chars(text.begin() + 1, text.end(), bytes, 16).ptr != text.end())
        return std::nullopt;
    if (text.size() == 7)
        bytes = bytes << 8 | 0xff;
    return From(vec4(bytes >> 24, bytes >> 16 & 0xff, bytes >> 8 & 0xff, bytes & 0xff) / 255.f);
}

std::string Color::Hex() const
{
    std::string text = "#";
    for (int i = 0; i < (a < 1 ? 4 : 3); ++i)
    {
        const long byte = std::lround(std::clamp(Rgba()[i], 0.f, 1.f) * 255);
        text += {"0123456789ABCDEF"[byte / 16], "0123456789ABCDEF"[byte % 16]};
    }
    return text;
}

void Color::Describe(Fields& fields)
{
    std::string text = Hex();
    fields.Visit(text);
    const auto read = Parse(text);
    if (!read)
        fields.Fail("should be a colour like #22304A");
    if (fields.IsReading())
        *this = *read;
}
} // namespace Quendel
