/*
 * Holds two helpers of a zone: one takes the roof off a building and puts it back, the other keeps
 * the ids of the people assigned to the zone. Both follow the zone hierarchy, the first to refresh
 * the rooms, the second to collect ids.
 */
#include "campus/zones/ZoneSubControllers.h"

#include "campus/people/TavrinPeopleController.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
bool ZoneInteriorLoaderSubController::IsVisible() const
{
    return _zone.HasRoof() ? !_zone.View()->IsRoofBeingShown() : _zone.IsParentInteriorVisible();
}

void ZoneInteriorLoaderSubController::SetRoofShown(bool shown)
{
    // A zone without a roof ignores the call, and an unchanged roof spares the rooms a refresh.
    if (!_zone.HasRoof() || _zone.View()->IsRoofBeingShown() == shown)
        return;
    _zone.View()->SetRoofShown(shown);
    // The roof changes first, so the rooms are refreshed under its new state.
    for (TavrinZoneController* child : _zone.Children())
        child->ShowHierarchyView();
}

void ZoneAssignedPeopleSubController::AssignPeople(int id)
{
    // Keeps each id once; a second assignment leaves the person's place in the order.
    if (std::ranges::count(_people, id) == 0)
        _people.push_back(id);
}

bool ZoneAssignedPeopleSubController::IsAssignedAndOfType(
    const TavrinPeopleController& person, eTavrinPeopleType type) const
{
    return person.Model().peopleType == type && std::ranges::count(_people, person.Id()) > 0;
}

std::vector<TavrinPeopleController*> ZoneAssignedPeopleSubController::FindPeopleAssignedForType(
    eTavrinPeopleType type) const
{
    std::vector<TavrinPeopleController*> found;
    // Spares the walk through everybody on the campus when nobody is assigned.
    if (_people.empty())
        return found;
    for (PeopleController* anybody : _zone.Services().Get<PeopleSystem>().Find())
        if (auto* person = static_cast<TavrinPeopleController*>(anybody); IsAssignedAndOfType(*person, type))
            found.push_back(person);
    return found;
}

TavrinPeopleController* ZoneAssignedPeopleSubController::FindFirstAssignedForType(eTavrinPeopleType type) const
{
    const std::vector<TavrinPeopleController*> found = FindPeopleAssignedForType(type);
    // First in the people system's order, which need not be the one who was assigned first.
    return found.empty() ? nullptr : found.front();
}

std::vector<int> ZoneAssignedPeopleSubController::GetPeopleInHierarchy() const
{
    // Starts from a copy, so the zone's own list stays as it is. Own ids come first, then those of
    // each child's branch; an id assigned in two zones appears twice.
    std::vector<int> people = _people;
    for (TavrinZoneController* child : _zone.Children())
        std::ranges::copy(child->AssignedPeople().GetPeopleInHierarchy(), std::back_inserter(people));
    return people;
}
} // namespace Quendel
