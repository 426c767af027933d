#include "campus/workers/JanitorService.h"

#include "campus/people/PeoplePersistence.h"
#include "campus/zones/TavrinZoneController.h"
#include "world/people/PeopleSystem.h"

#include <algorithm>

namespace Quendel
{
namespace
{
float Distance(const JanitorController& janitor, const GarbageController& garbage)
{
    return glm::distance(janitor.View()->Position(), JanitorService::SlotOf(garbage)->View()->Position());
}
} // namespace

void JanitorService::Inject(Container& container)
{
    container.Fill(_people, _garbage);
}

SlotController* JanitorService::SlotOf(const GarbageController& garbage)
{
    return dynamic_cast<SlotController*>(garbage.Slot());
}

std::vector<JanitorController*> JanitorService::IdleJanitors() const
{
    std::vector<JanitorController*> idle;
    for (TavrinPeopleController* person : FindPeople(*_people, eTavrinPeopleType::Janitor))
        if (auto* janitor = dynamic_cast<JanitorController*>(person); janitor && janitor->View() && janitor->IsIdle())
            idle.push_back(janitor);
    return idle;
}

std::vector<GarbageController*> JanitorService::PendingDirtyGarbage() const
{
    return _garbage->Find([](const GarbageController& garbage) {
        const SlotController* slot = garbage.IsDirty() ? SlotOf(garbage) : nullptr;
        const auto* zone = slot ? dynamic_cast<const TavrinZoneController*>(&slot->OwnerZone()) : nullptr;
        return zone && slot->View() && slot->IsFree() && zone->IsBuilt() && !zone->IsBuilding();
    });
}

JanitorController* JanitorService::ClosestIdleJanitor(const GarbageController& garbage) const
{
    const std::vector<JanitorController*> idle = IdleJanitors();
    return idle.empty() ? nullptr
                        : std::ranges::min(idle, {}, [&](auto* janitor) { return Distance(*janitor, garbage); });
}

GarbageController* JanitorService::ClosestGarbage(const JanitorController& janitor) const
{
    const std::vector<GarbageController*> dirty = PendingDirtyGarbage();
    return dirty.empty() ? nullptr : std::ranges::min(dirty, {}, [&](auto* spot) { return Distance(janitor, *spot); });
}
} // namespace Quendel
