/*
 * Estimates the current value after an adding or multiplying modifier, and swaps one that would
 * cross a limit for an addition that ends on it. The map ties each kept original to what the stat
 * got, since callers delete by the original.
 */
#include "rules/stats/StatLockers.h"

namespace Quendel::RPG
{
namespace
{
/// None for the kinds that are not limited.
std::optional<float> EstimateAfter(const StatModifier* modifier, float current)
{
    if (dynamic_cast<const AddStatModifier*>(modifier))
        return current + modifier->value;
    if (dynamic_cast<const MultiplyStatModifier*>(modifier))
        return current + current * modifier->value;
    return std::nullopt;
}
} // namespace

void StatLockerDecorator::AddModifier(std::shared_ptr<StatModifier> modifier)
{
    const std::shared_ptr<StatModifier> added = WithinLimits(modifier);
    if (modifier && !modifier->IsPermanent)
        _modifiers[modifier].push_back(added);
    _statBase->AddModifier(added);
}

void StatLockerDecorator::DeleteModifier(std::shared_ptr<StatModifier> modifier)
{
    // Taking the entry out makes a second deletion of the same modifier do nothing.
    if (const auto entry = _modifiers.extract(modifier))
        for (const auto& added : entry.mapped())
            _statBase->DeleteModifier(added);
}

std::shared_ptr<StatModifier> StatLockerDecorator::WithinLimits(const std::shared_ptr<StatModifier>& modifier) const
{
    const float current = GetCurrentValue();
    const std::optional<float> estimate = EstimateAfter(modifier.get(), current);
    if (!estimate || Limit(*estimate) == *estimate)
        return modifier;
    // At 90 with a maximum of 100, adding 20 is estimated at 110, so the substitute adds 100 - 90
    // = 10.
    return StatModifierFactory::CreateAddModifier(
        modifier->type, modifier->ID, Limit(*estimate) - current, modifier->IsPermanent, EStatValueType::Modified);
}
} // namespace Quendel::RPG
