#pragma once

#include "campus/stats/StatType.h"
#include "engine/objects/Pool.h"
#include "screens/students/StudentWidgets.h"

namespace Quendel
{
class StudentController;
class SubjectFilterWidget;

/// The cards of the best students, in one subject or else on average.
class StudentBoards : public BaseWidget
{
public:
    static constexpr size_t MAX_STUDENTS_TO_SHOW = 9, STUDENTS_PER_ROW = 3;
    static constexpr float SEPARATOR_LINE_DISTANCE_FROM_ROW = 410; // from the top of its cards

    /// With none if that student has left since the cards were dealt.
    Event<StudentController*> onStudentSelected;

    void Refresh();
    void ClearFilter();

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;

    std::vector<StudentController*> GetStudentsByType(eStatType stat);
    StudentShortInfoWidget& SpawnStudentWidget(StudentController& student);
    StudentShortInfo GetStudentData(StudentController& student);
    void SpawnSeparatorLines(const std::vector<StudentShortInfoWidget*>& cards);

    Ref<SubjectFilterWidget> _subjectFilterWidget;
    Ref<GameObject> _separatorsParent;
    Ref<GameObject> _emptyNotice;
    Pool<StudentShortInfoWidget> _poolStudents;
    Pool<GameObject> _poolSeparatorLines;
    eStatType _filteredType = eStatType::Unknown;
};

/// The page with that board. A tap on a card opens the student's sheet, which the attribute `sheet` names.
class ManagementStudentsSubmenu : public BaseWidget
{
public:
    void Refresh() { _studentBoards->Refresh(); }
    void PostHide() { _studentBoards->ClearFilter(); }

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;

    void OnStudentSelected(StudentController* student);
    StudentFullInfo GetStudentFullData(StudentController& student);

    Ref<StudentBoards> _studentBoards;
    Ref<StudentFullInfoScreenWidget> _studentFullInfoScreenWidget;
};
} // namespace Quendel
