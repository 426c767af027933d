/*
 * Opens, closes and links the example game's menus. Initialising prepares the menus, shows the
 * main menu and lays the navigation menu over it; the buttons of that one lead on through the
 * OpensMenu beside them. Each tick looks for the key that brings the navigation menu back once no
 * other is open. Disposing leaves the menus closed, ready to be initialised again.
 */
#include "base-game/example/ExampleUISystem.h"

#include "base-game/FadingMenu.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Input.h"
#include "services/video/VideoAdSystem.h"
#include "ui/UIAnimations.h"

namespace Quendel
{
using namespace UIAnimations;

namespace
{
/// What lies behind all others. It slides in from above.
class ExampleMainMenu : public FadingMenu
{
    static constexpr float above = 100;

    Tween ShowInternal() override { return AppearVertical(_canvasGroup, above, 0); }
    Tween HideInternal() override { return DisappearVertical(_canvasGroup, 0, above); }

    void Describe(Fields& fields) override
    {
        Menu::Describe(fields);
        fields("videoButton", _videoButton)("videoLabel", _videoLabel);
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_videoButton->onClick, this, &ExampleMainMenu::OnVideoAdsButtonClick);
    }

    /// A local video has no picture, so the label is all that shows of it.
    void OnVideoAdsButtonClick()
    {
        VideoAdSystem& videos = object.Services().Get<VideoAdSystem>();
        // Runs when the video ends. The count is read then and not at the click, so the video just
        // watched is in it.
        const auto showEnd = [this, &videos](bool rewarded) {
            _videoLabel->SetText(rewarded ? "Watched today: " + std::to_string(videos.WatchedVideos()) : "No video");
        };
        _videoLabel->SetText("Playing");
        videos.ShowVideo("MAIN_MENU", {this, showEnd});
    }

    Ref<Button> _videoButton;
    Ref<Text> _videoLabel;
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
        // Each OpensMenu needs a Button on the same object. The handler copies the menu reference,
        // so it does not depend on the loop variable; with no menu set, the click does nothing.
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
    // Starts it from a closed state, so that showing it fades it in.
    _navigationMenu->HideInstantly();
    ShowNavigationMenu();
}

void ExampleUISystem::DisposeInternal()
{
    for (Menu* menu : object.FindAll<Menu>(Which::All))
        menu->Dispose();
    // Hidden without its slide, as a new start disposes and initialises in one go and shows it
    // again at once.
    MainMenu()->HideInstantly();
}

void ExampleUISystem::TickInternal(float)
{
    // With a menu still open the key does nothing, so the navigation menu is not laid over it.
    if (object.Services().Get<Input>().WasPressed(Key::One) && !TopMostMenu())
        ShowNavigationMenu();
}
} // namespace Quendel
