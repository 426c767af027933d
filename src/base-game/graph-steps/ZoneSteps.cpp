// The steps with which behaviour graphs use zones and slots.

#include "base-game/graph-steps/PeopleSteps.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"
#include "world/people/PeopleController.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
/// Does its work when its state is entered, and finishes.
class ZoneStateMachineBaseAction : public Step
{
protected:
    // Called once for each entry into the state. An override may return early, as the caller
    // finishes the step in any case.
    virtual void Act() = 0;

    ZonesSystem* _zones = nullptr;
    Random* _random = nullptr;

private:
    void Inject(Container& container) override { container.Fill(_zones, _random); }
    void OnEnter() override
    {
        // An event sent within Act goes out before the step finishes.
        Act();
        Finish();
    }
};

/// Acts on the slot `slotId` of the zone `zoneId`.
class SlotStep : public ZoneStateMachineBaseAction
{
protected:
    // Derived steps with attributes of their own call this first, or the slot's two ids would not
    // be described.
    void Describe(Fields& fields) override { fields("zoneId", _zoneId)("slotId", _slotId); }

    // Null if the zone or the slot is missing. The message here is only for a zone that exists
    // without such a slot.
    SlotController* FindSlot() const
    {
        ZoneController* zone = _zones->Find(Read(_zoneId));
        SlotController* slot = zone ? zone->Slots().FindSlot(Read(_slotId)) : nullptr;
        if (zone && !slot)
            LogError("Unable to find slot " + std::to_string(Read(_slotId)) + " from zone " + Read(_zoneId));
        return slot;
    }

    /// For a step that changes the slot: it says what it could not do.
    SlotController* FindSlotTo(const std::string& verb) const
    {
        // For slot 7 missing from a known zone, two messages appear: the one from FindSlot, and
        // then this one with the verb, such as "Unable to assign slot 7". With an unknown zone,
        // only the second is logged by these steps.
        SlotController* slot = FindSlot();
        if (!slot)
            LogError("Unable to " + verb + " slot " + std::to_string(Read(_slotId)) +
                ". No slot found with that id in zone " + Read(_zoneId));
        return slot;
    }

    // Null for a missing slot and also for a slot without a view, so callers need a single check.
    const BaseSlotView* FindSlotView() const
    {
        const SlotController* slot = FindSlot();
        return slot ? slot->View() : nullptr;
    }

private:
    GraphValue<std::string> _zoneId;
    GraphValue<int> _slotId;
};

class ZoneAssignSlot : public SlotStep
{
    void Describe(Fields& fields) override
    {
        SlotStep::Describe(fields);
        fields("idToAssign", _idToAssign);
    }
    void Act() override
    {
        // A missing slot is logged and the step still finishes, so the graph goes on as if the
        // slot had been assigned.
        if (SlotController* slot = FindSlotTo("assign"))
            slot->Associate(Read(_idToAssign));
    }

    GraphValue<int> _idToAssign;
};
const RegisteredStep<ZoneAssignSlot> zoneAssignSlot;

class ZoneReachSlot : public SlotStep
{
    void Act() override
    {
        // No person is passed along; the step tells the slot only that someone has arrived.
        if (SlotController* slot = FindSlotTo("reach"))
            slot->OnPersonReachesSlot();
    }
};
const RegisteredStep<ZoneReachSlot> zoneReachSlot;

class ZoneLeaveSlot : public SlotStep
{
    void Act() override
    {
        if (SlotController* slot = FindSlotTo("leave"))
            slot->OnPersonLeavesSlot();
    }
};
const RegisteredStep<ZoneLeaveSlot> zoneLeaveSlot;

class ZoneFreeSlot : public SlotStep
{
    void Act() override
    {
        if (SlotController* slot = FindSlotTo("free"))
            slot->Free();
    }
};
const RegisteredStep<ZoneFreeSlot> zoneFreeSlot;

class ZoneCanUseSlot : public SlotStep
{
    void Describe(Fields& fields) override
    {
        SlotStep::Describe(fields);
        fields("yesEvent", _yesEvent)("noEvent", _noEvent);
    }
    void Act() override
    {
        const SlotController* slot = FindSlot();
        // A missing slot counts as one that can't be used, so the graph gets one of the two events
        // in every case.
        Send(slot && slot->CanStartUsing() ? _yesEvent : _noEvent);
    }

