#pragma once

#include "campus/stats/StatType.h"
#include "engine/objects/Pool.h"
#include "ui/buttons/TavrinButton.h"

namespace Quendel
{
class ClassRoomController;
class StatElementWidget;
class SubjectFilterWidget;
class TeacherBasicInfoWidget;
class TeacherController;
class TeacherFilteredStatsPanelWidget;

/// One hired teacher in a list.
class TeacherListElement : public TavrinButton
{
public:
    /// The value of the subject that is lit.
    int filteredStatAmount = 0;

    /// Unknown lights the teacher's best subject.
    void SetData(TeacherController& teacher, bool interactable, eStatType filteredType);
    /// None once the teacher has left.
    TeacherController* Teacher() const;

private:
    void Describe(Fields& fields) override;

    Ref<TeacherBasicInfoWidget> _basicInfoWidget;
    Ref<StatElementWidget> _salaryStatElement;
    Ref<StatElementWidget> _motivationStatElement;
    Ref<TeacherFilteredStatsPanelWidget> _teacherFilteredStatsPanelWidget;
    Ref<GameObject> _disabledTab;
    Ref<GameObject> _assignedTab;
    Ref<Text> _assignedLabel;

    Ref<TeacherController> _teacher;
};

/// The teachers who have a classroom for the next hour, with `showingAssigned`, or else those who have none.
class TeachersListDisplayerWidget : public UIComponent
{
public:
    Event<TeacherController&> onSelected;

    /// The best in the subject come first; with Unknown they stand as they were hired. The excluded one, if there is
    /// any, shows and can't be picked.
    void Refresh(eStatType filteredType, const TeacherController* excludeTeacher);
    /// None of an empty list.
    TeacherListElement* GetFirstTeacherListElement() const;

private:
    void Describe(Fields& fields) override;
    void AddRow(TeacherController& teacher, bool interactable, eStatType filteredType);

    bool _showingAssigned = false;
    Pool<TeacherListElement> _teacherListElementPool;
    Ref<GameObject> _noTeachersGameobject;
    std::vector<Ref<TeacherListElement>> _teacherListElementsInScene;
};

/// The page of the teachers' menu that lists those who were hired.
class TeachersSubMenu : public UIComponent
{
public:
    Event<TeacherController&> onTeacherClick;

    /// With a classroom the lists are sorted by its subject, and its next teacher can't be picked. Refresh follows it.
    void SetData(ClassRoomController* classroom);
    /// After a change of tabs it starts again from the top, unsorted.
    void Refresh(bool fromTabButtons);

    // For lessons to point at. Each may be none.
    TeacherListElement* GetFirstUnassignedTeacherListElement() const;
    TeacherListElement* GetFirstAssignedTeacherListElement() const;

private:
    void Describe(Fields& fields) override;
    void Awake() override;
    void StartAfresh();

    Ref<ScrollView> _scrollRect;
    Ref<TeachersListDisplayerWidget> _notAssignedTeachersListDisplayerWidget;
    Ref<TeachersListDisplayerWidget> _assignedTeachersListDisplayerWidget;
    Ref<SubjectFilterWidget> _subjectFilterWidget;

    Ref<ClassRoomController> _classroom;
    eStatType _filteredType = eStatType::Unknown;
};

/// The building that a teacher's room is in.
std::string BuildingNameOf(const ClassRoomController& classroom);
} // namespace Quendel
