#include "engine/canvas/CanvasTweens.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"

namespace Quendel
{
namespace
{
/// `get` and `set` take the owner first, as its member functions do.
template <class Owner, class Value>
Tween To(Owner& owner, auto get, auto set, Value end, float seconds)
{
    Tweens& tweens = owner.object.Services().template Get<Tweens>();
    return tweens.To(&owner, std::bind_front(get, &owner), std::bind_front(set, &owner), end, seconds);
}

template <class Owner>
Tween Fade(Owner& owner, float alpha, float seconds)
{
    const auto set = [](Owner* faded, float value) { faded->alpha = value; };
    return To(owner, &Owner::alpha, set, alpha, seconds);
}
} // namespace

Tween TweenAlpha(CanvasGroup& group, float alpha, float seconds)
{
    return Fade(group, alpha, seconds);
}

Tween TweenAlpha(Graphic& graphic, float alpha, float seconds)
{
    return Fade(graphic, alpha, seconds);
}

Tween TweenColor(Graphic& graphic, Color color, float seconds)
{
    const auto get = [](Graphic* tinted) { return tinted->GetColor().Rgba(); };
    const auto set = [](Graphic* tinted, vec4 parts) { tinted->SetColor(Color::From(parts)); };
    return To(graphic, get, set, color.Rgba(), seconds);
}

Tween TweenAnchoredPosition(RectTransform& rect, vec2 position, float seconds)
{
    return To(rect, &RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition, position, seconds);
}

Tween TweenLocalPosition(RectTransform& rect, vec2 position, float seconds)
{
    return To(rect, &RectTransform::LocalPosition, &RectTransform::SetLocalPosition, position, seconds);
}

Tween TweenSize(RectTransform& rect, vec2 size, float seconds)
{
    return To(rect, &RectTransform::Size, &RectTransform::SetSize, size, seconds);
}

Tween TweenHeight(RectTransform& rect, float height, float seconds)
{
    const auto get = [](RectTransform* resized) { return resized->Size().y; };
    return To(rect, get, &RectTransform::SetHeight, height, seconds);
}

Tween TweenValue(Bar& bar, float value, float seconds)
{
    return To(bar, &Bar::Value, &Bar::SetValue, value, seconds);
}

Tween TweenHorizontalPosition(ScrollView& view, float position, float seconds)
{
    return To(view, &ScrollView::HorizontalPosition, &ScrollView::SetHorizontalPosition, position, seconds);
}

Tween TweenVerticalPosition(ScrollView& view, float position, float seconds)
{
    return To(view, &ScrollView::VerticalPosition, &ScrollView::SetVerticalPosition, position, seconds);
}

Tween TweenVisibleCharacters(Text& text, int characters, float seconds)
{
    const auto fromTheStart = [](Text*) { return 0.0; };
    const auto set = [](Text* typed, double count) { typed->visibleCharacters = static_cast<int>(count); };
    return To(text, fromTheStart, set, static_cast<double>(characters), seconds).SetEase(Ease::Linear);
}
} // namespace Quendel
