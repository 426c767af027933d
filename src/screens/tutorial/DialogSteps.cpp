/*
 * Shows a lesson's lines and questions and turns the player's answer into an event for the graph.
 * DialogAction fills in the data and speaks a line, while ConcludingDialogAction looks after the
 * way out. Its derived steps supply Begin, which opens a popup with callbacks made by Concluding.
 * Those hide the popup if the step asks for it, settle input and camera, and send the event last.
 */
#include "screens/tutorial/DialogSteps.h"

#include "campus/tutorial/InputService.h"
#include "world/camera/CameraService.h"
#include "world/selection/SelectService.h"

namespace Quendel
{
void DialogAction::Describe(Fields& fields)
{
    fields("MessageKey", _messageKey)("MessageSheet", _messageSheet)("FormatWithVariable", _formatWithVariable);
    fields("OnlyDialog", _onlyDialog)("RenderTextureOffset", _renderTextureOffset)("Face", _face);
    fields("Veiled", _isVeiled);
}

void DialogAction::Inject(Container& container)
{
    container.Fill(_cameraService, _dialogService, _inputService);
}

void DialogAction::Fill(DialogData& line) const
{
    line.messageKey = Read(_messageKey);
    line.sheet = _messageSheet;
    line.format = Read(_formatWithVariable);
    // The setting is turned round here: `_onlyDialog` means no render texture.
    line.showRenderTexture = !_onlyDialog;
    line.renderTextureOffset = _renderTextureOffset;
    line.faceType = _face;
    line.isVeiled = _isVeiled;
}

void DialogAction::Speak(std::function<void()> onDismissed)
{
    // The lock lets through the one object of this name, so a tap on the dialog's background is
    // all that is left to the player.
    _inputService->LockInput("DialogBackgroundButton");
    _cameraService->Lock();
    DialogData line;
    Fill(line);
    _dialogService->ShowDialog(line, std::move(onDismissed));
}

namespace
{
/// Ends with an event, when the player has answered and the input is as the step wants it.
class ConcludingDialogAction : public DialogAction
{
protected:
    void Describe(Fields& fields) override
    {
        DialogAction::Describe(fields);
        fields("HideOnExit", _hideOnExit)("UnlockInputOnExit", _unlockInputOnExit);
        fields("UnlockCameraOnExit", _unlockCameraOnExit);
    }
    void Inject(Container& container) override
    {
        DialogAction::Inject(container);
        container.Fill(_selectService);
    }
    void OnEnter() override
    {
        // Read before Begin, which changes the input lock. Afterwards the filter that the step
        // found would be lost.
        _previousObjectNameFilter = _selectService->ObjectNameFilter();
        Begin();
        // This doesn't wait for the answer. The event that Conclude sends later is what reports
        // it.
        Finish();
    }

    /// To give to the dialog service, whose popup `hide` is for.
    DialogService::Callback Concluding(void (DialogService::*hide)(DialogService::Callback), const std::string& event)
    {
        // `hide` is the service's method for the popup in question, so lines and questions share
        // this path. With `_hideOnExit` the conclusion waits until the popup is hidden; otherwise
        // it follows at once and the popup stays. The event is copied, as the callback outlives
        // the argument.
        return Callback([this, hide, event] {
            const auto conclude = Callback([this, event] { Conclude(event); });
            if (_hideOnExit)
                (_dialogService->*hide)(conclude);
            else
                conclude();
        });
    }

private:
    virtual void Begin() = 0;

    void Conclude(const std::string& event)
    {
        // Without `_unlockInputOnExit` the earlier lock returns: if only "BuildButton" could be
        // tapped before the line, the same holds after it.
        if (_unlockInputOnExit)
            _inputService->UnlockInput();
        else
            _inputService->LockInput(_previousObjectNameFilter);
        if (_unlockCameraOnExit)
            _cameraService->Unlock();
        // Sent last, since it may lead to a state whose steps set input and camera for themselves.
        Send(event);
    }

    SelectService* _selectService = nullptr;
    bool _hideOnExit = false;
    bool _unlockInputOnExit = false;
    bool _unlockCameraOnExit = false;
    std::string _previousObjectNameFilter;
};

class ShowTutorialDialog : public ConcludingDialogAction
{
    void Describe(Fields& fields) override
    {
        ConcludingDialogAction::Describe(fields);
        fields("FinishEvent", _finishEvent);
    }
    void Begin() override { Speak(Concluding(&DialogService::HideDialog, _finishEvent)); }

    std::string _finishEvent;
};
const RegisteredStep<ShowTutorialDialog> showTutorialDialog;

class ShowTutorialQuestion : public ConcludingDialogAction
{
    void Describe(Fields& fields) override
    {
        ConcludingDialogAction::Describe(fields);
        fields("YesKey", _yesKey)("NoKey", _noKey)("YesEvent", _yesEvent)("NoEvent", _noEvent);
    }
    void Begin() override
    {
        // A question has two answers to tap, while a lock lets through a single name. The input is
        // therefore free, and only the camera is held.
        _inputService->UnlockInput();
        _cameraService->Lock();
        QuestionData question;
        Fill(question);
        question.yesKey = _yesKey;
        question.noKey = _noKey;
        _dialogService->ShowQuestion(question, Concluding(&DialogService::HideQuestion, _yesEvent),
            Concluding(&DialogService::HideQuestion, _noEvent));
    }

    std::string _yesKey;
    std::string _noKey;
    std::string _yesEvent;
    std::string _noEvent;
};
const RegisteredStep<ShowTutorialQuestion> showTutorialQuestion;

// Takes away a dialog that an earlier step left open. It finishes only once the dialog is hidden,
// and leaves the locks of input and camera as they are.
class HideTutorialDialog : public Step
{
    void Inject(Container& container) override { container.Fill(_dialogMenuController); }
    void OnEnter() override
    {
        _dialogMenuController->HideDialog(Callback([this] { Finish(); }));
    }

    DialogService* _dialogMenuController = nullptr;
};
const RegisteredStep<HideTutorialDialog> hideTutorialDialog;
} // namespace
} // namespace Quendel
