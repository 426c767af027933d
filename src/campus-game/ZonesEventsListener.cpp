#include "campus-game/Wiring.h"
#include "campus/city/TavrinCityModel.h"
#include "campus/people/CampusPopulation.h"
#include "campus/zones/TavrinZoneController.h"
#include "world/city/CitySystem.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
/// What a started and a finished construction bring. Both also come while a campus is loaded.
class ZonesEventsListener : public Wiring<Component>
{
    void Awake() override
    {
        const auto asCampusZone = [this](auto steps) {
            return [this, steps](ZoneController& zone) { (this->*steps)(static_cast<TavrinZoneController&>(zone)); };
        };
        Get<ZonesSystem>().onZoneBuildStarted.Call(this, asCampusZone(&ZonesEventsListener::OnZoneBuildStarted));
        Get<ZonesSystem>().onZoneBuildFinished.Call(this, asCampusZone(&ZonesEventsListener::OnZoneBuildFinished));
    }

    void OnZoneBuildStarted(TavrinZoneController& zone) { Get<CampusPopulation>().SendOutOf(zone); }

    void OnZoneBuildFinished(TavrinZoneController& zone)
    {
        City().UpdateStudentCap();
        zone.View()->PlayBuildingFinishedEffect();
    }

    TavrinCityModel& City() { return static_cast<TavrinCityModel&>(Get<CitySystem>().CurrentLoadedCity()->Model()); }
};

const Registered<ZonesEventsListener> zonesEventsListener;
} // namespace
} // namespace Quendel
