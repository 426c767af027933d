/*
 * Reads the rows from which competitions are drawn, and does the drawing. Describe refuses a row
 * whose lists are too short, because the other methods pick from and index into them without a
 * check. GenerateRandomValues settles the terms of a competition first; its main stats and
 * difficulty then go into GenerateCpuCompetitorStats, which makes the rival.
 */
#include "campus/competitions/CompetitionGenerator.h"

#include "engine/data/Random.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
const StaticSection<CompetitionGeneratorStaticModel> competitionGenerators("competitionGenerators");

void DescribePair(Fields& fields, std::string_view key, Range<int>& range)
{
    std::vector<int> ends{range.Min, range.Max};
    fields(key, ends);
    if (!fields.IsReading())
        return;
    // The size is tested first, so that the ends are compared only when there are two. Equal ends
    // pass.
    if (ends.size() != 2 || ends[0] > ends[1])
        fields.Fail("needs a min and a max in " + std::string(key));
    range = {ends[0], ends[1]};
}
} // namespace

void CompetitionGeneratorStaticModel::Describe(Fields& fields)
{
    fields("id", id)("type", type)("client_generated", clientGenerated)("difficulties", difficulties);
    fields("competition_cap", competitionCap);
    DescribePair(fields, "competitor_cap_range", CompetitorCapRange);
    fields("main_stat_bonus", mainStatBonus)("secondary_stat_bonus", secondaryStatBonus);
    fields("motivation_bonus", motivationBonus)("cost_factor", costFactor)("prize_factor", prizeFactor);
    fields("tiers_score_diff", tiersScoreDiff)("tiers_prize_percent", tiersPrizePercent);
    fields("cpu_competitor_stat_factors", cpuCompetitorStatFactors);
    DescribePair(fields, "cpu_competitor_motivation_range", CpuCompetitorMotivationRange);
    fields("short_duration", shortDuration)("mid_duration", midDuration)("long_duration", longDuration);
    if (!fields.IsReading())
        return;
    if (difficulties.empty() || shortDuration.empty() || midDuration.empty() || longDuration.empty())
        fields.Fail("needs an entry in difficulties, and in each of the three lists of durations");
    if (tiersPrizePercent.size() != tiersScoreDiff.size())
        fields.Fail("needs as many entries in tiers_prize_percent as in tiers_score_diff");
    // GenerateCpuCompetitorStats reads one factor for each subject, by index. Further entries
    // would go unused.
    if (cpuCompetitorStatFactors.size() < GetAcademicStats().size())
        fields.Fail("needs an entry for each of the six subjects in cpu_competitor_stat_factors");
}

eStatType TakeRandomStat(Random& random, std::vector<eStatType>& statTypes)
{
    const eStatType drawn = random.Pick(statTypes);
    // Removes by value, so a subject that stood in the list twice is gone altogether.
    std::erase(statTypes, drawn);
    return drawn;
}

CompetitionGeneratorStaticModel::RandomValues CompetitionGeneratorStaticModel::GenerateRandomValues(
    Random& random, std::vector<eStatType> statTypes, eDurationType durationType) const
{
    RandomValues values;
    values.difficulty = random.Pick(difficulties);
    values.duration = GetDuration(random, durationType);
    // The list's length is read here, before the loop below uses the list up. A range of 2 to 5
    // draws 2, 3 or 4, and two subjects limit that to 3: one place for each of them and one more.
    const int cap = std::min(
        random.Integer(CompetitorCapRange.Min, CompetitorCapRange.Max), static_cast<int>(statTypes.size()) + 1);
    for (int slot = 1; slot < cap; ++slot) // one place is the rival's
        values.mainStats.push_back(TakeRandomStat(random, statTypes));
    // Without subjects the cap above is 1 and no main stat is drawn. It is still reported as 2,
    // and the empty list is what makes CompetitionFactory::Create give up.
    values.competitorCap = std::max(cap, 2);
    return values;
}

std::map<eStatType, int> CompetitionGeneratorStaticModel::GenerateCpuCompetitorStats(
    Random& random, int prestige, const std::vector<eStatType>& mainStats, float difficulty) const
{
    auto order = GetAcademicStats();
    random.Shuffle(order);
    // Brings the first main stat to the front, where it gets the first factor. The others keep
    // their shuffled order, so chance decides which factor each of them gets.
    if (!mainStats.empty())
        std::ranges::stable_partition(order, [&](eStatType stat) { return stat == mainStats.front(); });

    // Halves go to the even neighbour.
    const auto withDifficulty = [&](float value) { return static_cast<int>(std::lrint(value * difficulty)); };
    std::map<eStatType, int> stats;
    // Rounds twice, before and after the difficulty. With a factor of 0.25, a prestige of 10 and a
    // difficulty of 1.25, 2.5 becomes 2, and 2 * 1.25 becomes 2 again; rounding once would give 3.
    for (size_t i = 0; i < order.size(); ++i)
        stats[order[i]] = withDifficulty(std::rint(cpuCompetitorStatFactors[i] * static_cast<float>(prestige)));
    const int motivation = random.Integer(CpuCompetitorMotivationRange.Min, CpuCompetitorMotivationRange.Max);
    stats[eStatType::Motivation] = withDifficulty(static_cast<float>(motivation));
    return stats;
}

int CompetitionGeneratorStaticModel::GetDuration(Random& random, eDurationType durationType) const
{
    if (durationType == eDurationType::Short)
        return random.Pick(shortDuration);
    return random.Pick(durationType == eDurationType::Mid ? midDuration : longDuration);
}

eDurationType CompetitionGeneratorStaticModel::GetDurationType(int duration) const
{
    // The middle list is asked first, so a duration that is also in the long one counts as Mid.
    if (std::ranges::count(midDuration, duration) > 0)
        return eDurationType::Mid;
    return std::ranges::count(longDuration, duration) > 0 ? eDurationType::Long : eDurationType::Short;
}
} // namespace Quendel
