/*
 * Shows one zone with its child zones as tiles, and keeps the tiles, the info panel, the
 * requirements balloon and the teacher page in step. Show fills the view before opening it; after
 * that a tile click gives another zone to the panel and the balloon, while _zone stays the one the
 * menu was opened for. Purchases go through the controller to ZonePurchases, and reports, builds,
 * spent gems and tab changes lead to a Refresh of the view. Where the player lands on leaving
 * depends on whether the build menu is open.
 */
#include "screens/zone/GenericZoneMenu.h"

#include "campus/accounting/Accounting.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/ZoneSelectService.h"
#include "screens/build/BuildMenu.h"
#include "screens/build/ZoneMenus.h"
#include "screens/build/ZoneOffer.h"
#include "screens/zone/TeacherZoneSubmenu.h"
#include "screens/zone/ZoneMenuWidgets.h"
#include "ui/buttons/TabulationButton.h"
#include "world/camera/CameraService.h"

namespace Quendel
{
const Registered<GenericZoneMenu> genericZoneMenu;

void GenericZoneMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("navigationWidget", _navigationWidget)("zoneUpgradesDisplayerWidget", _zoneUpgradesDisplayerWidget);
    fields("genericZoneInfoWidget", _genericZoneInfoWidget)("requirementsBalloonWidget", _requirementsBalloonWidget);
    fields("teacherZoneSubmenu", _teacherZoneSubmenu);
}

void GenericZoneMenu::SubscribeToEventsInternal()
{
    GenericZoneMenuController* controller = &Controller();
    const ZoneMenuNavigationWidget& navigation = *_navigationWidget;
    Listen(navigation.backButton->onClick, controller, &GenericZoneMenuController::OnBackButtonClicked);
    Listen(navigation.closeButton->onClick, controller, &GenericZoneMenuController::OnCloseButtonClicked);
    for (const auto& [tab, word] :
        {std::pair{navigation.classRoomButton, "CLASSROOM"}, {navigation.teachersButton, "TEACHER"}})
    {
        Listen(tab->onSelected, [this](TabulationButton*) { Refresh(); });
        Listen(tab->onPostShowMenu, [controller, word] { controller->onZoneMenuTabSwitch(word); });
    }

    ZoneOfferWidget& offer = *_genericZoneInfoWidget->offer;
    Listen(offer.onBuildClicked, controller, &GenericZoneMenuController::OnBuildButtonClicked);
    Listen(offer.onCompleteClicked, controller, &GenericZoneMenuController::OnCompleteButtonClicked);
    Listen(Tiles().onZoneUpgradeElementSelected, this, &GenericZoneMenu::OnZoneUpgradeElementSelected);
}

ZoneUpgradesDisplayerWidget& GenericZoneMenu::Tiles() const
{
    return *_zoneUpgradesDisplayerWidget;
}

void GenericZoneMenu::SetData(TavrinZoneController& zone)
{
    _zone = &zone;
    _navigationWidget->SetZone(zone);
    Tiles().SetData(zone);
    ShowElement(zone);
    // The cast gives null for a zone that is no classroom, and the submenu then stays idle.
    _teacherZoneSubmenu->SetData(dynamic_cast<ClassRoomController*>(&zone));
}

void GenericZoneMenu::Refresh()
{
    // PreHide clears _zone and the info panel's zone, so a report that arrives while the menu
    // leaves must stop here.
    if (!_zone)
        return;
    _navigationWidget->Refresh();
    Tiles().Refresh();
    _genericZoneInfoWidget->Refresh();
    _requirementsBalloonWidget->Refresh();
    _teacherZoneSubmenu->Refresh();
}

void GenericZoneMenu::SelectZoneElement(std::string_view zoneId)
{
    Tiles().SelectElement(zoneId);
    // SelectElement reaches ShowElement only through the tile event, which this menu doesn't hear
    // until it has subscribed, so the zone is shown directly as well. An unknown id changes
    // nothing.
    if (const ZoneUpgradeElement* element = Tiles().FindZoneUpgradeElement(zoneId))
        ShowElement(element->Zone());
}

