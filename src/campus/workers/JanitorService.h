#pragma once

#include "campus/workers/JanitorController.h"

namespace Quendel
{
class GarbageSystem;
class PeopleSystem;

/// Finds the janitors' work, and who is nearest to it. Of two that are equally near, the first wins.
class JanitorService : public Service
{
public:
    /// Those in the world.
    std::vector<JanitorController*> IdleJanitors() const;
    /// Dirty, in a zone that can be entered, and nobody is on the way to it.
    std::vector<GarbageController*> PendingDirtyGarbage() const;

    // Each may be none.
    JanitorController* ClosestIdleJanitor(const GarbageController& garbage) const;
    GarbageController* ClosestGarbage(const JanitorController& janitor) const;
    /// The slot on which the spot lies.
    static SlotController* SlotOf(const GarbageController& garbage);

private:
    void Inject(Container& container) override;

    PeopleSystem* _people = nullptr;
    GarbageSystem* _garbage = nullptr;
};
} // namespace Quendel
