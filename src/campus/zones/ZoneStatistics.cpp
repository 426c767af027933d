/*
 * Rebuilds the zone statistics from the zones themselves: the level of each, and for each type,
 * owner and level the number of zones that have reached it.
 */
#include "campus/zones/ZoneStatistics.h"

#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
/// Under whose id it is counted. A faculty is counted under its own.
std::string OwnerOf(const TavrinZoneController& zone)
{
    // The faculty goes before the direct parent, so rooms nested deeper in a faculty are counted
    // together.
    if (const FacultyController* faculty = ZoneStatsSubController::GetFaculty(zone))
        return faculty->Id();
    return zone.HasParent() ? zone.Parent()->Id() : "ROOT";
}
} // namespace

void ZoneStatistics::Inject(Container& container)
{
    container.Fill(_statistics, _zones);
}

void ZoneStatistics::RecreateZoneStatistics()
{
    std::map<std::string, int> counts;
    for (const TavrinZoneController* zone : _zones->Find<TavrinZoneController>())
    {
        _statistics->SetZoneGotLevel(zone->Id(), zone->Level());
        const std::string &type = zone->ZoneType(), owner = OwnerOf(*zone);
        // A zone counts for each level up to its own. Zones of one type and owner at levels 1, 2
        // and 2 give 3 for level 1 and 2 for level 2. The running count is written each time, and
        // the last write holds the total.
        for (int level = 1; level <= zone->Level(); ++level)
        {
            const int count = ++counts[TavrinStatisticsFacade::GenerateZonesGotLevelCountName(type, owner, level)];
            _statistics->SetZonesGotLevelCount(type, owner, level, count);
        }
    }
}
} // namespace Quendel
