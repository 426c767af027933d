#include "campus-game/zones/ZonesEventsListener.h"

#include "campus-game/zones/ZoneSelectService.h"
#include "campus/city/TavrinCityModel.h"
#include "campus/people/CampusPopulation.h"
#include "campus/tutorial/TutorialCollider.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/time/Frames.h"
#include "screens/build/BuildMenu.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/city/CitySystem.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
void SelectServiceEventsListener::Inject(Container& container)
{
    container.Fill(_frames, _zoneEventsListener, _zonesSystem);
}

void SelectServiceEventsListener::OnSceneObjectSelected(GameObject& sceneObject)
{
    if (_frames->Seconds() < _lastTouch + 0.1)
        return;
    _lastTouch = _frames->Seconds();
    SelectSceneObject(sceneObject);
}

void SelectServiceEventsListener::SelectSceneObject(GameObject& sceneObject)
{
    const ZoneView* view = sceneObject.Find<ZoneView>();
    if (const auto* standIn = sceneObject.Find<ZoneTutorialCollider>(); standIn && !view)
        view = standIn->associatedZoneView;
    if (auto* zone = view ? _zonesSystem->Find<TavrinZoneController>(view->Id()) : nullptr)
        _zoneEventsListener->OnZoneClicked(*zone);
}

void TavrinZonesEventsListenerProxy::Inject(Container& container)
{
    container.Fill(_buildMenu, _population, _cities, _ui, _selection);
}

void TavrinZonesEventsListenerProxy::OnZoneClicked(ZoneController& zone)
{
    if (_selection->IsEdificeSelected() || _ui->TopMostMenu())
        return;
    auto* edifice = static_cast<TavrinZoneController*>(&zone);
    while (edifice->HasParent())
        edifice = edifice->Parent();
    _selection->Select(*edifice);
    _buildMenu->ShowMenu(*edifice);
}

void TavrinZonesEventsListenerProxy::OnZoneBuildStarted(ZoneController& zone)
{
    _population->SendOutOf(static_cast<TavrinZoneController&>(zone));
}

void TavrinZonesEventsListenerProxy::OnZoneBuildFinished(ZoneController& zone)
{
    static_cast<TavrinCityModel&>(_cities->CurrentLoadedCity()->Model()).UpdateStudentCap();
    static_cast<TavrinZoneController&>(zone).View()->PlayBuildingFinishedEffect();
}
} // namespace Quendel
