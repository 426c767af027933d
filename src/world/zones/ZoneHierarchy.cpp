/*
 * Keeps the links between a zone and those inside it in step on both sides, and lets the parent's
 * state decide whether a view is seen. Adding the same child twice has no effect.
 */
#include "world/zones/ZoneHierarchy.h"

#include "world/zones/ZoneController.h"
#include "world/zones/ZoneView.h"

namespace Quendel
{
void ZoneHierarchySubController::Add(ZoneController& child)
{
    if (std::ranges::count(_zones, &child) > 0)
        return;
    child.Hierarchy().SetParent(&_zone);
    _zones.push_back(&child);
}

void ZoneHierarchySubController::Remove(ZoneController& child)
{
    child.Hierarchy().SetParent(_parent);
    std::erase(_zones, &child);
}

void ZoneHierarchySubController::SetParent(ZoneController* parent)
{
    // Must come first, as IsParentBuilt below already asks the new parent.
    _parent = parent;
    ZoneView* view = _zone.BaseView();
    if (view && _zone.IsParentBuilt())
        view->Show();
    else if (view)
        view->Hide();
}

void ZoneHierarchySubController::Dispose()
{
    // Writes the field directly, so no child's view is shown or hidden.
    for (ZoneController* child : _zones)
        child->Hierarchy()._parent = nullptr;
    _zones.clear();
    if (ZoneHierarchySubController* above = Above())
        std::erase(above->_zones, &_zone);
    // Cleared last, because Above needs it to find the list this zone is erased from.
    _parent = nullptr;
}

ZoneController* ZoneHierarchySubController::Find(std::string_view id) const
{
    return FindFirst([&](const ZoneController& child) { return child.Id() == id; });
}

ZoneHierarchySubController* ZoneHierarchySubController::Above() const
{
    return _parent ? &_parent->Hierarchy() : nullptr;
}
} // namespace Quendel
