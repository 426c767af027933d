/*
 * Builds one controller for a city's static row and loads or unloads one city's scene at a time.
 * LoadCity finds the controller, unloads the old city, makes the new one current and awaits
 * InitializeScene, which loads the scene, creates zones, sets up the view and restores the saved
 * state, in that order. An optional listener is told before and after loading and unloading.
 * Initialize has to come before LoadCity, because only it fills the map of cities.
 */
#include "world/city/CitySystem.h"

#include "core-runtime/time/TimeService.h"
#include "core-runtime/utilities/SceneFinder.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/navigation/Pathfinder.h"
#include "game-data/GameStaticModel.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
const StaticSection<CityStaticModel> citiesSection("cities");

void CityController::Inject(Container& container)
{
    container.Fill(_scenes, _zones, _time);
    _listener = container.Find<ICityEventListener>();
    _persistentData = container.Find<ICityPersistentDataService>();
}

std::string CityController::CityCode() const
{
    return "C" + Padded(_model->level, 2);
}

Routine CityController::InitializeScene(Ref<GameObject> below)
{
    if (_listener)
        _listener->BeforeCitySceneLoaded(*this);
    const Ref<Scene> scene = &_scenes->StartLoading(_model->staticModel.sceneName, below);
    _scene = scene;
    // The local Ref becomes empty if the scene is destroyed, which ends the wait. This controller
    // may be gone by then too, so its members are not touched until the check below has passed.
    while (scene && !scene->IsLoaded())
        co_await NextFrame();
    if (!scene) // this controller may have gone with it
        throw std::runtime_error("The city's scene was broken or unloaded before it had loaded.");

    _zones->CreateZonesOf(*scene);
    SetUpView();
    // False also when no persistence service is bound, so a new game logs "Load failed!" in its
    // normal course.
    const bool wasSaved = _persistentData && _persistentData->TryLoadPersistentModel();
    LogInfo(wasSaved ? "#CITY# Loaded successfully!" : "#CITY# Load failed!");
    if (_listener)
        _listener->OnCitySceneLoaded(*this);
}

void CityController::SetUpView()
{
    _view = FindImplementationWithTag<ICityView>(*_scene, "CityView");
    if (!_view)
        return;
    _view->Initialize();
    _view->SetupCameraBounds();
    for (ITimeScheduled* element : _view->TimeScheduledElements())
        if (element)
            _time->Register(element);
}

void CityController::DisposeScene()
{
    // The elements come from the view, which lives in the scene, so they leave the time service
    // before the scene is destroyed.
    if (_view)
        for (ITimeScheduled* element : _view->TimeScheduledElements())
            _time->Unregister(element);
    if (_listener)
        _listener->BeforeCitySceneUnloaded(*this);
    _zones->Dispose();
    if (_scene)
        _scene->Destroy();
    if (_listener)
        _listener->OnCitySceneUnloaded(*this);
}

void CitySystem::Inject(Container& container)
{
    _services = &container;
    container.Fill(_staticModel);
    _progress = container.Find<ICityProgressService>();
}

void CitySystem::Initialize()
{
    Dispose();
    const int count = static_cast<int>(_staticModel->All<CityStaticModel>().size());
    // The rows must be numbered without gaps. With CITY_01, CITY_02 and CITY_04 the count is 3, so
    // city 3 is logged as missing and city 4 is never tried.
    for (int level = 1; level <= count; ++level)
        AddCity(level);
}

void CitySystem::AddCity(int cityLevel)
{
    const CityStaticModel* row = _staticModel->Find<CityStaticModel>(CityToId(cityLevel));
    if (!row)
    {
        LogError("Unable to create controller for city " + std::to_string(cityLevel) + ". No static model found.");
        LogError("Failed to create controller for city " + std::to_string(cityLevel));
        return;
    }
    ICityModelFactory* factory = _services->Find<ICityModelFactory>();
    // The plain model keeps a reference to the row, so the static data must outlive the cities.
    auto model = factory ? factory->Create(cityLevel) : std::make_unique<CityModel>(cityLevel, *row);
    _cities[cityLevel] = _services->Create<CityController>(std::move(model));
}

void CitySystem::Dispose()
{
    UnloadCurrent();
    _cities.clear();
}

void CitySystem::Tick(float deltaTime)
{
    // A city is current from the start of its loading, so the listener may get ticks before
    // OnCitySceneLoaded.
    if (_current && _current->_listener)
        _current->_listener->OnCitySceneTick(deltaTime);
}

Routine CitySystem::LoadCity(int cityLevel, Ref<GameObject> below)
{
    CityController* city = FindCity(cityLevel);
    if (!city)
    {
        LogError("No CityController for city " + std::to_string(cityLevel) + ". Ignoring LoadCity.");
        co_return;
    }
    UnloadCurrent();
    // Set before the loading starts, because restoring the saved state works on the current city.
    _current = city;
    co_await city->InitializeScene(below);
    // Comes last, when the new scene and its zones exist.
    _services->Get<Pathfinder>().Rebuild();
}

void CitySystem::UnloadCurrent()
{
    if (_current)
        _current->DisposeScene();
    // Cleared only after DisposeScene, so the listener still finds the city as the current one
    // while it is being unloaded.
    _current = nullptr;
}

CityController* CitySystem::FindCity(int cityLevel) const
{
    const auto found = _cities.find(cityLevel);
    return found == _cities.end() ? nullptr : found->second.get();
}

void CitySystem::SetCityToLoad(int cityLevel)
{
    if (CityController* city = FindCity(cityLevel))
        _toLoad = city;
    else
        LogError("No city level " + std::to_string(cityLevel) + " found.");
}
} // namespace Quendel
