/*
 * Presents the money balance of the time away and books it when the player continues. SetData
 * stores a result, Show opens the menu once for it, and continuing hides the menu, books the
 * balance and may open the list of finished work. In between, one watched video can improve the
 * balance. The balance service holds the amount that counts; the controller's amounts are a copy
 * for display, and the vault figures in it are read again at each Refresh.
 */
#include "screens/welcome/WelcomeMenu.h"

#include "campus/accounting/Accounting.h"
#include "campus/away/AwayBalance.h"
#include "campus/away/AwaySimulator.h"
#include "campus/away/CompletedAwayNoticeSystem.h"
#include "campus/managers/Managers.h"
#include "campus/money/CurrencyService.h"
#include "campus/shop/Shop.h"
#include "core-runtime/audio/Sounds.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "screens/shop/ShopMenu.h"
#include "screens/welcome/CompletedOfflineMenu.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "screens/widgets/VaultNote.h"
#include "screens/widgets/VideoButtonWidget.h"
#include "ui/UITools.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
const Registered<WelcomeMenu> welcomeMenu;

// The order of the checks matters: a loss is negative even with a full vault, and a full vault
// goes before any sum. With a limit of 1000, a vault of 400 and an income of 500 make 900, which
// is under the limit; an income of 600 makes exactly 1000, which already counts as over. NONE is
// never returned.
WelcomeMenu::eState WelcomeMenu::Amounts::State() const
{
    if (IncomeAmount < 0)
        return eState::NEGATIVE_BALANCE;
    if (VaultAmount >= VaultLimit)
        return eState::POSITIVE_BALANCE_FULL_VAULT;
    return IncomeAmount + VaultAmount < VaultLimit ? eState::POSITIVE_BALANCE_UNDER_LIMIT
                                                   : eState::POSITIVE_BALANCE_OVER_LIMIT;
}

void WelcomeMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("continueButton", _continueButton)("shopButton", _shopButton);
    fields("positiveBalanceGroup", _positiveBalanceGroup)("negativeBalanceGroup", _negativeBalanceGroup);
    fields("fullVaultNotice", _requerimentsBalloonGroup)("offerGroup", _offerGroup)("vaultSlider", _vaultSlider);
    fields("earnedLabel", _earnedLabel)("incomeAmountLabel", _incomeAmountLabel);
    fields("vaultAmountLabel", _vaultAmountLabel)("vaultLimitLabel", _vaultLimitLabel);
    fields("doubleButton", _positiveBalanceVideoButtonWidget)("forgiveButton", _negativeBalanceVideoButtonWidget);
    UI::DescribeColor(*this, fields, "gainColor", _gainColor);
    UI::DescribeColor(*this, fields, "lossColor", _lossColor);
}

void WelcomeMenu::InitializeInternal()
{
    _positiveBalanceVideoButtonWidget->Initialize("");
    _negativeBalanceVideoButtonWidget->Initialize("");
}

void WelcomeMenu::SubscribeToEventsInternal()
{
    Listen(_continueButton->onClick, &Controller(), &WelcomeMenuController::OnContinueButtonClicked);
    Listen(_shopButton->onClick, &Controller(), &WelcomeMenuController::OnShopButtonClicked);
    Listen(_positiveBalanceVideoButtonWidget->onVideoWatched, &Controller(), &WelcomeMenuController::OnVideoWatched);
    Listen(_negativeBalanceVideoButtonWidget->onVideoWatched, &Controller(), &WelcomeMenuController::OnVideoWatched);
}

void WelcomeMenu::OnCloseButtonClicked()
{
    if (HasFocus()) // the back key also comes while it is still opening
        Controller().OnContinueButtonClicked();
}

// Refreshes the buttons themselves; which of them is visible stays with RefreshState and
// HideVideoButtons.
void WelcomeMenu::OnGameMinuteElapsed(int)
{
    _positiveBalanceVideoButtonWidget->Refresh();
    _negativeBalanceVideoButtonWidget->Refresh();
}

void WelcomeMenu::RefreshValues(const Amounts& amounts)
{
    // A gain is shown at no more than the vault limit, and the sign is dropped because the next
    // line writes its own. With a limit of 1000, an income of 1500 reads as 1000 after a plus, and
    // -80 as 80 after a minus.
    const double shown = std::abs(std::min(amounts.IncomeAmount, amounts.VaultLimit));
    _incomeAmountLabel->SetText((amounts.IncomeAmount >= 0 ? "+ " : "- ") + MoneyText(*this, shown));
    // The label tells that more was earned than the figure shows.
    const bool isCut = amounts.IncomeAmount > amounts.VaultLimit;
    _earnedLabel->SetLabel(isCut ? "UI_WELCOME_EARNED_MORE_TEXT" : "UI_WELCOME_EARNED_TEXT");
    // The notice gets the uncut income and the room that is left, so 1500 and 600 for a vault of
    // 400 out of 1000.
    _requerimentsBalloonGroup->SetReward(amounts.IncomeAmount, amounts.VaultLimit - amounts.VaultAmount);
    _vaultAmountLabel->SetText("+ " + MoneyText(*this, std::floor(amounts.VaultAmount))); // as the header has it
    _vaultLimitLabel->SetText("/ " + MoneyText(*this, amounts.VaultLimit));
}

void WelcomeMenu::RefreshSlider(const Amounts& amounts)
{
    // Without a limit there is nothing to divide by, and the slider stays as it was. A vault of
    // 1200 out of 1000 gives 1.2, which is held at 1.
    if (amounts.VaultLimit != 0)
        _vaultSlider->SetValue(static_cast<float>(std::min(amounts.VaultAmount / amounts.VaultLimit, 1.)));
}

