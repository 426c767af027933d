#include "screens/hud/VipButtonWidget.h"

#include "ui/UIAnimations.h"

#include <utility>

namespace Quendel
{
const Registered<VipButtonWidget> vipButtonWidget;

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
