/*
 * Plays whole scenes with people in a TestPeople game: walks, turns, failed paths, reused views
 * and the choice of ids. Time passes only through the game's frames, and people move only after
 * Start. Most scenes read the outcome from the state of the person's graph. Those about reused
 * views rely on the pool handing the view that was just returned to the next person.
 */
#include "engine/look/Animator.h"
#include "world/people/TestPeople.h"

namespace Quendel
{
namespace
{
// Shows by the name of the state which of the two events reached the graph.
const std::string ends = R"(
    <On event="NAVIGATION_COMPLETED" to="Arrived"/> <State id="Arrived"/>
    <On event="NAVIGATION_ERROR" to="Lost"/> <State id="Lost"/>)";

TEST(PeopleTest, ArrivalIsToldAfterTheLastTurn)
{
    TestPeople game(R"(<State id="Start"/>)" + ends);
    game.Start();
    PeopleController& person = game.Enter();
    person.BaseView()->SetSpeed(4);
    // The way of 8 at a speed of 4 takes 2 seconds, and half a turn at 90 degrees a second takes
    // another 2.
    person.Navigation().MoveTo({8, 0, 0}, LookRotation({-1, 0, 0}));
    game.frames.Play(1.5);
    EXPECT_EQ(person.BaseView()->GetAnimator()->State().id, "walk");
    EXPECT_NEAR(AngleBetween(person.BaseView()->Rotation(), LookRotation({1, 0, 0})), 0, 0.1);
    // At 3 seconds it has arrived and is halfway through the turn. The moving flag falls only
    // after the turn, so the animator is still in "walk".
    game.frames.Play(1.5);
    EXPECT_EQ(person.BaseView()->GetAnimator()->State().id, "walk") << "it turns on its feet";

    ASSERT_TRUE(game.PlayUntil([&] { return person.GetFsm()->StateName() == "Arrived"; }));
    EXPECT_NEAR(game.frames.Seconds(), 2 + 2, 0.15); // the way, and half a turn
    EXPECT_EQ(person.BaseView()->Position(), vec3(8, 0, 0));
    EXPECT_NEAR(AngleBetween(person.BaseView()->Rotation(), LookRotation({-1, 0, 0})), 0, 0.1);
    EXPECT_EQ(person.BaseView()->GetAnimator()->State().id, "idle");
}

TEST(PeopleTest, AFailedPathStopsThePersonAndTellsTheGraph)
{
    TestPeople game(R"(<State id="Start"/>)" + ends);
    game.log.expectsErrors = true;
    game.Start();
    PeopleController& person = game.Enter();
    // The middle of the square, 20 away from the walkway on each side.
    person.Navigation().MoveTo({20, 0, 20});
    game.frames.Play(0.1);
    EXPECT_EQ(person.GetFsm()->StateName(), "Lost");
    EXPECT_FALSE(person.BaseView()->IsMoving());
    EXPECT_TRUE(game.log.Has("Failed to perform navigation operation for people with ID 1\nError:The goal"));
}

TEST(PeopleTest, NeitherAPathNorATurnOutlivesATeleportOrTheView)
{
    TestPeople game(R"(<State id="Start"/>)" + ends);
    game.Start();
    PeopleController &moved = game.Enter(), &leaving = game.Enter();
    moved.Navigation().MoveTo({8, 0, 0}, LookRotation({1, 0, 0}));
    moved.Navigation().Teleport({40, 0, 3}, LookRotation({0, 0, 1}));
    leaving.Navigation().Look(vec3(0, 0, -1));
    const PeopleView* view = leaving.BaseView();
    leaving.DespawnFromWorld();
    // Gets the view that was just given back, so a turn or an event left over from the last person
    // would show up in this one.
    PeopleController& next = game.Enter();
    ASSERT_EQ(next.BaseView(), view);

    // Longer than the walk of 8 at a speed of 2, which takes 4 seconds, and than any turn, which
    // takes 2 at most.
    game.frames.Play(5);
    EXPECT_EQ(moved.BaseView()->Position(), vec3(40, 0, 3));
    EXPECT_EQ(moved.GetFsm()->StateName(), "Start");
    EXPECT_EQ(next.GetFsm()->StateName(), "Start");
    EXPECT_EQ(view->Rotation(), quat(1, 0, 0, 0));
}

TEST(PeopleTest, AViewForgetsTheVariablesOfItsLastPerson)
{
    TestPeople game(R"(<String name="Mood" value="calm"/><State id="Start"/>)");
    PeopleController& leaving = game.Enter();
    const PeopleView* view = leaving.BaseView();
    leaving.GetFsm()->SetString("Mood", "angry");
    leaving.DespawnFromWorld();
    PeopleController& next = game.Enter();
    ASSERT_EQ(next.BaseView(), view);
    // The graph belongs to the view, so "angry" would still be here if the variables weren't
    // reset.
    EXPECT_EQ(next.GetFsm()->GetString("Mood"), "calm");
    EXPECT_EQ(next.GetFsm()->GetInt("PeopleId"), next.Id());
}

TEST(PeopleTest, ANewIdIsNeverOneThatSomebodyHas)
{
    TestPeople game(R"(<State id="Start"/>)");
    PeopleController* fourteen = game.people->Spawn(14, "GUEST");
    // Registered after 14, so the search for a free id starts at 14 and has to step over it.
    game.people->Spawn(13, "GUEST");
    EXPECT_EQ(game.people->GenerateUniqueId(), 15);
    EXPECT_EQ(game.people->Spawn(14, "GUEST"), fourteen);
    EXPECT_EQ(game.people->Spawn(20, "NOBODY"), nullptr);
    // The repeated 14 and the unknown row have added nobody.
    EXPECT_EQ(game.people->Count(), 2);
}
} // namespace
} // namespace Quendel
