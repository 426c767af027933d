/*
 * Shows and hides the button as visitors come and go, and opens their menu on a tap. _isVisible
 * follows the request and not the animation: it changes as soon as either movement begins, so a
 * repeated request does nothing.
 */
#include "screens/hud/VipButtonWidget.h"

#include "campus/vip/Vip.h"
#include "screens/vip/VipMenu.h"
#include "ui/UIAnimations.h"

#include <utility>

namespace Quendel
{
const Registered<VipButtonWidget> vipButtonWidget;

void VipButtonWidget::SubscribeToEventsInternal()
{
    VipService& vips = object.Services().Get<VipService>();
    Listen(vips.onVipBecamesAvailable, [this](const VipController&) { ShowVipButton(); });
    Listen(vips.onVipClaimed, [this](const VipController&) { HideVipButton(); });
    Listen(vips.onVipDismissed, [this](const VipController&) { HideVipButton(); });
    // The service is captured by reference, so it has to live for as long as this listens.
    Listen(object.Get<Button>().onClick, [this, &vips] {
        if (_isVisible) // and not on its way out
            object.Services().Get<VipMenuController>().ShowMenu(*vips.CurrentVip());
    });
}

void VipButtonWidget::ShowVipButton()
{
    if (std::exchange(_isVisible, true))
        return;
    _bounce.Kill(); // a hide would switch it off at its end
    _bounce = UIAnimations::BouncyScaleIn(_canvasGroup);
}

void VipButtonWidget::HideVipButton()
{
    if (!std::exchange(_isVisible, false))
        return;
    _bounce.Kill();
    _bounce = UIAnimations::BouncyScaleOut(_canvasGroup);
}
} // namespace Quendel
