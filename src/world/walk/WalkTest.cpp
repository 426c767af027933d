/*
 * Plays walks of test units over a small scene and compares where they stand, how they are drawn
 * and what they are told. Tests add units, start walks on them and mostly let Play tick the walk
 * system in fixed steps; the units count the arrivals, errors and segments they hear of. A unit is
 * both the one that walks and its own listener. Since a tick handles ended segments before it
 * moves the clock, an arrival is told one frame after the place is reached.
 */
#include "engine/TestEngine.h"
#include "engine/platform/Preferences.h"
#include "world/walk/UnitWalkController.h"

#include <list>

namespace Quendel
{
namespace
{
struct Unit : INavigationUnit, INavigationEventsListener
{
    Unit(Pathfinder& pathfinder, UnitWalkSystem& system, bool useCurves) : walk(pathfinder, *this, *this, useCurves)
    {
        walk.Initialize(system);
    }

    float Speed() const override { return speed; }
    Transform& VisualUnit() override { return place; }
    void OnNavigationCompleted() override { ++arrivals; }
    void OnNavigationError(const std::string&) override { ++errors; }
    void OnNavigationSegmentCompleted(vec3) override
    {
        // The count is at least 1 here, so the default of 0 never stops a walk. The stop comes
        // from inside the walk's own callback.
        if (++segments == stopsAtSegment)
            walk.ForceStopWalk();
    }

    void DrawAside(vec3 offset) override { aside = offset; }
    vec3 Drawn() const { return place.Position() + aside; }

    vec3 aside{0};
    Transform place;
    UnitWalkController walk;
    float speed = 2;
    int arrivals = 0, errors = 0, segments = 0, stopsAtSegment = 0;
};

class WalkTest : public testing::Test
{
protected:
    WalkTest() { engine.Load(R"(<Walkway points="0 0  10 0  10 10"/>)"); }

    Unit& Add(bool useCurves = false)
    {
        return units.emplace_back(engine.services.Get<Pathfinder>(), system, useCurves);
    }

    // An eighth of a second is exact in binary, so the clock adds up without rounding and places
    // can be compared for equality. A remainder is played as a whole frame.
    void Play(float seconds)
    {
        for (; seconds > 0; seconds -= 0.125f)
        {
            engine.frames.RunOne();
            system.Tick(0.125f);
        }
    }

