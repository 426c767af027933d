#include "engine/platform/Input.h"

#include "engine/objects/Container.h"
#include "engine/time/Frames.h"

#include <algorithm>
#include <utility>

namespace Quendel
{
void Input::Inject(Container& container)
{
    container.Get<Frames>().On(Frames::Input, this, [this](float) { BeginFrame(); });
}

void Input::BeginFrame()
{
    _current = std::exchange(_next, {});
    onFrameBegins(_current);
    _touched = !_down.empty() || _current.wheel != 0;
    for (const PointerEvent& event : _current.pointers)
    {
        _position = event.at;
        if (event.phase == PointerEvent::Move)
            continue;
        _touched = true;
        std::erase(_down, event.pointer);
        if (event.phase == PointerEvent::Down)
            _down.push_back(event.pointer);
    }
}

bool Input::WasPressed(Key key) const
{
    return std::ranges::find(_current.keys, key) != _current.keys.end();
}
} // namespace Quendel
