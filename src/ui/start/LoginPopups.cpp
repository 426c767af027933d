/*
 * Shows the popups that stop a login: one explains an error, the other asks for a newer game. Both
 * take their fade and bounce from LoginPopup and extend its Describe, which has to be called for
 * the content area to be bound. The error popup is filled from outside through SetData and
 * BlameFile, while the version popup reads its store address from the settings.
 */
#include "ui/start/LoginPopups.h"

#include "core-runtime/kernel/KernelSettings.h"
#include "engine/canvas/Text.h"
#include "engine/outside/support/Browser.h"
#include "engine/platform/Files.h"
#include "engine/platform/Localization.h"
#include "engine/platform/Settings.h"
#include "server-client/ErrorCodes.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"
#include "ui/buttons/ButtonBase.h"

namespace Quendel
{
using namespace UIAnimations;

const Registered<LoginErrorPopup> loginErrorPopup;
const Registered<NewVersionPopup> newVersionPopup;

void LoginPopup::Describe(Fields& fields)
{
    Menu::Describe(fields);
    fields("contentArea", _contentArea);
}

Tween LoginPopup::ShowInternal()
{
    // Lets the fade start from nothing, whatever alpha the popup had before.
    _canvasGroup.alpha = 0;
    return UI::Sequence(*this).Append(FadeIn(_canvasGroup)).Join(BouncyScaleIn(*_contentArea));
}

Tween LoginPopup::HideInternal()
{
    return UI::Sequence(*this).Append(FadeOut(_canvasGroup)).Join(BouncyScaleOut(*_contentArea));
}

void LoginErrorPopup::Describe(Fields& fields)
{
    LoginPopup::Describe(fields);
    fields("errorMessageLabel", _errorMessageLabel)("errorCodeLabel", _errorCodeLabel)("messageKey", _messageKey);
}

void LoginErrorPopup::SetData(int errorCode)
{
    const bool isDiskFull = object.Services().Get<Files>().IsFull(); // where the game's own server keeps its records
    // A full disk wins over any error code, and only then does a proxy error win over the general
    // message. The code itself is displayed in all three cases.
    _errorMessageLabel->SetLabel(isDiskFull       ? "UI_DISK_FULL_MESSAGE"
            : errorCode == ErrorCodes::ProxyError ? "UI_PROXY_ERROR"
                                                  : _messageKey);
    _errorCodeLabel->SetText(FormatText(UI::Translate(*this, "UI_LOGIN_ERROR_FORMAT"), errorCode));
}

// Replaces only the message and leaves the code label alone. Call it after SetData, which would
// otherwise write its own message over this one. The text is already translated and filled in,
// hence SetText where SetData hands a key to SetLabel.
void LoginErrorPopup::BlameFile(const std::string& path)
{
    _errorMessageLabel->SetText(FormatText(UI::Translate(*this, "UI_SAVE_UNOPENED_MESSAGE"), path));
}

void NewVersionPopup::Describe(Fields& fields)
{
    LoginPopup::Describe(fields);
    fields("downloadButton", _downloadButton);
}

void NewVersionPopup::SubscribeToEventsInternal()
{
    Listen(_downloadButton->onClick, this, &NewVersionPopup::OnDownloadButtonClicked);
}

void NewVersionPopup::InitializeInternal()
{
    // Decided once, at initialisation: an address that is set later doesn't bring the button back.
    _downloadButton->object.SetActive(!StoreAddress().empty());
}

void NewVersionPopup::OnDownloadButtonClicked()
{
    object.Services().Get<Browser>().Open(StoreAddress());
}

const std::string& NewVersionPopup::StoreAddress() const
{
    return object.Services().Get<Settings>().Get<GameSettings>().URL_GOOGLE_PLAY;
}
} // namespace Quendel
