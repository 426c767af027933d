#include "campus-simulation/people/CampusPopulation.h"

#include "campus-modules/people/PeoplePersistence.h"
#include "campus-modules/zones/TestCampus.h"
#include "campus-simulation/janitors/JanitorService.h"
#include "campus-simulation/students/StudentFSM.h"
#include "world/people/PeopleSystem.h"

#include <set>

namespace Quendel
{
namespace
{
/// The real campus with its people: all that the game has to do for them, in order.
class LivingCampus : public TestCampus, public IZonesEventsListenerProxy
{
public:
    explicit LivingCampus(int count = 100, const std::string& savedPeople = "")
    {
        clock.frame = 1 / 20.;
        settings.Get<PopulationSettings>().people = count;
        InstallCampusPeople(services);
        services.BindInstance<IZonesEventsListenerProxy>(*this);
        services.Fill(population, persistence, people, walk);
        FromJson("{\"people\":" + files.Read("static-data/people.json") + "}", services.Get<GameStaticModel>());

        population->Initialize(scenes.Root());
        Start();
        Restore(savedPeople);
        frames.On(Frames::Components, this, [this](float seconds) {
            walk->Tick(seconds);
            people->Tick(seconds);
        });
    }

    void Restore(const std::string& savedPeople)
    {
        if (!savedPeople.empty())
        {
            PeoplePersistentModel saved;
            FromJson(savedPeople, saved);
            persistence->Load(saved);
        }
        population->Populate();
    }

    std::string SavePeople()
    {
        PeoplePersistentModel saved = persistence->Save();
        return ToJson(saved);
    }

    int CountIn(const TavrinZoneController& zone, vec2 size) const
    {
        const NavigationGraph::Floor plot{{zone.View()->transform.WorldPosition().x, zone.View()->transform.WorldPosition().z}, size};
        return static_cast<int>(people->Find([&](const PeopleController& person) {
            return plot.Contains({person.BaseView()->Position().x, person.BaseView()->Position().z});
        }).size());
    }

    const NavigationGraph& Ground() { return services.Get<Pathfinder>().Graph(); }

