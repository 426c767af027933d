#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class ChoicePopupController;
class Image;
class Text;

struct Choice
{
    std::string title;
    std::string message;
    std::string rejectText;
    std::string acceptText;
    /// Each is called when the popup has closed. The back key calls neither.
    std::function<void()> onConfirm;
    std::function<void()> onCancel;
    bool showIcon = true;
    std::string icon; // without one, that of the template
};

/// A question that opens by itself, with a button for yes and one for no. Its part `rejectButton` is optional.
class ChoicePopup : public MenuView<ChoicePopupController>
{
public:
    void SetData(const Choice& choice);

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;

    Ref<Text> _titleLabel;
    Ref<Text> _messageLabel;
    Ref<Text> _rejectButtonLabel;
    Ref<Text> _acceptButtonLabel;
    Ref<TavrinButton> _rejectButton;
    Ref<TavrinButton> _confirmButton;
    Ref<GameObject> _iconGroup;
    Ref<Image> _popupIcon;
    std::string _defaultPopupIconSprite;
};

class ChoicePopupController : public MenuController<ChoicePopup>
{
public:
    Tween Show(Choice choice);

    void OnConfirmButtonClicked() { HideMenu().OnComplete(_choice.onConfirm); }
    void OnCancelButtonClicked() { HideMenu().OnComplete(_choice.onCancel); }

private:
    Choice _choice;
};
} // namespace Quendel
