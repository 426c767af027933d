#include "campus-game/Wiring.h"
#include "campus/tutorial/TutorialCollider.h"
#include "campus/zones/TavrinZoneController.h"
#include "campus/zones/ZoneSelectService.h"
#include "engine/time/Frames.h"
#include "screens/build/BuildMenu.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/selection/SelectService.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
/// From a tap on an object to the menu of its zone.
class SelectServiceEventsListener : public Wiring<Component>
{
    void Awake() override
    {
        Get<SelectService>().onSceneObjectSelected.Call(this, &SelectServiceEventsListener::OnSceneObjectSelected);
    }

    void Start() override { Get<TavrinUISystem>().onMenuClosed.Call(this, &SelectServiceEventsListener::OnMenuClosed); }

    /// However the player leaves a menu, what it was about is no longer selected.
    void OnMenuClosed(Menu*)
    {
        if (!Get<TavrinUISystem>().TopMostMenu())
            Get<ZoneSelectService>().Deselect();
    }

    void OnSceneObjectSelected(GameObject& sceneObject)
    {
        const double now = Get<Frames>().Seconds();
        if (now < _lastTouch + 0.1)
            return;
        _lastTouch = now;
        SelectSceneObject(sceneObject);
    }

    void SelectSceneObject(GameObject& sceneObject)
    {
        const ZoneView* view = sceneObject.Find<ZoneView>();
        if (const auto* standIn = sceneObject.Find<ZoneTutorialCollider>(); standIn && !view)
            view = standIn->associatedZoneView;
        if (auto* zone = view ? Get<ZonesSystem>().Find<TavrinZoneController>(view->Id()) : nullptr)
            OnZoneClicked(*zone);
    }

    void OnZoneClicked(TavrinZoneController& zone)
    {
        if (Get<ZoneSelectService>().IsEdificeSelected() || Get<TavrinUISystem>().TopMostMenu())
            return;
        TavrinZoneController* edifice = &zone;
        while (edifice->HasParent())
            edifice = edifice->Parent();
        Get<ZoneSelectService>().Select(*edifice);
        Get<BuildMenuController>().ShowMenu(*edifice);
    }

    double _lastTouch = 0;
};

const Registered<SelectServiceEventsListener> selectServiceEventsListener;
} // namespace
} // namespace Quendel
