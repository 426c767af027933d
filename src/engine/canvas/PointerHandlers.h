#pragma once

#include "engine/data/Math.h"

namespace Quendel
{
/// A finger or the mouse, as the components on a canvas hear of it. Pixels count from the screen's lower left corner.
struct PointerData
{
    int pointer = 0; // as in PointerEvent
    vec2 position{0};
    vec2 delta{0}; // since its last event
    vec2 pressPosition{0};
    int clickCount = 0; // presses on one object in quick succession
    bool dragging = false;
    /// At OnPointerUp: the press was not finished. It became a drag of something else, the filter has closed, or the
    /// object was hidden. Let go, but don't act.
    bool cancelled = false;
};

// A component takes pointers by deriving from these. An event goes to the nearest object at or above what the pointer
// hits that has such a component, and there to all of them.

/// Whoever gets the down also gets the up.
class IPressHandler
{
public:
    virtual ~IPressHandler() = default;
    virtual void OnPointerDown(const PointerData& pointer) = 0;
    virtual void OnPointerUp(const PointerData& pointer) = 0;
};

/// Pressed and released on the same object.
class IClickHandler
{
public:
    virtual ~IClickHandler() = default;
    virtual void OnPointerClick(const PointerData& pointer) = 0;
};

/// These reach every object from the hit upwards, whatever the filter says.
class IHoverHandler
{
public:
    virtual ~IHoverHandler() = default;
    virtual void OnPointerEnter(const PointerData& pointer) = 0;
    virtual void OnPointerExit(const PointerData& pointer) = 0;
};

class IDragHandler
{
public:
    virtual ~IDragHandler() = default;
    /// Without it, the drag goes to the next one above.
    virtual bool TakesDrags() const { return true; }
    /// At the press that may become a drag.
    virtual void OnInitializePotentialDrag(const PointerData&) {}
    virtual void OnBeginDrag(const PointerData&) {}
    virtual void OnDrag(const PointerData& pointer) = 0;
    virtual void OnEndDrag(const PointerData&) {}
};

/// Something that was pressed and dragged is let go over it.
class IDropHandler
{
public:
    virtual ~IDropHandler() = default;
    virtual void OnDrop(const PointerData& pointer) = 0;
};

class IWheelHandler
{
public:
    virtual ~IWheelHandler() = default;
    /// Without it, the wheel turns the next one above.
    virtual bool TakesWheel() { return true; }
    /// Notches away from the player.
    virtual void OnWheel(float notches) = 0;
};

/// A press selects it, and a press elsewhere deselects it.
class ISelectHandler
{
public:
    virtual ~ISelectHandler() = default;
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};
} // namespace Quendel
