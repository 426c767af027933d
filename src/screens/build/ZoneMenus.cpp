/*
 * Holds what the building and room menus have in common: buying, framing by the camera and
 * outlining. A purchase that lacks a builder remembers its zone and offers gems, and the success
 * of that payment repeats the purchase. The focus stores the player's zoom when it is first taken,
 * frames again while it is held and gives the zoom back on release. Each FocusOn may name another
 * zone or menu, but one Release ends them all.
 */
#include "screens/build/ZoneMenus.h"

#include "campus/builders/Construction.h"
#include "campus/tutorial/TavrinTutorialsHelper.h"
#include "campus/zones/TavrinZoneController.h"
#include "core-runtime/audio/Audio.h"
#include "core-runtime/audio/Sounds.h"
#include "engine/canvas/Canvases.h"
#include "engine/look/Camera.h"
#include "engine/objects/Container.h"
#include "engine/time/Frames.h"
#include "game-data/save/SaveService.h"
#include "screens/build/UIRequirementsService.h"
#include "screens/popups/GemsPurchasePopup.h"
#include "world/camera/CameraService.h"

namespace Quendel
{
namespace
{
/// Of the viewport, from its lower left to its upper right: above the menu's sheet once that has slid in, and below
/// the header or, in a wide window, between its halves.
std::pair<vec2, vec2> FreePart(Menu& menu)
{
    constexpr float margin = 16, headerHeight = 184, headerHalf = 540, roomBetweenHalves = 1500; // canvas units
    RectTransform& sheet = menu.object.FindNamed("Sheet", Which::All)->Get<RectTransform>();
    const CanvasFit fit = menu.object.Services().Get<Canvases>().Fit();
    const vec2 size = fit.size;
    // Removing the parent's offset gives the edge where the sheet will rest, even while it is
    // still sliding. A corner at -100 with scale 2 and a parent at -600 gives -50 + 600 = 550.
    const float sheetTop = sheet.WorldCorners()[1].y / fit.scale - sheet.Parent()->AnchoredPosition().y;
    // A width of 2600 leaves 2600 - 1080 = 1520 between the halves, enough to use the full height
    // there; 2000 leaves 920, so the header's height is taken off instead.
    const vec2 header = size.x - 2 * headerHalf >= roomBetweenHalves ? vec2(headerHalf, 0) : vec2(0, headerHeight);
    // Dividing by the size gives fractions of the viewport. For 1000 by 2000 with the sheet's top
    // at 800, the corners are (0.016, 0.408) and (0.984, 0.9).
    return {(vec2(header.x, sheetTop) + margin) / size, (size - header - margin) / size};
}
} // namespace

void ZonePurchases::Inject(Container& container)
{
    container.Fill(_construction, _gemsPopup, _save, _sounds);
}

void ZonePurchases::OnBuildButtonClick(TavrinZoneController& zone)
{
    if (_construction->BuyLevel(zone))
    {
        DeselectZoneChangeMaterial(zone);
        _sounds->PlaySound(Sounds::Build);
    }
    else if (TavrinZoneController* other = _construction->WaitsFor(zone))
    {
        // Kept for OnGemsSpendSuccess, which has no argument to tell it which zone to build.
        _waitingZone = &zone;
        _gemsPopup->ShowMenu(OfferToFreeBuilders(*other));
    }
}

void ZonePurchases::OnCompleteButtonClick(TavrinZoneController& zone)
{
    // Forgets a zone from an earlier offer; otherwise these gems would also start its
    // construction.
    _waitingZone = nullptr;
    _gemsPopup->ShowMenu(OfferToFinish(zone));
}

void ZonePurchases::OnGemsSpendSuccess()
{
    if (!_waitingZone)
        return;
    OnBuildButtonClick(*_waitingZone);
    _save->Save(); // it is what the gems were for
}

// Still true after the payment, because OnGemsSpendSuccess leaves the zone set;
// BuildMenuController relies on that when it decides whether to close.
bool ZonePurchases::WasForBuilder() const
{
    return _waitingZone != nullptr;
}

void ZoneFocus::Inject(Container& container)
{
    container.Fill(_camera, _tutorials);
    _ui = &container.Get<UISystem>();
    container.Get<Frames>().On(Frames::Layout, this, [this](float) { KeepFramed(); });
}

void ZoneFocus::FocusOn(const TavrinZoneController& zone, Menu& menu)
{
    // Only the first call since the last Release stores the zoom and hides the main menu; going
    // from a building to its room just moves the camera.
    if (!std::exchange(_isFocused, true))
    {
        // While the zoom of the last Release still runs, the camera is at a value in between. The
        // older original is kept, so quick reopening doesn't make the zoom drift.
        if (!_zoomingBack)
            _originalZoomFactor = _camera->ZoomFactor();
        _ui->HideMainMenu();
    }
    _view = zone.View();
    _menu = &menu;
    Frame();
}

void ZoneFocus::Frame()
{
    constexpr float usualZoom = 0.85f, seconds = 0.2f;
    _framedAspect = _camera->GetCamera().Aspect();
    _framedWithRoof = _view->IsRoofBeingShown();
    const auto [low, high] = FreePart(*_menu);
    const ZoneZoomPoint* point = _view->ZoomPoint();
    _camera->Frame(_view->Outskirts(), low, high, point ? point->Zoom() : usualZoom, seconds);
}

/// A construction puts the roof back on, and the window may take another shape.
void ZoneFocus::KeepFramed()
{
    // Frame stores both values anew, so one change causes one new framing and not one in every
    // frame.
    if (_isFocused && _view && _menu &&
        (_framedWithRoof != _view->IsRoofBeingShown() || _framedAspect != _camera->GetCamera().Aspect()))
        Frame();
}

void ZoneFocus::Release()
{
    // Without a focus there is nothing to give back, and a repeated call must not pull the camera
    // away from the player.
    if (!std::exchange(_isFocused, false))
        return;
    _zoomingBack = _camera->ZoomTo(_originalZoomFactor, 0.5f);
    if (!_tutorials->IsLockedByTutorial(eTutorialLock::MAIN_MENU))
        _ui->ShowMainMenu();
}

void SelectZoneChangeMaterial(TavrinZoneController& zone)
{
    // A room gets neither outline nor ghost until its building stands.
    if (!zone.IsParentBuilt())
        return;
    if (zone.IsBuilt() || zone.IsBuilding())
        zone.View()->ShowSelectionHighlight();
    else
        zone.View()->ShowPlaceholder();
}

void DeselectZoneChangeMaterial(TavrinZoneController& zone)
{
    if (zone.View())
        zone.View()->HideSelectionHighlight(); // also ends the ghost
}

void InstallZoneMenus(Container& container)
{
    container.Bind<UIRequirementsService>();
    container.Bind<ZoneFocus>();
    container.Bind<ZonePurchases>();
}
} // namespace Quendel
