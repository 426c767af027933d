#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
class CurrencyStatistic;
class Fields;
class IAnalyticsProvider;

/// A currency's state, in play and in the save.
struct CurrencySaveModel
{
    std::string currencyType;
    double amount = 0;
    double amountPending = 0; // only kept for whoever sets it
    double accumulatedAmount = 0; // all that was added since the last reset
    double lifetimeAmount = 0; // all that was ever added

    void Describe(Fields& fields);
};

/// One currency that the game itself keeps, such as its money: `container.Create<CurrencyController>("Money")`.
/// It tells analytics of each movement, and a CurrencyStatistic if one is bound.
/// Limits such as a vault's capacity are the caller's.
class CurrencyController : public Service
{
public:
    using Movement = Event<double /*delta*/, double /*total*/, std::string /*currencyType*/, std::string /*tag*/>;
    Movement onAmountAdded;
    Movement onAmountSpent;

    explicit CurrencyController(std::string currencyType) : _model{std::move(currencyType)} {}

    const std::string& CurrencyType() const { return _model.currencyType; }
    double GetAmount() const { return _model.amount; }
    double GetAmountPending() const { return _model.amountPending; }
    double GetAccumulatedAmount() const { return _model.accumulatedAmount; }
    double GetLifeTimeAmount() const { return _model.lifetimeAmount; }
    bool CanAffordCurrencyPrice(double amount) const { return amount <= _model.amount; }

    /// The item's type and id go to analytics, the tag to the events.
    void AddAmount(double amount, const std::string& itemType, const std::string& itemId, const std::string& tag);
    /// False, and nothing happens, if it is more than there is.
    [[nodiscard]] bool SpendAmount(
        double amount, const std::string& itemType, const std::string& itemId, const std::string& tag);
    /// Counts as an addition of the whole amount.
    void SetAmount(double amount, const std::string& tag);
    void SetAmountPending(double amount) { _model.amountPending = amount; }
    /// Keeps only the lifetime amount, and tells nobody.
    void ResetCurrency();

    void Load(const CurrencySaveModel& saved);
    CurrencySaveModel Save() const { return _model; }

private:
    void Inject(Container& container) override;

    CurrencyStatistic* _statistic = nullptr;
    IAnalyticsProvider* _analyticsProvider = nullptr;

    CurrencySaveModel _model;
};
} // namespace Quendel
