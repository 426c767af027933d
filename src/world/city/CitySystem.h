#pragma once

#include "engine/objects/Service.h"
#include "engine/time/Routine.h"
#include "world/city/CityModel.h"

#include <map>

namespace Quendel
{
class CityController;
class GameStaticModel;
class ITimeScheduled;
class Scene;
class Scenes;
class TimeService;
class ZonesSystem;

/// A component on the object of the city's scene that is tagged "CityView".
class ICityView
{
public:
    virtual ~ICityView() = default;
    virtual std::vector<ITimeScheduled*> TimeScheduledElements() const = 0;
    virtual void Initialize() {}
    /// Points the camera at the city's first view.
    virtual void SetupCameraBounds() {}
};

// What a game may bind to take part in the loading. Each is optional.

/// The game's own steps of the loading. They are no events, because one that throws must end it.
class ICityEventListener
{
public:
    virtual ~ICityEventListener() = default;
    /// It is the current city already; its scene and zones don't exist yet.
    virtual void BeforeCitySceneLoaded(CityController&) {}
    /// Zones and view exist, and the saved state is back.
    virtual void OnCitySceneLoaded(CityController&) {}
    virtual void BeforeCitySceneUnloaded(CityController&) {}
    virtual void OnCitySceneUnloaded(CityController&) {}
    virtual void OnCitySceneTick(float /*deltaTime*/) {}
};

class ICityPersistentDataService
{
public:
    virtual ~ICityPersistentDataService() = default;
    /// Restores the current city, whose zones exist. False if it set up a new one instead.
    virtual bool TryLoadPersistentModel() = 0;
};

class ICityProgressService
{
public:
    virtual ~ICityProgressService() = default;
    virtual bool IsCityUnlocked(int cityLevel) const = 0;
    virtual bool CanUnlockCity(int cityLevel) const = 0;
};

class ICityModelFactory
{
public:
    virtual ~ICityModelFactory() = default;
    /// Asked only for a city whose row exists.
    virtual std::unique_ptr<CityModel> Create(int level) = 0;
};

/// One city, loaded or not.
class CityController : public Service
{
public:
    explicit CityController(std::unique_ptr<CityModel> model) : _model(std::move(model)) {}

    CityModel& Model() const { return *_model; }
    /// None while it is not loaded, and if its scene has no view.
    ICityView* View() const { return _view; }
    /// "C01": the ids of its people's rows begin so.
    std::string CityCode() const;

private:
    friend class CitySystem;

    void Inject(Container& container) override;
    Routine InitializeScene(Ref<GameObject> below);
    void SetUpView();
    void DisposeScene();

    std::unique_ptr<CityModel> _model;
    Scenes* _scenes = nullptr;
    ZonesSystem* _zones = nullptr;
    TimeService* _time = nullptr;
    ICityEventListener* _listener = nullptr;
    ICityPersistentDataService* _persistentData = nullptr;

    Ref<Scene> _scene;
    Ref<ICityView> _view;
};

/// The cities of the static data, numbered from 1, of which one is loaded at a time.
class CitySystem : public Service
{
public:
    /// Once the static data is there, and before LoadCity.
    void Initialize();
    /// Unloads the current city, with its zones, and forgets all cities.
    void Dispose();
    void Tick(float deltaTime);

    /// Replaces the current city. Its scene goes below the object, so that it uses the services of that one's scene.
    /// An unknown number is logged, and changes nothing. Await one call before the next.
    Routine LoadCity(int cityLevel, Ref<GameObject> below);

    /// By their numbers.
    const std::map<int, std::unique_ptr<CityController>>& Cities() const { return _cities; }
    /// Each may be none.
    CityController* CurrentLoadedCity() const { return _current; }
    CityController* CityToLoad() const { return _toLoad; }
    CityController* FindCity(int cityLevel) const;

    void SetCityToLoad(int cityLevel);
    bool IsCurrentCity(int cityLevel) const { return _current && _current->Model().level == cityLevel; }
    /// Without a progress service every city is unlocked.
    bool IsCityUnlocked(int cityLevel) const { return !_progress || _progress->IsCityUnlocked(cityLevel); }
    bool CanUnlockCity(int cityLevel) const { return _progress && _progress->CanUnlockCity(cityLevel); }

private:
    void Inject(Container& container) override;
    void AddCity(int cityLevel);
    void UnloadCurrent();

    Container* _services = nullptr;
    GameStaticModel* _staticModel = nullptr;
    ICityProgressService* _progress = nullptr;

    std::map<int, std::unique_ptr<CityController>> _cities;
    Ref<CityController> _current;
    Ref<CityController> _toLoad;
};
} // namespace Quendel