    CampusPopulation* population = nullptr;
    PeoplePersistenceService* persistence = nullptr;
    PeopleSystem* people = nullptr;
    UnitWalkSystem* walk = nullptr;

private:
    void OnZoneClicked(ZoneController&) override {}
    void OnZoneBuildStarted(ZoneController& zone) override { population->SendOutOf(static_cast<TavrinZoneController&>(zone)); }
    void OnZoneBuildFinished(ZoneController&) override {}
};

/// Notices who stays in one state for three game hours.
class StateWatch
{
public:
    void Look(const PeopleController& person, double now)
    {
        const Fsm& graph = person.GetFsm()->Innermost();
        Seen& seen = _seen[person.Id()];
        if (seen.graph != &graph || seen.statesEntered != graph.StatesEntered())
            seen = {&graph, graph.StatesEntered(), now};
        ASSERT_LT(now - seen.since, 3 * 15) << person.Id() << " is stuck in " << graph.Name() << ", " << graph.StateName();
    }

private:
    struct Seen
    {
        const Fsm* graph = nullptr;
        int64_t statesEntered = 0;
        double since = 0;
    };
    std::map<int, Seen> _seen;
};

TEST(CampusPopulationTest, EveryPlaceOfTheCampusCanBeReached)
{
    LivingCampus campus(0);
    const auto expectWay = [&](vec3 to, const std::string& what) {
        EXPECT_EQ(campus.Ground().FindPath({0, 0, 30}, to).error, "") << what;
    };
    for (TavrinZoneController* zone : campus.Zones().Find<TavrinZoneController>([](const auto&) { return true; }))
    {
        for (const auto& slot : zone->Slots().All())
            expectWay(slot->View()->Position(), zone->Id() + " " + std::string(NameOf(TypeOf(*slot))));
        if (const GameObject* entry = zone->View()->EntryPoint())
            expectWay(entry->transform.WorldPosition(), zone->Id() + " entry");
        if (const QueueView* queue = zone->View()->Queue())
            for (const GameObject* point : queue->object.Children())
                expectWay(point->transform.WorldPosition(), zone->Id() + " queue");
    }
}

TEST(CampusPopulationTest, TheCampusIsAliveBeforeTheFirstFrame)
{
    LivingCampus campus;
    EXPECT_EQ(campus.people->Count(), 100);
    const auto walking = campus.people->Find([](const PeopleController& person) { return person.BaseView()->IsMoving(); });
    EXPECT_GT(walking.size(), 40u);
    EXPECT_LT(walking.size(), 75u);
}

class CampusDayTest : public testing::TestWithParam<int>
{};

TEST_P(CampusDayTest, NobodyIsStuckOrStraysQueuesFormAndDirtIsCleaned)
{
    LivingCampus campus(GetParam());
    const std::vector<GarbageController*> spots = campus.Garbage().Find();
    GarbageController& dirt = *spots.at(0);
    dirt.SetAsDirty();

    StateWatch watch;
    std::set<eStudentState> done;
    int longestQueue = 0;
    bool cleaned = false;
    while (campus.frames.Seconds() < 12 * 15)
    {
        campus.frames.Play(0.5);
        for (const PeopleController* person : campus.people->Find())
        {
            ASSERT_NO_FATAL_FAILURE(watch.Look(*person, campus.frames.Seconds()));
            const vec3 at = person->BaseView()->Position();
            ASSERT_TRUE(campus.Ground().IsWalkable(at)) << at.x << " " << at.z;
            if (const auto* student = dynamic_cast<const StudentFSM*>(person->GetFsm()))
                done.insert(student->State());
        }
        longestQueue = std::max(longestQueue, campus.Zone("T_CANTEEN").Queue().Controller()->QueueCount());
        cleaned = cleaned || !dirt.IsDirty();
    }
    EXPECT_EQ(done.size(), 6u) << "strolling, and five things to do";
    EXPECT_GE(longestQueue, 5);
    EXPECT_TRUE(cleaned);
}
INSTANTIATE_TEST_SUITE_P(People, CampusDayTest, testing::Values(100, 300));

TEST(CampusPopulationTest, PeopleLeaveABuildingWhoseConstructionStartsAndComeBackAfterwards)
{
    LivingCampus campus;
    TavrinZoneController& canteen = campus.Zone("T_CANTEEN");
    const QueueController& queue = *canteen.Queue().Controller();
    ASSERT_TRUE(campus.PlayUntil([&] { return queue.QueueCount() > 1 && campus.CountIn(canteen, {20, 10}) > 10; }, 120));

    canteen.Build().LevelUp();
    EXPECT_EQ(queue.QueueCount(), 0);
    EXPECT_TRUE(canteen.AssignedPeople().GetPeopleInHierarchy().empty());
    campus.frames.Play(15);
    EXPECT_EQ(campus.CountIn(canteen, {20, 10}), 0);

    canteen.Build().FinishBuildingProcess();
    EXPECT_TRUE(campus.PlayUntil([&] { return campus.CountIn(canteen, {20, 10}) > 10; }, 60));
}

TEST(CampusPopulationTest, TheSamePeopleComeBackFromASaveAndStillWalkAfterThirtyRestarts)
{
    const auto looks = [](LivingCampus& campus) {
        std::vector<std::pair<int, int>> all;
        for (const TavrinPeopleController* student : FindPeople(*campus.people, eTavrinPeopleType::Student))
            all.emplace_back(student->Model().visualId, student->Model().nameId);
        return all;
    };
    LivingCampus campus;
    const auto before = looks(campus);
    for (int restart = 0; restart < 30; ++restart)
    {
        campus.frames.Play(0.2);
        const std::string saved = campus.SavePeople();
        campus.population->Dispose();
        campus.population->Initialize(campus.scenes.Root());
        campus.Restore(saved);
    }
    EXPECT_EQ(looks(campus), before);
    EXPECT_EQ(FindPeople(*campus.people, eTavrinPeopleType::Janitor).size(), 3u);

    std::map<int, vec3> resting;
    for (const PeopleController* person : campus.people->Find())
        resting[person->Id()] = person->BaseView()->Position();
    const auto allHaveWalked = [&] {
        std::erase_if(resting, [&](const auto& person) {
            return glm::distance(campus.people->Find(person.first)->BaseView()->Position(), person.second) > 2;
        });
        return resting.empty();
    };
    EXPECT_TRUE(campus.PlayUntil(allHaveWalked, 45));
}

TEST(CampusPopulationTest, SomebodyWhoIsRemovedGivesBackSeatZoneAndPlaceInTheQueue)
{
    LivingCampus campus;
    QueueController& queue = *campus.Zone("T_CANTEEN").Queue().Controller();
    ASSERT_TRUE(campus.PlayUntil([&] { return queue.QueueCount() > 1; }, 120));
    campus.population->Dispose();
    EXPECT_EQ(queue.QueueCount(), 0);
    for (TavrinZoneController* zone : campus.Zones().Find<TavrinZoneController>([](const auto&) { return true; }))
    {
        EXPECT_TRUE(zone->AssignedPeople().PeopleAssigned().empty()) << zone->Id();
        EXPECT_FALSE(zone->Slots().HasSlot([](const SlotController& slot) { return !slot.IsFree(); })) << zone->Id();
    }
}

TEST(CampusPopulationTest, StaffIsSavedByItsNumberAndAnUnknownTradeIsLeftOut)
{
    LivingCampus campus(0, R"({"teacherPersistentModels": [{"visualId": 5, "nameId": 7}],
        "generalWorkersHired": [{"workerType": "Chef", "hiredAmount": 2}, {"workerType": "Pilot", "hiredAmount": 1}]})");
    campus.frames.Play(1);
    const PeoplePersistentModel saved = campus.persistence->Save();
    EXPECT_EQ(saved.teacherPersistentModels.at(0).visualId, 5);
    EXPECT_EQ(saved.generalWorkersHired.at(0).workerType, "Chef");
    EXPECT_EQ(saved.generalWorkersHired.at(0).hiredAmount, 2);
    EXPECT_EQ(campus.people->Count(), 3);
}
} // namespace
} // namespace Quendel
