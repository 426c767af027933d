#pragma once

#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
/// What the currencies need of the game's statistics.
class ICurrencyCounters
{
public:
    virtual ~ICurrencyCounters() = default;
    /// 0 for a counter that was never set.
    virtual double GetDouble(const std::string& id) const = 0;
    virtual void SetDouble(const std::string& id, double value) = 0;
};

/// Keeps the counters that quests and prerequisites ask for: CURRENT_MONEY, MAX_REACH_MONEY, ACUMULATED_MONEY,
/// CURRENT_PREMIUM_CURRENCY_GEMS and MAX_REACH_PREMIUM_CURRENCY_GEMS. Bind it together with an ICurrencyCounters.
class CurrencyStatistic : public Service
{
public:
    void SetCurrentAmount(double amount, const std::string& type);
    void SetMaxReachedAmount(double amount, const std::string& type);
    void AddToAccumulatedAmount(double amount, const std::string& type);

    void SetCurrentPremiumCurrency(double amount, const std::string& type);
    void SetMaxSpentPremiumCurrency(double amount, const std::string& type);

private:
    void Inject(Container& container) override;

    ICurrencyCounters* _counters = nullptr;
};
} // namespace Quendel
