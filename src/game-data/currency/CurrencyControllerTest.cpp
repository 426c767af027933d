/*
 * Tests a money controller together with the real CurrencyStatistic. The fixture plays the counter
 * store and also listens to both events, writing them down as text. A movement can therefore be
 * checked in four places: the controller, the events, the counters and the recorded analytics.
 */
#include "game-data/currency/CurrencyController.h"

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "engine/outside/analytics/TestAnalytics.h"
#include "game-data/currency/CurrencyStatistic.h"

#include <gtest/gtest.h>

#include <map>

namespace Quendel
{
namespace
{
class MoneyTest : public testing::Test, public Referable, public ICurrencyCounters
{
protected:
    MoneyTest()
    {
        // The counters and the statistic are bound before the controller is created, because it
        // looks for the statistic when it is injected.
        container.BindInstance<ICurrencyCounters>(*this);
        container.Bind<CurrencyStatistic>();
        money = container.Create<CurrencyController>("Money");
        money->onAmountAdded.Call(this, &MoneyTest::OnAmountAdded);
        money->onAmountSpent.Call(this, &MoneyTest::OnAmountSpent);
    }

    void OnAmountAdded(double delta, double total, const std::string& type, const std::string& tag)
    {
        heard += Join({"+", NumberText(delta), NumberText(total), type, tag}, " ") + ";";
    }
    void OnAmountSpent(double delta, double total, const std::string& type, const std::string& tag)
    {
        heard += Join({"-", NumberText(delta), NumberText(total), type, tag}, " ") + ";";
    }
    // Returns 0 for an unknown id, as ICurrencyCounters promises, and does not create an entry
    // that would upset comparisons of the whole map.
    double GetDouble(const std::string& id) const override { return counters.contains(id) ? counters.at(id) : 0; }
    void SetDouble(const std::string& id, double value) override { counters[id] = value; }

    using Counters = std::map<std::string, double>;

    Container container;
    // Members are built before the constructor's body runs, so this is in place when the
    // controller asks for its analytics provider.
    TestAnalytics analytics{container};
    std::unique_ptr<CurrencyController> money;
    std::string heard;
    Counters counters;
};

TEST_F(MoneyTest, AllOfItCanBeSpentAndNoMore)
{
    money->AddAmount(100, "Income", "Money", "Grant");
    EXPECT_FALSE(money->SpendAmount(100.01, "ZONE", "Money", "Build"));
    EXPECT_TRUE(money->SpendAmount(100, "ZONE", "Money", "Build"));
    money->AddAmount(30, "Income", "Money", "Grant");

    EXPECT_EQ(heard, "+ 100 100 Money Grant;- 100 0 Money Build;+ 30 30 Money Grant;");
    // The accumulated amount is 100 + 30. The highest stays at the 100 of the first addition,
    // since the balance afterwards reaches no more than 30.
    EXPECT_EQ(counters, (Counters{{"ACUMULATED_MONEY", 130}, {"CURRENT_MONEY", 30}, {"MAX_REACH_MONEY", 100}}));
    const auto events = analytics.All<ResourceEvent>();
    // Four calls but three events, because the refused spending of 100.01 must leave no trace.
    ASSERT_EQ(events.size(), 3u);
    EXPECT_EQ(events[1], (ResourceEvent{ResourceEvent::EType::Substraction, "ZONE", "Money", 100, "Money"}));
}

TEST_F(MoneyTest, AnalyticsHearOfWholeAmountsThatFit32Bits)
{
    for (const double amount : {2.5, 3.5, -2.5, 2147483646.6, 2147483647., -2147483648., 3e9})
        money->AddAmount(amount, "", "", "");

    std::vector<int> reported;
    for (const ResourceEvent& event : analytics.All<ResourceEvent>())
        reported.push_back(event.ResourceAmount);
    // The last three amounts are not reported. Two of them are the 32-bit limits themselves, which
    // are excluded although they would fit.
    EXPECT_EQ(reported, (std::vector{2, 4, -2, 2147483647}));
    // The balance still takes in every amount: together they make about 5.147 billion.
    EXPECT_GT(counters["CURRENT_MONEY"], 5e9);
}

TEST_F(MoneyTest, SettingCountsAsAnAdditionAndAResetKeepsTheLifetime)
{
    money->AddAmount(200, "", "", "");
    money->SetAmount(500, "Cheat");
    money->SetAmountPending(7);
    // Taken before the reset, so that loading it later has to bring back what the reset cleared.
    const std::string saved = ToJson(money->Save());
    EXPECT_EQ(heard, "+ 200 200 Money ;+ 500 500 Money Cheat;");
    EXPECT_EQ(analytics.All<ResourceEvent>().back().ItemId, "SET");

    heard = "";
    money->ResetCurrency();
    // The lifetime amount is 200 + 500, as setting counts in full. The pending 7 and the
    // accumulated amount are gone.
    EXPECT_EQ(ToJson(money->Save()), ToJson(CurrencySaveModel{.currencyType = "Money", .lifetimeAmount = 700}));

    CurrencySaveModel loaded;
    FromJson(saved, loaded);
    money->Load(loaded);
    EXPECT_EQ(money->GetAmount(), 500);
    EXPECT_EQ(money->GetAmountPending(), 7);
    EXPECT_EQ(money->GetAccumulatedAmount(), 700);
    // The text was cleared before the reset, so this shows that neither resetting nor loading
    // raises an event.
    EXPECT_EQ(heard, "");
}

TEST_F(MoneyTest, ANewGamesRecordDoesNotTakeAwayItsName)
{
    // The record has no currency type. If loading took that over, the counter's id would lose its
    // MONEY part and the check below would find 0.
    money->Load({.amount = 3000});
    money->AddAmount(1, "", "", "");
    EXPECT_EQ(counters["CURRENT_MONEY"], 3001);
}
} // namespace
} // namespace Quendel
