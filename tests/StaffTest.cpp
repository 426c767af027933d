// The teachers, chefs and janitors of the grown campus.

#include "TestStudents.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/garbage/GarbageLevel.h"
#include "campus/population/PeoplePersistence.h"
#include "campus/workers/ChefService.h"
#include "campus/workers/JanitorService.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/TeachingManagement.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/CanteenController.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/ConsumableView.h"
#include "engine/canvas/Text.h"
#include "engine/data/Json.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
namespace
{
using eWorkerType::Chef, eWorkerType::Janitor, eWorkerType::Teacher;

constexpr auto arts1 = "T_CLASSROOM_THEORY_ARTS_1";

// A grown campus that starts at a given time, with shortcuts to its staff and zones. Times are
// written as hours and minutes in one number, so 855 is five minutes before 900.
class StaffedCampus : public LivingCampus
{
public:
    explicit StaffedCampus(int time, TestSave save = TestSave("grown")) : LivingCampus(std::move(save), time) {}

    WorkersSystem& Staff() { return Get<WorkersSystem>(); }
    ClassRoomController& Room(std::string_view id) { return Zone<ClassRoomController>(id); }
    // Goes through the room's current teacher and dereferences it at once, so the room must have
    // one. The result depends on who holds the room at the time of the call, which is why tests
    // that move teachers fetch their references first.
    TeacherController& TeacherOf(std::string_view room) { return *Ref<TeacherController>(Room(room).CurrentTeacher()); }
    CanteenController& Canteen() { return Zone<CanteenController>("T_CANTEEN"); }

    int CountChefsAt(eSlotType type)
    {
        return static_cast<int>(std::ranges::count_if(Staff().Chefs(), [&](auto* chef) { return IsAt(*chef, type); }));
    }

