/*
 * Decides which signs stand on a zone: the cross that offers building, the markers of rooms that
 * can be chosen, and the bubble for a missing teacher. Each refresh works out from the present
 * state whether its sign belongs there, then shows or hides it, so it can be repeated at will. The
 * common service runs these refreshes across the campus and redoes the crosses when a statistic
 * changes.
 */
#include "campus/zones/ZoneWidgets.h"

#include "campus/statistics/Statistics.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/TavrinZoneController.h"
#include "campus/zones/ZoneRequirements.h"
#include "campus/zones/ZoneSelectService.h"
#include "engine/objects/GameObject.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
void Show(Ref<GameObject>& sign, GameObject* pivot, std::string_view templateName)
{
    // A sign that already stands is kept, so repeated refreshes don't stack copies. Without a
    // pivot nothing is made.
    if (!sign && pivot)
        sign = &pivot->Make(templateName);
}

void Hide(const Ref<GameObject>& sign)
{
    if (sign)
        sign->Destroy();
}
} // namespace

void ZoneWidgetsSubController::Dispose()
{
    HideBuildCross();
    HideIndoorSelection();
    HideBubbleTeacher();
}

bool ZoneWidgetsSubController::ShowsSigns() const
{
    // The selection service is looked up with Find because it may be absent. The cross and marker
    // refreshes then leave everything as it is, while the bubble's refresh hides it.
    return _zone.View() && _zone.Services().Find<ZoneSelectService>();
}

void ZoneWidgetsSubController::RefreshZoneBuildCross()
{
    if (!ShowsSigns())
        return;
    const bool isRoom = _zone.View()->ParentZoneView() != nullptr;
    // A building needs just to be buildable; a room must also belong to the selected building,
    // with no single room entered.
    if ((!isRoom || IsRoomOfSelectedEdifice()) && CanBeBuilt())
        Show(_cross, _zone.View()->BuildCrossPivot(), isRoom ? "ZoneBuildCross" : "EdificeBuildCross");
    else
        HideBuildCross();
}

bool ZoneWidgetsSubController::CanBeBuilt() const
{
    // A level 1 that takes no time to build gets no cross. Money is not asked about, so the cross
    // also shows on a zone that the player can't afford yet.
    return _zone.Level() == 0 && !_zone.IsBuilding() && _zone.Model().GetBuildDuration(1) > 0 &&
        _zone.ParentAllowsToBuild() && _zone.Services().Get<ZoneRequirementsService>().MeetTheRequirements(_zone, 1);
}

/// And the player looks at the whole of that building, not at one of its rooms.
bool ZoneWidgetsSubController::IsRoomOfSelectedEdifice() const
{
    const auto& selection = _zone.Services().Get<ZoneSelectService>();
    return _zone.HasParent() && _zone.Parent() == selection.GetEdificeSelected() && !selection.IsRoomSelected() &&
        _zone.IsParentBuilt() && _zone.IsParentInteriorVisible();
}

void ZoneWidgetsSubController::HideBuildCross()
{
    Hide(_cross);
}

bool ZoneWidgetsSubController::IsBuildCrossShown() const
{
    return _cross != nullptr;
}

void ZoneWidgetsSubController::RefreshIndoorSelection()
{
    if (!ShowsSigns())
        return;
    // A built room keeps its markers even if its parent allows no building, but a room under
    // construction loses them. Markers are made when the list is empty, one entry for each pivot;
    // a null pivot leaves an empty entry, which hiding skips.
    if (!IsRoomOfSelectedEdifice() || _zone.IsBuilding() || !(_zone.ParentAllowsToBuild() || _zone.IsBuilt()))
        HideIndoorSelection();
    else if (_markers.empty())
        for (GameObject* pivot : _zone.View()->IndoorSelectionPivots())
            Show(_markers.emplace_back(), pivot, "IndoorSelection");
}

void ZoneWidgetsSubController::HideIndoorSelection()
{
    // The list is emptied along with the signs, because the refresh makes new markers just when it
    // finds none.
    std::ranges::for_each(std::exchange(_markers, {}), Hide);
}

void ZoneWidgetsSubController::RefreshBubbleProfessor()
{
    if (ShowsSigns() && LacksTeacher())
        Show(_bubble, _zone.View()->BubbleTeacherPivot(), "BubbleTeacher");
    else
        HideBubbleTeacher();
}

bool ZoneWidgetsSubController::LacksTeacher() const
{
    auto* classroom = dynamic_cast<ClassRoomController*>(&_zone);
    // The cast gives null for a zone that is no classroom, and such a zone lacks no teacher. A
    // classroom that can't hold the class shows no bubble either.
    return classroom && classroom->CanHold(eClasses::AfterRepairs) && !classroom->FindTeacherForNextClass();
}

void ZoneWidgetsSubController::HideBubbleTeacher()
{
    Hide(_bubble);
}

bool ZoneWidgetsSubController::IsBubbleTeacherShown() const
{
    return _bubble != nullptr;
}

void ZoneWidgetsSubController::RefreshChildrenWidgets()
{
    // Reaches the direct children, not the zones inside them.
    for (TavrinZoneController* child : _zone.Children())
    {
        child->ZoneWidgets().RefreshZoneBuildCross();
        child->ZoneWidgets().RefreshIndoorSelection();
    }
}

void ZoneWidgetsSubController::HideChildrenBuildCross()
{
    for (TavrinZoneController* child : _zone.Children())
        child->ZoneWidgets().HideBuildCross();
}

void ZoneWidgetsSubController::HideChildrenIndoorSelection()
{
    for (TavrinZoneController* child : _zone.Children())
        child->ZoneWidgets().HideIndoorSelection();
}

void ZoneWidgetsSubController::RefreshChildrenTeacherBubble()
{
    // Unlike the other refreshes of children, this one includes the zone itself.
    RefreshBubbleProfessor();
    for (TavrinZoneController* child : _zone.Children())
        child->ZoneWidgets().RefreshBubbleProfessor();
}

void TavrinCommonService::Inject(Container& container)
{
    container.Fill(_zones);
    // Prerequisites are measured against statistics, so a changed number may make a zone
    // buildable. Crosses alone are redone here; markers and bubbles need their own calls.
    container.Get<StatisticsSystem>().onStatisticIntValueChanged.Call(
        this, [this](const std::string&, int) { RefreshBuildableZones(); });
}

void TavrinCommonService::RefreshBuildableZones()
{
    for (TavrinZoneController* zone : BuildableZones())
        zone->ZoneWidgets().RefreshZoneBuildCross();
}

void TavrinCommonService::RefreshIndoorSelectionZones()
{
    for (TavrinZoneController* zone : BuildableZones())
        zone->ZoneWidgets().RefreshIndoorSelection();
}

void TavrinCommonService::RefreshTeacherBubbles()
{
    for (TavrinZoneController* zone : _zones->Find<TavrinZoneController>())
        zone->ZoneWidgets().RefreshBubbleProfessor();
}

std::vector<TavrinZoneController*> TavrinCommonService::BuildableZones() const
{
    // Takes unbuilt zones whose parent stands, whether or not their requirements are met, so a
    // refresh can also remove a cross that no longer applies. Built rooms are not in this list;
    // their markers are refreshed through their parent.
    return _zones->Find<TavrinZoneController>([](auto& zone) { return !zone.IsBuilt() && zone.IsParentBuilt(); });
}
} // namespace Quendel
