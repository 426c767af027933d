/*
 * Fills a popup with one question and passes the player's answer on. The controller keeps the
 * question, hands it to the view and shows the menu; a click on either button hides it, and the
 * matching callback runs once the hide is complete. Questions that open by themselves can wait
 * their turn in a routine.
 */
#include "ui/popups/BinaryChoicePopup.h"

#include "engine/canvas/Text.h"

namespace Quendel
{
const Registered<BinaryChoicePopup> binaryChoicePopup;

void BinaryChoicePopup::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("titleLabel", _titleLabel)("messageLabel", _messageLabel)("buttonLabel", _buttonLabel);
    fields("confirmButton", _confirmButton)("cancelButton", _cancelButton)("warningIcon", _warningIcon);
    fields("calmIcon", _calmIcon);
}

void BinaryChoicePopup::SubscribeToEventsInternal()
{
    Listen(_confirmButton->onClick, &Controller(), &BinaryChoicePopupController::OnConfirmButtonClicked);
    Listen(_cancelButton->onClick, &Controller(), &BinaryChoicePopupController::OnCancelButtonClicked);
}

void BinaryChoicePopup::SetData(const BinaryChoice& choice)
{
    opensByItself = choice.opensByItself;
    const size_t lineEnd = choice.message.find('\n');
    // Without a title, "Saved\nAll is well" gives the title "Saved" and the message "All is well".
    // A single line stays the message, and the empty title is switched off.
    const bool lendsTitle = choice.title.empty() && lineEnd != std::string::npos;
    _titleLabel->SetText(lendsTitle ? choice.message.substr(0, lineEnd) : choice.title);
    _titleLabel->object.SetActive(!_titleLabel->GetText().empty());
    _messageLabel->SetText(lendsTitle ? choice.message.substr(lineEnd + 1) : choice.message);
    _buttonLabel->SetText(choice.buttonText);
    _confirmButton->SetStyle(choice.buttonStyle);
    _warningIcon->SetActive(choice.showWarningIcon && !choice.isCalm);
    _calmIcon->SetActive(choice.showWarningIcon && choice.isCalm);
}

Tween BinaryChoicePopupController::Show(BinaryChoice choice)
{
    _choice = std::move(choice);
    View().SetData(_choice);
    return ShowMenu();
}

Routine BinaryChoicePopupController::ShowInTurn(BinaryChoice choice)
{
    choice.opensByItself = true;
    while (IsInUse())
        co_await NextFrame();
    const Tween showing = Show(std::move(choice));
    // The tween keeps the wait going even in a frame in which the view is neither visible nor in
    // transition yet.
    while (showing || IsInUse())
        co_await NextFrame();
}
} // namespace Quendel
