#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/data/Color.h"
#include "engine/objects/Pool.h"

namespace Quendel
{
class Bar;
class BuyButton;
struct EnergyModel;
class EnergyService;
class Image;
class Text;

/// The use against the limit, and what the excess costs.
class EnergyOverviewWidget : public UIComponent
{
public:
    void Refresh(const EnergyService& energy);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _energyUsedAndMax;
    Ref<Bar> _energyUsedSlider;
    Ref<Text> _surplus;
    Ref<Text> _overchargeLevel;
    Ref<Image> _overchargeLevelBackground;
    Ref<Text> _extraCost;
    Color _noOverchargeColor;
    Color _overchargeColor;
    Color _noOverchargeLevelBackgroundColor;
};

/// One step over the limit: how far it reaches, and what it costs.
class EnergyRowWidget : public UIComponent
{
public:
    /// The first level is 1.
    void Refresh(const EnergyModel& model, int rowLevel, bool isSelected);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _levelNumber;
    Ref<Text> _extraEnergy;
    Ref<Text> _extraCost;
    Ref<Image> _levelBackground;
    Ref<Image> _extraCostBackground;
    Color _noSelectedBackgroundColor;
    Color _noSelectedTextColor;
    Color _selectedTextColor;
};

/// A row for each step.
class EnergyRows : public UIComponent
{
public:
    void Refresh(const EnergyService& energy);

private:
    void Describe(Fields& fields) override;

    Pool<EnergyRowWidget> _pool;
};

/// The limit, what the next level adds, and the button that buys it.
class EnergyLimitWidget : public UIComponent
{
public:
    void Refresh(const EnergyService& energy, double money);
    BuyButton& LevelUpButton() const;

private:
    void Describe(Fields& fields) override;
    void Awake() override;

    Ref<Text> _energyCapacity;
    Ref<Text> _shortfallLabel;
    Ref<BuyButton> _levelUpButton;
    Ref<GameObject> _maxLevelReached;
    Color _energyAddedColor;
};
} // namespace Quendel
