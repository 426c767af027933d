/*
 * Runs Dear ImGui on the engine's input, screen and OpenGL. TakeInput removes the overlay's share
 * from a frame and queues it, Pass feeds the queues to the library bit by bit and lays out the
 * widgets, and the Painter draws the result when the display asks. The flag _hasPicture ties them
 * together: Pass sets it, Clear resets it, and without it nothing is queued or drawn. The styles
 * and fonts must be set up before the first pass.
 */
#include "base-game/overlay/ImmediateGui.h"

#include "engine/canvas/drawing/Fonts.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"
#include "engine/platform/Screen.h"

#include <imgui/imgui.h>

#include <utility>

namespace Quendel
{
namespace
{
constexpr std::pair<Key, ImGuiKey> libraryKeys[] = {
    {Key::Enter, ImGuiKey_Enter},
    {Key::Backspace, ImGuiKey_Backspace},
    {Key::Back, ImGuiKey_Escape},
};

void SetKey(int key, bool isDown)
{
    ImGuiIO& io = ImGui::GetIO();
#if IMGUI_VERSION_NUM < 18700
    // Older versions look keys up through this map. Mapping each key to itself lets the same
    // numbers work on both branches.
    io.KeyMap[key] = key;
    io.KeysDown[key] = isDown;
#else
    io.AddKeyEvent(static_cast<ImGuiKey>(key), isDown);
#endif
}
} // namespace

class ImmediateGui::Painter : public Drawer
{
public:
    Painter(const ImmediateGui& gui, const Files& files) : _gui(gui), _program(files, "overlay", "overlay") {}

    // True while there is a picture and once more after it has gone. After Clear the exchange
    // still returns the old true, and the next call gives false. In that extra round Draw returns
    // at once.
    bool Prepare() override { return std::exchange(_hasDrawn, _gui._hasPicture) || _hasDrawn; }

    void Draw(const RenderTarget& picture, Care) override
    {
        if (!_hasDrawn)
            return;
        BindLetters();
        BindCorners();
        _program.Use();
        _program.Set("uSize", vec2(picture.Size()));
        glEnable(GL_SCISSOR_TEST);
        glEnable(GL_BLEND);
        glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
        // The library owns this data, and it holds from Render until the next NewFrame, so drawing
        // must not fall inside a pass.
        const ImDrawData& data = *ImGui::GetDrawData();
        for (int i = 0; i < data.CmdListsCount; ++i)
            DrawList(*data.CmdLists[i], picture.Size().y);
        // The binding of the index buffer belongs to the vertex array, so leaving ours bound would
        // let later code change it.
        glBindVertexArray(0);
    }

private:
    void BindLetters()
    {
        glBindTexture(GL_TEXTURE_2D, _letters);
        // The letters are uploaded at the first drawing only; glyphs added to the atlas later
        // would not reach the texture.
        if (std::exchange(_hasLetters, true))
            return;
        unsigned char* pixels = nullptr;
        glm::ivec2 size;
        ImGui::GetIO().Fonts->GetTexDataAsRGBA32(&pixels, &size.x, &size.y);
        // The default filter wants mipmaps, and without them the texture would count as
        // incomplete.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    }

    void BindCorners() const
    {
        // Comes first, since the index buffer and the attributes are recorded in the vertex array
        // that is bound. The attributes also take the array buffer bound at their call.
        glBindVertexArray(_layout);
        glBindBuffer(GL_ARRAY_BUFFER, _corners);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
        constexpr GLsizei stride = sizeof(ImDrawVert);
        glVertexAttribPointer(0, 2, GL_FLOAT, false, stride, BufferOffset(offsetof(ImDrawVert, pos)));
        glVertexAttribPointer(1, 2, GL_FLOAT, false, stride, BufferOffset(offsetof(ImDrawVert, uv)));
        // Normalized, so a colour byte of 255 reaches the shader as 1.
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, stride, BufferOffset(offsetof(ImDrawVert, col)));
        for (const GLuint place : {0, 1, 2})
            glEnableVertexAttribArray(place);
    }

    static void DrawList(const ImDrawList& list, int height)
    {
        // Indices count from the start of their own list, so each list replaces the contents of
        // both buffers.
        glBufferData(GL_ARRAY_BUFFER, list.VtxBuffer.size_in_bytes(), list.VtxBuffer.Data, GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, list.IdxBuffer.size_in_bytes(), list.IdxBuffer.Data, GL_STREAM_DRAW);
        for (const ImDrawCmd& command : list.CmdBuffer)
        {
            const glm::ivec4 clip(command.ClipRect.x, command.ClipRect.y, command.ClipRect.z, command.ClipRect.w);
            // The library counts from the top, OpenGL from the bottom. With a height of 600, a
            // clip from 100 to 250 starts at 350 and is 150 high. Negative sizes would be an error
            // in OpenGL, hence the 0.
            glScissor(clip.x, height - clip.w, std::max(clip.z - clip.x, 0), std::max(clip.w - clip.y, 0));
            // The type here must match ImDrawIdx, 16 bits wide. The offset is given in indices and
            // needed in bytes.
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(command.ElemCount), GL_UNSIGNED_SHORT,
                BufferOffset(command.IdxOffset * sizeof(ImDrawIdx)));
        }
    }

    const ImmediateGui& _gui;
    Program _program;
    Texture _letters;
    CornerLayout _layout;
    Buffer _corners;
    Buffer _indices;
    bool _hasLetters = false;
    bool _hasDrawn = false;
};

