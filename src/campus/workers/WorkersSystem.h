#pragma once

#include "campus/stats/StatModel.h"
#include "campus/workers/WorkerType.h"
#include "engine/objects/Event.h"

namespace Quendel
{
class ChefController;
class DefaultWorkerSpawnService;
class JanitorController;
class TeacherController;
class WorkerController;
struct TavrinPeopleStaticModel;

/// The staff of the loaded campus: teachers, chefs and janitors. Every list is in the order of hiring.
class WorkersSystem : public Service
{
public:
    Event<WorkerController&> onWorkerHired;
    /// The worker has left the campus already.
    Event<WorkerController&> onWorkerFired;
    /// How the server answered FireTeacher, with the exchange id. The teacher leaves right after the first.
    Event<std::string> onTeacherExchanged;
    Event<std::string> onTeacherExchangedFail;

    /// Before the noted calls are repeated.
    void Initialize();

    /// One more fits, and there is the money for it.
    bool CanBuy(eWorkerType type) const;
    /// Pays for one and hires them. False, and nothing happens, unless that CanBuy.
    [[nodiscard]] bool Buy(eWorkerType type);
    /// Checks no limit and charges nothing. Only teachers have stats. A look or a name of 0 is drawn.
    WorkerController& Hire(eWorkerType type, const StatModels& stats = {}, int visualId = 0, int nameId = 0);
    /// The last one stays.
    bool CanFire(eWorkerType type) const { return GetWorkersHiredCount(type) > 1; }
    /// The one who has been here longest, if there is any.
    void Fire(eWorkerType type);
    /// One who was won in a spin stays until the server has paid tokens for them. That is a noted call.
    void FireTeacher(TeacherController& teacher);
    /// The server has said neither yes nor no. Firing the teacher again or the next start settles it.
    bool IsExchangeUnanswered(const TeacherController& teacher) const;
    /// Those that a new campus begins with.
    void EnsureMinWorkersAreHired();

    int GetWorkersHiredCount(eWorkerType type) const;
    int GetMaxWorkersCount(eWorkerType type) const;
    bool IsWorkersCountAtMax(eWorkerType type) const { return GetWorkersHiredCount(type) >= GetMaxWorkersCount(type); }
    /// The type's prices and limits in this campus.
    const TavrinPeopleStaticModel& RowOf(eWorkerType type) const;

    std::vector<WorkerController*> GetWorkers(eWorkerType type) const;
    std::vector<TeacherController*> Teachers() const;
    /// None also for an empty id.
    TeacherController* FindTeacherByExchangeId(const std::string& exchangeId) const;
    std::vector<ChefController*> Chefs() const;
    std::vector<JanitorController*> Janitors() const;
    /// By person id.
    const OrderedMap<int, WorkerController*>& WorkersInScene() const { return _workersInScene; }
    /// A type has its list from its first hire on.
    const OrderedMap<eWorkerType, std::vector<int>>& IdsByType() const { return _idsByType; }

private:
    void Inject(Container& container) override;
    DefaultWorkerSpawnService& GetSpawnService(eWorkerType type) const;
    void OnTeacherExchanged(const std::string& exchangeId);
    void Dismiss(WorkerController& worker);
    template <class Controller>
    std::vector<Controller*> All(eWorkerType type) const;

    Container* _services = nullptr;
    OrderedMap<int, WorkerController*> _workersInScene;
    OrderedMap<eWorkerType, std::vector<int>> _idsByType;
};

/// The staff, and what finds them their work.
void InstallWorkers(Container& container);
} // namespace Quendel
