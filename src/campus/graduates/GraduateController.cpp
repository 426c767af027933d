/*
 * Answers questions about a graduate's stats, which are moved in at construction. The best
 * subject, the mean and the map of subjects all read their values through GetStatValue, so a stat
 * that isn't stored counts as 0 in each.
 */
#include "campus/graduates/GraduateController.h"

#include "campus/stats/Subjects.h"

namespace Quendel
{
GraduateController::GraduateController(std::string id, std::map<eStatType, int> stats)
{
    _model.ID = std::move(id);
    _model.Stats = std::move(stats);
}

int GraduateController::GetStatValue(eStatType stat) const
{
    // GetHighestAcademicStat calls back into this method, so the subjects it compares must not
    // include Unknown, or the two would call each other without end.
    const auto found = _model.Stats.find(stat == eStatType::Unknown ? GetHighestAcademicStat() : stat);
    return found == _model.Stats.end() ? 0 : found->second;
}

std::map<eStatType, int> GraduateController::GetAcademicStats() const
{
    std::map<eStatType, int> values;
    // Needs the namespace, since the bare name would find this method itself.
    for (const eStatType stat : Quendel::GetAcademicStats())
        values[stat] = GetStatValue(stat);
    return values;
}

eStatType GraduateController::GetHighestAcademicStat() const
{
    return BestSubject([this](eStatType stat) { return GetStatValue(stat); });
}

float GraduateController::GetAcademicMedian() const
{
    return MeanOfSubjects([this](eStatType stat) { return GetStatValue(stat); });
}
} // namespace Quendel
