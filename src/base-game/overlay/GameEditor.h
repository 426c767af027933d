#pragma once

#include "engine/objects/GameObject.h"
#include "engine/platform/Input.h"

#include <map>

namespace Quendel
{
class ImmediateGui;
struct Screen;

/// A panel of the overlay. It draws itself with GameEditorUI.
class IGameEditorMenu
{
public:
    virtual ~IGameEditorMenu() = default;

    virtual std::string Name() const = 0;
    /// Without a button there, only PushMenu leads to it.
    virtual bool ShowInMenuBar() const { return true; }
    virtual void Enable() {}
    virtual void Disable() {}
    /// In every frame while it is open.
    virtual void DrawEditor() = 0;
};

/// In pixels.
struct PlatformGameEditorSettings
{
    int menuBarHeight = 40;
    int menuBarPadding = 5;
    int menuBarButtonWidth = 100;
    int menuWidth = 250;
    int menuButtonW = 100;
    int fontSize = 15;
    int toggleSize = 10;

    int MenuY() const { return menuBarHeight + menuBarPadding; }
    int MenuHeight(int screenHeight) const { return screenHeight - menuBarHeight - 2 * menuBarPadding; }
    void Describe(Fields& fields);
};

struct GameEditorSettings
{
    PlatformGameEditorSettings desktopUI;
    PlatformGameEditorSettings mobileUI;

    void EnableMobileUI() { _isMobile = true; }
    void EnableDesktopUI() { _isMobile = false; }
    const PlatformGameEditorSettings& Current() const { return _isMobile ? mobileUI : desktopUI; }
    void Describe(Fields& fields) { fields("desktopUI", desktopUI)("mobileUI", mobileUI); }

private:
    bool _isMobile = true;
};

/// The developer's overlay: a bar of menus, and the open one on the left. A long, still press shows and hides it.
/// It binds itself for its scene, and is not in the players' build.
class GameEditor : public Component
{
public:
    static constexpr float TOGGLE_PRESS_TIME = 1;
    static constexpr float MAX_PRESS_DISTANCE_SQR = 4;

    bool isShown = false;

    /// Throws if its name is taken.
    void RegisterMenu(std::unique_ptr<IGameEditorMenu> menu);
    /// None if no menu is open.
    IGameEditorMenu* GetCurrentMenu() const { return _current; }

    /// Opens it, and remembers the open one for going back. Throws for an unknown name, and changes nothing then.
    void PushMenu(const std::string& menuName);
    void PopMenu();
    void StartNewMenuStack(const std::string& menuName);
    void ClearMenu();

    /// Whether that point, from the top left, lies on the overlay.
    bool InGameEditor(float x, float y) const;
    const PlatformGameEditorSettings& Sizes() const { return _settings->Current(); }

private:
    void Install(Container& container) override;
    void Inject(Container& container) override;
    void Update(float seconds) override;

    void OnInput(Input::Frame& frame);
    void WatchPress(float seconds);
    void Open(IGameEditorMenu* menu);
    void DrawMenuBar();
    void DrawMenu();

    const GameEditorSettings* _settings = nullptr;
    const Screen* _screen = nullptr;
    ImmediateGui* _gui = nullptr;

    std::map<std::string, std::unique_ptr<IGameEditorMenu>> _menus;
    std::vector<IGameEditorMenu*> _menuBar;
    std::vector<IGameEditorMenu*> _menuStack;
    IGameEditorMenu* _current = nullptr;
    bool _isGUIStyleApplied = false;

    vec2 _pointer{0};
    std::optional<vec2> _startPressPosition; // until the press has ended or been judged
    float _pressTime = 0;
};
} // namespace Quendel
