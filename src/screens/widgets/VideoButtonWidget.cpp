/*
 * A tap hands the button itself to VideoService as the listener, and the service's answer comes
 * out again as one of the button's three events. Initialize has to run first, since it sets both
 * the context and the click handler.
 */
#include "screens/widgets/VideoButtonWidget.h"

#include "ui/effects/FlyingIcons.h"

namespace Quendel
{
const Registered<VideoButtonWidget> videoButtonWidget;

void VideoButtonWidget::Describe(Fields& fields)
{
    TavrinButton::Describe(fields);
    fields("rewardStyle", _rewardStyle)("rewardGroup", _rewardGroup).Optional("rewardFx", _rewardFx);
}

void VideoButtonWidget::Initialize(std::string context)
{
    _context = std::move(context);
    onClick.Call(this, [this] { object.Services().Get<VideoService>().WatchVideo(_context, *this); });
}

void VideoButtonWidget::Refresh()
{
    SetInteractable(true);
    SetStyle(_rewardStyle);
    _rewardGroup->SetActive(true);
}

void VideoButtonWidget::PlayEffect()
{
    if (_rewardFx)
        _rewardFx->Play();
}
} // namespace Quendel
