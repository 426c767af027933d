#pragma once

#include "ui/menus/Menu.h"

namespace Quendel
{
class ButtonBase;
class Text;

/// A popup of the start scene, outside the menu stack: its owner shows it and gives it the focus. It stays up.
class LoginPopup : public Menu
{
protected:
    void Describe(Fields& fields) override;

private:
    Tween ShowInternal() override;
    Tween HideInternal() override;

    Ref<CanvasGroup> _contentArea;
};

/// Says why the game can't log in, and what to do.
class LoginErrorPopup : public LoginPopup
{
public:
    void SetData(int errorCode);
    /// Instead of the connection.
    void BlameFile(const std::string& path);

private:
    void Describe(Fields& fields) override;

    std::string _messageKey = "UI_LOGIN_ERROR_MESSAGE"; // another game has its own words
    Ref<Text> _errorMessageLabel;
    Ref<Text> _errorCodeLabel;
};

/// The server wants a newer game. Its button opens the game's page in the store, if the settings name one.
class NewVersionPopup : public LoginPopup
{
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void InitializeInternal() override;
    void OnDownloadButtonClicked();
    const std::string& StoreAddress() const;

    Ref<ButtonBase> _downloadButton;
};
} // namespace Quendel
