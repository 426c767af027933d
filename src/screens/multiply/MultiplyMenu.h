/*
 * Pairs a view that holds the booster's widgets with a controller that holds the services behind
 * them. The view pulls the time and the managers' percentage from the controller and passes clicks
 * and watched videos back to it. The controller's pointers are null until Inject has filled them,
 * so its methods may be called only after that.
 */
#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class Bar;
class ManagerMultipliersService;
class ManagersService;
class MultiplyMenuController;
class ShopMenuController;
class StarsParticleUIEffect;
class Text;
class VideoButtonWidget;
class VideoProfitsService;

/// The booster: how much more it earns and for how long, a button that adds time, and the way to the managers.
class MultiplyMenu : public MenuView<MultiplyMenuController>
{
private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;
    void PreShow() override;
    void PostHide() override;
    void TickInternal(float deltaTime) override;
    void OnGameMinuteElapsed(int) override { Refresh(); }
    void Refresh();

    Ref<StarsParticleUIEffect> _starParticles;
    Ref<TavrinButton> _shopButton;
    Ref<VideoButtonWidget> _videoButtonWidget;
    Ref<Bar> _progressSlider;
    Ref<Text> _progressLabel;
    Ref<Text> _profitPercentage;
    Ref<Text> _profitTime;
    Ref<Text> _managersBonusLabel;
    // Whole seconds on the label now. It starts at -1 so that the first Refresh writes the label
    // even when 0 seconds are left.
    int _shownSeconds = -1;
};

class MultiplyMenuController : public MenuController<MultiplyMenu>
{
public:
    // In seconds, with a fraction; the view cuts it to whole seconds for its comparison.
    float RemainingTime() const;
    int MaxManagersPercent() const;
    void OnVideoWatched();
    void OnShopButtonClicked();

private:
    void Inject(Container& container) override;
    void SubscribeToEventsInternal() override;

    ManagersService* _managers = nullptr;
    ManagerMultipliersService* _multipliers = nullptr;
    ShopMenuController* _shop = nullptr;
    VideoProfitsService* _videoProfits = nullptr;
};
} // namespace Quendel
