#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/time/Tweens.h"

/// The small transitions that menus, buttons and widgets are put together from. Those that make something appear
/// activate its object first, and those that make it disappear deactivate it at the end.
///
/// Positions are anchored ones, where 0 is the place that the layout gives. They are read in the call, not when the
/// sequence starts. The siblings of something that is resized make room as it goes.
namespace Quendel::UIAnimations
{
/// The usual length of a transition, in seconds, and the usual overshoot of a bounce.
constexpr float usualDuration = 0.2f;
constexpr float usualBounciness = 1.7f;

/// From the alpha that it has.
Tween FadeIn(CanvasGroup& group, float duration = usualDuration);
Tween FadeOut(CanvasGroup& group, float duration = usualDuration);

Tween AppearVertical(CanvasGroup& group, float startY, float finalY, float duration = usualDuration);
/// Unlike the other three it counts from where the group is now.
Tween DisappearVertical(CanvasGroup& group, float startY, float finalY, float duration = usualDuration);
Tween AppearHorizontal(CanvasGroup& group, float startX, float finalX, float duration = usualDuration);
Tween DisappearHorizontal(CanvasGroup& group, float startX, float finalX, float duration = usualDuration);

Tween ResizeHorizontal(CanvasGroup& group, float startWidth, float finalWidth, float duration = usualDuration);
Tween ResizeVertical(CanvasGroup& group, float startHeight, float finalHeight, float duration = usualDuration);
Tween AppearResizingHorizontal(CanvasGroup& group, float startWidth, float finalWidth, float duration = usualDuration);
Tween DisappearResizingHorizontal(
    CanvasGroup& group, float startWidth, float finalWidth, float duration = usualDuration);

Tween BouncyScaleIn(CanvasGroup& group, float bounciness = usualBounciness, float duration = usualDuration);
Tween BouncyScaleOut(CanvasGroup& group, float bounciness = usualBounciness, float duration = usualDuration);
} // namespace Quendel::UIAnimations
