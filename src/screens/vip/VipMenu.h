#pragma once

#include "ui/shell/TavrinMenu.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class PurchasesService;
class ResourcesEffectsService;
class ShopMenuController;
class StarsParticleUIEffect;
class Text;
class VaultNote;
class VideoButtonWidget;
class VipController;
class VipMenuController;

/// The offer to be rid of advertisements. It shows only where the video service has any.
class NoAdsOfferWidget : public BaseWidget
{
public:
    TavrinButton& NoAdsButton() const { return *_noAdsButton; }
    void CheckPanelActivation();
    void PreShow();
    void PostHide();

private:
    void Describe(Fields& fields) override;
    void TickInternal(float deltaTime) override;

    Ref<TavrinButton> _noAdsButton;
    Ref<StarsParticleUIEffect> _starParticles;
};

/// The visitor's gift. Closing it in any other way sends the visitor off.
class VipMenu : public MenuView<VipMenuController>
{
public:
    void SetData(double moneyReward);
    void Refresh();

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override { _noAdsOfferWidget->Dispose(); }
    void SubscribeToEventsInternal() override;
    void PreShow() override { _noAdsOfferWidget->PreShow(); }
    void PostHide() override { _noAdsOfferWidget->PostHide(); }
    void TickInternal(float deltaTime) override { _noAdsOfferWidget->Tick(deltaTime); }
    void OnCloseButtonClicked() override;

    Ref<NoAdsOfferWidget> _noAdsOfferWidget;
    Ref<VideoButtonWidget> _videoButton;
    Ref<Text> _extraMoneyAmount;
    Ref<VaultNote> _vaultNote;
};

class VipMenuController : public MenuController<VipMenu>
{
public:
    /// Does nothing for one who has left.
    void ShowMenu(VipController& vip);
    void OnVideoFinished();
    void OnNoAdsButtonClicked();
    void OnDismissButtonClicked();

private:
    void Inject(Container& container) override;

    ResourcesEffectsService* _effects = nullptr;
    PurchasesService* _purchases = nullptr;
    ShopMenuController* _shop = nullptr;
    Ref<VipController> _vip;
};
} // namespace Quendel
