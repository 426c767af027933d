#include "campus/accounting/Accounting.h"
#include "core-runtime/audio/Sounds.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "ui/TavrinSounds.h"
#include "ui/UITools.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// What an hour brings or costs, and its sound when it is booked. Hours that pass before the game has started are
/// silent, since it doesn't listen yet.
class BalanceWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("balanceLabel", _profitsLabel); }

    void InitializeInternal() override
    {
        object.Services().Fill(_accounting);
        RefreshProfits(_accounting->Report());
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_accounting->onBalanceChanged, this, &BalanceWidget::RefreshProfits);
        Listen(_accounting->onBalanceCommited, this, &BalanceWidget::PlayBalanceSound);
    }

    void RefreshProfits(const AccountingReport& report) { _profitsLabel->SetAmount(report.Balance()); }

    void PlayBalanceSound(const AccountingReport& report)
    {
        UI::PlaySound(*this, report.Balance() >= 0 ? Sounds::MoneyUpdate : TavrinSounds::LOSE_MONEY);
    }

    AccountingService* _accounting = nullptr;
    Ref<MoneyLabelWidget> _profitsLabel;
};

const Registered<BalanceWidget> balanceWidget;
} // namespace
} // namespace Quendel
