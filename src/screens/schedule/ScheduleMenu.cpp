/*
 * Shows today's schedule and the next one, and runs the editor that changes the next. The view
 * forwards clicks and time events to the controller, whose Refresh reads both schedules from the
 * services and pushes them back through SetData and ShowNow. An applied edit goes from the
 * editor's hours to persistent rows, through the validator, and then either into the user schedule
 * or into the warning popup.
 */
#include "screens/schedule/ScheduleMenu.h"

#include "campus/research/InvestigationSystem.h"
#include "campus/research/ScheduleUnlocks.h"
#include "campus/schedule/Schedule.h"
#include "campus/schedule/ScheduleSources.h"
#include "campus/schedule/ScheduleValidator.h"
#include "core-runtime/time/TimeService.h"
#include "screens/schedule/EditorWarningPopup.h"
#include "screens/schedule/ScheduleEditorSubmenu.h"
#include "screens/schedule/ScheduleSubmenu.h"
#include "ui/UITools.h"
#include "ui/buttons/TabulationButton.h"
#include "ui/popups/BinaryChoicePopup.h"

namespace Quendel
{
namespace
{
const Registered<ScheduleMenu> scheduleMenu;

/// The same activities in the same order, however long each is.
bool AreSchedulesEqual(const ScheduleConverter::Windows& a, const ScheduleConverter::Windows& b)
{
    return std::ranges::equal(a | std::views::values, b | std::views::values);
}
} // namespace

void ScheduleMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("tabs", _tabulationButtonsGroup)("actualSchedule", _actualScheduleSubmenu);
    fields("nextSchedule", _nextScheduleSubmenu)("nextScheduleMessage", _nextScheduleMessage);
    fields("editor", _scheduleEditorSubmenu)("editorButton", _editorButton)("tutorialButton", _tutorialButton);
}

void ScheduleMenu::InitializeInternal()
{
    _actualScheduleSubmenu->Initialize();
    _nextScheduleSubmenu->Initialize();
    _scheduleEditorSubmenu->Initialize();
}

void ScheduleMenu::DisposeInternal()
{
    // Disposing of the editor also closes it, so that a half-painted day isn't left open.
    _scheduleEditorSubmenu->Dispose();
}

void ScheduleMenu::SubscribeToEventsInternal()
{
    ScheduleMenuController* controller = &Controller();
    Listen(_editorButton->onClick, controller, &ScheduleMenuController::OnEditorClick);
    Listen(_tutorialButton->onClick, [controller] { controller->onTutorialScheduleButtonClicked(); });
    Listen(Editor().onCancel, controller, &ScheduleMenuController::OnEditorCancelClick);
    Listen(Editor().onRestore, controller, &ScheduleMenuController::OnEditorRestoreClick);
    Listen(Editor().onApply, controller, &ScheduleMenuController::OnEditorApplyClick);
}

void ScheduleMenu::PreShow()
{
    // Each opening starts at the first tab, whichever one was left selected.
    _tabulationButtonsGroup->SelectInstantly(0);
    Controller().Refresh();
}

/// Midnight may have passed under a popup.
void ScheduleMenu::GainFocusInternal()
{
    Controller().Refresh();
}

void ScheduleMenu::OnGameDayElapsed(int)
{
    Controller().Refresh();
}

void ScheduleMenu::ShowNow(int unifiedTime)
{
    // Only today's schedule gets the line, as the current time has no place in a day that hasn't
    // begun.
    _actualScheduleSubmenu->ShowNow(unifiedTime);
}

/// The back key first leaves the editor.
void ScheduleMenu::OnCloseButtonClicked()
{
    if (Editor().IsOpen())
        Controller().OnEditorCancelClick();
    else
        TavrinMenu::OnCloseButtonClicked();
}

void ScheduleMenu::SetData(
    const ScheduleConverter::Windows& current, const ScheduleConverter::Windows& next, bool canEdit)
{
    _editorButton->object.SetActive(canEdit);
    _tutorialButton->object.SetActive(canEdit);
    _actualScheduleSubmenu->SetData(current);
    _nextScheduleSubmenu->SetData(next);
    _nextScheduleMessage->SetActive(!AreSchedulesEqual(current, next));
}

