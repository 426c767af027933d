/*
 * Fills a page with two lists of hired teachers and reports the one the player taps. The classroom
 * or the subject filter sets the page's `_filteredType`, and Refresh passes it to both lists,
 * which rebuild their rows from WorkersSystem. A tap goes the other way, from the row through its
 * list's onSelected to the page's onTeacherClick. After SetData call Refresh(false): Refresh(true)
 * starts afresh and would drop the classroom's subject.
 */
#include "screens/teachers/TeachersSubMenu.h"

#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Text.h"
#include "screens/stat-lines/PeopleStatProviders.h"
#include "screens/stat-lines/StatWidgets.h"
#include "screens/stat-lines/SubjectWidgets.h"
#include "screens/teachers/TeacherWidgets.h"

namespace Quendel
{
const Registered<TeacherListElement> teacherListElement;
const Registered<TeachersListDisplayerWidget> teachersListDisplayerWidget;
const Registered<TeachersSubMenu> teachersSubMenu;

void TeacherListElement::Describe(Fields& fields)
{
    TavrinButton::Describe(fields);
    fields("basicInfoWidget", _basicInfoWidget)("filteredStatsPanelWidget", _teacherFilteredStatsPanelWidget);
    fields("salaryStatElement", _salaryStatElement)("motivationStatElement", _motivationStatElement);
    fields("disabledTab", _disabledTab)("assignedTab", _assignedTab)("assignedLabel", _assignedLabel);
}

void TeacherListElement::SetData(TeacherController& teacher, bool interactable, eStatType filteredType)
{
    using namespace StatsProviderGenerator;
    _teacher = &teacher;
    _basicInfoWidget->SetData(teacher);
    for (const auto& [line, stat] :
        {std::pair{_salaryStatElement, eStatType::Salary}, {_motivationStatElement, eStatType::Motivation}})
    {
        line->SetData(CreateTeacherStatProvider(&teacher, stat, object.Services()));
        line->Refresh();
    }

    TeacherFilteredStatsPanelWidget& subjects = *_teacherFilteredStatsPanelWidget;
    // Connected before the panel gets its data, so that an amount reported while it fills is
    // caught. The list sorts by filteredStatAmount as soon as its rows are filled.
    subjects.onFiltered.Call(this, [this](int amount) { filteredStatAmount = amount; });
    subjects.SetData(GenerateTeacherStats(teacher, object.Services()), teacher.Stats().GetHighestAcademitStat());
    subjects.Refresh(filteredType);

    const ClassRoomController* classroom = teacher.Teaching().NextClassroom();
    // Rows are pooled and may have shown another teacher before, so the tab is set both ways, off
    // as well as on.
    _assignedTab->SetActive(classroom != nullptr);
    if (classroom)
        _assignedLabel->SetText(BuildingNameOf(*classroom));
    SetInteractable(interactable);
    _disabledTab->SetActive(!interactable);
}

TeacherController* TeacherListElement::Teacher() const
{
    return _teacher;
}

void TeachersListDisplayerWidget::Describe(Fields& fields)
{
    fields("showingAssigned", _showingAssigned)("rows", _teacherListElementPool)("noTeachers", _noTeachersGameobject);
}

void TeachersListDisplayerWidget::Refresh(eStatType filteredType, const TeacherController* excludeTeacher)
{
    auto& rows = _teacherListElementsInScene;
    // The rows go back to the pool and their references are dropped together, so the list holds no
    // row that the pool may hand out again.
    _teacherListElementPool.ReturnAll();
    rows.clear();
    for (TeacherController* teacher : object.Services().Get<WorkersSystem>().Teachers())
        if (teacher->Teaching().HasNextClassroom() == _showingAssigned)
            AddRow(*teacher, teacher != excludeTeacher, filteredType);
    _noTeachersGameobject->SetActive(rows.empty());

    // The sort is stable, so equal amounts keep the order of hiring: A 3, B 7, C 3 becomes B, A,
    // C. With Unknown the amounts belong to different subjects and aren't compared.
    if (filteredType != eStatType::Unknown)
        std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row->filteredStatAmount; });
    // Sorting moved only the references. This gives the objects themselves the same order in the
    // scene.
    for (size_t place = 0; TeacherListElement * row : rows)
        row->object.SetIndex(place++);
}

void TeachersListDisplayerWidget::AddRow(TeacherController& teacher, bool interactable, eStatType filteredType)
{
    TeacherListElement& row = _teacherListElementPool.Take();
    _teacherListElementsInScene.emplace_back(&row);
    row.SetData(teacher, interactable, filteredType);
    // The handler asks the row for its teacher at the time of the tap, so a teacher who has left
    // since the last Refresh is not reported.
    row.onClick.Call(this, [this, &row] {
        if (row.Teacher())
            onSelected(*row.Teacher());
    });
}

TeacherListElement* TeachersListDisplayerWidget::GetFirstTeacherListElement() const
{
    return _teacherListElementsInScene.empty() ? nullptr : _teacherListElementsInScene.front().Get();
}

void TeachersSubMenu::Describe(Fields& fields)
{
    fields("scrollRect", _scrollRect)("subjectFilterWidget", _subjectFilterWidget);
    fields("notAssignedList", _notAssignedTeachersListDisplayerWidget);
    fields("assignedList", _assignedTeachersListDisplayerWidget);
}

void TeachersSubMenu::Awake()
{
    for (TeachersListDisplayerWidget* list :
        {_notAssignedTeachersListDisplayerWidget, _assignedTeachersListDisplayerWidget})
        list->onSelected.Call(this, [this](TeacherController& teacher) { onTeacherClick(teacher); });
    // It refreshes with false because true would clear the filter that was just picked.
    _subjectFilterWidget->onSubjectFilterElementSelected.Call(this, [this](eStatType type) {
        _filteredType = type;
        Refresh(false);
    });
}

void TeachersSubMenu::SetData(ClassRoomController* classroom)
{
    _classroom = classroom;
    // This has to come first, as it sets the filter back to Unknown. Without a classroom it stays
    // so, and the lists are unsorted.
    StartAfresh();
    if (!classroom)
        return;
    _filteredType = classroom->MainStat();
    _subjectFilterWidget->SelectFilter(_filteredType);
}

void TeachersSubMenu::Refresh(bool fromTabButtons)
{
    if (fromTabButtons)
        StartAfresh();
    _notAssignedTeachersListDisplayerWidget->Refresh(_filteredType, nullptr);
    // Only this list gets a teacher to exclude, since the classroom's next teacher counts as
    // assigned. StartAfresh keeps `_classroom`, so the exclusion outlasts a change of tabs.
    _assignedTeachersListDisplayerWidget->Refresh(_filteredType, _classroom ? _classroom->NextTeacher() : nullptr);
}

void TeachersSubMenu::StartAfresh()
{
    // 1 is the top of the list.
    _scrollRect->SetVerticalPosition(1);
    _filteredType = eStatType::Unknown;
    _subjectFilterWidget->ClearFilters();
}

TeacherListElement* TeachersSubMenu::GetFirstUnassignedTeacherListElement() const
{
    return _notAssignedTeachersListDisplayerWidget->GetFirstTeacherListElement();
}

TeacherListElement* TeachersSubMenu::GetFirstAssignedTeacherListElement() const
{
    return _assignedTeachersListDisplayerWidget->GetFirstTeacherListElement();
}

std::string BuildingNameOf(const ClassRoomController& classroom)
{
    // A classroom without a parent goes by its own name.
    return classroom.HasParent() ? classroom.Parent()->Name() : classroom.Name();
}
} // namespace Quendel
