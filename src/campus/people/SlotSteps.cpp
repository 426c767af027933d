/*
 * Gives a person's graph the steps that deal with slots. What links them is the slot the person
 * holds: FindSlotInAssignedZone locks one, FreeSlot drops it, and the steps between look it up
 * anew and keep no pointer to it themselves. A slot can be lost along the way, so each of those
 * steps has its own answer to finding none. Some steps finish at once, others stay until the graph
 * moves on, and they report back through events.
 */
#include "campus/people/PeopleControllerAction.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"

// The steps by which a person finds a slot, walks to it, uses it and gives it back.
namespace Quendel
{
namespace
{
/// Locks one of the zone's slots that pass, by chance; or none.
class FindSlotInAssignedZone : public InstantPeopleControllerAction
{
    void Describe(Fields& fields) override
    {
        fields("typeToFind", _typeToFind)("needToBeFree", _needToBeFree)("needsToBeUsable", _needsToBeUsable);
        fields("needsToCanStartUsing", _needsToCanStartUsing)("findSlotInChildren", _findSlotInChildren);
        fields("needsToHaveDependenciesReady", _needsToHaveDependenciesReady);
        fields("forbidZoneRepetition", _forbidZoneRepetition);
    }

    void Inject(Container& container) override { container.Fill(_random); }

    void Do() override
    {
        // All candidates are gathered before one is picked, so a slot deep in a child zone is as
        // likely as one in the zone itself. When nothing passes, the person keeps the slot held
        // before, since it is LockSlot that frees the old one.
        std::vector<SlotController*> found;
        if (const TavrinZoneController* zone = Zone())
            Collect(*zone, found);
        if (!found.empty())
            Person().Slot().LockSlot(*_random->Pick(found));
    }

    // Walks the zone tree depth first and adds to the same list. Repetition and usability are
    // judged for each zone by itself: a zone that fails loses its own slots, but its children are
    // still searched if findSlotInChildren is set.
    void Collect(const TavrinZoneController& zone, std::vector<SlotController*>& found) const
    {
        const bool isRepeated = Read(_forbidZoneRepetition) && zone.Id() == Person().Model().lastAssociatedZoneId;
        if (!isRepeated && (!Read(_needsToBeUsable) || zone.IsUsable()))
            for (const auto& slot : zone.Slots().All())
                if (IsValid(*slot))
                    found.push_back(slot.get());
        if (Read(_findSlotInChildren))
            for (const TavrinZoneController* child : zone.Children())
                Collect(*child, found);
    }

    // The view and the type must always match; each further test counts only while its switch is
    // on. With needToBeFree off, for example, a taken slot of the right type passes.
    bool IsValid(const SlotController& slot) const
    {
        return slot.View() && TypeOf(slot) == _typeToFind && (!Read(_needToBeFree) || slot.IsFree()) &&
            (!Read(_needsToCanStartUsing) || slot.CanStartUsing()) &&
            (!Read(_needsToHaveDependenciesReady) || slot.HasDependenciesReady());
    }

    Random* _random = nullptr;
    eSlotType _typeToFind = eSlotType::Idle;
    // On by default, so that slots held by others stay out unless the graph asks for them.
    GraphValue<bool> _needToBeFree{true};
    GraphValue<bool> _needsToBeUsable, _needsToCanStartUsing, _needsToHaveDependenciesReady;
    GraphValue<bool> _findSlotInChildren, _forbidZoneRepetition;
};
const RegisteredStep<FindSlotInAssignedZone> findSlotInAssignedZone;

class HasSlotAssigned : public ConditionalPeopleControllerAction
{
    bool Condition() override { return Slot() != nullptr; }
};
const RegisteredStep<HasSlotAssigned> hasSlotAssigned;

class CheckAssignedSlotType : public ConditionalPeopleControllerAction
{
    void Describe(Fields& fields) override
    {
        ConditionalPeopleControllerAction::Describe(fields);
        fields("slotType", _slotType);
    }

    // No slot counts as a mismatch, so a false result does not prove that a slot of another type
    // is held.
    bool Condition() override { return Slot() && TypeOf(*Slot()) == _slotType; }

