#pragma once

#include "screens/popups/GemsOffer.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BinaryChoicePopupController;
class BuyButton;
class GemsController;
class GemsPurchasePopupController;
class LoadingPopupController;
class Localization;
class TimeToGemsService;

/// Offers to finish a running job for gems. Its price falls with the time left, and it closes when none is.
class GemsPurchasePopup : public MenuView<GemsPurchasePopupController>
{
public:
    void SetData(const GemsOffer& offer);

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void OnGameMinuteElapsed(int) override { RefreshPrice(); }
    void TickInternal(float deltaTime) override;
    void RefreshPrice();

    Ref<Text> _popupTitle;
    Ref<Text> _title;
    Ref<Text> _description;
    Ref<Image> _icon;
    Ref<GameObject> _elementTab;
    Ref<Text> _elementLabel;
    Ref<BuyButton> _buyButton;
    Ref<Text> _shortfallLabel;
};

/// Sees the purchase through: the server is asked behind the loading popup, and a failure is explained.
class GemsPurchasePopupController : public MenuController<GemsPurchasePopup>
{
public:
    /// The menu that is on top now gets OnGemsSpendSuccess, when the job is finished and saved.
    void ShowMenu(GemsOffer offer);
    void OnBuyButtonDown();
    /// The clock in the menu behind the popup goes on.
    void TickOpener(float deltaTime);

    bool HasTimeRunOut() const { return _offer.job.secondsLeft() <= 0; }
    int Price() const;
    /// The gems that the player lacks for it.
    int Shortfall() const;

private:
    void Inject(Container& container) override;
    void Spend();
    void OnGemsSpent();
    void OnGemsSpentError();
    void EndWaiting(std::function<void()> then);

    BinaryChoicePopupController* _errorPopup = nullptr;
    GemsController* _gems = nullptr;
    LoadingPopupController* _loading = nullptr;
    Localization* _texts = nullptr;
    TimeToGemsService* _timeToGems = nullptr;

    GemsOffer _offer;
    Ref<TavrinMenu> _opener;
};
} // namespace Quendel
