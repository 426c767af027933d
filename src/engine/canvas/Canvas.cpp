#include "engine/canvas/Canvas.h"

#include "engine/canvas/Canvases.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/canvas/Image.h"

namespace Quendel
{
namespace
{
const Registered<Canvas> canvas;
const Registered<CanvasGroup> canvasGroup;
} // namespace

Canvas::Canvas()
{
    rect._canvas = this;
}

void Canvas::Describe(Fields& fields)
{
    std::optional<int> order;
    fields("sortingOrder", order)("sortingLayer", sortingLayer);
    overrideSorting = order.has_value();
    sortingOrder = order.value_or(0);
}

void Canvas::Inject(Container& container)
{
    container.Fill(_canvases);
    container.Get<FilteredInputModule>(); // from the first canvas on, pointers reach it
}

void Canvas::OnEnable()
{
    _canvases->Add(*this);
}

void Canvas::OnDisable()
{
    _canvases->Remove(*this);
}

CanvasGroup::CanvasGroup()
{
    rect._group = this;
}

void CanvasGroup::Describe(Fields& fields)
{
    fields("alpha", alpha)("interactable", interactable)("blocksRaycasts", blocksRaycasts);
}

bool CanvasGroup::AllowsInteraction(GameObject& object)
{
    for (auto* above = object.FindAbove<RectTransform>(); above; above = above->Parent())
        if (above->_group && !above->_group->interactable)
            return false;
    return true;
}

void Link(Fields& fields, std::string_view key, Ref<CanvasGroup>& field, Fields::Count count)
{
    const auto take = [](void* taker, GameObject& object) {
        *static_cast<Ref<CanvasGroup>*>(taker) = &object.Need<CanvasGroup>();
        return true;
    };
    fields.Find(key, {TypeName<CanvasGroup>(), count, &field, take});
}

Mask::Mask()
{
    rect._mask = this;
}

float Mask::Radius() const
{
    const Image* panel = object.Find<Image>();
    return panel ? panel->Radius() : 0;
}
} // namespace Quendel
