#pragma once

#include "engine/data/Color.h"
#include "engine/time/Tweens.h"

namespace Quendel
{
class Bar;
class CanvasGroup;
class Graphic;
class RectTransform;
class ScrollView;
class Text;

// Each starts from the value that its component has when the tween starts, and is owned by that component:
// `tweens.Kill(&group)` stops it. Scale and turn are Tweens::Scale and Tweens::Rotate of the object.

Tween TweenAlpha(CanvasGroup& group, float alpha, float seconds);
Tween TweenAlpha(Graphic& graphic, float alpha, float seconds);
Tween TweenColor(Graphic& graphic, Color color, float seconds);

Tween TweenAnchoredPosition(RectTransform& rect, vec2 position, float seconds);
Tween TweenLocalPosition(RectTransform& rect, vec2 position, float seconds);
Tween TweenSize(RectTransform& rect, vec2 size, float seconds);
Tween TweenHeight(RectTransform& rect, float height, float seconds);

Tween TweenValue(Bar& bar, float value, float seconds);
Tween TweenHorizontalPosition(ScrollView& view, float position, float seconds);
Tween TweenVerticalPosition(ScrollView& view, float position, float seconds);
/// Types the text from its first letter on, evenly.
Tween TweenVisibleCharacters(Text& text, int characters, float seconds);
} // namespace Quendel
