/*
 * Shows who gives the next class in a classroom and lets the player assign, replace or remove that
 * teacher. The submenu has the buttons and passes its classroom to the info widget, whose Refresh
 * chooses between a teacher and a vacancy by NextTeacher, then looks at CurrentTeacher for the
 * wording and the mark. SetClassroom must come before IsStaffed or Refresh, since both use the
 * classroom unchecked. Assigning is left to the teachers menu, and removing waits for a
 * confirmation.
 */
#include "screens/zone/TeacherZoneSubmenu.h"

#include "campus/workers/TeacherController.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "screens/stat-lines/PeopleStatProviders.h"
#include "screens/stat-lines/StatWidgets.h"
#include "screens/stat-lines/SubjectWidgets.h"
#include "screens/teachers/TeachersMenu.h"
#include "ui/UITools.h"
#include "ui/popups/BinaryChoicePopup.h"

namespace Quendel
{
namespace
{
const Registered<TeacherZoneInfoWidget> teacherZoneInfoWidget;
const Registered<TeacherZoneSubmenu> teacherZoneSubmenu;
} // namespace

void TeacherZoneInfoWidget::Describe(Fields& fields)
{
    TeacherBasicInfoWidget::Describe(fields);
    fields("descriptionLabel", _descriptionLabel)("subjectLabel", _subjectLabel);
    fields("teacherMainStatTab", _teacherMainStatTab)("nextClassGroup", _nextClassGroup)("alertGroup", _alertGroup);
    fields("noTeacherIcon", _noTeacherIcon)("infoButton", _infoButton);
    fields("teacherStatsPanelWidget", _teacherStatsPanelWidget)("statsDisplayerWidget", _statsDisplayerWidget);
    UI::DescribeColor(*this, fields, "redColor", _redColor);
    UI::DescribeColor(*this, fields, "greenColor", _greenColor);
    UI::DescribeColor(*this, fields, "purpleColor", _purpleColor);
}

void TeacherZoneInfoWidget::Awake()
{
    _infoButton->onClickDown.Call(_teacherStatsPanelWidget.Get(), &TeacherStatsPanelWidget::Show);
    _infoButton->onClickUp.Call(_teacherStatsPanelWidget.Get(), &TeacherStatsPanelWidget::Hide);
}

void TeacherZoneInfoWidget::SetClassroom(ClassRoomController& classroom)
{
    _classroom = &classroom;
}

// Asks about the next class alone: a room whose teacher leaves after this one counts as not
// staffed.
bool TeacherZoneInfoWidget::IsStaffed() const
{
    return _classroom->NextTeacher() != nullptr;
}

void TeacherZoneInfoWidget::Refresh()
{
    const bool isStaffed = IsStaffed();
    for (GameObject* part : {&_teacherVisual->object, &_teacherMainStatTab->object, &_infoButton->object})
        part->SetActive(isStaffed);
    for (GameObject* part : {_subjectLabel.Get(), _alertGroup.Get(), _noTeacherIcon.Get()})
        part->SetActive(!isStaffed);
    // Off first, because just two cases turn it on again: a different teacher takes over, or the
    // current one leaves with nobody after.
    _nextClassGroup->object.SetActive(false);
    // The classroom's stats are filled in before the choice below, because ShowVacancy empties
    // them again.
    _statsDisplayerWidget->SetData(StatsProviderGenerator::GenerateClassroomStats(*_classroom));
    _statsDisplayerWidget->Refresh();

    if (isStaffed)
        ShowTeacher(*_classroom->NextTeacher());
    else
        ShowVacancy(_classroom->CurrentTeacher() != nullptr);
}

void TeacherZoneInfoWidget::ShowTeacher(TeacherController& teacher)
{
    SetData(teacher);
    _teacherMainStatTab->SetStat(teacher.Stats().GetHighestAcademitStat(), true);
    _teacherStatsPanelWidget->SetData(StatsProviderGenerator::GenerateTeacherStats(teacher, object.Services()));
    _teacherStatsPanelWidget->Refresh();

    // With A teaching now and B next, B is shown with the next-class text and the purple mark;
    // with A in both places the active text stands alone.
    const bool teachesAlready = &teacher == _classroom->CurrentTeacher();
    _descriptionLabel->SetLabel(teachesAlready ? "UI_TEACHER_ACTIVE_DESC" : "UI_TEACHER_NEXT_DESC");
    if (!teachesAlready)
        ShowNextClassMark(_purpleColor);
}

// With a teacher still in the room the type reads as an active classroom in green, beside a red
// mark for the next class. With none at all it is the vacant status in red, without the mark.
void TeacherZoneInfoWidget::ShowVacancy(bool teacherLeaves)
{
    _statsDisplayerWidget->Empty();
    _nameLabel->SetLabel("UI_TEACHER_VACANT_NAME");
    _descriptionLabel->SetLabel(teacherLeaves ? "UI_TEACHER_DISABLED_DESC" : "UI_TEACHER_VACANT_DESCRIPTION");
    ShowType(
        teacherLeaves ? "UI_ACTIVE_CLASSROOM" : "UI_TEACHER_VACANT_STATUS", teacherLeaves ? _greenColor : _redColor);
    if (teacherLeaves)
        ShowNextClassMark(_redColor);
}

void TeacherZoneInfoWidget::ShowNextClassMark(Color color)
{
    _nextClassGroup->object.SetActive(true);
    _nextClassGroup->SetColor(color);
}

void TeacherZoneSubmenu::Describe(Fields& fields)
{
    fields("teacherZoneInfoWidget", _teacherZoneInfoWidget)("removeButton", _removeButton);
    fields("assignButton", _assignButton)("assignButtonLabel", _assignButtonLabel);
}

void TeacherZoneSubmenu::Awake()
{
    _removeButton->onClick.Call(this, &TeacherZoneSubmenu::OnRemoveButtonClicked);
    // _classroom is read at the click, so this one handler serves whatever classroom SetData gave
    // last.
    _assignButton->onClick.Call(this, [this] { object.Services().Get<TeachersMenuController>().Show(_classroom); });
}

void TeacherZoneSubmenu::SetData(ClassRoomController* classroom)
{
    _classroom = classroom;
    // The info widget isn't told of null and keeps its former classroom; Refresh returns before it
    // is used.
    if (classroom)
        _teacherZoneInfoWidget->SetClassroom(*classroom);
    Refresh();
}

void TeacherZoneSubmenu::Refresh()
{
    if (!_classroom)
        return;
    const bool isAssigned = _teacherZoneInfoWidget->IsStaffed();
    _assignButtonLabel->SetLabel(isAssigned ? "UI_REPLACE" : "UI_ASSIGN");
    _removeButton->SetInteractable(isAssigned);
    _teacherZoneInfoWidget->Refresh();
    _classroom->ZoneWidgets().RefreshBubbleProfessor();
}

void TeacherZoneSubmenu::OnRemoveButtonClicked()
{
    object.Services().Get<BinaryChoicePopupController>().Show({
        .title = UI::Translate(*this, "UI_UNASSIGN_TEACHER_TITLE"),
        .message = UI::Translate(*this, "UI_UNASSIGN_TEACHER_MESSAGE"),
        .buttonText = UI::Translate(*this, "UI_REMOVE"),
        .onConfirm = [self = Ref<TeacherZoneSubmenu>(this)] { self->UnassignTeacher(); },
    });
}

// The next teacher is asked for again, as that may have changed while the popup waited for an
// answer.
void TeacherZoneSubmenu::UnassignTeacher()
{
    // Who still teaches here may already have the next class in another room, and keeps it.
    if (TeacherController* teacher = _classroom->NextTeacher())
        teacher->Teaching().UnassignClassroom();
    Refresh();
}
} // namespace Quendel
