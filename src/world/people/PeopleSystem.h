#pragma once

#include "world/people/PeopleController.h"

#include <map>

namespace Quendel
{
/// Makes the game's kinds of people.
class IPeopleControllerFactory
{
public:
    virtual ~IPeopleControllerFactory() = default;
    /// None if the static data has no such row.
    virtual std::unique_ptr<PeopleModel> CreateModel(int id, const std::string& templateId) = 0;
    virtual std::unique_ptr<PeopleController> CreateController(std::unique_ptr<PeopleModel> model) = 0;
};

using PeopleFilter = std::function<bool(const PeopleController&)>;

/// All people, in the order in which they came.
class PeopleSystem : public Service
{
public:
    /// Before anybody enters the world. The views go below this object, which stands at the world's origin.
    void Initialize(GameObject& poolContainer) { _viewsPool->Initialize(poolContainer); }
    /// People may come and go meanwhile.
    void Tick(float deltaTime);

    /// An id that nobody has. It isn't reserved.
    int GenerateUniqueId() const;
    /// Registers a person of that row, still out of the world, or returns the one who has the id. None if the row is
    /// unknown.
    PeopleController* Spawn(int id, const std::string& templateId);
    /// The person may be the one whose step calls this: its memory stays until the end of the frame.
    void Despawn(int id);

    PeopleController* Find(int id) const;
    /// Without a filter, all.
    std::vector<PeopleController*> Find(const PeopleFilter& filter = nullptr) const;
    PeopleController* FindFirst(const PeopleFilter& filter) const;
    int Count() const { return static_cast<int>(_byId.size()); }
    int LastGeneratedId() const { return _lastGeneratedId; }

private:
    void Inject(Container& container) override;
    void DeleteDespawned();

    IPeopleControllerFactory* _factory = nullptr;
    IPeopleViewsPoolService* _viewsPool = nullptr;

    std::vector<std::unique_ptr<PeopleController>> _people; // with gaps until the end of the frame
    std::vector<std::unique_ptr<PeopleController>> _despawned;
    std::map<int, PeopleController*> _byId;
    int _lastGeneratedId = 0;
};

/// The people system, the walk system and the graph library. The game binds an IPeopleControllerFactory, an
/// IPeopleViewsPoolService and the TimedJobsSystem.
void InstallPeople(Container& container);
/// Those two for a game of plain people, whose rows are in a GameStaticModel.
void InstallPeopleDefaults(Container& container);
} // namespace Quendel
