#pragma once

#include "screens/teachers/TeacherWidgets.h"

namespace Quendel
{
class ClassRoomController;
class StatColorApplicatorWidget;
class StatsDisplayerWidget;
class TavrinButton;
class TeacherStatsPanelWidget;

/// Who teaches in a classroom next, or else now. All their subjects show while the info button is held.
class TeacherZoneInfoWidget : public TeacherBasicInfoWidget
{
public:
    void SetClassroom(ClassRoomController& classroom);
    void Refresh();
    /// Somebody gives the next class.
    bool IsStaffed() const;

private:
    void Describe(Fields& fields) override;
    void Awake() override;
    void ShowTeacher(TeacherController& teacher);
    void ShowVacancy(bool teacherLeaves);
    void ShowNextClassMark(Color color);

    Ref<Text> _descriptionLabel;
    Ref<GameObject> _subjectLabel;
    Ref<StatColorApplicatorWidget> _teacherMainStatTab;
    Ref<Image> _nextClassGroup;
    Ref<GameObject> _alertGroup;
    Ref<GameObject> _noTeacherIcon;
    Ref<TavrinButton> _infoButton;
    Ref<TeacherStatsPanelWidget> _teacherStatsPanelWidget;
    Ref<StatsDisplayerWidget> _statsDisplayerWidget;
    Color _redColor;
    Color _greenColor;
    Color _purpleColor;

    Ref<ClassRoomController> _classroom;
};

/// The teacher's page of a classroom's menu.
class TeacherZoneSubmenu : public UIComponent
{
public:
    /// None for a zone of another kind; it then does nothing.
    void SetData(ClassRoomController* classroom);
    void Refresh();

private:
    void Describe(Fields& fields) override;
    void Awake() override;
    void OnRemoveButtonClicked();
    void UnassignTeacher();

    Ref<TeacherZoneInfoWidget> _teacherZoneInfoWidget;
    Ref<TavrinButton> _removeButton;
    Ref<TavrinButton> _assignButton;
    Ref<Text> _assignButtonLabel;

    Ref<ClassRoomController> _classroom;
};
} // namespace Quendel
