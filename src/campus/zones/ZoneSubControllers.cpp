#include "campus/zones/ZoneSubControllers.h"

#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"

namespace Quendel
{
bool ZoneRepairsSubController::IsBroken() const
{
    return _zone.Model().broken;
}

void ZoneRepairsSubController::Change(bool broken, const char* event)
{
    if (std::exchange(_zone.Model().broken, broken) == broken)
        return;
    RefreshViews();
    if (TavrinZoneView* view = _zone.View())
        view->SendEvent(event);
}

void ZoneRepairsSubController::RefreshViews()
{
    if (TavrinZoneView* view = _zone.View())
        view->SetBroken(IsBroken());
}

bool ZoneRepairsSubController::CheckIfBrokenAfterUse(float probabilityBonus)
{
    if (IsBroken())
        return true;
    if (const auto* lock = _zone.Services().Find<IZoneBreakLockService>(); lock && !lock->CanBreakZone())
        return false;
    const float probability = _zone.Model().GetBreakProbability() - probabilityBonus;
    if (probability > 0 && probability >= _zone.Services().Get<Random>().Number())
        SetAsBroken();
    return IsBroken();
}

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
