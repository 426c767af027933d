/*
 * Runs the grown campus with its people and checks what they do over seconds or whole game days.
 * LivingCampus starts things in the order the game must keep, then ticks walkers and people each
 * frame. Some tests give a new student a small graph and read the answer from the state it ends
 * in. Others let everybody live freely and look for people who are stuck, off the paths, on a
 * building site, or lost in a save.
 */
#include "campus/people/CampusPopulation.h"

#include "campus/people/CampusPeople.h"
#include "campus/people/PeoplePersistence.h"
#include "campus/people/RestingSpot.h"
#include "campus/stats/Stats.h"
#include "campus/students/StudentFSM.h"
#include "campus/workers/JanitorService.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/TestCampus.h"
#include "engine/look/Animator.h"
#include "engine/physics/Physics.h"
#include "world/people/PeopleSystem.h"

#include <set>

namespace Quendel
{
namespace
{
/// The real campus with its people: all that the game has to do for them, in order.
class LivingCampus : public TestCampus
{
public:
    /// So many people, three of them janitors; or none.
    explicit LivingCampus(int count = 100)
        : LivingCampus(
              count == 0 ? "{}" : ToJson(TestSave("grown").WithStudents(count - 3).City().peoplePersistentModel))
    {}

    // The order matters: the population gets its root before the city loads, and the people are
    // restored once the zones exist to receive them.
    explicit LivingCampus(const std::string& savedPeople)
    {
        clock.frame = 1 / 20.;
        InstallCampusPeople(services);
        InstallWorkers(services);
        InstallStats(services);
        services.Fill(population, persistence, people, walk);
        // Connects the start of a construction with the clearing of its site; the tests that call
        // LevelUp rely on this.
        Zones().onZoneBuildStarted.Call(
            this, [this](ZoneController& zone) { population->SendOutOf(static_cast<TavrinZoneController&>(zone)); });
        FromJson("{\"people\":" + files.Read("static-data/people.json") + "}", services.Get<GameStaticModel>());

        population->Initialize(scenes.Root());
        Start(TestSave("grown"));
        Restore(savedPeople);
        frames.On(Frames::Components, this, [this](float seconds) {
            walk->Tick(seconds);
            people->Tick(seconds);
        });
    }

    // Also serves for a restart, after the old people are disposed of and the population is
    // initialized again.
    void Restore(const std::string& savedPeople)
    {
        PeoplePersistentModel saved;
        FromJson(savedPeople, saved);
        persistence->Load(saved);
        population->Populate();
    }

    std::string SavePeople()
    {
        PeoplePersistentModel saved = persistence->Save();
        return ToJson(saved);
    }

    // Looks from above at a rectangle around the zone's position, so height plays no part.
    // Everybody must be in the world, as views are used unchecked.
    int CountIn(const TavrinZoneController& zone, vec2 size) const
    {
        const NavigationGraph::Floor plot{
            {zone.View()->transform.WorldPosition().x, zone.View()->transform.WorldPosition().z}, size};
        return static_cast<int>(people
                ->Find([&](const PeopleController& person) {
                    return plot.Contains({person.BaseView()->Position().x, person.BaseView()->Position().z});
                })
                .size());
    }

    // Compares where the bodies are drawn, which is what a player would see overlap, and not the
    // positions used for navigation.
    bool TouchesAnother(const PeopleController& person) const
    {
        const auto drawn = [](const PeopleController& one) {
            return static_cast<const TavrinPeopleView*>(one.BaseView())->DrawnPosition();
        };
        return people->FindFirst([&, at = drawn(person)](const PeopleController& other) {
            return &other != &person && glm::distance(drawn(other), at) < 0.6f;
        });
    }

