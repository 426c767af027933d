/*
 * Keeps a button clickable exactly while the chosen currency covers its price. Setting a price
 * checks at once, and each tick checks again.
 */
#include "screens/widgets/BuyButton.h"

#include "campus/money/CurrencyService.h"
#include "engine/canvas/Text.h"
#include "screens/widgets/MoneyLabelWidget.h"

namespace Quendel
{
const Registered<BuyButton> buyButton;

void BuyButton::Describe(Fields& fields)
{
    TavrinButton::Describe(fields);
    fields("currencyType", currencyType)("priceLabel", _priceLabel);
}

void BuyButton::SetPrice(double price)
{
    // Stored before CanPay is asked, which compares this very field.
    _price = price;
    _priceLabel->SetText(MoneyText(*this, price));
    SetInteractable(CanPay());
}

void BuyButton::Tick(float)
{
    // The button listens to no event of the purse, so it asks again at every tick.
    SetInteractable(CanPay());
}

bool BuyButton::CanPay()
{
    const CurrencyService& purse = object.Services().Get<CurrencyService>();
    switch (currencyType)
    {
    // The exact price is enough: 1500 pays for 1500.
    case eCurrencyType::MONEY: return _price <= purse.MoneyAmount();
    case eCurrencyType::GEMS: return _price <= purse.GemsAmount();
    case eCurrencyType::TOKENS: return _price <= purse.TeacherTokenAmount();
    }
    return false;
}
} // namespace Quendel