void GenericZoneMenu::OnZoneUpgradeElementSelected(ZoneUpgradeElement& element)
{
    ShowElement(element.Zone());
    Controller().onSubZoneSelectedInMenu(element.Zone());
}

void GenericZoneMenu::ShowElement(TavrinZoneController& zone)
{
    _genericZoneInfoWidget->SetData(zone);
    _genericZoneInfoWidget->Refresh();
    _requirementsBalloonWidget->SetData(zone);
    _requirementsBalloonWidget->Refresh();
}

void GenericZoneMenu::TickInternal(float)
{
    _genericZoneInfoWidget->Tick();
}

void GenericZoneMenu::OnGameMinuteElapsed(int)
{
    _genericZoneInfoWidget->RefreshDescription();
}

/// It has no close button of the usual kind, so this is the back key.
void GenericZoneMenu::OnCloseButtonClicked()
{
    if (HasFocus())
        Controller().OnBackButtonClicked();
}

void GenericZoneMenu::OnGemsSpendSuccess()
{
    Controller().OnGemsSpendSuccess();
}

void GenericZoneMenu::PreHide()
{
    // The info panel may hold a child of this zone, so it has to let go of its own zone
    // separately.
    _zone = nullptr;
    _genericZoneInfoWidget->ResetWidget();
}

void GenericZoneMenuController::Inject(Container& container)
{
    container.Fill(_accounting, _buildMenu, _camera, _focus, _purchases, _selection);
}

void GenericZoneMenuController::SubscribeToEventsInternal()
{
    Listen(_accounting->onReportGenerated, [this](const AccountingReport&) { View().Refresh(); });
}

void GenericZoneMenuController::Show(TavrinZoneController& zone)
{
    // A second call is ignored while the menu is open, even for another zone.
    if (uiSystem->IsOnStack(View()) || View().IsVisible())
        return;
    _zone = &zone;
    // The view gets its data before it opens, so the balloon can finish its fade at once instead
    // of showing old text.
    View().SetData(zone);
    if (zone.HasParent())
        _camera->Lock();
    _focus->FocusOn(zone, View());
    ShowMenu();
}

void GenericZoneMenuController::PostShow()
{
    if (_buildMenu->IsOpen())
        _buildMenu->View().SetCovered(true);
}

void GenericZoneMenuController::OnBuildButtonClicked(TavrinZoneController& zone)
{
    _purchases->OnBuildButtonClick(zone);
    View().Refresh();
}

void GenericZoneMenuController::OnCompleteButtonClicked(TavrinZoneController& zone)
{
    // Unlike a build, this doesn't refresh the view; OnGemsSpendSuccess does so after it has told
    // _purchases.
    _purchases->OnCompleteButtonClick(zone);
}

void GenericZoneMenuController::OnGemsSpendSuccess()
{
    _purchases->OnGemsSpendSuccess();
    View().Refresh();
}

void GenericZoneMenuController::OnBackButtonClicked()
{
    HideMenu();
    // Without an open build menu there is nothing to come back to, and PreHide releases the focus
    // instead.
    if (!_buildMenu->IsOpen())
        return;
    _selection->SetRoomSelected(nullptr);
    _buildMenu->ComeBack();
    // PreHide clears only the view's zone, so the controller's _zone still leads to the parent.
    if (_zone->HasParent())
        _zone->Parent()->ZoneWidgets().RefreshChildrenWidgets();
}

void GenericZoneMenuController::OnCloseButtonClicked()
{
    HideMenu();
    if (_buildMenu->IsOpen())
        _buildMenu->HideMenu().Complete();
}

void GenericZoneMenuController::PreHide()
{
    // Show locks the camera only for a zone with a parent, but the unlock is the same for all.
    _camera->Unlock();
    if (!_buildMenu->IsOpen())
        _focus->Release();
}
} // namespace Quendel
