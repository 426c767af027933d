/*
 * Holds the result of the time away in _amount until Book moves it to the purse. While purchases
 * are unconfirmed, Book notes in _late what doesn't fit; a hired manager has that booked as far as
 * there is room, and once no purchase is left unconfirmed the rest is dropped.
 */
#include "campus/away/AwayBalance.h"

#include "campus/managers/Managers.h"
#include "campus/money/CurrencyService.h"
#include "engine/objects/Container.h"
#include "services/purchases/NativeInAppSystem.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace Quendel
{
void AwayBalanceService::Inject(Container& container)
{
    container.Fill(_managers, _purse, _store);
}

void AwayBalanceService::Awake()
{
    _managers->onManagerHired.Call(this, &AwayBalanceService::BookLate);
    _store->onSettled.Call(this, [this] {
        if (_store->Unconfirmed().empty())
            _late = 0;
    });
}

void AwayBalanceService::Improve()
{
    _amount = 2 * std::max(_amount, 0.);
}

void AwayBalanceService::BookLate()
{
    const double fits = std::min(_late, _purse->Room());
    if (fits <= 0)
        return;
    _late -= fits;
    _purse->AddMoney(fits, CurrencyService::CURRENCY_INCOME_ITEM_TYPE, eCurrencyConcept::Offline);
}

void AwayBalanceService::Book()
{
    // Emptied at once, so a second call books nothing.
    const double amount = std::exchange(_amount, 0);
    // Measured before the money is added, since that changes the room: a gain of 500 with room for
    // 300 leaves 200 late.
    if (!_store->Unconfirmed().empty())
        _late += std::max(amount - _purse->Room(), 0.);
    if (amount > 0)
        _purse->AddMoney(amount, CurrencyService::CURRENCY_INCOME_ITEM_TYPE, eCurrencyConcept::Offline);
    else if (amount < 0)
        std::ignore = _purse->SpendMoney(std::min(-amount, _purse->MoneyAmount()), // so it is there
            CurrencyService::CURRENCY_EXPENSE_ITEM_TYPE, eCurrencyConcept::Offline);
}

double AwayBalanceService::Save() const
{
    return std::max(_amount + _late, -_purse->MoneyAmount());
}

void AwayBalanceService::Load(double unbooked)
{
    // Compares with the purse, which must therefore have its saved money first.
    _amount = unbooked < -_purse->MoneyAmount() ? 0 : unbooked;
}
} // namespace Quendel
