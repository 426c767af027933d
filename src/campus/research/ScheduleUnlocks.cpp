/*
 * Answers which schedule features are open to the player, from the level of one research and from
 * the zones that are built; it stores no answer, so a change there counts at the next call.
 */
#include "campus/research/ScheduleUnlocks.h"

#include "campus/research/InvestigationSystem.h"
#include "campus/schedule/ScheduleType.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>

namespace Quendel
{
void TavrinScheduleUnlockedProvider::Inject(Container& container)
{
    container.Fill(_investigations, _zones);
}

bool TavrinScheduleUnlockedProvider::IsUserDefinedSchedulesUnlocked() const
{
    // A table without this research leaves the editor locked.
    const auto* editor = _investigations->Find(INVESTIGATION_EDITOR_SCHEDULE);
    return editor && editor->Model().IsUnlocked();
}

bool TavrinScheduleUnlockedProvider::IsScheduleUnlocked(eScheduleType type) const
{
    // Types other than extra are open from the start, and the zones aren't searched for them.
    return type != eScheduleType::extra || _zones->FindFirst<TavrinZoneController>(IsAllowedExtraTimeZone);
}

bool TavrinScheduleUnlockedProvider::IsAllowedExtraTimeZone(const TavrinZoneController& zone)
{
    return zone.IsBuilt() && std::ranges::count(TavrinZonesConstants::AllowedExtraTimeZoneTypes, zone.ZoneType()) > 0;
}
} // namespace Quendel
