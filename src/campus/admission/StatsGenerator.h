#pragma once

#include "campus/stats/StatModel.h"

namespace Quendel
{
enum class eTavrinPeopleType;
class PrestigeProvider;
class StudentAdmissionService;
class StudentStatsGenerator;
class TeacherStatsGenerator;

/// Rolls the stats of somebody new to this campus: a student's by its cut-off mark, a teacher's by its prestige.
class StatsGeneratorService : public Service
{
public:
    /// The variant is a `type` of the generators' tables; without one it is the usual. Other people have no stats.
    StatModels GenerateStats(eTavrinPeopleType peopleType, std::string_view variant = "") const;

private:
    void Inject(Container& container) override;

    StudentStatsGenerator* _students = nullptr;
    TeacherStatsGenerator* _teachers = nullptr;
    StudentAdmissionService* _admission = nullptr;
    PrestigeProvider* _prestige = nullptr;
};
} // namespace Quendel
