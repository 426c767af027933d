#include "campus/students/StudentSystem.h"

#include "campus/admission/Admission.h"
#include "campus/away/AwaySimulator.h"
#include "campus/population/PeoplePersistence.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/stats/StatsGenerator.h"
#include "campus/students/ClassTime.h"
#include "campus/students/StudentController.h"
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "campus/tutorial/TutorialsService.h"
#include "engine/data/Log.h"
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
    std::ranges::stable_sort(students, {}, key);
    return students;
}
} // namespace

void StudentSpawnService::Inject(Container& container)
{
    container.Fill(_people, _generator);
}

StudentController* StudentSpawnService::CreateStudent(
    const std::string& templateId, std::string_view generatorType, int visualId)
{
    int id = _lastId++;
    while (_people->Find(id))
        id = _lastId++;
    auto* student = dynamic_cast<StudentController*>(_people->Spawn(id, templateId));
    if (!student)
    {
        _people->Despawn(id); // whoever else was made
        LogError("Error: Student controller not created for template id :" + templateId);
        return nullptr;
    }
    student->Model().visualId = visualId;
    for (const auto& [stat, model] : _generator->GenerateStats(eTavrinPeopleType::Student, generatorType))
        student->Stats().SetStat(ToStat(stat), model.value);
    return student;
}

StudentController* StudentSpawnService::SpawnStudent(
    const std::string& templateId, std::string_view generatorType, int visualId)
{
    StudentController* student = CreateStudent(templateId, generatorType, visualId);
    if (student)
        student->SpawnInWorld();
    return student;
}

void StudentSpawnService::DespawnStudent(const StudentController& student)
{
    _people->Despawn(student.Id());
}

void StudentSystem::Inject(Container& container)
{
    container.Fill(_spawn, _admission, _away, _statistics, _tutorials, _tutorialProgress);
}

void StudentSystem::Tick()
{
    for (const Ref<StudentController> leaving : std::exchange(_leaving, {}))
        if (StudentController* student = leaving)
        {
            std::erase(_students, student);
            _spawn->DespawnStudent(*student);
        }
}

void StudentSystem::Dispose()
{
    _studentsSpawned = false;
    _leaving.clear();
    for (const StudentController* student : std::exchange(_students, {}))
        _spawn->DespawnStudent(*student);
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

StudentController* StudentSystem::Add(StudentController* student)
{
    if (student)
        _students.push_back(student);
    return student;
}

StudentController* StudentSystem::SpawnStudent(int visualId)
{
    return Add(_spawn->SpawnStudent(STUDENT_TEMPLATE, STUDENT_GENERATOR_TYPE, visualId));
}

StudentController* StudentSystem::CreateStudent(int visualId)
{
    _statistics->SetEnrolledStudentsThisYear(_statistics->GetEnrolledStudentsThisYear() + 1);
    return Add(_spawn->CreateStudent(STUDENT_TEMPLATE, STUDENT_GENERATOR_TYPE, visualId));
}

StudentController* StudentSystem::RestoreStudent(const StudentPersistentModel& saved)
{
    const int visualId = std::max(saved.visualId, 0);
    StudentController* student = Add(_spawn->CreateStudent(STUDENT_TEMPLATE, STUDENT_GENERATOR_TYPE, visualId));
    if (student)
        student->Load(saved);
    return student;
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
        ++student->Model().CompletedAcademicYears;
    AdmitNewStudents();
}

bool StudentSystem::IsAdmissionClosed() const
{
    const bool awaitsLesson = !_tutorialProgress->IsCompleted(NameOf(eTavrinTutorial::HIRE_TEACHER));
    return _tutorials->IsAnyTutorialRunning() || (awaitsLesson && _students.empty());
}

void StudentSystem::AdmitNewStudents()
{
    if (IsAdmissionClosed())
        return;
    const int admissions = std::max(_admission->GetCurrentAdmissions().admissions, 0);
    if (!_away->IsSimulating())
        AdmitByTram(admissions);
    else
        for (int i = 0; i < admissions; ++i) // they enter the world with all the others
            CreateStudent(0);
    onStudentsAdmitted();
}

void StudentSystem::AdmitByTram(int count)
{
    // The year's summary tells of those who came at its beginning.
    if (const int lastIntake = std::exchange(_newStudentsThisYear, count); lastIntake >= 0)
        _statistics->SetEnrolledStudentsThisYear(lastIntake);
    for (int i = 0; i < count; ++i)
        if (StudentController* student = SpawnStudent(0))
        {
            student->Model().NewStudent = true;
            if (student->View())
                student->View()->Hide();
        }
}

void InstallStudents(Container& container)
{
    container.Bind<StudentSpawnService>();
    container.Bind<StudentSystem>();
    container.Bind<StudentAdmissionService>();
    container.Bind<ClassroomTimeEventsListener>();
    container.Bind<ExtraTimeEventsListener>();
}
} // namespace Quendel
