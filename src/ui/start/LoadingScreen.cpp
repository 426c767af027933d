/*
 * Lays an opaque screen with a progress bar over a change of scene. Cover switches the object on
 * and shows it, PostShow reports that to the kernel if there is one, and Uncover switches the
 * object off once the hide has completed. Both animations are empty sequences, so neither adds a
 * fade.
 */
#include "ui/start/LoadingScreen.h"

#include "engine/canvas/Slider.h"
#include "ui/UITools.h"

namespace Quendel
{
const Registered<LoadingScreen> loadingScreen;

void LoadingScreen::Describe(Fields& fields)
{
    Menu::Describe(fields);
    fields("progressBar", _progressBar);
}

float LoadingScreen::Progress() const
{
    return _progressBar->Value();
}

void LoadingScreen::SetProgress(float progress)
{
    _progressBar->SetValue(progress);
}

void LoadingScreen::Cover()
{
    object.SetActive(true);
    // Set by hand, because ShowInternal leaves the alpha as it is.
    _canvasGroup.alpha = 1;
    Show();
}

void LoadingScreen::Uncover()
{
    Hide().OnComplete([this] { object.SetActive(false); });
}

Tween LoadingScreen::ShowInternal()
{
    return UI::Sequence(*this);
}

Tween LoadingScreen::HideInternal()
{
    return UI::Sequence(*this);
}

void LoadingScreen::PostShow()
{
    if (auto* kernel = object.Services().Find<Kernel>())
        kernel->MarksLoadingScreenAsShown();
}
} // namespace Quendel
