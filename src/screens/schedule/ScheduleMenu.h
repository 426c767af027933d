/*
 * Declares the schedule menu as a view and its controller. The view holds the widgets and hands on
 * clicks and time events. The controller holds the services, decides what to show and calls back
 * into the view through SetData, ShowNow and Editor.
 */
#pragma once

#include "campus/schedule/ScheduleEditing.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BinaryChoicePopupController;
class EditorWarningPopupController;
class InvestigationSystem;
class ScheduleEditorSubmenu;
class ScheduleMenuController;
class ScheduleSubmenu;
class TabulationButtonsGroup;
class TavrinScheduleService;
class TavrinScheduleUnlockedProvider;
class TavrinScheduleValidatorService;
class TimeService;
class UserDefinedScheduleModelsService;

/// Today's and tomorrow's schedule, and over them the editor.
class ScheduleMenu : public MenuView<ScheduleMenuController>
{
public:
    /// An open editor keeps what is painted in it.
    void SetData(const ScheduleConverter::Windows& current, const ScheduleConverter::Windows& next, bool canEdit);
    void ShowNow(int unifiedTime);
    // The controller works on the editor through this reference: it opens and closes it and reads
    // the painted hours.
    ScheduleEditorSubmenu& Editor() const { return *_scheduleEditorSubmenu; }

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;
    void PreShow() override;
    void GainFocusInternal() override;
    void OnGameDayElapsed(int unifiedTime) override;
    // A passing minute only moves the line, without the rebuild of both days that OnGameDayElapsed
    // brings.
    void OnGameMinuteElapsed(int unifiedTime) override { ShowNow(unifiedTime); }
    void OnCloseButtonClicked() override;

    Ref<TabulationButtonsGroup> _tabulationButtonsGroup;
    Ref<ScheduleSubmenu> _actualScheduleSubmenu;
    Ref<ScheduleSubmenu> _nextScheduleSubmenu;
    Ref<GameObject> _nextScheduleMessage;
    Ref<ScheduleEditorSubmenu> _scheduleEditorSubmenu;
    Ref<Button> _editorButton;
    Ref<Button> _tutorialButton;
};

class ScheduleMenuController : public MenuController<ScheduleMenu>
{
public:
    // For the lessons.
    Event<> onEditorScheduleOpened;
    Event<> onTutorialScheduleButtonClicked;

    // Reads both schedules and the unlock from the services again and keeps no copy, so it has to
    // be called after a change to either.
    void Refresh();

    void OnEditorClick();
    /// Asks first if anything was painted.
    void OnEditorCancelClick();
    void OnEditorRestoreClick();
    /// A day that breaks a rule stays in the editor, under a popup that names the rules.
    void OnEditorApplyClick();

private:
    void Inject(Container& container) override;
    void SubscribeToEventsInternal() override;
    ScheduleConverter::Windows CurrentSchedule() const;
    // Falls back to the current schedule while the user schedule has no valid cached one.
    ScheduleConverter::Windows NextSchedule() const;
    void Ask(const char* title, const char* text, const char* button, const char* style, std::function<void()> onYes);
    /// It runs from the next midnight.
    void SaveSchedulePersistentModel(const ScheduleRows& rows);

    // These pointers are null until Inject fills them, so nothing here may use them earlier.
    InvestigationSystem* _research = nullptr;
    TavrinScheduleService* _scheduleService = nullptr;
    UserDefinedScheduleModelsService* _userSchedule = nullptr;
    TavrinScheduleValidatorService* _validator = nullptr;
    ScheduleConverter* _converter = nullptr;
    TimeService* _time = nullptr;
    TavrinScheduleUnlockedProvider* _unlocked = nullptr;
    BinaryChoicePopupController* _question = nullptr;
    EditorWarningPopupController* _warningPopup = nullptr;
};
} // namespace Quendel
