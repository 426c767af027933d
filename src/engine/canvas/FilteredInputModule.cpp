#include "engine/canvas/FilteredInputModule.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Canvases.h"
#include "engine/data/Log.h"
#include "engine/objects/GameObject.h"
#include "engine/time/Frames.h"

#include <algorithm>
#include <utility>

namespace Quendel
{
namespace
{
constexpr float dragThreshold = 10; // pixels
constexpr double doubleClickSeconds = 0.3;
constexpr float doubleClickReach = 50; // units of the canvas: half a button

/// The nearest object with such a handler, at or above this one.
template <class Handler>
GameObject* Nearest(GameObject* object)
{
    while (object && !object->Find<Handler>())
        object = object->Parent();
    return object && object->IsActive() ? object : nullptr;
}

GameObject* NearestThatTakesDrags(GameObject* object)
{
    object = Nearest<IDragHandler>(object);
    return !object || object->Get<IDragHandler>().TakesDrags() ? object : NearestThatTakesDrags(object->Parent());
}

GameObject* NearestThatTakesWheel(GameObject* object)
{
    object = Nearest<IWheelHandler>(object);
    return !object || object->Get<IWheelHandler>().TakesWheel() ? object : NearestThatTakesWheel(object->Parent());
}

/// Some buttons shrink while they are pressed, and may so leave the pointer although it holds still.
bool HasShrunkAway(const GameObject* pressed, const GameObject* under, vec2 movement)
{
    return pressed && (!under || pressed->IsBelow(*under)) && glm::length(movement) < dragThreshold;
}

/// Tells all handlers of this kind on the object itself. One that throws must not leave a pointer half pressed.
template <class Handler, class... Parameters, class... Arguments>
void Tell(GameObject* object, void (Handler::*what)(Parameters...), const Arguments&... arguments)
{
    if (!object || !object->Find<Handler>())
        return;
    for (Handler* handler : object->FindAll<Handler>())
        try
        {
            if (&dynamic_cast<Component&>(*handler).object == object && !object->IsDestroyed())
                (handler->*what)(arguments...);
        }
        catch (...)
        {
            LogException(object->Path() + ", taking a pointer");
        }
}
} // namespace

void FilteredInputModule::Inject(Container& container)
{
    container.Fill(_canvases, _frames, _input);
    _frames->On(Frames::Input, this, [this](float) { Process(); });
    _input->onFrameBegins.Call(this, &FilteredInputModule::ForbidStrayTaps);
}

bool FilteredInputModule::IsTheFiltersOwn(const GameObject* target) const
{
    return target && (!IsFilterEnabled() || target->name == clickableObject);
}

bool FilteredInputModule::IsClickable(const GameObject* target) const
{
    return IsTheFiltersOwn(target) || (target && std::ranges::count(clickableWithoutCallbackObjects, target->name) > 0);
}

void FilteredInputModule::Select(GameObject* object)
{
    if (object == _selected)
        return;
    Tell(std::exchange(_selected, object), &ISelectHandler::OnDeselect);
    Tell(_selected, &ISelectHandler::OnSelect);
}

void FilteredInputModule::ForbidStrayTaps(Input::Frame& frame)
{
    for (PointerEvent& event : frame.pointers)
    {
        if (event.phase != PointerEvent::Down)
            continue;
        GameObject* hit = _canvases->Raycast(event.at);
        Canvas* canvas = hit ? hit->FindAbove<Canvas>() : nullptr;
        const bool isSecondHalf = _frames->Seconds() < _lastTap.seconds + slowestDoubleClick &&
            glm::distance(event.at, _lastTap.at) < doubleClickReach * _canvases->Fit().scale;
        event.mayTap = !isSecondHalf || canvas == _lastTap.canvas;
        if (event.mayTap)
            _lastTap = {_frames->Seconds(), event.at, canvas};
    }
}

void FilteredInputModule::Process()
{
    const Input::Frame& frame = _input->ThisFrame();
    for (const PointerEvent& event : frame.pointers)
        Take(event);
    if (frame.wheel != 0)
        Tell(NearestThatTakesWheel(_canvases->Raycast(_input->Position())), &IWheelHandler::OnWheel, frame.wheel);
}

void FilteredInputModule::Take(const PointerEvent& event)
{
    Pointer& pointer = _pointers[event.pointer];
    pointer.pointer = event.pointer;
    pointer.delta = event.at - std::exchange(pointer.position, event.at);
    Hover(pointer, _canvases->Raycast(event.at));

    if (event.phase == PointerEvent::Down)
        return Press(pointer, event.mayTap);
    Drag(pointer);
    if (event.phase != PointerEvent::Up)
        return;
    event.mayTap ? Release(pointer) : Cancel(pointer);
    if (event.pointer != PointerEvent::mouse)
        Hover(pointer, nullptr);
}

void FilteredInputModule::Hover(Pointer& pointer, GameObject* hit)
{
    pointer.over = hit;
    std::vector<Ref<GameObject>> now;
    for (GameObject* object = hit; object; object = object->Parent())
        now.emplace_back(object);
    const std::vector<Ref<GameObject>> before = std::exchange(pointer.entered, now);

    const auto lacks = [](const auto& all, GameObject* one) {
        return std::ranges::count(all, one, &Ref<GameObject>::Get) == 0;
    };
    for (GameObject* object : before)
        if (lacks(now, object))
            Tell(object, &IHoverHandler::OnPointerExit, pointer);
    for (GameObject* object : now)
        if (lacks(before, object))
            Tell(object, &IHoverHandler::OnPointerEnter, pointer);
}

void FilteredInputModule::Press(Pointer& pointer, bool mayTap)
{
    Cancel(pointer); // the window may have missed a release
    pointer.pressPosition = pointer.position;
    pointer.delta = vec2(0);
    pointer.mayClick = mayTap;

    GameObject* selectable = Nearest<ISelectHandler>(pointer.over);
    Select(IsClickable(selectable) ? selectable : nullptr);

    GameObject* pressHandler = Nearest<IPressHandler>(pointer.over);
    pointer.pressed = pressHandler ? pressHandler : Nearest<IClickHandler>(pointer.over);
    CountClicks(pointer);
    pointer.toldDown = mayTap && IsClickable(pressHandler);
    if (pointer.toldDown)
        Tell(pressHandler, &IPressHandler::OnPointerDown, pointer);

    // Only now: a button that is held may just have switched its scroll view off.
    GameObject* dragHandler = NearestThatTakesDrags(pointer.over);
    pointer.dragged = IsClickable(dragHandler) ? dragHandler : nullptr;
    Tell(pointer.dragged, &IDragHandler::OnInitializePotentialDrag, pointer);
}

void FilteredInputModule::CountClicks(Pointer& pointer)
{
    const double since = _frames->Seconds() - std::exchange(pointer.lastPressSeconds, _frames->Seconds());
    const bool again = std::exchange(pointer.lastPressed, pointer.pressed).Get() == pointer.pressed.Get();
    pointer.clickCount = again && since < doubleClickSeconds ? pointer.clickCount + 1 : 1;
}

void FilteredInputModule::Drag(Pointer& pointer)
{
    if (!pointer.dragged || pointer.delta == vec2(0))
        return;
    if (!pointer.dragging)
    {
        if (glm::distance(pointer.position, pointer.pressPosition) < dragThreshold)
            return;
        pointer.dragging = true;
        Tell(pointer.dragged, &IDragHandler::OnBeginDrag, pointer);
        if (pointer.dragged.Get() != pointer.pressed.Get())
            EndPress(pointer, true); // scrolling a list clicks no row
    }
    Tell(pointer.dragged, &IDragHandler::OnDrag, pointer);
}

void FilteredInputModule::Release(Pointer& pointer)
{
    // Decided before anybody hears of the release, since listeners change the filter.
    const Ref<GameObject> pressed = pointer.pressed;
    const bool clickable = IsClickable(pressed);
    const bool withCallback = IsTheFiltersOwn(pressed);
    const bool isClick = pointer.mayClick &&
        (pressed.Get() == Nearest<IClickHandler>(pointer.over) ||
            HasShrunkAway(pressed, pointer.over, pointer.position - pointer.pressPosition));
    const bool isStopped = !clickable && IsFilterEnabled();

    EndPress(pointer, !clickable || !pressed->IsActive());
    if (isClick && clickable)
        Click(pointer, pressed, withCallback);
    else if (isClick && isStopped)
        onTouchUnhandled();
    else if (pointer.dragging && clickable)
        Tell(Nearest<IDropHandler>(pointer.over), &IDropHandler::OnDrop, pointer);
    EndDrag(pointer);
}

void FilteredInputModule::Click(const Pointer& pointer, GameObject* pressed, bool withCallback)
{
    Tell(pressed, &IClickHandler::OnPointerClick, pointer);
    if (withCallback)
        onTouchHandled();
}

void FilteredInputModule::Cancel(Pointer& pointer)
{
    EndPress(pointer, true);
    EndDrag(pointer);
}

void FilteredInputModule::EndPress(Pointer& pointer, bool cancelled)
{
    GameObject* pressed = std::exchange(pointer.pressed, nullptr);
    pointer.mayClick = false;
    PointerData ended = pointer;
    ended.cancelled = cancelled;
    if (std::exchange(pointer.toldDown, false))
        Tell(pressed, &IPressHandler::OnPointerUp, ended);
}

void FilteredInputModule::EndDrag(Pointer& pointer)
{
    GameObject* dragged = std::exchange(pointer.dragged, nullptr);
    if (std::exchange(pointer.dragging, false))
        Tell(dragged, &IDragHandler::OnEndDrag, pointer);
}
} // namespace Quendel
