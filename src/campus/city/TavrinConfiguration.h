#pragma once

#include "game-data/GameStaticModel.h"

#include <map>

namespace Quendel
{
enum class eRarityType;

/// The row "config" with the campus's keys: `staticModel.Require<TavrinConfigurationStaticModel>("config")`.
struct TavrinConfigurationStaticModel : ConfigurationStaticModel
{
    int teachersDraftAmount = 0; // candidates
    int teachersDraftRollEveryHours = 0;
    int teachersMaxRerollVideos = 0;
    int tryGenerateCompetitionsEvery = 0;
    float generateCompetitionsChance = 0; // no rule reads it
    std::string fireTeacherTokens; // itself JSON: from a rarity's name, in lower case, to tokens

    /// What dismissing such a teacher pays. 0 for a rarity that isn't listed.
    int GetFireTeacherTokens(eRarityType rarity) const;
    void Describe(Fields& fields);

private:
    std::map<std::string, int> _tokensByRarity;
};
} // namespace Quendel
