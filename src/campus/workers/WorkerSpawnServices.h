#pragma once

#include "campus/stats/StatModel.h"
#include "campus/workers/WorkerType.h"

namespace Quendel
{
class PeopleSystem;
class PeopleTypeConversionService;
class WorkerController;

/// Turns a hire into somebody who stands on the campus, and takes a dismissed one off it. Only the WorkersSystem calls
/// it. Each trade adds what it needs.
class DefaultWorkerSpawnService : public Service
{
public:
    WorkerController& Spawn(eWorkerType type, const StatModels& stats, int visualId, int nameId);
    void Despawn(WorkerController& worker);

private:
    void Inject(Container& container) override;
    /// Before it enters the world, since a teacher's look follows from them.
    virtual void SetStatsInternal(WorkerController&, const StatModels&) {}
    virtual void SpawnInternal(WorkerController&) {}

    PeopleSystem* _people = nullptr;
    PeopleTypeConversionService* _types = nullptr;
};

/// A teacher begins in the first faculty that is built.
class TeacherSpawnService : public DefaultWorkerSpawnService
{
    void SetStatsInternal(WorkerController& worker, const StatModels& stats) override;
    void SpawnInternal(WorkerController& worker) override;
};

/// A chef begins in the canteen that has the fewest.
class ChefSpawnService : public DefaultWorkerSpawnService
{
    void SpawnInternal(WorkerController& worker) override;
};

/// A janitor begins in the first building that has a place for one.
class JanitorSpawnService : public DefaultWorkerSpawnService
{
    void SpawnInternal(WorkerController& worker) override;
};
} // namespace Quendel
