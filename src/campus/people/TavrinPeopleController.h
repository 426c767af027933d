#pragma once

#include "campus/people/AnimationCulling.h"
#include "campus/people/TavrinPeopleView.h"
#include "core-runtime/time/TimeService.h"
#include "world/queues/Queue.h"

namespace Quendel
{
class SlotController;
class TavrinPeopleController;
class TavrinZoneController;

/// Events that the game sends to people's graphs, and parameters of their animators.
namespace PeopleConstants
{
inline constexpr std::string_view FORCE_EXIT = "FORCE_EXIT";
inline constexpr std::string_view RESTART_EVENT = "RESTART";
inline constexpr std::string_view LOAD_EVENT = "LOAD";
inline constexpr std::string_view RETURN_TO_PARENT = "RETURN_TO_PARENT";
inline constexpr std::string_view QUEUE_CLOSE = "QUEUE_CLOSE";
inline constexpr std::string_view WALK_ATTRIBUTE = "walkType";
inline constexpr std::string_view IDLE_TRIGGER = "goToIdle";
} // namespace PeopleConstants

/// Stands in queues for a person: walks it to its place, and tells its graph QUEUE_POSITION, QUEUE_FINISH, QUEUE_CLOSE
/// and QUEUE_TIMEOUT.
class PeopleQueueSubController : public Referable, public IQueueEventsListener
{
public:
    explicit PeopleQueueSubController(TavrinPeopleController& person) : _person(person) {}

private:
    void OnAssignQueuePosition(vec3 worldPoint) override;
    void OnFinishQueue() override;
    void OnCloseQueue() override;
    void OnQueueWaitTimeOut() override;

    TavrinPeopleController& _person;
};

/// The one slot that a person holds.
class PeopleSlotSubController
{
public:
    explicit PeopleSlotSubController(TavrinPeopleController& person) : _person(person) {}

    /// None also once new scenery has dropped the slot, or it was taken from the person.
    SlotController* CurrentLockedSlot() const;
    /// Frees the one it held before.
    void LockSlot(SlotController& slot);
    void FreeCurrentSlot();
    /// Leaves a slot alone that somebody else holds.
    void TryFreeSlot(SlotController& slot);

private:
    TavrinPeopleController& _person;
    Ref<SlotController> _slot;
};

/// Parts of the day that are one person's own: its graph hears SCHEDULE_STARTED and SCHEDULE_ENDED. Nobody has any at
/// first; the day that all share is the campus's schedule.
class PeopleScheduleSubController : public Referable, public ITimeScheduled
{
public:
    explicit PeopleScheduleSubController(TavrinPeopleController& person) : _person(person) {}

    void SetSchedule(std::vector<TimeSchedule> windows);
    const std::vector<TimeSchedule>& Schedule() const override { return _windows; }
    bool IsOnSchedule() const override { return _isOnSchedule; }
    void Dispose() override;

private:
    void OnTimeScheduleStart(int unifiedTime) override;
    void OnTimeScheduleFinish(int unifiedTime) override;

    TavrinPeopleController& _person;
    TimeService* _clock = nullptr; // only who has had windows is known to it
    std::vector<TimeSchedule> _windows;
    bool _isOnSchedule = false;
};

/// The zone that a person is in, or on its way to. Its graphs have the id in their variable "AssociatedZoneId".
class PeopleZoneAssociatedSubController
{
public:
    explicit PeopleZoneAssociatedSubController(TavrinPeopleController& person) : _person(person) {}

    /// May be none.
    TavrinZoneController* AssociatedZone() const;
    /// The queue of that zone, or none.
    QueueController* Queue() const;
    /// Frees the zone before it. None only frees.
    void AssociateZone(TavrinZoneController* zone);
    void FreeZone();
    /// Those behind move up. Freeing the zone does it too.
    void LeaveQueue();

private:
    TavrinPeopleController& _person;
    Ref<TavrinZoneController> _zone;
};

/// Somebody on the campus.
class TavrinPeopleController : public PeopleController
{
public:
    TavrinPeopleController(std::unique_ptr<TavrinPeopleModel> model, Container& services)
        : PeopleController(std::move(model), services)
    {}

    TavrinPeopleModel& Model() const { return static_cast<TavrinPeopleModel&>(PeopleController::Model()); }
    /// None while it is out of the world.
    TavrinPeopleView* View() const { return static_cast<TavrinPeopleView*>(BaseView()); }

    IQueueEventsListener& QueueListener() { return _queue; }
    PeopleSlotSubController& Slot() { return _slot; }
    PeopleScheduleSubController& Schedule() { return _schedule; }
    PeopleZoneAssociatedSubController& ZoneAssociated() { return _zoneAssociated; }

    const PeopleAnimationCullingSubController& AnimationCulling() const { return _animationCulling; }

    /// What picks the set of its looks, besides its type.
    virtual std::pair<eRarityType, eStatType> GetVisualKind() const
    {
        return {eRarityType::Unknown, eStatType::Science};
    }
    /// Its look as two digits or more. Draws look and name, if it has none yet and its row doesn't fix the look.
    std::string GetVisualSuffix();
    void RestartFSM() { SendEvent(PeopleConstants::RESTART_EVENT); }
    void StartThinking();
    void StopThinking();

protected:
    void DisposeInternal() override;
    void SpawnInWorldInternal() override;
    void DespawnFromWorldInternal() override;

private:
    PeopleQueueSubController _queue{*this};
    PeopleSlotSubController _slot{*this};
    PeopleScheduleSubController _schedule{*this};
    PeopleZoneAssociatedSubController _zoneAssociated{*this};
    PeopleAnimationCullingSubController _animationCulling{*this};
};
} // namespace Quendel
