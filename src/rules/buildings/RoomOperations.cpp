/*
 * Both entry points run the same routine and differ only in the controller method they pass as the
 * production step. The step changes the room's stored units itself; the workers' bonus is then
 * computed from what it returned and put on top, up to the storage of the room's level. The result
 * is measured on the stored units, before against after, and not summed from the two parts.
 */
#include "rules/buildings/RoomOperations.h"

#include "rules/Numbers.h"
#include "rules/buildings/BuildingsController.h"

#include <cmath>

namespace Quendel::RoomOperations
{
namespace
{
using ProductionStep = int (BuildingsController::*)(const std::string& id, bool recordOperation);

int ProduceWithWorkers(
    BuildingsController& controller, ProductionStep step, const std::string& id, const std::vector<Worker>& workers)
{
    if (id.empty())
        return 0;
    const auto room = controller.GetData(id);
    if (!room)
        return -1;
    // A room at level -1 is still in its first construction and has nothing to produce with.
    if (room->bIsBuilding == 1 || room->level < 0)
        return 0;

    // This has to be read before the step runs, because the step already adds to the stored units.
    const int before = room->storedResources;
    const int produced = std::max(0, (controller.*step)(id, true)); // a lack of room takes nothing away
    const auto row = controller.GetTemplate(room->templateId);
    if (!row)
        return -1;

    double share = 0;
    // The shares are added, not multiplied: two workers of 0.25 give 0.5. If the step made 7
    // units, the bonus is 3.5, rounded down to 3.
    for (const Worker& worker : workers)
        share += worker.production_boost_factor;
    const int storage = AtLevel(row->resource_storage, ClampedTo(row->resource_production, room->level));
    room->storedResources = std::min(storage, SaturatedInt(room->storedResources + std::floor(share * produced)));
    // In the combined case, units that the step put in the warehouse are missing from this
    // difference, though they did count towards the bonus.
    return room->storedResources - before;
}
} // namespace

int ProduceResources(BuildingsController& controller, const std::string& building, const std::vector<Worker>& workers)
{
    return ProduceWithWorkers(controller, &BuildingsController::ProduceResources, building, workers);
}

int ProduceResourcesCombined(
    BuildingsController& controller, const std::string& building, const std::vector<Worker>& workers)
{
    return ProduceWithWorkers(controller, &BuildingsController::ProduceCombinedResources, building, workers);
}
} // namespace Quendel::RoomOperations
