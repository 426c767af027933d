#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/data/Color.h"
#include "engine/time/Tweens.h"

namespace Quendel
{
class Text;

/// A gain or a loss, with its sign and in its colour. It stands on a Text:
///
///     <Text id="balanceLabel" with="MoneyLabelWidget" style="number" perHour="true"/>
class MoneyLabelWidget : public UIComponent
{
public:
    void SetAmount(double amount);
    /// Counts, in the colour of the target.
    Tween SetAmountAnimated(double initialAmount, double targetAmount, float duration);

    Color GetLabelColor(double amount);
    std::string GetAmountFormatted(double amount);
    Text& MoneyAmount();

private:
    void Describe(Fields& fields) override;

    std::string _redColorKey = "VeskRedColor";
    std::string _greenColorKey = "VeskGreenColor";
    bool _perHour = false;
};

/// "1,500", "-123M"
std::string MoneyText(Component& asking, double amount);
/// "-80/h" of "-80".
std::string PerHour(Component& asking, const std::string& amount);
} // namespace Quendel
