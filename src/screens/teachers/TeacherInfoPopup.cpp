/*
 * Shows one hired teacher and offers the action that fits. ShowMenu keeps the teacher and the
 * classroom, if there is one, and fills the view before it opens; clicks come back to the
 * controller, which tests the kept Refs again, since either may be gone by then.
 * TeachersMenuController listens to this popup's hiding to refresh its lists, and to `onAssigned`
 * to step back.
 */
#include "screens/teachers/TeacherInfoPopup.h"

#include "campus/workers/TeacherController.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/canvas/Text.h"
#include "screens/stat-lines/PeopleStatProviders.h"
#include "screens/stat-lines/StatWidgets.h"
#include "screens/teachers/FireTeacherPopup.h"
#include "screens/teachers/TeacherWidgets.h"
#include "screens/teachers/TeachersSubMenu.h"
#include "ui/UITools.h"
#include "ui/popups/BinaryChoicePopup.h"

namespace Quendel
{
const Registered<TeacherInfoPopup> teacherInfoPopup;

void TeacherInfoPopup::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("teacherInfoWidget", _teacherInfoWidget)("assignedClassroomLabel", _assignedClassroomLabel);
    fields("salaryStatElement", _salaryStatElement)("tokensAmountLabel", _tokensAmountLabel);
    fields("assignTeacherButton", _assignButton)("relocateButton", _relocateButton)("unassignButton", _unassingButton);
    fields("unassignButtonLabel", _unassignButtonLabel);
    fields("fireButton", _fireButton)("fireNoTokensButton", _fireNoTokensButton);
}

void TeacherInfoPopup::SubscribeToEventsInternal()
{
    TeacherInfoPopupController* controller = &Controller();
    for (TavrinButton* button : {_assignButton, _relocateButton})
        Listen(button->onClick, controller, &TeacherInfoPopupController::OnAssignButtonClicked);
    Listen(_unassingButton->onClick, controller, &TeacherInfoPopupController::OnUnAssignButtonClicked);
    for (TavrinButton* button : {_fireButton, _fireNoTokensButton})
        Listen(button->onClick, controller, &TeacherInfoPopupController::OnFireButtonClicked);
}

void TeacherInfoPopup::SetData(TeacherController& teacher, bool isForClassroom, int tokens)
{
    _teacherInfoWidget->SetData(teacher);
    _salaryStatElement->SetData(
        StatsProviderGenerator::CreateTeacherStatProvider(&teacher, eStatType::Salary, object.Services(), true));
    _salaryStatElement->Refresh();
    _tokensAmountLabel->SetText("x" + std::to_string(tokens));
    RefreshLabels(teacher);
    RefreshButtons(teacher, isForClassroom);
}

void TeacherInfoPopup::RefreshLabels(const TeacherController& teacher)
{
    const PeopleTeachingSubController& teaching = teacher.Teaching();
    // A coming move wins over the present room, so the label names where the teacher will be. If
    // the pointer chosen is null, it says that they are not assigned.
    const ClassRoomController* room =
        teaching.HasNextClassroom() ? teaching.NextClassroom() : teaching.ClassroomAssigned();
    _assignedClassroomLabel->SetText(room ? BuildingNameOf(*room) : UI::Translate(*this, "UI_NOT_ASSIGNED"));
    _assignedClassroomLabel->SetColor(
        theme.GetAssociatedColor(room ? "teacher_menu_assigned" : "teacher_menu_unassigned"));
}

void TeacherInfoPopup::RefreshButtons(const TeacherController& teacher, bool isForClassroom)
{
    // Exactly one of the five buttons shows. For a classroom it is assign, or relocate if the
    // teacher is associated; otherwise it is unassign or, for a teacher who is free, one of the
    // two fire buttons, chosen by the exchange id. An associated teacher opened without a
    // classroom, for example, makes canFire false and leaves only unassign.
    const bool isAssociated = teacher.Teaching().IsAssociated();
    const bool canFire = !isAssociated && !isForClassroom;
    _assignButton->object.SetActive(!isAssociated && isForClassroom);
    _relocateButton->object.SetActive(isAssociated && isForClassroom);
    _unassingButton->object.SetActive(isAssociated && !isForClassroom);
    // With no next classroom there is nothing left to take away, so the button can't be pressed
    // and its label changes to tell why.
    const bool isLeaving = !teacher.Teaching().HasNextClassroom();
    _unassingButton->SetInteractable(!isLeaving);
    _unassignButtonLabel->SetLabel(isLeaving ? "UI_ACTIVE_CLASSROOM" : "UI_TEACHER_UNASSIGN_BUTTON");
    _fireButton->object.SetActive(canFire && teacher.Model().HasExangeId());
    _fireNoTokensButton->object.SetActive(canFire && !teacher.Model().HasExangeId());
}

void TeacherInfoPopupController::Inject(Container& container)
{
    container.Fill(_question, _firePopup);
}

void TeacherInfoPopupController::ShowMenu(TeacherController& teacher, ClassRoomController* classRoom)
{
    _teacher = &teacher;
    _classRoom = classRoom;
    View().SetData(teacher, classRoom != nullptr, _firePopup->TokensFor(teacher));
    MenuControllerBase::ShowMenu();
}

void TeacherInfoPopupController::OnAssignButtonClicked()
{
    // Only a teacher who would be moved from another room needs the question. A null teacher goes
    // to Assign as well, which tests for it.
    if (!_teacher || !_teacher->Teaching().IsAssociated())
        return Assign();
    _question->Show({
        .title = UI::Translate(View(), "UI_UNASSIGN_TEACHER_TITLE"),
        .message = UI::Translate(View(), "UI_REPLACE_TEACHER_MESSAGE"),
        .buttonText = UI::Translate(View(), "UI_ASSIGN"),
        .onConfirm = [this] { Assign(); },
    });
}

void TeacherInfoPopupController::Assign()
{
    if (_teacher && _classRoom)
        _teacher->Teaching().AssignClassroom(_classRoom->Model().row.id);
    // `onAssigned` waits until the popup has hidden, because TeachersMenuController answers it by
    // hiding the menu beneath.
    HideMenu().OnComplete([this] { onAssigned(); });
}

void TeacherInfoPopupController::OnUnAssignButtonClicked()
{
    // Comes before HideMenu, because the teachers' list refreshes on this popup's `onPreHide` and
    // would otherwise show the old room.
    if (_teacher)
        _teacher->Teaching().UnassignClassroom();
    HideMenu();
}

void TeacherInfoPopupController::OnFireButtonClicked()
{
    // The callback runs only once the firing has gone through, so this card stays open if the
    // person declines.
    if (_teacher)
        _firePopup->AskToFire(*_teacher, [this] { HideMenu(); });
    else
        HideMenu();
}
} // namespace Quendel
