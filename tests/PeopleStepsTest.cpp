// The steps that all people share, each tried on a student of the grown campus.

#include "TestStudents.h"

#include "engine/look/Animator.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
namespace
{
// Writes the step that assigns the nearest zone of this type. If there is none it sends NO, which
// is how the case with the "Zoo" gets its answer.
std::string Nearest(const std::string& zoneType)
{
    return R"(<FindNearestZoneOfType_PeopleControllerAction errorEvent="NO" zoneType=")" + zoneType + R"("/>)";
}

TEST(PeopleStepsTest, WhatTheStepsForZonesAndSlotsAnswer)
{
    const std::string inClass = Nearest("Classroom");
    const std::string atDesk = inClass + R"(<FindSlotInAssignedZone typeToFind="Learn"/>)";
    // Each case is a piece of script and the answer expected from it. A step that ends in answers
    // is left open in the text, as answers completes it. "Ask" is what remains when the steps send
    // neither YES nor NO, as with a student who waits for a slot without having gone there.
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
        {Nearest("Bathroom") + "<IsQueueFull" + answers, "No"},
        {Nearest("Zoo"), "No"},
        {R"(<GoToAssignedSlot/><On event="NAVIGATION_COMPLETED" to="Yes"/>)", "Yes"},
        {R"(<StartAssignedSlotJobProcess onJobFinishedEvent="YES"/>)", "Yes"},
        {inClass + R"(<EnterQueueOfAssignedZone exceptionEvent="NO"/>)", "No"},
        {inClass + R"(<WaitInQueueOfAssignedZone/><On event="QUEUE_CLOSE" to="No"/>)", "No"},
        {Nearest("Bathroom") +
                R"(<EnterQueueOfAssignedZone/><TryToDequeueInAssignedZone/><On event="QUEUE_FINISH" to="Yes"/>)",
            "Yes"},
        {Nearest("Garden") + "<IsStudentNearTheAssignedZone_StudentControllerAction" + answers, "No"},
        {Nearest("Garden") + R"(<FindSlotInAssignedZone typeToFind="Janitor"/><UseAssignedSlot/>
            <IsStudentNearTheAssignedZone_StudentControllerAction)" +
                answers,
            "Yes"},
    };
    // Without other students and without hired workers nobody else takes a slot or a place in a
    // queue, so the answers depend on the steps alone.
    TestSave save = TestSave("grown").WithStudents(0);
    save.City().peoplePersistentModel.generalWorkersHired.clear();
    LivingCampus campus(save, 900);
    // Every case gets a new student, so that no zone, slot or queue is carried over from the case
    // before.
    for (const auto& [steps, answer] : cases)
        EXPECT_EQ(campus.Ask(campus.NewStudent(), steps), answer) << steps;
}

TEST(PeopleStepsTest, AQueueIsFullAtItsCapacityAndAMissingOneAlways)
{
    TestSave save = TestSave("grown").WithStudents(0);
    save.City().peoplePersistentModel.generalWorkersHired.clear(); // so that nobody is served
    LivingCampus campus(save, 1200);
    campus.PlayTo(1202);
    const std::string isFull = R"(<IsQueueFull YesEvent="YES"/>)";
    // Only a full queue sends an answer here. Otherwise the steps run on and the student joins, so
    // each "Ask" below also fills one more place.
    const std::string join = Nearest("Canteen") + isFull + "<EnterQueueOfAssignedZone/>";
    // With a capacity of 3, for example, places 0, 1 and 2 would give "Ask" and the fourth student
    // "Yes".
    for (int place = 0; place < campus.Zone("T_CANTEEN").Queue().Controller()->Capacity(); ++place)
        EXPECT_EQ(campus.Ask(campus.NewStudent(), join), "Ask") << place;
    EXPECT_EQ(campus.Ask(campus.NewStudent(), join), "Yes");

    // This student has no zone and so no queue, which the game logs as an error. The log must be
    // told to expect it before the question is put.
    campus.log.expectsErrors = true;
    EXPECT_EQ(campus.Ask(campus.NewStudent(), isFull), "Yes");
    EXPECT_TRUE(campus.log.Has("must have a queue"));
}

TEST(PeopleStepsTest, StepsChangeHowAPersonWalksAndWhetherItIsSeen)
{
    LivingCampus campus(TestSave("grown").WithStudents(0), 900);
    StudentController& student = campus.NewStudent();
    campus.Ask(student, R"(<SetWalkType type="Run"/><PeopleMoveToPoint worldPoint="0 0 32"/>)");
    const Animator& animator = *student.View()->GetAnimator();
    // This second and the 1.5 below make 2.5, half the time of a walk. Arriving by then shows that
    // Run changes the speed and not just the animation.
    campus.Wait(1);
    EXPECT_EQ(animator.State().id, "run");
    EXPECT_TRUE(animator.IsActive());
    campus.Wait(1.5); // walking, it would take five in all
    EXPECT_FALSE(student.View()->IsMoving());

    campus.Ask(student, R"(<SetViewVisible isVisible="false"/>)");
    // A person who isn't seen must not go on being animated.
    EXPECT_FALSE(animator.IsActive());
}

TEST(PeopleStepsTest, SomebodyWhoIsRemovedGivesBackSeatZoneAndPlaceInTheQueue)
{
    LivingCampus campus(TestSave("grown"), 1200);
    QueueController& queue = *campus.Zone("T_CANTEEN").Queue().Controller();
    // Waits until at least two stand in the queue, so that the removal has more than a single
    // place to give back.
    ASSERT_TRUE(campus.PlayUntil([&] { return queue.QueueCount() > 1; }, 20));
    std::vector<int> ids;
    for (StudentController* student : campus.Students())
    {
        // The ids are noted first, since they are needed for the checks when the students are
        // gone.
        ids.push_back(student->Id());
        campus.Get<StudentSystem>().DespawnStudent(*student);
        // The second call is on purpose: removing somebody twice must neither fail nor give
        // anything back twice.
        campus.Get<StudentSystem>().DespawnStudent(*student);
    }
    campus.frames.RunOne();

    EXPECT_THAT(campus.Students(), testing::IsEmpty());
    EXPECT_EQ(queue.QueueCount(), 0);
    // Looks only for the ids of the removed students, as workers may rightly keep their slots.
    const auto isStudents = [&](const SlotController& slot) { return std::ranges::count(ids, slot.PersonId()) > 0; };
    for (TavrinZoneController* zone : campus.Get<ZonesSystem>().Find<TavrinZoneController>())
    {
        EXPECT_THAT(zone->AssignedPeople().PeopleAssigned(), testing::Each(testing::Not(testing::AnyOfArray(ids))));
        EXPECT_FALSE(zone->Slots().HasSlot(isStudents)) << zone->Id();
    }
}
} // namespace
} // namespace Quendel
