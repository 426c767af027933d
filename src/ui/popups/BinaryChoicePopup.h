#pragma once

#include "engine/time/Routine.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BinaryChoicePopupController;
class Text;

struct BinaryChoice
{
    std::string title; // without one, the first of several lines of the message stands in its place
    std::string message;
    std::string buttonText;
    /// Each is called when the popup has closed. The back key and a tap outside call neither.
    std::function<void()> onConfirm;
    std::function<void()> onCancel;
    bool showWarningIcon = true;
    bool isCalm = false; // nothing is at stake, so the icon is not red
    std::string buttonStyle = "primary";
    bool opensByItself = false; // see TavrinMenu; also when it answers what the player did some time ago
};

/// A question with one button that confirms, and a cross that cancels.
class BinaryChoicePopup : public MenuView<BinaryChoicePopupController>
{
public:
    void SetData(const BinaryChoice& choice);

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;

    Ref<Text> _titleLabel;
    Ref<Text> _messageLabel;
    Ref<Text> _buttonLabel;
    Ref<TavrinButton> _confirmButton;
    Ref<Button> _cancelButton;
    Ref<GameObject> _warningIcon;
    Ref<GameObject> _calmIcon;
};

class BinaryChoicePopupController : public MenuController<BinaryChoicePopup>
{
public:
    Tween Show(BinaryChoice choice);
    /// For one that opens by itself. Waits while another question is open, and ends when the player has closed this
    /// one, in whatever way.
    Routine ShowInTurn(BinaryChoice choice);

    void OnConfirmButtonClicked() { HideMenu().OnComplete(_choice.onConfirm); }
    void OnCancelButtonClicked() { HideMenu().OnComplete(_choice.onCancel); }

private:
    bool IsInUse() { return View().IsVisible() || View().IsTransitioning(); }

    BinaryChoice _choice;
};
} // namespace Quendel
