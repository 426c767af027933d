/*
 * Gives menus their sounds and movement, and closes them on a tap on the background. A show always
 * fades in and runs a MenuAnimation alongside if there is one; a hide uses the animation in place
 * of the fade. The instant variants reach the same end states without sound.
 */
#include "ui/shell/TavrinMenu.h"

#include "ui/TavrinSounds.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"
#include "ui/menus/MenuAnimation.h"

namespace Quendel
{
namespace
{
const Registered<TavrinMenu> tavrinMenu;

constexpr float secondsToNotice = 0.3f;
} // namespace

void TavrinMenu::Describe(Fields& fields)
{
    Menu::Describe(fields);
    fields("showHeader", _showHeader)("opensByItself", opensByItself)
        .Optional("backgroundCloseButton", _backgroundCloseButton);
}

void TavrinMenu::Initialize()
{
    // Asked before the base class initializes, so a repeated call leaves the animation alone.
    if (auto* animation = object.Find<MenuAnimation>(); animation && !IsInitialized())
        animation->Initialize();
    Menu::Initialize();
}

void TavrinMenu::Dispose()
{
    Menu::Dispose();
    if (auto* animation = object.Find<MenuAnimation>())
        animation->Dispose();
}

void TavrinMenu::SubscribeToOwnEvents()
{
    Menu::SubscribeToOwnEvents();
    if (_backgroundCloseButton)
        Listen(_backgroundCloseButton->onClick, [this] {
            // Read at the time of the tap, as a popup may set it anew for each question.
            if (!opensByItself)
                OnCloseButtonClicked();
        });
}

Tween TavrinMenu::ShowInternal()
{
    UI::PlaySound(*this, TavrinSounds::POPUP_APPEAR);
    _canvasGroup.alpha = 1;
    const Tween showing = UIAnimations::FadeIn(_canvasGroup);
    if (auto* animation = object.Find<MenuAnimation>())
        showing.Insert(0, animation->Show());
    // The pause belongs to the show, so the menu counts as moving for 0.3 seconds longer and a tap
    // meant for what was there before doesn't hit its buttons.
    return opensByItself ? showing.AppendInterval(secondsToNotice) : showing;
}

Tween TavrinMenu::HideInternal()
{
    UI::PlaySound(*this, TavrinSounds::POPUP_DISAPPEAR);
    auto* animation = object.Find<MenuAnimation>();
    return animation ? animation->Hide() : UIAnimations::FadeOut(_canvasGroup);
}

void TavrinMenu::ShowInstantlyInternal()
{
    object.SetActive(true);
    _canvasGroup.alpha = 1;
    if (auto* animation = object.Find<MenuAnimation>()) // its last hide has left the content switched off
        animation->Show().Complete();
}

void TavrinMenu::HideInstantlyInternal()
{
    object.SetActive(false);
    // The next ordinary show sets alpha to 1 again before it fades in.
    _canvasGroup.alpha = 0;
}
} // namespace Quendel
