#include "campus-game/city/CityListener.h"
#include "campus-game/economy/CampusMeans.h"
#include "campus-game/save/PersistentModelGeneratorService.h"
#include "campus-game/time/TavrinAwayTimeService.h"
#include "campus-game/time/TimeEventsListener.h"
#include "campus-game/zones/ZoneSelectService.h"
#include "campus-game/zones/ZonesEventsListener.h"
#include "campus/people/CampusPopulation.h"
#include "campus/zones/CampusZones.h"
#include "core-runtime/timed-jobs/TimedJobs.h"
#include "engine/objects/GameObject.h"
#include "game-data/currency/GemsController.h"

namespace Quendel
{
namespace
{
/// Joins the modules of the campus: each with its services, then with what it needs of the game. They live as long as
/// the scene Game, so a restart begins with new ones.
class GameSceneInstaller : public Component
{
    void Install(Container& container) override
    {
        container.Bind<TimeService>();
        container.Bind<TimedJobsSystem>();
        container.Bind<TimeEventsListener, ITimeEventsListener>();

        container.Bind<AwayService>();
        container.Bind<TavrinAwayTimeService, IAwayTimeService>();

        InstallSave(container);
        container.Bind<PersistentModelGeneratorService, IPersistentModelGeneratorService, ICityPersistentDataService>();

        container.Bind<CurrencyService>();
        container.Bind<GemsController>();
        container.Bind<MoneyCurrencyCapacityProvider, ICurrencyCapacityProvider>();

        InstallCampusZones(container);
        container.Bind<CityListener, ICityEventListener>();
        container.Bind<CityProgressService, ICityProgressService>();
        container.Bind<CampusMeans, IZoneRequirementsProvider>();
        container.Bind<TavrinZonesEventsListenerProxy, IZonesEventsListenerProxy>();

        container.Bind<SelectService>();
        container.Bind<SelectServiceEventsListener, ISelectServiceEventsListener>();
        container.Bind<ZoneSelectService>();

        InstallCampusPeople(container);
    }
};

const Registered<GameSceneInstaller> gameSceneInstaller;
} // namespace
} // namespace Quendel
