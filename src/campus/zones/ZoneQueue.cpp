/*
 * Holds the line in front of a zone and decides when its first visitor may enter. Binding a view
 * creates the queue together with a condition, and each attempt to dequeue asks that condition,
 * which may search the zone and its children for free slots.
 */
#include "campus/zones/ZoneQueue.h"

#include "campus/zones/TavrinZoneController.h"
#include "world/queues/Queue.h"

namespace Quendel
{
namespace
{
void GetSlotsInHierarchy(
    const TavrinZoneController& zone, const SlotFilter& filter, std::vector<SlotController*>& found)
{
    // An unusable zone ends the search for its whole branch: usable rooms inside it are not
    // reached either.
    if (!zone.IsUsable())
        return;
    std::ranges::copy(zone.Slots().FindSlots(filter), std::back_inserter(found));
    for (const TavrinZoneController* child : zone.Children())
        GetSlotsInHierarchy(*child, filter, found);
}
} // namespace

std::vector<SlotController*> AreThereFreeSlotsQueueConditionsController::GetFreeSlots(eSlotType type) const
{
    std::vector<SlotController*> found;
    GetSlotsInHierarchy(_zone, FreeSlotOf(type), found);
    return found;
}

bool CanteenConditionController::IsServePositionAvailable() const
{
    return std::ranges::any_of(GetFreeSlots(eSlotType::ReceiveFood), &SlotController::HasDependenciesReady);
}

ZoneQueueSubController::ZoneQueueSubController() = default;
ZoneQueueSubController::~ZoneQueueSubController() = default;

void ZoneQueueSubController::BindView(
    QueueView& view, bool open, std::unique_ptr<ZoneQueueConditionsController> condition)
{
    // The old queue is closed before its condition and then the queue itself are replaced.
    UnbindView();
    _condition = std::move(condition);
    _queue = std::make_unique<QueueController>(QueueModel(view.Capacity(), MAX_QUEUE_TIME_OUT), view);
    if (open)
        _queue->Open();
}

void ZoneQueueSubController::UnbindView()
{
    if (_queue)
        _queue->Close();
    _queue.reset();
}

void ZoneQueueSubController::TryToDequeue()
{
    // The queue is tested first, since the condition stays behind after an unbind and is null
    // before the first bind. One call admits one visitor at most.
    if (!_queue || !_queue->IsOpen() || _queue->QueueCount() == 0 || !_condition->ShouldDequeue())
        return;
    _queue->Dequeue();
    _queue->AdvanceQueue();
}

void ZoneQueueSubController::Tick(float seconds)
{
    if (_queue)
        _queue->Tick(seconds);
}
} // namespace Quendel
