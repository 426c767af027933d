/*
 * Ties a controller's subscriptions to its menu: ShowMenu sets them up and the menu's onPreHide
 * drops them, so an animated and an instant hide both end them.
 */
#include "ui/menus/MenuController.h"

#include "ui/UITools.h"

namespace Quendel
{
void MenuControllerBase::Initialize(Menu& menu, UISystem& system)
{
    _menu = &menu;
    uiSystem = &system;
    menu.onPreHide.Call(this, [this] {
        UnSubscribeToEvents();
        PreHide();
    });
    menu.onPostHide.Call(this, [this] { PostHide(); });
    menu.Initialize();
    InitializeInternal();
}

void MenuControllerBase::Dispose()
{
    UnSubscribeToEvents();
    DisposeInternal();
    _menu->Dispose();
}

Tween MenuControllerBase::ShowMenu()
{
    PreShow();
    SubscribeToEvents();
    return UI::Sequence(*_menu).Append(uiSystem->ShowMenu(*_menu)).AppendCallback([this] { PostShow(); });
}

void MenuControllerBase::ShowOrReturnTo()
{
    // One step per call: with A, B and C open, asking for A sends the back click to C alone.
    if (!uiSystem->IsOnStack(*_menu))
        ShowMenu();
    else if (uiSystem->TopMostMenu() != _menu)
        uiSystem->TopMostMenu()->OnAndroidBackButtonClicked();
}

Tween MenuControllerBase::HideMenu()
{
    return uiSystem->HideMenu(*_menu);
}
} // namespace Quendel
