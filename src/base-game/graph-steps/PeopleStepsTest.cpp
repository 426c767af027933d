/*
 * Runs people through small graphs written in the tests, and checks the steps by the state, place,
 * animation or job they leave behind. The cases are mostly about order: a step that follows
 * another at once, or an event that comes after its state was left.
 */
#include "engine/look/Animator.h"
#include "world/people/TestPeople.h"

namespace Quendel
{
namespace
{
TEST(PeopleStepsTest, ATurnAfterAStoppedWalkEndsWhereItWasAskedTo)
{
    TestPeople game(R"(<State id="Start">
          <PeopleMoveToPoint worldPoint="30 0 0" hasToLook="true" rotation="0 -90 0"
            hasToChangeSpeed="true" speed="4"/>
          <Wait seconds="2"/><On event="FINISHED" to="Turn"/>
        </State>
        <State id="Turn"><PeopleStopMoving/><PeopleRotate rotation="0 0 0"/></State>
        <On event="NAVIGATION_COMPLETED" to="Arrived"/> <State id="Arrived"/>)");
    game.Start();
    PeopleController& person = game.Enter();
    ASSERT_TRUE(game.PlayUntil([&] { return person.GetFsm()->StateName() == "Arrived"; }));
    // A NAVIGATION_COMPLETED raised by the stop itself would bring "Arrived" at about 2 seconds
    // and fail here.
    EXPECT_NEAR(game.frames.Seconds(), 2 + 1, 0.15); // the wait, and a quarter turn
    // Facing along z is the rotation 0 0 0 of the later step; the -90 degrees asked for with the
    // walk must not win.
    EXPECT_NEAR(AngleBetween(person.BaseView()->Rotation(), LookRotation({0, 0, 1})), 0, 0.1);
    // Two seconds at speed 4 make 8 of the 30 units, so the walk was indeed cut short.
    EXPECT_NEAR(person.BaseView()->Position().x, 2 * 4, 0.3);
}

TEST(PeopleStepsTest, AStepSetsAndClearsAParameterOfTheAnimator)
{
    TestPeople game(R"(<State id="Start">
          <PeopleChangeAnimationState parameterName="isMoving" parameterValue="true"/><On event="NEXT" to="Rest"/>
        </State>
        <State id="Rest"><PeopleChangeAnimationState parameterName="isMoving" parameterValue="false"/></State>)");
    game.Start();
    PeopleController& person = game.Enter();
    game.frames.RunOne();
    EXPECT_EQ(person.BaseView()->GetAnimator()->State().id, "walk");
    person.SendEvent("NEXT");
    // No frame is run after the event, so the new state and the cleared parameter must take effect
    // at once.
    EXPECT_EQ(person.BaseView()->GetAnimator()->State().id, "idle");
}

TEST(PeopleStepsTest, APersonMayRemoveItselfInTheMiddleOfItsStateAndItsJob)
{
    TestPeople game(R"(<State id="Start"><Wait seconds="1"/><On event="FINISHED" to="End"/></State>
        <State id="End"><PeopleDespawn/><PeopleStopMoving/></State>)"); // the second step would log an error
    game.Start();
    const Ref<PeopleController> person = &game.Enter();
    // The second person follows the same graph, and the count of 0 below requires that both are
    // gone by the frame in which the first one disappears.
    game.Enter();
    person->TimedJob().StartJob(game.jobs->Create(10, {}, &person->TimedJob()));
    ASSERT_TRUE(game.PlayUntil([&] { return !person; }));
    EXPECT_EQ(game.people->Count(), 0);
    // The job was started for the first person only; it must not stay behind when its worker is
    // removed.
    EXPECT_TRUE(game.jobs->CurrentJobs().empty());
}

TEST(PeopleStepsTest, TheEndOfAnAnimationReachesTheGraphInALaterState)
{
    TestPeople game(R"(<String name="Mood"/>
        <State id="Start">
          <PeopleTriggerAnimation triggerName="wave" onAnimationFinishedEvent="DONE"/>
          <PeopleSendStringData variableName="Mood" variableValue="glad"/>
          <PeopleSendEvent eventName="NEXT"/>
          <On event="NEXT" to="Waiting"/>
        </State>
        <State id="Waiting"><On event="DONE" to="Done"/></State> <State id="Done"/>)");
    game.Start();
    PeopleController& person = game.Enter();
    game.frames.RunOne();
    EXPECT_EQ(person.GetFsm()->StateName(), "Waiting");
    EXPECT_EQ(person.GetFsm()->GetString("Mood"), "glad");
    // Another animation takes over from the wave, and its end must still bring the DONE that was
    // asked for with the wave.
    person.BaseView()->GetAnimator()->Play("cheer");
    EXPECT_TRUE(game.PlayUntil([&] { return person.GetFsm()->StateName() == "Done"; }));
}
} // namespace
} // namespace Quendel
