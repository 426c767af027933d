#pragma once

#include "screens/tutorial/TutorialAction.h"
#include "ui/dialog/DialogService.h"

namespace Quendel
{
class CameraService;
class InputService;

/// A step in which the dean speaks. `MessageKey` is the line's key in the sheet of the lessons.
class DialogAction : public Step
{
protected:
    // Who overrides these calls them too.
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;

    /// The player can do nothing but listen, and the camera stands still.
    void Speak(std::function<void()> onDismissed);
    /// What a question has in common with a line.
    void Fill(DialogData& line) const;

    CameraService* _cameraService = nullptr;
    DialogService* _dialogService = nullptr;
    InputService* _inputService = nullptr;
    GraphValue<std::string> _messageKey;

private:
    std::string _messageSheet = "TUTORIAL";
    GraphValue<std::string> _formatWithVariable;
    bool _onlyDialog = false;
    bool _isVeiled = true;
    vec2 _renderTextureOffset{0};
    eDialogFaceType _face = eDialogFaceType::FACE_1;
};
} // namespace Quendel
