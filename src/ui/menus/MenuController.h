#pragma once

#include "engine/objects/Service.h"
#include "ui/menus/UISystem.h"

namespace Quendel
{
/// What all controllers of menus share. Derive from MenuController.
class MenuControllerBase : public Service, public Subscriber
{
public:
    /// The UI system does this for each of its menus.
    void Initialize(Menu& menu, UISystem& system);
    void Dispose();

    /// The controller is subscribed until the menu begins to leave. To go on when it has closed:
    /// `HideMenu().OnComplete(…)`.
    Tween ShowMenu();
    Tween HideMenu();
    /// For a button of the header, which lies over all menus: if the menu is open already, the one above it goes back.
    void ShowOrReturnTo();

protected:
    virtual void InitializeInternal() {}
    virtual void DisposeInternal() {}
    // These also run when the UI system refuses the call.
    virtual void PreShow() {}
    virtual void PostShow() {}
    // These run however the menu closes, just after the view's own.
    virtual void PreHide() {}
    virtual void PostHide() {}

    Ref<UISystem> uiSystem;

private:
    template <class T>
    friend class MenuController;

    Ref<Menu> _menu;
};

/// The service behind a screen: it holds what the screen needs of the game, decides what the player's actions do, and
/// opens and closes it. Others ask the container for it. src/ui/README.md shows a whole screen.
template <class T>
class MenuController : public MenuControllerBase
{
public:
    T& View() const { return static_cast<T&>(*_menu); }
};
} // namespace Quendel
