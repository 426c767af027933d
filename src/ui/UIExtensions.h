#pragma once

#include "engine/data/Math.h"

namespace Quendel
{
class RectTransform;
class ScrollView;
} // namespace Quendel

/// Brings a row of a list into the middle of its scroll view.
namespace Quendel::UIExtensions
{
struct Box
{
    vec2 min{0};
    vec2 max{0};

    vec2 Center() const { return (min + max) / 2.0f; }
};

/// What holds the source's corners, in units from the target's lower left corner. Empty without a source.
Box TransformBoundsTo(RectTransform* source, RectTransform& target);
/// The share of all its way that so many units are; axis 1 is the vertical one. 0 where nothing scrolls.
float NormalizeScrollDistance(ScrollView& view, int axis, float distance);
/// The vertical position that centres the target, as far as the list's ends allow.
float GetScrollToCenterPos(ScrollView& view, RectTransform& target);
void ScrollToCenter(ScrollView& view, RectTransform& target);
} // namespace Quendel::UIExtensions
