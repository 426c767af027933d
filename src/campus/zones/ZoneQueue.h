#pragma once

#include "campus/zones/TavrinSlotView.h"

namespace Quendel
{
class QueueController;
class QueueView;
class TavrinZoneController;

/// Says whether the first of a zone's queue may come in. This one always does.
class ZoneQueueConditionsController
{
public:
    virtual ~ZoneQueueConditionsController() = default;
    virtual bool ShouldDequeue() const { return true; }
};

/// Only while a slot of the type is free.
class AreThereFreeSlotsQueueConditionsController : public ZoneQueueConditionsController
{
public:
    AreThereFreeSlotsQueueConditionsController(TavrinZoneController& zone, eSlotType type) : _zone(zone), _type(type) {}

    bool ShouldDequeue() const override { return !GetFreeSlots(_type).empty(); }
    /// Of the zone and those in it, as far as they are usable.
    std::vector<SlotController*> GetFreeSlots(eSlotType type) const;

private:
    TavrinZoneController& _zone;
    eSlotType _type;
};

/// Only while a seat is free, and food can be picked up somewhere.
class CanteenConditionController : public AreThereFreeSlotsQueueConditionsController
{
public:
    explicit CanteenConditionController(TavrinZoneController& zone)
        : AreThereFreeSlotsQueueConditionsController(zone, eSlotType::Use)
    {}

    bool ShouldDequeue() const override { return IsTablePositionAvailable() && IsServePositionAvailable(); }
    bool IsTablePositionAvailable() const { return !GetFreeSlots(eSlotType::Use).empty(); }
    bool IsServePositionAvailable() const;
};

/// The line in front of a zone, if its view has one.
class ZoneQueueSubController
{
public:
    /// The seconds after which somebody who waits is told that it takes long.
    static constexpr float MAX_QUEUE_TIME_OUT = 10;

    ZoneQueueSubController();
    ~ZoneQueueSubController();

    void BindView(QueueView& view, bool open, std::unique_ptr<ZoneQueueConditionsController> condition);
    /// Closes the queue, and drops it.
    void UnbindView();

    bool HasQueue() const { return _queue != nullptr; }
    /// None without a queue.
    QueueController* Controller() const { return _queue.get(); }

    /// Lets the first one in if the zone's condition allows it; the others move up.
    void TryToDequeue();
    void Tick(float seconds);

private:
    std::unique_ptr<QueueController> _queue;
    std::unique_ptr<ZoneQueueConditionsController> _condition;
};
} // namespace Quendel
