/*
 * Reads the rows of four generator tables and turns them into stat values, prestige, teaching
 * points, hiring fees and rarities. A number is first placed in a band, and the band's index then
 * picks the entry from lists that run parallel to the bands. Each Describe checks the lengths of
 * those lists when it reads a row, and the calculations lean on that, since several of them index
 * without a check of their own.
 */
#include "campus/stats/GeneratorRows.h"

#include "engine/data/Random.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>
#include <climits>
#include <cmath>

namespace Quendel
{
namespace
{
const StaticSection<StudentStatsGeneratorStaticModel> students("studentStatsGenerator");
const StaticSection<TeacherStatsGeneratorStaticModel> teachers("teacherStatsGenerator");
const StaticSection<CacheGeneratorStaticModel> fees("cacheGenerator");
const StaticSection<RarityGeneratorStaticModel> grades("rarityGenerator");

int Rounded(float number)
{
    // The clamp works in double, which holds both ends of an int exactly. A float would round
    // INT_MAX up to 2147483648, and casting that to int is undefined.
    return static_cast<int>(std::clamp<double>(std::nearbyint(number), INT_MIN, INT_MAX));
}

int Roll(Range<int> range, Random& random)
{
    // A range of a single value, such as 3 to 3, gives that value without drawing a random number.
    return range.Min < range.Max ? random.Integer(range.Min, range.Max) : range.Min;
}

template <class T>
const T& Nearest(const std::vector<T>& list, int index)
{
    // In a list of three, index -2 gives the first entry and 9 the last. For an empty list the
    // outer max turns -1 into 0, so `at` throws instead of reading outside.
    return list.at(static_cast<size_t>(std::max(0, std::min(index, static_cast<int>(list.size()) - 1))));
}

template <class T>
std::optional<size_t> BandOf(T value, const std::vector<Range<T>>& bands)
{
    // The first match wins. Where bands share an end, such as 0 to 0.5 and 0.5 to 1, the value 0.5
    // belongs to the lower one.
    for (size_t i = 0; i < bands.size(); ++i)
        if (bands[i].ContainsValue(value))
            return i;
    return std::nullopt;
}

/// Like a tax in steps: adds up `worth(band, points)` for the points of each band that the value reaches.
float SumOverBands(int value, const std::vector<Range<int>>& bands, auto worth)
{
    // With bands 1 to 10 and 11 to 20, the value 12 has 10 points in the first and 2 in the
    // second. The loop ends at the first band that starts above the value, so the bands must
    // ascend. The 64-bit difference keeps very wide bands from overflowing.
    float sum = 0;
    for (size_t i = 0; i < bands.size() && value >= bands[i].Min; ++i)
        sum += worth(i, static_cast<float>(int64_t{std::min(value, bands[i].Max)} - bands[i].Min + 1));
    return sum;
}

void Expect(Fields& fields, bool holds, const std::string& what)
{
    if (fields.IsReading() && !holds)
        fields.Fail("needs " + what);
}

template <class T>
bool HasNoEmptyList(const std::vector<std::vector<T>>& lists)
{
    return !lists.empty() && std::ranges::none_of(lists, &std::vector<T>::empty);
}
} // namespace

int StatsGeneratorStaticModel::GetGeneratedPrestige(int value) const
{
    // With prestige_points 1 and 2 for the bands 1 to 10 and 11 to 20, a stat of 12 is worth 10 *
    // 1 + 2 * 2 = 14. Rounding comes once, after the sum, so fractions from several bands add up.
    return Rounded(
        SumOverBands(value, StatsRanges, [&](size_t i, float points) { return prestige_points[i] * points; }));
}

void StatsGeneratorStaticModel::Describe(Fields& fields)
{
    fields("id", id)("type", type)("stats", stats)("prestige_points", prestige_points);
    DescribeRanges(fields, "stats_ranges", StatsRanges);
    Expect(fields, prestige_points.size() >= StatsRanges.size(), "prestige_points for each of its stats_ranges");
}

int StudentStatsGeneratorStaticModel::GetFromFixedRange(Random& random) const
{
    return FixedRange ? Roll(*FixedRange, random) : -1;
}

const std::vector<Range<int>>& StudentStatsGeneratorStaticModel::GetAdmisionDeltaRange(int admission) const
{
    // A row with a fixed range may have no deltas at all, and then `at` throws. Ask IsFixedRange
    // first, as StudentStatsGenerator does.
    return DeltasByAdmisionRange.at(BandOf(admission, AdmisionRanges).value_or(0));
}

int StudentStatsGeneratorStaticModel::GetRandomStatValue(int admission, int subjectIndex, Random& random) const
{
    // Multiplies before dividing, as whole numbers: a mark of 75 and a roll of 55 give 4125 / 100
    // = 41, while 55 / 100 alone would be 0. Subjects beyond the list share its last range.
    return admission * Roll(Nearest(GetAdmisionDeltaRange(admission), subjectIndex), random) / 100;
}

void StudentStatsGeneratorStaticModel::Describe(Fields& fields)
{
    StatsGeneratorStaticModel::Describe(fields);
    DescribeRanges(fields, "admision_ranges", AdmisionRanges);
    fields("deltas_by_admision_range", _deltas)("fixed_range", _fixedRange);
    if (!fields.IsReading())
        return;

    // The ranges are derived from the raw lists on reading only. Without the clear, reading into
    // the same row again would append a second set.
    DeltasByAdmisionRange.clear();
    for (const std::vector<int>& ends : _deltas)
    {
        Expect(fields, ends.size() % 2 == 0, "a max for each min in deltas_by_admision_range");
        DeltasByAdmisionRange.push_back(GenerateRanges(ends));
    }
    // Only a list of exactly two numbers makes a fixed range. With any other length the row has to
    // bring its deltas.
    FixedRange = _fixedRange.size() == 2 ? std::optional(GenerateRanges(_fixedRange)[0]) : std::nullopt;
    Expect(fields, FixedRange || (HasNoEmptyList(_deltas) && _deltas.size() >= AdmisionRanges.size()),
        "a fixed_range, or deltas_by_admision_range for each of its admision_ranges");
}

const std::vector<float>& TeacherStatsGeneratorStaticModel::GetPrestigeChances(int prestige) const
{
    const size_t outside = prestige < PrestigeRanges.at(0).Min ? 0 : PrestigeRanges.size() - 1;
    return probabilities_by_prestige_range.at(BandOf(prestige, PrestigeRanges).value_or(outside));
}

int TeacherStatsGeneratorStaticModel::GetRandomStatValue(int prestige, Random& random) const
{
    const std::vector<float>& chances = GetPrestigeChances(prestige);
    // With chances 20, 0 and 50, a roll of 20 stays in the first band and 21 goes to the third.
    // From 71 on the list runs out and the third is kept. Skipping zeros matters here: otherwise a
    // trailing band with no chance would catch the rolls that are left over.
    const auto roll = static_cast<float>(random.Integer(1, 101));
    size_t band = 0;
    float sum = 0;
    for (size_t i = 0; i < chances.size() && sum < roll; ++i)
        if (chances[i] > 0)
        {
            sum += chances[i];
            band = i;
        }
    return Roll(Nearest(StatsRanges, static_cast<int>(band)), random);
}

int TeacherStatsGeneratorStaticModel::GetDeltaPoints(int value) const
{
    // Searches from the top, so a value on a shared end counts for the higher band, unlike in
    // BandOf. Within the band it interpolates: 15 in 10 to 20, with deltas 1 to 5, gives 1 + 4 *
    // 0.5 = 3.
    for (size_t i = StatsRanges.size(); i-- > 0;)
        if (const Range<int> band = StatsRanges[i]; band.ContainsValue(value))
        {
            const auto least = static_cast<float>(DeltaRanges[i].Min), most = static_cast<float>(DeltaRanges[i].Max);
            return Rounded(least + (most - least) * GetLerpValue(band.Min, band.Max, value));
        }
    return 0;
}

float TeacherStatsGeneratorStaticModel::GetLerpValue(int min, int max, int current)
{
    // A band of one value has no width to divide by, so it counts as its own start and yields the
    // least delta.
    return min == max ? 0 : static_cast<float>(current - min) / static_cast<float>(max - min);
}

void TeacherStatsGeneratorStaticModel::Describe(Fields& fields)
{
    StatsGeneratorStaticModel::Describe(fields);
    DescribeRanges(fields, "prestige_ranges", PrestigeRanges);
    DescribeRanges(fields, "delta_ranges", DeltaRanges);
    fields("probabilities_by_prestige_range", probabilities_by_prestige_range);
    Expect(fields, !StatsRanges.empty() && DeltaRanges.size() >= StatsRanges.size(),
        "stats_ranges, and delta_ranges for each");
    Expect(fields, !PrestigeRanges.empty() && probabilities_by_prestige_range.size() >= PrestigeRanges.size(),
        "prestige_ranges, and probabilities_by_prestige_range for each");
}

int CacheGeneratorStaticModel::GenerateCacheFromPrestige(int prestige, float rarityBonus) const
{
    // With bands 1 to 10 and 11 to 20, fractions 10 and 5 and multipliers 100 and 200, a prestige
    // of 12 costs 10 / 10 * 100 + 2 / 5 * 200 = 180. The bonus applies to that sum, and min_value
    // is the floor after the bonus.
    const float sum = SumOverBands(prestige, PrestigeRanges, [&](size_t i, float points) {
        return points / static_cast<float>(prestige_fractions[i]) *
            static_cast<float>(prestige_fraction_multipliers[i]);
    });
    return std::max(Rounded(sum * rarityBonus), min_value);
}

void CacheGeneratorStaticModel::Describe(Fields& fields)
{
    fields("id", id)("min_value", min_value);
    DescribeRanges(fields, "prestige_ranges", PrestigeRanges);
    fields("prestige_fractions", prestige_fractions)("prestige_fraction_multipliers", prestige_fraction_multipliers);
    Expect(fields, std::min(prestige_fractions.size(), prestige_fraction_multipliers.size()) >= PrestigeRanges.size(),
        "a fraction and a multiplier for each of its prestige_ranges");
    Expect(fields, std::ranges::count(prestige_fractions, 0) == 0, "prestige_fractions other than 0");
}

RarityGeneratorStaticModel::Grade RarityGeneratorStaticModel::CalculateRarity(
    int campusPrestige, int teacherPrestige) const
{
    // A campus prestige of 0 allows no ratio and takes the fallback. The casts keep the fraction:
    // 30 over 40 is 0.75, where whole numbers would give 0.
    if (campusPrestige != 0)
        if (const auto band =
                BandOf(static_cast<float>(teacherPrestige) / static_cast<float>(campusPrestige), PrestigeDiffRanges))
            return {rarities[*band], cache_bonus[*band]};
    return {1, cache_bonus.at(0)};
}

float RarityGeneratorStaticModel::GetCacheBonus(int rarity) const
{
    return Nearest(cache_bonus, rarity);
}

const std::vector<float>& RarityGeneratorStaticModel::GetReductions(int rarity) const
{
    return Nearest(reductions_by_rarity, rarity);
}

int RarityGeneratorStaticModel::Reduce(int value, int rarity, int place) const
{
    // With factors 1 and 0.5, a value of 30 at place 4 uses the last factor and becomes 15.
    return Rounded(Nearest(GetReductions(rarity), place) * static_cast<float>(value));
}

void RarityGeneratorStaticModel::Describe(Fields& fields)
{
    fields("id", id)("rarities", rarities)("cache_bonus", cache_bonus)("reductions_by_rarity", reductions_by_rarity);
    DescribeRanges(fields, "prestige_diff_ranges", PrestigeDiffRanges);
    Expect(fields, !cache_bonus.empty() && std::min(rarities.size(), cache_bonus.size()) >= PrestigeDiffRanges.size(),
        "a rarity and a cache_bonus for each of its prestige_diff_ranges");
    Expect(fields, HasNoEmptyList(reductions_by_rarity), "factors in each of its reductions_by_rarity");
}
} // namespace Quendel
