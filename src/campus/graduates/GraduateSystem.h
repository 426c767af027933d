#pragma once

#include "campus/graduates/GraduateController.h"
#include "engine/data/OrderedMap.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class Fields;
class Random;
class StudentController;
class StudentSystem;
class TavrinStatisticsFacade;

struct GraduateSettings
{
    int graduateCap = 0;
    int graduateCapOnSimulationForStats = 1000; // the most that one time away adds to the statistics

    void Describe(Fields& fields);
};

/// The best of the last year that anybody finished, and those of earlier years who still compete.
class GraduateSystem : public Service
{
public:
    static constexpr auto GRADUATE_PREFIX = "GRADUATE_";

    Event<StudentController&, GraduateController&> onStudentGraduates;
    /// One came or went, in whatever way.
    Event<> onGraduatesChanged;

    /// By id, in the order in which they came.
    const OrderedMap<std::string, GraduatePtr>& Graduates() const { return _graduates; }
    int GetGraduateCapWithBonus() const { return _settings->graduateCap; }
    /// These two put the best first.
    std::vector<GraduatePtr> GetGraduatesSortedByStat(eStatType stat) const;
    std::vector<GraduatePtr> GetStudentsSortedByAcademicAverage() const;

    /// These two add nobody.
    GraduatePtr CreateFromStudent(StudentController& student);
    static GraduatePtr CreateFromStats(std::string id, std::map<eStatType, int> stats);
    std::string GenerateUniqueId();

    /// Nothing happens beyond the cap, or if its id is taken.
    void AddGraduate(const GraduatePtr& graduate);
    void Remove(const std::string& id);
    /// Who competes stays until it leaves its competition.
    void RemoveAllGraduates();

    /// After the students' own: the best of those who have finished take the place of the old graduates.
    void OnAcademicYearFinish();

private:
    void Inject(Container& container) override;
    bool HasRoom() const { return std::ssize(_graduates) < GetGraduateCapWithBonus(); }
    std::vector<GraduatePtr> BestFirst(auto measure) const;

    const GraduateSettings* _settings = nullptr;
    StudentSystem* _students = nullptr;
    TavrinStatisticsFacade* _statistics = nullptr;
    Random* _random = nullptr;

    OrderedMap<std::string, GraduatePtr> _graduates;
};

void InstallGraduates(Container& container);
} // namespace Quendel
