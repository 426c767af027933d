/*
 * Turns the people of a campus into a save block and back. Teachers and enrolled students are
 * saved one by one, other workers as a number for each type. Load takes the opposite way through
 * the services that hire workers and restore students, and mends values out of range instead of
 * refusing the save. The count of this year's students is corrected last, from the saved students.
 */
#include "campus/population/PeoplePersistence.h"

#include "campus/admission/StudentSpawnService.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/WorkersSystem.h"
#include "engine/data/Log.h"

namespace Quendel
{
void WorkerTypePersistentModel::Describe(Fields& fields)
{
    fields("workerType", workerType)("hiredAmount", hiredAmount);
}

void PeoplePersistentModel::Describe(Fields& fields)
{
    fields("teacherPersistentModels", teacherPersistentModels);
    fields("studentPersistentModels", studentPersistentModels);
    fields("generalWorkersHired", generalWorkersHired);
}

void PeoplePersistenceService::Inject(Container& container)
{
    container.Fill(_spawn, _statistics, _students, _workers, _statRows);
}

PeoplePersistentModel PeoplePersistenceService::Save() const
{
    PeoplePersistentModel saved;
    // Teachers are left out here because they have models of their own below; counted here too,
    // they would be in the save twice.
    for (const auto& [type, ids] : _workers->IdsByType())
        if (type != eWorkerType::Teacher)
            saved.generalWorkersHired.push_back({std::string(NameOf(type)), static_cast<int>(ids.size())});
    for (const TeacherController* teacher : _workers->Teachers())
        saved.teacherPersistentModels.push_back(teacher->GenerateSaveModel());
    for (const StudentController* student : _students->Students())
        if (student->IsEnrolled())
            saved.studentPersistentModels.push_back(student->GenerateSaveModel());
    return saved;
}

void PeoplePersistenceService::Load(const PeoplePersistentModel& saved)
{
    for (const WorkerTypePersistentModel& workers : saved.generalWorkersHired)
        LoadWorkers(workers);
    for (const TeacherPersistentModel& teacher : saved.teacherPersistentModels)
        LoadTeacher(teacher);
    for (const StudentPersistentModel& student : saved.studentPersistentModels)
        _spawn->RestoreStudent(student);

    // Older saves don't tell how many came this year.
    const auto newcomers =
        std::ranges::count(saved.studentPersistentModels, 0, &StudentPersistentModel::CompletedAcademicYears);
    // The larger number wins. If the statistics say 0 and 12 saved students have completed no
    // year, the result is 12; if they already say 15, it stays 15.
    _statistics->SetEnrolledStudentsThisYear(
        std::max(_statistics->GetEnrolledStudentsThisYear(), static_cast<int>(newcomers)));
}

void PeoplePersistenceService::LoadWorkers(const WorkerTypePersistentModel& saved)
{
    constexpr int mostOfOneType = 100; // far beyond any limit: only a damaged save has more
    const eWorkerType type = ToWorkerType(ToPeopleType(saved.workerType));
    // Teachers are refused as well: a bare number can't bring back their stats, name and looks.
    if (type != eWorkerType::Chef && type != eWorkerType::Janitor)
        return LogWarning("#Save# Workers of the unknown type " + saved.workerType + " were left out.");
    // Counts on from those already hired. With 2 janitors present and 5 saved, 3 are hired; a
    // saved 250 stops at 100 in all, and a negative number hires nobody.
    for (int i = _workers->GetWorkersHiredCount(type); i < std::min(saved.hiredAmount, mostOfOneType); ++i)
        _workers->Hire(type);
}

void PeoplePersistenceService::LoadTeacher(const TeacherPersistentModel& saved)
{
    StatModels stats;
    // Goes through the static rows, not the saved stats, so a stat missing from the save gets
    // default values and a saved one without a row is dropped.
    for (const TavrinStatStaticModel* row : _statRows->Stats())
    {
        const eStatType type = ToStat(row->id);
        const TeacherStatPersistentModel* found = saved.stats.Find(NameOf(type));
        const auto [value, points] = found ? *found : TeacherStatPersistentModel();
        // Rarity may not fall below Draft, while other stats may go down to 0.
        const int least = type == eStatType::Rarity ? static_cast<int>(eRarityType::Draft) : 0;
        // Points may be negative, but no farther from zero than the row's maximum: with a maximum
        // of 50, 80 becomes 50 and -80 becomes -50. The value has a lower bound alone.
        stats[row->id] =
            TeacherStatModel(*row, std::max(value, least), std::clamp(points, -row->maxValue, row->maxValue));
    }
    const int nameId = std::clamp(saved.nameId, 0, TavrinPeopleModel::MAX_NAMES - 1);
    WorkerController& hired = _workers->Hire(eWorkerType::Teacher, stats, std::max(saved.visualId, 0), nameId);
    // The cast relies on Hire making a TeacherController for this type. The rest of the saved data
    // goes in afterwards, since it needs the hired teacher to exist.
    static_cast<TeacherController&>(hired).LoadDataFromPersistent(saved);
}
} // namespace Quendel
