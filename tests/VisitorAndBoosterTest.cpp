// What the HUD gives for nothing: the visitor's gift, and the booster.

#include "TestGame.h"

#include "campus/accounting/Accounting.h"
#include "campus/managers/Managers.h"
#include "campus/money/VideoProfits.h"
#include "campus/vip/Vip.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/WorldLabel.h"

namespace Quendel
{
namespace
{
/// The first visitor sets out after 2 s; each takes 3 s, and brings four hours of income.
void QuickVisitors(TestFiles& files)
{
    // The times are in seconds, while the reward counts hours of income, so a reward of 4 pays
    // four times what Income() returns.
    files.Write("static-data/vip.json", R"({"C01_VIP": {"initialDelay": 2, "delay": [3], "reward": [4]}})");
}

struct VisitedGame : TestGame
{
    // QuickVisitors goes to the base class, so the visitor's times are in place before Start runs.
    // The save has to leave an income above zero, because the gift and the booster both multiply
    // it.
    explicit VisitedGame(const TestFolder& profile) : TestGame(profile, {}, QuickVisitors)
    {
        clock.frame = 0.05;
        Start(TestSave("grown").WithMoney(1000).WithStudents(12));
    }

    /// The figure on the campus and the button on the HUD.
    std::string Signs()
    {
        // The two halves are looked up separately, one in the scene and one on the player's
        // screen, so a figure without its button reads "figure -". Comparing the whole string
        // catches either of them staying behind.
        return std::string(scenes.Root().FindBelow<VipView>() ? "figure" : "-") +
            (player.Find("VipButton") ? " crown" : " -");
    }
    double Income() { return Get<AccountingService>().Report().Income(); }
};

TEST(VisitorTest, ComesPaysOnceAndLeavesAndTheNextTakesItsOwnTime)
{
    TestFolder profile;
    VisitedGame game(profile);
    // The arrival is due at 2 + 3 = 5 s: neither sign is there at 3.5 s, and both are there at 5.5
    // s.
    game.Wait(3.5);
    EXPECT_EQ(game.Signs(), "- -");
    game.Wait(2);
    EXPECT_EQ(game.Signs(), "figure crown");

    game.Tap("VipButton");
    const double gift = 4 * game.Income(), before = game.Money();
    // With no income the gift would be 0, and the check of the money below would pass even if
    // nothing were paid.
    ASSERT_GT(gift, 0);
    // The label groups thousands and shows whole numbers: a gift of 1234.4 appears as "+1,234" and
    // is compared as "+1234".
    EXPECT_EQ(Replace(game.player.TextOf("ExtraMoneyAmount"), ",", ""), "+" + std::to_string(std::lround(gift)));
    EXPECT_FALSE(game.player.Find("NoAdsButton"));
    // The place is taken once, since the first tap may already take the button away. The second
    // tap on the same spot must not pay again, so the money grows by one gift, not two.
    const vec2 button = game.player.Get("VipMenu/VideoButton").Get<RectTransform>().WorldPosition();
    game.player.Tap(button);
    game.player.Tap(button);
    game.Wait(1.5);
    EXPECT_DOUBLE_EQ(game.Money(), before + gift);
    EXPECT_FALSE(game.player.Find("VipMenu"));
    EXPECT_EQ(game.Signs(), "- -");
    // This is 3.5 s after the taps, enough for the delay of 3 s but not for the 5 s that the first
    // visitor needed.
    game.Wait(2);
    EXPECT_EQ(game.Signs(), "figure crown");
}

TEST(VisitorTest, ATapOnTheEdgeOfTheCrownOpensTheGiftFromFarAwayToo)
{
    TestFolder profile;
    VisitedGame game(profile);
    game.Wait(5.5);
    game.LookAt("T_RECTORATE");
    game.Get<CameraService>().SetZoomFactor(1);
    game.Wait(0.3);
    WorldLabel& crown = *game.scenes.Root().FindBelow<VipView>()->object.FindBelow<WorldLabel>();
    // Corners 0 and 2 lie opposite each other, so the mean of their x is the middle of the crown.
    // With x from 100 to 160 and the upper edge at 300, the tap goes to (130, 298), just inside.
    const std::array<vec2, 4> corners = crown.rect.WorldCorners();
    game.player.Tap(vec2((corners[0].x + corners[2].x) / 2, corners[2].y - 2));
    game.Wait(0.6);
    EXPECT_EQ(game.OpenMenus(), "VipMenu");
}

TEST(VisitorTest, TellsHowMuchOfTheGiftFitsIntoTheVault)
{
    TestFolder profile;
    VisitedGame game(profile);
    game.Wait(5.5);
    game.Tap("VipButton");
    EXPECT_FALSE(game.player.Find("VaultNote"));
    CurrencyService& purse = game.Get<CurrencyService>();
    // Leaves room for exactly 150, less than the gift. The note has to follow the vault while the
    // menu stays open, as it wasn't there when the menu opened.
    purse.AddMoney(purse.Room() - 150, "", eCurrencyConcept::Unknown); // while the gift is open
    EXPECT_EQ(game.player.TextOf("VipMenu/VaultNote"), "Only 150 fits in the vault. The rest would be lost.");
    game.Look("vault-gift");
    game.Tap("VipMenu/VideoButton");
    game.Wait(1);
    EXPECT_EQ(game.Money(), purse.MaxCurrency());
}

TEST(VisitorTest, EachWayOfClosingTheGiftSendsTheVisitorOffWithIt)
{
    TestFolder profile;
    VisitedGame game(profile);
    int claims = 0;
    // Counts the gifts that are really claimed. Closing the menu sends the visitor away by another
    // path, so the count has to be 0 after both ways.
    game.Get<VipService>().onVipClaimed.Call(&game.Get<VipService>(), [&](const VipController&) { ++claims; });
    const std::function<void()> ways[] = {[&] { game.Tap("VipMenu/CloseButton"); }, [&] { game.Back(); }};
    game.LookAt("T_RECTORATE");
    for (const auto& close : ways)
    {
        // The first visitor needs 5 s and the one after a dismissal 3 s, so 6 s is enough for both
        // rounds. The second round also shows that a refused gift doesn't stop the visits.
        ASSERT_TRUE(game.PlayUntil([&] { return game.Signs() == "figure crown"; }, 6));
        game.Wait(0.3);
        game.TapBuilding("Visitor"); // its crown, that is
        game.player.Tap(vec2(5, 5)); // beside the card
        game.Wait(0.6);
        ASSERT_EQ(game.OpenMenus(), "VipMenu");
        EXPECT_EQ(game.Signs(), "figure crown");
        close();
        game.Wait(0.6);
        EXPECT_FALSE(game.player.Find("VipMenu"));
        EXPECT_EQ(game.Signs(), "- -");
    }
    EXPECT_EQ(claims, 0);
}

TEST(VisitorTest, ADoubleClickOpensTheGiftAndKeepsIt)
{
    TestFolder profile;
    VisitedGame game(profile);
    game.Wait(5.5);
    // The second click comes when the menu may already be opening, and must neither close it nor
    // send the visitor off.
    game.DoubleClick("VipButton");
    EXPECT_EQ(game.OpenMenus(), "VipMenu");
    EXPECT_EQ(game.Signs(), "figure crown");
}

TEST(VisitorTest, TheOfferWithoutAdsSellsWhereAGameShowsIt)
{
    TestFolder profile;
    VisitedGame game(profile);
    game.Wait(5.5);
    game.Tap("VipButton");
    // The offer isn't on show in this game, so it is looked up among the inactive objects too and
    // switched on by hand.
    game.player.Get("VipMenu").FindNamed("NoAdsOfferWidget", Which::All)->SetActive(true);
    game.Tap("NoAdsButton");
    // Going back from the purchase first asks for a confirmation, on top of the gift. After that
    // the gift is still open, and the second attempt goes through with the purchase.
    game.Back();
    game.Wait(0.6);
    EXPECT_EQ(game.OpenMenus(), "VipMenu BinaryChoicePopup");
    game.Tap("BinaryChoicePopup/ConfirmButton");

    game.Tap("NoAdsButton");
    game.Wait(0.6);
    game.Tap("StoreBuyButton");
    game.Wait(1);
    EXPECT_EQ(game.OpenMenus(), "VipMenu");
    EXPECT_FALSE(game.player.Find("NoAdsButton"));
    EXPECT_EQ(game.Signs(), "figure crown");
}

TEST(VisitorTest, ACampusWithoutARowOfItsOwnTakesTheNearestBelow)
{
    TestFolder profile;
    TestGame game(profile, {}, [](TestFiles& files) {
        // Only levels 2 and 4 have rows. Level 3 falls back to the second and level 11 to the
        // fourth. With delays of 0 a visitor would soon be here if the new campus had found a row,
        // so CurrentVip stays empty.
        files.Write("static-data/vip.json", R"({"C02_VIP": {"id": "second", "delay": [0], "reward": [1]},
            "C04_VIP": {"id": "fourth", "delay": [0], "reward": [1]}})");
    });
    game.Start();
    game.Wait(0.5);
    const VipService& vips = game.Get<VipService>();
    EXPECT_FALSE(vips.CurrentVip());
    EXPECT_EQ(vips.FindStaticModelForCityLevel(3)->id, "second");
    EXPECT_EQ(vips.FindStaticModelForCityLevel(11)->id, "fourth");
}

TEST(VisitorTest, ARollRunsAlongTheControlPointsAndRestsOnTheLast)
{
    // Each of the three points takes a third of the roll. A roll of 0.5 is 1.5 thirds, halfway
    // from 20 to 50, which gives 35. From 2/3 on, the value stays at 50.
    const std::pair<float, float> cases[] = {{0, 10}, {1 / 6.f, 15}, {1 / 3.f, 20}, {0.5f, 35}, {0.7f, 50}, {1, 50}};
    for (const auto& [roll, value] : cases)
    {
        EXPECT_NEAR(VipModel::GenerateRandom({10, 20, 50}, roll), value, 0.001) << roll;
        EXPECT_EQ(VipModel::GenerateRandom({7}, roll), 7);
    }
}

TEST(BoosterTest, RaisesTheReportAtOnceAddsUpAndEndsOnTime)
{
    TestFolder profile;
    VisitedGame game(profile);
    const double plain = game.Income();
    game.Tap("BoosterButton");
    EXPECT_EQ(game.player.TextOf("ProfitPercentage") + ", " + game.player.TextOf("ProfitTime"), "+50%, 1 hour");
    game.player.Tap("MultiplyMenu/VideoButton");
    EXPECT_DOUBLE_EQ(game.Income(), 1.5 * plain);
    game.Tap("MultiplyMenu/VideoButton");
    game.Tap("MultiplyMenu/VideoButton");
    // Three videos add up to just under 30 minutes, and the slider stands near one half, so the
    // full bar is about an hour.
    EXPECT_TRUE(game.player.TextOf("MultiplyMenu/ProgressLabel").starts_with("29m 5"));
    EXPECT_NEAR(game.player.Get("ProgressSlider").Get<Bar>().Value(), 0.5, 0.01);
    game.Back();

    // Replaces the half hour by 3 s, so that the end can be reached: the extra income still counts
    // after 2.8 s and is gone after 3.2 s.
    game.Get<VideoProfitsService>().Load({3});
    game.Wait(2.8);
    EXPECT_DOUBLE_EQ(game.Income(), 1.5 * plain);
    EXPECT_TRUE(game.player.Find("CountdownLabel"));
    game.Wait(0.4);
    EXPECT_DOUBLE_EQ(game.Income(), plain);
    EXPECT_EQ(game.player.TextOf("BoosterButton"), "+50% More income");

    game.Tap("BoosterButton");
    game.Tap("MultiplyMenu/ShopButton");
    EXPECT_EQ(game.OpenMenus(), "ShopMenu");
}

TEST(BoosterTest, NeverAddsToAManager)
{
    TestFolder profile;
    VisitedGame game(profile);
    // Taken before the menu opens, so the tap lands where the button was, even if the menu now
    // covers it.
    const vec2 plus = game.player.PlaceOf("MoneyPlusButton");
    game.Tap("BoosterButton");
    game.Look("booster");
    game.player.Tap(plus);
    game.Wait(0.6);
    EXPECT_NE(game.OpenMenus(), "MultiplyMenu ShopMenu") << "from there the player comes back with a manager";

    // The tap on that spot may or may not have closed the menu. Both are accepted, but the next
    // step needs it open.
    if (!game.player.Find("MultiplyMenu"))
        game.Tap("BoosterButton");
    // The manager arrives while the booster is on offer, so the menu has to close without the
    // player's help.
    game.Get<ManagersService>().HireManager("PROFITS_ACCOUNTANT"); // a purchase that was on its way
    game.Wait(0.6);
    EXPECT_FALSE(game.player.Find("MultiplyMenu"));
}
} // namespace
} // namespace Quendel