ImmediateGui::~ImmediateGui()
{
    ImGui::DestroyContext(_context);
}

void ImmediateGui::Inject(Container& container)
{
    _screen = &container.Get<Screen>();
    _context = ImGui::CreateContext();
    // Without a file name the library does not save window positions to disk.
    ImGui::GetIO().IniFilename = nullptr;
    container.Get<Display>().Add(Display::Pass::Overlay, this,
        [this, &files = container.Get<Files>()] { return std::make_unique<Painter>(*this, files); });
}

void ImmediateGui::SetUpStyles(int fontSize, int toggleSize)
{
    // Pairs of first and last letter, ended by 0, which take in the two arrows of StartCollapse.
    // Static, because the library keeps the pointer until the atlas is built.
    static constexpr ImWchar triangles[] = {0x25b7, 0x25bc, 0};
    ImFontAtlas& fonts = *ImGui::GetIO().Fonts;
    ImFontConfig letters;
    letters.SizePixels = static_cast<float>(fontSize);
    if (const auto path = FindInstalledFont("Manrope-SemiBold.ttf"))
        fonts.AddFontFromFileTTF(path->c_str(), letters.SizePixels);
    else
        fonts.AddFontDefault(&letters);
    // Merging adds to the font added last, so the letters have to come before the triangles.
    letters.MergeMode = true;
    if (const auto path = FindInstalledFont("NotoSansSymbols2-Regular.ttf"))
        fonts.AddFontFromFileTTF(path->c_str(), letters.SizePixels, &letters, triangles);
    fonts.Build();

    ImGuiStyle& style = ImGui::GetStyle();
    style.WindowMinSize = {1, 1};
    style.WindowPadding = {5, 5};
    style.FrameRounding = style.WindowRounding = 4;
    // The box is as high as the font and twice this padding. With a font of 20 and a toggleSize of
    // 25 the padding is 15 and the box 50, twice the toggleSize.
    style.FramePadding.y = std::max(static_cast<float>(toggleSize) - letters.SizePixels / 2, 2.f); // a toggle's box
}

void ImmediateGui::TakeInput(Input::Frame& frame, const std::function<bool(vec2)>& covers)
{
    ImGuiIO& io = ImGui::GetIO();
    // The event is a copy, so only the overlay sees the flipped y; events left in the frame keep
    // theirs. Returning true takes the event from the game.
    std::erase_if(frame.pointers, [&](PointerEvent event) {
        event.at.y = static_cast<float>(_screen->size.y) - event.at.y;
        // Where the press began decides for all of it: moves and the Up follow the Down, even when
        // they leave or enter the overlay.
        if (event.phase == PointerEvent::Down)
            _holdsPointer = covers(event.at);
        // Presses beside the overlay are queued too, so the library learns of clicks outside its
        // windows.
        if (_hasPicture)
            _pointers.push_back(event);
        return event.phase == PointerEvent::Up ? std::exchange(_holdsPointer, false) : _holdsPointer;
    });
    // The wheel has no position of its own, so the last one the library was given decides.
    if (covers({io.MousePos.x, io.MousePos.y}))
        io.MouseWheel += std::exchange(frame.wheel, 0);
    // Text and keys stay with the game unless a text field is being edited, as of the last pass.
    if (!_hasPicture || !io.WantTextInput)
        return;
    io.AddInputCharactersUTF8(std::exchange(frame.text, "").c_str());
    for (const Key key : std::exchange(frame.keys, {}))
        for (const auto& [ours, its] : libraryKeys)
            if (ours == key)
                _keys.push_back(its);
}

// Applies queued events up to and including the first Down or Up. Move, Down, Up takes two passes:
// the first gets the move and the press, the second the release. Both at once would hide the click
// from the library.
void ImmediateGui::FeedPointer()
{
    ImGuiIO& io = ImGui::GetIO();
    for (bool hasChanged = false; !hasChanged && !_pointers.empty(); _pointers.pop_front())
    {
        const PointerEvent& event = _pointers.front();
        io.MousePos = {event.at.x, event.at.y};
        hasChanged = event.phase != PointerEvent::Move;
        if (hasChanged)
            io.MouseDown[0] = event.phase == PointerEvent::Down;
    }
}

void ImmediateGui::Pass(float seconds, const std::function<void()>& draw)
{
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = {static_cast<float>(_screen->size.x), static_cast<float>(_screen->size.y)};
    // The library demands a time step above zero.
    io.DeltaTime = std::max(seconds, 0.001f);
    FeedPointer();
    // A key needs two passes, one down and one up, and leaves the queue with the second. Two
    // backspaces therefore take four.
    if (!_keys.empty())
    {
        _isKeyDown = !_isKeyDown;
        SetKey(_keys.front(), _isKeyDown);
        if (!_isKeyDown)
            _keys.pop_front();
    }

    ImGui::NewFrame();
    draw();
    ImGui::Render();
    _hasPicture = true;
}

void ImmediateGui::Clear()
{
    // The button is let go here, as its Up may never be fed. _holdsPointer stays, so the rest of a
    // press that began on the overlay still does not reach the game.
    _hasPicture = ImGui::GetIO().MouseDown[0] = false;
    _pointers.clear();
    // The flag serves as the size: 1 keeps the key that is down, 0 empties the queue.
    _keys.resize(_isKeyDown); // the next pass lets it go
}
} // namespace Quendel
