#include "engine/canvas/Image.h"

#include "engine/canvas/drawing/Painter.h"
#include "engine/canvas/drawing/Sprites.h"

namespace Quendel
{
namespace
{
const Registered<Image> image;
const Registered<Icon> icon;
const Registered<RawImage> rawImage;

constexpr float usualIconSize = 48;

void DescribeSpriteName(Fields& fields, std::string_view key, GameObject& object, std::string& sprite)
{
    ParseAttribute(fields, key, [&](const std::string& name) {
        if (!object.Services().Get<Sprites>().Has(name))
            throw std::invalid_argument("is neither a panel or an icon of ui/theme.json nor a file of ui/portraits");
        sprite = name;
    });
}
} // namespace

void Image::SetSprite(std::string name)
{
    if (!name.empty() && name != _sprite)
        object.Services().Get<Sprites>().Check(name);
    _sprite = std::move(name);
}

void Image::DescribeSprite(Fields& fields, std::string_view key)
{
    DescribeSpriteName(fields, key, object, _sprite);
}

void Image::Describe(Fields& fields)
{
    DescribeSprite(fields, "panel");
    DescribeSprite(fields, "sprite");
    DescribeGraphic(fields, "fill");
    fields("grey", grey);
    ParseAttribute(fields, "radius", [this](const std::string& text) { _radius = theme.ParseMeasure(text); });
    ParseAttribute(fields, "border", [this](const std::string& text) { _border = theme.ParseMeasure(text); });
    ParseAttribute(fields, "borderColor", [this](const std::string& text) { _borderColor = theme.ParseColor(text); });
}

Gradient Image::UsualColor() const
{
    const IconStyle* style = theme.icons.Find(Shown());
    return style ? style->color : Color();
}

BoxStyle Image::Box() const
{
    const BoxStyle* panel = theme.panels.Find(Shown());
    BoxStyle box = panel ? *panel : BoxStyle();
    box.radius = _radius.value_or(box.radius);
    box.border = _border.value_or(box.border);
    box.borderColor = _borderColor.value_or(box.borderColor);
    return box;
}

float Image::Radius() const
{
    return Box().radius;
}

void Image::Paint(Painter& painter)
{
    if (!drawn)
        return;
    if (!Shown().empty() && !theme.panels.contains(Shown()))
        return painter.Picture(Shown(), theme.icons.contains(Shown()) ? InkColors(painter) : Colors(), grey);

    BoxStyle box = Box();
    const CornerColors tint = Colors();
    box.fill.top = Color::From(box.fill.top.Rgba() * tint.topLeft.Rgba());
    box.fill.bottom = Color::From(box.fill.bottom.Rgba() * tint.bottomLeft.Rgba());
    box.borderColor.a *= alpha;
    box.shadow.color.a *= alpha;
    painter.Box(box, vec2(0), painter.Size(), grey);
}

Icon::Icon()
{
    rect.SetSize(vec2(usualIconSize));
}

void Icon::Describe(Fields& fields)
{
    DescribeSprite(fields, "sprite");
    DescribeGraphic(fields, "color");
    fields("grey", grey);
    ParseAttribute(fields, "size", [this](const std::string& text) { rect.SetSize(vec2(theme.ParseMeasure(text))); });
}

void RawImage::Describe(Fields& fields)
{
    DescribeSpriteName(fields, "texture", object, texture);
    DescribeGraphic(fields, "color");
    fields("uvOrigin", uvOrigin)("uvSize", uvSize);
}

void RawImage::Paint(Painter& painter)
{
    if (drawn && !texture.empty())
        painter.Tiles(texture, uvOrigin, uvSize, Colors());
}
} // namespace Quendel
