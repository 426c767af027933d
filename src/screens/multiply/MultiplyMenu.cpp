/*
 * Shows the profit booster and keeps its remaining time up to date. The texts that stay the same
 * are set once at initialisation; Refresh redraws the rest when the menu is about to show, on each
 * game minute and after a watched video. The view takes its changing numbers from the controller,
 * which reads them from the services and also closes the menu once a manager makes the booster
 * pointless.
 */
#include "screens/multiply/MultiplyMenu.h"

#include "campus/managers/Managers.h"
#include "campus/money/VideoProfits.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/shop/ShopMenu.h"
#include "screens/widgets/VideoButtonWidget.h"
#include "ui/UITools.h"
#include "ui/effects/ParticleUIEffects.h"

#include <utility>

namespace Quendel
{
const Registered<MultiplyMenu> multiplyMenu;

void MultiplyMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("starParticles", _starParticles)("shopButton", _shopButton)("videoButton", _videoButtonWidget);
    fields("progressSlider", _progressSlider)("progressLabel", _progressLabel);
    fields("profitPercentage", _profitPercentage)("profitTime", _profitTime)("managersBonusLabel", _managersBonusLabel);
}

void MultiplyMenu::InitializeInternal()
{
    _videoButtonWidget->Initialize("X2");
    _profitPercentage->SetText(FormatText("+{0}%", VideoProfitsService::GetProfitsBonus100()));
    const std::string hour = object.Services().Get<Localization>().Get("CM_HOUR", "COMMON");
    // The limit is in seconds, so 7200 gives 2 hours.
    _profitTime->SetText(FormatText("{0} {1}", VideoProfitsService::GetProfitsLimitTime() / 3600, hour));
    _managersBonusLabel->SetText(
        FormatText(UI::Translate(*this, "UI_MULTIPLY_MANAGERS_DESC"), Controller().MaxManagersPercent()));
}

void MultiplyMenu::SubscribeToEventsInternal()
{
    Listen(_videoButtonWidget->onVideoWatched, [this] {
        // The time is added first, so that Refresh already shows it.
        Controller().OnVideoWatched();
        Refresh();
    });
    Listen(_shopButton->onClick, &Controller(), &MultiplyMenuController::OnShopButtonClicked);
}

void MultiplyMenu::PreShow()
{
    Refresh();
    _starParticles->Play();
}

void MultiplyMenu::PostHide()
{
    _starParticles->Stop();
}

void MultiplyMenu::TickInternal(float deltaTime)
{
    // The particles move only with the menu's own tick.
    _starParticles->Tick(deltaTime);
}

void MultiplyMenu::Refresh()
{
    _videoButtonWidget->Refresh();
    const float remaining = Controller().RemainingTime();
    // The slider takes a fraction: 1800 seconds left of 7200 fill a quarter of it.
    _progressSlider->SetValue(remaining / VideoProfitsService::GetProfitsLimitTime());
    // The exchange stores the new whole second and hands back the old one, so the text is built
    // again only when they differ: 59.8 after 59.9 changes nothing, 58.9 does.
    if (std::exchange(_shownSeconds, static_cast<int>(remaining)) != static_cast<int>(remaining))
        _progressLabel->SetText(UI::ShortTime(*this, remaining));
}

void MultiplyMenuController::Inject(Container& container)
{
    container.Fill(_managers, _multipliers, _shop, _videoProfits);
}

/// The booster never adds to a manager, and an earlier purchase may bring one at any time.
void MultiplyMenuController::SubscribeToEventsInternal()
{
    Listen(_managers->onManagerHired, [this] {
        // A hired manager whose profits multiplier is still 0 leaves the menu open.
        if (_multipliers->GetTotalProfitsMultiplier() > 0)
            HideMenu();
    });
}

float MultiplyMenuController::RemainingTime() const
{
    return _videoProfits->GetProfitsRemainingTime();
}

int MultiplyMenuController::MaxManagersPercent() const
{
    return _multipliers->GetMaxProfitsPercent();
}

void MultiplyMenuController::OnVideoWatched()
{
    _videoProfits->OnProfitVideoWatched();
}

void MultiplyMenuController::OnShopButtonClicked()
{
    // The shop waits until this menu has finished hiding, and then opens at its managers.
    HideMenu().OnComplete([this] { _shop->ShowAt(&ShopMenu::FocusOnManagers); });
}
} // namespace Quendel
