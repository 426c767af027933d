#include "campus/people/PeoplePersistence.h"

#include "campus/people/TavrinPeopleController.h"
#include "engine/data/Log.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
namespace
{
std::vector<TavrinPeoplePersistentModel> SaveEach(const std::vector<TavrinPeopleController*>& people)
{
    std::vector<TavrinPeoplePersistentModel> saved;
    for (const TavrinPeopleController* person : people)
        saved.push_back({person->Model().visualId, person->Model().nameId, person->Model().associatedZoneId});
    return saved;
}
} // namespace

void TavrinPeoplePersistentModel::Describe(Fields& fields)
{
    fields("visualId", visualId)("nameId", nameId)("associatedZoneId", associatedZoneId);
}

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
    container.Fill(_people, _types);
}

PeoplePersistentModel PeoplePersistenceService::Save() const
{
    PeoplePersistentModel saved;
    for (const eTavrinPeopleType type : {eTavrinPeopleType::Chef, eTavrinPeopleType::Janitor})
        saved.generalWorkersHired.push_back(
            {std::string(NameOf(type)), static_cast<int>(FindPeople(*_people, type).size())});
    saved.teacherPersistentModels = SaveEach(FindPeople(*_people, eTavrinPeopleType::Teacher));
    saved.studentPersistentModels = SaveEach(FindPeople(*_people, eTavrinPeopleType::Student));
    return saved;
}

void PeoplePersistenceService::Load(const PeoplePersistentModel& saved)
{
    for (const auto& [workerType, hiredAmount] : saved.generalWorkersHired)
    {
        const eTavrinPeopleType type = ToPeopleType(workerType);
        if (type == eTavrinPeopleType::Unknown)
            LogWarning("#Save# Workers of the unknown type " + workerType + " were left out.");
        else
            for (int i = 0; i < std::min(hiredAmount, UnitWalkSystem::MAX_SIMULATENOUS_PEOPLE); ++i)
                Restore(type, {});
    }
    for (const TavrinPeoplePersistentModel& teacher : saved.teacherPersistentModels)
        Restore(eTavrinPeopleType::Teacher, teacher);
    for (const TavrinPeoplePersistentModel& student : saved.studentPersistentModels)
        Restore(eTavrinPeopleType::Student, student);
}

void PeoplePersistenceService::Restore(eTavrinPeopleType type, const TavrinPeoplePersistentModel& saved)
{
    TavrinPeopleController* person = CreatePerson(*_people, *_types, type);
    if (!person)
        return;
    person->Model().visualId = saved.visualId;
    person->Model().nameId = saved.nameId;
    person->Model().lastAssociatedZoneId = saved.associatedZoneId;
}

TavrinPeopleController* CreatePerson(
    PeopleSystem& people, const PeopleTypeConversionService& types, eTavrinPeopleType type)
{
    const std::string row = types.ConvertToStaticModelId(type);
    auto* person = dynamic_cast<TavrinPeopleController*>(people.Spawn(people.GenerateUniqueId(), row));
    if (!person)
        LogError("No " + std::string(NameOf(type)) + " could be made: the static data's people lack the row " + row);
    return person;
}

std::vector<TavrinPeopleController*> FindPeople(const PeopleSystem& people, eTavrinPeopleType type)
{
    std::vector<TavrinPeopleController*> found;
    for (PeopleController* person : people.Find())
        if (auto* ofCampus = dynamic_cast<TavrinPeopleController*>(person);
            ofCampus && ofCampus->Model().peopleType == type)
            found.push_back(ofCampus);
    return found;
}
} // namespace Quendel