    std::string _yesEvent, _noEvent;
};
const RegisteredStep<ZoneCanUseSlot> zoneCanUseSlot;

class ZoneGetSlotAnimation : public SlotStep
{
    void Describe(Fields& fields) override
    {
        SlotStep::Describe(fields);
        fields("storeAnimationName", _storeAnimationName);
    }
    void Act() override
    {
        // Without a view nothing is written, so the graph's variable keeps its earlier value, and
        // no event tells the graph so.
        if (const BaseSlotView* view = FindSlotView())
            Write(_storeAnimationName, view->animationName);
    }

    GraphValue<std::string> _storeAnimationName;
};
const RegisteredStep<ZoneGetSlotAnimation> zoneGetSlotAnimation;

class ZoneGetSlotWorldPoint : public SlotStep
{
    void Describe(Fields& fields) override
    {
        SlotStep::Describe(fields);
        fields("storeWorldPoint", _storeWorldPoint)("storeRotation", _storeRotation);
    }
    void Act() override
    {
        // Point and rotation are written together or not at all, so a graph does not get a new
        // point with an old rotation.
        if (const BaseSlotView* view = FindSlotView())
        {
            Write(_storeWorldPoint, view->Position());
            Write(_storeRotation, view->Rotation());
        }
    }

    GraphValue<vec3> _storeWorldPoint;
    GraphValue<quat> _storeRotation;
};
const RegisteredStep<ZoneGetSlotWorldPoint> zoneGetSlotWorldPoint;

class ZoneGetSlotAssociatedId : public SlotStep
{
    void Describe(Fields& fields) override
    {
        SlotStep::Describe(fields);
        fields("storeAssociatedId", _storeAssociatedId);
        fields("onAssociatedIdFoundEvent", _onFound)("onNoAssociatedIdFoundEvent", _onNotFound);
    }
    void Act() override
    {
        const SlotController* slot = FindSlot();
        // A missing slot and a free one give the same answer, and the stored id is left as it was.
        if (!slot || slot->IsFree())
            return Send(_onNotFound);
        // Stored before the event is sent, so the state that the event leads to already finds the
        // id.
        Write(_storeAssociatedId, slot->PersonId());
        Send(_onFound);
    }

    GraphValue<int> _storeAssociatedId;
    std::string _onFound, _onNotFound;
};
const RegisteredStep<ZoneGetSlotAssociatedId> zoneGetSlotAssociatedId;

class ZoneGetLinkedSlotId : public SlotStep
{
    void Describe(Fields& fields) override
    {
        SlotStep::Describe(fields);
        fields("storeLinkedSlotId", _storeLinkedSlotId);
        fields("onLinkedSlotEvent", _onFound)("onNoLinkedSlotEvent", _onNotFound);
    }
    void Act() override
    {
        const SlotController* slot = FindSlot();
        // Null both for a missing slot and for one without a link; the graph can't tell the two
        // apart by the event.
        const SlotController* linked = slot ? slot->LinkedSlot() : nullptr;
        if (linked)
            Write(_storeLinkedSlotId, linked->Id());
        Send(linked ? _onFound : _onNotFound);
    }

    GraphValue<int> _storeLinkedSlotId;
    std::string _onFound, _onNotFound;
};
const RegisteredStep<ZoneGetLinkedSlotId> zoneGetLinkedSlotId;

/// Stores the id of one of some zones, the first or any, and then says whether there was one.
class PickZoneStep : public ZoneStateMachineBaseAction
{
protected:
    // The order matters: without selectRandom the first one is taken. An empty list means not
    // found.
    virtual std::vector<ZoneController*> Candidates() const = 0;

    GraphValue<std::string> _type;
    GraphValue<bool> _selectRandom;
    GraphValue<std::string> _storeId;
    std::string _onFound, _onNotFound;

private:
    void Act() override
    {
        const std::vector<ZoneController*> zones = Candidates();
        // This has to come before the choice, since front() on an empty vector is undefined.
        if (zones.empty())
            return Send(_onNotFound);
        // From the zones A, B and C this takes A, or one of the three if selectRandom is set. The
        // id is stored before the event is sent, so that the next state can use it.
        Write(_storeId, (Read(_selectRandom) ? _random->Pick(zones) : zones.front())->Id());
        Send(_onFound);
    }
};

