/*
 * Replays missed days as arithmetic on each student's stats instead of running the campus. A
 * context taken once from the classrooms, free-time zones and schedule supplies hourly rates and
 * daily hours for the whole absence. The rest of the running year is reckoned first, then whole
 * careers are cut out by division, and what is left goes year by year. The remaining days are
 * passed by reference through these steps, and each step subtracts what it has used. Statistics
 * for the current year are set last, when the student body is final.
 */
#include "campus/away/AwayStudents.h"

#include "campus/admission/Admission.h"
#include "campus/calendar/Calendar.h"
#include "campus/competitions/CompetitionController.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/people/PeopleVisuals.h"
#include "campus/schedule/Schedule.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/TeachingManagement.h"
#include "campus/zones/ClassRoomController.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Random.h"
#include "engine/platform/Settings.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
template <class Number>
struct Average
{
    // With whole numbers the mean drops its fraction: 7 and 8 give 15 / 2 = 7. Without values it
    // is 0, not a division by zero.
    Number sum = 0;
    int count = 0;

    void Add(Number value)
    {
        sum += value;
        ++count;
    }
    Number Value() const { return count > 0 ? sum / static_cast<Number>(count) : 0; }
};
} // namespace

// The lookup asks first because at() throws for a missing type. 6 hours a day over 5 days give 30.
float AwayStudentsSimulatorSubService::SimulationContext::Hours(eScheduleType type, int days) const
{
    return scheduleHours.contains(type) ? static_cast<float>(scheduleHours.at(type) * days) : 0;
}

void AwayStudentsSimulatorSubService::Inject(Container& container)
{
    container.Fill(_calendar, _random, _admission, _students, _visuals, _schedule, _statistics, _teaching);
    container.Fill(_graduates, _zones);
    _graduateSettings = &container.Get<Settings>().Get<GraduateSettings>();
}

void AwayStudentsSimulatorSubService::Simulate(int64_t gameDays)
{
    // Taken before anything changes and used for every later period, so teachers and rooms count
    // as they stand now for the whole absence.
    const SimulationContext context = GenerateContext();
    int64_t remainingDays = gameDays;
    // With years of 30 days, careers of 3 years, day 10 and 300 days away, this uses 20 and leaves
    // 280. The careers take 3 x 90 and leave 10, which the loop spends in one partial year.
    SimulateDaysInCurrentYear(context, remainingDays);
    SimulateCarrers(remainingDays);
    // Less than one career is left here, so a career's number of years bounds the loop.
    for (int year = 0; year < _calendar->Model().CareerDurationInYearsWithBonus() && remainingDays > 0; ++year)
        SimulateDaysInCurrentYear(context, remainingDays);
    SetStatisticsNewStudents();
}

auto AwayStudentsSimulatorSubService::GenerateContext() const -> SimulationContext
{
    SimulationContext context;
    CalculateStatCapsAndIncrements(context);
    CalculateScheduleHours(context);
    return context;
}

void AwayStudentsSimulatorSubService::CalculateStatCapsAndIncrements(SimulationContext& context) const
{
    // Both maps get an entry wherever statCaps does. SimulateClasses relies on that when it reads
    // the increments of a subject with at().
    std::map<eStatType, Average<int>> teaching, motivation;
    Average<float> freeTime;
    for (ClassRoomController* room : _zones->Find<ClassRoomController>())
        if (TeacherController* teacher = room->CurrentTeacher();
            teacher && room->Faculty() && room->CanHold(eClasses::AfterWorks))
        {
            const eStatType subject = room->MainStat();
            const int cap = static_cast<int>(room->GetLearningCap(*teacher));
            // try_emplace keeps a cap that is already there, and the next line lowers it if this
            // room is weaker: 80 and then 60 leave 60.
            int& lowestCap = context.statCaps.try_emplace(subject, cap).first->second;
            lowestCap = std::min(lowestCap, cap);
            teaching[subject].Add(static_cast<int>(std::floor(teacher->Teaching().GetTeachingPoints())));
            motivation[subject].Add(teacher->Teaching().GetMotivationPoints());
        }
    for (TavrinZoneController* zone : _zones->Find<TavrinZoneController>(&ZoneController::IsBuilt))
        if (zone->Model().row.mainStat == FREE_TIME_STAT)
            freeTime.Add(static_cast<float>(zone->Model().GetExtraStat(zone->Level())));

    for (const auto& [subject, points] : teaching)
    {
        context.statIncrements[subject] = points.Value();
        context.motivationIncrements[subject] = motivation[subject].Value();
    }
    context.fatigueFreeTimeBonus = freeTime.Value();
}

