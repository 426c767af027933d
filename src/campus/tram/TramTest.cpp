/*
 * Plays the tram service on a test campus, with game minutes and played seconds driven separately.
 * Minutes feeds the timetable by hand, while PlayUntil runs frames until a tram reaches a state.
 * Ids count from 1 in each test, because the fixture builds a new campus every time. Positions of
 * the car and its door leaves stand in for what a player would see.
 */
#include "campus/tram/Tram.h"

#include "campus/TestCampus.h"
#include "campus/tram/TramView.h"

namespace Quendel
{
namespace
{
using enum TramModel::eState;

class Tram : public testing::Test
{
protected:
    Tram()
    {
        InstallTram(campus.services);
        campus.Start();
        Trams().Initialize();
    }

    TramService& Trams() { return campus.services.Get<TramService>(); }
    void Minutes(int count)
    {
        while (count-- > 0)
            Trams().OnMinuteElapsed();
    }
    // The tram must still be in the list, since Find is dereferenced without a check.
    bool PlayUntil(int id, TramModel::eState state)
    {
        return campus.PlayUntil([&] { return Trams().Find(id)->Model().State == state; }, 20);
    }
    float XOf(int id, std::string_view part)
    {
        return Trams().Find(id)->View()->object.FindNamed(part)->transform.WorldPosition().x;
    }

    TestCampus campus;
};

TEST_F(Tram, ArrivesOpensStandsItsSecondsClosesAndLeaves)
{
    Minutes(29);
    EXPECT_TRUE(Trams().CurrentTrams().empty());
    Minutes(1);
    EXPECT_LT(XOf(1, "Car"), -60);

    ASSERT_TRUE(PlayUntil(1, Stopped));
    const double arrival = campus.frames.Seconds();
    campus.frames.Play(1);
    EXPECT_FLOAT_EQ(XOf(1, "Car"), 0);
    EXPECT_GT(XOf(1, "EastLeaves"), 0.5);

    ASSERT_TRUE(PlayUntil(1, Leaving));
    EXPECT_NEAR(campus.frames.Seconds() - arrival, 12, 0.1);
    ASSERT_TRUE(PlayUntil(1, Finished));
    EXPECT_GT(XOf(1, "Car"), 60);
    // Leaves level with the car are closed; at the stop they were more than 0.5 away from it.
    EXPECT_FLOAT_EQ(XOf(1, "EastLeaves"), XOf(1, "Car"));

    const TramView* view = Trams().Find(1)->View();
    // The first of these minutes removes tram 1 and returns its view, and the thirtieth spawns
    // tram 2 with that same view.
    Minutes(30);
    EXPECT_EQ(Trams().Find(1), nullptr);
    EXPECT_EQ(Trams().Find(2)->View(), view);
    EXPECT_LT(XOf(2, "Car"), -60);
    EXPECT_TRUE(PlayUntil(2, Stopped));
}

TEST_F(Tram, OneThatIsDueWaitsForTheRailAndBringsTheNextForward)
{
    ASSERT_TRUE(Trams().ForceTram());
    EXPECT_FALSE(Trams().ForceTram());
    ASSERT_TRUE(PlayUntil(1, Stopped));
    Minutes(49);
    EXPECT_EQ(Trams().CurrentTrams().size(), 1u);

    ASSERT_TRUE(PlayUntil(1, Leaving));
    Minutes(1);
    ASSERT_TRUE(Trams().Find(2));
    ASSERT_TRUE(PlayUntil(2, Finished));
    // Tram 2 left 20 minutes on the count. These nine make 29, the first of them removing tram 2,
    // and the tenth makes the 30.
    Minutes(9);
    EXPECT_TRUE(Trams().CurrentTrams().empty());
    Minutes(1);
    EXPECT_TRUE(Trams().Find(3));
}

TEST_F(Tram, WhoWaitsTakesTheNearestDoorUntilTheTramIsGone)
{
    Trams().ForceTram();
    // May be kept past the tram's end, because it holds a Ref to the view and nothing of the
    // controller.
    const TramSlotController doors = Trams().Find(1)->Slots();
    const vec3 waiting = Trams().WaitZone()->GetRandomPoint();
    EXPECT_LT(glm::distance(doors.FindNearestSlot(waiting)->transform.WorldPosition(), waiting), 11);
    EXPECT_GT(doors.FindNearestSlot({8, 0, 34})->transform.WorldPosition().x, 3);

    Trams().Dispose();
    EXPECT_EQ(doors.FindNearestSlot(waiting), nullptr);
    campus.frames.Play(20);
    // Dispose has let go of the pool, without which ForceTram refuses at once.
    EXPECT_FALSE(Trams().ForceTram());
}
} // namespace
} // namespace Quendel
