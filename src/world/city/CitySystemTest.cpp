/*
 * Loads small cities through CitySystem in a test village and checks in which order its callbacks
 * come. The fixture writes two scene files and the static data, binds itself as event listener and
 * as persistence service, and notes each callback in one string together with the zone count. Load
 * plays frames until loading ends and hands that string over, so a test compares a whole run with
 * one literal.
 */
#include "world/city/CitySystem.h"

#include "world/zones/TestVillage.h"

namespace Quendel
{
namespace
{
/// On all day.
struct VillageBell : Component, ITimeScheduled
{
    const std::vector<TimeSchedule>& Schedule() const override { return hours; }
    bool IsOnSchedule() const override { return rings; }
    void OnTimeScheduleStart(int) override { rings = true; }
    void OnTimeScheduleFinish(int) override { rings = false; }

    std::vector<TimeSchedule> hours{{0, 2400}};
    bool rings = false;
};
const Registered<VillageBell> villageBell;

struct VillageView : Component, ICityView
{
    std::vector<ITimeScheduled*> TimeScheduledElements() const override { return object.FindAll<ITimeScheduled>(); }
};
const Registered<VillageView> villageView;

struct Cities : testing::Test, Referable, ICityEventListener, ICityPersistentDataService
{
    Cities()
    {
        village.log.expectsErrors = true;
        village.files.Write("scenes/Village.xml", R"(<Scene><House id="A" initialLevel="1"/></Scene>)");
        village.files.Write("scenes/Ruin.xml", R"(<Scene><NoSuchThing/></Scene>)");
        // City 2 has no row on purpose, and OTHER yields no city, so two cities are expected.
        village.SetStaticData(R"({"cities": {
            "CITY_01": {"sceneName": "Village"}, "CITY_03": {"sceneName": "Ruin"}, "OTHER": {}}})");
        village.services.Bind<CitySystem>();
        village.services.BindInstance<ICityEventListener>(*this);
        village.services.BindInstance<ICityPersistentDataService>(*this);
        cities = &village.services.Get<CitySystem>();
        cities->Initialize();
    }

    /// What happens, each with the number of zones at that moment.
    std::string Load(int level)
    {
        // The loading runs over several frames if it needs them. Taking the text empties it, so a
        // second Load in a test reports its own events alone.
        const Running loading = village.frames.Start(this, cities->LoadCity(level, &village.scenes.Root()));
        EXPECT_TRUE(village.PlayUntil([&] { return !loading; }));
        return std::exchange(heard, "");
    }

    void Hear(const std::string& what) { heard += what + std::to_string(village.Zones().All().size()) + " "; }
    void BeforeCitySceneLoaded(CityController&) override { Hear("loading"); }
    void OnCitySceneLoaded(CityController&) override { Hear("loaded"); }
    void BeforeCitySceneUnloaded(CityController&) override { Hear("unloading"); }
    void OnCitySceneUnloaded(CityController&) override { Hear("unloaded"); }
    bool TryLoadPersistentModel() override
    {
        Hear("restore");
        // Nothing is restored, so the zones keep the levels that the scene gives them.
        return false;
    }

    TestVillage village;
    CitySystem* cities = nullptr;
    std::string heard;
};

TEST_F(Cities, LoadingACityAgainBeginsWithFreshZones)
{
    // The one House is counted from "restore" on: zones exist before saved data is asked for.
    EXPECT_EQ(Load(1), "loading0 restore1 loaded1 ");
    EXPECT_EQ(cities->CurrentLoadedCity()->CityCode(), "C01");
    // Moves the zone off its initial level 1. Otherwise the check after the second loading would
    // also pass with the old zone.
    village.Zone("A").Build().LevelUpInstantly();

    EXPECT_EQ(Load(1), "unloading1 unloaded0 loading0 restore1 loaded1 ");
    EXPECT_EQ(village.Zone("A").Level(), 1);
    EXPECT_EQ(village.scenes.Root().FindAll<ZoneView>().size(), 1u);
}

TEST_F(Cities, TheClockDrivesTheElementsOfTheCitysViewAndOfItsZonesScenery)
{
    // One bell lies below the view and one inside the house, outside the view, so a count of 2
    // needs both ways of finding them.
    village.files.Write("scenes/Village.xml", R"(<Scene>
        <VillageView tag="CityView"><VillageBell/></VillageView>
        <House id="A"><VillageBell name="Hut_00"/></House></Scene>)");
    Load(1);
    village.services.Get<TimeService>().Tick(20);
    EXPECT_EQ(std::ranges::count_if(village.scenes.Root().FindAll<VillageBell>(), &VillageBell::rings), 2);
}

TEST_F(Cities, ACityWithoutARowIsLeftOutAndChangesNothing)
{
    EXPECT_TRUE(village.log.Has("Unable to create controller for city 2. No static model found."));
    EXPECT_EQ(cities->Cities().size(), 2u);
    Load(1);
    // An empty text means that city 1 was not even unloaded.
    EXPECT_EQ(Load(2), "");
    EXPECT_TRUE(village.log.Has("No CityController for city 2. Ignoring LoadCity."));
    EXPECT_TRUE(cities->IsCurrentCity(1));
}

TEST_F(Cities, ABrokenSceneEndsTheLoadingBeforeAnythingIsRestored)
{
    // Neither "restore" nor "loaded" follows, yet Load still sees the loading end.
    EXPECT_EQ(Load(3), "loading0 ");
    EXPECT_TRUE(village.log.Has("NoSuchThing"));
}
} // namespace
} // namespace Quendel
