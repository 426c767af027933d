/*
 * Joins the draft candidates and the hired teachers in one menu, and leads from there to the info
 * popup. Show takes a classroom or null, and that choice decides the title, back button or tabs,
 * the list on show, what the popup offers, and whether the main menu is hidden and later restored.
 * The controller also turns outside events, such as new candidates, reports, hirings and firings,
 * into refreshes of the view.
 */
#include "screens/teachers/TeachersMenu.h"

#include "campus/accounting/Accounting.h"
#include "campus/draft/DraftService.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/canvas/Text.h"
#include "screens/build/BuildMenu.h"
#include "screens/draft/DraftSubMenu.h"
#include "screens/teachers/TeacherInfoPopup.h"
#include "screens/teachers/TeachersSubMenu.h"
#include "screens/zone/GenericZoneMenu.h"
#include "ui/buttons/TabulationButton.h"

namespace Quendel
{
const Registered<TeachersMenu> teachersMenu;

void TeachersMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("draftZoneSubmenu", draftZoneSubmenu)("teacherSubmenu", teacherSubmenu)("teachersTitle", _titleLabel);
    fields("teachersBackButton", _backButton)("teachersCloseButton", _closeAllButton);
    fields("tabulationButtonsGroup", _tabulationButtonsGroup)("draftTab", _draftButton)("teachersTab", _teachersButton);
}

void TeachersMenu::InitializeInternal()
{
    draftZoneSubmenu->Initialize();
}

void TeachersMenu::DisposeInternal()
{
    draftZoneSubmenu->Dispose();
}

void TeachersMenu::SubscribeToEventsInternal()
{
    Listen(_backButton->onClick, &Controller(), &TeachersMenuController::OnBackButtonClicked);
    Listen(_closeAllButton->onClick, &Controller(), &TeachersMenuController::OnCloseButtonClicked);
    Listen(teacherSubmenu->onTeacherClick, &Controller(), &TeachersMenuController::OnTeacherClick);
    for (TabulationButton* tab : {_draftButton, _teachersButton})
        Listen(tab->onSelected, [this](TabulationButton*) { Refresh(true); });
}

void TeachersMenu::SetData(ClassRoomController* classroom)
{
    // The classroom's name is finished text and the other title is a key, hence the two setters.
    if (classroom)
        _titleLabel->SetText(classroom->Name());
    else
        _titleLabel->SetLabel("UI_TEACHERS_TITLE");
    _backButton->object.SetActive(classroom != nullptr);
    _tabulationButtonsGroup->object.SetActive(classroom == nullptr);
    // Tab 1 holds the hired teachers and tab 0 the candidates. For a classroom the tabs are
    // hidden, so this selection is what puts the hired on show.
    _tabulationButtonsGroup->SelectInstantly(classroom ? 1 : 0);
    teacherSubmenu->SetData(classroom);
}

void TeachersMenu::Refresh(bool fromTabButtons)
{
    draftZoneSubmenu->Refresh();
    teacherSubmenu->Refresh(fromTabButtons);
}

void TeachersMenu::OnGameMinuteElapsed(int)
{
    // Only the countdowns move with the game minute; the lists are not refreshed here.
    draftZoneSubmenu->RefreshCountdowns();
}

/// It has no close button of the usual kind, so this is the back key, or a tap beside it.
void TeachersMenu::OnCloseButtonClicked()
{
    // This goes back one step, whereas `_closeAllButton` calls the controller's
    // OnCloseButtonClicked, which closes the menus below too. Without focus nothing happens.
    if (HasFocus())
        Controller().OnBackButtonClicked();
}

void TeachersMenuController::Inject(Container& container)
{
    container.Fill(_accounting, _buildMenu, _zoneMenu, _draftService, _infoPopup, _workersSystem);
}

void TeachersMenuController::SubscribeToEventsInternal()
{
    Listen(_draftService->onRefreshCandidates,
        [this](eTavrinPeopleType) { View().draftZoneSubmenu->ShowNewCandidates(); });
    Listen(
        _accounting->onReportGenerated, [this](const AccountingReport&) { View().draftZoneSubmenu->RefreshChances(); });
    // The popup may have changed a teacher's room, so both lists refresh as it hides. After an
    // assignment the choice is made, and the next listener acts like the back button.
    Listen(_infoPopup->View().onPreHide, [this] { View().Refresh(false); });
    Listen(_infoPopup->onAssigned, this, &TeachersMenuController::OnBackButtonClicked);

    // In the shop, which opens over it, teachers are won and sent away.
    for (Event<WorkerController&>* change : {&_workersSystem->onWorkerHired, &_workersSystem->onWorkerFired})
        Listen(*change, [this](WorkerController&) { View().teacherSubmenu->Refresh(false); });
}

void TeachersMenuController::Show(ClassRoomController* classroom)
{
    // A call while the menu is on the stack or still visible is dropped, so `_classroom` can't
    // change under the menu on show.
    if (uiSystem->IsOnStack(View()) || View().IsVisible())
        return;
    _classroom = classroom;
    View().SetData(classroom);
    View().Refresh(false);
    // PreHide reverses this under the same condition, so the two tests must change together.
    if (!classroom)
        uiSystem->HideMainMenu();
    MenuControllerBase::ShowMenu();
}

void TeachersMenuController::PreHide()
{
    if (!_classroom) // else the classroom's menu lies below, and brings it back
        uiSystem->ShowMainMenu();
}

void TeachersMenuController::OnTeacherClick(TeacherController& teacher)
{
    _infoPopup->ShowMenu(teacher, _classroom);
}

void TeachersMenuController::OnBackButtonClicked()
{
    HideMenu();
    // Brings the classroom's menu up to date with an assignment just made.
    _zoneMenu->View().Refresh();
}

void TeachersMenuController::OnCloseButtonClicked()
{
    HideMenu();
    // Which menus lie below depends on where this one was opened from, so each is checked first.
    // Complete ends their hiding at once instead of letting it play out.
    if (uiSystem->IsOnStack(_zoneMenu->View()))
        _zoneMenu->HideMenu().Complete();
    if (_buildMenu->IsOpen())
        _buildMenu->HideMenu().Complete();
}
} // namespace Quendel
