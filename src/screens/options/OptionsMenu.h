#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BinaryChoicePopupController;
class Browser;
class CallFactory;
class HelpshiftProvider;
class IAuthenticationSystem;
class Image;
class Localization;
class MusicService;
class OptionsMenuController;
struct PlayerInfoModel;
class PlayerInfoService;
class Preferences;
class RestartManager;
class SoundService;
class Text;
class ToggleButton;
class UserModel;

/// Who plays, the switches for music, sounds and the platform's account, and the way to the help.
class OptionsMenu : public MenuView<OptionsMenuController>
{
public:
    /// The id stands in for a campus that has no name yet.
    void SetUser(const PlayerInfoModel& player, const std::string& userId);
    void SetAudio(bool isMusicOn, bool isSoundOn);
    void SetSignIn(bool isAvailable, bool isOn);

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;

    Ref<Text> _userID;
    Ref<Image> _crestIcon;
    Ref<Image> _shieldIcon;
    Ref<ToggleButton> _musicToogleButton;
    Ref<ToggleButton> _soundToogleButton;
    Ref<GameObject> _gameCenterRow;
    Ref<ToggleButton> _gameCenterToogleButton;
    Ref<TavrinButton> _supportButton;
};

class OptionsMenuController : public MenuController<OptionsMenu>
{
public:
    void SetMusicValue(bool isOn);
    void SetSoundValue(bool isOn);
    void OnGameCenterToggleChangeValue(bool isOn);
    void OnContactButtonClick();

private:
    void Inject(Container& container) override;
    void SubscribeToEventsInternal() override;
    void PreShow() override { Refresh(); }
    void Refresh();
    void OnHelpNotShown(const std::string& path);
    void Authenticate();
    /// Links the platform's account to this campus, unless it belongs to one already.
    void CheckLink();
    void UpdateLink();
    /// With something to do afterwards, it is good news.
    void ShowLinkResult(const char* messageKey, std::function<void()> afterwards = {});

    MusicService* _musicService = nullptr;
    SoundService* _soundService = nullptr;
    HelpshiftProvider* _helpSystem = nullptr;
    Browser* _browser = nullptr;
    UserModel* _userModel = nullptr;
    PlayerInfoService* _playerInfoService = nullptr;
    CallFactory* _callFactory = nullptr;
    RestartManager* _restartManager = nullptr;
    IAuthenticationSystem* _authenticationSystem = nullptr;
    Preferences* _preferences = nullptr;
    Localization* _texts = nullptr;
    BinaryChoicePopupController* _binaryChoicePopupController = nullptr;
};
} // namespace Quendel
