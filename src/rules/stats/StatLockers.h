#pragma once

#include "rules/stats/Stat.h"

#include <map>

namespace Quendel::RPG
{
/// Keeps a stat's current value inside limits: in place of an adding or multiplying modifier that would cross one, the
/// stat gets a substitute that lands on it. Other kinds of modifier pass as they are.
class StatLockerDecorator : public IStat
{
public:
    explicit StatLockerDecorator(std::shared_ptr<IStat> statToDecorate) : _statBase(std::move(statToDecorate)) {}

    void AddModifier(std::shared_ptr<StatModifier> modifier) override;
    void DeleteModifier(std::shared_ptr<StatModifier> modifier) override;

    StatType Type() const override { return _statBase->Type(); }
    float GetValue(EStatValueType valueType) const override { return _statBase->GetValue(valueType); }
    float GetBaseValue() const override { return _statBase->GetBaseValue(); }
    float GetCurrentValue() const override { return _statBase->GetCurrentValue(); }
    void ClearModifiers() override { _statBase->ClearModifiers(); }
    StatStream Where(StatStream::Filter predicate) override { return _statBase->Where(std::move(predicate)); }
    StatStream SubscribeOnValueChange() override { return _statBase->SubscribeOnValueChange(); }
    StatStream OnValueDecreased() override { return _statBase->OnValueDecreased(); }

private:
    /// The value itself if it is inside the limits, or else the limit that it crosses.
    virtual float Limit(float value) const = 0;
    std::shared_ptr<StatModifier> WithinLimits(const std::shared_ptr<StatModifier>& modifier) const;

    std::shared_ptr<IStat> _statBase;
    std::map<std::shared_ptr<StatModifier>, StatModifierList> _modifiers; // what the stat got for each
};

/// At most the base value.
class MaxStatLockerDecorator : public StatLockerDecorator
{
public:
    using StatLockerDecorator::StatLockerDecorator;

private:
    float Limit(float value) const override { return std::min(value, GetBaseValue()); }
};

class MinStatLockerDecorator : public StatLockerDecorator
{
public:
    MinStatLockerDecorator(std::shared_ptr<IStat> statToDecorate, float minValue)
        : StatLockerDecorator(std::move(statToDecorate)), _minValue(minValue)
    {}

private:
    float Limit(float value) const override { return std::max(value, _minValue); }

    float _minValue;
};

/// From 0 to the base value.
class MaxAndMinStatLockerDecorator : public StatLockerDecorator
{
public:
    using StatLockerDecorator::StatLockerDecorator;

private:
    float Limit(float value) const override { return value > GetBaseValue() ? GetBaseValue() : std::max(value, 0.f); }
};
} // namespace Quendel::RPG