void ScheduleMenuController::Inject(Container& container)
{
    container.Fill(
        _research, _scheduleService, _userSchedule, _validator, _converter, _time, _unlocked, _question, _warningPopup);
}

void ScheduleMenuController::SubscribeToEventsInternal()
{
    // Finished research may unlock user-defined schedules, and Refresh asks for that again to show
    // or hide the editor button.
    Listen(_research->onInvestigationFinishedLeveling, [this](const InvestigationController&) { Refresh(); });
}

ScheduleConverter::Windows ScheduleMenuController::CurrentSchedule() const
{
    return ScheduleConverter::ConvertToSortedScheduleByTime(_scheduleService->ScheduleEntries());
}

ScheduleConverter::Windows ScheduleMenuController::NextSchedule() const
{
    // Without a valid user schedule the next day repeats the current one, so the two compare equal
    // and SetData hides the message.
    if (!_userSchedule->IsCachedValid())
        return CurrentSchedule();
    return ScheduleConverter::ConvertToSortedScheduleByTime(
        ScheduleConverter::ConvertFromPersistentModelToScheduleMenu(_userSchedule->CachedSchedule()));
}

void ScheduleMenuController::Refresh()
{
    View().SetData(CurrentSchedule(), NextSchedule(), _unlocked->IsUserDefinedSchedulesUnlocked());
    View().ShowNow(_time->GameTime());
}

void ScheduleMenuController::OnEditorClick()
{
    // The editor starts from the next schedule, not the current one, so that an earlier edit which
    // isn't in force yet can be changed further.
    View().Editor().Open(ScheduleConverter::ConverToScheduleEditorType(NextSchedule()));
    onEditorScheduleOpened();
}

void ScheduleMenuController::OnEditorCancelClick()
{
    if (!View().Editor().ScheduleModified())
        return View().Editor().Close();
    Ask("UI_SCHEDULE_CANCEL_POPUP_TITLE", "UI_SCHEDULE_CANCEL_POPUP_TEXT", "UI_EXIT", "danger",
        [this] { View().Editor().Close(); });
}

void ScheduleMenuController::OnEditorRestoreClick()
{
    // Confirming stores the default rows directly. Unlike OnEditorApplyClick, this path doesn't
    // run the validator.
    Ask("UI_SCHEDULE_RESTORE_POPUP_TITLE", "UI_SCHEDULE_RESTORE_POPUP_TEXT", "UI_RESTORE", "gem",
        [this] { SaveSchedulePersistentModel(_converter->GetDefaultScheduleAsPersistentModel()); });
}

void ScheduleMenuController::Ask(
    const char* title, const char* text, const char* button, const char* style, std::function<void()> onYes)
{
    // The callers pass text keys, which are translated here, and an action that is handed over to
    // run on confirmation.
    _question->Show({
        .title = UI::Translate(View(), title),
        .message = UI::Translate(View(), text),
        .buttonText = UI::Translate(View(), button),
        .onConfirm = std::move(onYes),
        .buttonStyle = style,
    });
}

void ScheduleMenuController::OnEditorApplyClick()
{
    // This refers to the editor's own array, not to a copy. The rules are checked on the rows that
    // would be saved, but the popup needs the hours too, because it counts them to tell too much
    // of an activity from too little.
    const ScheduleConverter::Hours& hours = View().Editor().EditedSchedule();
    const ScheduleRows rows = ScheduleConverter::ConvertFromEditorToPersistentModel(hours);
    const std::vector<ScheduleEntryRestrictions> broken = _validator->GetUnfulfilledRestrictions(rows);
    if (broken.empty())
        SaveSchedulePersistentModel(rows);
    else
        _warningPopup->Show(broken, hours);
}

void ScheduleMenuController::SaveSchedulePersistentModel(const ScheduleRows& rows)
{
    // Storing comes first because Refresh reads the user schedule back through NextSchedule. The
    // other way round, the menu would show the next day as it was before the edit.
    _userSchedule->SetScheduleModification(rows);
    Refresh();
    View().Editor().Close();
}
} // namespace Quendel
