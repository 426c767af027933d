// The grown campus, left to itself: six faculties, twelve teachers, 144 students, cooks and janitors.

#include "TestStudents.h"

#include "campus/research/InvestigationSystem.h"
#include "campus/schedule/Schedule.h"
#include "campus/students/StudentFSM.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/navigation/Pathfinder.h"
#include "engine/physics/Physics.h"
#include "world/garbage/Garbage.h"
#include "world/people/PeopleSystem.h"

#include <set>

namespace Quendel
{
namespace
{
// Lets a campus live through hours, nights and years and checks what its crowd does: who sleeps,
// learns, eats or leaves. Most tests make a LivingCampus from a save and a starting time, play it
// to a time of day written as hours and minutes, such as 1430, and count students at the end or in
// a callback on the way. The functions at the top turn one person into something that can be
// counted. Watch runs in such a callback and fails the test over anybody stuck or anything held
// for nobody. Many checks are bounds and not exact numbers, since the crowd differs from run to
// run with its seed.
constexpr auto room1 = "T_CLASSROOM_THEORY_ECONOMICS_1";

// The outermost activity, such as Study or Eat, while StateOf gives the innermost step. The cast
// is unchecked and relies on each student being driven by a StudentFSM.
eStudentState Doing(const StudentController& student)
{
    return static_cast<const StudentFSM*>(student.GetFsm())->State();
}

// Follows the nested machines down to the innermost and joins its name and state, as in
// "Student_Study/Doze". The part after the slash can be empty for a frame, while no state has been
// chosen.
std::string StateOf(const PeopleController& person)
{
    const Fsm& graph = person.GetFsm()->Innermost();
    return graph.Name() + "/" + std::string(graph.StateName());
}

// Holding a Learn slot is not enough: the slot must also be ready to be used.
bool SitsInClass(StudentController& student)
{
    const SlotController* slot = student.Slot().CurrentLockedSlot();
    return slot && TypeOf(*slot) == eSlotType::Learn && slot->CanStartUsing();
}

// Measured against the box of the zone's collider, whatever the person is there for.
bool IsOnPlot(const PeopleController& person, const TavrinZoneController& zone)
{
    return zone.View()->object.Get<BoxCollider>().Contains(person.BaseView()->Position());
}

/// Looks, every second, for all that must never be: somebody stuck or off the ways, a slot or a place in a queue
/// that is held for nobody.
class Watch
{
public:
    explicit Watch(LivingCampus& campus) : _campus(campus) {}

    void operator()()
    {
        // Called as often as the campus likes, it looks at most once a second. After a first
        // failure it stops looking, so that one fault does not fill the log with its consequences.
        const double now = _campus.frames.Seconds();
        if (now < _nextLook || testing::Test::HasFailure())
            return;
        _nextLook = now + 1;
        for (PeopleController* person : _campus.Get<PeopleSystem>().Find())
            LookAt(*person, now);
        for (TavrinZoneController* zone : _campus.Get<ZonesSystem>().Find<TavrinZoneController>())
            LookAt(*zone);
    }

private:
    // What a person was last found doing, and since when. The count of states entered tells
    // somebody who left a state and came back from somebody who never left it. The graph is only
    // compared, not followed, so it does not matter if that machine is gone by the next look.
    struct Seen
    {
        const Fsm* graph = nullptr;
        int64_t statesEntered = 0;
        double since = 0;
    };

    void LookAt(const PeopleController& person, double now)
    {
        const Fsm& graph = person.GetFsm()->Innermost();
        const auto* student = dynamic_cast<const StudentController*>(&person);
        // Sleepers and newcomers who have yet to arrive are not on the ways, and may stay as they
        // are for long.
        const bool isAway = student && (student->Sleep().IsSleeping() || student->Model().NewStudent);
        Seen& seen = _seen[person.Id()];
        // A person seen for the first time has an empty record, whose null graph matches no
        // machine, so it is filled at once. For those who are away it is renewed at each look, and
        // their three hours start when they return.
        if (isAway || seen.graph != &graph || seen.statesEntered != graph.StatesEntered())
            seen = {&graph, graph.StatesEntered(), now};
        EXPECT_LE(now - seen.since, 3 * LivingCampus::hour) << StateOf(person) << " at " << _campus.Time();
        const vec3 at = person.BaseView()->Position();
        // Holds for students who are about; workers are exempt.
        EXPECT_TRUE(!student || isAway || _campus.Get<Pathfinder>().Graph().IsWalkable(at))
            << StateOf(person) << " is at " << at.x << " " << at.z;
    }

