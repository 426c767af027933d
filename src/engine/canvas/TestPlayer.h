#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Input.h"

namespace Quendel
{
/// Plays like a player, for tests: all goes through Input and the real frames, so a button that is covered, locked or
/// scrolled away doesn't react. Objects are known by their names ("CloseButton"); one that isn't shown throws.
/// Where names repeat, a path says which: "BuildMenu/LevelLabel" is that label at any depth below the menu.
///
///     TestPlayer player(engine);
///     player.Tap("BuildButton");
///     EXPECT_EQ(player.TextOf("LevelLabel"), "Level 2");
class TestPlayer
{
public:
    explicit TestPlayer(Engine& engine) : _engine(engine), _input(engine.services.Get<Input>()) {}

    /// The active object of this name; of several the last, which mostly lies on top. None if there is none.
    GameObject* Find(std::string_view name) const
    {
        GameObject* found = nullptr;
        for (RectTransform* rect : _engine.scenes.Root().FindAll<RectTransform>())
            found = IsNamed(rect->object, name) ? &rect->object : found;
        return found;
    }

    GameObject& Get(std::string_view name) const
    {
        if (GameObject* found = Find(name))
            return *found;
        throw std::runtime_error("nothing that the screen shows now is named " + std::string(name));
    }

    /// The pixel in its middle.
    static vec2 PlaceOf(RectTransform& rect)
    {
        const std::array<vec2, 4> corners = rect.WorldCorners();
        return (corners[0] + corners[2]) / 2.0f;
    }
    vec2 PlaceOf(std::string_view name) const { return PlaceOf(Get(name).Get<RectTransform>()); }

    /// All texts at and below it, without their tags, with a space between them.
    std::string TextOf(std::string_view name) const { return TextBelow(Get(name)); }
    /// What its text begins with: 1200 for "1,200/h".
    int NumberOf(std::string_view name) const { return std::stoi(Replace(TextOf(name), ",", "")); }
    /// Whether any active text has these words.
    bool Sees(std::string_view words) const
    {
        return TextBelow(_engine.scenes.Root()).find(words) != std::string::npos;
    }

    // Each of these plays one frame.
    void Press(vec2 pixel) { Send(PointerEvent::Down, pixel); }
    void Press(std::string_view name) { Press(PlaceOf(name)); }
    void MoveTo(vec2 pixel) { Send(PointerEvent::Move, pixel); }
    void Release() { Send(PointerEvent::Up, _at); }
    void PressKey(Key key)
    {
        _input.Send(key);
        _engine.frames.RunOne();
    }
    void Type(std::string_view text)
    {
        _input.SendText(text);
        _engine.frames.RunOne();
    }

    void Tap(vec2 pixel)
    {
        Press(pixel);
        Release();
    }
    void Tap(std::string_view name) { Tap(PlaceOf(name)); }

    /// Press and release are only sent: they share the next frame with whatever else is.
    void SendClick(vec2 pixel)
    {
        _input.Send({PointerEvent::Down, pixel});
        _input.Send({PointerEvent::Up, pixel});
    }
    void SendClick(std::string_view name) { SendClick(PlaceOf(name)); }

    /// So many pixels to the right and up. It lets go on the move, so a list glides on.
    void Drag(vec2 from, vec2 way, int frames = 12)
    {
        Press(from);
        for (int frame = 1; frame <= frames; ++frame)
            MoveTo(from + way * static_cast<float>(frame) / static_cast<float>(frames));
        Release();
    }
    void Drag(std::string_view name, vec2 way, int frames = 12) { Drag(PlaceOf(name), way, frames); }

private:
    void Send(PointerEvent::Phase phase, vec2 pixel)
    {
        _input.Send({phase, _at = pixel});
        _engine.frames.RunOne();
    }

    static bool IsNamed(const GameObject& object, std::string_view path)
    {
        const size_t slash = path.rfind('/');
        if (slash == path.npos)
            return object.name == path;
        if (object.name != path.substr(slash + 1))
            return false;
        for (const GameObject* above = object.Parent(); above; above = above->Parent())
            if (IsNamed(*above, path.substr(0, slash)))
                return true;
        return false;
    }

    static std::string TextBelow(GameObject& object)
    {
        std::string all;
        for (const Text* text : object.FindAll<Text>())
            all += (all.empty() ? "" : " ") + text->PlainText();
        return all;
    }

    Engine& _engine;
    Input& _input;
    vec2 _at{0};
};
} // namespace Quendel
