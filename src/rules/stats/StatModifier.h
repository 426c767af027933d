#pragma once

#include "rules/stats/StatType.h"

#include <memory>
#include <string>

namespace Quendel::RPG
{
class Stat;

/// A change to one tier of a stat. A stat keeps it until it is deleted, unless it is permanent: then it is applied
/// once, and lasts until its tier is next worked out from the one below.
class StatModifier
{
public:
    StatModifier(StatType type, std::string id, float value, bool permanent, EStatValueType valueType);
    virtual ~StatModifier() = default;

    /// The shared one that changes nothing.
    static const std::shared_ptr<StatModifier>& NullModifier();

    float GetValue() const { return value; }
    /// These two change the modifier's own tier alone; the stat carries that upward.
    virtual void ApplyTo(Stat& stat) = 0;
    virtual void UnApplyFrom(Stat& stat) = 0;

    const StatType type;
    const float value;
    const std::string ID;
    const EStatValueType valueType;
    const bool IsPermanent;

protected:
    void AddToTier(Stat& stat, float amount) const;
    float TierBelow(const Stat& stat) const;
};

using StatModifierList = std::vector<std::shared_ptr<StatModifier>>;

class AddStatModifier : public StatModifier
{
public:
    using StatModifier::StatModifier;

    void ApplyTo(Stat& stat) override { AddToTier(stat, value); }
    void UnApplyFrom(Stat& stat) override { AddToTier(stat, -value); }
};

/// Adds a share of the tier below, so two of 0.1 add 20 %, not 21 %.
class MultiplyStatModifier : public StatModifier
{
public:
    using StatModifier::StatModifier;

    void ApplyTo(Stat& stat) override { AddToTier(stat, TierBelow(stat) * value); }
    void UnApplyFrom(Stat& stat) override { AddToTier(stat, -TierBelow(stat) * value); }
};

/// The same with the share given in per cent.
class PercentageStatModifier : public StatModifier
{
public:
    using StatModifier::StatModifier;

    void ApplyTo(Stat& stat) override { AddToTier(stat, TierBelow(stat) * percentageValue); }
    void UnApplyFrom(Stat& stat) override { AddToTier(stat, -TierBelow(stat) * percentageValue); }

    const float percentageValue = value / 100;
};

/// A percentage that adds a whole number (halves go to the even one), and takes back just what it added.
class RoundedPercentageStatModifier : public PercentageStatModifier
{
public:
    using PercentageStatModifier::PercentageStatModifier;

    void ApplyTo(Stat& stat) override;
    void UnApplyFrom(Stat& stat) override { AddToTier(stat, -_appliedValue); }

private:
    float _appliedValue = 0;
};

namespace StatModifierFactory
{
std::shared_ptr<StatModifier> CreateAddModifier(
    StatType type, std::string id, float value, bool permanent, EStatValueType valueType);
std::shared_ptr<StatModifier> CreateMultModifier(
    StatType type, std::string id, float value, bool permanent, EStatValueType valueType);
/// These two are those above with the value negated.
std::shared_ptr<StatModifier> CreateSubModifier(
    StatType type, std::string id, float value, bool permanent, EStatValueType valueType);
std::shared_ptr<StatModifier> CreateSubMultModifier(
    StatType type, std::string id, float value, bool permanent, EStatValueType valueType);

/// From a text of the static data: "5" adds 5, "*0.1" a tenth of the tier below, and "%10" ten per cent of the equipped
/// value, always to the modified tier. What is no number gives the null modifier.
std::shared_ptr<StatModifier> Parse(
    std::string_view text, StatType type, bool permanent, bool round, EStatValueType valueType);
} // namespace StatModifierFactory
} // namespace Quendel::RPG