    /// The state that its graph is in after these steps: "Yes" or "No" if they sent that event, else "Ask".
    std::string AskANewStudent(const std::string& steps)
    {
        TavrinPeopleController& student =
            *CreatePerson(*people, services.Get<PeopleTypeConversionService>(), eTavrinPeopleType::Student);
        // The number of the new student names the graph file, so that no call reads the graph of
        // an earlier one.
        const std::string name = std::to_string(student.Id());
        // The states Yes and No have no steps or events, so the first answer stays. Without one
        // the student remains in Ask, which is itself a result that the cases test.
        files.Write("graphs/student/Student_" + name + ".xml",
            R"(<Graph start="Ask"><String name="AssociatedZoneId"/><On event="YES" to="Yes"/><On event="NO" to="No"/>
               <State id="Yes"/><State id="No"/><State id="Ask">)" +
                steps + "</State></Graph>");
        student.SpawnInWorld();
        // The name goes without the prefix: for student 12 it is "12", and the file is
        // Student_12.xml.
        student.View()->object.Get<AsyncLoadedFsm>().EnableSubFsm(name);
        frames.Play(0.2);
        return std::string(student.GetFsm()->Innermost().StateName());
    }

    const NavigationGraph& Ground() { return services.Get<Pathfinder>().Graph(); }

