#pragma once

#include "ui/menus/Menu.h"

#include <functional>

namespace Quendel
{
class FilteredInputModule;
class Input;
struct Screen;

/// Decides which menu is on the screen. Menus open on a stack and close from its top; the top one has the focus and
/// gets the back key, and nothing can be clicked while one moves. The main menu, the HUD, lies below the stack.
///
/// It is the root of a canvas and binds itself for its scene. Its parts are `menusContainer` and, if there are any,
/// `mainMenu` and `topBar`. Whoever owns it initialises and ticks it.
class UISystem : public UIComponent
{
public:
    UISystem();

    /// Leaves the main menu hidden.
    void Initialize();
    /// Closes at once whatever is open or moving.
    void Dispose();
    void Tick(float deltaTime);

    /// The stack changes and input is locked in the call; the animation starts with the next tween step. A call that
    /// can't be followed, such as for a menu that still moves, gives a sequence that only logs why.
    Tween ShowMenu(Menu& menu);
    Tween HideMenu(Menu& menu);
    void HideTopMostMenu();
    /// It is on top and doesn't move.
    bool CanHide(const Menu& menu) const { return &menu == TopMostMenu() && !IsMoving(menu); }
    /// None is open, comes or goes.
    bool IsIdle() const { return !TopMostMenu() && _transitions.empty(); }

    /// Each first brings a show or hide of the main menu that is under way to its end.
    void ShowMainMenu(std::function<void()> onFinished = nullptr);
    void HideMainMenu(std::function<void()> onFinished = nullptr);

    /// From the bottom up.
    std::vector<Menu*> MenusStack() const;
    /// From the call that shows it to the one that hides it.
    bool IsOnStack(const Menu& menu) const;
    // These may be none.
    Menu* TopMostMenu() const;
    Menu* MainMenu() const { return _mainMenu; }

    /// More than a twentieth of the screen's height is covered.
    static bool HasNotch(const Screen& screen);
    /// It is as narrow as the phones that have one.
    static bool IsScreenIphoneXResolution(const Screen& screen);

protected:
    void Describe(Fields& fields) override;
    void Install(Container& container) override;
    void Inject(Container& container) override;

    /// Screens leave their top empty for a notch. Where there is none, they move up by that.
    virtual void AdjustForNotch();
    /// Makes it as high as the screen, and so much more as the top bar has moved up.
    void ReachTopBar(RectTransform& area) const;

    virtual void InitializeInternal() {}
    virtual void DisposeInternal() {}
    virtual void TickInternal(float) {}
    virtual void OnMenuShowStarted(Menu&) {}
    virtual void OnMenuShowFinished(Menu&) {}
    virtual void OnMenuHideStarted(Menu&) {}
    virtual void OnMenuHideFinished(Menu&) {}
    /// The back key was pressed while no menu is open.
    virtual void ShowCloseGamePopup() {}

    Ref<RectTransform> _menusContainer;
    Ref<RectTransform> _topBarRect;

private:
    /// A show or a hide, from the call that asked for it to its end.
    struct Transition
    {
        Ref<Menu> menu;
        Tween sequence;
    };

    void OnDestroy() override;

    void StartShowing(Menu& menu, Menu* covered);
    void FinishShowing(Menu& menu);
    void StartHiding(Menu& menu);
    void FinishHiding(Menu& menu);
    Tween Begin(Menu& menu, Tween sequence);
    /// Ends the transition of this menu, and of any that was destroyed. The last one unlocks the input.
    void End(const Menu* menu);
    void EndAll();
    bool IsMoving(const Menu& menu) const;
    Tween Refusal(void (*log)(const std::string&), const std::string& why);

    void OnMenuCloseButtonClicked(Menu* menu);
    void OnBackKey();
    void ForgetDestroyedMenus();
    void FocusTopMenu();

    Ref<FilteredInputModule> _inputModule;
    const Input* _input = nullptr;
    const Screen* _screen = nullptr;
    int _menusInitialSortOrder = 100;
    Ref<Menu> _mainMenu;

    std::vector<Ref<Menu>> _menusStack;
    std::vector<Transition> _transitions;
    Tween _mainMenuTransition;
    float _headerOffset = 0;
};
} // namespace Quendel
