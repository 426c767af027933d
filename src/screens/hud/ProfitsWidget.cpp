/*
 * Slides in a notice with the balance of each accounting report as it is committed, and slides it
 * out after a set time. Notify sets the text, the background and the vault tag before the notice
 * moves, then starts the timer.
 */
#include "campus/accounting/Accounting.h"
#include "campus/money/CurrencyService.h"
#include "campus/money/MoneyUtils.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Text.h"
#include "screens/hud/SlideNotice.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
/// Tells what the hour that was just booked brought or cost.
class ProfitsWidget : public SlideNotice
{
    void Describe(Fields& fields) override
    {
        fields("profitsLabel", _amountLabel)("notificationDuration", _notificationDuration);
        fields("lossesBackground", _lossesBackground)("earningsBackground", _earningsBackground);
        fields("vaultFullTag", _vaultFullTag);
    }

    void InitializeInternal() override { object.Services().Fill(_accounting, _currency, _format); }

    void SubscribeToEventsInternal() override
    {
        Listen(_accounting->onBalanceCommited, [this](const AccountingReport& report) { Notify(report.Balance()); });
    }

    void Notify(double amount)
    {
        _amountLabel->SetText(MoneyUtils::ToReadableMoney(*_format, amount));
        _lossesBackground->SetActive(amount < 0);
        // A balance of exactly 0 counts as earnings, though it never shows the tag for a full
        // vault.
        _earningsBackground->SetActive(amount >= 0);
        _vaultFullTag->SetActive(amount > 0 && _currency->IsVaultFull());
        SlideIn();
        // A new report starts the time over. With a duration of 2 seconds and reports at 0 and
        // 1.5, the notice leaves at 3.5; the first timer would have taken it away at 2.
        _staying.Kill();
        _staying = UI::TweensOf(*this).After(this, _notificationDuration, [this] { SlideOut(); });
    }

    AccountingService* _accounting = nullptr;
    CurrencyService* _currency = nullptr;
    NumberFormat* _format = nullptr;
    Ref<Text> _amountLabel;
    Ref<GameObject> _lossesBackground;
    Ref<GameObject> _earningsBackground;
    Ref<GameObject> _vaultFullTag;
    float _notificationDuration = 2;
    Tween _staying;
};

const Registered<ProfitsWidget> profitsWidget;
} // namespace
} // namespace Quendel
