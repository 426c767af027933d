// The tram takes home who has no bed, and brings them back in the morning.

#include "TestGame.h"

#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/tram/Tram.h"

namespace Quendel
{
namespace
{
int Asleep(TestGame& game)
{
    const auto isAsleep = [](const StudentController* student) { return student->Sleep().IsSleeping(); };
    return static_cast<int>(std::ranges::count_if(game.Get<StudentSystem>().Students(), isAsleep));
}

TEST(TramPassengersTest, AllBoardAtNightAndGetOffTheFirstMorningTramOneAfterAnother)
{
    TestSave save("grown");
    save.gameTime = 2130;
    TestFolder profile;
    TestGame game(profile);
    game.clock.frame = 0.1;
    game.Start(save.WithLevel("T_RESIDENCE", 0).WithStudents(4));
    const TimeService& time = game.Get<TimeService>();
    ASSERT_TRUE(game.PlayUntil([&] { return time.GameTime() == 300; }, 100));
    ASSERT_EQ(Asleep(game), 4);

    bool isMorning = false;
    game.Get<TramService>().onTramArrived.Call(
        &game.scenes, [&](TramController&) { isMorning = time.GameTime() >= 630; });
    ASSERT_TRUE(game.PlayUntil([&] { return isMorning || Asleep(game) < 4; }, 100));
    ASSERT_TRUE(isMorning) << "a tram of the night woke somebody";
    for (const StudentController* student : game.Get<StudentSystem>().Students())
        EXPECT_NEAR(student->View()->Position().z, 36.6, 0.1) << "not at a door";

    game.Wait(1.5);
    for (const int left : {3, 2, 1, 0})
    {
        EXPECT_EQ(Asleep(game), left);
        game.Wait(3);
    }
}
} // namespace
} // namespace Quendel
