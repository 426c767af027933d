// The players made of code, for a little of what ./test --play lets them do.

#include "play/Player.h"
#include "play/Playthrough.h"

namespace Quendel
{
namespace
{
constexpr double minute = 60;

/// Returns the save that it leaves.
std::string PlayAtRandom(double seconds, const GamePersistentModel* save)
{
    TestFolder profile;
    Playthrough play(profile, 1, FastClock().unixTime, save);
    play.Play(*CreateRandomPlayer(1), seconds, {});
    return play.Game().Saved().Dump();
}
} // namespace

TEST(PlayersTest, TheCarefulPlayersFirstHourBringsASecondFacultyWithStudents)
{
    TestFolder profile;
    Playthrough play(profile, 1, FastClock().unixTime);
    JsonValue campus;
    play.Play(*CreateCarefulPlayer(), 60 * minute, [&](const std::string& line) { campus = JsonValue::Parse(line); });
    EXPECT_GE(*campus["students"].If<int64_t>(), 36) << campus.Dump();
    EXPECT_GE(*campus["profit"].If<int64_t>(), 600) << campus.Dump();
}

TEST(PlayersTest, WhoeverDoesAnythingAtAnyMomentIsNeverStuckInANewGame)
{
    PlayAtRandom(10 * minute, nullptr);
}

TEST(PlayersTest, WhoeverDoesAnythingOnAGrownCampusIsNeverStuckAndTheSameTapsGiveTheSameGame)
{
    const TestSave grown("grown");
    EXPECT_EQ(PlayAtRandom(3 * minute, &grown), PlayAtRandom(3 * minute, &grown));
}
} // namespace Quendel
