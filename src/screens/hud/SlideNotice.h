#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/time/Tweens.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
/// Slides in from the left edge, and out again. It starts inactive.
class SlideNotice : public BaseWidget
{
protected:
    // Each first brings a slide that is under way to its end.
    void SlideIn();
    void SlideOut();

private:
    void DisposeInternal() final { _slide.Complete(); }

    CanvasGroup& _canvasGroup = object.Need<CanvasGroup>();
    Tween _slide;
};
} // namespace Quendel
