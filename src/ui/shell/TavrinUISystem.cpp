/*
 * Runs the menus of one UI: it sets them up and tears them down, orders the header among them and
 * passes clock calls on. A menu that starts to show can raise the header, and a finished hide
 * works the header's order out again from the stack. Setup and teardown choose between controller
 * and menu through the same ControllerOf, so the two stay paired. Clock calls go through PassOn,
 * which drops them when there is no fitting menu.
 */
#include "ui/shell/TavrinUISystem.h"

#include "engine/time/Frames.h"
#include "ui/UITools.h"
#include "ui/dialog/DialogService.h"
#include "ui/popups/BinaryChoicePopup.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
const Registered<TavrinUISystem> tavrinUISystem;

/// Over the HUD, under the first menu.
constexpr int usualHeaderOrder = 99;

void PassOn(Menu* menu, void (TavrinMenu::*what)(int), int unifiedTime)
{
    // The cast of a null menu is null too, so callers can pass MainMenu() and TopMostMenu()
    // unchecked.
    if (auto* told = dynamic_cast<TavrinMenu*>(menu))
        (told->*what)(unifiedTime);
}

MenuControllerBase* ControllerOf(Menu* menu)
{
    auto* view = dynamic_cast<TavrinMenu*>(menu);
    return view ? view->FindController() : nullptr;
}
} // namespace

void TavrinUISystem::Install(Container& container)
{
    UISystem::Install(container);
    container.BindInstance(*this);
}

void TavrinUISystem::AdjustForNotch()
{
    UISystem::AdjustForNotch();
    if (MainMenu())
        ReachTopBar(MainMenu()->rect);
}

void TavrinUISystem::InitializeInternal()
{
    SetHeaderOrder(usualHeaderOrder);
    _header = _topBarRect ? _topBarRect->object.Find<BaseWidget>() : nullptr;
    if (_header)
        _header->Initialize();
    for (Menu* menu : object.FindAll<Menu>(Which::All))
        if (MenuControllerBase* controller = ControllerOf(menu))
            controller->Initialize(*menu, *this);
        else
            menu->Initialize();
}

void TavrinUISystem::DisposeInternal()
{
    if (_header)
        _header->Dispose();
    for (Menu* menu : object.FindAll<Menu>(Which::All))
    {
        // Tested before ControllerOf, so that no controller is looked up for a menu that was not
        // set up.
        if (!menu->IsInitialized())
            continue;
        if (MenuControllerBase* controller = ControllerOf(menu))
            controller->Dispose();
        else
            menu->Dispose();
    }
}

void TavrinUISystem::TickInternal(float deltaTime)
{
    if (_header)
        _header->Tick(deltaTime);
}

void TavrinUISystem::OnMenuHideFinished(Menu& menu)
{
    // Starts from the usual order, since the hidden menu may be the one that had raised the
    // header. The stack runs from bottom to top, so the highest menu that wants the header has the
    // last word: with one at 100 that wants it and one at 110 that doesn't, the header ends at
    // 101.
    SetHeaderOrder(usualHeaderOrder);
    for (Menu* open : MenusStack())
        RaiseHeaderFor(open);
    onMenuClosed(&menu);
    // Asked after the listeners have run, since one of them may have changed the stack.
    if (!TopMostMenu() && MainMenu())
        MainMenu()->GainFocus();
}

void TavrinUISystem::RaiseHeaderFor(Menu* menu)
{
    if (const auto* view = dynamic_cast<TavrinMenu*>(menu); view && view->ShowHeader())
        SetHeaderOrder(menu->SortingOrder() + 1);
}

void TavrinUISystem::SetHeaderOrder(int order)
{
    if (!_topBarRect)
        return;
    Canvas& canvas = _topBarRect->object.Need<Canvas>();
    canvas.overrideSorting = true;
    canvas.sortingOrder = order;
}

Menu* TavrinUISystem::NextMenuInStack() const
{
    const std::vector<Menu*> menus = MenusStack();
    // size() is unsigned, so with fewer than two menus the subtraction would wrap round.
    return menus.size() < 2 ? nullptr : menus[menus.size() - 2];
}

void TavrinUISystem::OnGameDayElapsed(int unifiedTime)
{
    PassOn(MainMenu(), &TavrinMenu::OnGameDayElapsed, unifiedTime);
    PassOn(TopMostMenu(), &TavrinMenu::OnGameDayElapsed, unifiedTime);
}

void TavrinUISystem::OnGameHourElapsed(int unifiedTime)
{
    PassOn(MainMenu(), &TavrinMenu::OnGameHourElapsed, unifiedTime);
    PassOn(TopMostMenu(), &TavrinMenu::OnGameHourElapsed, unifiedTime);
}

void TavrinUISystem::OnGameMinuteElapsed(int unifiedTime)
{
    PassOn(TopMostMenu(), &TavrinMenu::OnGameMinuteElapsed, unifiedTime);
}

void TavrinUISystem::ShowCloseGamePopup()
{
    Container& services = object.Services();
    if (const auto* dialog = services.Find<DialogService>(); dialog && (dialog->IsVisible() || dialog->IsAsking()))
        return;
    // The confirm action holds Frames and not this system, so Frames has to outlive the popup.
    services.Get<BinaryChoicePopupController>().Show({
        .message = UI::Translate(*this, "UI_QUIT_DESC"),
        .buttonText = UI::Translate(*this, "UI_OK"),
        .onConfirm = [&frames = services.Get<Frames>()] { frames.Quit(); },
        .isCalm = true,
    });
}
} // namespace Quendel
