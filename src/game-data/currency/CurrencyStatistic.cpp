/*
 * Turns amounts of a currency into named counters in the game's statistics. An id is a fixed
 * prefix and the currency's type in capitals, so "Money" ends up in CURRENT_MONEY. No amounts are
 * kept here: what a counter held before is read back from the store.
 */
#include "game-data/currency/CurrencyStatistic.h"

#include "engine/data/Text.h"
#include "engine/objects/Container.h"

namespace Quendel
{
namespace
{
// Writes only when the amount is higher. An unset counter reads as 0, so an amount of 0 or less
// does not create it.
void RaiseTo(ICurrencyCounters& counters, const std::string& id, double amount)
{
    if (amount > counters.GetDouble(id))
        counters.SetDouble(id, amount);
}
} // namespace

void CurrencyStatistic::Inject(Container& container)
{
    container.Fill(_counters);
}

void CurrencyStatistic::SetCurrentAmount(double amount, const std::string& type)
{
    _counters->SetDouble("CURRENT_" + ToUpper(type), amount);
}

void CurrencyStatistic::SetMaxReachedAmount(double amount, const std::string& type)
{
    RaiseTo(*_counters, "MAX_REACH_" + ToUpper(type), amount);
}

void CurrencyStatistic::AddToAccumulatedAmount(double amount, const std::string& type)
{
    const std::string id = "ACUMULATED_" + ToUpper(type); // saves and quests spell it with one C
    _counters->SetDouble(id, _counters->GetDouble(id) + amount);
}

void CurrencyStatistic::SetCurrentPremiumCurrency(double amount, const std::string& type)
{
    _counters->SetDouble("CURRENT_PREMIUM_CURRENCY_" + ToUpper(type), amount);
}

// Keeps the highest amount it was ever given, whatever the order of the calls.
void CurrencyStatistic::SetMaxSpentPremiumCurrency(double amount, const std::string& type)
{
    RaiseTo(*_counters, "MAX_REACH_PREMIUM_CURRENCY_" + ToUpper(type), amount);
}
} // namespace Quendel
