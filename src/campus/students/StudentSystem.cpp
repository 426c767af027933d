/*
 * Keeps the list of students in the order of their arrival and decides when they go. Steps of a
 * graph only queue a student; Tick later drops it from the list and despawns it through the
 * PeopleSystem. The sorted lists are copies, so callers can't disturb the order of arrival. At the
 * end of an academic year everybody's career moves on and graduates are marked.
 */
#include "campus/students/StudentSystem.h"

#include "campus/students/ClassTime.h"
#include "campus/students/StudentController.h"
#include "engine/objects/Container.h"
#include "world/people/PeopleSystem.h"

#include <algorithm>

namespace Quendel
{
namespace
{
template <class Key>
std::vector<StudentController*> SortedWithoutGraduates(std::vector<StudentController*> students, Key key)
{
    std::erase_if(students, [](const StudentController* student) { return student->Calendar().Graduate(); });
    // Stable, so students with equal keys stay in the order in which they came.
    std::ranges::stable_sort(students, {}, key);
    return students;
}
} // namespace

void StudentSystem::Inject(Container& container)
{
    container.Fill(_people);
}

void StudentSystem::Tick()
{
    // The queue is emptied before the loop, so a student queued during a despawn waits for the
    // next Tick. A student that has gone already reads as null and is skipped.
    for (const Ref<StudentController> leaving : std::exchange(_leaving, {}))
        if (StudentController* student = leaving)
        {
            // Out of the list first, so nobody finds a pointer to a despawned student there.
            std::erase(_students, student);
            _people->Despawn(student->Id());
        }
}

void StudentSystem::Dispose()
{
    _studentsSpawned = false;
    _leaving.clear();
    for (const StudentController* student : std::exchange(_students, {}))
        _people->Despawn(student->Id());
}

int StudentSystem::EnrolledStudents() const
{
    return static_cast<int>(std::ranges::count_if(_students, &StudentController::IsEnrolled));
}

std::vector<StudentController*> StudentSystem::GetStudentsSortedByStat(eStatType stat) const
{
    return SortedWithoutGraduates(_students, [stat](const auto* student) { return student->Stats().GetStat(stat); });
}

std::vector<StudentController*> StudentSystem::GetStudentsSortedByAcademicAverage() const
{
    return SortedWithoutGraduates(_students, [](const auto* student) { return student->Stats().GetAcademicMedian(); });
}

void StudentSystem::Add(StudentController& student)
{
    _students.push_back(&student);
}

void StudentSystem::DespawnStudent(StudentController& student)
{
    _leaving.emplace_back(&student);
}

void StudentSystem::SpawnStudentsInWorld()
{
    for (StudentController* student : _students)
        student->SpawnInWorld();
    _studentsSpawned = true;
}

void StudentSystem::OnAcademicYearFinish()
{
    for (StudentController* student : _students)
    {
        ++student->Model().CompletedAcademicYears;
        // Has to follow the increment: in a career of 3 years, going from 2 to 3 leaves none and
        // marks the student. Once set, the mark stays, because Graduate is then true whatever the
        // career's length.
        student->Model().HasFinished = student->Calendar().Graduate();
    }
}

void InstallStudents(Container& container)
{
    container.Bind<StudentSystem>();
    container.Bind<ClassroomTimeEventsListener>();
    container.Bind<ExtraTimeEventsListener>();
}
} // namespace Quendel
