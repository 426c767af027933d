#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace Quendel
{
enum class eStatType
{
    Unknown,
    Science,
    Techs,
    Letters,
    Socials,
    Arts,
    Sports,
    Motivation,
    Energy,
    Salary, // a teacher's, by the hour
    Prestige,
    Cache, // a teacher's hiring fee
    Rarity,
    Vault, // only shown like a stat; nobody has it
};

inline std::vector<std::string_view> Names(eStatType)
{
    return {"Unknown", "Science", "Techs", "Letters", "Socials", "Arts", "Sports", "Motivation", "Energy", "Salary",
        "Prestige", "Cache", "Rarity", "Vault"};
}

/// The value of a teacher's stat Rarity.
enum class eRarityType
{
    Unknown,
    Draft,
    Professor,
    Eminence,
    Genius,
};

inline std::vector<std::string_view> Names(eRarityType)
{
    return {"Unknown", "Draft", "Professor", "Eminence", "Genius"};
}

/// The stat's id in the tables: "science".
const std::string& ToStringLower(eStatType type);
/// In upper or lower case. Unknown if the text names no stat.
eStatType ToStat(std::string_view text);

constexpr bool IsAcademic(eStatType type)
{
    return type >= eStatType::Science && type <= eStatType::Sports;
}

/// The six subjects, in the order in which they are always listed.
constexpr std::array<eStatType, 6> GetAcademicStats()
{
    using enum eStatType;
    return {Science, Techs, Letters, Socials, Arts, Sports};
}

/// All that a person has.
constexpr std::array<eStatType, 12> GetCharacterStats()
{
    using enum eStatType;
    return {Science, Techs, Letters, Socials, Arts, Sports, Motivation, Energy, Salary, Prestige, Cache, Rarity};
}
} // namespace Quendel
