#include "engine/canvas/Graphic.h"

#include "engine/canvas/drawing/Painter.h"

namespace Quendel
{
Color Graphic::GetColor() const
{
    return Colors().topLeft;
}

void Graphic::SetColor(Color color)
{
    alpha = std::exchange(color.a, 1);
    _colors = Gradient(color);
}

void Graphic::DescribeGraphic(Fields& fields, std::string_view colorKey)
{
    fields("drawn", drawn)("raycastTarget", raycastTarget);
    ParseAttribute(fields, colorKey, [this](const std::string& text) {
        if (const Gradient gradient = theme.ParseGradient(text); gradient.top == gradient.bottom)
            SetColor(gradient.top);
        else
            SetCornerColors(gradient);
    });
}

CornerColors Graphic::Colors() const
{
    return Faded(_colors ? *_colors : UsualColor());
}

CornerColors Graphic::InkColors(const Painter& painter) const
{
    const std::optional<Painter::Ink>& ink = painter.CurrentInk();
    return ink && (ink->isForced || !_colors) ? Faded(Gradient(ink->color)) : Colors();
}

CornerColors Graphic::Faded(CornerColors colors) const
{
    for (Color* color : {&colors.topLeft, &colors.topRight, &colors.bottomLeft, &colors.bottomRight})
        color->a *= alpha;
    return colors;
}
} // namespace Quendel
