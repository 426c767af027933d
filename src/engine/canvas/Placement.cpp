#include "engine/canvas/Placement.h"

#include "engine/canvas/Theme.h"
#include "engine/data/Fields.h"
#include "engine/data/Text.h"

namespace Quendel
{
namespace
{
/// `fit`, `fill`, `fill 2` or a measure.
Length ParseLength(const std::string& text, const Theme& theme)
{
    if (text == "fit")
        return {};
    if (text == "fill")
        return {Length::Fill, 1};
    if (text.starts_with("fill "))
        return {Length::Fill, theme.ParseMeasure(text.substr(5))};
    return {Length::Fixed, theme.ParseMeasure(text)};
}

/// `24`, `50%` or `50% 8`.
Distance ParseDistance(const std::string& text, const Theme& theme)
{
    Distance distance;
    for (const std::string& word : Words(text))
        if (word.ends_with('%'))
            distance.share += theme.ParseMeasure(word.substr(0, word.size() - 1)) / 100;
        else
            distance.units += theme.ParseMeasure(word);
    return distance;
}

/// Top, right, bottom, left. A side that is left out is as its opposite.
Padding ParsePadding(const std::string& text, const Theme& theme)
{
    std::vector<float> sides;
    for (const std::string& word : Words(text))
        sides.push_back(theme.ParseMeasure(word));
    if (sides.empty() || sides.size() > 4)
        throw std::invalid_argument("should be one to four measures: top, right, bottom, left");
    while (sides.size() < 4)
        sides.push_back(sides[sides.size() == 3 ? 1 : 0]);
    return {{sides[3], sides[0]}, {sides[1], sides[2]}};
}
} // namespace

void Placement::Describe(Fields& fields, const Theme& theme)
{
    const auto measure = [&](const char* key, float& value) {
        ParseAttribute(fields, key, [&](const std::string& text) { value = theme.ParseMeasure(text); });
    };
    const auto distance = [&](const char* key, std::optional<Distance>& value) {
        ParseAttribute(fields, key, [&](const std::string& text) { value = ParseDistance(text, theme); });
    };

    ParseAttribute(fields, "width", [&](const std::string& text) { width = ParseLength(text, theme); });
    ParseAttribute(fields, "height", [&](const std::string& text) { height = ParseLength(text, theme); });
    measure("minWidth", least.x);
    measure("minHeight", least.y);
    measure("maxWidth", most.x);
    measure("maxHeight", most.y);
    distance("left", x.start);
    distance("right", x.end);
    distance("x", x.middle);
    distance("top", y.start);
    distance("bottom", y.end);
    distance("y", y.middle);

    fields("flow", flow)("columns", columns)("along", along)("across", across);
    columns = std::max(columns, 1);
    measure("gap", gap);
    ParseAttribute(fields, "padding", [&](const std::string& text) { padding = ParsePadding(text, theme); });
}
} // namespace Quendel
