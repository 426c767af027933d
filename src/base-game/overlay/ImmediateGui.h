#pragma once

#include "engine/objects/Service.h"
#include "engine/platform/Input.h"

#include <deque>

struct ImGuiContext;

namespace Quendel
{
struct Screen;

/// Dear ImGui on the engine: takes its share of the input, and draws above everything else.
class ImmediateGui : public Service
{
public:
    ~ImmediateGui() override;

    /// Before the first pass.
    void SetUpStyles(int fontSize, int toggleSize);
    /// Takes from the frame what is the overlay's. `covers` is asked about points from the top left.
    void TakeInput(Input::Frame& frame, const std::function<bool(vec2)>& covers);

    /// What `draw` lays out shows until the next pass, or until Clear.
    void Pass(float seconds, const std::function<void()>& draw);
    void Clear();

private:
    class Painter;

    void Inject(Container& container) override;
    void FeedPointer();

    const Screen* _screen = nullptr;
    ImGuiContext* _context = nullptr;
    bool _hasPicture = false;
    bool _holdsPointer = false;
    std::deque<PointerEvent> _pointers; // the library sees one change of the button a pass
    std::deque<int> _keys; // as the library numbers them
    bool _isKeyDown = false; // the first of them
};
} // namespace Quendel
