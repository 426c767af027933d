// The clock and the save service keep their promises inside the whole game.

#include "TestGame.h"

#include "campus/away/AwaySimulator.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/time/TimeService.h"
#include "game-server/LocalGameServer.h"
#include "services/login/LoginEvents.h"

namespace Quendel
{
TEST(ClockAndSaveTest, SixMinutesAndASecondOfPlayAreTwentyFourHoursAndOneDay)
{
    TestFolder profile;
    TestGame game(profile);
    // A quarter has an exact binary form, so adding it up over many frames brings no rounding
    // error.
    game.clock.frame = 0.25;
    game.Start();
    const TimeService& time = game.Get<TimeService>();
    int hours = 0;
    int days = 0;
    // Counted at the end of the frames, where a flag adds 1 if it is set and 0 if not. A game hour
    // takes 15 seconds, so 360 seconds make 24, and the extra second makes sure the last one is
    // reached.
    game.frames.On(Frames::End, &game.scenes, [&](float) {
        hours += time.HasGameHourElapsed();
        days += time.HasGameDayElapsed();
    });
    game.Wait(361);
    EXPECT_EQ(hours, 24);
    EXPECT_EQ(days, 1);
}

TEST(ClockAndSaveTest, WithACutFileAndNoServerNoNewCampusBeginsAndTheOldOneComesBackLater)
{
    const std::string file = "Save/LocalSave.json";
    TestFolder profile;
    std::string money;
    std::string cut;
    {
        TestGame first(profile);
        first.Start(TestSave("grown"));
        const std::string atFirst = first.player.TextOf("MoneyLabel");
        first.TapBuilding("T_FACULTY_MATHEMATICS");
        first.Tap("UpgradeButton");
        first.Back();
        money = first.player.TextOf("MoneyLabel");
        // The upgrade must have changed the money, or the comparison at the end couldn't tell the
        // played campus from the one it began with.
        ASSERT_NE(money, atFirst);
        first.Quit();
        cut = first.files.ReadSaved(file).value().substr(0, 100);
        first.files.WriteSaved(file, cut);
        // The older copy is cut as well, so neither file can stand in for the other and the server
        // is the one place left to load from.
        first.files.WriteSaved(file + ".previous", cut);
    }
    {
        TestGame cutOff(profile);
        cutOff.clock.unixTime += 600;
        Container& boot = cutOff.scenes.Root().FindNamed("Boot")->Services();
        // The server stops once the login has succeeded, so it is the loading that fails and not
        // the login.
        boot.Get<MessageBus>().Subscribe<LoginOkEvent>(
            &cutOff.scenes, [&](const LoginOkEvent&) { boot.Get<LocalGameServer>().Stop(); });
        ASSERT_TRUE(cutOff.PlayUntil([&] { return cutOff.player.Find("LoginError") != nullptr; }));
        EXPECT_TRUE(cutOff.log.Has("Remote load failed"));
        cutOff.Wait(5);
        EXPECT_FALSE(cutOff.application.IsPlayable());
        cutOff.Quit();
        // Quitting after the failure must not write over the cut file with an empty or new campus.
        EXPECT_EQ(cutOff.files.ReadSaved(file), cut);
    }
    TestGame game(profile);
    game.clock.unixTime += 1200;
    game.settings.Get<TavrinAwaySettings>().minimunSecondsToSimulate = 3600; // so that the money is the saved one
    game.Start();
    // Both local files are still cut, so this amount has come from the server, which runs again.
    EXPECT_EQ(game.player.TextOf("MoneyLabel"), money);
    EXPECT_EQ(game.files.ReadSaved(file + ".damaged"), cut);
}
} // namespace Quendel
