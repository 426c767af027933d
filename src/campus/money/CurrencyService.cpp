/*
 * Puts the campus's money behind one service and passes questions about gems and teacher tokens on
 * to their owners. Income is cut to the room in the vault before it reaches the money's
 * controller, while spending goes there unchanged and returns its answer.
 */
#include "campus/money/CurrencyService.h"

#include "campus/money/TimeToGems.h"
#include "campus/money/VideoProfits.h"
#include "engine/data/Fields.h"
#include "engine/objects/Container.h"
#include "game-data/currency/GemsController.h"
#include "server-client/UserModel.h"

#include <algorithm>

namespace Quendel
{
namespace
{
std::string Tag(eCurrencyConcept reason)
{
    return std::string(reason == eCurrencyConcept::Unknown ? "" : NameOf(reason));
}
} // namespace

void CurrencyService::Inject(Container& container)
{
    container.Fill(_capacity, _gems, _user);
    _money = container.Create<CurrencyController>(MONEY_CURRENCY);
}

int CurrencyService::GemsAmount() const
{
    return _gems->GetPremiumAmount();
}

int CurrencyService::TeacherTokenAmount() const
{
    return _user->GetResourceAmount("teachertoken");
}

double CurrencyService::Room() const
{
    // Never negative: with 1200 in a vault for 1000 it is 0. At -200, AddMoney would take money
    // away instead of adding none.
    return std::max(MaxCurrency() - MoneyAmount(), 0.);
}

void CurrencyService::AddMoney(double amount, const std::string& itemType, eCurrencyConcept reason)
{
    // With 900 in a vault for 1000, an income of 300 adds 100.
    _money->AddAmount(
        std::min(amount, Room()), itemType.empty() ? CURRENCY_INCOME_ITEM_TYPE : itemType, MONEY_CURRENCY, Tag(reason));
}

bool CurrencyService::SpendMoney(double amount, const std::string& itemType, eCurrencyConcept reason)
{
    return _money->SpendAmount(
        amount, itemType.empty() ? CURRENCY_EXPENSE_ITEM_TYPE : itemType, MONEY_CURRENCY, Tag(reason));
}

void CurrencyService::Load(CurrencySaveModel saved)
{
    // A negative amount in a save becomes 0, and the currency type is always this purse's own,
    // whatever the save says.
    saved.amount = std::max(saved.amount, 0.);
    saved.currencyType = _money->CurrencyType();
    _money->Load(saved);
}

void InstallMoney(Container& container)
{
    container.Bind<CurrencyService>();
    container.Bind<GemsController>();
    container.Bind<TimeToGemsService>();
    container.Bind<VideoProfitsService>();
}
} // namespace Quendel
