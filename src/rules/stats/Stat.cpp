/*
 * Keeps a stat as three values built on one another: character, equipped and modified. A change to
 * one tier works out the tiers above it again, by starting from the value below and applying that
 * tier's modifiers and then its linkers. Streams listen to the modified value, the last in the
 * chain. While that value is being worked out it lives in _scratch, so subscribers get the result
 * and not the steps towards it.
 */
#include "rules/stats/Stat.h"

#include "engine/data/Log.h"
#include "rules/stats/StatLinker.h"

#include <algorithm>
#include <utility>

namespace Quendel::RPG
{
namespace
{
// Lets callers use a stat that isn't there without a null check: it reads as 0, ignores modifiers
// and hands out streams without a stat, on which Subscribe returns null.
class MissingStat final : public IStat
{
public:
    StatType Type() const override { return StatType::NONE; }
    float GetValue(EStatValueType) const override { return 0; }
    float GetBaseValue() const override { return 0; }
    float GetCurrentValue() const override { return 0; }
    void AddModifier(std::shared_ptr<StatModifier>) override {}
    void DeleteModifier(std::shared_ptr<StatModifier>) override {}
    void ClearModifiers() override {}
    StatStream Where(StatStream::Filter) override { return {}; }
    StatStream SubscribeOnValueChange() override { return {}; }
    StatStream OnValueDecreased() override { return {}; }
};

/// False if the list doesn't hold it.
template <class T>
bool EraseFirst(std::vector<T>& list, const T& wanted)
{
    // Shared pointers compare by address, so this finds the very same object and not an equal one.
    // If it was added twice, one entry stays.
    const auto found = std::ranges::find(list, wanted);
    if (found == list.end())
        return false;
    list.erase(found);
    return true;
}
} // namespace

StatStream::StatStream(Stat& stat, Filter filter) : _stat(&stat), _filter(std::move(filter)) {}

std::unique_ptr<StatStream::Subscription> StatStream::Subscribe(std::function<void(float)> action) const
{
    if (!_stat)
        return nullptr;
    auto subscription = std::make_unique<Subscription>();
    // The listener gets its own copy of the filter and the action, so the stream may be a
    // temporary that is gone before the first value arrives.
    _stat->_modifiedValue.Watch(subscription.get(), [filter = _filter, action = std::move(action)](float value) {
        if (!filter || filter(value))
            action(value);
    });
    return subscription;
}

Stat::Stat(StatType type, float baseValue)
    : _type(type),
      _characterValue(baseValue),
      _equippedValue(baseValue),
      _lastValue(baseValue),
      _modifiedValue(baseValue)
{}

IStat& Stat::NullStat()
{
    // One object serves all callers, which works because it has no state to share.
    static MissingStat shared;
    return shared;
}

float Stat::GetValue(EStatValueType valueType) const
{
    switch (valueType)
    {
    case EStatValueType::Character: return _characterValue;
    case EStatValueType::Equipped: return _equippedValue;
    // During a recompute this gives the intermediate value, so that a modifier which reads the
    // stat builds on those applied before it.
    case EStatValueType::Modified: return _scratch.value_or(_modifiedValue.Get());
    }
    return 0;
}

void Stat::SetValue(EStatValueType valueType, float value)
{
    // InternalSetValue writes one tier and leaves the others alone; the second step brings the
    // tiers above into line. Calling the first by itself would leave them out of date.
    InternalSetValue(valueType, value);
    PropagateFrom(valueType);
}

void Stat::InternalSetValue(EStatValueType valueType, float value)
{
    switch (valueType)
    {
    case EStatValueType::Character: _characterValue = value; break;
    case EStatValueType::Equipped: _equippedValue = value; break;
    case EStatValueType::Modified:
        // Writes made during a recompute stay in _scratch. Outside of one, the value is set
        // directly and its watchers can hear of it.
        if (_scratch)
            _scratch = value;
        else
            _modifiedValue.Set(value);
    }
}

// The lists change before the value does: a subscriber who hears of the value may have the stat worked out anew.

void Stat::AddModifier(std::shared_ptr<StatModifier> modifier)
{
    if (!modifier)
        return LogError("#Stats# Received modifier is null");
    // The character value is the bottom of the chain and is never worked out anew, so
    // ClearModifiers could not take a temporary modifier out of it again.
    if (!modifier->IsPermanent && modifier->valueType == EStatValueType::Character)
        return LogError("#Stats# Modifier \"" + modifier->ID + "\" of the character tier must be permanent");
    // A permanent modifier is applied but not listed, so DeleteModifier won't find it and returns
    // without a change.
    if (!modifier->IsPermanent)
        _modifiers.push_back(modifier);
    modifier->ApplyTo(*this);
    PropagateFrom(modifier->valueType);
}

void Stat::DeleteModifier(std::shared_ptr<StatModifier> modifier)
{
    // The parameter holds its own share of the modifier, which therefore outlives its removal from
    // the list and can still be unapplied below.
    if (!EraseFirst(_modifiers, modifier))
        return;
    modifier->UnApplyFrom(*this);
    PropagateFrom(modifier->valueType);
}

void Stat::ClearModifiers()
{
    _modifiers.clear();
    // Starting from the equipped tier is enough for both lists of effects, since it goes on to the
    // modified tier by itself.
    RecomputeEquipped();
}

void Stat::ClearModifiers(EStatValueType valueType)
{
    // There is no branch for the character tier, as AddModifier refuses to list temporary
    // modifiers for it.
    std::erase_if(_modifiers, [&](const auto& modifier) { return modifier->valueType == valueType; });
    if (valueType == EStatValueType::Equipped)
        RecomputeEquipped();
    else if (valueType == EStatValueType::Modified)
        RecomputeModified();
}

void Stat::AddLinker(std::shared_ptr<StatLinker> linker)
{
    if (!linker)
        return LogError("#Stat# Trying to add a null linker");
    _linkers.push_back(linker);
    linker->ApplyTo(*this);
    PropagateFrom(linker->valueType);
}

void Stat::RemoveLinker(std::shared_ptr<StatLinker> linker)
{
    if (!linker)
        return LogError("#Stat# Trying to remove a null linker");
    if (!EraseFirst(_linkers, linker))
        return;
    linker->UnApplyFrom(*this);
    PropagateFrom(linker->valueType);
}

void Stat::ClearLinkers()
{
    // Loops over a copy, because RemoveLinker erases from _linkers and would invalidate the
    // iterators of a loop over the list itself.
    for (const auto& linker : std::vector(_linkers))
        RemoveLinker(linker);
}

StatStream Stat::OnValueDecreased()
{
    // The filter also remembers: exchange stores the new value and returns the one before. For one
    // subscription that starts from 10, the values 7 and 9 give 7 < 10, which passes, and then 9 <
    // 7, which doesn't.
    return Where([this](float value) { return value < std::exchange(_lastValue, value); });
}

void Stat::PropagateFrom(EStatValueType valueType)
{
    // Each tier wakes the one above it, and RecomputeEquipped goes on to the modified tier. A
    // change to the modified value has nothing above it to update.
    if (valueType == EStatValueType::Character)
        RecomputeEquipped();
    else if (valueType == EStatValueType::Equipped)
        RecomputeModified();
}

void Stat::RecomputeEquipped()
{
    _equippedValue = _characterValue;
    ApplyAllOf(EStatValueType::Equipped);
    RecomputeModified();
}

void Stat::RecomputeModified()
{
    // Starts over from the equipped value, so effects don't pile up from one recompute to the
    // next. If two modifiers take 10 to 15 and then to 20, the watched value is set once, to 20.
    _scratch = _equippedValue;
    ApplyAllOf(EStatValueType::Modified);
    // The scratch value is emptied before Set is entered, so a subscriber that reads the stat or
    // changes it from within its callback meets the finished value.
    _modifiedValue.Set(*std::exchange(_scratch, std::nullopt));
}

void Stat::ApplyAllOf(EStatValueType valueType)
{
    // The order is part of the result: modifiers go first, in the order they were added, and
    // linkers then work on what those have left.
    for (const auto& modifier : _modifiers)
        if (modifier->valueType == valueType)
            modifier->ApplyTo(*this);
    for (const auto& linker : _linkers)
        if (linker->valueType == valueType)
            linker->ApplyTo(*this);
}
} // namespace Quendel::RPG
