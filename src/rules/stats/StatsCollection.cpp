/*
 * Keeps stats in a plain list, searched by kind, and sends each modifier to the stat whose kind it
 * names. Lookups fall back to the null stat, so the routing methods need no check for a missing
 * kind.
 */
#include "rules/stats/StatsCollection.h"

#include "engine/data/Log.h"

#include <algorithm>

namespace Quendel::RPG
{
namespace
{
auto FindKind(auto& stats, StatType type)
{
    return std::ranges::find_if(stats, [&](const auto& stat) { return stat->Type() == type; });
}
} // namespace

void StatsCollection::AddStat(std::shared_ptr<IStat> stat)
{
    // The kind is read at once, so the pointer must not be null. A replacement takes the old
    // stat's place in the order; modifiers on the old one don't move over.
    if (const auto found = FindKind(_stats, stat->Type()); found != _stats.end())
        *found = std::move(stat);
    else
        _stats.push_back(std::move(stat));
}

void StatsCollection::AddStats(const Stats& stats)
{
    for (const auto& stat : stats)
        AddStat(stat);
}

IStat& StatsCollection::GetStat(StatType type) const
{
    const auto found = FindKind(_stats, type);
    return found == _stats.end() ? Stat::NullStat() : **found;
}

bool StatsCollection::HasStat(StatType type) const
{
    return FindKind(_stats, type) != _stats.end();
}

void StatsCollection::AddModifier(const std::shared_ptr<StatModifier>& modifier)
{
    // Adding null is logged, while removing null is passed over in silence.
    if (!modifier)
        return LogError("#Stats# Received modifier is null");
    GetStat(modifier->type).AddModifier(modifier);
}

void StatsCollection::AddModifierList(const StatModifierList& modifiers)
{
    for (const auto& modifier : modifiers)
        AddModifier(modifier);
}

void StatsCollection::RemoveModifier(const std::shared_ptr<StatModifier>& modifier)
{
    if (modifier)
        GetStat(modifier->type).DeleteModifier(modifier);
}

void StatsCollection::RemoveModifierList(const StatModifierList& modifiers)
{
    for (const auto& modifier : modifiers)
        RemoveModifier(modifier);
}
} // namespace Quendel::RPG
