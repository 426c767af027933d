/*
 * Opens the visitor's gift menu with its money reward and carries out whichever way the player
 * leaves it. The controller keeps hold of the visitor it was opened for and hands the reward to
 * the view. A watched video claims the gift, while the close button dismisses the visitor. The
 * view passes show, hide and tick on to the nested offer widget, which runs its own particles.
 */
#include "screens/vip/VipMenu.h"

#include "campus/money/MoneyUtils.h"
#include "campus/shop/PurchasesService.h"
#include "campus/vip/Vip.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Text.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "screens/shop/ShopMenu.h"
#include "screens/widgets/VaultNote.h"
#include "screens/widgets/VideoButtonWidget.h"
#include "ui/effects/ParticleUIEffects.h"

namespace Quendel
{
namespace
{
const Registered<NoAdsOfferWidget> noAdsOfferWidget;
const Registered<VipMenu> vipMenu;

constexpr auto VIDEO_CONTEXT = "VIP";
constexpr auto NOADS_INAPP_ID = "no_ads";
} // namespace

void NoAdsOfferWidget::Describe(Fields& fields)
{
    fields("noAdsButton", _noAdsButton)("starParticles", _starParticles);
}

void NoAdsOfferWidget::CheckPanelActivation()
{
    // Asked afresh at each call, so VipMenu::Refresh can make the panel appear or vanish.
    object.SetActive(object.Services().Get<VideoService>().IsNoAdsOfferShown());
}

void NoAdsOfferWidget::PreShow()
{
    _starParticles->Play();
}

void NoAdsOfferWidget::PostHide()
{
    _starParticles->Stop();
}

void NoAdsOfferWidget::TickInternal(float deltaTime)
{
    // The menu passes its tick on even while the offer is switched off, and then the particles
    // must not advance.
    if (object.IsActive())
        _starParticles->Tick(deltaTime);
}

void VipMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("noAdsOfferWidget", _noAdsOfferWidget)("videoButton", _videoButton)("extraMoneyAmount", _extraMoneyAmount);
    fields("vaultNote", _vaultNote);
}

void VipMenu::InitializeInternal()
{
    _noAdsOfferWidget->Initialize();
    _videoButton->Initialize(VIDEO_CONTEXT);
}

// Ends with Refresh, so that the offer and the video button are up to date before the controller
// opens the menu.
void VipMenu::SetData(double moneyReward)
{
    _extraMoneyAmount->SetText(MoneyUtils::ToReadableMoneyDelta(object.Services().Get<NumberFormat>(), moneyReward));
    _vaultNote->SetReward(moneyReward);
    Refresh();
}

void VipMenu::Refresh()
{
    _noAdsOfferWidget->CheckPanelActivation();
    _videoButton->Refresh();
}

void VipMenu::SubscribeToEventsInternal()
{
    Listen(_videoButton->onVideoWatched, &Controller(), &VipMenuController::OnVideoFinished);
    Listen(_noAdsOfferWidget->NoAdsButton().onClick, &Controller(), &VipMenuController::OnNoAdsButtonClicked);
}

void VipMenu::OnCloseButtonClicked()
{
    // The visitor is dismissed before the base class does its own closing.
    Controller().OnDismissButtonClicked();
    TavrinMenu::OnCloseButtonClicked();
}

void VipMenuController::Inject(Container& container)
{
    container.Fill(_effects, _purchases, _shop);
}

void VipMenuController::ShowMenu(VipController& vip)
{
    // One who has left changes nothing: the earlier visitor and the texts stay, and the menu is
    // not opened.
    if (vip.IsGone())
        return;
    _vip = &vip;
    View().SetData(vip.CalculateMoneyReward());
    MenuControllerBase::ShowMenu();
}

void VipMenuController::OnVideoFinished()
{
    // The visitor may be gone by the time the video ends. Then no money is given, but the menu
    // still closes.
    if (_vip && !_vip->IsGone())
    {
        _vip->Claim();
        _effects->ShowMoneyExplosion();
        // The sum is read from the model after the claim, not from the figure that the menu was
        // opened with.
        _effects->AddMoneyAnimated(_vip->Model().moneyReward, vec2(0), VIDEO_CONTEXT);
    }
    HideMenu();
}

void VipMenuController::OnNoAdsButtonClicked()
{
    // Serves both of the other outcomes below. Whether the item is paid for is asked when the
    // popup is due, not when the purchase starts.
    const auto showError = [this] { _shop->ShowErrorPopup(_purchases->IsPaidFor(NOADS_INAPP_ID), "UI_ACCEPT"); };
    _purchases->PurchaseInApp({NOADS_INAPP_ID, "Vip"}, {[this] { View().Refresh(); }, showError, showError});
}

void VipMenuController::OnDismissButtonClicked()
{
    if (_vip)
        _vip->Dismiss();
}
} // namespace Quendel