void AwayStudentsSimulatorSubService::CalculateScheduleHours(SimulationContext& context) const
{
    // The hours are whole numbers and each window loses its part of an hour: two windows of an
    // hour and a half add up to 2, not 3.
    for (const auto& [type, entry] : _schedule->ScheduleEntries())
        for (const ScheduleTime window : entry.scheduleTimes)
            context.scheduleHours[type] +=
                (window.unifiedTimeEnds - window.unifiedTimeStarts) / TimeService::UNIFIED_HOUR;
}

// Spends days up to the end of the year at most. With 5 days left in the year, 3 remaining days
// are all used and the year goes on; of 10 remaining, 5 are used, the year ends and 5 stay for the
// next call. Zero days never end a year, since daysLeft is at least 1.
void AwayStudentsSimulatorSubService::SimulateDaysInCurrentYear(
    const SimulationContext& context, int64_t& remainingDays)
{
    const int yearLength = _calendar->Model().DaysPerAcademicYearWithBonus();
    const int daysLeft = std::max(yearLength - _calendar->CurrentDay(), 1); // a save may name a day beyond the last
    const int days = static_cast<int>(std::min<int64_t>(remainingDays, daysLeft));
    for (StudentController* student : _students->Students())
        SimulateDays(*student, context, days);
    remainingDays -= days;
    _calendar->SkipDays(days);
    if (days == daysLeft)
        SimulateEndOfYear();
}

// All days are summed before the cast to int, so a fraction is lost once per period and stat, not
// once per day.
void AwayStudentsSimulatorSubService::SimulateDays(
    StudentController& student, const SimulationContext& context, int days)
{
    using enum eStatType;
    const float study = context.Hours(eScheduleType::study, days), sleep = context.Hours(eScheduleType::sleep, days);
    const float awake = TimeService::HOURS_IN_DAY * static_cast<float>(days) - sleep;
    const ClassResults classes = SimulateClasses(student, context, study);

    PeopleStatsSubController& stats = student.Stats();
    // A stat changes at one rate for the waking hours given and at its regeneration rate for the
    // hours asleep.
    const auto drift = [&](eStatType stat, float hoursAwake) {
        return hoursAwake * stats.GetDeltaPerHourStat(stat) + stats.GetDeltaRegenerationPerHourStat(stat) * sleep;
    };
    const float rest = context.Hours(eScheduleType::free, days) * context.fatigueFreeTimeBonus;
    stats.ModifyStat(Motivation, static_cast<int>(drift(Motivation, awake) + classes.motivation), false);
    // Hours of study are left out of the waking drift because classes.fatigue already holds their
    // cost, scaled by the teaching modifier. Leaving them in would charge them twice.
    stats.ModifyStat(Energy, static_cast<int>(rest + drift(Energy, awake - study) + classes.fatigue), false);
}

