#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class AccountingService;
class BuildMenuController;
class ClassRoomController;
class DraftSubMenu;
class GenericZoneMenuController;
class TabulationButton;
class TabulationButtonsGroup;
class TavrinDraftService;
class TeacherController;
class TeacherInfoPopupController;
class TeachersMenuController;
class TeachersSubMenu;
class WorkersSystem;

/// The candidates and the hired teachers, a tab each. Opened for a classroom it shows only the hired, to pick one.
class TeachersMenu : public MenuView<TeachersMenuController>
{
public:
    Ref<DraftSubMenu> draftZoneSubmenu;
    Ref<TeachersSubMenu> teacherSubmenu;

    /// The classroom may be none. Refresh follows it.
    void SetData(ClassRoomController* classroom);
    void Refresh(bool fromTabButtons);

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;
    void OnGameMinuteElapsed(int) override;
    void OnCloseButtonClicked() override;

    Ref<Text> _titleLabel;
    Ref<TavrinButton> _backButton;
    Ref<TavrinButton> _closeAllButton;
    Ref<TabulationButtonsGroup> _tabulationButtonsGroup;
    Ref<TabulationButton> _draftButton;
    Ref<TabulationButton> _teachersButton;
};

class TeachersMenuController : public MenuController<TeachersMenu>
{
public:
    /// From the HUD without a classroom, or over the menu of one.
    void Show(ClassRoomController* classroom);
    void ShowMenu() { Show(nullptr); }

    void OnTeacherClick(TeacherController& teacher);
    /// To the classroom, if it was opened for one.
    void OnBackButtonClicked();
    /// To the campus.
    void OnCloseButtonClicked();

private:
    void Inject(Container& container) override;
    void SubscribeToEventsInternal() override;
    void PreHide() override;

    AccountingService* _accounting = nullptr;
    BuildMenuController* _buildMenu = nullptr;
    GenericZoneMenuController* _zoneMenu = nullptr;
    TavrinDraftService* _draftService = nullptr;
    TeacherInfoPopupController* _infoPopup = nullptr;
    WorkersSystem* _workersSystem = nullptr;

    Ref<ClassRoomController> _classroom;
};
} // namespace Quendel
