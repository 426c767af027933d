#include "engine/platform/Gestures.h"

#include "engine/objects/Container.h"
#include "engine/platform/Screen.h"
#include "engine/time/Frames.h"

#include <algorithm>
#include <utility>

namespace Quendel
{
namespace
{
constexpr float tapTolerance = 0.015f; // of the screen's shorter side
}

void Gestures::Inject(Container& container)
{
    container.Fill(_input, _screen);
    container.Get<Frames>().On(Frames::Input, this, [this](float) { ReadFrame(); });
}

void Gestures::ReadFrame()
{
    for (const PointerEvent& event : _input->ThisFrame().pointers)
    {
        const auto finger =
            static_cast<size_t>(std::ranges::find(_fingers, event.pointer, &Finger::pointer) - _fingers.begin());
        if (finger < _fingers.size() && event.phase != PointerEvent::Down)
            Move(finger, event.at);
        _mayTap &= event.mayTap;
        if (finger < _fingers.size() && event.phase != PointerEvent::Move) // a second press: its release got lost
            Release(finger);
        if (event.phase == PointerEvent::Down)
            Press(event);
    }
    if (const float notches = _input->ThisFrame().wheel; notches != 0)
        wheeled(_input->Position(), notches);
}

void Gestures::Press(const PointerEvent& event)
{
    _mayTap = _fingers.empty() && event.mayTap;
    _fingers.push_back({event.pointer, event.at, event.at});
}

void Gestures::Move(size_t finger, vec2 to)
{
    const vec2 from = std::exchange(_fingers[finger].at, to);
    if (from == to)
        return;
    if (_fingers.size() > 1 && finger < 2)
    {
        const vec2 other = _fingers[1 - finger].at;
        pinched(Current(), glm::distance(to, other) - glm::distance(from, other));
    }
    if (finger > 0)
        return;

    const float tolerance = tapTolerance * static_cast<float>(std::min(_screen->size.x, _screen->size.y));
    if (_isSwiping)
        swiped(Current());
    else if (_fingers.size() == 1 && glm::distance(to, _fingers[0].start) > tolerance)
    {
        _isSwiping = true;
        _mayTap = false;
        swipeStarted(Current());
    }
}

void Gestures::Release(size_t finger)
{
    const Gesture last = Current();
    _fingers.erase(_fingers.begin() + static_cast<std::ptrdiff_t>(finger));
    if (std::exchange(_isSwiping, false))
        swipeEnded(last);
    if (std::exchange(_mayTap, false))
        tapped(last);
    if (_fingers.size() == 1)
    {
        _fingers[0].start = _fingers[0].at; // it may swipe on from here
        pinchEnded();
    }
}

Gesture Gestures::Current() const
{
    return {_fingers[0].start, _fingers[0].at, static_cast<int>(_fingers.size())};
}
} // namespace Quendel
