/*
 * Starts a scripted game on a given device folder, reaches the same goal twice and compares the
 * calls that were sent, in order. Playing again on one folder shows what the preferences keep
 * between starts.
 */
#include "base-game/goals/GoalSystem.h"

#include "engine/platform/Preferences.h"
#include "services/TestScriptedGame.h"

#include <gmock/gmock.h>

namespace Quendel::Goals
{
namespace
{
const std::string setup = R"(/Goal/SetupDimension {"session":"s","dimension":"price","variant":"B"})";
const std::string withVariant = R"(/Goal/Reach {"session":"s","goal_id":"won","dimension":"price","variant":"B"})";
const std::string plain = R"(/Goal/Reach {"session":"s","goal_id":"won"})";

/// What one start of the game sends, in which the goal is reached twice.
std::vector<std::string> Play(const TestFolder& device, int secondsSinceFirstSession, bool dimensionsEnabled)
{
    ScriptedGame game({.saved = device.path});
    InstallGoals(game.services);
    game.services.Bind<DummyDimensionBypassService, IDimensionBypassService>();
    // Only "price" gets a variant below; "unassigned" has none, so no call may mention it.
    game.settings.Get<GoalsSettings>() = {dimensionsEnabled, {"price", "unassigned"}};
    game.services.Get<Preferences>().SetString("price", "B");
    game.services.Get<UserModel>().first_session = game.clock.Timestamp() - secondsSinceFirstSession;
    game.Refuse(7);

    // Awake reads the settings, the variant and the first session's time, so all of them are
    // written before the system is asked for.
    GoalSystem& goals = game.services.Get<GoalSystem>();
    const bool isNew = !goals.HasReached("won");
    EXPECT_EQ(goals.Reach("won"), isNew);
    EXPECT_FALSE(goals.Reach("won"));
    game.AwaitReplies();
    return game.sent;
}

TEST(GoalsTest, AGoalIsReportedOnceForAnInstallationWithEachVariantThatWasSetUp)
{
    const TestFolder device;
    EXPECT_THAT(Play(device, 299, true), testing::ElementsAre(setup, withVariant, plain));
    EXPECT_THAT(Play(device, 299, true), testing::IsEmpty());
}

TEST(GoalsTest, TooLateOrSwitchedOffThereIsOnlyThePlainReport)
{
    // At 300 seconds nothing is set up, so the stored variant "B" stays out of the report.
    EXPECT_THAT(Play(TestFolder(), 300, true), testing::ElementsAre(plain));
    EXPECT_THAT(Play(TestFolder(), 0, false), testing::ElementsAre(plain));
}
} // namespace
} // namespace Quendel::Goals
