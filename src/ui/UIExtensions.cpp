/*
 * Scrolls a list vertically until a row is in the middle, by measuring the row in the view's own
 * units and turning the distance into a share of the scroll range.
 */
#include "ui/UIExtensions.h"

#include "engine/canvas/ScrollView.h"

#include <algorithm>
#include <cfloat>

namespace Quendel::UIExtensions
{
Box TransformBoundsTo(RectTransform* source, RectTransform& target)
{
    if (!source)
        return {};
    // Inside out, so that the first corner sets both ends.
    Box box{vec2(FLT_MAX), vec2(-FLT_MAX)};
    for (const vec2 corner : source->WorldCorners())
    {
        const vec2 local = target.ToLocal(corner);
        box = {glm::min(box.min, local), glm::max(box.max, local)};
    }
    return box;
}

float NormalizeScrollDistance(ScrollView& view, int axis, float distance)
{
    const bool scrolls = axis == 0 ? view.IsHorizontal() : view.IsVertical();
    return scrolls && view.Range() > 0 ? distance / view.Range() : 0;
}

float GetScrollToCenterPos(ScrollView& view, RectTransform& target)
{
    // With a view 400 high and a row centred at 50 this is 150; over a range of 600 the position
    // drops by 0.25.
    const float belowCenter = view.rect.Size().y / 2 - TransformBoundsTo(&target, view.rect).Center().y;
    return std::clamp(view.VerticalPosition() - NormalizeScrollDistance(view, 1, belowCenter), 0.0f, 1.0f);
}

void ScrollToCenter(ScrollView& view, RectTransform& target)
{
    view.SetVerticalPosition(GetScrollToCenterPos(view, target));
}
} // namespace Quendel::UIExtensions
