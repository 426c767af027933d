/*
 * Rolls the stats of new students and teachers from the generator tables. Both generators first
 * gather one row per stat for the requested type, then roll each stat that the holder has and sum
 * the prestige of the rolls. For teachers that sum also decides rarity and fee, and the rarity
 * finally lowers the values. Whatever is missing from the tables is found before the first roll,
 * and the result is then an empty StatModels.
 */
#include "campus/stats/PeopleStatsGenerators.h"

#include "campus/stats/GeneratorRows.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>

namespace Quendel
{
namespace
{
using Table = TavrinStatStaticModelsService;
using TeacherRows = OrderedMap<std::string, const TeacherStatsGeneratorStaticModel*>;

void ApplyReduction(StatModels& stats, const TeacherRows& rows, const RarityGeneratorStaticModel& grades, int rarity)
{
    // Pointers into the map let the values be changed in order of strength while the map keeps its
    // own order. Prestige, rarity and fee come in through Add, which gives no delta points, so
    // they are left out; `rows` need not have an entry for them.
    std::vector<StatModel*> reducible;
    for (auto& [id, stat] : stats)
        if (stat.deltaPoints && id != Table::STAT_MOTIVATION_ID)
            reducible.push_back(&stat);
    // Stable, so that equal values keep the map's order and the same stats always get the same
    // factors.
    std::ranges::stable_sort(reducible, std::greater(), &StatModel::value);

    LogInfo("#TESTING_REDUCTION# ---- Applying reduction");
    for (int place = 0; StatModel * stat : reducible)
    {
        const std::string& id = stat->staticModel->id;
        // The reduced value is worked out from the old one before the exchange stores it. The
        // delta points must follow afterwards, because their band depends on the new value.
        const int rolled = std::exchange(stat->value, grades.Reduce(stat->value, rarity, place++));
        stat->deltaPoints = rows.at(id)->GetDeltaPoints(stat->value);
        LogInfo("#TESTING_REDUCTION# Stat with id " + id + " has a value of " + std::to_string(rolled) +
            " and its reduced to " + std::to_string(stat->value) + ", with new delta value of " +
            std::to_string(*stat->deltaPoints));
    }
    LogInfo("#TESTING_REDUCTION# ---- End of reduction");
}
} // namespace

void PeopleStatsGenerator::Inject(Container& container)
{
    container.Fill(_random, _stats);
    _staticModel = &container.Get<GameStaticModel>();
}

template <class Row>
OrderedMap<std::string, const Row*> PeopleStatsGenerator::GetByTypeIndexedByStat(
    std::string_view type, std::string_view holder) const
{
    OrderedMap<std::string, const Row*> rows;
    // If several rows of the type name the same stat, the first in table order is used.
    for (const auto& [id, row] : _staticModel->All<Row>())
        for (const std::string& stat : row->stats)
            if (row->type == type && !rows.contains(stat))
                rows[stat] = row.get();

    // One gap discards the whole result. That is why the generators can call rows.at for each stat
    // held without a check.
    for (const TavrinStatStaticModel* stat : StatsOf(holder))
        if (!rows.contains(stat->id))
        {
            LogError("static-data/" + std::string(holder) + "StatsGenerator.json has no row of the type \"" +
                std::string(type) + "\" for the stat " + stat->id);
            return {};
        }
    return rows;
}

std::vector<const TavrinStatStaticModel*> PeopleStatsGenerator::StatsOf(std::string_view holder) const
{
    std::vector<const TavrinStatStaticModel*> held = _stats->Stats();
    std::erase_if(held, [&](const TavrinStatStaticModel* stat) { return !stat->IsHeldBy(holder); });
    return held;
}

void PeopleStatsGenerator::Add(StatModels& stats, const std::string& id, int value) const
{
    stats[id] = {&_staticModel->Require<TavrinStatStaticModel>(id), value};
}

StatModels StudentStatsGenerator::GenerateStats(std::string_view type, int cutOff) const
{
    const auto rows = GetByTypeIndexedByStat<StudentStatsGeneratorStaticModel>(type, Table::STAT_STUDENT_HOLDER);
    if (rows.empty())
        return {};
    std::vector<const TavrinStatStaticModel*> held = StatsOf(Table::STAT_STUDENT_HOLDER);
    _random->Shuffle(held);

    StatModels stats;
    int prestige = 0, subjectIndex = 0;
    for (const TavrinStatStaticModel* stat : held)
    {
        const StudentStatsGeneratorStaticModel& row = *rows.at(stat->id);
        // The index counts places in the shuffled order, so each student's first range falls to a
        // random subject. Only rows without a fixed range take up a place: with three stats, one
        // of them fixed, the others get 0 and 1. A fixed stat adds no prestige either.
        const int value = row.IsFixedRange() ? row.GetFromFixedRange(*_random)
                                             : row.GetRandomStatValue(cutOff, subjectIndex++, *_random);
        prestige += row.IsFixedRange() ? 0 : row.GetGeneratedPrestige(value);
        stats[stat->id] = {stat, value};
    }
    Add(stats, Table::STAT_PRESTIGE_ID, prestige);
    return stats;
}

StatModels TeacherStatsGenerator::GenerateStats(std::string_view type, int campusPrestige) const
{
    const auto rows = GetByTypeIndexedByStat<TeacherStatsGeneratorStaticModel>(type, Table::STAT_TEACHER_HOLDER);
    if (rows.empty())
        return {};
    const auto* grades = _staticModel->Find<RarityGeneratorStaticModel>(type);
    const auto* fees = _staticModel->Find<CacheGeneratorStaticModel>(type);
    if (!grades || !fees)
    {
        LogError(
            "static-data/rarityGenerator.json and cacheGenerator.json both need a row \"" + std::string(type) + '"');
        return {};
    }

    StatModels stats;
    int prestige = 0;
    for (const TavrinStatStaticModel* stat : StatsOf(Table::STAT_TEACHER_HOLDER))
    {
        const TeacherStatsGeneratorStaticModel& row = *rows.at(stat->id);
        const int value = row.GetRandomStatValue(campusPrestige, *_random);
        prestige += row.GetGeneratedPrestige(value);
        stats[stat->id] = TeacherStatModel(*stat, value, row.GetDeltaPoints(value));
    }
    // The rarity compares the sum of the unreduced rolls with the campus's prestige, so it has to
    // wait until the loop has finished.
    const auto [rarity, cacheBonus] = grades->CalculateRarity(campusPrestige, prestige);
    Add(stats, Table::STAT_PRESTIGE_ID, prestige);
    Add(stats, Table::STAT_RARITY_ID, rarity);
    Add(stats, Table::STAT_CACHE_ID, fees->GenerateCacheFromPrestige(prestige, cacheBonus));
    // Must stay last. Prestige and fee are not worked out again, so they need not match the
    // reduced values stored beside them.
    ApplyReduction(stats, rows, *grades, rarity);
    return stats;
}
} // namespace Quendel