void WelcomeMenu::RefreshOffer(bool areManagersForSale)
{
    _offerGroup->SetActive(areManagersForSale);
}

void WelcomeMenu::RefreshState(eState state)
{
    if (state == eState::NONE)
        return;
    const bool isLoss = state == eState::NEGATIVE_BALANCE;
    // The groups are switched first and the single parts after them, so the rule for a single part
    // wins if a group contains it too.
    for (GameObject* part : _positiveBalanceGroup)
        part->SetActive(!isLoss);
    for (GameObject* part : _negativeBalanceGroup)
        part->SetActive(isLoss);
    if (state == eState::POSITIVE_BALANCE_FULL_VAULT)
        _requerimentsBalloonGroup->object.SetActive(true); // whatever was earned
    // The offer to double stands only while the gain fits with room to spare; a loss can be
    // forgiven whatever the vault holds.
    _positiveBalanceVideoButtonWidget->object.SetActive(state == eState::POSITIVE_BALANCE_UNDER_LIMIT);
    _negativeBalanceVideoButtonWidget->object.SetActive(isLoss);
    _incomeAmountLabel->SetColor(isLoss ? _lossColor : _gainColor);
}

void WelcomeMenu::HideVideoButtons()
{
    _positiveBalanceVideoButtonWidget->object.SetActive(false);
    _negativeBalanceVideoButtonWidget->object.SetActive(false);
}

void WelcomeMenuController::Inject(Container& container)
{
    // Kept so that the shop and the progress menu are looked up only when they are needed.
    _services = &container;
    container.Fill(_accounting, _balance, _completedOfflineSystem, _currencyService, _multipliers, _effectsService);
}

/// A construction that ends, or a pack that is bought in the shop over it, makes the vault bigger.
void WelcomeMenuController::SubscribeToEventsInternal()
{
    // The report's content is ignored. It only gives the moment to compare the limit on display
    // with the current one.
    Listen(_accounting->onReportGenerated, [this](const AccountingReport&) {
        if (_currencyService->MaxCurrency() != _amounts.VaultLimit)
            Refresh();
    });
}

void WelcomeMenuController::SetData(const TavrinAwaySimulationResult& result)
{
    hasToShow = true;
    _wasVideoWatched = false;
    // The amount is set first and then read back, so the menu shows what the service will book.
    // The vault figures are left to Refresh.
    _balance->SetAmount(result.MoneyBalance());
    _amounts.IncomeAmount = _balance->Amount();
    // Something is still for sale as long as the capacity multiplier differs from its maximum.
    _areManagersForSale =
        _multipliers->GetTotalResourcesCapacityMultiplier() != _multipliers->GetMaxResourcesCapacityMultiplier();
}

void WelcomeMenuController::Show()
{
    // Takes the flag down as it reads it, so a second call does nothing until SetData brings
    // another result.
    if (!std::exchange(hasToShow, false))
        return;
    Refresh();
    ShowMenu();
}

void WelcomeMenuController::Refresh()
{
    _amounts.VaultAmount = _currencyService->MoneyAmount();
    _amounts.VaultLimit = _currencyService->MaxCurrency();
    View().RefreshValues(_amounts);
    View().RefreshSlider(_amounts);
    View().RefreshOffer(_areManagersForSale);
    View().RefreshState(_amounts.State());
    // RefreshState may just have switched a video button on again, so this must come last.
    // Otherwise a limit that changes after the video would bring the offer back.
    if (_wasVideoWatched)
        View().HideVideoButtons();
}

void WelcomeMenuController::OnVideoWatched()
{
    // Marks the video as used and tests it in one step, so the balance is improved at most once
    // for each SetData.
    if (std::exchange(_wasVideoWatched, true))
        return;
    _effectsService->ShowMoneyExplosion();
    _balance->Improve();
    _amounts.IncomeAmount = _balance->Amount();
    View().RefreshValues(_amounts);
    View().HideVideoButtons();
}

void WelcomeMenuController::OnShopButtonClicked()
{
    // With no packs left to buy, the shop opens at the managers instead.
    const bool arePacksLeft = _services->Get<ShopItemAvailabilityService>().ArePacksAvailables();
    _services->Get<ShopMenuController>().ShowAt(arePacksLeft ? &ShopMenu::FocusOnPacks : &ShopMenu::FocusOnManagers);
}

void WelcomeMenuController::OnContinueButtonClicked()
{
    HideMenu();
    ApplyResult();
    ShowProgressMenu();
}

void WelcomeMenuController::ApplyResult()
{
    // Applying the result also uses it up, so a later Show will not present a balance that has
    // been dealt with.
    hasToShow = false;
    // A loss or a zero has nothing to fly and is booked at once.
    if (_balance->Amount() <= 0)
        return _balance->Book();
    // A gain is booked by the callback handed to the effect. It captures the service pointer
    // itself, so it does not depend on this controller.
    _effectsService->FlyMoney(vec2(0), [balance = _balance] { balance->Book(); });
    UI::PlaySound(View(), Sounds::MoneyExplosion);
}

void WelcomeMenuController::ShowProgressMenu()
{
    if (_completedOfflineSystem->AnyBuildingCompleted() || _completedOfflineSystem->AnyInvestigationCompleted())
        _services->Get<CompletedOfflineMenuController>().ShowMenu();
}
} // namespace Quendel
