/*
 * Checks the price of skipping a wait, the time that videos add to the boost, and the text and
 * colour of a running balance. The prices and the boost are computed directly, while the balance
 * needs the test engine to play its frames.
 */
#include "campus/money/MoneyUtils.h"
#include "campus/money/TimeToGems.h"
#include "campus/money/VideoProfits.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/TestEngine.h"
#include "engine/canvas/Text.h"
#include "engine/data/Json.h"
#include "engine/objects/Scenes.h"
#include "engine/platform/Settings.h"

namespace Quendel
{
TEST(TimeToGemsTest, ThePriceFollowsTheLineBetweenTwoPointsAndHalvesGoToEven)
{
    TestEngine engine;
    auto& settings = engine.services.Get<Settings>().Get<TimeToGemsSettings>();
    settings = {{100, 200, 1200}, {2, 12, 32}};
    const auto service = engine.services.Create<TimeToGemsService>();
    // 125 seconds lie a quarter of the way from 2 to 12 gems: 4.5, which goes to 4. 135 seconds
    // make 5.5, which goes to 6. 0 and 1e9 lie outside the points and get the end prices.
    const std::pair<float, int> prices[] = {{0, 2}, {100, 2}, {125, 4}, {135, 6}, {200, 12}, {700, 22}, {1e9f, 32}};
    for (const auto& [seconds, gems] : prices)
        EXPECT_EQ(service->GetGemsCost(seconds), gems) << seconds;

    // The first list repeats a time. The second rises, but its length doesn't match the prices.
    EXPECT_THROW(FromJson(R"({"secondsIntervals": [1, 5, 5]})", settings), JsonError);
    EXPECT_THROW(FromJson(R"({"secondsIntervals": [1, 5]})", settings), JsonError);
}

TEST(VideoProfitsTest, VideosAddUpToAnHourWhoseEndIsToldOnce)
{
    VideoProfitsService profits;
    for (const float expected : {600, 1200, 1800, 2400, 3000, 3600, 3600})
    {
        profits.OnProfitVideoWatched();
        EXPECT_EQ(profits.GetProfitsRemainingTime(), expected);
    }
    int told = 0;
    // Listens only from here on, so the videos above aren't counted.
    profits.onBoostChanged.Call(&profits, [&] { ++told; });
    profits.Tick(3599);
    EXPECT_EQ(profits.GetProfitsBonus(), 0.5f);
    // One second was left, so this reaches 0 and tells; the next Tick finds 0 and stays silent.
    profits.Tick(2);
    profits.Tick(2);
    EXPECT_EQ(profits.GetProfitsBonus(), 0);
    EXPECT_EQ(told, 1);
}

TEST(MoneyUtilsTest, ABalanceCountsThroughZeroAndChangesItsSignAndColour)
{
    TestEngine engine;
    engine.services.Bind<NumberFormat>();
    EXPECT_EQ(MoneyUtils::ToReadableMoneyDelta(engine.services.Get<NumberFormat>(), 0), "+0");

    Text& label = engine.scenes.Root().AddChild("Label").Add<Text>();
    const Color green{0, 1, 0, 1}, red{1, 0, 0, 1};
    MoneyUtils::DOMoneyBalance(label, 1500, -1500, green, red, 1);
    engine.frames.Play(0.1);
    EXPECT_TRUE(label.GetText().starts_with("+")) << label.GetText();
    EXPECT_EQ(label.GetColor(), green);
    engine.frames.Play(1);
    EXPECT_EQ(label.GetText(), "-1,500");
    EXPECT_EQ(label.GetColor(), red);
}
} // namespace Quendel
