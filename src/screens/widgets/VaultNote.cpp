/*
 * Tells how much of an amount fits into the vault, and hides itself when all of it does. The
 * one-argument SetReward listens to earnings, spendings and reports and passes the current room to
 * the two-argument one, which does the comparing and chooses the text.
 */
#include "screens/widgets/VaultNote.h"

#include "campus/accounting/Accounting.h"
#include "campus/money/CurrencyService.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "ui/UITools.h"

#include <cmath>

namespace Quendel
{
namespace
{
const Registered<VaultNote> vaultNote;
} // namespace

void VaultNote::Describe(Fields& fields)
{
    fields("vaultLabel", _label)("partKey", _partKey)("fullKey", _fullKey);
}

void VaultNote::SetReward(double amount)
{
    CurrencyService& currency = object.Services().Get<CurrencyService>();
    const auto refresh = [this, &currency, amount](auto&&...) { SetReward(amount, currency.Room()); };
    currency.OnAmountAdded().Call(this, refresh);
    currency.OnAmountSpent().Call(this, refresh);
    // A report also follows whatever makes the vault larger.
    object.Services().Get<AccountingService>().onReportGenerated.Call(this, refresh);
    refresh();
}

void VaultNote::SetReward(double amount, double room)
{
    const double fits = std::floor(room); // as the header counts
    // Both sides are whole numbers: for 120.9, room 120.3 counts as enough, room 119.9 shows 119,
    // and room 0.5 shows the full text.
    object.SetActive(fits < std::floor(amount));
    _label->SetText(
        fits > 0 ? FormatText(UI::Translate(*this, _partKey), MoneyText(*this, fits)) : UI::Translate(*this, _fullKey));
}
} // namespace Quendel
