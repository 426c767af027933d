#pragma once

#include "engine/canvas/RectTransform.h"
#include "ui/Subscriber.h"

namespace Quendel
{
/// A part of a menu or of the HUD with a life of its own. Its owner initialises, ticks and disposes it.
class BaseWidget : public UIComponent, public Subscriber
{
public:
    /// Also subscribes.
    void Initialize();
    void Dispose();
    void Tick(float deltaTime);

    /// The seconds that it was ticked since Initialize.
    float TimeElapsed() const { return _timeElapsed; }

protected:
    virtual void InitializeInternal() {}
    virtual void DisposeInternal() {}
    virtual void TickInternal(float) {}

private:
    float _timeElapsed = 0;
};
} // namespace Quendel