    void LookAt(TavrinZoneController& zone)
    {
        const PeopleSystem& people = _campus.Get<PeopleSystem>();
        for (const auto& slot : zone.Slots().All())
        {
            if (slot->IsFree() || TypeOf(*slot) == eSlotType::Builder)
                continue;
            auto* holder = static_cast<TavrinPeopleController*>(people.Find(slot->PersonId()));
            // The tie must hold from both ends: the slot names a person, and that person holds
            // this very slot. The ASSERT leaves the function before a missing holder is used
            // below.
            ASSERT_TRUE(holder && holder->Slot().CurrentLockedSlot() == slot.get()) << zone.Id();
            const float away = glm::distance(holder->View()->Position(), slot->View()->Position());
            if (holder->Model().peopleType == eTavrinPeopleType::Student)
            {
                // A student may hold a slot from afar, but only while walking. Standing still away
                // from it means that the place is lost to others.
                EXPECT_TRUE(away < 0.1f || holder->View()->IsMoving()) << zone.Id() << " " << StateOf(*holder);
            }
        }
        if (QueueController* queue = zone.Queue().Controller())
        {
            // Counts from the students' side those who are enqueued and really waiting. If the
            // queue has more, it keeps a place for somebody who has gone off to do something else.
            const int waiting = _campus.CountStudents([&](StudentController& student) {
                return queue->IsEnqueued(student.QueueListener()) && StateOf(student).ends_with("/WaitInQueue");
            });
            EXPECT_EQ(queue->QueueCount(), waiting) << zone.Id() << " at " << _campus.Time();
        }
    }

