#pragma once

#include "campus/stats/StatType.h"
#include "engine/data/Range.h"

#include <map>

namespace Quendel
{
class Random;

/// A type's name is the key of its row.
enum class eCompetitionType
{
    unknown,
    local,
    global,
};

inline std::vector<std::string_view> Names(eCompetitionType)
{
    return {"unknown", "local", "global"};
}

enum class eDurationType
{
    Short,
    Mid,
    Long,
};

/// A row of the static data's "competitionGenerators": what the competitions of a type are drawn from.
struct CompetitionGeneratorStaticModel
{
    struct RandomValues
    {
        float difficulty = 0;
        int duration = 0;
        int competitorCap = 0;
        std::vector<eStatType> mainStats;
    };

    std::string id;
    std::string type;
    bool clientGenerated = false;
    std::vector<float> difficulties;
    int competitionCap = 0;
    Range<int> CompetitorCapRange; // its Max is never drawn

    // The weights of a score.
    float mainStatBonus = 0;
    float secondaryStatBonus = 0;
    float motivationBonus = 0; // for each full hundred

    float costFactor = 0; // an exponent
    float prizeFactor = 0;
    std::vector<float> tiersScoreDiff; // how far below the high score each tier reaches, as a part of it
    std::vector<float> tiersPrizePercent; // the part of the prize that it pays

    std::vector<float> cpuCompetitorStatFactors; // times the prestige; that of the main stat first
    Range<int> CpuCompetitorMotivationRange; // its Max is never drawn
    std::vector<int> shortDuration, midDuration, longDuration; // seconds

    /// `statTypes` are the subjects that it may favour.
    RandomValues GenerateRandomValues(
        Random& random, std::vector<eStatType> statTypes, eDurationType durationType) const;
    /// The six subjects and the motivation. The first of the main stats is the rival's best.
    std::map<eStatType, int> GenerateCpuCompetitorStats(
        Random& random, int prestige, const std::vector<eStatType>& mainStats, float difficulty) const;
    int GetDuration(Random& random, eDurationType durationType) const;
    /// Short if no list holds it.
    eDurationType GetDurationType(int duration) const;

    void Describe(Fields& fields);
};

/// Takes one out of the list, by chance.
eStatType TakeRandomStat(Random& random, std::vector<eStatType>& statTypes);
} // namespace Quendel
