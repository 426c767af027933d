#pragma once

#include "campus/workers/WorkerController.h"

namespace Quendel
{
class GarbageController;

/// Cleans one spot. The graph hears CLEAN_FINISHED, or CLEAN_NOT_EXIST if the spot is gone.
class PeopleGarbageSubController : public PeopleWorkSubController
{
public:
    using PeopleWorkSubController::PeopleWorkSubController;

    bool IsCleaning() const;
    /// May be none.
    void AssignGarbage(GarbageController* garbage);
    void StartCleaningJob();

private:
    void EndWork() override;

    Ref<GarbageController> _assignedGarbage;
};

/// Repairs one zone. The graph hears REPAIR_FINISHED, or REPAIR_NOT_EXIST if the zone is gone.
class PeopleRepairSubController : public PeopleWorkSubController
{
public:
    using PeopleWorkSubController::PeopleWorkSubController;

    bool IsReparing() const;
    /// May be none.
    void AssignReparableZone(TavrinZoneController* zone);
    void StartRepairingJob();

private:
    void EndWork() override;

    Ref<TavrinZoneController> _assignedZoneToRepair;
};

class JanitorController : public WorkerController
{
public:
    using WorkerController::WorkerController;

    PeopleGarbageSubController& Garbage() { return _garbage; }
    PeopleRepairSubController& Repair() { return _repair; }
    bool IsIdle() const { return !_garbage.IsCleaning() && !_repair.IsReparing(); }
    /// Leaves the dirt or the damage as it is, also in the middle of the job.
    void DropWork();

private:
    void DisposeInternal() override;

    PeopleGarbageSubController _garbage{*this};
    PeopleRepairSubController _repair{*this};
};
} // namespace Quendel