    // Holding a slot is not enough: the worker must have arrived, be visible and have its view
    // within 0.1 of the slot's view. One still on the way to a locked slot therefore doesn't
    // count.
    static bool IsAt(WorkerController& worker, eSlotType type)
    {
        // This is null for a worker that holds no slot; the test of the pointer comes first in the
        // chain below, so nothing after it is evaluated then.
        const SlotController* slot = worker.Slot().CurrentLockedSlot();
        return slot && TypeOf(*slot) == type && slot->IsPersonInSlot() && IsSeen(worker) &&
            glm::distance(worker.View()->Position(), slot->View()->Position()) < 0.1f;
    }
    static bool StandsIn(TeacherController& teacher, std::string_view room)
    {
        // IsAt has to come first, as it proves that there is a locked slot before its owner is
        // asked for.
        return IsAt(teacher, eSlotType::Teach) && teacher.Slot().CurrentLockedSlot()->OwnerZone().Id() == room;
    }
};

TestSave WithoutStudents()
{
    return TestSave("grown").WithStudents(0);
}

TEST(StaffTest, TeachersStandInTheirRoomsDuringLessonsAndAreOutOfSightBetweenThem)
{
    StaffedCampus campus(700, WithoutStudents());
    ASSERT_EQ(campus.Staff().Teachers().size(), 12u);
    // The same campus plays on from one row to the next, so the times have to ascend. The gap at
    // 1300 lies between two stretches of lessons, and a teacher has to vanish for it and return by
    // 1400.
    for (const auto& [time, teaches] :
        {std::pair(720, false), {800, true}, {910, true}, {1150, true}, {1300, false}, {1400, true}, {1800, false}})
    {
        campus.PlayTo(time);
        for (TeacherController* teacher : campus.Staff().Teachers())
        {
            // The room is read from the teacher's own model, so this also checks that nobody
            // stands in a colleague's room.
            EXPECT_EQ(campus.StandsIn(*teacher, teacher->Model().CurrentAssignedClassroom), teaches) << time;
            EXPECT_EQ(IsSeen(*teacher), teaches) << time;
        }
    }
}

TEST(StaffTest, ATeacherIsTeachingOnlyWithARoomAndDuringLessons)
{
    StaffedCampus campus(740, WithoutStudents());
    PeopleTeachingSubController &stays = campus.TeacherOf(firstRoom).Teaching(),
                                &leaves = campus.TeacherOf(arts1).Teaching();
    EXPECT_FALSE(stays.IsTeaching());
    campus.PlayTo(830);
    // Taking the room away at 830 doesn't end the lesson that is running: the teacher still counts
    // as teaching right after it, and has stopped by 905, when the next hour has begun.
    leaves.UnassignClassroom();
    EXPECT_TRUE(leaves.IsTeaching());
    campus.PlayTo(905);
    EXPECT_TRUE(stays.IsTeaching());
    EXPECT_FALSE(leaves.IsTeaching());
}

TEST(StaffTest, TwoTeachersSwapRoomsAtTheFullHour)
{
    StaffedCampus campus(800, WithoutStudents());
    TeacherController &first = campus.TeacherOf(firstRoom), &second = campus.TeacherOf(arts1);
    // The points must be above zero here, or the zero expected after the swap would prove nothing.
    const float points = first.Teaching().GetTeachingPoints();
    ASSERT_GT(points, 0);
    campus.PlayTo(830);

    // The room goes to its new teacher from the next hour on. Its present holder loses its claim
    // at once and has no next room, and the room that the first one gives up now shows the bubble
    // for a missing teacher.
    first.Teaching().AssignClassroom(arts1);
    EXPECT_FALSE(second.Teaching().HasNextClassroom());
    EXPECT_TRUE(campus.Room(firstRoom).ZoneWidgets().IsBubbleTeacherShown());
    // This closes the circle: the first room has a successor again, so its bubble goes, although
    // nobody has moved yet.
    second.Teaching().AssignClassroom(firstRoom);
    EXPECT_FALSE(campus.Room(firstRoom).ZoneWidgets().IsBubbleTeacherShown());
    // Five minutes before the hour both assignments are made, but the first teacher is still in
    // the old room.
    campus.PlayTo(855);
    EXPECT_TRUE(campus.StandsIn(first, firstRoom));

    campus.PlayTo(930);
    EXPECT_TRUE(campus.StandsIn(first, arts1));
    EXPECT_TRUE(campus.StandsIn(second, firstRoom));
    // The state machine keeps its own copy of the zone's id, which has to follow the move as well.
    EXPECT_EQ(first.GetFsm()->GetString("AssociatedZoneId"), arts1);
    EXPECT_EQ(first.Teaching().GetTeachingPoints(), 0); // it knows nothing of the arts
}

TEST(StaffTest, ATeacherDismissedInMidLessonLeavesTheRoomToTheNext)
{
    StaffedCampus campus(800);
    campus.PlayTo(840);
    // The Ref turns empty when the teacher is destroyed, so it can be tested after the dismissal,
    // where a plain pointer or reference would dangle.
    const Ref<TeacherController> dismissed = &campus.TeacherOf(firstRoom);
    campus.Staff().FireTeacher(*dismissed);
    EXPECT_FALSE(dismissed);
    EXPECT_EQ(campus.Staff().GetWorkersHiredCount(Teacher), 11);
    EXPECT_TRUE(campus.Room(firstRoom).ZoneWidgets().IsBubbleTeacherShown());

    // It gets the body and the graphs that the other has just left.
    const StatModels stats = {{"rarity", {nullptr, 1}}, {"letters", {nullptr, 70}}};
    // The cast holds because a worker hired as Teacher is a TeacherController. The stats passed in
    // must win over whatever the former owner of the body had, hence the check for 70.
    auto& hired = static_cast<TeacherController&>(campus.Staff().Hire(Teacher, stats));
    EXPECT_EQ(hired.Stats().GetStat(eStatType::Letters), 70);
    hired.Teaching().AssignClassroom(firstRoom);
    campus.PlayTo(930);
    EXPECT_TRUE(campus.StandsIn(hired, firstRoom));
}

TEST(StaffTest, ATeacherLeavesARoomThatIsRebuiltOrBrokenAndComesBack)
{
    TestSave save = WithoutStudents();
    // The hired general workers are removed before the game starts, since a janitor could mend the
    // arts room before the test calls Repair() itself.
    save.City().peoplePersistentModel.generalWorkersHired.clear();
    StaffedCampus campus(800, save);
    TeacherController &rebuilt = campus.TeacherOf(firstRoom), &broken = campus.TeacherOf(arts1);
    campus.PlayTo(830);
    // It is the parent building that is rebuilt, not the room; its rooms, and the teacher in this
    // one, are affected through it.
    campus.Room(firstRoom).Parent()->Build().LevelUp();
    campus.Room(arts1).Repairs().SetAsBroken();
    campus.PlayTo(835);
    EXPECT_FALSE(IsSeen(rebuilt));
    campus.PlayTo(1000);
    EXPECT_FALSE(IsSeen(broken));

    // Both obstacles end at 1000, within a lesson, and both teachers must be back in their own
    // rooms by 1050 without being assigned again.
    campus.Room(firstRoom).Parent()->Build().FinishBuildingProcess();
    campus.Room(arts1).Repairs().Repair();
    campus.PlayTo(1050);
    EXPECT_TRUE(campus.StandsIn(rebuilt, firstRoom));
    EXPECT_TRUE(campus.StandsIn(broken, arts1));
}

TEST(StaffTest, HarderClassesTeachAndTireMore)
{
    StaffedCampus campus(800, WithoutStudents());
    auto& teaching = campus.Get<TeachingManagementService>();
    const auto [least, most] = teaching.GetMinMaxBonus();
    ASSERT_LT(least, most);
    const PeopleTeachingSubController& teacher = campus.TeacherOf(firstRoom).Teaching();
    // The balance that a campus starts with gives a bonus halfway between the two limits. With
    // limits of 0 and 0.5, for example, the 8 points would become 8 * 1.25 = 10.
    EXPECT_FLOAT_EQ(teacher.GetTeachingPoints(), 8 * (1 + (least + most) / 2));
    EXPECT_EQ(teacher.GetMotivationPoints(), 2);

    // A balance of 1.3 yields exactly the highest bonus and penalty, and -2 below yields the
    // lowest penalty, so values beyond either end are held at the limits.
    teaching.SetBalance(1.3f);
    EXPECT_FLOAT_EQ(teacher.GetTeachingPoints(), 8 * (1 + most));
    EXPECT_EQ(teaching.FatigueModifier(), teaching.GetMinMaxPenalty().second);
    EXPECT_EQ(teaching.FatigueModifier(-2), teaching.GetMinMaxPenalty().first);
}

TEST(StaffTest, TheStaffComesBackFromASaveAsThePlayerLeftIt)
{
    TestFolder profile;
    PeoplePersistentModel before;
    {
        TestGame game(profile);
        game.Start(WithoutStudents());
        WorkersSystem& staff = game.Get<WorkersSystem>();
        // Fire removes one worker per call, so it is repeated until the count is zero; the loaded
        // game must keep that zero and not fall back on the chefs of the first save.
        while (staff.GetWorkersHiredCount(Chef) > 0)
            staff.Fire(Chef);
        staff.Hire(Janitor);
        game.Get<TeachingManagementService>().SetBalance(0.25f);
        staff.Teachers()[0]->Teaching().AssignClassroom(secondRoom); // pushes out one who is loaded later
        staff.Teachers()[0]->Model().exchangeId = "teacher-1";
        before = game.Get<PeoplePersistenceService>().Save();
        game.Quit();
    }
    TestGame game(profile);
    // Started without a save of its own, the game reads what the first one left in the profile.
    game.Start();
    WorkersSystem& staff = game.Get<WorkersSystem>();
    EXPECT_EQ(staff.GetWorkersHiredCount(Chef), 0);
    // The grown save has three janitors, and one was hired above.
    EXPECT_EQ(staff.GetWorkersHiredCount(Janitor), 4);
    EXPECT_EQ(game.Get<TeachingManagementService>().Balance(), 0.25f);
    EXPECT_EQ(staff.Teachers()[0]->Model().CurrentAssignedClassroom, secondRoom);
    EXPECT_TRUE(staff.Teachers()[0]->Model().HasExangeId());
    EXPECT_FALSE(staff.Teachers()[1]->Teaching().IsAssociated());

    PeoplePersistentModel after = game.Get<PeoplePersistenceService>().Save();
    ASSERT_EQ(after.teacherPersistentModels.size(), 12u);
    // Teachers 0 and 1 took part in the change of rooms and are checked one by one above; the
    // other ten must come back with identical JSON.
    for (size_t i = 2; i < 12; ++i)
        EXPECT_EQ(ToJson(after.teacherPersistentModels[i]), ToJson(before.teacherPersistentModels[i]));
}

TEST(StaffTest, WhoWasTakenOutOfARoomDoesNotComeBackToItWithTheNextStart)
{
    using Teachers = std::vector<TeacherController*>;
    // Each way must end with teacher 0 having no room. The lambdas capture nothing, so they
    // convert to plain function pointers. In the last one the room itself ends up empty, and
    // teacher 0 must still not reclaim it.
    const std::pair<const char*, void (*)(const Teachers& teachers)> ways[] = {
        {"sent away", [](auto& teachers) { teachers[0]->Teaching().UnassignClassroom(); }},
        {"displaced", [](auto& teachers) { teachers[1]->Teaching().AssignClassroom(firstRoom); }},
        {"displaced by one who was sent away then",
            [](auto& teachers) {
                teachers[1]->Teaching().AssignClassroom(firstRoom);
                teachers[1]->Teaching().UnassignClassroom();
            }},
    };
    for (const auto& [name, takeOut] : ways)
    {
        SCOPED_TRACE(name);
        TestFolder profile;
        {
            TestGame game(profile);
            game.Start(WithoutStudents());
            const Teachers teachers = game.Get<WorkersSystem>().Teachers();
            // The ways rely on teacher 0 holding the first room, so this is made sure of before
            // one of them is applied.
            ASSERT_EQ(teachers[0]->Model().CurrentAssignedClassroom, firstRoom);
            takeOut(teachers);
            game.Quit();
        }
        TestGame game(profile);
        game.Start();
        EXPECT_FALSE(game.Get<WorkersSystem>().Teachers()[0]->Teaching().IsAssociated());
    }
}

TEST(StaffTest, ANewCampusHasAJanitorAndResearchRaisesTheLimits)
{
    TestFolder profile;
    TestGame game(profile);
    game.Start();
    WorkersSystem& staff = game.Get<WorkersSystem>();
    ASSERT_EQ(staff.WorkersInScene().size(), 1u);
    const Ref<WorkerController> oldest = staff.GetWorkers(Janitor).at(0);
    // The only worker is a janitor, so there is no chef to dismiss, and the call must leave the
    // janitor alone.
    staff.Fire(Chef);

    staff.Hire(Janitor);
    // One janitor from the start and two hired ones make three, which is the limit until research
    // raises it.
    staff.Hire(Janitor);
    EXPECT_TRUE(staff.IsWorkersCountAtMax(Janitor));
    // The bonus is kept per kind of worker: 3 + 2 = 5 for janitors, while the limit for chefs
    // stays at 3.
    game.Get<BonusRuntimeModel>().WorkersMaxCapacityBonus["Janitor"].AddBonus("TEST", 2);
    EXPECT_EQ(staff.GetMaxWorkersCount(Janitor), 5);
    EXPECT_EQ(staff.GetMaxWorkersCount(Chef), 3);
    // Of several workers of a kind, the one hired first goes, which empties the Ref taken above.
    staff.Fire(Janitor);
    EXPECT_FALSE(oldest);

    auto& chef = static_cast<ChefController&>(staff.Hire(Chef));
    game.Wait(1);
    // Without a canteen a chef has nowhere to be and stays out of sight; once one is built, the
    // chef attaches itself to it.
    EXPECT_FALSE(IsSeen(chef));
    game.Raise("T_CANTEEN");
    game.Wait(1);
    EXPECT_EQ(chef.AssociatedCanteen(), &game.Zone<CanteenController>("T_CANTEEN"));
    EXPECT_TRUE(StaffedCampus::IsAt(chef, eSlotType::Rest));
}

TEST(StaffTest, ChefsCookForTheEnrolledAndServeEachStudentOneMeal)
{
    StaffedCampus campus(800, TestSave("grown").WithStudents(40));
    ZoneConsumableSubController& food = campus.Canteen().Consumable();
    campus.PlayTo(1150);
    const int cooked = food.Amount();
    EXPECT_GE(cooked, 40);
    // Three chefs cook at the same time. When the 40th meal is done, two more can still be on the
    // stove, which makes 42 at most.
    EXPECT_LT(cooked, 43); // those that were on the stove when it was enough
    EXPECT_EQ(campus.CountChefsAt(eSlotType::Rest), 3);

    campus.PlayTo(1225);
    EXPECT_EQ(campus.CountChefsAt(eSlotType::ServeFood), 3);
    campus.PlayTo(1300);
    const int fed = campus.CountStudents([](auto& student) { return student.Model().AteOnCurrentSchedule; });
    EXPECT_GT(fed, 5);
    // Each student who ate took exactly one meal from the stock, and nothing is cooked anew during
    // lunch.
    EXPECT_EQ(food.Amount(), cooked - fed);

    // The check runs along with the play, so a stock that dips below zero and recovers would be
    // caught too.
    campus.PlayTo(1420, [&] { ASSERT_GE(food.Amount(), 0); });
    EXPECT_EQ(campus.CountChefsAt(eSlotType::ServeFood), 0);
    EXPECT_LT(food.Amount(), 10);
}

TEST(StaffTest, CookingMayBreakTheCanteenUntilAJanitorHasMendedIt)
{
    TestFolder profile;
    TestGame game(profile);
    game.clock.frame = 0.1;
    JsonValue rows = JsonValue::Parse(game.files.Read("static-data/zones.json"));
    // With a probability of 1 each cooked meal breaks the canteen. The table has to be rewritten
    // before Start, as the zones are built from it.
    rows["T_CANTEEN"]["breakProbability"] = 1;
    game.files.Write("static-data/zones.json", rows.Dump());
    TestSave save = TestSave("grown").WithStudents(40);
    save.gameTime = 800;
    game.Start(save);
    CanteenController& canteen = game.Zone<CanteenController>("T_CANTEEN");
    const auto isBroken = [&] { return canteen.Repairs().IsBroken(); };
    // Four rounds stay far below the 40 meals wanted, so the chefs still have a reason to cook.
    // Each breakdown must follow a further finished meal, so by round 3 there are at least three.
    for (int meals = 1; meals < 5; ++meals)
    {
        ASSERT_TRUE(game.PlayUntil(isBroken, 20));
        EXPECT_GE(canteen.Consumable().Amount(), meals);
        game.Look("broken canteen");
        ASSERT_TRUE(game.PlayUntil([&] { return !isBroken(); }, 40));
    }
}

TEST(StaffTest, WhatIsOnTheStoveWhenTheCanteenIsRebuiltIsNoMeal)
{
    StaffedCampus campus(800, TestSave("grown").WithStudents(40));
    // All three chefs must be at the stove at once, so that the rebuilding interrupts three
    // unfinished meals.
    ASSERT_TRUE(campus.PlayUntil([&] { return campus.CountChefsAt(eSlotType::Cook) == 3; }, 20));
    const int cooked = campus.Canteen().Consumable().Amount();
    campus.Canteen().Build().LevelUp();
    // No frame is played in between: the chefs have to leave the stove within the call to LevelUp,
    // and their meals aren't added.
    EXPECT_EQ(campus.CountChefsAt(eSlotType::Cook), 0);
    EXPECT_EQ(campus.Canteen().Consumable().Amount(), cooked);
}

TEST(StaffTest, ChefsSpreadOverTheCanteensAndKeepOffOneThatIsRebuilt)
{
    TestFolder profile;
    TestGame game(profile);
    JsonValue rows = JsonValue::Parse(game.files.Read("static-data/zones.json"));
    // Both fields are changed, which turns the gym into a second canteen for this game only.
    rows["T_GYM"]["type"] = rows["T_GYM"]["controllerType"] = "Canteen";
    game.files.Write("static-data/zones.json", ToJson(rows));
    game.Start(WithoutStudents());
    CanteenController& high = game.Zone<CanteenController>("T_CANTEEN");
    CanteenController& low = game.Zone<CanteenController>("T_GYM");
    const auto chefsOf = [&](CanteenController& canteen) {
        return std::ranges::count(game.Get<WorkersSystem>().Chefs(), &canteen, &ChefController::AssociatedCanteen);
    };
    const auto spread = [&] {
        // The chefs are shared out during play, not within the call that changes a canteen, so
        // each count needs a short wait first.
        game.Wait(0.5);
        return std::pair<int, int>(chefsOf(high), chefsOf(low));
    };
    EXPECT_EQ(spread(), std::pair(2, 1));

    high.Build().LevelUp();
    EXPECT_EQ(spread(), std::pair(0, 3));
    low.Build().LevelUp();
    // With both canteens under construction neither is preferred, and the three chefs split 2 to 1
    // as if both were open.
    EXPECT_EQ(spread(), std::pair(2, 1));
    low.Build().FinishBuildingProcess();
    EXPECT_EQ(spread(), std::pair(0, 3));
    high.Build().FinishBuildingProcess();
    EXPECT_EQ(spread(), std::pair(2, 1));
}

TEST(StaffTest, TheFoodCounterStandsAtABuiltCanteenAndFollowsItsStock)
{
    StaffedCampus campus(800, WithoutStudents().WithLevel("T_CANTEEN", 0));
    CanteenController& canteen = campus.Canteen();
    // The counter is searched for on every call, because raising the canteen can replace the
    // objects below its view.
    const auto counter = [&] { return canteen.View()->object.FindBelow<ConsumableView>(); };
    EXPECT_FALSE(counter());
    for (int level = 1; level <= 2; ++level)
    {
        campus.Raise("T_CANTEEN");
        ASSERT_TRUE(counter());
        canteen.Consumable().Set(level * 10);
        // At level 1 this makes 10 - 11 = -1, so the counter shows a negative stock as it is; at
        // level 2 it makes 20 - 11 = 9.
        canteen.Consumable().Consume(11);
        EXPECT_EQ(counter()->object.FindBelow<Text>()->GetText(), level == 1 ? "-1" : "9");
    }
}

TEST(StaffTest, FoodIsPickedUpOnlyAcrossFromAChef)
{
    StaffedCampus campus(800, WithoutStudents());
    const auto pickUps = campus.Canteen().Slots().FindSlots(SlotOf(eSlotType::ReceiveFood));
    ASSERT_EQ(pickUps.size(), 8u);
    EXPECT_EQ(std::ranges::count_if(pickUps, &SlotController::HasDependenciesReady), 0);
    for (const SlotController* pickUp : pickUps)
    {
        SlotController& counter = *pickUp->LinkedSlot();
        EXPECT_EQ(TypeOf(counter), eSlotType::ServeFood);
        EXPECT_NEAR(counter.View()->Position().x, pickUp->View()->Position().x, 0.01);
        // This stands in for a chef's arrival, and only the pick-up linked to this counter may
        // become ready.
        counter.OnPersonReachesSlot();
        EXPECT_EQ(std::ranges::count_if(pickUps, &SlotController::HasDependenciesReady), 1);
        // Without this the next round would find two pick-ups ready instead of one.
        counter.Free();
    }
}

TEST(StaffTest, AStudentWhoseChefIsDismissedLeavesTheCounterUnfed)
{
    StaffedCampus campus(1130);
    campus.Canteen().Consumable().Set(200);
    ChefController& chef = *campus.Staff().Chefs().front();
    // The chef has to be in the middle of serving: a student's slot alone could mean that the job
    // has not begun.
    ASSERT_TRUE(campus.PlayUntil([&] { return chef.Serving().StudentSlot() && chef.TimedJob().IsWorkingOnJob(); }, 40));
    // The slot and the student are looked up now, since the chef that leads to them is gone after
    // the dismissal. Fire takes the oldest chef, which is the front one used here.
    const SlotController& counter = *chef.Serving().StudentSlot();
    auto& student = static_cast<StudentController&>(*campus.Get<PeopleSystem>().Find(counter.PersonId()));

    campus.Staff().Fire(Chef);
    EXPECT_TRUE(counter.IsFree());
    EXPECT_FALSE(counter.HasDependenciesReady());
    campus.Wait(2);
    EXPECT_FALSE(student.Model().AteOnCurrentSchedule);
}

TEST(StaffTest, ACanteenUpgradedAtNoonHoldsNobodyAndServesAgainAfterwards)
{
    StaffedCampus campus(1130);
    CanteenController& canteen = campus.Canteen();
    canteen.Consumable().Set(200);
    campus.PlayTo(1250);
    // The upgrade falls into the serving hours, with chefs, diners and a queue present.
    canteen.Build().LevelUp();
    campus.PlayTo(1300);
    for (ChefController* chef : campus.Staff().Chefs())
        EXPECT_FALSE(IsSeen(*chef) || chef->TimedJob().IsWorkingOnJob());
    // Comparing the free slots with all slots of a type shows that no chef or student has left one
    // locked.
    for (const eSlotType type : {eSlotType::ServeFood, eSlotType::ReceiveFood, eSlotType::Cook})
        EXPECT_EQ(canteen.Slots().FindSlots(FreeSlotOf(type)), canteen.Slots().FindSlots(SlotOf(type)));
    EXPECT_EQ(canteen.Queue().Controller()->QueueCount(), 0);

    canteen.Build().FinishBuildingProcess();
    // The stock is measured only after the rebuilding, so a smaller number at 1355 proves that
    // meals are served again.
    const int left = canteen.Consumable().Amount();
    campus.PlayTo(1355);
    EXPECT_EQ(campus.CountChefsAt(eSlotType::ServeFood), 3);
    EXPECT_LT(canteen.Consumable().Amount(), left);
}

TEST(StaffTest, TheNearestIdleJanitorIsSentAndTheDirtLevelFollows)
{
    StaffedCampus campus(800, WithoutStudents());
    auto& level = campus.Get<TavrinGarbageLevelService>();
    const std::vector<GarbageController*> spots = campus.Get<GarbageSystem>().Find();
    campus.Wait(0.5);
    // This has to be asked before the spot gets dirty, for afterwards the chosen janitor is no
    // longer idle.
    JanitorController& nearest = *campus.Get<JanitorService>().ClosestIdleJanitor(*spots.back());
    spots.back()->SetAsDirty();
    campus.frames.RunOne();
    for (JanitorController* janitor : campus.Staff().Janitors())
        EXPECT_EQ(janitor->IsIdle(), janitor != &nearest);
    // A whole-number division: with 12 spots, one dirty spot would count as 8 percent.
    EXPECT_EQ(level.DirtPercentage(), 100 / spots.size());
    EXPECT_EQ(level.GetPenalty(), 0);
    EXPECT_TRUE(campus.PlayUntil([&] { return !spots.back()->IsDirty(); }, 40));
    EXPECT_EQ(level.DirtPercentage(), 0);

    // Half of the spots, rounded up: of 5 spots, 3 become dirty.
    for (size_t i = 0; i < (spots.size() + 1) / 2; ++i)
        spots[i]->SetAsDirty();
    EXPECT_EQ(level.Level(), 2);
    EXPECT_EQ(level.GetPenalty(), 2);
}

TEST(StaffTest, ResearchShortensCleaningAndRepairs)
{
    StaffedCampus campus(800, WithoutStudents());
    // Two of the three janitors go, so the next job must fall to the one that is watched.
    campus.Staff().Fire(Janitor);
    campus.Staff().Fire(Janitor);
    JanitorController& janitor = *campus.Staff().Janitors().front();
    // A bonus is added to a speed of 1 and the duration is divided by the sum: 1 halves the
    // cleaning time, 3 quarters the repair time.
    campus.Get<BonusRuntimeModel>().CleaningSpeed.AddBonus("TEST", 1);
    campus.Get<BonusRuntimeModel>().RepairSpeed.AddBonus("TEST", 3);
    const auto secondsOfNextJob = [&] {
        EXPECT_TRUE(campus.PlayUntil([&] { return janitor.TimedJob().IsWorkingOnJob(); }, 40));
        const float seconds = janitor.TimedJob().CurrentJob()->model.duration;
        // The wait runs slightly past the job's end, so that its effect can be checked and the
        // next call can't pick up the same job.
        campus.Wait(seconds + 0.2);
        return seconds;
    };
    TavrinZoneController& gym = campus.Zone("T_GYM");
    gym.Repairs().SetAsBroken();
    EXPECT_FLOAT_EQ(secondsOfNextJob(), gym.Model().GetRepairDuration(gym.Level()) / 4);
    EXPECT_TRUE(gym.IsUsable());

    GarbageController& spot = *campus.Get<GarbageSystem>().Find().front();
    spot.SetAsDirty();
    EXPECT_FLOAT_EQ(secondsOfNextJob(), spot.Model().GetCleaningDuration() / 2);
}

TEST(StaffTest, ARepairThatIsInterruptedIsTakenUpAgain)
{
    StaffedCampus campus(800, WithoutStudents());
    TavrinZoneController& room = campus.Zone(arts1);
    // Finds a janitor that is at work on the repair, not merely on the way. The pointer serves
    // PlayUntil as its condition, null meaning not yet.
    const auto repairer = [&]() -> JanitorController* {
        for (JanitorController* janitor : campus.Staff().Janitors())
            if (janitor->Repair().IsReparing() && janitor->TimedJob().IsWorkingOnJob())
                return janitor;
        return nullptr;
    };
    room.Repairs().SetAsBroken();
    ASSERT_TRUE(campus.PlayUntil(repairer, 40));
    // Rebuilding the parent cuts the repair short: the janitor gives it up and the room stays
    // broken.
    room.Parent()->Build().LevelUp();
    campus.Wait(5);
    EXPECT_TRUE(room.Repairs().IsBroken());
    for (JanitorController* janitor : campus.Staff().Janitors())
        EXPECT_FALSE(janitor->Repair().IsReparing());

    room.Parent()->Build().FinishBuildingProcess();
    ASSERT_TRUE(campus.PlayUntil(repairer, 40));
    // All three janitors go, the one at work among them, so the repair is left half done until a
    // new one is hired.
    for (int i = 0; i < 3; ++i)
        campus.Staff().Fire(Janitor);
    campus.Wait(5);
    EXPECT_TRUE(room.Repairs().IsBroken());
    campus.Staff().Hire(Janitor);
    EXPECT_TRUE(campus.PlayUntil([&] { return room.IsUsable(); }, 60));
}

TEST(StaffTest, APersonKeepsItsOwnWindowsOfTheDay)
{
    StaffedCampus campus(800, WithoutStudents());
    PeopleScheduleSubController& own = campus.Staff().Janitors().front()->Schedule();
    // The day gets two windows with a gap. At 815 the first applies, at 825 neither does, so the
    // person's own windows must not be replaced by the usual ones while the game runs.
    own.SetSchedule({{810, 820}, {830, 840}});
    campus.PlayTo(815);
    EXPECT_TRUE(own.IsOnSchedule());
    campus.PlayTo(825);
    EXPECT_FALSE(own.IsOnSchedule());
}
} // namespace
} // namespace Quendel
