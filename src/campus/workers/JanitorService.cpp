/*
 * Answers both sides of handing out janitor work: which pieces are open, and who or what is
 * nearest. Nothing is cached or reserved here; each call filters the systems' current lists again,
 * so an answer holds just until somebody takes the slot or the job. Locking and assigning are left
 * to the caller.
 */
#include "campus/workers/JanitorService.h"

#include "campus/workers/WorkersSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/LeastOf.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>

namespace Quendel
{
namespace
{
// Measures the straight line, not the path to be walked. Both the janitor and the slot need a
// view.
float WayTo(const JanitorController& janitor, const SlotController& slot)
{
    return glm::distance(janitor.View()->Position(), slot.View()->Position());
}
} // namespace

void JanitorService::Inject(Container& container)
{
    container.Fill(_workers, _garbage, _zones);
}

SlotController* JanitorService::SlotUnder(const GarbageController& garbage)
{
    // Gives none if the garbage lies on something other than a SlotController.
    return dynamic_cast<SlotController*>(garbage.Slot());
}

std::vector<JanitorController*> JanitorService::IdleJanitors() const
{
    std::vector<JanitorController*> idle = _workers->Janitors();
    // A janitor without a view has no position to measure from, so it is left out even if it has
    // no work.
    std::erase_if(idle, [](const JanitorController* janitor) { return !janitor->View() || !janitor->IsIdle(); });
    return idle;
}

std::vector<TavrinZoneController*> JanitorService::PendingBrokenZones() const
{
    return _zones->Find<TavrinZoneController>([](TavrinZoneController& zone) {
        // Asking for a free slot drops a zone whose repair places are all taken.
        return zone.Repairs().IsBroken() && zone.IsBuilt() && !zone.IsBuilding() &&
            zone.Slots().HasSlot(FreeSlotOf(eSlotType::Repair));
    });
}

std::vector<GarbageController*> JanitorService::PendingDirtyGarbage() const
{
    return _garbage->Find([](const GarbageController& garbage) {
        // Clean garbage gets no slot, and no slot means no zone, so one test of zone at the end
        // covers all three cases. ClosestGarbage relies on the slot and view being checked here.
        const SlotController* slot = garbage.IsDirty() ? SlotUnder(garbage) : nullptr;
        const auto* zone = slot ? dynamic_cast<const TavrinZoneController*>(&slot->OwnerZone()) : nullptr;
        return zone && slot->View() && slot->IsFree() && zone->IsBuilt() && !zone->IsBuilding();
    });
}

std::vector<TavrinZoneController*> JanitorService::FreeJanitorZones() const
{
    return _zones->Find<TavrinZoneController>([](const TavrinZoneController& zone) {
        // The slot need not be free, so several janitors may be sent to the same building.
        return zone.Model().row.groupType == TavrinZonesConstants::CONTAINER_GROUP_TYPE && !zone.IsBuilding() &&
            zone.Slots().HasSlot(SlotOf(eSlotType::Janitor));
    });
}

JanitorController* JanitorService::ClosestIdleJanitor(const SlotController* slot) const
{
    return slot && slot->View() ? ClosestPerson(slot->View()->Position(), IdleJanitors()) : nullptr;
}

JanitorController* JanitorService::ClosestIdleJanitor(const TavrinZoneController& brokenZone) const
{
    return ClosestIdleJanitor(brokenZone.Slots().FindSlot(FreeSlotOf(eSlotType::Repair)));
}

JanitorController* JanitorService::ClosestIdleJanitor(const GarbageController& garbage) const
{
    return ClosestIdleJanitor(SlotUnder(garbage));
}

SlotController* JanitorService::ClosestBrokenZoneSlot(const JanitorController& janitor) const
{
    // Compares single slots rather than zones: if one zone has free slots at distances 12 and 5
    // and another has one at 7, the slot at 5 wins.
    std::vector<SlotController*> slots;
    for (const TavrinZoneController* zone : PendingBrokenZones())
        std::ranges::copy(zone->Slots().FindSlots(FreeSlotOf(eSlotType::Repair)), std::back_inserter(slots));
    return LeastOf(slots, [&](auto* slot) { return WayTo(janitor, *slot); });
}

GarbageController* JanitorService::ClosestGarbage(const JanitorController& janitor) const
{
    return LeastOf(PendingDirtyGarbage(), [&](auto* spot) { return WayTo(janitor, *SlotUnder(*spot)); });
}
} // namespace Quendel
