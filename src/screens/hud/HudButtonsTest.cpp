/*
 * Checks the HUD buttons for contests, research, the VIP and achievements on a canvas that holds
 * just the main menu. The first tests hand figures or calls straight to a widget and then look at
 * what the player would find on the screen. The last one taps a button instead, with a fake
 * sign-in system bound in place of the real one.
 */
#include "engine/canvas/Image.h"
#include "engine/canvas/Slider.h"
#include "engine/platform/Preferences.h"
#include "screens/hud/CompetitionButtonWidget.h"
#include "screens/hud/InvestigationButtonWidget.h"
#include "screens/hud/VipButtonWidget.h"
#include "services/sign-in/Authentication.h"
#include "ui/TestMenus.h"

namespace Quendel
{
namespace
{
/// The HUD without a game, with its right dock.
struct HudButtonsTest : TestMenus
{
    HudButtonsTest()
    {
        engine.Load(R"(<Canvas><TavrinMainMenu active="true"/></Canvas>)");
        The<GameObject>("BottomRightPanel").SetActive(true);
    }

    std::string BadgeOf(const std::string& button)
    {
        // A hidden badge reads as "none", so one comparison covers both whether it is shown and
        // what it says.
        return player.Find(button + "/Notification") ? player.TextOf(button + "/Notification") : "none";
    }
};

TEST_F(HudButtonsTest, PrizesTurnTheContestsGoldAndWithoutAGraduateThereAreNone)
{
    auto& button = The<CompetitionButtonWidget>("CompetitionButton");
    // The counts are graduates, finished and available, in that order. Finished contests win: {1,
    // 2, 3} shows 2 with the plain cup icon, while {1, 0, 3} falls back to the 3 that could be
    // started.
    const std::tuple<CompetitionButtonWidget::Counts, const char*, const char*> cases[] = {
        {{1, 2, 3}, "2", "icon_cup"}, {{1, 0, 3}, "3", "icon_cup_gradient"}, {{1, 0, 0}, "none", "icon_cup_gradient"}};
    for (const auto& [counts, badge, icon] : cases)
    {
        button.Refresh(counts);
        EXPECT_EQ(BadgeOf("CompetitionButton"), badge);
        EXPECT_EQ(player.Get("CompetitionButton/Icon").Get<Image>().Sprite(), icon);
    }
    // Three contests are available, yet without a graduate the whole button goes, not just its
    // badge.
    button.Refresh({0, 0, 3});
    EXPECT_FALSE(player.Find("CompetitionButton"));
}

TEST_F(HudButtonsTest, RunningResearchHidesTheCountOfWhatCouldBeBought)
{
    auto& button = The<InvestigationButtonWidget>("InvestigationsButton");
    button.object.SetActive(true);
    // Four could be paid for, but the progress given here takes the badge's place.
    button.SetData(4, 0.25f);
    EXPECT_EQ(BadgeOf("InvestigationsButton"), "none");
    EXPECT_EQ(player.Get("ResearchBar").Get<Bar>().Value(), 0.25f);
    button.SetData(4, std::nullopt);
    EXPECT_EQ(BadgeOf("InvestigationsButton"), "4");
    EXPECT_FALSE(player.Find("ResearchBar"));
    // With nothing running, a count of 0 hides the badge instead of showing a 0.
    button.SetData(0, std::nullopt);
    EXPECT_EQ(BadgeOf("InvestigationsButton"), "none");
}

TEST_F(HudButtonsTest, AVisitorWhoComesWhileTheCrownLeavesKeepsIt)
{
    auto& button = The<VipButtonWidget>("VipButton");
    button.ShowVipButton();
    Settle();
    button.ShowVipButton();
    // Shortly after the second call the scale must still be 1; a bounce that had started again
    // would show here.
    engine.frames.Play(0.05);
    EXPECT_EQ(button.transform.Scale().x, 1); // no second bounce

    button.HideVipButton();
    engine.frames.Play(0.1);
    // This comes a tenth of a second into the leaving, so the button must still be there once
    // everything has settled. The hide after it isn't interrupted, and does remove it.
    button.ShowVipButton();
    Settle();
    EXPECT_TRUE(player.Find("VipButton"));
    button.HideVipButton();
    Settle();
    EXPECT_FALSE(player.Find("VipButton"));
}

/// The player signs off on its screen of achievements.
struct Platform : IAuthenticationSystem
{
    std::string SocialNetworkName() const override { return "Test"; }
    void Authenticate(OnSuccess onSuccess, OnError onError) override
    {
        // The answer comes before the call returns, so the test can look at the result right after
        // a tap.
        isSignedIn = isReachable;
        isSignedIn ? onSuccess("me") : onError("no network");
    }
    bool IsAuthenticated() const override { return isSignedIn; }
    std::string GetUserId() const override { return "me"; }
    void SignOff() override { isSignedIn = false; }
    bool HasAchievements() const override { return true; }
    // The callback is kept and not called, which lets the test decide when the screen closes. An
    // empty one means that the screen was never opened.
    void ShowAchievements(std::function<void()> onClosed) override { close = onClosed; }

    bool isReachable = false;
    bool isSignedIn = false;
    std::function<void()> close;
};

TEST_F(HudButtonsTest, AchievementsOpenOnlyAfterSigningIn)
{
    Platform platform;
    engine.services.RebindInstance<IAuthenticationSystem>(platform);
    Preferences& preferences = engine.services.Get<Preferences>();
    preferences.SetBool(IAuthenticationSystem::hasBeenAuthenticatedKey, true);
    // The fake system and the stored flag are in place before this, so the widget starts with
    // both.
    The<BaseWidget>("AchievementsButton").Initialize();
    const Image& icon = player.Get("AchievementsButton/Icon").Get<Image>();

    player.Tap("AchievementsButton");
    EXPECT_FALSE(platform.close);
    platform.isReachable = true;
    player.Tap("AchievementsButton");
    ASSERT_TRUE(platform.close);
    EXPECT_FALSE(icon.grey);

    // The player signs off while the achievements are open. The icon and the stored flag are
    // checked after the closing callback has run.
    platform.SignOff();
    platform.close();
    EXPECT_TRUE(icon.grey);
    EXPECT_FALSE(preferences.GetBool(IAuthenticationSystem::hasBeenAuthenticatedKey));
}
} // namespace
} // namespace Quendel
