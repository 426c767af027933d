/*
 * Finishes the running job with a given id, be it a zone under construction or the research that
 * is levelling, from a list gathered anew on each call.
 */
#include "campus-game/GemsJobs.h"

#include "campus/builders/Construction.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>

namespace Quendel
{
bool GemsJobs::Finish(const std::string& id)
{
    std::vector<GemsJob> running;
    for (auto* zone : Get<ZonesSystem>().Find<TavrinZoneController>([](auto& it) { return it.Build().IsBuilding(); }))
        running.push_back(JobOf(*zone));
    if (InvestigationController* research = Get<InvestigationSystem>().IsAnyInvestigationLeveling())
        running.push_back(JobOf(*research));

    // Zones come first in the list, so a zone would win over a research of the same id. An id
    // whose job is no longer running gives false.
    const auto job = std::ranges::find(running, id, &GemsJob::id);
    if (job == running.end())
        return false;
    job->finish();
    return true;
}
} // namespace Quendel