    LivingCampus& _campus;
    std::map<int, Seen> _seen;
    double _nextLook = 0;
};

TEST(CampusDayTest, InOneDayAllSleepMostLearnManyEatAndTheJanitorsKeepUp)
{
    LivingCampus campus(TestSave("grown").WithLevel("T_CANTEEN", 5).WithLevel("T_CANTEEN_TABLES", 5), 500);
    ASSERT_EQ(campus.Students().size(), 144u);
    std::map<int, float> knew;
    // Knowledge is kept by id, to compare each student with himself a day later.
    for (const StudentController* student : campus.Students())
        knew[student->Id()] = student->Stats().GetAcademicMedian();
    GarbageController& dirt = *campus.Get<GarbageSystem>().Find().at(0);
    dirt.SetAsDirty();
    TavrinZoneController& gym = campus.Zone("T_GYM");
    gym.Repairs().SetAsBroken();

    Watch watch(campus);
    std::set<int> fed, slept;
    std::set<eStudentState> done;
    bool cleaned = false, repaired = false;
    const auto look = [&] {
        watch();
        // Once true it stays true, since the dirt may come back before the day ends.
        cleaned = cleaned || !dirt.IsDirty();
        repaired = repaired || gym.IsUsable();
        for (const StudentController* student : campus.Students())
        {
            done.insert(Doing(*student));
            // Gathered on the way, because the mark is cleared again by the time the day is over:
            // at the end it is expected on nobody.
            if (student->Model().AteOnCurrentSchedule)
                fed.insert(student->Id());
        }
    };
    campus.PlayTo(1200, look);
    campus.clock.frame = 1 / 30.; // each serving loses a few frames
    campus.PlayTo(1400, look);
    campus.clock.frame = 0.1;
    // 300 lies behind 1400, so this plays on through midnight to three in the morning.
    campus.PlayTo(300, look);

    EXPECT_EQ(campus.CountStudents([](auto& student) { return student.Sleep().IsSleeping(); }), 144);
    EXPECT_EQ(campus.CountStudents(IsSeen), 0) << "the paths are empty at night";
    // There are beds for 24; the other 120 of the 144 sleep without a place in the residence.
    EXPECT_EQ(campus.CountStudents([](auto& student) { return student.Sleep().IsAssignedInResidence(); }), 24);
    EXPECT_GE(campus.CountStudents([&](auto& one) { return one.Stats().GetAcademicMedian() > knew[one.Id()]; }), 130);
    EXPECT_GE(fed.size(), 40u);
    EXPECT_EQ(campus.CountStudents([](auto& student) { return student.Model().AteOnCurrentSchedule; }), 0);
    EXPECT_TRUE(done.contains(eStudentState::Bathroom));
    EXPECT_TRUE(cleaned);
    EXPECT_TRUE(repaired);
}

TEST(CampusDayTest, TheCooksThatResearchAllowsFeedManyMore)
{
    // Both runs finish the same research, so the number of cooks is all that differs between them.
    const auto fedBy = [](int cooks) {
        LivingCampus campus(TestSave("grown"), 900);
        for (const char* research : {"I_CHEFS_1", "I_CHEFS_2"})
            campus.Get<InvestigationSystem>().Find(research)->FinishLevelUp();
        auto& workers = campus.Get<WorkersSystem>();
        // Ends only if Hire raises the count each time, which is why the research that allows more
        // cooks comes first.
        while (workers.GetWorkersHiredCount(eWorkerType::Chef) < cooks)
            workers.Hire(eWorkerType::Chef);
        campus.PlayTo(1200);
        campus.clock.frame = 1 / 30.;
        // Stops five minutes before the meal ends at 1400, while the marks of those who ate are
        // still there.
        campus.PlayTo(1355);
        return campus.CountStudents([](auto& student) { return student.Model().AteOnCurrentSchedule; });
    };
    EXPECT_GE(fedBy(8), 1.4 * fedBy(3));
}

TEST(CampusDayTest, ThreeQuartersThroughEachStudyHourFourInFiveSitInAClassroom)
{
    std::vector<int> seated;
    int inTime = 0; // for the class to count in full
    for (const int seed : {1, 2, 3})
    {
        LivingCampus campus(TestSave("grown"), 500, seed);
        for (const int time : {845, 945, 1045, 1145, 1445, 1545, 1645})
        {
            // A quarter of an hour earlier within the same hour, as in 830 for 845.
            campus.PlayTo(time - 15);
            inTime += campus.CountStudents(SitsInClass);
            campus.PlayTo(time);
            seated.push_back(campus.CountStudents(SitsInClass));
        }
    }
    // About one hour in three hundred finds several rooms broken at once.
    EXPECT_THAT(seated, testing::Contains(testing::Lt(116)).Times(testing::Le(1)));
    // The early counts are judged by their average, so a single poor hour can be made up by the
    // others.
    EXPECT_GE(inTime / std::ssize(seated), 116);
}

TEST(CampusDayTest, TheLastClassOfADayCountsAlthoughMidnightBringsAnotherSchedule)
{
    // A day with sleep until 800 and a meal until 1000. The two days below swap the hours of study
    // and free time after that.
    const auto day = [](std::vector<int> study, std::vector<int> free) {
        return ScheduleRows{{"a", {"", "sleep", {0, 800}, ""}}, {"b", {"", "eat", {800, 1000}, ""}},
            {"c", {"", "study", study, ""}}, {"d", {"", "free", free, ""}}};
    };
    TestSave save = TestSave("grown").WithStudents(10);
    save.cutoff = 1; // so that they all have something to learn
    save.City().schedulePersistentModel = {day({1700, 2400}, {1000, 1700}), day({1000, 1700}, {1700, 2400})};
    // Starts in the last hour of a class that runs until 2400. At midnight the other day takes
    // over, which has free time at that hour.
    LivingCampus campus(save, 2300);
    std::map<int, float> knew;
    for (const StudentController* student : campus.Students())
        knew[student->Id()] = student->Stats().GetAcademicMedian();

    campus.PlayTo(5);
    // Makes sure that the schedule has really changed. Otherwise the class could be credited by
    // simply asking the current one, and the test would show nothing.
    ASSERT_FALSE(campus.Get<TavrinScheduleService>().IsScheduleEventActive(eScheduleType::study, 2355));
    EXPECT_EQ(campus.CountStudents([&](auto& one) { return one.Stats().GetAcademicMedian() > knew[one.Id()]; }), 10);
}

TEST(CampusDayTest, InTheEveningEverybodyHasAPlaceOrTakesAWalk)
{
    LivingCampus campus(TestSave("grown"), 1500);
    campus.PlayTo(1900);
    int resting = 0;
    for (StudentController* student : campus.Students())
    {
        // The flag adds 0 or 1, so this counts those who have reached a place.
        resting += student->Model().HasArrivedToFreeZone;
        const bool isChoosing = student->GetFsm()->Innermost().StateName().empty(); // for this one frame
        EXPECT_TRUE(student->Model().HasArrivedToFreeZone || student->View()->IsMoving() || isChoosing)
            << StateOf(*student);
        EXPECT_LT(student->View()->Position().z, 31) << "at the tram stop";
        // Free time is spent outside the faculties, and the way there must not lead across their
        // plots either.
        for (const auto* faculty : campus.Get<ZonesSystem>().Find<FacultyController>())
            EXPECT_FALSE(IsOnPlot(*student, *faculty)) << StateOf(*student);
    }
    EXPECT_GT(resting, 60);
}

TEST(CampusDayTest, WhoeverIsInABuildingIsDrawnInItsLight)
{
    LivingCampus campus(TestSave("grown"), 2000);
    StudentController& student = campus.NewStudent();
    const auto* figure = student.View()->object.FindBelow<Figure>();
    const vec3 avenue(0, 0, 12), terrace(-17, 0, 26);
    // Out, in and out again: the return to the avenue shows that the light is also taken off.
    for (const auto& [place, material] : {std::pair{avenue, "Outside"}, {terrace, "Inside"}, {avenue, "Outside"}})
    {
        student.Navigation().Teleport(place, quat(1, 0, 0, 0));
        // The material follows the place only as the game runs on, so a few frames must pass after
        // the jump.
        campus.Wait(0.3);
        EXPECT_EQ(figure->Material(), material) << place.x;
    }
}

TEST(CampusDayTest, InTheEveningFewWalkersAreDrawnIntoSomebodyElse)
{
    // Plays the same evening with and without giving way, and returns how many in a hundred
    // sightings of a walker had somebody else within 0.6.
    const auto percentBumping = [](bool giveWay) {
        LivingCampus campus(TestSave("grown"), 1700);
        campus.clock.frame = 1 / 20.;
        // With no personal space the walkers have nothing to keep clear, which gives the rate to
        // compare with.
        if (!giveWay)
            campus.Get<UnitWalkSystem>().personalSpace = 0;
        int walkers = 0, bumping = 0;
        // The loop first plays to 1800, and then takes a sample of everybody on the move each half
        // second until 2200.
        for (campus.PlayTo(1800); campus.Time() < 2200; campus.Wait(0.5))
            for (const StudentController* student : campus.Students())
                if (student->View()->IsMoving())
                {
                    // Where the body is drawn, which is what the player sees, and not where the
                    // walk has its position.
                    const vec3 at = student->View()->DrawnPosition();
                    const auto isThere = [&](auto& one) {
                        return glm::distance(one.View()->DrawnPosition(), at) < 0.6f;
                    };
                    ++walkers;
                    // More than one, because the walker finds himself at distance 0.
                    bumping += campus.CountStudents(isThere) > 1;
                }
        return 100. * bumping / walkers;
    };
    EXPECT_LT(percentBumping(true), 0.7 * percentBumping(false));
}

TEST(CampusDayTest, ANewCampusGetsItsFirstStudentsWithTheFirstNewYear)
{
    TestFolder profile;
    TestGame game(profile);
    game.clock.frame = 0.25;
    game.Start();
    // For 35 hours all 12 seats stay empty; the new year falls into the 11 hours after that.
    game.Wait(35 * LivingCampus::hour);
    EXPECT_EQ(game.player.TextOf("StudentsLabel"), "0 / 12");
    game.Wait(11 * LivingCampus::hour);
    EXPECT_THAT(game.player.TextOf("StudentsLabel"), testing::MatchesRegex("[1-9][0-2]? / 12"));
    // Each would also hold for an empty list, but the label above has already shown at least one
    // student.
    EXPECT_THAT(game.Get<StudentSystem>().Students(), testing::Each(testing::Pointee(testing::Truly(IsSeen))));
}

TEST(CampusDayTest, InExtraTimeTheLibraryFillsAndTeaches)
{
    TestFolder profile;
    TestGame game(profile, {}, [](TestFiles& files) {
        // Puts a timetable with a period of extra time, from 1200 to 1400, in place of the usual
        // one. Free time has two spans in one row: 700 to 800 and 1400 to 2200.
        files.Write("static-data/schedules.json", R"({
            "study": {"id": "study", "type": "study", "scheduleTimes": [800, 1200]},
            "extra": {"id": "extra", "type": "extra", "scheduleTimes": [1200, 1400]},
            "free": {"id": "free", "type": "free", "scheduleTimes": [700, 800, 1400, 2200]},
            "eat": {"id": "eat", "type": "eat", "scheduleTimes": [2200, 2400]},
            "sleep": {"id": "sleep", "type": "sleep", "scheduleTimes": [0, 700]}})");
    });
    game.clock.frame = 0.1;
    game.Start(TestSave("grown").WithStudents(10));
    // The list is taken once, so that knew[i] belongs to students[i] to the end.
    const std::vector<StudentController*> students = game.Get<StudentSystem>().Students();
    std::vector<float> knew;
    for (const StudentController* student : students)
        knew.push_back(student->Stats().GetAcademicMedian());

