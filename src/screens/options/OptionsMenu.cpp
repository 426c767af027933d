/*
 * Shows the player's identity and the switches for sound and sign-in, and carries a sign-in
 * through to a linked account. The view forwards its switches to the controller, whose Refresh
 * writes the state of the services back to the view. Switching sign-in on runs a chain:
 * Authenticate, then CheckLink, then UpdateLink if the account has no link yet, and after a
 * successful link a restart. Each later step starts from the answer to the one before, so the menu
 * may have changed in between.
 */
#include "screens/options/OptionsMenu.h"

#include "campus/profile/PlayerInfo.h"
#include "core-runtime/audio/Audio.h"
#include "core-runtime/kernel/RestartManager.h"
#include "core-runtime/logging/Debug.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/outside/support/Browser.h"
#include "engine/platform/Localization.h"
#include "engine/platform/Preferences.h"
#include "screens/rector/BannerSprites.h"
#include "server-client/CallFactory.h"
#include "server-client/ErrorCodes.h"
#include "services/sign-in/Authentication.h"
#include "services/support/HelpshiftProvider.h"
#include "services/user/AccountCalls.h"
#include "ui/buttons/ToggleButton.h"
#include "ui/popups/BinaryChoicePopup.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<OptionsMenu> optionsMenu;

constexpr std::string_view PLAYER_GUEST_NICK = "guest";

/// An empty tag after each "<" keeps what the player typed from being read as one.
std::string AsTyped(const std::string& text)
{
    return Replace(text, "<", "<<b></b>");
}
} // namespace

void OptionsMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("userID", _userID)("crestIcon", _crestIcon)("shieldIcon", _shieldIcon);
    fields("musicToogleButton", _musicToogleButton)("soundToogleButton", _soundToogleButton);
    fields("gameCenterRow", _gameCenterRow)("gameCenterToogleButton", _gameCenterToogleButton);
    fields("supportButton", _supportButton);
}

void OptionsMenu::SubscribeToEventsInternal()
{
    using Options = OptionsMenuController;
    Listen(_musicToogleButton->onValueChanged, &Controller(), &Options::SetMusicValue);
    Listen(_soundToogleButton->onValueChanged, &Controller(), &Options::SetSoundValue);
    Listen(_gameCenterToogleButton->onValueChanged, &Controller(), &Options::OnGameCenterToggleChangeValue);
    Listen(_supportButton->onClick, &Controller(), &Options::OnContactButtonClick);
}

void OptionsMenu::SetUser(const PlayerInfoModel& player, const std::string& userId)
{
    // A missing nick or the guest one gives way to the id. Only the nick goes through AsTyped, as
    // it is the player's own text.
    _userID->SetText(player.nick.empty() || player.nick == PLAYER_GUEST_NICK ? userId : AsTyped(player.nick));
    UI::ShowPicture(*_crestIcon, BannerSprites::Crest(player.crestIndex));
    UI::ShowPicture(*_shieldIcon, BannerSprites::Shield(player.shieldIndex));
}

void OptionsMenu::SetAudio(bool isMusicOn, bool isSoundOn)
{
    _musicToogleButton->UpdateSwitch(isMusicOn, true);
    _soundToogleButton->UpdateSwitch(isSoundOn, true);
}

void OptionsMenu::SetSignIn(bool isAvailable, bool isOn)
{
    // Where sign-in is not available, the whole row disappears and not just its switch.
    _gameCenterRow->SetActive(isAvailable);
    _gameCenterToogleButton->UpdateSwitch(isOn, true);
}

void OptionsMenuController::Inject(Container& container)
{
    container.Fill(_musicService, _soundService, _helpSystem, _browser, _userModel, _playerInfoService, _callFactory);
    container.Fill(_restartManager, _authenticationSystem, _preferences, _texts, _binaryChoicePopupController);
}

void OptionsMenuController::SubscribeToEventsInternal()
{
    Listen(_browser->onNotShown, this, &OptionsMenuController::OnHelpNotShown);
}

void OptionsMenuController::Refresh()
{
    // The services keep whether they are muted, the switches whether they are on, so the value is
    // turned round here and again in the setters.
    View().SetAudio(!_musicService->IsMuted(), !_soundService->IsMuted());
    View().SetUser(_playerInfoService->Model(), _userModel->id_user);
    // The switch follows the saved preference and does not ask whether a session is open right
    // now.
    View().SetSignIn(
        _authenticationSystem->IsAvailable(), _preferences->GetBool(IAuthenticationSystem::hasBeenAuthenticatedKey));
}

