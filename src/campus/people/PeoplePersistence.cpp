/*
 * Turns the people of a campus into a saved model and back. Saving writes teachers one by one with
 * their stats, students by looks, name and zone, and the other workers as a number for each type.
 * Loading goes through the same three lists, hires staff through the workers system and spawns
 * students through the people system, correcting values that are out of range on the way. The four
 * services must have been injected before either direction runs.
 */
#include "campus/people/PeoplePersistence.h"

#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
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

void TeacherPersistentModel::Describe(Fields& fields)
{
    TavrinPeoplePersistentModel::Describe(fields);
    fields("exchangeId", exchangeId)("salary", salary)("assignedClassroom", assignedClassroom)("stats", stats);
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
    container.Fill(_people, _types, _workers, _statRows);
}

PeoplePersistentModel PeoplePersistenceService::Save() const
{
    PeoplePersistentModel saved;
    // Teachers are left out because they get full models of their own below, and LoadWorkers
    // accepts chefs and janitors only.
    for (const auto& [type, ids] : _workers->IdsByType())
        if (type != eWorkerType::Teacher)
            saved.generalWorkersHired.push_back({std::string(NameOf(type)), static_cast<int>(ids.size())});
    for (const TeacherController* teacher : _workers->Teachers())
        saved.teacherPersistentModels.push_back(teacher->GenerateSaveModel());
    saved.studentPersistentModels = SaveEach(FindPeople(*_people, eTavrinPeopleType::Student));
    return saved;
}

void PeoplePersistenceService::Load(const PeoplePersistentModel& saved)
{
    for (const WorkerTypePersistentModel& workers : saved.generalWorkersHired)
        LoadWorkers(workers);
    for (const TeacherPersistentModel& teacher : saved.teacherPersistentModels)
        LoadTeacher(teacher);
    for (const TavrinPeoplePersistentModel& student : saved.studentPersistentModels)
        Restore(eTavrinPeopleType::Student, student);
}

void PeoplePersistenceService::LoadWorkers(const WorkerTypePersistentModel& saved)
{
    constexpr int mostOfOneType = 100; // far beyond any limit: only a damaged save has more
    const eWorkerType type = ToWorkerType(ToPeopleType(saved.workerType));
    // A name that leads to neither type, a teacher's included, costs only its own entry; the rest
    // of the save still loads.
    if (type != eWorkerType::Chef && type != eWorkerType::Janitor)
        return LogWarning("#Save# Workers of the unknown type " + saved.workerType + " were left out.");
    // Counting starts at those already hired, so this tops up rather than adds: with 1 janitor
    // present and 3 saved, 2 are hired. A saved 500 stops at 100, and a negative amount hires
    // nobody.
    for (int i = _workers->GetWorkersHiredCount(type); i < std::min(saved.hiredAmount, mostOfOneType); ++i)
        _workers->Hire(type);
}

void PeoplePersistenceService::LoadTeacher(const TeacherPersistentModel& saved)
{
    StatModels stats;
    // The static rows lead, not the save: a stat that the save lacks gets the default values, and
    // a saved one without a row is dropped.
    for (const TavrinStatStaticModel* row : _statRows->Stats())
    {
        const eStatType type = ToStat(row->id);
        const TeacherStatPersistentModel* found = saved.stats.Find(NameOf(type));
        const auto [value, points] = found ? *found : TeacherStatPersistentModel();
        const int least = type == eStatType::Rarity ? static_cast<int>(eRarityType::Draft) : 0;
        // The value is only raised to its least, while the points are held on both sides: with a
        // maxValue of 100, saved points of -250 become -100. The clamp needs a maxValue that is
        // not negative.
        stats[row->id] =
            TeacherStatModel(*row, std::max(value, least), std::clamp(points, -row->maxValue, row->maxValue));
    }
    const int nameId = std::clamp(saved.nameId, 0, TavrinPeopleModel::MAX_NAMES - 1);
    WorkerController& hired = _workers->Hire(eWorkerType::Teacher, stats, std::max(saved.visualId, 0), nameId);
    // The cast is unchecked and relies on Hire making a TeacherController for this type.
    static_cast<TeacherController&>(hired).LoadDataFromPersistent(saved);
}

void PeoplePersistenceService::Restore(eTavrinPeopleType type, const TavrinPeoplePersistentModel& saved)
{
    TavrinPeopleController* person = CreatePerson(*_people, *_types, type);
    if (!person)
        return;
    person->Model().visualId = saved.visualId;
    person->Model().nameId = saved.nameId;
    // The saved zone becomes the last one, not the current one, since nothing here puts the
    // student back into a zone.
    person->Model().lastAssociatedZoneId = saved.associatedZoneId;
}

TavrinPeopleController* CreatePerson(
    PeopleSystem& people, const PeopleTypeConversionService& types, eTavrinPeopleType type)
{
    const std::string row = types.ConvertToStaticModelId(type);
    // The cast gives none both when nothing was spawned and when the person is of another class,
    // so either case ends in the log.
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
