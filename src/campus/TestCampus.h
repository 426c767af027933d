#pragma once

#include "campus/city/TavrinCityModel.h"
#include "campus/save/TestSave.h"
#include "campus/zones/CampusZones.h"
#include "campus/zones/TavrinZoneController.h"
#include "campus/zones/ZonePersistence.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/formats/DurationFormat.h"
#include "core-runtime/time/TimeService.h"
#include "engine/TestEngine.h"
#include "engine/data/Json.h"
#include "game-data/GameStaticModel.h"
#include "server-client/ServerTimeController.h"
#include "world/city/CitySystem.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
/// The real campus with its zones, and no more game around it than they need. Bind what else the test wants, then
/// Start.
class TestCampus : public TestEngine, public Referable, public ICityEventListener, public ICityPersistentDataService
{
public:
    using Saved = CityPersistentModel<TavrinZonePersistentModel>;

    explicit TestCampus(const TestSetup& setup = TestSetup()) : TestEngine(setup)
    {
        InstallMessageBus(services);
        services.Bind<GameStaticModel>();
        services.Bind<DurationFormat>();
        services.Bind<TimeService>();
        services.Bind<TimedJobsSystem>();
        InstallCity(services);
        InstallCampusZones(services);
        services.BindInstance<ICityEventListener>(*this);
        services.BindInstance<ICityPersistentDataService>(*this);
    }

    /// Loads the city: from what Save gave, or as in a new game. From then on each frame ticks clock, zones and jobs.
    void Start(const std::string& saved = "{}")
    {
        _saved = saved;
        ReadStaticData();
        auto& cities = services.Get<CitySystem>();
        cities.Initialize();
        const Running loading = frames.Start(this, cities.LoadCity(1, &scenes.Root()));
        ASSERT_TRUE(PlayUntil([&] { return !loading; }));
        auto& time = services.Get<TimeService>();
        time.onGameMinuteElapsed.Call(this, [this](int unifiedTime) { Garbage().OnGameMinuteElapsed(unifiedTime); });
        time.onGameDayElapsed.Call(this, [this](int) { Garbage().OnGameDayElapsed(); });
        frames.On(Frames::Components, this, [this](float seconds) { Tick(seconds); });
    }
    /// With the zones of that save.
    void Start(TestSave save) { Start(ToJson(save.City())); }

    std::string Save()
    {
        Saved saved;
        saved.zones = services.Get<TavrinZonePersistenceService>().Save();
        return ToJson(saved);
    }

    ZonesSystem& Zones() { return services.Get<ZonesSystem>(); }
    GarbageSystem& Garbage() { return services.Get<GarbageSystem>(); }
    TavrinZoneController& Zone(std::string_view id)
    {
        return *Ref<TavrinZoneController>(Zones().Find<TavrinZoneController>(id));
    }

private:
    void ReadStaticData()
    {
        JsonValue bundle;
        for (const std::string section : {"avatars", "cities", "zones", "garbages", "stats"})
            bundle[section] = JsonValue::Parse(files.Find("static-data/" + section + ".json").value());
        FromJsonValue(bundle, services.Get<GameStaticModel>());
    }

    void BeforeCitySceneLoaded(CityController& city) override { Garbage().LoadGarbage(city.Model().staticModel.id); }

    bool TryLoadPersistentModel() override
    {
        Saved saved;
        FromJson(_saved, saved);
        services.Get<TavrinZonePersistenceService>().Load(saved.zones);
        return !saved.zones.empty();
    }

    void Tick(float seconds)
    {
        services.Get<TimeService>().Tick(seconds);
        Zones().Tick(seconds);
        services.Get<TimedJobsSystem>().Tick(seconds);
        if (const int second = static_cast<int>(frames.Seconds()); std::exchange(_second, second) != second)
            services.Get<MessageBus>().Notify(ServerTimeController::SecondElapsedEvent{second}); // moves the queues
    }

    std::string _saved;
    int _second = 0;
};
} // namespace Quendel
