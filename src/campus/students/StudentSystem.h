#pragma once

#include "campus/stats/StatType.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class PeopleSystem;
class StudentController;

/// All students, also those who have finished or given up and are on their way out.
class StudentSystem : public Service
{
public:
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

    void Add(StudentController& student);
    /// It leaves with the next Tick.
    void DespawnStudent(StudentController& student);

    /// At the start of the game: all who were restored enter the world.
    void SpawnStudentsInWorld();
    bool StudentsSpawned() const { return _studentsSpawned; }

    /// Everybody is a year further.
    void OnAcademicYearFinish();

private:
    void Inject(Container& container) override;

    PeopleSystem* _people = nullptr;

    std::vector<StudentController*> _students;
    std::vector<Ref<StudentController>> _leaving;
    bool _studentsSpawned = false;
};

/// The students, and what the clock brings to their classes.
void InstallStudents(Container& container);
} // namespace Quendel