/// Built or not.
class ZoneFindByType : public PickZoneStep
{
    void Describe(Fields& fields) override
    {
        // The shared fields are described by each derived step, because the attributes differ:
        // `_type` is "zoneType" here and "childZoneType" in the step for children.
        fields("zoneType", _type)("selectRandom", _selectRandom)("storeZoneId", _storeId);
        fields("onZoneFoundEvent", _onFound)("onZoneNotFoundEvent", _onNotFound);
    }
    std::vector<ZoneController*> Candidates() const override
    {
        return _zones->Find([this](const ZoneController& zone) { return zone.ZoneType() == Read(_type); });
    }
};
const RegisteredStep<ZoneFindByType> zoneFindByType;

/// Only built ones. Graphs spell its name so.
class ZoneFindChidlByType : public PickZoneStep
{
    void Describe(Fields& fields) override
    {
        fields("parentZoneId", _parentZoneId)("childZoneType", _type)("selectRandom", _selectRandom);
        fields("storeChildZoneId", _storeId)("onChildFoundEvent", _onFound)("onChildNotFoundEvent", _onNotFound);
    }
    std::vector<ZoneController*> Candidates() const override
    {
        const ZoneController* parent = _zones->Find(Read(_parentZoneId));
        // An unknown parent gives an empty list, so the graph gets the same event as for a parent
        // without a fitting child.
        if (!parent)
            return {};
        // With one built and one unbuilt child of the wanted type, only the built one can be
        // picked, even at random.
        return parent->Hierarchy().Find(
            [this](const ZoneController& child) { return child.IsBuilt() && child.ZoneType() == Read(_type); });
    }

    GraphValue<std::string> _parentZoneId;
};
const RegisteredStep<ZoneFindChidlByType> zoneFindChidlByType;

// Joins a person, found by the base class, with a zone named by an attribute. The derived steps
// run only once the person is found, so they have just the zone to check.
class ZoneJobStep : public PeopleStateMachineBaseAction
{
protected:
    void Describe(Fields& fields) override
    {
        PeopleStateMachineBaseAction::Describe(fields);
        fields("zoneId", _zoneId);
    }

    ZoneController* FindZoneTo(const std::string& verb) const
    {
        ZoneController* zone = _zones->Find(Read(_zoneId));
        if (!zone)
            LogError("Failed to find zone " + Read(_zoneId) + " to " + verb + " job.");
        return zone;
    }

private:
    void Inject(Container& container) override
    {
        // The base fills the people system that its OnEnter uses to find the person; without this
        // call that pointer would stay null.
        PeopleStateMachineBaseAction::Inject(container);
        container.Fill(_zones);
    }

    GraphValue<std::string> _zoneId;
    ZonesSystem* _zones = nullptr;
};

/// Lasts until the person's job is over.
class PeopleStartZoneJob : public ZoneJobStep
{
    void Describe(Fields& fields) override
    {
        ZoneJobStep::Describe(fields);
        fields("onJobFinishedEvent", _onJobFinished);
    }
    void OnEnterInternal() override
    {
        ZoneController* zone = FindZoneTo("start");
        // No job was started, so the step ends without sending the event for a finished job.
        if (!zone)
            return Finish();
        PeopleTimedJobSubController& worker = Person().TimedJob();
        // The same worker is given to the new job and then starts it, which ties the job to this
        // person.
        worker.StartJob(zone->TimedJobs().CreateJob(&worker));
    }
    void OnUpdate(float) override
    {
        // Asked anew at each update, since the step is not told when the job ends. It only sees
        // that the person no longer works, so a job ended by PeopleFinishZoneJob counts like one
        // that ran its time.
        if (Person().TimedJob().IsWorkingOnJob())
            return;
        // Sent before Finish, so the graph hears of the job first and of the step's end after it.
        Send(_onJobFinished);
        Finish();
    }

    std::string _onJobFinished;
};
const RegisteredStep<PeopleStartZoneJob> peopleStartZoneJob;

class PeopleFinishZoneJob : public ZoneJobStep
{
    void OnEnterInternal() override
    {
        // The zone is only checked for existence. What ends is the person's current job, whichever
        // zone it came from; with an unknown zone the job goes on.
        if (FindZoneTo("finish"))
            Person().TimedJob().FinishJob();
        Finish();
    }
};
const RegisteredStep<PeopleFinishZoneJob> peopleFinishZoneJob;
} // namespace
} // namespace Quendel
