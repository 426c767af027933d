/*
 * Makes a worker out of a static row and places them on the campus in a fixed order: the person is
 * spawned, gets a look, a name and stats, enters the world, and is then put where the trade
 * begins. The base class runs that order, and the trades override the step before the world or the
 * one after it.
 */
#include "campus/workers/WorkerSpawnServices.h"

#include "campus/workers/ChefService.h"
#include "campus/workers/JanitorService.h"
#include "campus/workers/TeacherController.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/TavrinZoneController.h"
#include "world/people/PeopleSystem.h"
#include "world/zones/ZonesSystem.h"

#include <stdexcept>

namespace Quendel
{
void DefaultWorkerSpawnService::Inject(Container& container)
{
    container.Fill(_people, _types);
}

WorkerController& DefaultWorkerSpawnService::Spawn(eWorkerType type, const StatModels& stats, int visualId, int nameId)
{
    const std::string row = _types->ConvertToStaticModelId(ToPeopleType(type));
    auto* worker = dynamic_cast<WorkerController*>(_people->Spawn(_people->GenerateUniqueId(), row));
    if (!worker)
        throw std::runtime_error("Nobody could be hired: the static data's people have no worker " + row);
    worker->Model().visualId = visualId;
    worker->Model().nameId = nameId;
    SetStatsInternal(*worker, stats);
    worker->SpawnInWorld();
    SpawnInternal(*worker);
    return *worker;
}

void DefaultWorkerSpawnService::Despawn(WorkerController& worker)
{
    worker.StopThinking();
    _people->Despawn(worker.Id());
}

void TeacherSpawnService::SetStatsInternal(WorkerController& worker, const StatModels& stats)
{
    // The cast relies on this service being picked only for the type Teacher, and on that type's
    // row making a TeacherController.
    PeopleStatsSubController& own = static_cast<TeacherController&>(worker).Stats();
    // What counts is whether deltaPoints is there, not its size: a delta of 0 still takes the
    // first branch.
    for (const auto& [id, stat] : stats)
        if (stat.deltaPoints)
            own.OverrideStatAsTeacherStat(ToStat(id), stat.value, *stat.deltaPoints);
        else
            own.SetStat(ToStat(id), stat.value);
}

void TeacherSpawnService::SpawnInternal(WorkerController& worker)
{
    const ZonesSystem& zones = worker.Services().Get<ZonesSystem>();
    // Without a built faculty the teacher stays where SpawnInWorld left them.
    if (const auto* faculty = zones.FindFirst<FacultyController>(&FacultyController::IsBuilt))
        static_cast<TeacherController&>(worker).TeleportTo(*faculty);
}

void ChefSpawnService::SpawnInternal(WorkerController& worker)
{
    worker.Services().Get<ChefDistributionService>().BindNewChefToCanteen(static_cast<ChefController&>(worker));
}

void JanitorSpawnService::SpawnInternal(WorkerController& worker)
{
    const std::vector<TavrinZoneController*> zones = worker.Services().Get<JanitorService>().FreeJanitorZones();
    if (zones.empty())
        return;
    // Relies on each zone in the list having a janitor's slot with a view. Only its place is used;
    // the slot is not associated with the janitor here.
    const BaseSlotView& place = *zones.front()->Slots().FindSlot(SlotOf(eSlotType::Janitor))->View();
    worker.Navigation().Teleport(place.Position(), place.Rotation());
}
} // namespace Quendel
