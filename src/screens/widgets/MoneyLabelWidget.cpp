/*
 * Writes signed amounts of money in a colour that tells gain from loss, at once or by counting.
 * The free functions at the end give other widgets the plain amount and the hourly form.
 */
#include "screens/widgets/MoneyLabelWidget.h"

#include "campus/money/MoneyUtils.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "ui/UITools.h"

namespace Quendel
{
const Registered<MoneyLabelWidget> moneyLabelWidget;

void MoneyLabelWidget::Describe(Fields& fields)
{
    fields("redColorKey", _redColorKey)("greenColorKey", _greenColorKey)("perHour", _perHour);
}

Text& MoneyLabelWidget::MoneyAmount()
{
    return object.Get<Text>();
}

void MoneyLabelWidget::SetAmount(double amount)
{
    const std::string text = GetAmountFormatted(amount);
    MoneyAmount().SetColor(GetLabelColor(amount));
    // The hourly form wraps the finished text, while the colour above comes from the number.
    MoneyAmount().SetText(_perHour ? PerHour(*this, text) : text);
}

Tween MoneyLabelWidget::SetAmountAnimated(double initialAmount, double targetAmount, float duration)
{
    // The colour is set as the first step of the sequence, not when it is built. Counting from 50
    // to -80 is therefore in the loss colour throughout, even while the figure is still positive.
    return UI::Sequence(*this)
        .AppendCallback([this, targetAmount] { MoneyAmount().SetColor(GetLabelColor(targetAmount)); })
        .Append(MoneyUtils::DOMoney(MoneyAmount(), initialAmount, targetAmount, duration));
}

Color MoneyLabelWidget::GetLabelColor(double amount)
{
    // Zero is neither gain nor loss and gets the grey, which, unlike the other two keys, cannot be
    // set from the layout.
    const std::string key = amount > 0 ? _greenColorKey : amount < 0 ? _redColorKey : "VeskGreyColor";
    return theme.GetAssociatedColor(key);
}

std::string MoneyLabelWidget::GetAmountFormatted(double amount)
{
    return MoneyUtils::ToReadableMoneyDelta(object.Services().Get<NumberFormat>(), amount);
}

std::string MoneyText(Component& asking, double amount)
{
    return MoneyUtils::ToReadableMoney(asking.object.Services().Get<NumberFormat>(), amount);
}

std::string PerHour(Component& asking, const std::string& amount)
{
    // Takes text that is already formatted, and the translation decides where it stands.
    return FormatText(asking.object.Services().Get<Localization>().Get("CM_PER_HOUR", "COMMON"), amount);
}
} // namespace Quendel
