#include "engine/platform/Input.h"

#include "engine/objects/Container.h"
#include "engine/time/Frames.h"

#include <algorithm>
#include <utility>

namespace Quendel
{
namespace
{
auto IsOf(int pointer)
{
    return [pointer](const PointerEvent& event) { return event.pointer == pointer; };
}
} // namespace

void Input::Inject(Container& container)
{
    container.Get<Frames>().On(Frames::Input, this, [this](float) { BeginFrame(); });
}

void Input::Send(const PointerEvent& event)
{
    _next.pointers.push_back(event);
    const bool wasDown = std::erase_if(_held, IsOf(event.pointer)) > 0;
    if (event.phase == PointerEvent::Down || (event.phase == PointerEvent::Move && wasDown))
        _held.push_back(event);
}

void Input::EndPresses()
{
    for (const PointerEvent& last : std::vector(_held))
        Send({PointerEvent::Up, last.at, last.pointer, false});
}

bool Input::IsDown(int pointer) const
{
    return std::ranges::any_of(_held, IsOf(pointer));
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
