// The tram takes home who has no bed, and brings them back in the morning.

#include "TestStudents.h"

#include "campus/research/InvestigationSystem.h"
#include "campus/tram/Tram.h"
#include "campus/zones/ZoneStats.h"

namespace Quendel
{
namespace
{
// Counts the students whose own sleep state says they are sleeping, wherever they are, so riding a
// tram counts as well as lying in a bed.
int Asleep(TestGame& game)
{
    const auto isAsleep = [](const StudentController* student) { return student->Sleep().IsSleeping(); };
    return static_cast<int>(std::ranges::count_if(game.Get<StudentSystem>().Students(), isAsleep));
}

TEST(TramPassengersTest, AllBoardAtNightAndGetOffTheFirstMorningTramOneAfterAnother)
{
    TestSave save("grown");
    // Clock times are written as hours and minutes in one number, so 2130 runs over midnight to
    // 300.
    save.gameTime = 2130;
    TestFolder profile;
    TestGame game(profile);
    game.clock.frame = 0.1;
    game.Start(save.WithLevel("T_RESIDENCE", 0).WithStudents(4));
    const TimeService& time = game.Get<TimeService>();
    ASSERT_TRUE(game.PlayUntil([&] { return time.GameTime() == 300; }, 100));
    ASSERT_EQ(Asleep(game), 4);

    bool isMorning = false;
    // Listening begins only after midnight, because an evening arrival at 2200 would also pass the
    // test for 630 or later.
    game.Get<TramService>().onTramArrived.Call(
        &game.scenes, [&](TramController&) { isMorning = time.GameTime() >= 630; });
    // Stops at whichever comes first, a morning tram or somebody waking. The next line tells the
    // two apart.
    ASSERT_TRUE(game.PlayUntil([&] { return isMorning || Asleep(game) < 4; }, 100));
    ASSERT_TRUE(isMorning) << "a tram of the night woke somebody";
    for (const StudentController* student : game.Get<StudentSystem>().Students())
        EXPECT_NEAR(student->View()->Position().z, 36.6, 0.1) << "not at a door";

    game.Wait(1.5);
    // Samples fall at 1.5, 4.5, 7.5 and 10.5 seconds after the arrival, between one waking and the
    // next.
    for (const int left : {3, 2, 1, 0})
    {
        EXPECT_EQ(Asleep(game), left);
        game.Wait(3);
    }
}

TEST(TramPassengersTest, NewStudentsHaveSleptAtHomeBeforeTheirFirstMorning)
{
    TestSave save = TestSave("grown").WithLevel("T_RESIDENCE", 0);
    // With this day, the single midnight between 2200 and 750 ends the year and brings in the new
    // students.
    save.City().calendarPersistentModel.CurrentDay = 1;
    LivingCampus campus(save, 2200);
    campus.PlayTo(750);
    std::vector<int> energy;
    for (const StudentController* student : campus.Students())
        if (student->Model().CompletedAcademicYears == 0)
            energy.push_back(student->Stats().GetStat(eStatType::Energy));
    // The count also guards the next check, which would pass on an empty list.
    EXPECT_EQ(energy.size(), 48u);
    EXPECT_THAT(energy, testing::Each(testing::AllOf(testing::Ge(75), testing::Le(95)))); // none has a bed here
}

TEST(TramPassengersTest, WhoHasFinishedStaysAtHomeOrTakesOneLastTramFromTheResidence)
{
    LivingCampus campus(TestSave("grown"), 1200);
    std::map<int, float> lastSeen; // how far south
    // Each look overwrites the one before, so what remains for an id is the place where that
    // graduate was last seen.
    const auto look = [&] {
        for (const StudentController* student : campus.Students())
            if (student->Calendar().Graduate() && IsSeen(*student))
                lastSeen[student->Id()] = student->View()->Position().z;
    };
    for (const int time : {1100, 300}) // the second midnight ends the year
        campus.PlayTo(time);
    campus.PlayTo(1100, look);
    EXPECT_EQ(campus.CountStudents([](auto& student) { return student.Calendar().Graduate(); }), 0);
    EXPECT_THAT(lastSeen.size(), testing::AllOf(testing::Ge(1), testing::Le(24))) << "of 48, those who had a bed here";
    for (const auto& [id, south] : lastSeen)
        EXPECT_NEAR(south, 36.6, 0.2) << id << " vanished on the way to the tram's door";
}

TEST(TramPassengersTest, WhoHasFinishedLeavesAlsoIfStudiesBecomeLongerBeforeTheMorning)
{
    TestSave save("grown");
    save.City().calendarPersistentModel.CurrentDay = 1;
    LivingCampus campus(save, 2300);
    const int seats = StudentCap(campus.Get<ZonesSystem>());
    campus.PlayTo(100);
    // Finished between the end of the year and the morning tram, while the 48 graduates are still
    // on the campus.
    campus.Get<InvestigationSystem>().Find("I_LONGER_CAREER")->FinishLevelUp();
    EXPECT_EQ(campus.CountStudents([](auto& student) { return student.Calendar().Graduate(); }), 48);
    campus.Quit();

    TestGame again(campus.profile);
    // The second game takes over the clock, so no time away lies between the two.
    again.clock.unixTime = campus.clock.unixTime;
    again.Start();
    // A full campus, no more and no less, means that the graduates hold no places any longer.
    EXPECT_EQ(std::ssize(again.Get<StudentSystem>().Students()), seats);
}
} // namespace
} // namespace Quendel
