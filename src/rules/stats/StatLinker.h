#pragma once

#include "rules/stats/Stat.h"

#include <map>

namespace Quendel::RPG
{
/// Adds to a tier of one stat something of the same tier of another. It reads that source when it is added and when the
/// tier is worked out anew; it doesn't follow the source by itself.
class StatLinker
{
public:
    StatLinker(IStat& stat, EStatValueType valueType) : valueType(valueType), _source(&stat) {}
    virtual ~StatLinker() = default;

    /// The null stat once the source is gone.
    IStat& Source() const { return _source ? *_source : Stat::NullStat(); }
    virtual void ApplyTo(Stat& statToApply) = 0;
    virtual void UnApplyFrom(Stat& statToApply) = 0;

    const EStatValueType valueType;

private:
    Ref<IStat> _source;
};

/// Adds a share of the source, and takes back just what it added.
class RatioBasedLinker : public StatLinker
{
public:
    RatioBasedLinker(IStat& stat, float ratio, EStatValueType valueType) : StatLinker(stat, valueType), ratio(ratio) {}

    /// The share of the source as it is now, without its fraction.
    int Value() const;
    void ApplyTo(Stat& statToApply) override;
    void UnApplyFrom(Stat& statToApply) override;

    const float ratio;

private:
    std::map<const Stat*, float> _applied;
};
} // namespace Quendel::RPG
