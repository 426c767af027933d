#pragma once

#include "engine/data/Range.h"

#include <optional>

namespace Quendel
{
class Random;

// The tables that the stats of new people are rolled from. A range holds both its ends, but a roll stays below the
// upper one. Halves are rounded to the even neighbour.

struct StatsGeneratorStaticModel
{
    std::string id;
    std::string type; // what a caller asks for: "general", "draft"
    std::vector<std::string> stats; // the ids of those that it rolls
    std::vector<Range<int>> StatsRanges; // ascending
    std::vector<float> prestige_points; // for each point of a stat within each of those

    int GetGeneratedPrestige(int value) const;

protected:
    void Describe(Fields& fields);
};

/// A row of "studentStatsGenerator".
struct StudentStatsGeneratorStaticModel : StatsGeneratorStaticModel
{
    std::vector<Range<int>> AdmisionRanges; // of the cut-off mark
    std::vector<std::vector<Range<int>>>
        DeltasByAdmisionRange; // percent of the mark, for the first subject, the second …
    std::optional<Range<int>> FixedRange; // in place of all these

    bool IsFixedRange() const { return FixedRange.has_value(); }
    /// -1 without one.
    int GetFromFixedRange(Random& random) const;
    /// Those of the first band if none holds the mark.
    const std::vector<Range<int>>& GetAdmisionDeltaRange(int admission) const;
    int GetRandomStatValue(int admission, int subjectIndex, Random& random) const;

    void Describe(Fields& fields);

private:
    // As the data has them.
    std::vector<std::vector<int>> _deltas;
    std::vector<int> _fixedRange;
};

/// A row of "teacherStatsGenerator".
struct TeacherStatsGeneratorStaticModel : StatsGeneratorStaticModel
{
    std::vector<Range<int>> PrestigeRanges; // of the campus
    std::vector<std::vector<float>> probabilities_by_prestige_range; // percent, for each of StatsRanges
    std::vector<Range<int>> DeltaRanges; // teaching points, for each of StatsRanges

    /// Below all bands those of the first, and otherwise outside them those of the last.
    const std::vector<float>& GetPrestigeChances(int prestige) const;
    /// What the chances lack to 100 goes to the last band that has any.
    int GetRandomStatValue(int prestige, Random& random) const;
    /// 0 outside all bands.
    int GetDeltaPoints(int value) const;
    static float GetLerpValue(int min, int max, int current);

    void Describe(Fields& fields);
};

/// A row of "cacheGenerator": a teacher's hiring fee. Its id is the generator's type.
struct CacheGeneratorStaticModel
{
    std::string id;
    std::vector<Range<int>> PrestigeRanges; // of the teacher, ascending
    std::vector<int> prestige_fractions; // so many points within a band …
    std::vector<int> prestige_fraction_multipliers; // … cost so much
    int min_value = 0;

    int GenerateCacheFromPrestige(int prestige, float rarityBonus) const;

    void Describe(Fields& fields);
};

/// A row of "rarityGenerator". Its id is the generator's type.
struct RarityGeneratorStaticModel
{
    struct Grade
    {
        int rarity = 1;
        float cacheBonus = 1;
    };

    std::string id;
    std::vector<Range<float>> PrestigeDiffRanges; // of the teacher's prestige over the campus's
    std::vector<int> rarities;
    std::vector<float> cache_bonus;
    std::vector<std::vector<float>> reductions_by_rarity; // factors, from the strongest stat down

    /// Outside all bands it is rarity 1 with the first bonus.
    Grade CalculateRarity(int campusPrestige, int teacherPrestige) const;
    // Beyond their lists these two give the nearest.
    float GetCacheBonus(int rarity) const;
    const std::vector<float>& GetReductions(int rarity) const;
    /// The value of the stat that is at this place, from 0, among a teacher's strongest.
    int Reduce(int value, int rarity, int place) const;

    void Describe(Fields& fields);
};
} // namespace Quendel
