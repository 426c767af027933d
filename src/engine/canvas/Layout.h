#pragma once

#include "engine/canvas/RectTransform.h"

namespace Quendel
{
/// Gives rectangles their places and sizes: content says how long things are, then what is left over is shared out.
/// Widths are settled before heights, since a narrower text is a higher one.
class Layout
{
public:
    using Measured = RectTransform::Measured;

    static const Measured& Measure(RectTransform& rect, float available);
    /// Lays out all that is in it, unless nothing has changed.
    static void Place(RectTransform& rect, vec2 size);
    /// An inactive one, as if it were its parent's only child.
    static void PlaceAlone(RectTransform& rect, const RectTransform& parent);

private:
    using Rects = std::vector<RectTransform*>;

    static const Rects& InFlow(RectTransform& rect);
    static Measured MeasureFlow(const Placement& flow, const Rects& children, float available);
    static float OfferWidths(const Placement& row, const Rects& children, float available);
    static float OfferHeights(const Placement& column, const Rects& children, vec2 space);
    static float ShareOut(const Rects& children, int axis, float space);

    static void PlaceLine(const Placement& line, const Rects& children, vec2 space);
    static void PlaceGrid(const Placement& grid, const Rects& children, vec2 space);
    static void PlaceStacked(const Placement& stack, RectTransform& child, vec2 space);
    static void PlaceHung(RectTransform& rect, vec2 parent);
};
} // namespace Quendel
