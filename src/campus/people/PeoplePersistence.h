#pragma once

#include "campus/people/TavrinPeopleModel.h"

namespace Quendel
{
class PeopleSystem;
class TavrinPeopleController;

/// What is saved of every student and teacher.
struct TavrinPeoplePersistentModel
{
    int visualId = 0;
    int nameId = 0;
    std::string associatedZoneId;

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
    std::vector<TavrinPeoplePersistentModel> teacherPersistentModels;
    std::vector<TavrinPeoplePersistentModel> studentPersistentModels;
    std::vector<WorkerTypePersistentModel> generalWorkersHired;

    void Describe(Fields& fields);
};

/// Saves and restores the people of the loaded campus.
class PeoplePersistenceService : public Service
{
public:
    PeoplePersistentModel Save() const;
    /// Adds its people, who stay out of the world for now.
    void Load(const PeoplePersistentModel& saved);

private:
    void Inject(Container& container) override;
    void Restore(eTavrinPeopleType type, const TavrinPeoplePersistentModel& saved);

    PeopleSystem* _people = nullptr;
    PeopleTypeConversionService* _types = nullptr;
};

/// Registers one more person of the type in the loaded city, out of the world. None if the city has no row for it.
TavrinPeopleController* CreatePerson(
    PeopleSystem& people, const PeopleTypeConversionService& types, eTavrinPeopleType type);
/// Those of the type, in the order in which they came.
std::vector<TavrinPeopleController*> FindPeople(const PeopleSystem& people, eTavrinPeopleType type);
} // namespace Quendel
