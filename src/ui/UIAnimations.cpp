/*
 * Builds the transitions of menus and widgets from a few private pieces. A motion changes the
 * position, size or scale, Fading runs an alpha tween beside it, and Activating or Deactivating
 * wraps the result so that the object is on while it shows. Each tween refers to its group, which
 * therefore has to outlive it.
 */
#include "ui/UIAnimations.h"

#include "engine/canvas/CanvasTweens.h"
#include "ui/UITools.h"

namespace Quendel::UIAnimations
{
namespace
{
// Activation is a step of the sequence, so the object stays off until the tween runs, not just
// until it is made.
Tween Activating(CanvasGroup& group, Tween then)
{
    return UI::Sequence(group).AppendCallback([&group] { group.object.SetActive(true); }).Append(then);
}

Tween Deactivating(CanvasGroup& group, Tween first)
{
    return UI::Sequence(group).Append(first).AppendCallback([&group] { group.object.SetActive(false); });
}

// The starting alpha is set when the sequence gets there, whatever the group had before. The fade
// takes its length from the motion, so the two end together.
Tween Fading(CanvasGroup& group, float from, float to, Tween motion)
{
    return UI::Sequence(group)
        .AppendCallback([&group, from] { group.alpha = from; })
        .Append(TweenAlpha(group, to, motion.Duration()))
        .Join(motion);
}

Tween Appear(CanvasGroup& group, Tween motion)
{
    return Activating(group, Fading(group, 0, 1, motion));
}

Tween Disappear(CanvasGroup& group, Tween motion)
{
    return Deactivating(group, Fading(group, 1, 0, motion));
}

Tween Move(CanvasGroup& group, vec2 from, vec2 to, float duration)
{
    return UI::TweensOf(group).Between(
        &group, from, to, duration, [&group](vec2 position) { group.rect.SetAnchoredPosition(position); });
}

Tween MoveHorizontally(CanvasGroup& group, float startX, float finalX, float duration)
{
    // Read once, when the tween is made; a later change of y is overwritten as the tween runs.
    const float y = group.rect.AnchoredPosition().y;
    return Move(group, {startX, y}, {finalX, y}, duration);
}

Tween Scale(CanvasGroup& group, float from, float to, float duration)
{
    return UI::TweensOf(group).Between(
        &group, from, to, duration, [&group](float scale) { group.transform.SetScale(vec3(scale)); });
}
} // namespace

Tween FadeIn(CanvasGroup& group, float duration)
{
    // Has no starting alpha of its own: from 0.6 it covers the remaining 0.4 in the same time.
    return Activating(group, TweenAlpha(group, 1, duration));
}

Tween FadeOut(CanvasGroup& group, float duration)
{
    return Deactivating(group, TweenAlpha(group, 0, duration));
}

Tween AppearVertical(CanvasGroup& group, float startY, float finalY, float duration)
{
    const float x = group.rect.AnchoredPosition().x;
    return Appear(group, Move(group, {x, startY}, {x, finalY}, duration));
}

Tween DisappearVertical(CanvasGroup& group, float startY, float finalY, float duration)
{
    // Both ends are offsets from here. At y 50, a way from 0 to -200 runs from 50 to -150.
    const vec2 at = group.rect.AnchoredPosition();
    return Disappear(group, Move(group, at + vec2(0, startY), at + vec2(0, finalY), duration));
}

Tween AppearHorizontal(CanvasGroup& group, float startX, float finalX, float duration)
{
    return Appear(group, MoveHorizontally(group, startX, finalX, duration));
}

Tween DisappearHorizontal(CanvasGroup& group, float startX, float finalX, float duration)
{
    return Disappear(group, MoveHorizontally(group, startX, finalX, duration));
}

// Neither activates the object nor touches its alpha; the Appear and Disappear variants add that.
Tween ResizeHorizontal(CanvasGroup& group, float startWidth, float finalWidth, float duration)
{
    return UI::TweensOf(group).Between(
        &group, startWidth, finalWidth, duration, [&group](float width) { group.rect.SetWidth(width); });
}

Tween ResizeVertical(CanvasGroup& group, float startHeight, float finalHeight, float duration)
{
    return UI::TweensOf(group).Between(
        &group, startHeight, finalHeight, duration, [&group](float height) { group.rect.SetHeight(height); });
}

Tween AppearResizingHorizontal(CanvasGroup& group, float startWidth, float finalWidth, float duration)
{
    return Appear(group, ResizeHorizontal(group, startWidth, finalWidth, duration));
}

Tween DisappearResizingHorizontal(CanvasGroup& group, float startWidth, float finalWidth, float duration)
{
    return Disappear(group, ResizeHorizontal(group, startWidth, finalWidth, duration));
}

Tween BouncyScaleIn(CanvasGroup& group, float bounciness, float duration)
{
    // OutBack passes the full size and then settles on it, and a greater bounciness carries it
    // further. The alpha is left alone.
    return Activating(group, Scale(group, 0, 1, duration).SetEase(Ease::OutBack, bounciness));
}

Tween BouncyScaleOut(CanvasGroup& group, float bounciness, float duration)
{
    // InBack first swells above 1, then shrinks. The scale stays 0 afterwards, so a later plain
    // FadeIn would show nothing.
    return Deactivating(group, Scale(group, 1, 0, duration).SetEase(Ease::InBack, bounciness));
}
} // namespace Quendel::UIAnimations
