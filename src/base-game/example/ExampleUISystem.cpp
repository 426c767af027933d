#include "base-game/example/ExampleUISystem.h"

#include "engine/platform/Input.h"
#include "ui/UIAnimations.h"

namespace Quendel
{
using namespace UIAnimations;

namespace
{
/// A menu that is hidden by being transparent.
class FadingMenu : public Menu
{
    void ShowInstantlyInternal() override { _canvasGroup.alpha = 1; }
    void HideInstantlyInternal() override { _canvasGroup.alpha = 0; }
};

/// What lies behind all others. It slides in from above.
class ExampleMainMenu : public FadingMenu
{
    static constexpr float above = 100;

    Tween ShowInternal() override { return AppearVertical(_canvasGroup, above, 0); }
    Tween HideInternal() override { return DisappearVertical(_canvasGroup, 0, above); }
};

/// On a button of the navigation menu. Without a menu it opens nothing.
class OpensMenu : public Component
{
public:
    Ref<Menu> menu;

private:
    void Describe(Fields& fields) override { fields.Optional("menu", menu); }
};

class ExampleNavigationMenu : public FadingMenu
{
    Tween ShowInternal() override { return FadeIn(_canvasGroup); }
    Tween HideInternal() override { return FadeOut(_canvasGroup); }

    void SubscribeToEventsInternal() override
    {
        for (const OpensMenu* way : object.FindAll<OpensMenu>())
            Listen(way->object.Get<Button>().onClick, [this, menu = way->menu] {
                if (menu)
                    object.Services().Get<UISystem>().ShowMenu(*menu);
            });
    }
};

const Registered<ExampleMainMenu> exampleMainMenu;
const Registered<OpensMenu> opensMenu;
const Registered<ExampleNavigationMenu> exampleNavigationMenu;
const Registered<ExampleUISystem> exampleUISystem;
} // namespace

void ExampleUISystem::Describe(Fields& fields)
{
    UISystem::Describe(fields);
    fields("navigationMenu", _navigationMenu);
}

void ExampleUISystem::InitializeInternal()
{
    for (Menu* menu : _menusContainer->object.FindAll<Menu>(Which::All))
        menu->Initialize();
    ShowMainMenu();
    _navigationMenu->HideInstantly();
    ShowNavigationMenu();
}

void ExampleUISystem::DisposeInternal()
{
    for (Menu* menu : object.FindAll<Menu>(Which::All))
        menu->Dispose();
    MainMenu()->HideInstantly();
}

void ExampleUISystem::TickInternal(float)
{
    if (object.Services().Get<Input>().WasPressed(Key::One) && !TopMostMenu())
        ShowNavigationMenu();
}
} // namespace Quendel