    eSlotType _slotType = eSlotType::Idle;
};
const RegisteredStep<CheckAssignedSlotType> checkAssignedSlotType;

/// Never finishes: NAVIGATION_COMPLETED follows, at once if the person holds no slot.
class GoToAssignedSlot : public PeopleControllerAction
{
    void OnEnter() override
    {
        // Without a slot no walk begins that could end, so the event is sent by hand to keep the
        // graph from waiting for it.
        if (const SlotController* slot = Slot())
            Person().Navigation().MoveTo(slot->View()->Position());
        else
            SendToPerson(PeopleNavigationSubController::NAVIGATION_COMPLETED_EVENT);
    }
};
const RegisteredStep<GoToAssignedSlot> goToAssignedSlot;

class ReachSlotPeopleControllerAction : public InstantPeopleControllerAction
{
    void Do() override
    {
        if (SlotController* slot = Slot())
            slot->OnPersonReachesSlot();
    }
};
const RegisteredStep<ReachSlotPeopleControllerAction> reachSlot;

class WaitForSlotToBeUsable : public PeopleControllerAction
{
    void Describe(Fields& fields) override { fields("onUsableEvent", _onUsableEvent); }

    // Asks again on every update. A person without a slot goes on waiting and gets no event, so
    // the graph needs another way out for that case.
    void OnUpdate(float) override
    {
        if (const SlotController* slot = Slot(); !slot || !slot->CanStartUsing())
            return;
        Send(_onUsableEvent);
        Finish();
    }

    std::string _onUsableEvent;
};
const RegisteredStep<WaitForSlotToBeUsable> waitForSlotToBeUsable;

/// Puts the person exactly into the slot, doing what one does there.
class UseAssignedSlot : public InstantPeopleControllerAction
{
    // Needs a slot whose view is a TavrinSlotView; otherwise nothing happens at all, and the
    // zone's view isn't told of a use either.
    void Do() override
    {
        const SlotController* slot = Slot();
        const auto* view = slot ? dynamic_cast<const TavrinSlotView*>(slot->View()) : nullptr;
        if (!view)
            return;
        const ZoneController& zone = slot->OwnerZone();
        // Pivot and animation both depend on the zone's level, so an upgraded zone can seat people
        // elsewhere. Where the level has no pivot, the slot's own transform serves.
        const GameObject* pivot = view->GetPivotPoint(zone.Level());
        const Transform& place = pivot ? pivot->transform : view->transform;
        Person().Navigation().Teleport(place.WorldPosition(), place.WorldRotation());
        if (const std::string& animation = view->GetAnimation(zone.Level()); !animation.empty())
            Person().Animation().PlayAnimation(animation);
        if (zone.BaseView())
            zone.BaseView()->OnUseStarted();
    }
};
const RegisteredStep<UseAssignedSlot> useAssignedSlot;

/// Works the job of the slot's zone.
class StartAssignedSlotJobProcess : public PeopleControllerAction
{
    void Describe(Fields& fields) override { fields("onJobFinishedEvent", _onJobFinishedEvent); }

    void OnEnter() override
    {
        // Set before the early return, because OnUpdate and OnExit need it even when there is no
        // slot.
        _jobs = &Person().TimedJob();
        const SlotController* slot = Slot();
        // Without a slot no job is started here, and if none is running the next update reports
        // the job as finished.
        if (!slot)
            return;
        if (const auto job = slot->OwnerZone().TimedJobs().CreateJob(_jobs))
            return _jobs->StartJob(job);
        // This way out ends the step without sending onJobFinishedEvent.
        LogError("Failed to create job for zone " + slot->OwnerZone().Id());
        Finish();
    }

    void OnUpdate(float) override
    {
        if (!_jobs->IsWorkingOnJob())
            Send(_onJobFinishedEvent);
    }

    /// Whoever is called away leaves no job running.
    void OnExit() override
    {
        if (_jobs)
            _jobs->FinishJob();
    }

    std::string _onJobFinishedEvent;
    Ref<PeopleTimedJobSubController> _jobs;
};
const RegisteredStep<StartAssignedSlotJobProcess> startAssignedSlotJobProcess;

/// The use may have broken the slot's zone.
class CheckIfBroken : public InstantPeopleControllerAction
{
    void Do() override
    {
        // Janitors are left out, so their use of a slot sets off no check.
        if (TavrinZoneController* zone = SlotZone(); zone && Person().Model().peopleType != eTavrinPeopleType::Janitor)
            zone->Repairs().CheckIfBrokenAfterUse(0);
    }
};
const RegisteredStep<CheckIfBroken> checkIfBroken;

class FreeSlot : public InstantPeopleControllerAction
{
    void Do() override
    {
        if (const SlotController* slot = Slot(); slot && slot->OwnerZone().BaseView())
            slot->OwnerZone().BaseView()->OnUseFinished();
        // Called even if no slot was found above, because the person may still refer to one whose
        // view is gone, and that one has to be given back too. It comes last since it makes the
        // person forget the slot.
        Person().Slot().FreeCurrentSlot();
    }
};
const RegisteredStep<FreeSlot> freeSlot;
} // namespace
} // namespace Quendel
