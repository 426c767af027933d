#pragma once

#include "ui/UIAnimations.h"
#include "ui/menus/Menu.h"

namespace Quendel
{
/// A menu that is hidden by being transparent.
class FadingMenu : public Menu
{
    void ShowInstantlyInternal() override { _canvasGroup.alpha = 1; }
    void HideInstantlyInternal() override { _canvasGroup.alpha = 0; }
};

/// One that slides in from below.
class RisingMenu : public FadingMenu
{
    static constexpr float below = -200;

    Tween ShowInternal() override { return UIAnimations::AppearVertical(_canvasGroup, below, 0); }
    Tween HideInternal() override { return UIAnimations::DisappearVertical(_canvasGroup, 0, below); }
};
} // namespace Quendel
