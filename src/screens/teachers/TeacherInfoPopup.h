#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BinaryChoicePopupController;
class ClassRoomController;
class FireTeacherPopupController;
class StatElementWidget;
class TeacherController;
class TeacherInfoPopupController;
class TeacherInfoWidget;

/// A hired teacher's card, with the one thing that can be done: give them the classroom, if it was opened for one; else
/// take theirs away or, if they have none, fire them.
class TeacherInfoPopup : public MenuView<TeacherInfoPopupController>
{
public:
    /// The tokens are what the teacher is worth in an exchange.
    void SetData(TeacherController& teacher, bool isForClassroom, int tokens);

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void RefreshLabels(const TeacherController& teacher);
    void RefreshButtons(const TeacherController& teacher, bool isForClassroom);

    Ref<TeacherInfoWidget> _teacherInfoWidget;
    Ref<Text> _assignedClassroomLabel;
    Ref<StatElementWidget> _salaryStatElement;
    Ref<Text> _tokensAmountLabel;
    Ref<TavrinButton> _assignButton;
    Ref<TavrinButton> _relocateButton;
    Ref<TavrinButton> _unassingButton;
    Ref<Text> _unassignButtonLabel;
    Ref<TavrinButton> _fireButton;
    Ref<TavrinButton> _fireNoTokensButton;
};

class TeacherInfoPopupController : public MenuController<TeacherInfoPopup>
{
public:
    /// The teacher has got the classroom, and the popup is gone.
    Event<> onAssigned;

    /// The classroom may be none.
    void ShowMenu(TeacherController& teacher, ClassRoomController* classRoom);

    void OnAssignButtonClicked();
    void OnUnAssignButtonClicked();
    void OnFireButtonClicked();

private:
    void Inject(Container& container) override;
    void Assign();

    BinaryChoicePopupController* _question = nullptr;
    FireTeacherPopupController* _firePopup = nullptr;

    Ref<TeacherController> _teacher;
    Ref<ClassRoomController> _classRoom;
};
} // namespace Quendel
