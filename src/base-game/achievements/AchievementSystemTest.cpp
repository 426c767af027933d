/*
 * Runs the achievement systems against the local service and against one that answers on demand.
 * What reaches the bus is gathered in one string, so its order is checked too.
 */
#include "base-game/achievements/AchievementSystem.h"

#include "services/TestBoot.h"
#include "services/sign-in/Authentication.h"

namespace Quendel::Achievements
{
namespace
{
struct OneAchievement : Service, IAchievementsContainer
{
    std::string GetAchivementNativeId(std::string_view id) const override { return id == "WIN" ? "native" : ""; }
};

/// Answers only when the test says so.
struct SlowPlatform : LocalAchievements
{
    // Does not call the base, so nothing is stored and the list stays as it was. Only the latest
    // answer is kept; an earlier one is never given.
    void ReportProgress(const std::string&, double percent, OnAnswer onAnswer) override
    {
        percents.push_back(percent);
        answer = onAnswer;
    }

    std::vector<double> percents;
    OnAnswer answer;
};

class AchievementsTest : public testing::Test
{
protected:
    AchievementsTest()
    {
        InstallAchievements(game.services);
        game.services.Bind<OneAchievement, IAchievementsContainer>();
        MessageBus& bus = game.services.Get<MessageBus>();
        // Unlocks are noted by native id and progress by the game's id, which shows that events
        // carry both.
        bus.Subscribe<AchievementUnlockedEvent>(&game, [this](const auto& event) { heard += event.NativeId + "! "; });
        bus.Subscribe<AchievementProgressUpdatedEvent>(
            &game, [this](const auto& event) { heard += event.Id + "+" + std::to_string(event.ProgressDelta) + " "; });
    }

    void SignIn()
    {
        game.settings.Get<AuthenticationSettings>().forceEditorSocial = true;
        game.services.Get<IAuthenticationSystem>().Authenticate([](const auto&) {}, [](const auto&) {});
    }

    TestBoot game;
    std::string heard;
};

TEST_F(AchievementsTest, StepsAddUpUntilTheyUnlock)
{
    AchievementSystem& achievements = game.services.Get<AchievementSystem>();
    EXPECT_FALSE(achievements.Unlock("WIN"));
    SignIn();
    EXPECT_FALSE(achievements.Unlock("OTHER") || achievements.AddProgress("", 1));

    EXPECT_TRUE(achievements.AddProgress("WIN", 30));
    EXPECT_EQ(achievements.GetProgress("WIN"), 30);
    EXPECT_FALSE(achievements.IsUnlocked("WIN"));
    // 30 and 80 make 110, which is kept as 100, so the unlock follows the progress event.
    achievements.AddProgress("WIN", 80);
    EXPECT_EQ(heard, "WIN+30 WIN+80 native! ");
    EXPECT_TRUE(game.services.Create<AndroidAchievementSystem>()->IsUnlocked("WIN")); // as at the next start

    game.services.Get<IAuthenticationSystem>().SignOff();
    EXPECT_FALSE(achievements.IsUnlocked("WIN"));
}

TEST_F(AchievementsTest, PercentagesAddUpTooAndOnlyWhatThePlatformAcceptsIsTold)
{
    SignIn();
    // Stored before the service is exchanged, so the new system starts from a list that says 10.
    game.services.Get<LocalAchievements>().ReportProgress("native", 10, [](bool) {});
    game.services.Rebind<SlowPlatform, IPlatformAchievements>();
    SlowPlatform& platform = game.services.Get<SlowPlatform>();
    auto achievements = game.services.Create<iOSAchievementSystem>();

    achievements->AddProgress("WIN", 30);
    achievements->AddProgress("WIN", 5);
    // Answers the second request only, hence a lone "WIN+5" in the end.
    platform.answer(true);
    EXPECT_TRUE(achievements->Unlock("WIN"));
    platform.answer(false);
    achievements.reset();
    // This is still the unlock's answer, now accepted, but its system is gone and nothing may be
    // heard.
    platform.answer(true);
    EXPECT_EQ(platform.percents, (std::vector<double>{40, 45, 100}));
    EXPECT_EQ(heard, "WIN+5 ");
}
} // namespace
} // namespace Quendel::Achievements
