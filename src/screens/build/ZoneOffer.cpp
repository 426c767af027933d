/*
 * Offers a zone's next level: the time it takes, and one of three buttons to build, raise or
 * finish it. SetZone must come first, because Refresh and Tick both go through the zone it stores.
 * Refresh chooses the visible button and sets the money price, then ends in Tick, which keeps the
 * moving values current: bar, gem price, whether the button is lit, and shortfall. A click is only
 * passed on as an event with the zone; no level is started or paid for here.
 */
#include "screens/build/ZoneOffer.h"

#include "campus/money/CurrencyService.h"
#include "campus/money/TimeToGems.h"
#include "campus/zones/TavrinZoneController.h"
#include "campus/zones/ZoneRequirements.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "screens/widgets/BuyButton.h"
#include "screens/widgets/Shortfall.h"
#include "ui/UITools.h"
#include "ui/buttons/DoubleClick.h"

#include <cmath>

namespace Quendel
{
namespace
{
const Registered<ZoneBuildProgressBar> zoneBuildProgressBar;
const Registered<ZoneOfferWidget> zoneOfferWidget;
} // namespace

void ZoneBuildProgressBar::Describe(Fields& fields)
{
    fields("slider", _slider)("timeLabel", _timeLabel)("background", _background)("clockIcon", _clockIcon);
    UI::DescribeColor(*this, fields, "labelInactiveColor", _labelInactiveColor);
    UI::DescribeColor(*this, fields, "labelActiveColor", _labelActiveColor);
    UI::DescribeColor(*this, fields, "backgroundInactiveColor", _backgroundInactiveColor);
    UI::DescribeColor(*this, fields, "backgroundActiveColor", _backgroundActiveColor);
}

void ZoneBuildProgressBar::SetZone(TavrinZoneController& zone)
{
    _zone = &zone;
    RefreshState();
}

void ZoneBuildProgressBar::RefreshState()
{
    const bool isRunning = _zone->Build().IsBuilding();
    _background->SetColor(isRunning ? _backgroundActiveColor : _backgroundInactiveColor);
    _clockIcon->SetColor(isRunning ? _labelActiveColor : _labelInactiveColor);
    _timeLabel->SetColor(isRunning ? _labelActiveColor : _labelInactiveColor);
    _timeLabel->SetCounting(isRunning);
    _slider->object.SetActive(isRunning);
    // Idle, the label shows the full duration of the level after the present one: at level 2, that
    // of level 3.
    if (isRunning)
        Tick();
    else
        ShowTime(_zone->Model().GetBuildDuration(_zone->Level() + 1));
}

void ZoneBuildProgressBar::Tick()
{
    _slider->SetValue(_zone->Build().Progress());
    ShowTime(_zone->Build().RemainingTime());
}

void ZoneBuildProgressBar::ShowTime(float seconds)
{
    // Rounding up keeps the last second from reading as 0: 12.3 shows as 13, 0.4 as 1. The text is
    // built again only when the whole second changes, though Tick may come far more often.
    if (const float whole = std::ceil(seconds); whole != std::exchange(_shownSeconds, whole))
        _timeLabel->SetText(UI::ShortTime(*this, whole, 3));
}

void ZoneOfferWidget::Describe(Fields& fields)
{
    fields("zoneBuildProgressBar", _zoneBuildProgressBar)("buttons", _buttons)("shortfallLabel", _shortfallLabel);
    fields("buildButton", _buildButton)("upgradeButton", _upgradeButton)("completeButton", _completeButton);
}

void ZoneOfferWidget::Awake()
{
    // The handlers read the zone when the click comes, so SetZone needs no new subscription.
    for (BuyButton* button : {_buildButton.Get(), _upgradeButton.Get()})
        button->onClick.Call(this, [this] { onBuildClicked(*_zone); });
    _completeButton->onClick.Call(this, [this] { onCompleteClicked(*_zone); });
}

void ZoneOfferWidget::SetZone(TavrinZoneController& zone)
{
    _zone = &zone;
    // Another zone's first button replaces nothing, so the next Refresh must not start the
    // double-click guard for it.
    _shownButton = nullptr;
    _zoneBuildProgressBar->SetZone(zone);
}

BuyButton& ZoneOfferWidget::CurrentButton() const
{
    // Construction is asked first: a built zone that is being raised gets the complete button, not
    // the upgrade one.
    return _zone->Build().IsBuilding() ? *_completeButton : _zone->IsBuilt() ? *_upgradeButton : *_buildButton;
}

void ZoneOfferWidget::Refresh()
{
    // A tap that was meant for one must not buy what takes its place, also when a construction ends by itself.
    if (BuyButton* before = std::exchange(_shownButton, &CurrentButton()); before && before != _shownButton)
        IgnoreDoubleClick(*_buttons);
    for (BuyButton* button : {_buildButton.Get(), _upgradeButton.Get(), _completeButton.Get()})
        button->object.SetActive(button == &CurrentButton());
    if (!_zone->Build().IsBuilding())
        CurrentButton().SetPrice(_zone->Model().GetBuildMoneyCost(_zone->Model().NextLevel()));
    _zoneBuildProgressBar->RefreshState();
    // Last, because the shortfall is worked out from the price set above, and the gem price is set
    // only there.
    Tick();
}

void ZoneOfferWidget::Tick()
{
    Container& services = object.Services();
    const CurrencyService& purse = services.Get<CurrencyService>();
    BuyButton& button = CurrentButton();
    if (_zone->Build().IsBuilding())
    {
        _zoneBuildProgressBar->Tick();
        // The gem price follows the remaining time. The button is touched only when the number
        // differs.
        if (const int gems = services.Get<TimeToGemsService>().GetGemsCost(_zone->Build().RemainingTime());
            gems != button.Price())
            button.SetPrice(gems);
        button.Tick(0);
        ShowShortfall(button.Price() - purse.GemsAmount());
    }
    else
    {
        button.SetInteractable(services.Get<ZoneRequirementsService>().CanLevelUp(*_zone));
        // A fraction missing counts as a whole coin: price 100 with 99.6 in the purse lacks 0.4,
        // shown as 1. With more than enough money the amount is negative.
        ShowShortfall(std::ceil(button.Price() - purse.MoneyAmount()));
    }
}

void ZoneOfferWidget::ShowShortfall(double amount)
{
    // The qualified name is needed: inside the class, the plain one would find this method again.
    if (amount != std::exchange(_shownShortfall, amount))
        Quendel::ShowShortfall(*_shortfallLabel, amount);
}
} // namespace Quendel
