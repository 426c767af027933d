#pragma once

#include "campus/workers/JanitorController.h"

namespace Quendel
{
class GarbageSystem;
class WorkersSystem;
class ZonesSystem;

/// Finds the janitors' work, and who is nearest to it. Of two that are equally near, the first wins.
class JanitorService : public Service
{
public:
    std::vector<JanitorController*> IdleJanitors() const;
    /// Broken, with a free place to repair them from, and on no building site.
    std::vector<TavrinZoneController*> PendingBrokenZones() const;
    /// Dirty, in a zone that can be entered, and nobody is on the way to it.
    std::vector<GarbageController*> PendingDirtyGarbage() const;
    /// The buildings that have a place for a janitor without work, and are no building site.
    std::vector<TavrinZoneController*> FreeJanitorZones() const;

    // Each may be none.
    JanitorController* ClosestIdleJanitor(const TavrinZoneController& brokenZone) const;
    JanitorController* ClosestIdleJanitor(const GarbageController& garbage) const;
    SlotController* ClosestBrokenZoneSlot(const JanitorController& janitor) const;
    GarbageController* ClosestGarbage(const JanitorController& janitor) const;
    /// The slot on which the spot lies.
    static SlotController* SlotUnder(const GarbageController& garbage);

private:
    void Inject(Container& container) override;
    JanitorController* ClosestIdleJanitor(const SlotController* slot) const;

    WorkersSystem* _workers = nullptr;
    GarbageSystem* _garbage = nullptr;
    ZonesSystem* _zones = nullptr;
};
} // namespace Quendel
