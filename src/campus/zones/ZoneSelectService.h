#pragma once

#include "engine/objects/Service.h"

namespace Quendel
{
class CameraInsideVolume3d;
class SaveService;
class TavrinZoneController;

/// The building that the player has tapped, and the room of it that the player has entered.
class ZoneSelectService : public Service
{
public:
    /// Opens it, marks its rooms and keeps the camera near it.
    void Select(TavrinZoneController& zone);
    /// Undoes that and saves the game, if a building was selected. It happens when the last menu has closed.
    void Deselect();
    /// May be none.
    TavrinZoneController* GetEdificeSelected() const;
    bool IsEdificeSelected() const { return GetEdificeSelected() != nullptr; }

    /// While there is one, the building's rooms show neither crosses nor markers.
    TavrinZoneController* RoomSelected() const;
    void SetRoomSelected(TavrinZoneController* room);
    bool IsRoomSelected() const { return RoomSelected() != nullptr; }

private:
    void Inject(Container& container) override;
    void KeepCameraAt(const TavrinZoneController& zone);

    SaveService* _save = nullptr;
    CameraInsideVolume3d* _cameraVolume = nullptr;
    Ref<TavrinZoneController> _edificeSelected;
    Ref<TavrinZoneController> _roomSelected;
};

/// Needs the campus's camera, and the SaveService.
void InstallSelection(Container& container);
} // namespace Quendel
