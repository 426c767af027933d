/*
 * Draws the energy screen from the energy service: use against capacity, a row for each cost
 * range, and the next capacity level. The overview and the rows both take the current overcharge
 * level from the same helper, so the highlighted row and the number above agree. Nothing is
 * remembered between refreshes; each Refresh reads the service again and rewrites its labels and
 * colours.
 */
#include "screens/energy/EnergyWidgets.h"

#include "campus/energy/Energy.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/widgets/BuyButton.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "screens/widgets/Shortfall.h"
#include "ui/UITools.h"
#include "ui/buttons/DoubleClick.h"

#include <cmath>

namespace Quendel
{
namespace
{
const Registered<EnergyOverviewWidget> energyOverviewWidget;
const Registered<EnergyRowWidget> energyRowWidget;
const Registered<EnergyRows> energyRows;
const Registered<EnergyLimitWidget> energyLimitWidget;

int Surplus(const EnergyService& energy)
{
    // Use below capacity counts as no surplus: 80 used of 100 gives 0, not -20.
    return std::max(energy.EnergyConsumed() - energy.EnergyCapacity(), 0);
}

/// 0 within the limit.
int GetCurrentOverchargeLevel(const EnergyService& energy)
{
    // Range indexes start at 0 and levels at 1, which leaves 0 free to mean no overcharge. A
    // surplus in the first range has index 0 and so is level 1.
    return Surplus(energy) > 0 ? 1 + energy.Model().GetEnergyCostRangeIndex(Surplus(energy)) : 0;
}

Color ColorOfLevel(const Theme& theme, int level)
{
    // The theme has to hold a colour under this name for each level in use; level 2 asks for
    // "energy_overcharge_level_2".
    return theme.GetAssociatedColor("energy_overcharge_level_" + std::to_string(level));
}
} // namespace

void EnergyOverviewWidget::Describe(Fields& fields)
{
    fields("usedLabel", _energyUsedAndMax)("usedBar", _energyUsedSlider)("surplusLabel", _surplus);
    fields("overchargeLabel", _overchargeLevel)("overchargeBackground", _overchargeLevelBackground);
    fields("billLabel", _extraCost);
    UI::DescribeColor(*this, fields, "noOverchargeColor", _noOverchargeColor);
    UI::DescribeColor(*this, fields, "overchargeColor", _overchargeColor);
    UI::DescribeColor(*this, fields, "noOverchargeLevelColor", _noOverchargeLevelBackgroundColor);
}

void EnergyOverviewWidget::Refresh(const EnergyService& energy)
{
    const int consumed = energy.EnergyConsumed();
    const int capacity = energy.EnergyCapacity();
    const int level = GetCurrentOverchargeLevel(energy);
    const Color color = level > 0 ? _overchargeColor : _noOverchargeColor;
    // Level 0 takes the widget's own colour and never asks the theme for one.
    const Color levelColor = level > 0 ? ColorOfLevel(theme, level) : _noOverchargeLevelBackgroundColor;

    _energyUsedAndMax->SetText(UI::Colored(std::to_string(consumed), color) + "/" + std::to_string(capacity));
    // The casts keep the fraction: 30 of 40 gives 0.75, where whole numbers would give 0. Without
    // capacity the bar is empty instead of dividing by zero. Over the limit the value passes 1, as
    // 150 of 100 gives 1.5.
    _energyUsedSlider->SetValue(capacity > 0 ? static_cast<float>(consumed) / static_cast<float>(capacity) : 0);
    _energyUsedSlider->SetColor(levelColor);
    _surplus->SetText((level > 0 ? "+" : "") + std::to_string(Surplus(energy)));
    _surplus->SetColor(color);
    _overchargeLevel->SetText(std::to_string(level));
    _overchargeLevelBackground->SetColor(levelColor);
    // The cost is negated so that it reads as a loss of money.
    _extraCost->SetText(PerHour(*this, MoneyText(*this, -energy.EnergyCurrencyCost())));
    _extraCost->SetColor(color);
}

void EnergyRowWidget::Describe(Fields& fields)
{
    fields("levelNumber", _levelNumber)("extraEnergy", _extraEnergy)("extraCost", _extraCost);
    fields("levelBackground", _levelBackground)("extraCostBackground", _extraCostBackground);
    UI::DescribeColor(*this, fields, "noSelectedBackgroundColor", _noSelectedBackgroundColor);
    UI::DescribeColor(*this, fields, "noSelectedTextColor", _noSelectedTextColor);
    UI::DescribeColor(*this, fields, "selectedTextColor", _selectedTextColor);
}

void EnergyRowWidget::Refresh(const EnergyModel& model, int rowLevel, bool isSelected)
{
    _levelNumber->SetText(std::to_string(rowLevel));
    // Turns the level back into a range index, so rowLevel must lie between 1 and the number of
    // ranges. Row 1 reads range 0, and its upper end is the figure shown.
    _extraEnergy->SetText(
        "+" + object.Services().Get<NumberFormat>().ToDotSeparated(model.row.EnergyCostRanges[rowLevel - 1].Max));
    _extraCost->SetText(PerHour(*this, MoneyText(*this, -model.GetEnergyCostByCostRangeIndex(rowLevel - 1))));

    const Color background = isSelected ? ColorOfLevel(theme, rowLevel) : _noSelectedBackgroundColor;
    const Color onBackground = isSelected ? _selectedTextColor : _noSelectedTextColor;
    _levelBackground->SetColor(background);
    _extraCostBackground->SetColor(background);
    _levelNumber->SetColor(onBackground);
    _extraCost->SetColor(onBackground);
    // When selected, this text takes the level's colour itself, while the other two take the
    // colour meant for text on that background.
    _extraEnergy->SetColor(isSelected ? background : _noSelectedTextColor);
}

void EnergyRows::Describe(Fields& fields)
{
    fields("rows", _pool);
}

void EnergyRows::Refresh(const EnergyService& energy)
{
    const int current = GetCurrentOverchargeLevel(energy);
    // Rows from the last refresh go back first; otherwise each refresh would add another full set.
    _pool.ReturnAll();
    // Levels start at 1, so with no overcharge the current level 0 matches no row and none is
    // highlighted.
    for (int level = 1; level <= std::ssize(energy.Model().row.EnergyCostRanges); ++level)
        _pool.Take().Refresh(energy.Model(), level, level == current);
}

void EnergyLimitWidget::Describe(Fields& fields)
{
    fields("capacityLabel", _energyCapacity)("shortfallLabel", _shortfallLabel);
    fields("levelUpButton", _levelUpButton)("maxLevelReached", _maxLevelReached);
    UI::DescribeColor(*this, fields, "addedColor", _energyAddedColor);
}

/// The button stays under the pointer, with the price of the level after.
void EnergyLimitWidget::Awake()
{
    _levelUpButton->onClick.Call(this, [this] { IgnoreDoubleClick(object.Need<CanvasGroup>()); });
}

BuyButton& EnergyLimitWidget::LevelUpButton() const
{
    return *_levelUpButton;
}

void EnergyLimitWidget::Refresh(const EnergyService& energy, double money)
{
    const EnergyModel& model = energy.Model();
    const int capacity = energy.EnergyCapacity();
    _maxLevelReached->SetActive(model.IsMaxLevel());
    _levelUpButton->object.SetActive(!model.IsMaxLevel());
    // With a cost of 500 and 300 in hand the difference is 200; it is zero or negative once the
    // money suffices.
    ShowShortfall(*_shortfallLabel, model.GetLevelUpCost() - money);
    // At the top level there is no gain or price to write, so only the capacity is shown.
    if (model.IsMaxLevel())
        return _energyCapacity->SetText(std::to_string(capacity));

    // The gain is the difference between the two capacities: from 100 to 120 the label reads "100
    // +20", with the gain in its own colour.
    const std::string added = "+" + std::to_string(model.GetNextLevelCapacity() - capacity);
    _energyCapacity->SetText(std::to_string(capacity) + " " + UI::Colored(added, _energyAddedColor));
    _levelUpButton->SetPrice(model.GetLevelUpCost());
}
} // namespace Quendel