    CampusPopulation* population = nullptr;
    PeoplePersistenceService* persistence = nullptr;
    PeopleSystem* people = nullptr;
    UnitWalkSystem* walk = nullptr;
};

/// Notices who stays in one state for three game hours.
class StateWatch
{
public:
    // Call it regularly for a person: a state counts as lasting from the first look that saw it,
    // not from the moment it was entered.
    void Look(const PeopleController& person, double now)
    {
        const Fsm& graph = person.GetFsm()->Innermost();
        Seen& seen = _seen[person.Id()];
        // The count of entries tells a person who left a state and came back to it from one who
        // never left. A new person has no graph noted yet, so the first look starts the time.
        if (seen.graph != &graph || seen.statesEntered != graph.StatesEntered())
            seen = {&graph, graph.StatesEntered(), now};
        // A game hour lasts 15 seconds here, so the limit is 45 seconds.
        ASSERT_LT(now - seen.since, 3 * 15)
            << person.Id() << " is stuck in " << graph.Name() << ", " << graph.StateName();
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

TEST(CampusPopulationTest, WhatTheStepsForZonesAndSlotsAnswer)
{
    // These beginnings are put before the step under test to give the student a zone, or a zone
    // and a desk.
    const std::string inClass = R"(<FindNearestZoneOfType_PeopleControllerAction zoneType="Classroom"/>)";
    const std::string atDesk = inClass + R"(<FindSlotInAssignedZone typeToFind="Learn"/>)";
    // Closes a tag that the case leaves open: the last step of such a case gets both events as its
    // attributes.
    const std::string answers = R"( YesEvent="YES" NoEvent="NO"/>)";
    // Steps run in the order written, so each case sets up what its last step asks about. In the
    // pair with FindBathroomFromFaculty, the student frees the classroom first; the bathroom is
    // still found through the last zone visited, and no longer once that is reset. "Ask" for
    // WaitForSlotToBeUsable means that a slot not yet reached sends nothing.
    const std::pair<std::string, const char*> cases[] = {
        {"<HasZoneAssociated" + answers, "No"},
        {inClass + "<IsTheClassUsable_PeopleControllerAction" + answers, "Yes"},
        {atDesk + R"(<CheckAssignedSlotType slotType="Learn")" + answers, "Yes"},
        {atDesk + R"(<AssignContainerZoneFromSlot/><CheckAssignedZoneType zoneType="Faculty")" + answers, "Yes"},
        {inClass + R"(<FreeZone/><FindBathroomFromFaculty/><CheckAssignedZoneType zoneType="Bathroom")" + answers,
            "Yes"},
        {inClass + "<FreeZone/><ResetLastZoneVisited/><FindBathroomFromFaculty/><HasZoneAssociated" + answers, "No"},
        {inClass + R"(<FindSlotInAssignedZone typeToFind="Learn" forbidZoneRepetition="true"/><HasSlotAssigned)" +
                answers,
            "No"},
        {atDesk + R"(<WaitForSlotToBeUsable onUsableEvent="YES"/>)", "Ask"},
        {atDesk + R"(<ReachSlotPeopleControllerAction/><WaitForSlotToBeUsable onUsableEvent="YES"/>)", "Yes"},
        {R"(<FindRandomZoneOfType zoneType="Bathroom"/><IsQueueFull)" + answers, "No"},
        {R"(<FindRandomZoneOfType zoneType="Zoo" errorEvent="NO"/>)", "No"},
        {R"(<GoToAssignedSlot/><On event="NAVIGATION_COMPLETED" to="Yes"/>)", "Yes"},
        {R"(<StartAssignedSlotJobProcess onJobFinishedEvent="YES"/>)", "Yes"},
        {inClass + R"(<EnterQueueOfAssignedZone exceptionEvent="NO"/>)", "No"},
        {inClass + R"(<WaitInQueueOfAssignedZone/><On event="QUEUE_CLOSE" to="No"/>)", "No"},
        {R"(<FindRandomZoneOfType zoneType="Bathroom"/><EnterQueueOfAssignedZone/><TryToDequeueInAssignedZone/>
            <On event="QUEUE_FINISH" to="Yes"/>)",
            "Yes"},
    };
    LivingCampus campus(0);
    // The cases share one campus, where the students of earlier cases are still present.
    for (const auto& [steps, answer] : cases)
        EXPECT_EQ(campus.AskANewStudent(steps), answer) << steps;
}

TEST(CampusPopulationTest, AQueueIsFullAtItsCapacityAndAMissingOneAlways)
{
    LivingCampus campus(0);
    const std::string isFull = R"(<IsQueueFull YesEvent="YES"/>)";
    // Asks before it joins, so the answer tells of the queue as the students before left it.
    const std::string join = R"(<FindRandomZoneOfType zoneType="Canteen"/>)" + isFull + "<EnterQueueOfAssignedZone/>";
    TavrinZoneController& canteen = campus.Zone("T_CANTEEN");
    while (SlotController* slot = canteen.FindSlotInHierarchy(&SlotController::IsFree))
        slot->Associate(9999); // so that nobody is let in
    // With a capacity of 3, the students numbered 0 to 2 find room and join, and the one after the
    // loop is told that the queue is full.
    for (int place = 0; place < canteen.Queue().Controller()->Capacity(); ++place)
        EXPECT_EQ(campus.AskANewStudent(join), "Ask") << place;
    EXPECT_EQ(campus.AskANewStudent(join), "Yes");

    // This student has no zone and so no queue. The step answers as if it were full, and logs an
    // error that would otherwise be unexpected.
    campus.log.expectsErrors = true;
    EXPECT_EQ(campus.AskANewStudent(isFull), "Yes");
    EXPECT_TRUE(campus.log.Has("must have a queue"));
}

TEST(CampusPopulationTest, StepsChangeHowAPersonWalksAndWhetherItIsSeen)
{
    LivingCampus campus(0);
    campus.files.Write("graphs/student/Student_Sneak.xml", R"(<Graph start="Run">
        <State id="Run">
          <SetWalkType type="Run"/><PeopleMoveToPoint worldPoint="0 0 32"/><On event="NAVIGATION_COMPLETED" to="Hide"/>
        </State>
        <State id="Hide"><SetViewVisible isVisible="false"/></State></Graph>)");
    TavrinPeopleController& student =
        *CreatePerson(*campus.people, campus.services.Get<PeopleTypeConversionService>(), eTavrinPeopleType::Student);
    student.SpawnInWorld();
    // From z 8 to z 32 are 24 metres, enough to tell running from walking by the time taken.
    student.Navigation().Teleport({0, 0, 8}, quat(1, 0, 0, 0));
    student.View()->object.Get<AsyncLoadedFsm>().EnableSubFsm("Sneak");
    const Animator& animator = *student.View()->GetAnimator();

    campus.frames.Play(1);
    EXPECT_EQ(animator.State().id, "run");
    EXPECT_TRUE(animator.IsActive());
    campus.frames.Play(4); // walking, it would take six in all
    // An inactive animator shows that the student has arrived and SetViewVisible has hidden the
    // view.
    EXPECT_FALSE(animator.IsActive());
}

TEST(CampusPopulationTest, TheCampusIsAliveBeforeTheFirstFrame)
{
    LivingCampus campus;
    EXPECT_EQ(campus.people->Count(), 100);
    const auto walking =
        campus.people->Find([](const PeopleController& person) { return person.BaseView()->IsMoving(); });
    // Chance decides who starts at a place, so the limits are wide. They rule out a campus where
    // all stand still or all are still on their way.
    EXPECT_GT(walking.size(), 25u);
    EXPECT_LT(walking.size(), 70u);
}

// The parameter is the number of people on the campus.
class CampusDayTest : public testing::TestWithParam<int>
{};

TEST_P(CampusDayTest, NobodyIsStuckOrStraysQueuesFormAndDirtIsCleaned)
{
    LivingCampus campus(GetParam());
    const std::vector<GarbageController*> spots = campus.Garbage().Find();
    GarbageController& dirt = *spots.at(0);
    // Gives the janitors something to clean from the start, whatever the people drop later.
    dirt.SetAsDirty();

    StateWatch watch;
    std::set<eStudentState> done;
    int longestQueue = 0;
    bool cleaned = false;
    int walkers = 0, bumping = 0;
    std::set<const RestingSpot*> unusedSpots;
    std::ranges::copy(campus.scenes.Root().FindAll<RestingSpot>(), std::inserter(unusedSpots, unusedSpots.end()));
    // Twelve game hours, looked at every half second: about 360 looks at each person.
    while (campus.frames.Seconds() < 12 * 15)
    {
        campus.frames.Play(0.5);
        for (const PeopleController* person : campus.people->Find())
        {
            // A fatal assertion inside Look only leaves Look; this wrapper ends the test as well.
            ASSERT_NO_FATAL_FAILURE(watch.Look(*person, campus.frames.Seconds()));
            const vec3 at = person->BaseView()->Position();
            ASSERT_TRUE(campus.Ground().IsWalkable(at)) << at.x << " " << at.z;
            // The janitors have other graphs, so the cast gives null and they are passed over.
            if (const auto* student = dynamic_cast<const StudentFSM*>(person->GetFsm()))
                done.insert(student->State());
            // Counts looks and not people: somebody who walks through ten looks adds ten.
            walkers += person->BaseView()->IsMoving();
            bumping += person->BaseView()->IsMoving() && campus.TouchesAnother(*person);
        }
        // A spot is struck off for good once its guest has stood exactly on it. The comparison
        // allows no distance, so a guest who is still approaching doesn't count.
        std::erase_if(unusedSpots, [](const RestingSpot* spot) {
            return spot->guest && spot->guest->BaseView()->Position() == spot->transform.WorldPosition();
        });
        longestQueue = std::max(longestQueue, campus.Zone("T_CANTEEN").Queue().Controller()->QueueCount());
        cleaned = cleaned || !dirt.IsDirty();
    }
    EXPECT_EQ(done.size(), 6u) << "strolling, and five things to do";
    EXPECT_GE(longestQueue, 5);
    EXPECT_TRUE(cleaned);
    // Spots are taken by chance, so two may stay unused.
    EXPECT_LE(unusedSpots.size(), 2u);
    // Whole numbers round down: 39 touches in 1000 looks make 3 per cent and pass for a hundred
    // people, 40 make 4 and fail.
    EXPECT_LT(100 * bumping / walkers, GetParam() == 100 ? 4 : 20) << "per cent; three hundred overfill the paths";
}
INSTANTIATE_TEST_SUITE_P(People, CampusDayTest, testing::Values(100, 300));

TEST(CampusPopulationTest, PeopleLeaveABuildingWhoseConstructionStartsAndComeBackAfterwards)
{
    LivingCampus campus;
    TavrinZoneController& canteen = campus.Zone("T_CANTEEN");
    const QueueController& queue = *canteen.Queue().Controller();
    // Without a queue and a full room the checks below would prove nothing, so the test ends here
    // if they don't come about.
    ASSERT_TRUE(
        campus.PlayUntil([&] { return queue.QueueCount() > 1 && campus.CountIn(canteen, {20, 10}) > 10; }, 120));

    // Starts the construction and, through the listener of LivingCampus, SendOutOf. No frame is
    // played before the next two checks: queue and zone must be empty at once.
    canteen.Build().LevelUp();
    EXPECT_EQ(queue.QueueCount(), 0);
    EXPECT_TRUE(canteen.AssignedPeople().GetPeopleInHierarchy().empty());
    // Here running out of time is the success: nobody set foot on the plot for 15 seconds.
    EXPECT_FALSE(campus.PlayUntil([&] { return campus.CountIn(canteen, {20, 10}) > 0; }, 15))
        << "somebody is on the site";

    canteen.Build().FinishBuildingProcess();
    EXPECT_TRUE(campus.PlayUntil([&] { return campus.CountIn(canteen, {20, 10}) > 10; }, 60));
}

TEST(CampusPopulationTest, NobodyIsOnTheSiteOfAnyBuilding)
{
    LivingCampus campus;
    int cleared = 0;
    for (TavrinZoneController* building :
        campus.Zones().Find<TavrinZoneController>([](const auto& zone) { return !zone.Parent(); }))
    {
        const BoxCollider& plot = building->View()->object.Get<BoxCollider>();
        // The same measure as in ClearPlot, so the test and the clearing agree on who is inside.
        const auto hasPeople = [&] {
            return campus.people->FindFirst([&](const PeopleController& person) {
                const vec3 at = person.BaseView()->Position();
                return glm::distance(plot.ClosestPoint(at), at) < 0.01f;
            }) != nullptr;
        };
        // Counts the buildings that somebody entered within ten seconds. The check at the end
        // needs it, as an empty building would pass without any clearing.
        cleared += campus.PlayUntil(hasPeople, 10);
        building->Build().LevelUp();
        ASSERT_TRUE(building->IsBuilding()) << building->Id();
        EXPECT_FALSE(campus.PlayUntil(hasPeople, 8)) << building->Id();
        // Opened again before the next one closes, so that one site at a time is tested.
        building->Build().FinishBuildingProcess();
    }
    EXPECT_GT(cleared, 5);
}

TEST(CampusPopulationTest, TheSamePeopleComeBackFromASaveAndStillWalkAfterThirtyRestarts)
{
    // Keeps the order of the students too, so a save that swaps two of them fails.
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
        // The city stays loaded; only the people go and return. The workers are disposed of before
        // the population.
        campus.services.Get<WorkersSystem>().Dispose();
        campus.population->Dispose();
        campus.population->Initialize(campus.scenes.Root());
        campus.Restore(saved);
    }
    EXPECT_EQ(looks(campus), before);
    // Thirty restores must neither lose janitors nor add to them.
    EXPECT_EQ(FindPeople(*campus.people, eTavrinPeopleType::Janitor).size(), 3u);

