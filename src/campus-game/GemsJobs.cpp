#include "campus-game/GemsJobs.h"

#include "campus/research/InvestigationSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "screens/popups/GemsSpentsInfoProviders.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
bool GemsJobs::Finish(const std::string& job)
{
    std::vector<std::unique_ptr<IGemsSpentsInfoProvider>> running;
    for (auto* zone : Get<ZonesSystem>().Find<TavrinZoneController>([](auto& zone) { return zone.IsBuilding(); }))
        running.push_back(std::make_unique<ZoneGemsSpentsInfoProvider>(*zone));
    if (InvestigationController* research = Get<InvestigationSystem>().IsAnyInvestigationLeveling())
        running.push_back(std::make_unique<InvestigationGemsSpentsInfoProvider>(*research));

    for (const auto& candidate : running)
        if (candidate->Job() == job)
        {
            candidate->Finish();
            return true;
        }
    return false;
}
} // namespace Quendel
