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
} // namespace

void TavrinMenu::Describe(Fields& fields)
{
    Menu::Describe(fields);
    fields("showHeader", _showHeader).Optional("backgroundCloseButton", _backgroundCloseButton);
}

void TavrinMenu::Initialize()
{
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
        Listen(_backgroundCloseButton->onClick, [this] { OnCloseButtonClicked(); });
}

Tween TavrinMenu::ShowInternal()
{
    UI::PlaySound(*this, TavrinSounds::POPUP_APPEAR);
    _canvasGroup.alpha = 1;
    const Tween fade = UIAnimations::FadeIn(_canvasGroup);
    auto* animation = object.Find<MenuAnimation>();
    return animation ? fade.Insert(0, animation->Show()) : fade;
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
    _canvasGroup.alpha = 0;
}
} // namespace Quendel
