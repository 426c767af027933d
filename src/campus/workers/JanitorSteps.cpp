/*
 * Supplies the steps of a janitor's behaviour graph. Repair and cleaning run through the same four
 * steps: ask whether open work falls to this janitor, take the nearest piece, check that something
 * was assigned, and start the job. Between steps the state lives in the janitor's sub-controllers
 * and its locked slot, not in the steps. The remaining ones drop the work or send the janitor to
 * wait at a building.
 */
#include "campus/people/PeopleControllerAction.h"
#include "campus/workers/JanitorService.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Random.h"

namespace Quendel
{
enum class eJanitorState
{
    Selector,
    Repair,
    Clean,
    Idle,
};

// Has to list the states in the order of the enumerators, so that "Clean" is at position 2 like
// eJanitorState::Clean.
inline std::vector<std::string_view> Names(eJanitorState)
{
    return {"Selector", "Repair", "Clean", "Idle"};
}

namespace
{
/// Runs the graphs of content/graphs/janitor/.
class JanitorFsm : public PeopleFSM<eJanitorState>
{};
const Registered<JanitorFsm> janitorFsm;

class GoToSubStateJanitorControllerAction : public GoToSubStatePeopleControllerAction<eJanitorState>
{};
const RegisteredStep<GoToSubStateJanitorControllerAction> goToSubStateJanitor;

/// One that answers doesn't finish.
class JanitorControllerAction : public PeopleControllerAction
{
protected:
    JanitorController& Janitor() const { return Person<JanitorController>(); }
    /// Whether any of it falls to this janitor: no idle one is nearer.
    bool IsClosestToAny(const auto& work) const
    {
        return std::ranges::any_of(work, [this](const auto* piece) {
            // The type of the piece picks the overload, for a zone or for garbage. If two spots
            // are both nearest to janitor A, an idle janitor B gets a no for each; once A has
            // taken one it is no longer idle, and B can get a yes for the other.
            const JanitorController* closest = _janitors->ClosestIdleJanitor(*piece);
            // With no idle janitor to be found, the work falls to whoever asks.
            return !closest || closest == &Janitor();
        });
    }

    JanitorService* _janitors = nullptr;

private:
    void Inject(Container& container) override { container.Fill(_janitors); }
};

class ClosestToAnyBrokenZone : public JanitorControllerAction
{
    void OnEnter() override { Answer(IsClosestToAny(_janitors->PendingBrokenZones())); }
};
const RegisteredStep<ClosestToAnyBrokenZone> closestToAnyBrokenZone;

class AssignToClosestBrokenZone : public JanitorControllerAction
{
    void OnEnter() override
    {
        if (SlotController* slot = _janitors->ClosestBrokenZoneSlot(Janitor()))
        {
            // The lock comes first because SlotZone() is then asked for the zone of the slot just
            // taken. The lock also takes the slot out of the search of other janitors.
            Janitor().Slot().LockSlot(*slot);
            Janitor().Repair().AssignReparableZone(SlotZone());
        }
        // Finishes whether or not a slot was found; HasRepairZoneAssigned tells the two cases
        // apart.
        Finish();
    }
};
const RegisteredStep<AssignToClosestBrokenZone> assignToClosestBrokenZone;

class HasRepairZoneAssigned : public JanitorControllerAction
{
    void OnEnter() override { Answer(Janitor().Repair().IsReparing()); }
};
const RegisteredStep<HasRepairZoneAssigned> hasRepairZoneAssigned;

/// Never finishes: REPAIR_FINISHED or REPAIR_NOT_EXIST follows.
class StartAssignedRepair : public JanitorControllerAction
{
    void OnEnter() override { Janitor().Repair().StartRepairingJob(); }
};
const RegisteredStep<StartAssignedRepair> startAssignedRepair;

class ClosestToAnyDirtyGarbage : public JanitorControllerAction
{
    void OnEnter() override { Answer(IsClosestToAny(_janitors->PendingDirtyGarbage())); }
};
const RegisteredStep<ClosestToAnyDirtyGarbage> closestToAnyDirtyGarbage;

class AssignToClosestGarbage : public JanitorControllerAction
{
    void OnEnter() override
    {
        // Searches afresh for the spot nearest to this janitor, which may be another one than that
        // for which ClosestToAnyDirtyGarbage said yes. It may also be none, if the last spot was
        // taken in between.
        if (GarbageController* garbage = _janitors->ClosestGarbage(Janitor()))
        {
            // SlotUnder() can be dereferenced here because ClosestGarbage chooses among spots that
            // were found to have a slot.
            Janitor().Slot().LockSlot(*JanitorService::SlotUnder(*garbage));
            Janitor().Garbage().AssignGarbage(garbage);
        }
        Finish();
    }
};
const RegisteredStep<AssignToClosestGarbage> assignToClosestGarbage;

class HasGarbageAssigned : public JanitorControllerAction
{
    void OnEnter() override { Answer(Janitor().Garbage().IsCleaning()); }
};
const RegisteredStep<HasGarbageAssigned> hasGarbageAssigned;

/// Never finishes: CLEAN_FINISHED or CLEAN_NOT_EXIST follows.
class StartAssignedClean : public JanitorControllerAction
{
    void OnEnter() override { Janitor().Garbage().StartCleaningJob(); }
};
const RegisteredStep<StartAssignedClean> startAssignedClean;

/// Makes a janitor who was called away idle again.
class DropAssignedWork : public JanitorControllerAction
{
    void OnEnter() override
    {
        Janitor().DropWork();
        Finish();
    }
};
const RegisteredStep<DropAssignedWork> dropAssignedWork;

/// Finishes only if there is no such zone; otherwise NAVIGATION_COMPLETED follows. The janitor is associated with the
/// zone, so that it hears when a construction begins there.
class GoToRandomJanitorZone : public JanitorControllerAction
{
    void OnEnter() override
    {
        const std::vector<TavrinZoneController*> zones = _janitors->FreeJanitorZones();
        // Pick() needs something to choose from, so the empty case leaves first.
        if (zones.empty())
            return Finish();
        TavrinZoneController* zone = Janitor().Services().Get<Random>().Pick(zones);
        Janitor().ZoneAssociated().AssociateZone(zone);
        // FindSlot() finds a slot because FreeJanitorZones() returned just zones with a Janitor
        // slot.
        Janitor().Navigation().MoveTo(zone->Slots().FindSlot(SlotOf(eSlotType::Janitor))->View()->Position());
    }
};
const RegisteredStep<GoToRandomJanitorZone> goToRandomJanitorZone;
} // namespace
} // namespace Quendel
