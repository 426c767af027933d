/*
 * Shows a question with an icon and up to two buttons, and reports the one that was clicked. The
 * controller stores the question before showing it, since its callbacks are needed only when a
 * click has hidden the menu.
 */
#include "ui/popups/ChoicePopup.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"

namespace Quendel
{
const Registered<ChoicePopup> choicePopup;

void ChoicePopup::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("titleLabel", _titleLabel)("messageLabel", _messageLabel)("iconGroup", _iconGroup)("popupIcon", _popupIcon);
    fields("confirmButton", _confirmButton)("acceptButtonLabel", _acceptButtonLabel);
    fields.Optional("rejectButton", _rejectButton).Optional("rejectButtonLabel", _rejectButtonLabel);
}

void ChoicePopup::InitializeInternal()
{
    // Has to be read before SetData first replaces the sprite. A question without an icon gets
    // this one back, not the icon of the question before.
    _defaultPopupIconSprite = _popupIcon->Sprite();
}

void ChoicePopup::SubscribeToEventsInternal()
{
    Listen(_confirmButton->onClick, &Controller(), &ChoicePopupController::OnConfirmButtonClicked);
    // A template may leave this button out, so it is checked before use.
    if (_rejectButton)
        Listen(_rejectButton->onClick, &Controller(), &ChoicePopupController::OnCancelButtonClicked);
}

void ChoicePopup::SetData(const Choice& choice)
{
    _titleLabel->SetText(choice.title);
    _messageLabel->SetText(choice.message);
    _acceptButtonLabel->SetText(choice.acceptText);
    if (_rejectButtonLabel)
        _rejectButtonLabel->SetText(choice.rejectText);
    _iconGroup->SetActive(choice.showIcon);
    _popupIcon->SetSprite(choice.icon.empty() ? _defaultPopupIconSprite : choice.icon);
}

Tween ChoicePopupController::Show(Choice choice)
{
    _choice = std::move(choice);
    View().SetData(_choice);
    return ShowMenu();
}
} // namespace Quendel