auto AwayStudentsSimulatorSubService::SimulateClasses(
    StudentController& student, const SimulationContext& context, float hours) -> ClassResults
{
    // Without a taught subject nothing is learned, and study brings neither motivation nor
    // fatigue.
    if (context.statCaps.empty())
        return {};
    PeopleStatsSubController& stats = student.Stats();
    auto taught = context.statCaps.find(stats.GetHighestAcademitStat());
    if (taught == context.statCaps.end())
        taught = std::next(context.statCaps.begin(), _random->Integer(0, static_cast<int>(context.statCaps.size())));
    const auto [subject, cap] = *taught;

    const int known = stats.GetStat(subject);
    // From 40, at 2 an hour for 30 hours, a student would reach 100, but a cap of 80 stops it
    // there. One who already knows 90 keeps it, because the stat is only ever raised.
    const float learned = static_cast<float>(context.statIncrements.at(subject)) * hours + static_cast<float>(known);
    if (const int target = std::min(cap, static_cast<int>(learned)); known < target)
        stats.SetStat(subject, target);
    return {.motivation = static_cast<float>(context.motivationIncrements.at(subject)) * hours,
        .fatigue = stats.GetDeltaPerHourStat(eStatType::Energy) * _teaching->FatigueModifier() * hours};
}

/// The calendar's listeners admit the new students and make the graduates, as at any new year.
void AwayStudentsSimulatorSubService::SimulateEndOfYear()
{
    _calendar->OnGameDayElapsed();
    for (StudentController* student : _students->Students())
        if (student->Calendar().Graduate())
            _students->DespawnStudent(*student);
    _students->Tick(); // or they would finish again next year
}

// Takes any model with a name and a visual id, so students and graduates share it. Stats and
// progress stay untouched.
void AwayStudentsSimulatorSubService::Rename(auto& person)
{
    person.nameId = _random->Integer(1, TavrinPeopleModel::MAX_NAMES);
    person.visualId =
        _visuals->SelectRandomPrefabSuffix(eTavrinPeopleType::Student, eRarityType::Unknown, eStatType::Science);
}

void AwayStudentsSimulatorSubService::SimulateCarrers(int64_t& remainingDays)
{
    const CalendarModel& calendar = _calendar->Model();
    const int careerDays = calendar.DaysPerAcademicYearWithBonus() * calendar.CareerDurationInYearsWithBonus();
    // Also keeps the division and the remainder below from meeting a zero.
    if (careerDays <= 0 || remainingDays < careerDays)
        return;
    for (StudentController* student : _students->Students())
        Rename(student->Model());
    for (const auto& [id, graduate] : _graduates->Graduates())
        if (!graduate->Model().competition)
            Rename(graduate->Model());
    // The quotient has to be read before the next line reduces the days to the remainder.
    SetStatisticsGraduated(remainingDays / careerDays);
    remainingDays %= careerDays;
}

/// Each career graduates those whom its years admit, and they are never more than the seats.
void AwayStudentsSimulatorSubService::SetStatisticsGraduated(int64_t skippedCareers)
{
    if (_students->Students().empty())
        return;
    const int applications =
        _admission->GetCurrentAdmissions().applications * _calendar->Model().CareerDurationInYearsWithBonus();
    // With 20 applications over 3 years and 45 seats, each career graduates 45. A settings cap of
    // 200 leaves room for 155, so 3 careers add 135 and 10 careers add 155.
    const int ofEach = std::min(applications, StudentCap(*_zones));
    const int most = std::max(_graduateSettings->graduateCapOnSimulationForStats - ofEach, 0);
    // The product is formed and limited in 64 bits, so a very long absence can't overflow the int.
    _statistics->AddGraduatedStudents(static_cast<int>(std::min<int64_t>(skippedCareers * ofEach, most)));
}

// Those without a completed year are the ones enrolled this year, so this has to follow the last
// year change.
void AwayStudentsSimulatorSubService::SetStatisticsNewStudents()
{
    const auto isNew = [](const StudentController* student) { return student->Model().CompletedAcademicYears == 0; };
    _statistics->ResetThisYearValues();
    _statistics->SetEnrolledStudentsThisYear(static_cast<int>(std::ranges::count_if(_students->Students(), isNew)));
}
} // namespace Quendel
