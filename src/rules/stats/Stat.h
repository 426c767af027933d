#pragma once

#include "engine/objects/Observable.h"
#include "rules/stats/StatModifier.h"

#include <optional>

namespace Quendel::RPG
{
class StatLinker;

/// The values that a stat takes, or some of them:
///
///     _hurt = hp.OnValueDecreased().Subscribe([this](float) { Flash(); });
class StatStream
{
public:
    using Filter = std::function<bool(float)>;
    /// The calls end when it is destroyed.
    class Subscription : public Referable
    {};

    /// One that has ended.
    StatStream() = default;
    /// Without a filter, every value.
    StatStream(Stat& stat, Filter filter);

    /// Offers the current value at once, and then each new one. None if the stream has ended, as it does with its stat.
    [[nodiscard]] std::unique_ptr<Subscription> Subscribe(std::function<void(float)> action) const;

private:
    Ref<Stat> _stat;
    Filter _filter;
};

/// A stat as its users see it.
class IStat : public Referable
{
public:
    virtual ~IStat() = default;

    virtual StatType Type() const = 0;
    virtual float GetValue(EStatValueType valueType) const = 0;
    /// What limits the current value: the equipped one.
    virtual float GetBaseValue() const = 0;
    /// The modified value.
    virtual float GetCurrentValue() const = 0;

    virtual void AddModifier(std::shared_ptr<StatModifier> modifier) = 0;
    /// Nothing happens for one that it doesn't hold, such as a permanent one.
    virtual void DeleteModifier(std::shared_ptr<StatModifier> modifier) = 0;
    virtual void ClearModifiers() = 0;

    virtual StatStream Where(StatStream::Filter predicate) = 0;
    virtual StatStream SubscribeOnValueChange() = 0;
    /// All of a stat's streams of decreases share what they saw last, so only the first subscriber hears of each.
    virtual StatStream OnValueDecreased() = 0;
};

/// A value in three tiers, each built on the one below: the character's own, with equipment, and with passing effects.
/// However much a change below moves, subscribers hear of it once.
class Stat : public IStat
{
public:
    Stat(StatType type, float baseValue);

    /// Stands for a missing stat: always 0, it ignores modifiers and its streams have ended.
    static IStat& NullStat();

    StatType Type() const override { return _type; }
    float GetValue(EStatValueType valueType) const override;
    float GetBaseValue() const override { return _equippedValue; }
    float GetCurrentValue() const override { return GetValue(EStatValueType::Modified); }

    /// These three change a tier, and work out those above it anew.
    void SetValue(EStatValueType valueType, float value);
    void AddValue(EStatValueType valueType, float value) { SetValue(valueType, GetValue(valueType) + value); }
    void SubstractValue(EStatValueType valueType, float value) { AddValue(valueType, -value); }
    /// What these three change lasts until the modified tier is next worked out.
    void SetModifiedValue(float value) { SetValue(EStatValueType::Modified, value); }
    void AddToModifiedValue(float value) { AddValue(EStatValueType::Modified, value); }
    void SubstractFromModifiedValue(float value) { AddToModifiedValue(-value); }
    /// For modifiers and linkers: changes that tier alone.
    void InternalSetValue(EStatValueType valueType, float value);

    /// The character tier keeps no modifiers, so it takes only permanent ones.
    void AddModifier(std::shared_ptr<StatModifier> modifier) override;
    void DeleteModifier(std::shared_ptr<StatModifier> modifier) override;
    void ClearModifiers() override;
    void ClearModifiers(EStatValueType valueType);

    virtual void AddLinker(std::shared_ptr<StatLinker> linker);
    virtual void RemoveLinker(std::shared_ptr<StatLinker> linker);
    virtual void ClearLinkers();

    StatStream Where(StatStream::Filter predicate) override { return {*this, std::move(predicate)}; }
    StatStream SubscribeOnValueChange() override { return Where(nullptr); }
    StatStream OnValueDecreased() override;

private:
    friend class StatStream;

    void PropagateFrom(EStatValueType valueType);
    void RecomputeEquipped();
    void RecomputeModified();
    void ApplyAllOf(EStatValueType valueType);

    StatType _type;
    StatModifierList _modifiers; // of both upper tiers, in the order in which they came
    std::vector<std::shared_ptr<StatLinker>> _linkers;
    float _characterValue;
    float _equippedValue;
    float _lastValue; // what the streams of decreases saw last
    Observable<float> _modifiedValue;
    std::optional<float> _scratch; // stands for the modified value while that is worked out
};
} // namespace Quendel::RPG
