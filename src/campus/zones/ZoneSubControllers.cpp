#include "campus/zones/ZoneSubControllers.h"

#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"

namespace Quendel
{
bool ZoneInteriorLoaderSubController::IsVisible() const
{
    return _zone.HasRoof() ? !_zone.View()->IsRoofBeingShown() : _zone.IsParentInteriorVisible();
}

void ZoneInteriorLoaderSubController::SetRoofShown(bool shown)
{
    if (!_zone.HasRoof() || _zone.View()->IsRoofBeingShown() == shown)
        return;
    _zone.View()->SetRoofShown(shown);
    for (TavrinZoneController* child : _zone.Children())
        child->ShowHierarchyView();
}

void ZoneAssignedPeopleSubController::AssignPeople(int id)
{
    if (std::ranges::count(_people, id) == 0)
        _people.push_back(id);
}

std::vector<int> ZoneAssignedPeopleSubController::GetPeopleInHierarchy() const
{
    std::vector<int> people = _people;
    for (TavrinZoneController* child : _zone.Children())
        std::ranges::copy(child->AssignedPeople().GetPeopleInHierarchy(), std::back_inserter(people));
    return people;
}
} // namespace Quendel
