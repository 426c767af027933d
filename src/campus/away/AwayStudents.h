#pragma once

#include "campus/schedule/ScheduleType.h"
#include "campus/stats/StatType.h"
#include "engine/objects/Service.h"

#include <map>

namespace Quendel
{
class CalendarService;
class GraduateSystem;
class Random;
class StudentAdmissionService;
class StudentController;
class StudentSystem;
class TavrinPeopleVisualPrefabsService;
class TavrinScheduleService;
class TavrinStatisticsFacade;
class TeachingManagementService;
class ZonesSystem;
struct GraduateSettings;

/// The students' days while the player was away, reckoned instead of walked. Each learns its best subject, years end,
/// and whole careers are skipped: after one the campus looks the same, with new faces.
class AwayStudentsSimulatorSubService : public Service
{
public:
    static constexpr std::string_view FREE_TIME_STAT = "FreeTime";

    /// What the campus offers on an ordinary day.
    struct SimulationContext
    {
        std::map<eStatType, int> statCaps; // of the subjects that have a teacher; the weakest classroom counts
        std::map<eStatType, int> statIncrements; // an hour of study
        std::map<eStatType, int> motivationIncrements;
        float fatigueFreeTimeBonus = 0; // energy for an hour of free time
        std::map<eScheduleType, int> scheduleHours; // a day

        /// 0 for an activity that the day lacks.
        float Hours(eScheduleType type, int days) const;
    };

    /// Before the students enter the world.
    void Simulate(int64_t gameDays);
    SimulationContext GenerateContext() const;

private:
    struct ClassResults
    {
        float motivation = 0;
        float fatigue = 0;
    };

    void Inject(Container& container) override;
    void CalculateStatCapsAndIncrements(SimulationContext& context) const;
    void CalculateScheduleHours(SimulationContext& context) const;

    // These two take the days that they have used.
    void SimulateDaysInCurrentYear(const SimulationContext& context, int64_t& remainingDays);
    void SimulateCarrers(int64_t& remainingDays);

    void SimulateDays(StudentController& student, const SimulationContext& context, int days);
    ClassResults SimulateClasses(StudentController& student, const SimulationContext& context, float hours);
    void SimulateEndOfYear();
    void Rename(auto& person);
    void SetStatisticsGraduated(int64_t skippedCareers);
    void SetStatisticsNewStudents();

    const GraduateSettings* _graduateSettings = nullptr;
    CalendarService* _calendar = nullptr;
    GraduateSystem* _graduates = nullptr;
    Random* _random = nullptr;
    StudentAdmissionService* _admission = nullptr;
    StudentSystem* _students = nullptr;
    TavrinPeopleVisualPrefabsService* _visuals = nullptr;
    TavrinScheduleService* _schedule = nullptr;
    TavrinStatisticsFacade* _statistics = nullptr;
    TeachingManagementService* _teaching = nullptr;
    ZonesSystem* _zones = nullptr;
};
} // namespace Quendel
