#pragma once

#include "campus/people/TavrinPeopleModel.h"
#include "campus/stats/StatModel.h"

namespace Quendel
{
class PeopleSystem;
class TavrinPeopleController;
class WorkersSystem;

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
    std::vector<TavrinPeoplePersistentModel> studentPersistentModels;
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
    void Restore(eTavrinPeopleType type, const TavrinPeoplePersistentModel& saved);

    PeopleSystem* _people = nullptr;
    PeopleTypeConversionService* _types = nullptr;
    WorkersSystem* _workers = nullptr;
    TavrinStatStaticModelsService* _statRows = nullptr;
};

/// Registers one more person of the type in the loaded city, out of the world. None if the city has no row for it.
TavrinPeopleController* CreatePerson(
    PeopleSystem& people, const PeopleTypeConversionService& types, eTavrinPeopleType type);
/// Those of the type, in the order in which they came.
std::vector<TavrinPeopleController*> FindPeople(const PeopleSystem& people, eTavrinPeopleType type);
} // namespace Quendel
