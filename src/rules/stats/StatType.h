#pragma once

#include "core-runtime/utilities/EnumBaseType.h"

namespace Quendel::RPG
{
/// The kinds of stat.
struct StatType : EnumBaseType<StatType>
{
    static const StatType NONE, HP, MAX_HP;
    static StatType GetDefaultValue() { return NONE; }
};
inline const StatType StatType::NONE = Define("NONE");
inline const StatType StatType::HP = Define("HP");
inline const StatType StatType::MAX_HP = Define("MAX_HP");

/// The tiers of a stat's value, from the lowest.
enum class EStatValueType
{
    Character, // what its owner has by itself
    Equipped, // and what equipment adds
    Modified, // and passing effects: the value that is shown
};
} // namespace Quendel::RPG
