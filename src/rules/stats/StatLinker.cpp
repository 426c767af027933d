/*
 * Adds a whole-number share of one stat's tier to another stat, and remembers the amount for each
 * target so that it can be taken back later.
 */
#include "rules/stats/StatLinker.h"

#include "rules/Numbers.h"

namespace Quendel::RPG
{
int RatioBasedLinker::Value() const
{
    return SaturatedInt(Source().GetValue(valueType) * ratio);
}

void RatioBasedLinker::ApplyTo(Stat& statToApply)
{
    const float share = _applied[&statToApply] = static_cast<float>(Value());
    statToApply.InternalSetValue(valueType, statToApply.GetValue(valueType) + share);
}

void RatioBasedLinker::UnApplyFrom(Stat& statToApply)
{
    // A stat without an entry in the map gets 0 subtracted.
    statToApply.InternalSetValue(valueType, statToApply.GetValue(valueType) - _applied[&statToApply]);
}
} // namespace Quendel::RPG
