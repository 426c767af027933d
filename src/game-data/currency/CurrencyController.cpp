/*
 * Keeps the balance of one currency and passes each movement on. An addition or a spending changes
 * the model first, then raises its event, then updates the optional statistic and last reports to
 * analytics. Resetting and loading replace the model without telling any of them.
 */
#include "game-data/currency/CurrencyController.h"

#include "engine/data/Fields.h"
#include "engine/objects/Container.h"
#include "engine/outside/analytics/Analytics.h"
#include "game-data/currency/CurrencyStatistic.h"

#include <climits>
#include <cmath>

namespace Quendel
{
namespace
{
/// Analytics count in whole 32-bit numbers, and hear nothing of larger movements.
void Report(IAnalyticsProvider& analytics, ResourceEvent event, double amount)
{
    // Put as a negation so that NaN is dropped too. Both limits are themselves excluded, and
    // whatever passes still fits after rounding: 2147483646.6 becomes 2147483647.
    if (!(amount > INT_MIN && amount < INT_MAX))
        return;
    // In the default rounding mode halves go to the even neighbour, so 2.5 is reported as 2 and
    // 3.5 as 4.
    event.ResourceAmount = static_cast<int>(std::nearbyint(amount));
    analytics.SendEvent(event);
}
} // namespace

void CurrencySaveModel::Describe(Fields& fields)
{
    fields("currencyType", currencyType)("amount", amount)("amountPending", amountPending);
    fields("accumulatedAmount", accumulatedAmount)("lifetimeAmount", lifetimeAmount);
}

void CurrencyController::Inject(Container& container)
{
    container.Fill(_analyticsProvider);
    // Stays null when no statistic is bound, hence the checks before each use.
    _statistic = container.Find<CurrencyStatistic>();
}

void CurrencyController::AddAmount(
    double amount, const std::string& itemType, const std::string& itemId, const std::string& tag)
{
    _model.amount += amount;
    _model.accumulatedAmount += amount;
    _model.lifetimeAmount += amount;
    // Listeners already see the new balance here, but the statistic's counters still hold the old
    // one.
    onAmountAdded(amount, _model.amount, CurrencyType(), tag);
    if (_statistic)
    {
        _statistic->AddToAccumulatedAmount(amount, CurrencyType());
        _statistic->SetCurrentAmount(_model.amount, CurrencyType());
        _statistic->SetMaxReachedAmount(_model.amount, CurrencyType());
    }
    Report(*_analyticsProvider, {ResourceEvent::EType::Addition, itemType, itemId, 0, CurrencyType()}, amount);
}

bool CurrencyController::SpendAmount(
    double amount, const std::string& itemType, const std::string& itemId, const std::string& tag)
{
    if (!CanAffordCurrencyPrice(amount))
        return false;
    _model.amount -= amount;
    onAmountSpent(amount, _model.amount, CurrencyType(), tag);
    // Spending leaves the accumulated and highest amounts alone.
    if (_statistic)
        _statistic->SetCurrentAmount(_model.amount, CurrencyType());
    Report(*_analyticsProvider, {ResourceEvent::EType::Substraction, itemType, itemId, 0, CurrencyType()}, amount);
    return true;
}

void CurrencyController::SetAmount(double amount, const std::string& tag)
{
    // Starting from zero makes the balance end at exactly the amount. Setting 500 over 200 adds
    // 500, not 300, to the accumulated and lifetime amounts.
    _model.amount = 0;
    AddAmount(amount, "SET", "SET", tag);
}

void CurrencyController::ResetCurrency()
{
    // The new model is complete before it is assigned, so the name and lifetime amount are still
    // read from the old one. Members not named here go back to zero.
    _model = {.currencyType = CurrencyType(), .lifetimeAmount = _model.lifetimeAmount};
}

void CurrencyController::Load(const CurrencySaveModel& saved)
{
    // This has to be a copy, because the next line overwrites the member that CurrencyType()
    // refers to.
    const std::string type = saved.currencyType.empty() ? CurrencyType() : saved.currencyType; // a new record has none
    _model = saved;
    _model.currencyType = type;
}
} // namespace Quendel
