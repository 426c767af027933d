#pragma once

#include "ui/start/LoadingScreen.h"

namespace Quendel
{
class Text;

/// Covers the boot: the game's name, how far the first scene is loaded, a tip that changes, the version and the
/// player's id. It is complete from its first frame, before anybody has logged in or initialised it.
class SplashScreen : public LoadingScreen
{
public:
    /// A line on the progress bar, for whoever downloads something.
    Ref<Text> downloadingText;

    /// What a boot task does after the login: shows the player's id, and the screen if it isn't up, and takes the
    /// focus.
    void Refresh();
    /// Asks the kernel for the first scene of the game.
    void OnEnterButtonClick();

    void ChangeTipForRandomTip();
    Tween ChangeRandomTipAnimated();

private:
    void Describe(Fields& fields) override;
    void Awake() override;
    void Update(float seconds) override;

    void InitializeInternal() override;
    void PreShow() override {}
    Tween ShowInternal() override;
    Tween HideInternal() override;
    void HideInstantlyInternal() override;
    Tween ScaleAreasOut(float duration);

    Ref<CanvasGroup> _progressBarArea;
    Ref<CanvasGroup> _tipArea;
    Ref<CanvasGroup> _versionArea;
    Ref<Text> _versionLabel;
    Ref<Text> _userIdLabel;
    Ref<Text> _tipLabel;
    int _tipsCount = 17;
    float _secondsBetweenTips = 5;

    SceneModel* _sceneModel = nullptr;
    float _secondsSinceLastTip = 0;
    Tween _tipChange;
};
} // namespace Quendel
