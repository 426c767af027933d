#pragma once

#include "engine/objects/Service.h"
#include "world/selection/SelectService.h"
#include "world/zones/ZoneBuild.h"

namespace Quendel
{
class BuildMenuController;
class CampusPopulation;
class CitySystem;
class Frames;
class TavrinUISystem;
class ZoneSelectService;
class ZonesSystem;

/// Turns a tap on an object into a click on its zone.
class SelectServiceEventsListener : public Service, public ISelectServiceEventsListener
{
public:
    /// Ignores a tap that comes within a tenth of a second after the last.
    void OnSceneObjectSelected(GameObject& sceneObject) override;
    void SelectSceneObject(GameObject& sceneObject);

private:
    void Inject(Container& container) override;

    Frames* _frames = nullptr;
    IZonesEventsListenerProxy* _zoneEventsListener = nullptr;
    ZonesSystem* _zonesSystem = nullptr;
    double _lastTouch = 0;
};

/// What the rest of the game does when a zone is tapped or built. The last two also come while a campus is loaded.
class TavrinZonesEventsListenerProxy : public Service, public IZonesEventsListenerProxy
{
    void Inject(Container& container) override;
    void OnZoneClicked(ZoneController& zone) override;
    void OnZoneBuildStarted(ZoneController& zone) override;
    void OnZoneBuildFinished(ZoneController& zone) override;

    BuildMenuController* _buildMenu = nullptr;
    CampusPopulation* _population = nullptr;
    CitySystem* _cities = nullptr;
    TavrinUISystem* _ui = nullptr;
    ZoneSelectService* _selection = nullptr;
};
} // namespace Quendel
