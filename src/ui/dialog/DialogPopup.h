#pragma once

#include "engine/objects/Event.h"
#include "ui/dialog/SpeakerPopup.h"

namespace Quendel
{
class Button;

/// A line that is typed letter by letter. A tap anywhere shows all of it, and the next one dismisses it. Enter and the
/// space bar do the same.
class DialogPopup : public SpeakerPopup
{
public:
    /// The line stays on the screen.
    Event<> onLineDismissed;

    void ShowLine(const DialogData& line);

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override;
    void Awake() override;
    void Update(float) override;
    Tween LineAppears() override;
    Tween LineDisappears() override;

    void SetMessage(const DialogData& line);
    void Type();
    void OnBackgroundClicked();

    int _charactersPerSecond = 45;
    Ref<Button> _dialogBackgroundButton;
    Ref<Text> _messageLabel;
    Ref<GameObject> _veil;
    Ref<GameObject> _finishedMark; // shows that the next tap dismisses
    Tween _typing; // and a moment longer: a tap then was still meant to hurry
    Tween _unread; // a tap has just shown all of the line
};
} // namespace Quendel
