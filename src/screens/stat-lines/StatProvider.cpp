/*
 * Gives the providers of stat lines their shared services and the two formats, money and red text,
 * that they build amounts with.
 */
#include "screens/stat-lines/StatProvider.h"

#include "campus/money/MoneyUtils.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Theme.h"
#include "engine/objects/Container.h"
#include "engine/platform/Localization.h"
#include "ui/UITools.h"

namespace Quendel
{
void StatProvider::Inject(Container& container)
{
    _texts = &container.Get<Localization>();
    _numbers = &container.Get<NumberFormat>();
    // The colour is looked up once, so a later change of the theme doesn't reach lines that exist
    // already.
    _negativeColor = container.Get<Theme>().GetAssociatedColor("VeskRedColor");
}

std::string StatProvider::ReadableMoney(double amount) const
{
    return MoneyUtils::ToReadableMoney(*_numbers, amount);
}

std::string StatProvider::InRed(const std::string& text) const
{
    return UI::Colored(text, _negativeColor);
}
} // namespace Quendel
