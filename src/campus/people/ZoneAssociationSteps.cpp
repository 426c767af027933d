/*
 * Registers, through static objects, the steps that choose, test, reach and leave the zone a
 * person is associated with. The association held by ZoneAssociated() is the state they share: the
 * choosing steps set it, the conditions and GoToAssignedZoneEntry read it through Zone(), and
 * FreeZone ends it. The id of the last zone, kept in the person's model, is a second piece of
 * state: FindBathroomFromFaculty starts from it, and ResetLastZoneVisited clears it.
 */
#include "campus/people/PeopleControllerAction.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/LeastOf.h"
#include "engine/data/Log.h"
#include "world/zones/ZonesSystem.h"

// The steps by which a person chooses a zone, asks about it and leaves it.
namespace Quendel
{
namespace
{
/// Associates the person with the nearest usable zone of `zoneType`, or sends `errorEvent`.
class FindNearestZoneOfType_PeopleControllerAction : public InstantPeopleControllerAction
{
    void Describe(Fields& fields) override { fields("zoneType", _zoneType)("errorEvent", _errorEvent); }
    void Inject(Container& container) override { container.Fill(_zones); }

    void Do() override
    {
        // Usability is part of the search, so a nearer zone that can't be used now never hides a
        // farther one that can.
        const auto zones = _zones->Find<TavrinZoneController>(
            [&](const TavrinZoneController& zone) { return zone.ZoneType() == Read(_zoneType) && zone.IsUsable(); });
        // Measured in a straight line, not along paths: a zone 20 m away behind a wall beats one
        // 25 m away with a clear way to it. The person's position is taken once, before the
        // comparison.
        const auto distance = [at = Person().View()->Position()](const TavrinZoneController* zone) {
            return glm::distance(at, zone->BaseView()->transform.WorldPosition());
        };
        // Success sends no event; a graph sees it by the new association. With no zone in the list
        // the code falls through to the log and `errorEvent`.
        if (TavrinZoneController* nearest = LeastOf(zones, distance))
            return Person().ZoneAssociated().AssociateZone(nearest);
        LogInfo("Zone of type " + Read(_zoneType) + " not found.");
        Send(_errorEvent);
    }

    ZonesSystem* _zones = nullptr;
    GraphValue<std::string> _zoneType;
    std::string _errorEvent;
};
const RegisteredStep<FindNearestZoneOfType_PeopleControllerAction> findNearestZoneOfType;

/// The bathroom of the faculty in which the person last was, if it can be used.
class FindBathroomFromFaculty : public InstantPeopleControllerAction
{
    void Inject(Container& container) override { container.Fill(_zones); }

    void Do() override
    {
        // Starts from the remembered id and not from Zone(), so it doesn't need a present
        // association.
        auto* last = _zones->Find<TavrinZoneController>(Person().Model().lastAssociatedZoneId);
        if (!last)
            return LogWarning("People " + std::to_string(Person().Id()) + " didn't have any last zone associated");
        const auto isFaculty = [](const auto& zone) { return zone.ZoneType() == TavrinZonesConstants::FACULTY_TYPE; };
        // Takes the first usable bathroom in the order of the faculty's children, not the nearest,
        // and doesn't look into rooms within rooms. Without a faculty above the last zone, or
        // without such a bathroom, the association stays as it was and no event tells of it.
        if (const auto* faculty = last->Hierarchy().FindParent<TavrinZoneController>(isFaculty))
            for (TavrinZoneController* room : faculty->Children())
                if (room->ZoneType() == TavrinZonesConstants::BATHROOM_TYPE && room->IsUsable())
                    return Person().ZoneAssociated().AssociateZone(room);
    }

