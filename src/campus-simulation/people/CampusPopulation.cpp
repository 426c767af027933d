#include "campus-simulation/people/CampusPopulation.h"

#include "campus-modules/people/PeoplePersistence.h"
#include "campus-modules/workers/JanitorController.h"
#include "campus-modules/zones/TavrinZoneController.h"
#include "campus-simulation/janitors/JanitorService.h"
#include "engine/Random.h"
#include "engine/Settings.h"
#include "game-data/GameStaticModel.h"
#include "world/people/PeopleSystem.h"

#include <algorithm>

namespace Quendel
{
namespace
{
class TavrinPeopleControllerFactory : public Service, public IPeopleControllerFactory
{
    void Inject(Container& container) override
    {
        _services = &container;
        container.Fill(_staticModel);
    }

    std::unique_ptr<PeopleModel> CreateModel(int id, const std::string& templateId) override
    {
        const auto* row = _staticModel->Find<TavrinPeopleStaticModel>(templateId);
        return row ? std::make_unique<TavrinPeopleModel>(id, *row) : nullptr;
    }

    std::unique_ptr<PeopleController> CreateController(std::unique_ptr<PeopleModel> made) override
    {
        std::unique_ptr<TavrinPeopleModel> model(static_cast<TavrinPeopleModel*>(made.release()));
        if (model->peopleType == eTavrinPeopleType::Janitor)
            return std::make_unique<JanitorController>(std::move(model), *_services);
        return std::make_unique<TavrinPeopleController>(std::move(model), *_services);
    }

    Container* _services = nullptr;
    GameStaticModel* _staticModel = nullptr;
};
} // namespace

void PopulationSettings::Describe(Fields& fields)
{
    fields("people", people)("janitors", janitors)("shareInPlaces", shareInPlaces);
    fields("personalSpace", personalSpace)("narrowestPath", narrowestPath);
}

void CampusPopulation::Inject(Container& container)
{
    _settings = &container.Get<Settings>().Get<PopulationSettings>();
    container.Fill(_people, _types, _walk, _pathfinder, _random);
}

void CampusPopulation::Initialize(GameObject& container)
{
    _walk->Initialize(0);
    _walk->personalSpace = _settings->personalSpace;
    _people->Initialize(container);
}

void CampusPopulation::Dispose()
{
    _people->Dispose();
}

void CampusPopulation::Populate()
{
    const auto janitors = static_cast<int>(FindPeople(*_people, eTavrinPeopleType::Janitor).size());
    AddPeople(eTavrinPeopleType::Janitor, std::min(_settings->janitors - janitors, _settings->people - _people->Count()));
    AddPeople(eTavrinPeopleType::Student, _settings->people - _people->Count());

    std::vector<vec3> taken;
    for (PeopleController* person : _people->Find([](const PeopleController& person) { return !person.BaseView(); }))
    {
        person->SpawnInWorld();
        const vec3 at = FindRoomOnPaths(taken);
        person->Navigation().Teleport(at, LookRotation(RandomPointOnPaths() - at));
        person->SendEvent("INITIALIZE"); // any event starts its graphs, so it is under way before the first frame
        if (_random->Number() < _settings->shareInPlaces)
            person->SendEvent(PeopleConstants::LOAD_EVENT);
        if (person->BaseView())
            taken.push_back(person->BaseView()->Position());
    }
}

void CampusPopulation::AddPeople(eTavrinPeopleType type, int count)
{
    while (count > 0 && CreatePerson(*_people, *_types, type))
        --count;
}

vec3 CampusPopulation::RandomPointOnPaths() const
{
    return _pathfinder->Graph().RandomPoint(*_random, _settings->narrowestPath);
}

/// A crowded campus may have no room left: then any point will do.
vec3 CampusPopulation::FindRoomOnPaths(const std::vector<vec3>& taken) const
{
    constexpr int tries = 12;
    vec3 at = RandomPointOnPaths();
    const auto isTooNear = [&](vec3 other) { return glm::distance(at, other) < _settings->personalSpace; };
    for (int i = 0; i < tries && std::ranges::any_of(taken, isTooNear); ++i)
        at = RandomPointOnPaths();
    return at;
}

void CampusPopulation::SendOutOf(TavrinZoneController& zone)
{
    for (const int id : zone.AssignedPeople().GetPeopleInHierarchy())
        if (PeopleController* person = _people->Find(id))
            person->SendEvent(PeopleConstants::FORCE_EXIT);
}

void InstallCampusPeople(Container& container)
{
    container.Bind<TavrinPeopleViewsPoolService, IPeopleViewsPoolService>();
    container.Bind<TavrinPeopleControllerFactory, IPeopleControllerFactory>();
    container.Bind<PeopleTypeConversionService>();
    InstallPeople(container);
    container.Bind<PeoplePersistenceService>();
    container.Bind<JanitorService>();
    container.Bind<CampusPopulation>();
}
} // namespace Quendel