void OptionsMenuController::SetMusicValue(bool isOn)
{
    _musicService->SetMuted(!isOn);
}

void OptionsMenuController::SetSoundValue(bool isOn)
{
    _soundService->SetMuted(!isOn);
}

void OptionsMenuController::OnContactButtonClick()
{
    _helpSystem->ShowFAQS();
}

void OptionsMenuController::OnHelpNotShown(const std::string& path)
{
    // The subscription does not depend on the menu being open, so a browser failure at another
    // time must not bring up this popup.
    if (View().IsActive())
        _binaryChoicePopupController->Show({.title = _texts->Get("UI_SETTINGS_NO_BROWSER_TITLE"),
            .message = FormatText(_texts->Get("UI_SETTINGS_NO_BROWSER_FORMAT"), path),
            .buttonText = _texts->Get("UI_ACCEPT"),
            .isCalm = true});
}

void OptionsMenuController::OnGameCenterToggleChangeValue(bool isOn)
{
    Debug::Log(isOn ? "#SAVEPROGRESS# Authenticating..." : "#SAVEPROGRESS# Loging off...");
    if (isOn)
        return Authenticate();
    _authenticationSystem->SignOff();
    // Without this, the next Refresh could turn the switch on again, since it reads this
    // preference.
    _preferences->SetBool(IAuthenticationSystem::hasBeenAuthenticatedKey, false); // not every platform's does
}

void OptionsMenuController::Authenticate()
{
    // The answer may come after this controller is gone. Both callbacks therefore hold a Ref and
    // test it before use, where a plain pointer would dangle.
    const Ref<OptionsMenuController> self(this);
    const auto onSuccess = [self](const std::string&) {
        if (!self)
            return;
        // The switch is brought up to date before the link is checked, so it does not wait for the
        // server's answer.
        self->Refresh();
        self->CheckLink();
    };
    _authenticationSystem->Authenticate(onSuccess, [self](const std::string& message) {
        Debug::Log("OnSocialConnectButtonClick Authenticate error: " + message);
        // The player has already moved the switch; Refresh puts it back to what the preference
        // says.
        if (self)
            self->Refresh();
    });
}

// Here the call's success means that the account is already linked, which ends the chain with a
// message. The error for a link that does not exist is the way forward and leads to UpdateLink.
// Any other error is only logged, and no popup appears.
void OptionsMenuController::CheckLink()
{
    const auto call = _callFactory->Create<CallCheckLink>();
    call->SetId(_authenticationSystem->GetUserId());
    const auto onFail = [this](CallBase& failed) {
        Debug::Log("CheckLink error: " + std::to_string(failed.errorCode));
        if (failed.errorCode == ErrorCodes::SocialNetworkLinkDoesNotExist)
            UpdateLink();
    };
    call->Call(this, [this] { ShowLinkResult("UI_SETTINGS_ALREADY_LINKED_MESSAGE"); }, onFail);
}

void OptionsMenuController::UpdateLink()
{
    const auto call = _callFactory->Create<CallUpdateLink>();
    call->SetLink(_userModel->id_user, _authenticationSystem->GetUserId(), _authenticationSystem->SocialNetworkName());
    // Holds the manager itself and not this controller, so the popup can run it without touching
    // the controller.
    const auto restart = [manager = _restartManager] { manager->Restart(); };
    call->Call(
        this, [this, restart] { ShowLinkResult("UI_SETTINGS_SUCCESS_LINKED_MESSAGE", restart); },
        [this] { ShowLinkResult("UI_SETTINGS_FAIL_LINKED_MESSAGE"); });
}

// The callback serves both confirm and cancel, so after a successful link the restart follows
// whichever way the player answers. Without a callback the popup shows the warning icon, which is
// the case for a failed link and for one that already existed.
void OptionsMenuController::ShowLinkResult(const char* messageKey, std::function<void()> afterwards)
{
    _binaryChoicePopupController->Show({.title = _texts->Get("UI_SETTINGS_CONNECTION"),
        .message = _texts->Get(messageKey),
        .buttonText = _texts->Get("UI_ACCEPT"),
        .onConfirm = afterwards,
        .onCancel = afterwards,
        .showWarningIcon = !afterwards,
        .opensByItself = true});
}
} // namespace Quendel
