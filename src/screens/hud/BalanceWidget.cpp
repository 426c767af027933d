#include "campus/accounting/Accounting.h"
#include "campus/money/CurrencyService.h"
#include "core-runtime/audio/Sounds.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "ui/TavrinSounds.h"
#include "ui/UITools.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// What an hour brings or costs, or that the vault is full and takes none of it, and its sound when it is booked. Hours
/// that pass before the game has started are silent, since it doesn't listen yet.
class BalanceWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("balanceLabel", _profitsLabel)("vaultFullTag", _vaultFullTag); }

    void InitializeInternal() override
    {
        object.Services().Fill(_accounting, _currency);
        RefreshProfits(_accounting->Report());
        RefreshTag();
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_accounting->onBalanceChanged, this, &BalanceWidget::RefreshProfits);
        const auto refreshTag = [this](auto&&...) { RefreshTag(); };
        Listen(_accounting->onReportGenerated, refreshTag); // it also follows whatever makes the vault larger
        Listen(_currency->OnAmountAdded(), refreshTag);
        Listen(_currency->OnAmountSpent(), refreshTag);
        Listen(_accounting->onBalanceCommited, this, &BalanceWidget::PlayBalanceSound);
    }

    void RefreshProfits(const AccountingReport& report) { _profitsLabel->SetAmount(report.Balance()); }

    void RefreshTag()
    {
        const bool isLost = _accounting->Report().Balance() > 0 && _currency->IsVaultFull();
        _profitsLabel->object.SetActive(!isLost);
        _vaultFullTag->SetActive(isLost);
    }

    void PlayBalanceSound(const AccountingReport& report)
    {
        UI::PlaySound(*this, report.Balance() >= 0 ? Sounds::MoneyUpdate : TavrinSounds::LOSE_MONEY);
    }

    AccountingService* _accounting = nullptr;
    CurrencyService* _currency = nullptr;
    Ref<MoneyLabelWidget> _profitsLabel;
    Ref<GameObject> _vaultFullTag;
};

const Registered<BalanceWidget> balanceWidget;
} // namespace
} // namespace Quendel
