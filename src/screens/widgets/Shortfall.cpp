/*
 * Turns the label on only for a missing amount above zero, and rounds it up, so that 0.2 reads as
 * 1.
 */
#include "screens/widgets/Shortfall.h"

#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "ui/UITools.h"

#include <cmath>

namespace Quendel
{
void ShowShortfall(Text& label, double missing)
{
    label.object.SetActive(missing > 0);
    if (missing > 0)
        label.SetText(
            FormatText(UI::Translate(label, "UI_BUILD_SHORTFALL_FORMAT"), MoneyText(label, std::ceil(missing))));
}
} // namespace Quendel