    game.Wait(2.1 * LivingCampus::hour);
    for (size_t i = 0; i < students.size(); ++i)
    {
        EXPECT_GT(students[i]->Stats().GetAcademicMedian(), knew[i]);
        EXPECT_EQ(Doing(*students[i]), eStudentState::Free);
    }
}

TEST(CampusDayTest, TheTiredDozeAndTheUnwillingSkipAndAtLastLeave)
{
    LivingCampus campus(TestSave("grown").WithStudents(40), 900);
    std::set<std::string> states;
    campus.PlayTo(2100, [&] {
        for (StudentController* student : campus.Students())
        {
            // Emptied again and again, since a rest or a meal would otherwise fill them up. Both
            // are kept at 0 to bring out the dozing of the tired and the sulking and quitting of
            // the unwilling in one run.
            student->Stats().SetStat(eStatType::Motivation, 0);
            student->Stats().SetStat(eStatType::Energy, 0);
            states.insert(StateOf(*student));
        }
    });
    EXPECT_THAT(states, testing::IsSupersetOf({"Student_Study/Doze", "StudentBody/Sulk", "StudentBody/Quit"}));
    // Of the 40, more than two must have left, but the campus must not empty in a rush.
    EXPECT_LT(campus.Students().size(), 38u);
    EXPECT_GT(campus.Students().size(), 15u) << "three in a hundred give up in an hour";
}

TEST(CampusDayTest, EachOfTenNewYearsRefillsTheSeats)
{
    LivingCampus campus(TestSave("grown"), 1200);
    campus.clock.frame = 0.25;
    const auto& students = campus.Get<StudentSystem>();
    std::set<int> ids;
    std::vector<size_t> objects;
    // Each round takes two days: from 1200 to 1100 on the next day, on past midnight to 100, and
    // then to 1200 again. The new year falls into the middle stretch.
    for (int year = 1; year <= 10; ++year)
    {
        campus.PlayTo(1100);
        // Checked all the way through the change of year, when some leave and others come, so that
        // the seats are not overbooked even for a moment.
        campus.PlayTo(100, [&] { ASSERT_LE(students.EnrolledStudents(), 144); });
        EXPECT_EQ(students.EnrolledStudents(), 144) << year;
        const int newcomers = campus.CountStudents([](auto& student) { return student.Model().NewStudent; });
        EXPECT_GE(newcomers, 40) << year;
        // At 100 the newcomers are enrolled but have not arrived, so none of them may be seen.
        EXPECT_EQ(campus.CountStudents([](auto& one) { return one.Model().NewStudent && IsSeen(one); }), 0);
        // insert tells whether the id is new. It must be new for newcomers, and for everybody in
        // the first year, and known for the rest: no id is given out twice, and nobody old comes
        // back under another.
        for (const StudentController* student : campus.Students())
            EXPECT_EQ(ids.insert(student->Id()).second, student->Model().NewStudent || year == 1);

        campus.PlayTo(1200);
        EXPECT_EQ(campus.CountStudents([](auto& student) { return student.Calendar().Graduate(); }), 0);
        EXPECT_EQ(campus.CountStudents(IsSeen), std::ssize(campus.Students()));
        // The 18 are the staff, with the twelve teachers among them. A larger number would mean
        // that somebody who left is still in the system.
        EXPECT_EQ(campus.Get<PeopleSystem>().Count(), std::ssize(campus.Students()) + 18);
        objects.push_back(campus.scenes.Root().FindAll<Component>(Which::All).size());
    }
    // objects[3] is the fourth year. The first three may still fill the pools; from there to the
    // tenth the scene may grow by less than 1 %.
    EXPECT_LT(objects.back(), objects[3] * 1.01) << "bodies, popups and trams come from pools";
}

TEST(CampusDayTest, AConstructionSendsEverybodyOffItsSiteAndTheyComeBackAfterwards)
{
    // Each case is a zone, the times at which its construction starts and ends, and the end of the
    // period in which it is used. The canteen finished at 1245 has time left before 1400; finished
    // at 1430 it has not.
    const struct
    {
        const char* id;
        int start, finish, periodEnd;
        eStudentState activity;
    } cases[] = {
        {"T_CLASSROOM_THEORY_ARTS_1", 945, 1030, 1200, eStudentState::Study},
        {"T_FACULTY_MATHEMATICS", 945, 1230, 1200, eStudentState::Study},
        {"T_CANTEEN", 1230, 1245, 1400, eStudentState::Eat},
        {"T_CANTEEN", 1245, 1430, 1400, eStudentState::Eat},
        {"T_CANTEEN_TABLES", 1250, 1320, 1400, eStudentState::Eat},
        {"T_GARDEN", 1830, 1930, 2200, eStudentState::Free},
        {"T_GARDEN_FOUNTAIN", 1830, 1930, 2200, eStudentState::Free},
        {"T_GYM", 1830, 2230, 2200, eStudentState::Free},
    };
    for (const auto& one : cases)
    {
        SCOPED_TRACE(one.id + (" at " + std::to_string(one.start)));
        // Two hours ahead, so that people have settled into the day before the construction
        // begins.
        LivingCampus campus(TestSave("grown"), one.start - 200);
        Watch watch(campus);
        TavrinZoneController& zone = campus.Zone(one.id);
        // A room's plot is walked through; a building's is not.
        const auto users = [&] {
            return campus.CountStudents([&](StudentController& student) {
                const SlotController* slot = student.Slot().CurrentLockedSlot();
                // For a zone with a parent it counts those who hold one of its slots; for one
                // without, all who stand on its plot.
                return zone.Parent() ? slot && &slot->OwnerZone() == &zone : IsOnPlot(student, zone);
            });
        };
        campus.PlayTo(one.start);
        // Somebody has to be there to be sent off, or the rest would pass on an empty site.
        ASSERT_GT(users(), 0);

        zone.Build().LevelUp();
        int cameBack = 0;
        campus.PlayTo(one.periodEnd + 5, [&] {
            watch();
            // Asking IsBuilding first ends the construction once, at the first call at or after
            // the finish.
            if (zone.IsBuilding() && campus.Time() >= one.finish)
                zone.Build().FinishBuildingProcess();
            ASSERT_TRUE(!zone.IsBuilding() || users() == 0) << campus.Time();
            // While the construction lasts the line above allows nobody, so anything over 0 here
            // comes from the time after it.
            cameBack = std::max(cameBack, users());
        });
        // People return exactly when the construction ends within the period: 1030 is before 1200,
        // but 1230 is not.
        EXPECT_EQ(cameBack > 0, one.finish < one.periodEnd);
        // Five minutes after the period nobody may still be at its activity, whether he was sent
        // away or not.
        EXPECT_EQ(campus.CountStudents([&](auto& student) { return Doing(student) == one.activity; }), 0);
    }
}

TEST(CampusDayTest, TheClassOfADismissedTeacherGoesElsewhere)
{
    // 100 students in a campus with 144 seats leave room for a class that has to move.
    LivingCampus campus(TestSave("grown").WithStudents(100), 800);
    campus.PlayTo(845);
    auto& room = campus.Zone<ClassRoomController>(room1);
    // The room must have a class when its teacher goes, for there to be anybody to move.
    ASSERT_GT(room.AssignedPeople().PeopleAssigned().size(), 3u);
    campus.Get<WorkersSystem>().FireTeacher(*room.CurrentTeacher());

    Watch watch(campus);
    campus.PlayTo(1145, std::ref(watch));
    EXPECT_THAT(room.AssignedPeople().PeopleAssigned(), testing::IsEmpty());
    // Four in five of the 100, the same share as on a day with all teachers.
    EXPECT_GE(campus.CountStudents(SitsInClass), 80);
}

TEST(CampusDayTest, QuitAtAnyHourItStartsAgainWithTheSameStudentsAndGoesOn)
{
    TestFolder profile;
    std::string students;
    // Looks, name and knowledge of each student as one text, in the order of the list. A lost,
    // added, swapped or forgetful student makes it differ.
    const auto describe = [](TestGame& game) {
        std::string all;
        for (const StudentController* student : game.Get<StudentSystem>().Students())
            all += std::to_string(student->Model().visualId) + " " + std::to_string(student->Model().nameId) + " " +
                NumberText(student->Stats().GetAcademicMedian()) + "\n";
        return all;
    };
    for (int start = 0; start < 3; ++start)
    {
        // Made inside the loop, so each game is gone before the next one opens the same folder.
        TestGame game(profile);
        game.clock.frame = 0.1;
        // Only the first start is given the save; the other two have to find their students in the
        // profile.
        start == 0 ? game.Start(TestSave("grown")) : game.Start();
        EXPECT_TRUE(start == 0 || describe(game) == students);
        game.Wait(2.5 * LivingCampus::hour);
        students = describe(game);
        game.Quit();
    }

    // The campus comes back with no more than the hour, so each hour is tried from the same save.
    const std::map<eScheduleType, std::set<eStudentState>> expected{{eScheduleType::sleep, {eStudentState::Sleep}},
        {eScheduleType::study, {eStudentState::Study, eStudentState::Bathroom}},
        {eScheduleType::eat, {eStudentState::Eat, eStudentState::Free, eStudentState::Bathroom}},
        {eScheduleType::free, {eStudentState::Free, eStudentState::Study, eStudentState::Bathroom}}};
    for (const int time : {0, 640, 659, 730, 1159, 1230, 1359, 1630, 2159, 2359})
    {
        LivingCampus campus(TestSave("grown").WithStudents(48), time);
        Watch watch(campus);
        // Cuts the time down to its full hour and adds 3:40: 659 becomes 600 and then 940. From
        // 2359 it goes past midnight, to 240.
        campus.PlayTo(TimeService::AddUnifiedDurationToTime(time / 100 * 100, 340), std::ref(watch));
        // The period at the end of the run decides what is expected. Students may differ from it
        // in a few ways, such as being in the bathroom, or free again after a meal.
        const eScheduleType now = campus.Get<TavrinScheduleService>().CurrentActivies().at(0)->type;
        for (const StudentController* student : campus.Students())
            EXPECT_TRUE(expected.at(now).contains(Doing(*student))) << time << " " << StateOf(*student);
    }
}

TEST(CampusDayTest, WithoutTeachersCanteenOrBedsTheDayGoesOn)
{
    TestSave save = TestSave("grown").WithLevel("T_CANTEEN", 0).WithLevel("T_RESIDENCE", 0);
    save.City().peoplePersistentModel.teacherPersistentModels.clear();
    LivingCampus campus(save, 900);
    Watch watch(campus);
    const auto asleep = [](StudentController& student) { return student.Sleep().IsSleeping(); };
    // The watch is passed by reference to both calls, so that its record of who is stuck since
    // when carries over from the first to the second.
    campus.PlayTo(300, std::ref(watch));
    // With no residence there are no beds at all, and still everybody must be asleep at 300 and up
    // again by 900.
    EXPECT_EQ(campus.CountStudents(asleep), std::ssize(campus.Students()));
    campus.PlayTo(900, std::ref(watch));
    EXPECT_EQ(campus.CountStudents(asleep), 0);
    // Of 144, fewer than 14 may give up after a day without lessons or meals.
    EXPECT_GT(campus.Students().size(), 130u);
}
} // namespace
} // namespace Quendel
