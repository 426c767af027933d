#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/time/Tweens.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
/// Slides in from the left edge, stays for a while, and leaves. It starts inactive.
class SlideNotice : public BaseWidget
{
protected:
    /// An appearance that is under way ends at once.
    void Slide(float secondsOnScreen);

private:
    void DisposeInternal() final { _slideSequence.Complete(); }

    CanvasGroup& _canvasGroup = object.Need<CanvasGroup>();
    Tween _slideSequence;
};
} // namespace Quendel
