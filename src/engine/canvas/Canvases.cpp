#include "engine/canvas/Canvases.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/canvas/Theme.h"
#include "engine/canvas/drawing/CanvasDrawer.h"
#include "engine/canvas/drawing/Fonts.h"
#include "engine/canvas/drawing/Sprites.h"
#include "engine/platform/Screen.h"

#include <algorithm>
#include <ranges>
#include <tuple>

namespace Quendel
{
namespace
{
/// The indices that lead from the top of all scenes down to the object.
std::vector<ptrdiff_t> PlaceInTree(const GameObject& object)
{
    if (!object.Parent())
        return {};
    std::vector<ptrdiff_t> place = PlaceInTree(*object.Parent());
    const std::vector<GameObject*> siblings = object.Parent()->Children();
    place.push_back(std::ranges::find(siblings, &object) - siblings.begin());
    return place;
}

bool LiesBehind(const Canvas* one, const Canvas* other)
{
    const auto order = [](const Canvas* canvas) {
        return std::tuple(!canvas->IsPinned(), canvas->sortingLayer == "UI", canvas->sortingOrder);
    };
    if (order(one) != order(other) || one->IsPinned()) // labels are too many to look for their places
        return order(one) < order(other);
    return PlaceInTree(one->object) < PlaceInTree(other->object);
}
} // namespace

void Canvases::Inject(Container& container)
{
    _screen = &container.Get<Screen>();
    container.Get<Display>().Add(
        Display::Pass::Canvas, this, [this, &container] { return MakeCanvasDrawer(container, *this); });
}

CanvasFit Canvases::Fit() const
{
    return CanvasFit(_screen->size);
}

void Canvases::Add(Canvas& canvas)
{
    _active.emplace_back(&canvas);
}

void Canvases::Remove(Canvas& canvas)
{
    std::erase_if(_active, [&](const Canvas* other) { return !other || other == &canvas; });
}

void Canvases::ShowOnly(Canvas& canvas)
{
    _only = &canvas;
}

std::vector<Canvas*> Canvases::Sorted() const
{
    std::vector<Canvas*> sorted;
    for (Canvas* canvas : _active)
    {
        const bool sorts = canvas && (canvas->overrideSorting || !canvas->rect.Parent());
        if (sorts && (!_only || canvas->object.IsBelow(_only->object)))
            sorted.push_back(canvas);
    }
    std::ranges::stable_sort(sorted, LiesBehind);
    return sorted;
}

GameObject* Canvases::Raycast(vec2 pixel)
{
    return Raycast(pixel, false);
}

GameObject* Canvases::RaycastLabels(vec2 pixel)
{
    return Raycast(pixel, true);
}

GameObject* Canvases::Raycast(vec2 pixel, bool pinned)
{
    const auto letsThrough = [](RectTransform* rect) {
        while (rect && (!rect->_group || rect->_group->blocksRaycasts))
            rect = rect->Parent();
        return rect != nullptr;
    };
    const std::vector<Canvas*> sorted = Sorted();
    for (const Canvas* canvas : sorted | std::views::reverse)
        if (RectTransform& rect = canvas->rect; canvas->IsPinned() == pinned && !letsThrough(&rect))
            if (GameObject* hit = Raycast(rect, rect.PoseOnScreen(), rect.Flipped(pixel)))
                return hit;
    return nullptr;
}

GameObject* Canvases::Raycast(RectTransform& rect, const Pose& pose, vec2 pixel)
{
    if (pose.IsFlat() || (rect._group && !rect._group->blocksRaycasts))
        return nullptr;
    const vec2 fromMiddle = pose.ToUnits(pixel) - rect._size / 2.0f;
    if (!rect._mask || rect.Covers(fromMiddle))
        for (RectTransform* child : rect.Children() | std::views::reverse)
            if (!child->SortsByItself())
                if (GameObject* hit = Raycast(*child, child->PoseIn(pose), pixel))
                    return hit;
    const auto catches = [&](const UIComponent* part) { return part->Catches(fromMiddle); };
    return std::ranges::any_of(rect._parts, catches) ? &rect.object : nullptr;
}

void InstallCanvas(Container& container)
{
    container.Bind<Canvases>();
    container.Bind<FilteredInputModule>();
    container.Bind<Fonts>();
    container.Bind<Sprites>();
    container.Bind<Theme>();
}
} // namespace Quendel
