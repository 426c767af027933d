/*
 * Keeps the graduates in a map by id and, when an academic year ends, replaces them with the best
 * of the students who have finished. OnAcademicYearFinish counts the finishers, clears out the old
 * graduates, then creates and adds new ones, highest median first, while HasRoom allows it. The
 * map changes only in AddGraduate and Remove, and both raise onGraduatesChanged only if something
 * really came or went.
 */
#include "campus/graduates/GraduateSystem.h"

#include "campus/graduates/GraduatePersistence.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"

#include <algorithm>
#include <climits>

namespace Quendel
{
void GraduateSettings::Describe(Fields& fields)
{
    fields("graduateCap", graduateCap)("graduateCapOnSimulationForStats", graduateCapOnSimulationForStats);
}

void GraduateSystem::Inject(Container& container)
{
    container.Fill(_students, _statistics, _random);
    // A pointer and not a copy: HasRoom reads the cap through it at each call.
    _settings = &container.Get<Settings>().Get<GraduateSettings>();
}

std::vector<GraduatePtr> GraduateSystem::BestFirst(auto measure) const
{
    std::vector<GraduatePtr> all;
    for (const auto& [id, graduate] : _graduates)
        all.push_back(graduate);
    // The measure may be a lambda or a pointer to a member of the controller. Graduates with equal
    // values stay in the order in which they came.
    std::ranges::stable_sort(all, std::greater(), measure);
    return all;
}

std::vector<GraduatePtr> GraduateSystem::GetGraduatesSortedByStat(eStatType stat) const
{
    return BestFirst([stat](const GraduatePtr& graduate) { return graduate->GetStatValue(stat); });
}

std::vector<GraduatePtr> GraduateSystem::GetStudentsSortedByAcademicAverage() const
{
    return BestFirst(&GraduateController::GetAcademicMedian);
}

GraduatePtr GraduateSystem::CreateFromStudent(StudentController& student)
{
    student.GetVisualSuffix(); // who has studied only while the game was closed has no look and no name yet
    const GraduatePtr graduate = CreateFromStats(GenerateUniqueId(), student.Stats().GetAllStats());
    graduate->Model().visualId = student.Model().visualId;
    graduate->Model().nameId = student.Model().nameId;
    return graduate;
}

GraduatePtr GraduateSystem::CreateFromStats(std::string id, std::map<eStatType, int> stats)
{
    return std::make_shared<GraduateController>(std::move(id), std::move(stats));
}

// Draws again while the id is in the map. Nothing reserves the result: it counts as taken only
// once AddGraduate has stored its graduate.
std::string GraduateSystem::GenerateUniqueId()
{
    std::string id;
    do
        id = GRADUATE_PREFIX + std::to_string(_random->Integer(INT_MIN, INT_MAX));
    while (_graduates.contains(id));
    return id;
}

void GraduateSystem::AddGraduate(const GraduatePtr& graduate)
{
    if (!HasRoom() || _graduates.contains(graduate->Model().ID))
        return;
    _graduates[graduate->Model().ID] = graduate;
    onGraduatesChanged();
}

void GraduateSystem::Remove(const std::string& id)
{
    if (_graduates.erase(id))
        onGraduatesChanged();
}

void GraduateSystem::RemoveAllGraduates()
{
    // Walks over a copy, because Remove erases from the map itself. Those who compete are only
    // marked and still fill places: with a cap of 10 and 3 of them competing, 7 newcomers fit.
    for (const auto& [id, graduate] : OrderedMap(_graduates))
        if (graduate->Model().competition)
            graduate->Model().RemoveWhenLeavesCompetition = true;
        else
            Remove(id);
}

void GraduateSystem::OnAcademicYearFinish()
{
    std::vector<StudentController*> finishing = _students->Students();
    std::erase_if(finishing,
        [](const StudentController* student) { return !student->Calendar().Graduate() || student->Model().GaveUp; });
    // The statistics count all who finished, including those for whom there will be no room.
    _statistics->SetGraduatedStudentsThisYear(static_cast<int>(finishing.size()));
    _statistics->AddGraduatedStudents(static_cast<int>(finishing.size()));
    if (finishing.empty())
        return;

    // Comes after the check for an empty list, so a year in which nobody finishes leaves the old
    // graduates in place.
    RemoveAllGraduates();
    std::ranges::stable_sort(finishing, std::greater(),
        [](const StudentController* student) { return student->Stats().GetAcademicMedian(); });
    for (StudentController* student : finishing)
        if (HasRoom())
        {
            const GraduatePtr graduate = CreateFromStudent(*student);
            AddGraduate(graduate);
            onStudentGraduates(*student, *graduate);
        }
}

void InstallGraduates(Container& container)
{
    container.Bind<GraduateSystem>();
    container.Bind<GraduatePersistentGeneratorService>();
}
} // namespace Quendel
