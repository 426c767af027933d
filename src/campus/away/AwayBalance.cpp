#include "campus/away/AwayBalance.h"

#include "campus/money/CurrencyService.h"
#include "engine/objects/Container.h"

#include <algorithm>
#include <tuple>

namespace Quendel
{
void AwayBalanceService::Inject(Container& container)
{
    container.Fill(_purse);
}

void AwayBalanceService::Improve()
{
    _amount = 2 * std::max(_amount, 0.);
}

void AwayBalanceService::Book()
{
    const double amount = Take();
    if (amount > 0)
        _purse->AddMoney(amount, CurrencyService::CURRENCY_INCOME_ITEM_TYPE, eCurrencyConcept::Offline);
    else if (amount < 0)
        std::ignore = _purse->SpendMoney(std::min(-amount, _purse->MoneyAmount()), // so it is there
            CurrencyService::CURRENCY_EXPENSE_ITEM_TYPE, eCurrencyConcept::Offline);
}

double AwayBalanceService::Save() const
{
    return std::max(_amount, -_purse->MoneyAmount());
}

void AwayBalanceService::Load(double unbooked)
{
    _amount = unbooked < -_purse->MoneyAmount() ? 0 : unbooked;
}
} // namespace Quendel
