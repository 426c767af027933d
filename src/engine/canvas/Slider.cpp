#include "engine/canvas/Slider.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/drawing/Painter.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const Registered<Bar> bar;
const Registered<Slider> slider;

constexpr float knobSize = 76;
constexpr float knobRim = 6;
} // namespace

Bar::Bar() : _track(theme.ParseColor("well"))
{
    rect.Change([](Placement& wanted) { wanted.width = {Length::Fill, 1}; });
    rect.SetHeight(trackHeight);
}

void Bar::Describe(Fields& fields)
{
    DescribeGraphic(fields, "color");
    ParseAttribute(fields, "track", [this](const std::string& text) { _track = theme.ParseColor(text); });
    fields("value", _value)("min", _min)("max", _max)("wholeNumbers", _wholeNumbers);
    SetValueWithoutNotify(_value);
}

void Bar::SetValue(float value)
{
    const float before = _value;
    SetValueWithoutNotify(value);
    if (_value != before)
        onValueChanged(_value);
}

void Bar::SetValueWithoutNotify(float value)
{
    if (_wholeNumbers)
        value = std::round(value);
    _value = std::isnan(value) ? _min : std::max(std::min(value, _max), _min); // 0 of 0 is an empty bar
}

void Bar::SetRange(float min, float max)
{
    _min = min;
    _max = max;
    SetValue(_value);
}

float Bar::Share() const
{
    return _max > _min ? (_value - _min) / (_max - _min) : 0;
}

Gradient Bar::UsualColor() const
{
    return theme.ParseColor("leaf");
}

void Bar::Paint(Painter& painter)
{
    PaintTrack(painter, vec2(0), painter.Size());
}

void Bar::PaintTrack(Painter& painter, vec2 at, vec2 size) const
{
    if (!drawn)
        return;
    const CornerColors colors = Colors();
    painter.Box({Color{_track.r, _track.g, _track.b, _track.a * alpha}, unlimited}, at, size);
    if (Share() > 0)
        painter.Box({{colors.topLeft, colors.bottomLeft}, unlimited}, at, {std::max(size.x * Share(), size.y), size.y});
}

Slider::Slider()
{
    rect.SetHeight(knobSize);
}

void Slider::Describe(Fields& fields)
{
    Bar::Describe(fields);
    fields("interactable", interactable);
}

void Slider::OnDrag(const PointerData& pointer)
{
    const float way = rect.Size().x - knobSize;
    if (interactable && way > 0 && CanvasGroup::AllowsInteraction(object))
        SetValue(std::lerp(MinValue(), MaxValue(), (rect.ToLocal(pointer.position).x - knobSize / 2) / way));
}

bool Slider::Catches(vec2 point) const
{
    return rect.Covers(point, theme.smallestTouch);
}

Gradient Slider::UsualColor() const
{
    return theme.ParseColor("sky");
}

void Slider::Paint(Painter& painter)
{
    const vec2 size = painter.Size();
    PaintTrack(painter, {0, (size.y - trackHeight) / 2}, {size.x, trackHeight});
    const Color rim = interactable ? Colors().bottomLeft : theme.ParseColor("line");
    const BoxStyle knob{theme.ParseColor("paper"), unlimited, knobRim, rim, theme.panels.Get("hud").shadow};
    if (drawn)
        painter.Box(knob, (size - knobSize) * vec2(Share(), 0.5f), vec2(knobSize));
}
} // namespace Quendel
