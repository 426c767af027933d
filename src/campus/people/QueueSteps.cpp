#include "campus/people/PeopleControllerAction.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Log.h"

// The steps by which a person waits before its zone. The queue itself walks the person to its place, and sends
// QUEUE_POSITION, QUEUE_FINISH, QUEUE_TIMEOUT and QUEUE_CLOSE.
namespace Quendel
{
namespace
{
class IsQueueFull : public ConditionalPeopleControllerAction
{
    bool Condition() override
    {
        const QueueController* queue = Person().ZoneAssociated().Queue();
        if (!queue)
            LogError("The assigned zone for this fsm must have a queue.");
        return !queue || queue->IsFull();
    }
};
const RegisteredStep<IsQueueFull> isQueueFull;

/// Never finishes. Sends `exceptionEvent` if there is no queue, or it is closed or full.
class EnterQueueOfAssignedZone : public PeopleControllerAction
{
    void Describe(Fields& fields) override { fields("exceptionEvent", _exceptionEvent); }

    void OnEnter() override
    {
        _queue = Person().ZoneAssociated().Queue();
        IQueueEventsListener& person = Person().QueueListener();
        if (_queue && _queue->IsEnqueued(person))
            return;
        if (_queue && _queue->IsOpen() && !_queue->IsFull())
            _queue->Enqueue(person);
        else
            SendToPerson(_exceptionEvent);
    }

    void OnUpdate(float) override
    {
        if (_queue && !_queue->IsOpen())
            SendToPerson(PeopleConstants::QUEUE_CLOSE);
    }

    std::string _exceptionEvent;
    Ref<QueueController> _queue;
};
const RegisteredStep<EnterQueueOfAssignedZone> enterQueueOfAssignedZone;

/// Never finishes.
class WaitInQueueOfAssignedZone : public PeopleControllerAction
{
    void OnEnter() override { _queue = Person().ZoneAssociated().Queue(); }

    void OnUpdate(float) override
    {
        if (!_queue || !_queue->IsOpen())
            SendToPerson(PeopleConstants::QUEUE_CLOSE);
    }

    Ref<QueueController> _queue;
};
const RegisteredStep<WaitInQueueOfAssignedZone> waitInQueueOfAssignedZone;

/// Lets the first of the queue in now, if the zone allows it, rather than at the next full second.
class TryToDequeueInAssignedZone : public InstantPeopleControllerAction
{
    void Do() override
    {
        if (TavrinZoneController* zone = Zone())
            zone->Queue().TryToDequeue();
    }
};
const RegisteredStep<TryToDequeueInAssignedZone> tryToDequeueInAssignedZone;
} // namespace
} // namespace Quendel
