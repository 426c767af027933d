/*
 * Declares to the container which services the campus has and which classes stand behind the
 * interfaces that features ask for. Install just binds: the order of use is settled elsewhere, by
 * GameSystem, which initializes and ticks the services, and by CityListener, which prepares some
 * of them around the loading of a city. The bindings belong to one scene, and GameSystem::Dispose
 * ends them by destroying it.
 */
#include "campus-game/CityListener.h"
#include "campus-game/GemsJobs.h"
#include "campus-game/MoneyCurrencyCapacityProvider.h"
#include "campus-game/PersistentModelGeneratorService.h"
#include "campus-game/TavrinAwayTimeService.h"
#include "campus/accounting/Accounting.h"
#include "campus/admission/Admission.h"
#include "campus/advice/BuildAdvice.h"
#include "campus/away/AwaySimulator.h"
#include "campus/bonuses/BonusSystem.h"
#include "campus/builders/Builders.h"
#include "campus/builders/Construction.h"
#include "campus/calendar/Calendar.h"
#include "campus/cards/CardsService.h"
#include "campus/city/TavrinCityModel.h"
#include "campus/competitions/CompetitionService.h"
#include "campus/draft/DraftSystem.h"
#include "campus/energy/Energy.h"
#include "campus/garbage/GarbageLevel.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/managers/Managers.h"
#include "campus/population/CampusPeople.h"
#include "campus/prestige/Prestige.h"
#include "campus/profile/PlayerInfo.h"
#include "campus/quests/QuestSystem.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/review/ReviewService.h"
#include "campus/schedule/Schedule.h"
#include "campus/shop/Shop.h"
#include "campus/spins/TeacherSpins.h"
#include "campus/statistics/Statistics.h"
#include "campus/stats/Stats.h"
#include "campus/students/StudentSystem.h"
#include "campus/tram/Tram.h"
#include "campus/tutorial/InputService.h"
#include "campus/tutorial/TavrinTutorialControllers.h"
#include "campus/video/VideoService.h"
#include "campus/vip/Vip.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/CampusZones.h"
#include "campus/zones/ZoneSelectService.h"
#include "core-runtime/time/TimeService.h"
#include "core-runtime/timed-jobs/TimedJobs.h"
#include "engine/objects/GameObject.h"
#include "screens/build/ZoneMenus.h"
#include "services/support/HelpshiftProvider.h"

namespace Quendel
{
namespace
{
/// The services of the campus. Each is made when it is first asked for, and lives as long as the scene Game, so a
/// restart begins with new ones.
class GameSceneInstaller : public Component
{
    // A binding starts nothing. A service that has to be set up or ticked also needs its lines in
    // GameSystem, or in CityListener if it depends on the city; bound here alone, it waits until
    // somebody asks for it.
    void Install(Container& container) override
    {
        // One line a feature, in any order.
        container.Bind<HelpshiftProvider>();
        container.Bind<ReviewService>();
        // Its clock stands still while a tutorial locks the flow of time, unlike TimedJobsSystem
        // below, which GameSystem ticks regardless.
        container.Bind<TimeService>();
        container.Bind<TimedJobsSystem>();
        container.Bind<VideoService>();
        // Set up by CityListener with the level of the city, and disposed of before the city's
        // scene is unloaded.
        container.Bind<VipService>();
        // GameSystem::Dispose asks for it once more to unlock the input, so it has to be there
        // until the scene goes.
        container.Bind<InputService>();
        container.Bind<BuildAdviceService>();
        container.Bind<TavrinQuestSystem>();
        container.Bind<TavrinGarbageLevelService>();
        container.Bind<PrestigeProvider>();
        container.Bind<BuildersService>();
        container.Bind<ConstructionService>();
        // From here on a feature gets the container itself and adds its own bindings, so a change
        // to what such a feature consists of belongs in its function and not in this list.
        InstallSave(container);
        InstallMoney(container);
        InstallStatistics(container);
        InstallBonuses(container);
        InstallResearch(container);
        InstallCards(container);
        InstallManagers(container);
        InstallShop(container);
        InstallEnergy(container);
        InstallAccounting(container);
        InstallAdmission(container);
        InstallCity(container);
        InstallCampusZones(container);
        InstallSelection(container);
        InstallZoneMenus(container);
        InstallCampusPeople(container);
        InstallProfile(container);
        InstallWorkers(container);
        InstallDraft(container);
        InstallSpins(container);
        InstallStudents(container);
        InstallGraduates(container);
        InstallCompetitions(container);
        InstallStats(container);
        InstallSchedule(container);
        InstallCalendar(container);
        InstallAway(container);
        InstallTram(container);
        InstallTutorials(container);

        // This floor's answers to what the features ask of it.
        container.Bind<TavrinAwayTimeService, IAwayTimeService>();
        // One class behind two interfaces.
        container.Bind<PersistentModelGeneratorService, IPersistentModelGeneratorService, ICityPersistentDataService>();
        // Answers from the current city and its rectorate, so it must not be asked for a capacity
        // before a city is loaded.
        container.Bind<MoneyCurrencyCapacityProvider, ICurrencyCapacityProvider>();
        // Bound without an interface, since GameSystem::Initialize asks for it by its class and
        // hands it to GemsController.
        container.Bind<GemsJobs>();
        container.Bind<CityListener, ICityEventListener>();
        // Calls every city unlocked and none unlockable.
        container.Bind<CityProgressService, ICityProgressService>();
    }
};

// The class is hidden in an unnamed namespace, so this constant is what makes it known outside.
const Registered<GameSceneInstaller> gameSceneInstaller;
} // namespace
} // namespace Quendel
