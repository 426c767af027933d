#pragma once

#include "rules/stats/Stat.h"

namespace Quendel::RPG
{
/// One owner's stats, at most one of each kind. A modifier goes to the stat of its kind; without one it is ignored.
class StatsCollection
{
public:
    using Stats = std::vector<std::shared_ptr<IStat>>;

    StatsCollection() = default;
    explicit StatsCollection(const Stats& stats) { AddStats(stats); }

    /// Replaces a stat of the same kind.
    void AddStat(std::shared_ptr<IStat> stat);
    void AddStats(const Stats& stats);
    /// The null stat if there is none of that kind.
    IStat& GetStat(StatType type) const;
    bool HasStat(StatType type) const;
    void Clear() { _stats.clear(); }

    void AddModifier(const std::shared_ptr<StatModifier>& modifier);
    void AddModifierList(const StatModifierList& modifiers);
    void RemoveModifier(const std::shared_ptr<StatModifier>& modifier);
    void RemoveModifierList(const StatModifierList& modifiers);
    void ClearModifiersOfStat(StatType type) { GetStat(type).ClearModifiers(); }

    auto begin() const { return _stats.begin(); }
    auto end() const { return _stats.end(); }

private:
    Stats _stats;
};
} // namespace Quendel::RPG
