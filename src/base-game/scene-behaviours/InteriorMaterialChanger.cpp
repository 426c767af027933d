/*
 * Keeps a list of the interior areas that a figure's collider is in, and gives the figure its
 * inside material while that list is not empty. Collider events and ForceOverlap both change the
 * list through OnTriggerEnter, and Refresh turns it into a material. Until Initialize has
 * collected the renderers, areas are only noted.
 */
#include "base-game/scene-behaviours/InteriorMaterialChanger.h"

#include "engine/look/Renderer.h"
#include "engine/objects/GameObject.h"
#include "engine/physics/Physics.h"

#include <algorithm>

namespace Quendel
{
const Registered<InteriorArea> interiorArea;
const Registered<InteriorMaterialChanger> interiorMaterialChanger;

void InteriorMaterialChanger::Describe(Fields& fields)
{
    fields("outsideMaterial", _outsideMaterial)("insideMaterial", _insideMaterial);
    fields("materialExcludeWords", _materialExcludeWords);
}

void InteriorMaterialChanger::Inject(Container& container)
{
    container.Fill(_physics);
}

void InteriorMaterialChanger::Awake()
{
    Collider& body = object.Get<Collider>();
    body.entered.Call(this, &InteriorMaterialChanger::OnTriggerEnter);
    body.left.Call(this, &InteriorMaterialChanger::OnTriggerExit);
}

void InteriorMaterialChanger::Initialize()
{
    // The old figure gets its own materials back before the new renderers are collected. This also
    // empties the list of areas, so the figure starts in the outside material until ForceOverlap
    // or an event finds an area.
    Dispose();
    _materialChanger.emplace(object.FindAll<Renderer>(Which::All));
    Refresh();
}

void InteriorMaterialChanger::Dispose()
{
    if (_materialChanger)
        _materialChanger->ResetMaterial();
    _materialChanger.reset();
    _areasInside.clear();
}

void InteriorMaterialChanger::Refresh()
{
    // An area that was destroyed leaves an empty Ref behind, which would otherwise count as being
    // inside.
    std::erase_if(_areasInside, [](const Ref<InteriorArea>& area) { return !area; });
    if (_materialChanger)
        _materialChanger->ChangeMaterial(
            _areasInside.empty() ? _outsideMaterial : _insideMaterial, _materialExcludeWords);
}

void InteriorMaterialChanger::ForceOverlap()
{
    _areasInside.clear();
    for (Collider* other : _physics->OverlapSphere(transform.WorldPosition(), 1))
        OnTriggerEnter(other);
}

void InteriorMaterialChanger::OnTriggerEnter(Collider* other)
{
    InteriorArea* area = other->object.Find<InteriorArea>();
    // ForceOverlap and the collider's event may both report the same area, which must be listed
    // once.
    if (area && std::ranges::count(_areasInside, area, &Ref<InteriorArea>::Get) == 0)
        _areasInside.emplace_back(area);
    Refresh();
}

void InteriorMaterialChanger::OnTriggerExit(Collider* other)
{
    std::erase(_areasInside, other->object.Find<InteriorArea>());
    Refresh();
}
} // namespace Quendel