    ZonesSystem* _zones = nullptr;
};
const RegisteredStep<FindBathroomFromFaculty> findBathroomFromFaculty;

class AssignZoneFromSlotAssigned : public InstantPeopleControllerAction
{
    void Do() override
    {
        // Without a slot the present association is kept, not cleared.
        if (Slot())
            Person().ZoneAssociated().AssociateZone(SlotZone());
    }
};
const RegisteredStep<AssignZoneFromSlotAssigned> assignZoneFromSlotAssigned;

/// The building in which the slot is.
class AssignContainerZoneFromSlot : public InstantPeopleControllerAction
{
    void Do() override
    {
        const auto isContainer = [](const TavrinZoneController& zone) {
            return zone.Model().row.groupType == TavrinZonesConstants::CONTAINER_GROUP_TYPE;
        };
        // Climbs from the slot's zone to a parent whose row is in the container group. The test is
        // on the group and not on the zone type, so buildings of different types all match.
        if (const TavrinZoneController* zone = SlotZone())
            Person().ZoneAssociated().AssociateZone(zone->Hierarchy().FindParent<TavrinZoneController>(isContainer));
    }
};
const RegisteredStep<AssignContainerZoneFromSlot> assignContainerZoneFromSlot;

class HasZoneAssociated : public ConditionalPeopleControllerAction
{
    bool Condition() override { return Zone() != nullptr; }
};
const RegisteredStep<HasZoneAssociated> hasZoneAssociated;
// The same class under a second name, so that graphs which use either name get the same step.
const RegisteredStep<HasZoneAssociated> asTeachersNameIt("HasZoneAssociated_PeopleControllerAction");

class CheckAssignedZoneType : public ConditionalPeopleControllerAction
{
    void Describe(Fields& fields) override
    {
        // The base class describes fields of its own; without this call they would be lost to this
        // step.
        ConditionalPeopleControllerAction::Describe(fields);
        fields("zoneType", _zoneType);
    }

    // Without a zone the answer is false, so false doesn't prove that the person has a zone of
    // another type.
    bool Condition() override { return Zone() && Zone()->ZoneType() == Read(_zoneType); }

    GraphValue<std::string> _zoneType;
};
const RegisteredStep<CheckAssignedZoneType> checkAssignedZoneType;

/// Its zone is a building site, or lies in one.
class IsAssociatedZoneBuilding : public ConditionalPeopleControllerAction
{
    bool Condition() override { return Zone() && Zone()->IsBuilding(); }
};
const RegisteredStep<IsAssociatedZoneBuilding> isAssociatedZoneBuilding;

/// To the zone's door, or else to the entry of its queue; with `preferQueue` the other way round. Never finishes.
class GoToAssignedZoneEntry : public PeopleControllerAction
{
    void Describe(Fields& fields) override { fields("exceptionEvent", _exceptionEvent)("preferQueue", _preferQueue); }

    void OnEnter() override
    {
        const TavrinZoneController* zone = Zone();
        // Null in three cases: no zone, a zone without a view, or a view without an entry point.
        // All three leave the queue as the remaining choice.
        const GameObject* door = zone && zone->View() ? zone->View()->EntryPoint() : nullptr;
        const QueueController* queue = Person().ZoneAssociated().Queue();
        // With both a door and a queue, `_preferQueue` decides. With a queue alone the person goes
        // to it whatever the flag says, and with a door alone to the door.
        if (queue && (!door || _preferQueue))
            return Person().Navigation().MoveTo(queue->GetEntryPosition());
        if (door)
            return Person().Navigation().MoveTo(door->transform.WorldPosition());
        LogError(zone ? "Zone " + zone->Id() + " has no entry point or queue"
                      : "People " + std::to_string(Person().Id()) + " has no zone associated");
        // Reached when there is neither door nor queue. As the step never finishes by itself, this
        // event is how the graph learns that no walk has begun.
        SendToPerson(_exceptionEvent);
    }

    std::string _exceptionEvent;
    bool _preferQueue = false;
};
const RegisteredStep<GoToAssignedZoneEntry> goToAssignedZoneEntry;

/// Also leaves its queue.
class FreeZone : public InstantPeopleControllerAction
{
    void Do() override { Person().ZoneAssociated().FreeZone(); }
};
const RegisteredStep<FreeZone> freeZone;

class ResetLastZoneVisited : public InstantPeopleControllerAction
{
    // Clears just the remembered id; the present association is untouched. FindBathroomFromFaculty
    // has no faculty to start from until a new id is stored.
    void Do() override { Person().Model().lastAssociatedZoneId.clear(); }
};
const RegisteredStep<ResetLastZoneVisited> resetLastZoneVisited;
} // namespace
} // namespace Quendel