    std::map<int, vec3> resting;
    for (const PeopleController* person : campus.people->Find())
        resting[person->Id()] = person->BaseView()->Position();
    // Whoever has once been more than 2 metres from the start is struck off and may come back, so
    // they needn't all be away at the same moment.
    const auto allHaveWalked = [&] {
        std::erase_if(resting, [&](const auto& person) {
            return glm::distance(campus.people->Find(person.first)->BaseView()->Position(), person.second) > 2;
        });
        return resting.empty();
    };
    EXPECT_TRUE(campus.PlayUntil(allHaveWalked, 120));
}

TEST(CampusPopulationTest, SomebodyWhoIsRemovedGivesBackSeatZoneAndPlaceInTheQueue)
{
    LivingCampus campus;
    QueueController& queue = *campus.Zone("T_CANTEEN").Queue().Controller();
    ASSERT_TRUE(campus.PlayUntil([&] { return queue.QueueCount() > 1; }, 120));
    // Removes everybody while some hold seats and places in the queue; no frame follows in which
    // their graphs could give them back.
    campus.services.Get<WorkersSystem>().Dispose();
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
    // The Pilot is the unknown trade. One teacher and two chefs remain, hence the count of 3
    // below.
    LivingCampus campus(R"({"teacherPersistentModels": [{"visualId": 5, "nameId": 7}],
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
