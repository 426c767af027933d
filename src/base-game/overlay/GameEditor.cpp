/*
 * Runs the overlay: it watches the pointer for the press that toggles it, and draws the menu bar
 * and the open menu in each frame in which it is shown. OnInput notes presses at the start of a
 * frame, and Update judges them before it draws. Menus are owned by the map, while the bar, the
 * stack and the current menu are plain pointers into it, so a registered menu has to stay there.
 * Changes of the open menu go through Open, which keeps Disable and Enable paired.
 */
#include "base-game/overlay/GameEditor.h"

#include "base-game/overlay/ImmediateGui.h"
#include "engine/objects/Container.h"
#include "engine/platform/Screen.h"
#include "engine/platform/Settings.h"

#include <imgui/imgui.h>

#include <algorithm>
#include <utility>

namespace Quendel
{
namespace
{
const Registered<GameEditor> gameEditor;

// Position and size are set anew in each frame, so the area follows the screen and the settings.
// Each call needs an ImGui::End. ImGui tells windows apart by name, so each menu keeps its own
// scroll position.
void BeginArea(const std::string& name, vec2 at, vec2 size, ImGuiWindowFlags flags = 0)
{
    ImGui::SetNextWindowPos({at.x, at.y});
    ImGui::SetNextWindowSize({size.x, size.y});
    ImGui::Begin(name.c_str(), nullptr,
        flags | ImGuiWindowFlags_NoTitleBar | ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoMove);
}
} // namespace

void PlatformGameEditorSettings::Describe(Fields& fields)
{
    fields("menuBarHeight", menuBarHeight)("menuBarPadding", menuBarPadding)("menuBarButtonWidth", menuBarButtonWidth);
    fields("menuWidth", menuWidth)("menuButtonW", menuButtonW)("fontSize", fontSize)("toggleSize", toggleSize);
}

void GameEditor::Install(Container& container)
{
    // The gui has to be bound here so that Inject can fill it in.
    container.Bind<ImmediateGui>();
    container.BindInstance(*this);
}

void GameEditor::Inject(Container& container)
{
    container.Fill(_gui);
    _screen = &container.Get<Screen>();
    _settings = &container.Get<Settings>().Get<GameEditorSettings>();
    container.Get<Input>().onFrameBegins.Call(this, &GameEditor::OnInput);
}

void GameEditor::RegisterMenu(std::unique_ptr<IGameEditorMenu> menu)
{
    const std::string name = menu->Name();
    if (_menus.contains(name))
        throw std::logic_error("the overlay has a menu " + name + " already");
    // The pointer stays valid when the ownership moves into the map, since the menu itself doesn't
    // move.
    if (menu->ShowInMenuBar())
        _menuBar.push_back(menu.get());
    _menus[name] = std::move(menu);
}

void GameEditor::PushMenu(const std::string& menuName)
{
    if (!_menus.contains(menuName))
        throw std::logic_error("the overlay has no menu " + menuName);
    if (_current)
        _menuStack.push_back(_current);
    Open(_menus[menuName].get());
}

void GameEditor::PopMenu()
{
    // With nothing to go back to, the open menu stays open.
    if (_menuStack.empty())
        return;
    IGameEditorMenu* previous = _menuStack.back();
    _menuStack.pop_back();
    Open(previous);
}

void GameEditor::StartNewMenuStack(const std::string& menuName)
{
    _menuStack.clear();
    PushMenu(menuName);
}

void GameEditor::ClearMenu()
{
    _menuStack.clear();
    Open(nullptr);
}

void GameEditor::Open(IGameEditorMenu* menu)
{
    // The new menu is already the current one when the old one's Disable runs, and Disable comes
    // before Enable. Opening the open menu again runs both on it.
    if (IGameEditorMenu* before = std::exchange(_current, menu))
        before->Disable();
    if (menu)
        menu->Enable();
}

bool GameEditor::InGameEditor(float x, float y) const
{
    // With the default sizes the corner is at (255, 45). A point at (100, 30) is on the bar, while
    // (100, 300) counts only when a menu is open.
    const vec2 corner(Sizes().menuWidth + Sizes().menuBarPadding, Sizes().MenuY());
    return isShown && (y < corner.y || (_current && x < corner.x));
}

void GameEditor::OnInput(Input::Frame& frame)
{
    for (const PointerEvent& event : frame.pointers)
    {
        // Moves only update the position, so the press time runs on. A new press restarts it, and
        // any other phase ends the press.
        _pointer = event.at;
        if (event.phase == PointerEvent::Move)
            continue;
        _startPressPosition = event.phase == PointerEvent::Down ? std::optional(event.at) : std::nullopt;
        _pressTime = 0;
    }
    _gui->TakeInput(frame, [this](vec2 at) { return InGameEditor(at.x, at.y); });
}

void GameEditor::WatchPress(float seconds)
{
    // Time is only added while a press is pending.
    if (!_startPressPosition || (_pressTime += seconds) < TOGGLE_PRESS_TIME)
        return;
    // The exchange ends the press, so holding on doesn't toggle again. Only the distance between
    // start and present position counts: (1, 1) gives 2 and toggles, (2, 0) gives 4 and doesn't.
    const vec2 way = _pointer - *std::exchange(_startPressPosition, std::nullopt);
    if (glm::dot(way, way) < MAX_PRESS_DISTANCE_SQR)
        isShown = !isShown;
}

void GameEditor::Update(float seconds)
{
    // This comes before the return below, or a hidden overlay could never be brought back by a
    // press.
    WatchPress(seconds);
    if (!isShown)
        return _gui->Clear();
    // The styles are set once, with the sizes in force when the overlay is first shown.
    if (!std::exchange(_isGUIStyleApplied, true))
        _gui->SetUpStyles(Sizes().fontSize, Sizes().toggleSize);
    _gui->Pass(seconds, [this] {
        // The bar goes first, so a click there already decides which menu is drawn in this frame,
        // or that none is.
        DrawMenuBar();
        if (_current)
            DrawMenu();
    });
}

void GameEditor::DrawMenuBar()
{
    const int padding = Sizes().menuBarPadding;
    BeginArea(
        "bar", vec2(padding), vec2(_screen->size.x - 2 * padding, Sizes().menuBarHeight), ImGuiWindowFlags_NoScrollbar);
    const float gap = ImGui::GetStyle().ItemSpacing.x;
    // n buttons have n - 1 gaps between them, hence one gap is added before dividing and taken off
    // afterwards. With 492 available, a gap of 8 and 5 menus, it gives 500 / 5 - 8 = 92, which is
    // less than the usual 100.
    const float widthThatFits = (ImGui::GetContentRegionAvail().x + gap) / static_cast<float>(_menuBar.size()) - gap;
    const float width = std::min(static_cast<float>(Sizes().menuBarButtonWidth), widthThatFits);
    for (IGameEditorMenu* menu : _menuBar)
    {
        // A height of -FLT_MIN makes ImGui fill the rest of the bar. The button of the open menu
        // closes it.
        if (ImGui::Button(menu->Name().c_str(), {width, -FLT_MIN}))
            menu == _current ? ClearMenu() : StartNewMenuStack(menu->Name());
        ImGui::SameLine();
    }
    ImGui::End();
}

/// Each menu has an area of its own, which scrolls, from its top each time that it opens.
void GameEditor::DrawMenu()
{
    // On a screen 600 high the area is 600 - 40 - 10 = 550 high and starts at 45, which leaves the
    // padding of 5 at the bottom.
    BeginArea(_current->Name(), vec2(Sizes().menuBarPadding, Sizes().MenuY()),
        vec2(Sizes().menuWidth, Sizes().MenuHeight(_screen->size.y)));
    if (ImGui::IsWindowAppearing())
        ImGui::SetScrollY(0);
    _current->DrawEditor();
    ImGui::End();
}
} // namespace Quendel
