#pragma once

#include "campus/stats/StatType.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class PeopleSystem;
class StatsGeneratorService;
class StudentAdmissionService;
class StudentController;
class TavrinAwaySimulatorService;
class TavrinStatisticsFacade;
class TavrinTutorialProgressService;
class TutorialsService;
struct StudentPersistentModel;

/// Makes students, with the stats that the cut-off mark gives. Their ids only grow.
class StudentSpawnService : public Service
{
public:
    /// Still out of the world. None, with an error, if the row is not a student's.
    StudentController* CreateStudent(const std::string& templateId, std::string_view generatorType, int visualId);
    StudentController* SpawnStudent(const std::string& templateId, std::string_view generatorType, int visualId);
    void DespawnStudent(const StudentController& student);

private:
    void Inject(Container& container) override;

    PeopleSystem* _people = nullptr;
    StatsGeneratorService* _generator = nullptr;
    int _lastId = 0;
};

/// All students, also those who have finished or given up and are on their way out.
class StudentSystem : public Service
{
public:
    static constexpr auto STUDENT_TEMPLATE = "TAVRIN_STUDENT", STUDENT_GENERATOR_TYPE = "general";

    /// After each new year's admission, even of nobody.
    Event<> onStudentsAdmitted;
    /// One who was enrolled no longer is.
    Event<> onStudentGaveUp;

    /// Removes those who have left.
    void Tick();
    void Dispose();

    /// In the order in which they came. Only Tick and Dispose take any away.
    const std::vector<StudentController*>& Students() const { return _students; }
    /// How many have neither finished nor given up.
    int EnrolledStudents() const;
    /// These two leave out the graduated, and put the weakest first.
    std::vector<StudentController*> GetStudentsSortedByStat(eStatType stat) const;
    std::vector<StudentController*> GetStudentsSortedByAcademicAverage() const;

    // Each may give none. A visual id of 0 leaves the look to chance.
    /// In the world, where it waits for TramWakeUp or LOAD.
    StudentController* SpawnStudent(int visualId);
    /// Out of the world; it counts as enrolled this year.
    StudentController* CreateStudent(int visualId);
    /// Out of the world; it doesn't count.
    StudentController* RestoreStudent(const StudentPersistentModel& saved);
    /// It leaves with the next Tick.
    void DespawnStudent(StudentController& student);

    /// At the start of the game: all who were restored enter the world.
    void SpawnStudentsInWorld();
    bool StudentsSpawned() const { return _studentsSpawned; }

    /// Everybody is a year further, and new students fill the free seats.
    void OnAcademicYearFinish();

private:
    void Inject(Container& container) override;
    StudentController* Add(StudentController* student);
    void AdmitNewStudents();
    /// While a lesson runs, and until one has called the first students.
    bool IsAdmissionClosed() const;
    void AdmitByTram(int count);

    StudentSpawnService* _spawn = nullptr;
    StudentAdmissionService* _admission = nullptr;
    TavrinAwaySimulatorService* _away = nullptr;
    TavrinStatisticsFacade* _statistics = nullptr;
    TutorialsService* _tutorials = nullptr;
    TavrinTutorialProgressService* _tutorialProgress = nullptr;

    std::vector<StudentController*> _students;
    std::vector<Ref<StudentController>> _leaving;
    int _newStudentsThisYear = -1; // none were admitted since the game was started
    bool _studentsSpawned = false;
};

/// The students, their admission, and what the clock brings to their classes.
void InstallStudents(Container& container);
} // namespace Quendel
