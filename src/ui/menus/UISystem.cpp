/*
 * Keeps the stack of open menus and carries them through their transitions. ShowMenu and HideMenu
 * change the stack in the call, and Begin records the sequence and locks the input. Callbacks
 * around the menu's own animation then switch its object, sort order, close event and focus, and
 * End unlocks the input once no record is left. Tick clears out destroyed menus before it handles
 * the back key and ticks the main menu and the top one. The main menu has a tween of its own and
 * uses neither the stack nor the lock.
 */
#include "ui/menus/UISystem.h"

#include "core-runtime/tasks/Task.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "ui/UITools.h"

#include <algorithm>
#include <ranges>

namespace Quendel
{
namespace
{
constexpr float roomForNotch = 80;

class TaskInitializeUi : public Task
{
    void DoStart() override
    {
        object.Services().Get<UISystem>().Initialize();
        Complete();
    }
};

const Registered<UISystem> uiSystem;
const Registered<TaskInitializeUi> taskInitializeUi;
} // namespace

UISystem::UISystem()
{
    object.Need<Canvas>();
}

void UISystem::Describe(Fields& fields)
{
    fields("menusInitialSortOrder", _menusInitialSortOrder)("menusContainer", _menusContainer);
    fields.Optional("topBar", _topBarRect).Optional("mainMenu", _mainMenu);
}

void UISystem::Install(Container& container)
{
    container.BindInstance(*this);
}

void UISystem::Inject(Container& container)
{
    _inputModule = &container.Get<FilteredInputModule>();
    _input = &container.Get<Input>();
    _screen = &container.Get<Screen>();
}

void UISystem::Initialize()
{
    _menusStack.clear();
    AdjustForNotch();
    InitializeInternal();
    if (!_mainMenu)
        return;
    _mainMenu->Initialize();
    // Otherwise a main menu whose object starts active would count as visible, and ShowMainMenu
    // would skip its animation.
    _mainMenu->HideInstantly();
}

void UISystem::Dispose()
{
    // A copy, since the stack is emptied before the menus are closed. A menu on its way out has
    // already left the stack and is added from its transition.
    std::vector<Menu*> open = MenusStack();
    for (const Transition& transition : _transitions)
        if (transition.menu && !IsOnStack(*transition.menu))
            open.push_back(transition.menu);
    // Comes before the hiding, so that no callback of a running sequence shows or focuses a menu
    // again.
    EndAll();
    _menusStack.clear();
    // With A and B on the stack and C leaving, the order is C, B, A.
    for (Menu* menu : open | std::views::reverse)
    {
        menu->onCloseButtonClicked.Forget(this);
        menu->LoseFocus();
        menu->HideInstantly();
        menu->object.SetActive(false);
    }
    DisposeInternal();
}

/// The input module outlives the scene.
void UISystem::OnDestroy()
{
    EndAll();
}

void UISystem::Tick(float deltaTime)
{
    ForgetDestroyedMenus();
    if (_input->WasPressed(Key::Back))
        OnBackKey();
    if (_mainMenu)
        _mainMenu->Tick(deltaTime);
    if (Menu* top = TopMostMenu())
        top->Tick(deltaTime);
    TickInternal(deltaTime);
}

void UISystem::ForgetDestroyedMenus()
{
    // A destroyed menu reads as null, so nullptr matches its transition. This has to happen even
    // if the stack lost nothing, or the input would stay locked.
    End(nullptr);
    if (std::erase_if(_menusStack, [](const Menu* menu) { return !menu; }) > 0)
        FocusTopMenu();
}

void UISystem::FocusTopMenu()
{
    // A top menu that is still moving gets its focus in FinishShowing.
    if (Menu* top = TopMostMenu(); top && !IsMoving(*top))
        top->GainFocus();
}

void UISystem::OnBackKey()
{
    // While a filter is on, the key counts only if the back button is what may be clicked.
    if (_inputModule->IsFilterEnabled() && _inputModule->clickableObject != InputConstants::BACK_BUTTON_NAME)
        return;
    if (Menu* top = TopMostMenu())
        top->OnAndroidBackButtonClicked();
    else
        ShowCloseGamePopup();
}

std::vector<Menu*> UISystem::MenusStack() const
{
    std::vector<Menu*> menus(_menusStack.begin(), _menusStack.end());
    std::erase(menus, nullptr);
    return menus;
}

Menu* UISystem::TopMostMenu() const
{
    for (Menu* menu : _menusStack | std::views::reverse)
        if (menu)
            return menu;
    return nullptr;
}

bool UISystem::IsOnStack(const Menu& menu) const
{
    return std::ranges::count(_menusStack, &menu, &Ref<Menu>::Get) > 0;
}

bool UISystem::IsMoving(const Menu& menu) const
{
    // The menu's own flag turns true with the first tween step; the list covers it from the call
    // on.
    const auto isOfMenu = [&](const Transition& transition) { return transition.menu == &menu; };
    return menu.IsTransitioning() || std::ranges::any_of(_transitions, isOfMenu);
}

Tween UISystem::Refusal(void (*log)(const std::string&), const std::string& why)
{
    return UI::Sequence(*this).AppendCallback([log, why] { log("#UI# Menu " + why); });
}

Tween UISystem::ShowMenu(Menu& menu)
{
    if (IsOnStack(menu) || menu.IsVisible())
        return Refusal(LogInfo, "is already somewhere in the menus stack. It can't be shown again.");
    if (IsMoving(menu))
        return Refusal(LogInfo, "is transitioning. The show commands will be ignored to not break the animations.");

    // Taken before the push, which makes the new menu the top one. It is held as a Ref because the
    // callback runs later, when the covered menu may be gone.
    const Ref<Menu> covered = TopMostMenu();
    _menusStack.emplace_back(&menu);
    LogInfo("#UI# Added menu " + menu.object.name + " into the menus stack.");
    return Begin(menu, UI::Sequence(menu))
        .AppendCallback([this, &menu, covered] { StartShowing(menu, covered); })
        .Append(menu.Show())
        .AppendCallback([this, &menu] { FinishShowing(menu); });
}

void UISystem::StartShowing(Menu& menu, Menu* covered)
{
    if (covered)
        covered->LoseFocus();
    menu.object.SetActive(true);
    // The first menu gets _menusInitialSortOrder, by default 100, and one opened over it 101.
    menu.ChangeSortOrder(
        UIConstants::UI_SORT_ORDER_LAYER, covered ? covered->SortingOrder() + 1 : _menusInitialSortOrder);
    OnMenuShowStarted(menu);
}

void UISystem::FinishShowing(Menu& menu)
{
    menu.onCloseButtonClicked.Call(this, &UISystem::OnMenuCloseButtonClicked);
    // Ends the transition before the focus is given, so that GainFocus and OnMenuShowFinished find
    // the menu at rest and CanHide can be true.
    End(&menu);
    if (&menu == TopMostMenu()) // another may have opened over it meanwhile
        menu.GainFocus();
    OnMenuShowFinished(menu);
}

Tween UISystem::HideMenu(Menu& menu)
{
    const std::string& name = menu.object.name;
    if (!IsOnStack(menu))
        return Refusal(LogError, name + " is not on the menus stack. Ignoring the hide command.");
    if (IsMoving(menu))
        return Refusal(LogError, name + " is transitioning. Ignoring hide command to avoid breaking the animations.");
    if (&menu != TopMostMenu())
        return Refusal(LogError,
            name +
                " is not the top most menu. Ignoring hide command. You should close menus in order from top to bottom.");

    // From here on the menu below is the top one, and a second HideMenu for this menu is refused
    // as not on the stack. Entries of destroyed menus go along with it.
    std::erase_if(_menusStack, [&](const Menu* other) { return !other || other == &menu; });
    LogInfo("#UI# Removed menu " + name + " from the menus stack");
    return Begin(menu, UI::Sequence(menu))
        .AppendCallback([this, &menu] { StartHiding(menu); })
        .Append(menu.Hide())
        .AppendCallback([this, &menu] { FinishHiding(menu); });
}

void UISystem::StartHiding(Menu& menu)
{
    menu.onCloseButtonClicked.Forget(this);
    menu.LoseFocus();
    OnMenuHideStarted(menu);
}

void UISystem::FinishHiding(Menu& menu)
{
    End(&menu); // first, so that whoever hears of it can set a filter of their own
    OnMenuHideFinished(menu);
    menu.object.SetActive(false);
    // The menu below gets its focus back only now, when the hide is over.
    FocusTopMenu();
}

void UISystem::HideTopMostMenu()
{
    if (Menu* top = TopMostMenu())
        HideMenu(*top);
}

void UISystem::OnMenuCloseButtonClicked(Menu* menu)
{
    // Closing goes from the top down, so a covered menu that raises its event must not take the
    // top one with it.
    if (menu != TopMostMenu())
        return LogError("#UI# Received close button event from a menu that's not at the top. Ignoring it.");
    LogInfo("#UI# Received close button event from the top most menu. Hiding it.");
    HideTopMostMenu();
}

Tween UISystem::Begin(Menu& menu, Tween sequence)
{
    _transitions.push_back({&menu, sequence});
    _inputModule->Lock();
    return sequence;
}

void UISystem::End(const Menu* menu)
{
    const auto isOver = [&](const Transition& transition) { return !transition.sequence || transition.menu == menu; };
    // Each Begin locks, but only the removal of the last transition unlocks: if two menus move,
    // the first to end leaves the lock on.
    if (std::erase_if(_transitions, isOver) == 0 || !_transitions.empty())
        return;
    // Someone may have set a filter of their own since the lock; that one stays.
    if (_inputModule && _inputModule->clickableObject == InputConstants::LOCK_ALL_FILTER)
        _inputModule->Unlock();
}

void UISystem::EndAll()
{
    _mainMenuTransition.Kill();
    for (const Transition& transition : _transitions)
        transition.sequence.Kill();
    // The killed sequences now test as false, which is how this call finds and removes them.
    End(nullptr);
}

void UISystem::ShowMainMenu(std::function<void()> onFinished)
{
    // Completing the earlier tween brings the main menu's visible flag up to date before it is
    // tested.
    _mainMenuTransition.Complete();
    if (_mainMenu->IsVisible())
    {
        if (onFinished)
            onFinished();
        return;
    }
    _mainMenuTransition = _mainMenu->Show().AppendCallback([this] { _mainMenu->GainFocus(); }).OnComplete(onFinished);
}

void UISystem::HideMainMenu(std::function<void()> onFinished)
{
    _mainMenuTransition.Complete();
    // Focus goes in the call, before the animation starts, so that its buttons stop reacting at
    // once.
    _mainMenu->LoseFocus();
    if (_mainMenu->IsVisible())
        _mainMenuTransition = _mainMenu->Hide().OnComplete(onFinished);
    else if (onFinished)
        onFinished();
}

bool UISystem::HasNotch(const Screen& screen)
{
    // On a screen 2000 high, the notch must be more than 100.
    return screen.notch > 0.05 * screen.size.y;
}

bool UISystem::IsScreenIphoneXResolution(const Screen& screen)
{
    // At 1000 by 2200 the limit is about 1017, so it is narrow enough; at 1080 by 1920 it is about
    // 887, so it isn't.
    return screen.size.x <= 0.4621 * screen.size.y;
}

void UISystem::AdjustForNotch()
{
    const bool hasNotch = HasNotch(*_screen);
    LogInfo(hasNotch ? "#UI# Adjusting UI for notch device." : "#UI# Adjusting ui for non-notch device.");
    _headerOffset = hasNotch ? 0 : roomForNotch;
    LogInfo("#UI# Applying header offset (0, " + NumberText(_headerOffset) + ")");
    if (_topBarRect)
        _topBarRect->SetAnchoredPosition({0, _headerOffset});
    LogInfo("#UI# Applying menus offset (0, " + NumberText(_headerOffset / 2) + ")"); // that of their area's middle
    ReachTopBar(*_menusContainer);
}

void UISystem::ReachTopBar(RectTransform& area) const
{
    area.Change([this](Placement& wanted) {
        wanted.x = {Distance(), Distance()};
        // The negative distance pushes the upper edge beyond the parent. An offset of 80 makes the
        // area 80 higher and so moves its middle up by 40.
        wanted.y = {Distance{0, -_headerOffset}, Distance()};
    });
}
} // namespace Quendel
