/*
 * Runs the splash screen, whose tips and version are up from Awake on, while the scene to load and
 * the player's id come only with initialisation. Refresh initialises it and plays the entrance if
 * the screen isn't visible. Update then moves the bar along with the scene's load progress and
 * changes the tip at intervals. The entrance, the exit and the change of a tip all scale the tip
 * area, so they must not overlap.
 */
#include "screens/splash/SplashScreen.h"

#include "engine/canvas/Text.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/platform/Settings.h"
#include "server-client/UserModel.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

namespace Quendel
{
using namespace UIAnimations;

namespace
{
const Registered<SplashScreen> splashScreen;

constexpr int firstSceneId = 1;
constexpr float versionShownX = -90;
} // namespace

void SplashScreen::Describe(Fields& fields)
{
    LoadingScreen::Describe(fields);
    fields("progressBarArea", _progressBarArea)("tipArea", _tipArea)("versionArea", _versionArea);
    fields("versionLabel", _versionLabel)("userIdLabel", _userIdLabel)("tipLabel", _tipLabel);
    fields("downloadingText", downloadingText)("tipsCount", _tipsCount)("secondsBetweenTips", _secondsBetweenTips);
}

void SplashScreen::Awake()
{
    _versionLabel->SetText(NumberText(object.Services().Get<Settings>().Get<GameSettings>().APP_VERSION));
    // Puts the version where the entrance would leave it, since a screen that is visible from the
    // start plays none.
    _versionArea->rect.SetAnchoredPosition({versionShownX, 0});
    ChangeTipForRandomTip();
}

void SplashScreen::InitializeInternal()
{
    _sceneModel = object.Services().Get<Settings>().Get<KernelSettings>().GetSceneById(firstSceneId);
    _userIdLabel->SetText(object.Services().Get<UserModel>().id_user);
}

void SplashScreen::Refresh()
{
    Initialize();
    // A visible screen skips this, or its areas would shrink and grow again before the player's
    // eyes.
    if (!IsVisible())
    {
        HideInstantly();
        Show();
    }
    GainFocus();
}

void SplashScreen::OnEnterButtonClick()
{
    object.Services().Get<Kernel>().EnterScene(firstSceneId);
}

void SplashScreen::Update(float seconds)
{
    // The larger value wins, so the bar never falls back.
    if (_sceneModel) // the kernel sets it back to 0 when it is done
        SetProgress(std::max(Progress(), _sceneModel->loadProgress));
    _secondsSinceLastTip += seconds;
    // The time goes on counting during a transition, so an overdue tip changes as soon as that
    // ends.
    if (_secondsSinceLastTip < _secondsBetweenTips || IsTransitioning())
        return;
    _secondsSinceLastTip = 0;
    ChangeRandomTipAnimated();
}

void SplashScreen::ChangeTipForRandomTip()
{
    // The upper bound is exclusive: a count of 17 gives UI_TIP_1 to UI_TIP_17.
    _tipLabel->SetLabel("UI_TIP_" + std::to_string(object.Services().Get<Random>().Integer(1, _tipsCount + 1)));
}

Tween SplashScreen::ChangeRandomTipAnimated()
{
    // The text is swapped while the area is scaled out, so the change itself isn't seen.
    return _tipChange = UI::Sequence(*this)
                            .Append(BouncyScaleOut(*_tipArea))
                            .AppendCallback([this] { ChangeTipForRandomTip(); })
                            .Append(BouncyScaleIn(*_tipArea));
}

Tween SplashScreen::ScaleAreasOut(float duration)
{
    // A tip change still running would scale the tip area against this sequence.
    _tipChange.Kill();
    return UI::Sequence(*this)
        .Append(BouncyScaleOut(*_progressBarArea, usualBounciness, duration))
        .Join(BouncyScaleOut(*_tipArea, usualBounciness, duration));
}

Tween SplashScreen::ShowInternal()
{
    // The areas shrink in no time, so that they are gone before the picture fades in and can then
    // grow one after the other.
    return ScaleAreasOut(0)
        .Append(FadeIn(_canvasGroup))
        .Append(BouncyScaleIn(*_progressBarArea))
        .Append(BouncyScaleIn(*_tipArea))
        .Join(AppearHorizontal(*_versionArea, 0, versionShownX));
}

Tween SplashScreen::HideInternal()
{
    return ScaleAreasOut(usualDuration).AppendInterval(usualDuration).Append(FadeOut(_canvasGroup));
}

/// The picture stays.
void SplashScreen::HideInstantlyInternal()
{
    // Complete takes the sequence to its end at once, without waiting for a frame.
    ScaleAreasOut(0)
        .Join(FadeIn(_canvasGroup, 0))
        .Join(DisappearHorizontal(*_versionArea, versionShownX, 0, 0))
        .Complete();
}
} // namespace Quendel
