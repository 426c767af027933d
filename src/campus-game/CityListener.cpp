/*
 * Prepares the services of the campus around the loading of a city, in three hooks. What needs
 * just the city's model is initialized before the scene loads; what works on the loaded scene,
 * such as its manager views, waits until after. The last hook disposes of services before the
 * scene goes.
 */
#include "campus-game/CityListener.h"

#include "campus-game/GameSystem.h"
#include "campus/builders/Builders.h"
#include "campus/energy/Energy.h"
#include "campus/managers/ManagerView.h"
#include "campus/managers/Managers.h"
#include "campus/prestige/Prestige.h"
#include "campus/vip/Vip.h"
#include "campus/workers/ChefService.h"
#include "campus/zones/ZoneStatistics.h"
#include "campus/zones/ZoneWidgets.h"
#include "engine/objects/GameObject.h"
#include "engine/objects/Scenes.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/garbage/Garbage.h"

namespace Quendel
{
void CityListener::BeforeCitySceneLoaded(CityController& city)
{
    Get<EnergyService>().Initialize(city.Model().staticModel.id);
    Get<GarbageSystem>().LoadGarbage(city.Model().staticModel.id);
    Get<TavrinUISystem>().Initialize();
    Get<VipService>().Initialize(city.Model().level);
}

void CityListener::OnCitySceneLoaded(CityController&)
{
    // Needs the loaded scene, as the views are collected from its root.
    Get<ManagersService>().InitializeScene(Get<Scenes>().Root().FindAll<ManagerView>(Which::All));
    Get<BuildersService>().Initialize(Get<GameSystem>().object);
    Get<PrestigeProvider>().RefreshPrestige();
    Get<ChefDistributionService>().RedistributeChefsBetweenAllCantines();
    Get<ZoneStatistics>().RecreateZoneStatistics();
    Get<TavrinCommonService>().RefreshBuildableZones();
    Get<TavrinCommonService>().RefreshTeacherBubbles();
}

void CityListener::BeforeCitySceneUnloaded(CityController&)
{
    // Answers the Initialize in OnCitySceneLoaded, while that of VipService came before the scene
    // was loaded.
    Get<BuildersService>().Dispose();
    Get<VipService>().Dispose();
}
} // namespace Quendel
