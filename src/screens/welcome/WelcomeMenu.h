#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class AccountingService;
class AwayBalanceService;
class Bar;
class CompletedAwayNoticeSystem;
class CurrencyService;
class ManagerMultipliersService;
class ResourcesEffectsService;
class TavrinAwaySimulationResult;
class Text;
class VaultNote;
class VideoButtonWidget;
class WelcomeMenuController;

/// What the time away has brought or cost, beside the vault that has to take it.
class WelcomeMenu : public MenuView<WelcomeMenuController>
{
public:
    enum class eState
    {
        NONE,
        POSITIVE_BALANCE_UNDER_LIMIT,
        POSITIVE_BALANCE_OVER_LIMIT,
        POSITIVE_BALANCE_FULL_VAULT,
        NEGATIVE_BALANCE,
    };

    struct Amounts
    {
        double IncomeAmount = 0; // negative for a loss
        double VaultAmount = 0; // the money without it
        double VaultLimit = 0;

        eState State() const;
    };

    void RefreshValues(const Amounts& amounts);
    void RefreshSlider(const Amounts& amounts);
    void RefreshOffer(bool areManagersForSale);
    void RefreshState(eState state);
    void HideVideoButtons();

    void OnGameMinuteElapsed(int unifiedTime) override;

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;
    /// However it is closed, the balance is booked.
    void OnCloseButtonClicked() override;

    Ref<TavrinButton> _continueButton;
    Ref<TavrinButton> _shopButton;
    std::vector<Ref<GameObject>> _positiveBalanceGroup;
    std::vector<Ref<GameObject>> _negativeBalanceGroup;
    Ref<VaultNote> _requerimentsBalloonGroup; // says that the vault is full, or how much still fits
    Ref<GameObject> _offerGroup;
    Ref<Bar> _vaultSlider;
    Ref<Text> _earnedLabel;
    Ref<Text> _incomeAmountLabel;
    Ref<Text> _vaultAmountLabel;
    Ref<Text> _vaultLimitLabel;
    Ref<VideoButtonWidget> _positiveBalanceVideoButtonWidget;
    Ref<VideoButtonWidget> _negativeBalanceVideoButtonWidget;
    Color _gainColor;
    Color _lossColor;
};

class WelcomeMenuController : public MenuController<WelcomeMenu>
{
public:
    bool hasToShow = false;

    void SetData(const TavrinAwaySimulationResult& result);
    /// Only if there is a result to show.
    void Show();
    /// Books the balance; a gain flies to the header.
    void ApplyResult();
    /// If anything was finished.
    void ShowProgressMenu();

    /// Doubles a gain, and forgives a loss.
    void OnVideoWatched();
    void OnShopButtonClicked();
    void OnContinueButtonClicked();

private:
    void Inject(Container& container) override;
    void SubscribeToEventsInternal() override;
    void Refresh();

    Container* _services = nullptr;
    AccountingService* _accounting = nullptr;
    AwayBalanceService* _balance = nullptr;
    CompletedAwayNoticeSystem* _completedOfflineSystem = nullptr;
    CurrencyService* _currencyService = nullptr;
    ManagerMultipliersService* _multipliers = nullptr;
    ResourcesEffectsService* _effectsService = nullptr;

    WelcomeMenu::Amounts _amounts;
    bool _areManagersForSale = false;
    bool _wasVideoWatched = false;
};
} // namespace Quendel
