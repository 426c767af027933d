/*
 * Keeps the money label and the vault's bar in step with the purse. Money added or spent restarts
 * the label's count and the bar's filling, while a finished zone or a hired manager affects the
 * bar alone. When paid money flies to the header, both running tweens are delayed until it lands.
 */
#include "campus/managers/Managers.h"
#include "campus/money/CurrencyService.h"
#include "campus/money/MoneyUtils.h"
#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "ui/widgets/BaseWidget.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
constexpr float COUNTING_TIME = 0.5f;

/// Counts the purse, and shows how full the vault is.
class MoneyWidget : public BaseWidget
{
    void Describe(Fields& fields) override
    {
        fields("moneyLabel", _moneyLabel)("moneyBar", _moneyProgressBar)("fullMoneyBar", _fullMoneyBar);
    }

    void InitializeInternal() override
    {
        object.Services().Fill(_currency, _effects, _managers, _zones);
        _totalMoneyAmount = 0;
        ShowMoney();
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_currency->OnAmountAdded(), [this](auto&&...) { ShowMoney(); });
        Listen(_currency->OnAmountSpent(), [this](auto&&...) { ShowMoney(); });
        Listen(_effects->onPaidMoneyFlies, [this](float seconds) {
            // The tweens must exist by now: the purse changes first, which starts them, and this
            // event follows in the same frame.
            _counting.SetDelay(seconds);
            _filling.SetDelay(seconds);
        });
        // These two may make the vault larger.
        Listen(_zones->onZoneBuildFinished, [this](auto&&...) { UpdateMoneyProgress(); });
        Listen(_managers->onManagerHired, [this](auto&&...) { UpdateMoneyProgress(); });
    }

    void ShowMoney()
    {
        // With 99.9 in the purse the label says 99, not 100.
        const double amount = std::floor(_currency->MoneyAmount()); // never a price that can't be paid
        if (amount != _totalMoneyAmount)
        {
            _counting.Kill();
            // The count starts from the last target, even if the label hadn't reached it. If a
            // count from 100 to 200 is cut short by a rise to 250, the new one runs from 200 to
            // 250.
            _counting = MoneyUtils::DOMoney(*_moneyLabel, _totalMoneyAmount, amount, COUNTING_TIME);
            _moneyLabel->SetCounting(true);
            _counting.OnComplete([this] { _moneyLabel->SetCounting(false); });
            _totalMoneyAmount = amount;
        }
        // This stands outside the test because the bar uses the unrounded amount: from 99.2 to
        // 99.8 the label stays, but the bar moves.
        UpdateMoneyProgress();
    }

    void UpdateMoneyProgress()
    {
        const double capacity = _currency->MaxCurrency();
        // A vault without capacity counts as full, which also avoids dividing by zero. Otherwise
        // 50 of 200 gives 0.25, and 300 of 200 is held at 1.
        const double progress = capacity > 0 ? std::min(_currency->MoneyAmount() / capacity, 1.0) : 1;
        _filling.Kill();
        _filling = TweenValue(*_moneyProgressBar, static_cast<float>(progress), COUNTING_TIME);
        _fullMoneyBar->SetActive(_currency->IsVaultFull());
    }

    CurrencyService* _currency = nullptr;
    ResourcesEffectsService* _effects = nullptr;
    ManagersService* _managers = nullptr;
    ZonesSystem* _zones = nullptr;
    Ref<Text> _moneyLabel;
    Ref<Bar> _moneyProgressBar;
    Ref<GameObject> _fullMoneyBar;

    double _totalMoneyAmount = 0; // that the label counts to
    Tween _counting;
    Tween _filling;
};

const Registered<MoneyWidget> moneyWidget;
} // namespace
} // namespace Quendel
