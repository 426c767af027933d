#pragma once

#include "campus/people/TavrinPeopleModel.h"
#include "campus/stats/StatModel.h"

namespace Quendel
{
class StudentSystem;
class WorkersSystem;

struct StudentPersistentModel : TavrinPeoplePersistentModel
{
    int CompletedAcademicYears = 0;
    bool GaveUpStudies = false;
    OrderedMap<std::string, int> Stats = {}; // by the name of their eStatType; one that is missing is rolled anew

    void Describe(Fields& fields);
};

struct TeacherPersistentModel : TavrinPeoplePersistentModel
{
    std::string exchangeId = "";
    float salary = 0;
    std::string assignedClassroom = "NOT_ASSIGNED";
    OrderedMap<std::string, TeacherStatPersistentModel> stats = {}; // by the name of their eStatType

    void Describe(Fields& fields);
};

/// Chefs and janitors are saved only by their number.
struct WorkerTypePersistentModel
{
    std::string workerType;
    int hiredAmount = 0;

    void Describe(Fields& fields);
};

/// The block "peoplePersistentModel" of a saved campus.
struct PeoplePersistentModel
{
    std::vector<TeacherPersistentModel> teacherPersistentModels;
    std::vector<StudentPersistentModel> studentPersistentModels;
    std::vector<WorkerTypePersistentModel> generalWorkersHired;

    void Describe(Fields& fields);
};

/// Saves and restores the people of the loaded campus.
class PeoplePersistenceService : public Service
{
public:
    PeoplePersistentModel Save() const;
    /// Hires its staff, and adds its students, who stay out of the world for now.
    void Load(const PeoplePersistentModel& saved);

private:
    void Inject(Container& container) override;
    void LoadWorkers(const WorkerTypePersistentModel& saved);
    void LoadTeacher(const TeacherPersistentModel& saved);

    StudentSystem* _students = nullptr;
    WorkersSystem* _workers = nullptr;
    TavrinStatStaticModelsService* _statRows = nullptr;
};
} // namespace Quendel
