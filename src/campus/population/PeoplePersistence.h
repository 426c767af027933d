#pragma once

#include "campus/students/StudentModel.h"
#include "campus/workers/TeacherController.h"

namespace Quendel
{
class StudentSpawnService;
class StudentSystem;
class TavrinStatisticsFacade;
class WorkersSystem;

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

    StudentSpawnService* _spawn = nullptr;
    TavrinStatisticsFacade* _statistics = nullptr;
    StudentSystem* _students = nullptr;
    WorkersSystem* _workers = nullptr;
    TavrinStatStaticModelsService* _statRows = nullptr;
};
} // namespace Quendel
