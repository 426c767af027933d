#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/time/Tweens.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
/// The crown that pops up while a visitor waits, and opens the gift. It starts inactive.
class VipButtonWidget : public BaseWidget
{
public:
    // Each does nothing if it is so already.
    void ShowVipButton();
    void HideVipButton();
    bool IsVisible() const { return _isVisible; }

private:
    void SubscribeToEventsInternal() override;

    CanvasGroup& _canvasGroup = object.Need<CanvasGroup>();
    bool _isVisible = false;
    Tween _bounce;
};
} // namespace Quendel
