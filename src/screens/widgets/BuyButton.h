#pragma once

#include "ui/buttons/TavrinButton.h"

namespace Quendel
{
/// Shows a price, and can be clicked only while the player can pay it. Paying is up to whoever listens.
///
///     <BuyButton id="levelUpButton" style="primary" label="UI_LEVEL_UP_BUTTON"
///     currencyType="gems"><Price/></BuyButton>
class BuyButton : public TavrinButton
{
public:
    enum class eCurrencyType
    {
        MONEY,
        GEMS,
        TOKENS,
    };
    friend std::vector<std::string_view> Names(eCurrencyType) { return {"money", "gems", "tokens"}; }

    eCurrencyType currencyType = eCurrencyType::MONEY;

    double Price() const { return _price; }
    void SetPrice(double price);
    /// It follows the player's purse only while its owner ticks it.
    void Tick(float deltaTime);

private:
    void Describe(Fields& fields) override;
    bool CanPay();

    Ref<Text> _priceLabel;
    double _price = 0;
};
} // namespace Quendel
