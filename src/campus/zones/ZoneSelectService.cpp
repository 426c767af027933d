/*
 * Tracks which building and which room are selected, and adapts the building's look and the
 * camera's limits to that. Selecting marks the building and narrows the camera volume to its
 * planes; deselecting clears both selections, restores the volume and saves.
 */
#include "campus/zones/ZoneSelectService.h"

#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Log.h"
#include "game-data/save/SaveService.h"
#include "world/camera/CameraBounds3d.h"
#include "world/selection/SelectService.h"

namespace Quendel
{
namespace
{
void ShowAsSelected(TavrinZoneController& edifice, bool selected)
{
    edifice.SetSelected(selected);
    edifice.ZoneWidgets().RefreshChildrenTeacherBubble();
    for (TavrinZoneController* room : edifice.Children())
        if (room->View())
            room->View()->SetSelectorIndicatorActive(selected);
}
} // namespace

void ZoneSelectService::Inject(Container& container)
{
    container.Fill(_save);
    // The cast is to a reference, so bounds of another type throw std::bad_cast here instead of
    // leaving a null pointer for later.
    _cameraVolume = &dynamic_cast<CameraInsideVolume3d&>(container.Get<CameraBounds3d>());
}

void ZoneSelectService::Select(TavrinZoneController& zone)
{
    _edificeSelected = &zone;
    ShowAsSelected(zone, true);
    KeepCameraAt(zone);
}

void ZoneSelectService::KeepCameraAt(const TavrinZoneController& zone)
{
    const CameraPlanes* planes = zone.View() ? zone.View()->GetCameraPlanes() : nullptr;
    // The building stays selected without planes; just the camera limits are left as they were.
    if (!planes)
        return LogError("#NO CAMERA PLANES BOUNDS# Zone '" + zone.Model().row.id + "' don't have CameraPlanes object");
    _cameraVolume->SetVolumePlanesFromTransforms(planes->GetPlanes());
    _cameraVolume->SuspendBoundsUntilArrival(); // the building's menu brings it there
}

void ZoneSelectService::Deselect()
{
    // Both selections are cleared before the views are told. A second call finds no building and
    // returns before the save, so closing twice saves once.
    TavrinZoneController* edifice = std::exchange(_edificeSelected, nullptr);
    _roomSelected = nullptr;
    if (!edifice)
        return;
    _cameraVolume->ResetVolumePlanes();
    ShowAsSelected(*edifice, false);
    _save->Save();
}

TavrinZoneController* ZoneSelectService::GetEdificeSelected() const
{
    return _edificeSelected;
}

TavrinZoneController* ZoneSelectService::RoomSelected() const
{
    return _roomSelected;
}

void ZoneSelectService::SetRoomSelected(TavrinZoneController* room)
{
    _roomSelected = room;
    // The rooms' crosses and markers depend on whether a room is selected, so they are refreshed
    // after the change.
    if (_edificeSelected)
        _edificeSelected->ZoneWidgets().RefreshChildrenWidgets();
}

void InstallSelection(Container& container)
{
    container.Bind<SelectService>();
    container.Bind<ZoneSelectService>();
}
} // namespace Quendel