    TestEngine engine;
    UnitWalkSystem system;
    // A list, because Add hands out references that must survive later additions and the removal
    // of another unit. Declared after the system, so the units are destroyed before it.
    std::list<Unit> units;
    const std::vector<vec3> corner{{0, 0, 0}, {10, 0, 0}, {10, 0, 10}};
};

TEST_F(WalkTest, AWalkTakesItsLengthByItsSpeedAlsoAfterAWeekOfPlay)
{
    system.Initialize(7 * 86400);
    Unit& unit = Add();
    unit.walk.MoveWithPathfinding({0, 0, 0}, {10, 0, 10});
    // The way is 20 m, at 2 m/s 10 s: 5 m are done after 2.5 s, and after 10 s the unit is at the
    // end but not yet told.
    Play(2.5f);
    EXPECT_EQ(unit.place.Position(), vec3(5, 0, 0));
    Play(7.5f);
    EXPECT_EQ(unit.place.Position(), vec3(10, 0, 10));
    EXPECT_EQ(unit.arrivals, 0);
    Play(5);
    EXPECT_EQ(unit.arrivals, 1);
    EXPECT_EQ(unit.segments, 2);
}

TEST_F(WalkTest, ACurveCutsTheCornerAndTurnsTheUnit)
{
    Unit& unit = Add(true);
    unit.walk.MoveWithPath(corner);
    Play(4.75f); // 8.6 m to the curve, which takes about a second
    // The middle of a quadratic curve from (8.6, 0) to (10, 1.4) around the corner: 0.25 * 8.6 +
    // 0.75 * 10 = 9.65, and 0.25 * 1.4 = 0.35. Halfway through the turn the unit looks along the
    // diagonal.
    EXPECT_NEAR(glm::distance(unit.place.Position(), vec3(9.65f, 0, 0.35f)), 0, 0.15);
    EXPECT_NEAR(AngleBetween(unit.place.Rotation(), LookRotation({1, 0, 1})), 0, 7);
    Play(10);
    EXPECT_EQ(unit.segments, 3);
    EXPECT_EQ(unit.place.Position(), corner.back());
}

TEST_F(WalkTest, AStoppedUnitStaysWhereItIsAndHearsNothing)
{
    Unit &waiting = Add(), &walking = Add(), &stopping = Add();
    waiting.walk.MoveWithPathfinding({3, 0, 0}, {10, 0, 10});
    waiting.walk.ForceStopWalk();
    walking.walk.MoveWithPath(corner);
    stopping.stopsAtSegment = 2;
    stopping.walk.MoveWithPath(corner);
    Play(1);
    walking.walk.ForceStopWalk();
    // Longer than the whole walk of 10 s, so an arrival that was still pending would show up in
    // the count.
    Play(20);
    EXPECT_EQ(waiting.place.Position(), vec3(0));
    EXPECT_EQ(walking.place.Position(), vec3(2, 0, 0));
    EXPECT_EQ(stopping.place.Position(), vec3(10, 0, 0));
    EXPECT_EQ(waiting.arrivals + walking.arrivals + stopping.arrivals, 0);
}

TEST_F(WalkTest, WalksWithoutLengthSpeedOrWayLeaveTheUnitInPlace)
{
    engine.log.expectsErrors = true;
    Unit &there = Add(), &lame = Add(), &lost = Add();
    there.walk.MoveWithPath({{4, 0, 4}});
    lame.speed = 0;
    lame.walk.MoveWithPath(corner);
    lost.walk.MoveWithPathfinding({0, 0, 0}, {50, 0, 50});
    Play(1);
    // A path of one point counts as an arrival, yet the unit is not moved to (4, 0, 4), as the
    // loop below checks.
    EXPECT_EQ(there.arrivals, 1);
    EXPECT_EQ(lost.errors, 1);
    EXPECT_TRUE(engine.log.Has("Failed to calculate pathfinding. \n Error: The goal"));
    for (const Unit& unit : units)
        EXPECT_EQ(unit.place.Position(), vec3(0));
}

TEST_F(WalkTest, AUnitBeyondTheLimitMovesNobodyAndSlotsComeBack)
{
    engine.log.expectsErrors = true;
    while (system.CanCreateMoreUnits())
        Add();
    Unit& late = Add();
    EXPECT_TRUE(engine.log.Has("MAX SIMULTANEOUS PEOPLE achieved."));
    late.walk.MoveWithPath(corner);
    EXPECT_EQ(late.errors, 1);
    EXPECT_EQ(system.WalkingCount(), 0);

    // Gives back one slot. The late unit got none when it was made, so it has to be initialized
    // again before it can walk.
    units.pop_front();
    late.walk.Initialize(system);
    late.walk.MoveWithPath(corner);
    Play(1);
    EXPECT_EQ(late.place.Position(), vec3(2, 0, 0));
}

TEST_F(WalkTest, AWalkBetweenNamedPointsIsReplayedFromTheSavedCache)
{
    Unit& unit = Add();
    unit.walk.MoveWithPathfinding({0, 0, 0}, {10, 0, 10}, "gate", "hall");
    Play(20);
    system.cache.Save(engine.services.Get<Preferences>());
    system.cache = {};
    system.cache.Load(engine.services.Get<Preferences>());

    // The names decide, not the points: the stored way to (10, 0, 10) is walked again, but timed
    // anew, so one second at 4 m/s makes 4 m.
    unit.speed = 4;
    unit.walk.MoveWithPathfinding({0, 0, 0}, {50, 0, 50}, "gate", "hall"); // no search would find this
    Play(1);
    EXPECT_EQ(unit.place.Position(), vec3(4, 0, 0));
    unit.walk.FinishInstantly(true);
    EXPECT_EQ(unit.place.Position(), vec3(10, 0, 10));
    EXPECT_EQ(unit.arrivals, 2);
}

TEST_F(WalkTest, TwoWhoCrossAreDrawnApartAndWhoeverStandsIsWalkedAround)
{
    engine.Load(R"(<Walkway points="20 0  60 0" width="5"/><Walkway points="30 -10  30 10" width="2"/>)");
    system.personalSpace = 1.8f;
    Unit &walker = Add(), &other = Add();
    const auto closestWithin = [&](int seconds) {
        float closest = 99;
        for (int frame = 0; frame < 8 * seconds; ++frame)
        {
            Play(0.125f);
            closest = std::min(closest, glm::distance(walker.Drawn(), other.Drawn()));
        }
        return closest;
    };
    // Both have 10 m to the crossing at (30, 0, 0) and reach it after 5 s, so without giving way
    // they would be drawn in one spot.
    walker.walk.MoveWithPathfinding({20, 0, 0}, {60, 0, 0});
    other.walk.MoveWithPathfinding({30, 0, 10}, {30, 0, -10});
    EXPECT_GT(closestWithin(10), 1.2f);

    other.walk.ForceStopWalk();
    // Right on the walker's path, 4 s ahead. The walker is drawn around it, while its real place
    // still ends exactly at the goal.
    other.place.SetPosition(walker.place.Position() + vec3(8, 0, 0));
    EXPECT_GT(closestWithin(20), 0.7f);
    EXPECT_EQ(walker.place.Position(), vec3(60, 0, 0));
}

TEST_F(WalkTest, TwoWhoSetOutTogetherAreDrawnApartAndArriveOnTime)
{
    system.personalSpace = 1.6f;
    Unit &one = Add(), &other = Add(), &stopped = Add();
    for (Unit& unit : units)
        unit.walk.MoveWithPath(corner);
    // All three share one path and one start, so their places stay equal at 4 s * 2 m/s = 8 m, and
    // only the drawn offsets part them.
    Play(4);
    EXPECT_GE(glm::distance(one.Drawn(), other.Drawn()), 1.4f);
    for (const Unit& unit : units)
        EXPECT_EQ(unit.place.Position(), vec3(8, 0, 0));

    const vec3 drawn = stopped.Drawn();
    stopped.walk.ForceStopWalk();
    Play(0.125f);
    EXPECT_LT(glm::distance(stopped.Drawn(), drawn), 0.5f) << "the picture doesn't jump";
    Play(6.125f); // 20 m take 10 s; one frame passes the end, the next one tells
    EXPECT_EQ(one.arrivals + other.arrivals, 2);
    EXPECT_EQ(other.Drawn(), corner.back());
    EXPECT_EQ(stopped.Drawn(), vec3(8, 0, 0));
}

TEST_F(WalkTest, APathOfOnePointCompletesAtTheNextEventPass)
{
    // The arrival waits for ProcessEvents, so whoever starts a walk is not called back from within
    // that call; the clock need not move for it.
    Unit& unit = Add();
    unit.walk.MoveWithPath({{4, 0, 4}});
    EXPECT_EQ(unit.arrivals, 0);
    system.ProcessEvents();
    EXPECT_EQ(unit.arrivals, 1);
}
} // namespace
} // namespace Quendel
