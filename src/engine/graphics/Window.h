#pragma once

#include "engine/objects/Ref.h"
#include "engine/platform/Input.h"

#include <string>

struct SDL_TouchFingerEvent;
struct SDL_Window;
union SDL_Event;

namespace Quendel
{
class Frames;
struct Screen;

/// The desktop's window, or a stand-in for it in memory, with OpenGL ES 3. The Display owns it.
class Window final : public Referable
{
public:
    enum class Kind
    {
        Shown,
        Offscreen,
    };

    /// Throws if this machine can't.
    explicit Window(Kind kind, const std::string& title = "");
    ~Window();

    /// In pixels.
    glm::ivec2 Size() const;
    /// The same, or less where it is larger than the graphics card can draw. The game's screen has this size.
    glm::ivec2 PictureSize() const;
    bool HasGraphicsCard() const { return _hasGraphicsCard; }

    /// Xlib ends the process when its server goes, or takes the window away. From now on the frames tell of that first,
    /// so that the game saves.
    static void QuitWithDesktop(Frames& frames);

    /// From the text of an SVG file.
    void SetIcon(const std::string& svg);

    void MakeCurrent() const;
    /// Always while it has the focus or the player points at it; otherwise only now and then.
    bool IsPictureDue();
    /// The desktop has lost what was shown, or some of it.
    bool NeedsPicture() const { return _needsPicture; }
    /// Shows what was drawn.
    void Show();
    /// What the player and the desktop did since the last time.
    void PassOnEvents(Input& input, Screen& screen, Frames& frames);

private:
    void Open(Kind kind, const std::string& title);
    void Close();
    void PassOnWindowEvent(int what, Input& input, Frames& frames);
    void NoticeUnheardPress(Input& input);
    void PassOnInput(const SDL_Event& event, Input& input);
    void PassOnFinger(const SDL_TouchFingerEvent& finger, PointerEvent::Phase phase, Input& input) const;
    vec2 PixelOf(int x, int y) const;

    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    bool _hasGraphicsCard = false;
    int _longestSide = 0; // of a picture
    bool _needsPicture = true;
    bool _hasFocus = true;
    bool _missesPress = false; // the next one
    uint64_t _lastInput = 0; // both in SDL's milliseconds
    uint64_t _lastPicture = 0;
};
} // namespace Quendel
