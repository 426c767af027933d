/*
 * Wraps a widget's own hooks in a fixed order: setup is finished before events can arrive, and
 * they are cut off before teardown begins.
 */
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
void BaseWidget::Initialize()
{
    _timeElapsed = 0;
    InitializeInternal();
    SubscribeToEvents();
}

void BaseWidget::Dispose()
{
    UnSubscribeToEvents();
    DisposeInternal();
}

void BaseWidget::Tick(float deltaTime)
{
    _timeElapsed += deltaTime;
    TickInternal(deltaTime);
}
} // namespace Quendel
