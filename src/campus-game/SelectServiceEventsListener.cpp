/*
 * Leads from a tapped object to a menu. A tap is traced to a visitor or to a zone; the first tap
 * on a zone selects its outermost edifice and opens a menu for it, and a further tap, with the
 * build menu on top, opens a room inside. The selection is kept in ZoneSelectService and decides
 * what the next tap means, so it has to end when the last menu closes.
 */
#include "campus-game/Wiring.h"
#include "campus/tutorial/TutorialCollider.h"
#include "campus/vip/Vip.h"
#include "campus/zones/TavrinZoneController.h"
#include "campus/zones/ZoneSelectService.h"
#include "engine/data/Log.h"
#include "engine/time/Frames.h"
#include "screens/build/BuildMenu.h"
#include "screens/vip/VipMenu.h"
#include "screens/zone/GenericZoneMenu.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/selection/ISelectServiceEventsListener.h"
#include "world/selection/SelectService.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
/// From a tap on an object to the menu of its zone.
class SelectServiceEventsListener : public Wiring<Component>, public ISelectServiceEventsListener
{
    // Bound by its interface, so that others can select an object directly, without the time limit
    // that real taps go through.
    void Install(Container& container) override { container.BindInstance<ISelectServiceEventsListener>(*this); }

    void Awake() override
    {
        Get<SelectService>().onSceneObjectSelected.Call(this, &SelectServiceEventsListener::OnSceneObjectSelected);
    }

    void Start() override
    {
        Get<TavrinUISystem>().onMenuClosed.Call(this, &SelectServiceEventsListener::DeselectWithoutMenu);
    }

    /// However the player leaves a menu, what it was about is no longer selected.
    void DeselectWithoutMenu(Menu*)
    {
        // With two menus open, closing the upper one leaves the selection as it is.
        if (!Get<TavrinUISystem>().TopMostMenu())
            Get<ZoneSelectService>().Deselect();
    }

    void OnSceneObjectSelected(GameObject& sceneObject)
    {
        const double now = Get<Frames>().Seconds();
        // After a tap at 10.00 seconds, one at 10.05 is dropped and one at 10.12 counts. A dropped
        // tap doesn't extend the wait, as the time is noted only below.
        if (now < _lastTouch + 0.1)
            return;
        _lastTouch = now;
        SelectSceneObject(sceneObject);
    }

    void SelectSceneObject(GameObject& sceneObject) override
    {
        // Checked first, so a visitor standing in a zone wins over that zone.
        if (sceneObject.Find<VipView>())
            return OnVisitorClicked();
        const ZoneView* view = sceneObject.FindAbove<ZoneView>();
        if (const auto* standIn = sceneObject.Find<ZoneTutorialCollider>(); standIn && !view)
            view = standIn->associatedZoneView;
        if (auto* zone = view ? Get<ZonesSystem>().Find<TavrinZoneController>(view->Id()) : nullptr)
            OnZoneClicked(*zone);
    }

    void OnVisitorClicked()
    {
        // Relies on a current visitor existing for as long as a view of one can be tapped.
        if (!Get<TavrinUISystem>().TopMostMenu())
            Get<VipMenuController>().ShowMenu(*Get<VipService>().CurrentVip());
    }

    void OnZoneClicked(TavrinZoneController& zone)
    {
        const Menu* top = Get<TavrinUISystem>().TopMostMenu();
        TavrinZoneController* selected = Get<ZoneSelectService>().GetEdificeSelected();
        if (Get<GenericZoneMenuController>().View().IsVisible())
            return;
        // A tap deep inside a building opens the building itself, as the search climbs to the zone
        // without a parent. In states that neither branch covers, such as another menu on top, the
        // tap does nothing.
        if (!top && !selected)
            OpenEdifice(*zone.Hierarchy().FindParent<TavrinZoneController>([](auto& it) { return !it.HasParent(); }));
        else if (selected && top == &Get<BuildMenuController>().View())
            OpenRoom(zone, *selected);
    }

    static bool OpensAsTiles(const TavrinZoneController& edifice)
    {
        // Edifices that are unbuilt, have no children, belong to a faculty or are of a listed
        // container type get the build menu instead.
        const auto& containers = TavrinZonesConstants::AllowedContainersWithoutChildernZoneTypes;
        return edifice.IsBuilt() && !edifice.Children().empty() && !ZoneStatsSubController::GetFaculty(edifice) &&
            std::ranges::count(containers, edifice.ZoneType()) == 0;
    }

    void OpenEdifice(TavrinZoneController& edifice)
    {
        Get<ZoneSelectService>().Select(edifice);
        if (OpensAsTiles(edifice))
            Get<GenericZoneMenuController>().Show(edifice);
        else
            Get<BuildMenuController>().ShowMenu(edifice);
        // If no menu came up, the selection is dropped again. Left behind, it would make
        // OnZoneClicked ignore every further tap, as that wants either no selection or the build
        // menu on top.
        DeselectWithoutMenu(nullptr);
    }

    /// The one that was tapped, or in which the tapped thing stands.
    void OpenRoom(TavrinZoneController& tapped, TavrinZoneController& edifice)
    {
        // Finds the direct child of the edifice: a tap on a desk in a room gives the room, and a
        // tap on some other building gives null.
        auto* room =
            tapped.Hierarchy().FindParent<TavrinZoneController>([&](auto& it) { return it.Parent() == &edifice; });
        if (!room || !edifice.IsBuilt() || edifice.IsBuilding())
            return;
        if (OpensAsTiles(edifice))
            return ReopenAt(*room, edifice);
        if (room->Children().empty())
            return LogWarning("Zone " + room->Id() + " has no children, so no need to show the menu.");
        Get<ZoneSelectService>().SetRoomSelected(room);
        Get<GenericZoneMenuController>().Show(*room);
    }

    /// The build menu is still open from the building's first construction.
    void ReopenAt(const TavrinZoneController& thing, TavrinZoneController& edifice)
    {
        // Completed at once, so that the build menu is gone before the next one opens. Its closing
        // can drop the selection, which OpenEdifice then makes anew.
        Get<BuildMenuController>().HideMenu().Complete();
        OpenEdifice(edifice);
        Get<GenericZoneMenuController>().View().SelectZoneElement(thing.Id());
    }

    double _lastTouch = 0;
};

const Registered<SelectServiceEventsListener> selectServiceEventsListener;
} // namespace
} // namespace Quendel
