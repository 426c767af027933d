/*
 * Carries out a janitor's two kinds of job, cleaning a spot and repairing a zone, which follow the
 * same course: assign a target, start the job, and let EndWork apply the result and send the
 * event. The assigned target doubles as the busy flag, so a janitor counts as idle once both are
 * empty.
 */
#include "campus/workers/JanitorController.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/zones/TavrinZoneController.h"
#include "world/garbage/Garbage.h"

namespace Quendel
{
namespace
{
constexpr std::string_view cleanFinished = "CLEAN_FINISHED", cleanNotExist = "CLEAN_NOT_EXIST";
constexpr std::string_view repairFinished = "REPAIR_FINISHED", repairNotExist = "REPAIR_NOT_EXIST";
} // namespace

bool PeopleGarbageSubController::IsCleaning() const
{
    return _assignedGarbage.Get() != nullptr;
}

void PeopleGarbageSubController::AssignGarbage(GarbageController* garbage)
{
    _assignedGarbage = garbage;
}

void PeopleGarbageSubController::StartCleaningJob()
{
    if (!_assignedGarbage)
        return _person.SendEvent(cleanNotExist);
    const float speed = _person.Services().Get<BonusRuntimeModel>().CleaningSpeed.PercentageBonus();
    // The speed is a divisor: at 1.25 a duration of 10 becomes 8.
    StartJob(_assignedGarbage->Model().GetCleaningDuration() / speed);
}

void PeopleGarbageSubController::EndWork()
{
    // The target is cleared before the spot is cleaned and the event is sent, so whoever reacts to
    // either already finds the janitor idle and can assign new work.
    GarbageController* garbage = std::exchange(_assignedGarbage, nullptr);
    if (garbage)
        garbage->CleanGarbage();
    _person.SendEvent(garbage ? cleanFinished : cleanNotExist);
}

bool PeopleRepairSubController::IsReparing() const
{
    return _assignedZoneToRepair.Get() != nullptr;
}

void PeopleRepairSubController::AssignReparableZone(TavrinZoneController* zone)
{
    _assignedZoneToRepair = zone;
}

void PeopleRepairSubController::StartRepairingJob()
{
    if (!_assignedZoneToRepair)
        return _person.SendEvent(repairNotExist);
    // Unlike cleaning, the job is created by the zone's own TimedJobs, with this object as its
    // worker, and then handed to the person.
    _person.TimedJob().StartJob(_assignedZoneToRepair->TimedJobs().CreateJob(this, static_cast<int>(eJobType::repair)));
}

void PeopleRepairSubController::EndWork()
{
    TavrinZoneController* zone = std::exchange(_assignedZoneToRepair, nullptr);
    if (zone)
        zone->Repairs().Repair();
    _person.SendEvent(zone ? repairFinished : repairNotExist);
}

void JanitorController::DropWork()
{
    // Both targets go before the job is cancelled, so an EndWork from then on would find nothing
    // to clean or repair.
    _garbage.AssignGarbage(nullptr);
    _repair.AssignReparableZone(nullptr);
    TimedJob().CancelJob();
}

void JanitorController::DisposeInternal()
{
    DropWork();
    WorkerController::DisposeInternal();
}
} // namespace Quendel
