#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class AccountingService;
class BuildMenuController;
class CameraService;
class GenericZoneInfoWidget;
class GenericZoneMenuController;
class RequirementsBalloonWidget;
class TavrinZoneController;
class TeacherZoneSubmenu;
class ZoneFocus;
class ZoneMenuNavigationWidget;
class ZonePurchases;
class ZoneSelectService;
class ZoneUpgradeElement;
class ZoneUpgradesDisplayerWidget;

/// A zone with the things in it, of which the player picks one to raise. A classroom also has the page of its teacher.
class GenericZoneMenu : public MenuView<GenericZoneMenuController>
{
public:
    void SetData(TavrinZoneController& zone);
    void Refresh();
    /// Also while the menu still rises.
    void SelectZoneElement(std::string_view zoneId);
    ZoneUpgradesDisplayerWidget& Tiles() const;

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void TickInternal(float deltaTime) override;
    void PreHide() override;
    void OnCloseButtonClicked() override;
    void OnGameMinuteElapsed(int unifiedTime) override;
    void OnGemsSpendSuccess() override;

    void OnZoneUpgradeElementSelected(ZoneUpgradeElement& element);
    void ShowElement(TavrinZoneController& zone);

    Ref<ZoneMenuNavigationWidget> _navigationWidget;
    Ref<ZoneUpgradesDisplayerWidget> _zoneUpgradesDisplayerWidget;
    Ref<GenericZoneInfoWidget> _genericZoneInfoWidget;
    Ref<RequirementsBalloonWidget> _requirementsBalloonWidget;
    Ref<TeacherZoneSubmenu> _teacherZoneSubmenu;

    Ref<TavrinZoneController> _zone; // none once it has begun to leave
};

class GenericZoneMenuController : public MenuController<GenericZoneMenu>
{
public:
    // For the lessons.
    /// A tile was selected while the menu is on top.
    Event<TavrinZoneController&> onSubZoneSelectedInMenu;
    /// "CLASSROOM" or "TEACHER", when that page has faded in.
    Event<std::string> onZoneMenuTabSwitch;

    /// A faculty's room opens over that faculty's build menu.
    void Show(TavrinZoneController& zone);

    void OnBuildButtonClicked(TavrinZoneController& zone);
    void OnCompleteButtonClicked(TavrinZoneController& zone);
    void OnGemsSpendSuccess();
    /// To the faculty, if it is a room of one.
    void OnBackButtonClicked();
    /// To the campus.
    void OnCloseButtonClicked();

private:
    void Inject(Container& container) override;
    void SubscribeToEventsInternal() override;
    void PostShow() override;
    void PreHide() override;

    AccountingService* _accounting = nullptr;
    BuildMenuController* _buildMenu = nullptr;
    CameraService* _camera = nullptr;
    ZoneFocus* _focus = nullptr;
    ZonePurchases* _purchases = nullptr;
    ZoneSelectService* _selection = nullptr;

    Ref<TavrinZoneController> _zone;
};
} // namespace Quendel
