/*
 * Owns the people, from their creation by the factory to their deletion at the end of a frame. The
 * vector _people holds them in order of arrival, and _byId finds them by id. Despawn moves a
 * person to _despawned and leaves an empty slot, so loops over _people have to skip nulls.
 * DeleteDespawned then frees the memory and closes the gaps once the frame ends. The install
 * functions bind these services and the default factory.
 */
#include "world/people/PeopleSystem.h"

#include "engine/data/Log.h"
#include "engine/time/Frames.h"
#include "game-data/GameStaticModel.h"
#include "world/graphs/GraphLibrary.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const StaticSection<PeopleStaticModel> peopleSection("people");

class PeopleControllerDefaultFactory : public Service, public IPeopleControllerFactory
{
    void Inject(Container& container) override { _services = &container; }

    std::unique_ptr<PeopleModel> CreateModel(int id, const std::string& templateId) override
    {
        const auto* row = _services->Get<GameStaticModel>().Find<PeopleStaticModel>(templateId);
        // The model keeps a reference to the row, so the row must outlive the person.
        return row ? std::make_unique<PeopleModel>(id, *row) : nullptr;
    }

    std::unique_ptr<PeopleController> CreateController(std::unique_ptr<PeopleModel> model) override
    {
        return std::make_unique<PeopleController>(std::move(model), *_services);
    }

    Container* _services = nullptr;
};
} // namespace

void PeopleSystem::Inject(Container& container)
{
    container.Fill(_factory, _viewsPool);
    container.Get<Frames>().On(Frames::End, this, [this](float) { DeleteDespawned(); });
}

void PeopleSystem::Tick(float deltaTime)
{
    // A step may spawn people, which can move the vector's storage, so the loop goes by index. The
    // count is taken beforehand: newcomers get their first tick in the next round.
    for (size_t i = 0, count = _people.size(); i < count; ++i)
        if (PeopleController* person = _people[i].get())
            person->Tick(deltaTime);
}

int PeopleSystem::GenerateUniqueId() const
{
    // Starts after the id registered last, not the highest one. After 14 and then 13 it tries 14,
    // finds it taken and returns 15.
    int id = _lastGeneratedId + 1;
    while (_byId.contains(id))
        ++id;
    return id;
}

PeopleController* PeopleSystem::Spawn(int id, const std::string& templateId)
{
    if (PeopleController* known = Find(id))
        return known;
    std::unique_ptr<PeopleModel> model = _factory->CreateModel(id, templateId);
    if (!model)
        return nullptr;
    std::unique_ptr<PeopleController> made = _factory->CreateController(std::move(model));
    if (!made)
    {
        LogError("Failed to create controller for people of type " + templateId);
        return nullptr;
    }
    PeopleController* person = _people.emplace_back(std::move(made)).get();
    _byId[id] = person;
    _lastGeneratedId = id;
    // Comes after the registration, so the person can already be found by its id in here.
    person->InitializeInternal();
    return person;
}

void PeopleSystem::Despawn(int id)
{
    PeopleController* person = Find(id);
    if (!person)
        return;
    // From here on Find and Count leave the person out, also while it is being disposed of.
    _byId.erase(id);
    // Moving the pointer out, not erasing the slot, keeps the indices of a running Tick valid and
    // the person's memory alive.
    _despawned.push_back(std::move(*std::ranges::find(_people, person, [](const auto& held) { return held.get(); })));
    person->Dispose();
}

void PeopleSystem::DeleteDespawned()
{
    if (_despawned.empty())
        return;
    _despawned.clear();
    std::erase(_people, nullptr);
}

PeopleController* PeopleSystem::Find(int id) const
{
    const auto found = _byId.find(id);
    return found == _byId.end() ? nullptr : found->second;
}

std::vector<PeopleController*> PeopleSystem::Find(const PeopleFilter& filter) const
{
    std::vector<PeopleController*> found;
    for (const auto& person : _people)
        if (person && (!filter || filter(*person)))
            found.push_back(person.get());
    return found;
}

PeopleController* PeopleSystem::FindFirst(const PeopleFilter& filter) const
{
    const auto found = std::ranges::find_if(_people, [&](const auto& person) { return person && filter(*person); });
    return found == _people.end() ? nullptr : found->get();
}

void InstallPeople(Container& container)
{
    container.Bind<GraphLibrary>();
    container.Bind<UnitWalkSystem>();
    container.Bind<PeopleSystem>();
}

void InstallPeopleDefaults(Container& container)
{
    container.Bind<PeopleControllerDefaultFactory, IPeopleControllerFactory>();
    container.Bind<PeopleViewsPoolDefaultService, IPeopleViewsPoolService>();
}
} // namespace Quendel
