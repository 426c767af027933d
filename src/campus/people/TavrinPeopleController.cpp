/*
 * Ties a person's queue place, slot, schedule and zone to the graph that decides for them. Queue
 * and clock call in, and the parts pass this on as events; the graph's steps call the other way to
 * lock slots or change zones. Zone and slot are held on both sides, here and in the object itself,
 * so they have to be released through these methods. Leaving the world gives up just the queue
 * place, while disposal gives up everything.
 */
#include "campus/people/TavrinPeopleController.h"

#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "world/graphs/Fsm.h"

namespace Quendel
{
namespace
{
constexpr std::string_view associatedZoneVariable = "AssociatedZoneId";
}

void PeopleQueueSubController::OnAssignQueuePosition(vec3 worldPoint)
{
    // The event goes out as the walk begins, not on arrival.
    _person.Navigation().MoveTo(worldPoint);
    _person.SendEvent("QUEUE_POSITION");
}

void PeopleQueueSubController::OnFinishQueue()
{
    _person.SendEvent("QUEUE_FINISH");
}

void PeopleQueueSubController::OnCloseQueue()
{
    _person.SendEvent(PeopleConstants::QUEUE_CLOSE);
}

void PeopleQueueSubController::OnQueueWaitTimeOut()
{
    _person.SendEvent("QUEUE_TIMEOUT");
}

SlotController* PeopleSlotSubController::CurrentLockedSlot() const
{
    return _slot && _slot->View() && _slot->PersonId() == _person.Id() ? _slot.Get() : nullptr;
}

void PeopleSlotSubController::LockSlot(SlotController& slot)
{
    // Has to come before the new slot is stored, or it would free that one. Locking the same slot
    // again frees it and takes it anew.
    FreeCurrentSlot();
    _slot = &slot;
    slot.Associate(_person.Id());
}

void PeopleSlotSubController::FreeCurrentSlot()
{
    if (_slot)
        TryFreeSlot(*_slot);
}

void PeopleSlotSubController::TryFreeSlot(SlotController& slot)
{
    // Forgotten even if the slot is no longer this person's. If person 7 still refers to a slot
    // that now belongs to 9, the reference goes and 9 keeps the slot.
    if (&slot == _slot)
        _slot = nullptr;
    if (slot.PersonId() == _person.Id())
        slot.Free();
}

void PeopleScheduleSubController::SetSchedule(std::vector<TimeSchedule> windows)
{
    _windows = std::move(windows);
    // The windows are stored first, since the clock can ask for them as soon as it knows this
    // listener.
    _clock = &_person.Services().Get<TimeService>();
    _clock->Register(this);
}

void PeopleScheduleSubController::Dispose()
{
    if (_clock)
        _clock->Unregister(this);
}

void PeopleScheduleSubController::OnTimeScheduleStart(int)
{
    // Set before the event, so that a graph that reacts at once already reads the new state.
    _isOnSchedule = true;
    _person.SendEvent("SCHEDULE_STARTED");
}

void PeopleScheduleSubController::OnTimeScheduleFinish(int)
{
    _isOnSchedule = false;
    _person.SendEvent("SCHEDULE_ENDED");
}

TavrinZoneController* PeopleZoneAssociatedSubController::AssociatedZone() const
{
    return _zone;
}

QueueController* PeopleZoneAssociatedSubController::Queue() const
{
    return _zone ? _zone->Queue().Controller() : nullptr;
}

void PeopleZoneAssociatedSubController::AssociateZone(TavrinZoneController* zone)
{
    // Runs even for the same zone, which costs the person the place in its queue. Going from zone
    // A to none leaves lastAssociatedZoneId at A; going on to B sets it to B.
    FreeZone();
    _zone = zone;
    TavrinPeopleModel& model = _person.Model();
    if (zone)
    {
        zone->AssignedPeople().AssignPeople(model.id);
        model.lastAssociatedZoneId = zone->Id();
    }
    model.associatedZoneId = zone ? zone->Id() : "";
    if (Fsm* graph = _person.GetFsm())
        graph->SetGlobalString(associatedZoneVariable, model.associatedZoneId);
}

void PeopleZoneAssociatedSubController::FreeZone()
{
    if (!_zone)
        return;
    // Needs _zone, through which the queue is found, so it must come before _zone is cleared.
    LeaveQueue();
    _zone->AssignedPeople().UnassignPeople(_person.Id());
    _person.Model().lastAssociatedZoneId = _zone->Id();
    _person.Model().associatedZoneId.clear();
    _zone = nullptr;
    if (Fsm* graph = _person.GetFsm())
        graph->SetString(associatedZoneVariable, "");
}

void PeopleZoneAssociatedSubController::LeaveQueue()
{
    QueueController* queue = Queue();
    // Being absent from the queue is no error, so this may be called repeatedly.
    if (!queue || !queue->IsEnqueued(_person.QueueListener()))
        return;
    queue->Remove(_person.QueueListener());
    // A closed queue is not advanced.
    if (queue->IsOpen())
        queue->AdvanceQueue();
}

std::string TavrinPeopleController::GetVisualSuffix()
{
    TavrinPeopleModel& model = Model();
    // A look fixed by the row returns here, before a look or a name is drawn.
    if (!model.row.visualSuffix.empty())
        return model.row.visualSuffix;
    auto& visuals = Services().Get<TavrinPeopleVisualPrefabsService>();
    const auto [rarity, mainStat] = GetVisualKind();
    // A save may name a look that there is no more.
    if (model.visualId < 1 || model.visualId > visuals.CalculatePrefabsCount(model.peopleType, rarity, mainStat))
        model.visualId = visuals.SelectRandomPrefabSuffix(model.peopleType, rarity, mainStat);
    if (model.nameId == 0)
        model.nameId = Services().Get<Random>().Integer(1, TavrinPeopleModel::MAX_NAMES);
    return Padded(model.visualId, 2);
}

void TavrinPeopleController::StartThinking()
{
    if (Fsm* graph = GetFsm())
        graph->Enable();
}

void TavrinPeopleController::StopThinking()
{
    if (Fsm* graph = GetFsm())
        graph->Disable();
}

void TavrinPeopleController::SpawnInWorldInternal()
{
    // Graph and view must both exist by now. The set of looks is chosen before ShowVisual loads
    // from it, and culling is bound once the look is in place.
    GetFsm()->SetReferences(this);
    const auto [rarity, mainStat] = GetVisualKind();
    View()->InitializePrefabLoader(rarity, mainStat);
    View()->ShowVisual(GetVisualSuffix());
    _animationCulling.BindToViewRenderer();
}

void TavrinPeopleController::DespawnFromWorldInternal()
{
    _zoneAssociated.LeaveQueue();
    _animationCulling.Dispose();
}

void TavrinPeopleController::DisposeInternal()
{
    // May follow a despawn that has already done this, so it has to bear being called twice.
    _animationCulling.Dispose();
    _zoneAssociated.FreeZone();
    _slot.FreeCurrentSlot();
    _schedule.Dispose();
}
} // namespace Quendel
