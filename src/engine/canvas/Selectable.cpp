#include "engine/canvas/Selectable.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Theme.h"

namespace Quendel
{
void Selectable::Describe(Fields& fields)
{
    fields("interactable", _interactable);
}

void Selectable::SetInteractable(bool interactable)
{
    _interactable = interactable;
    Refresh();
}

bool Selectable::IsInteractable() const
{
    return _interactable && CanvasGroup::AllowsInteraction(object);
}

bool Selectable::Catches(vec2 point) const
{
    return rect.Covers(point, theme.smallestTouch);
}

void Selectable::OnPointerDown(const PointerData&)
{
    _isDown = IsInteractable();
    Refresh();
}

void Selectable::OnPointerUp(const PointerData&)
{
    _isDown = false;
    Refresh();
}

void Selectable::OnPointerEnter(const PointerData&)
{
    _isInside = true;
    Refresh();
}

void Selectable::OnPointerExit(const PointerData&)
{
    _isInside = false;
    Refresh();
}

void Selectable::OnEnable()
{
    _state = StateNow();
    OnStateChanged(_state);
}

void Selectable::OnDisable()
{
    _isDown = false;
    Refresh();
}

Selectable::State Selectable::StateNow() const
{
    if (!_interactable)
        return State::Disabled;
    if (!_isInside)
        return State::Normal;
    return _isDown ? State::Pressed : State::Highlighted;
}

void Selectable::Refresh()
{
    if (const State state = StateNow(); state != std::exchange(_state, state))
        OnStateChanged(state);
}
} // namespace Quendel
