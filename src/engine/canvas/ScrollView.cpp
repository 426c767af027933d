#include "engine/canvas/ScrollView.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/drawing/Painter.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const Registered<ScrollView> scrollView;

constexpr float speedLeftAfterASecond = 0.135f;
constexpr float slowest = 10; // units a second
constexpr float speedMemory = 0.05f; // seconds over which the speed of a drag is averaged
constexpr float springSeconds = 0.07f;
constexpr float wheelStep = 160;

/// How far the content follows a pointer that has gone so far beyond the end.
float Stretched(float beyond, float view)
{
    constexpr float softness = 0.55f;
    return view > 0 ? beyond * softness / (1 + std::abs(beyond) * softness / view) : 0;
}
} // namespace

ScrollView::ScrollView() : UIComponent(Coat::Control)
{
    rect.Change([](Placement& wanted) {
        wanted.flow = Flow::Column;
        wanted.scrolls.y = true;
    });
}

void ScrollView::Describe(Fields& fields)
{
    bool masks = true;
    fields("inertia", inertia)("fade", _fade)("thumb", _showsThumb)("mask", masks).Optional("content", _content);
    if (masks)
        object.Need<Mask>();
    rect.Change([](Placement& wanted) { wanted.scrolls = {wanted.flow == Flow::Row, wanted.flow != Flow::Row}; });
    fields("offset", rect._scrolled[Axis()]);
}

void ScrollView::SetOffset(float offset)
{
    StopMovement();
    rect._scrolled[Axis()] = offset;
}

float ScrollView::Range()
{
    return std::max((rect.ContentSize() - rect.Size())[Axis()], 0.0f);
}

float ScrollView::Share()
{
    const float range = Range();
    return range > 0 ? Offset() / range : 0;
}

void ScrollView::SetHorizontalPosition(float position)
{
    if (IsHorizontal())
        SetOffset(position * Range());
}

void ScrollView::SetVerticalPosition(float position)
{
    if (IsVertical())
        SetOffset((1 - position) * Range());
}

float ScrollView::Along(const PointerData& pointer)
{
    const vec2 local = rect.ToLocal(pointer.position);
    return IsHorizontal() ? local.x : -local.y;
}

void ScrollView::OnBeginDrag(const PointerData& pointer)
{
    if (!enabled)
        return;
    _dragger = pointer.pointer;
    PointerData before = pointer;
    before.position -= pointer.delta;
    _grip = Offset() + Along(before);
    _lastOffset = Offset();
}

void ScrollView::OnDrag(const PointerData& pointer)
{
    if (!enabled || _dragger != pointer.pointer)
        return;
    const float wanted = _grip - Along(pointer);
    const float possible = std::clamp(wanted, 0.0f, Range());
    rect._scrolled[Axis()] = possible + Stretched(wanted - possible, rect.Size()[Axis()]);
}

void ScrollView::OnEndDrag(const PointerData& pointer)
{
    if (_dragger != pointer.pointer)
        return;
    _dragger.reset();
    _hasJustBeenDragged = true;
}

void ScrollView::OnWheel(float notches)
{
    if (enabled && !_dragger)
        SetOffset(std::clamp(Offset() - notches * wheelStep, 0.0f, Range()));
}

void ScrollView::OnDisable()
{
    _dragger.reset();
    StopMovement();
}

void ScrollView::Update(float seconds)
{
    const bool hasJustBeenDragged = std::exchange(_hasJustBeenDragged, false);
    if ((_dragger || hasJustBeenDragged) && inertia && seconds > 0)
    {
        const float last = (Offset() - std::exchange(_lastOffset, Offset())) / seconds;
        const float speed = std::lerp(last, _speed, std::exp(-seconds / speedMemory));
        // On a slow machine much of a quick drag, or all of it, comes in the same frame as its end.
        if (_dragger || std::abs(speed) > std::abs(_speed))
            _speed = speed;
    }
    if (!_dragger && (_speed != 0 || Offset() != 0)) // at rest at its start it needs no layout
        Glide(seconds);
}

void ScrollView::Glide(float seconds)
{
    float& offset = rect._scrolled[Axis()];
    offset += _speed * seconds;
    _speed *= std::pow(speedLeftAfterASecond, seconds);

    const float possible = std::clamp(offset, 0.0f, Range());
    if (offset != possible)
    {
        const float left = std::exp(-seconds / springSeconds);
        _speed *= left * left;
        offset = std::abs(offset - possible) < 0.5f ? possible : std::lerp(possible, offset, left);
    }
    if (std::abs(_speed) < slowest)
        StopMovement();
}

void ScrollView::Paint(Painter& painter)
{
    if (!IsVertical())
        return;
    if (rect._mask) // only an end behind which there is more fades out
        rect._mask->softEnds = glm::clamp(vec2(Offset(), Range() - Offset()), 0.0f, _fade);
    if (_showsThumb && Range() > 0)
        PaintThumb(painter);
}

/// In the margin to its right.
void ScrollView::PaintThumb(Painter& painter)
{
    constexpr float width = 10;
    const vec2 view = painter.Size();
    const float length = view.y * view.y / (view.y + Range());
    const vec2 at(view.x + theme.measures.Get("s"), std::clamp(Share(), 0.0f, 1.0f) * (view.y - length));
    painter.Box({theme.ParseColor("line"), unlimited}, at, {width, length});
}
} // namespace Quendel
