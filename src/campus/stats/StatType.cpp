/*
 * Turns stat kinds into table ids and back. The ids are lowered once, on first use, and indexed by
 * the enum's value, so Names must list each kind in the enum's order.
 */
#include "campus/stats/StatType.h"

#include "engine/data/EnumUtils.h"
#include "engine/data/Text.h"

namespace Quendel
{
namespace
{
const std::vector<std::string>& Ids()
{
    static const std::vector<std::string> ids = [] {
        std::vector<std::string> lowered;
        for (const std::string_view name : Names(eStatType()))
            lowered.push_back(ToLower(name));
        return lowered;
    }();
    return ids;
}
} // namespace

const std::string& ToStringLower(eStatType type)
{
    return Ids().at(static_cast<size_t>(type));
}

eStatType ToStat(std::string_view text)
{
    return FindEnum<eStatType>(text).value_or(eStatType::Unknown);
}
} // namespace Quendel
