// The player reads the energy bill, and buys it down.

#include "TestGame.h"

#include "campus/energy/Energy.h"
#include "campus/money/CurrencyService.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Slider.h"
#include "screens/energy/EnergyWidgets.h"

namespace Quendel
{
namespace
{
// Opens the energy menu on a campus whose limits are made to measure, and reads and presses it as
// the player does. Open first runs a second game to learn how much energy a new campus uses, then
// writes energy data with limits just below that, so the tests can speak of the excess alone. The
// file must be written before the game under test starts. Bill gathers the labels and the
// highlighted row into one line to compare after each purchase.
struct EnergyMenuTest : testing::Test
{
    /// A new campus, whose limits lie so far under what it uses. The steps over the limit end at 2, 4 and 6.
    void Open(const std::vector<int>& excess)
    {
        // The measuring game gets its own folder, so the profile under test stays untouched.
        TestFolder other;
        TestGame measured(other);
        measured.clock.frame = game.clock.frame = 0.1;
        measured.Start();
        used = measured.Get<EnergyService>().EnergyConsumed();

        std::vector<std::string> limits, prices;
        for (const int over : excess)
        {
            // A limit cannot be negative. With a use of 100, an excess of 7, 3 and 0 gives the
            // limits 93, 97 and 100, and 9999 gives 0.
            limits.push_back(std::to_string(std::max(used - over, 0)));
            // The size is read before the price is added, so the levels cost 0, 1000, 2000 and so
            // on.
            prices.push_back(std::to_string(1000 * prices.size()));
        }
        game.files.Write("static-data/energy.json",
            R"({"CITY_01": {"id": "CITY_01", "energy_cost_ranges": [1, 2, 3, 4, 5, 6], "energyCostValues": [10, 20, 30],
            "maxLevel": )" +
                std::to_string(excess.size()) + R"(, "energyBaseCapacity": [)" + Join(limits, ",") +
                R"(], "energyUpgradeCost": [)" + Join(prices, ",") + "]}}");
        game.Start();
        game.Tap("EnergyPlusButton");
    }

    /// "excess level bill | the rows that stand out"
    std::string Bill()
    {
        std::string bill = Text("SurplusLabel") + " " + Text("OverchargeLabel") + " " + Text("BillLabel") + " |";
        for (EnergyRowWidget* row : game.player.Get("EnergyMenu").FindAll<EnergyRowWidget>())
            if (auto& number = row->object.FindNamed("LevelNumber")->Get<Quendel::Text>(); number.GetColor() == Color())
                bill += " " + number.GetText();
        return bill;
    }
    std::string Text(std::string_view name) { return game.player.TextOf(name); }
    bool CanBuy() { return game.CanTap("LevelUpButton"); }

    TestFolder profile;
    TestGame game{profile};
    int used = 0;
};

TEST_F(EnergyMenuTest, EachLevelThatIsBoughtLowersTheBillUpToTheLast)
{
    Open({7, 3, 0});
    // With a smaller use the first limit would be cut off at 0 and the excess would not be 7.
    ASSERT_GT(used, 7);
    EXPECT_EQ(Text("Rows"), "1 +2 -10/h 2 +4 -20/h 3 +6 -30/h");
    // The last step ends at 6, but an excess of 7 still pays its price and no more.
    EXPECT_EQ(Bill(), "+7 3 -30/h | 3"); // beyond every step
    // The +4 is what the next level adds: the excess falls from 7 to 3.
    EXPECT_EQ(Text("CapacityLabel"), std::to_string(used - 7) + " +4");
    const int balance = game.player.NumberOf("BalanceLabel");

    game.Tap("LevelUpButton");
    EXPECT_EQ(Bill(), "+3 2 -20/h | 2");
    EXPECT_EQ(Text("MoneyLabel"), "2,000");
    // The bill went from 30 to 20, and the balance follows while the menu is open.
    EXPECT_EQ(game.player.NumberOf("BalanceLabel"), balance + 10);

    game.Tap("LevelUpButton");
    EXPECT_EQ(Bill(), "0 0 0/h |");
    EXPECT_EQ(Text("MoneyLabel"), "0");
    EXPECT_EQ(Text("CapacityLabel"), std::to_string(used));
    EXPECT_EQ(Text("EnergyLabel"), Text("UsedLabel"));
    EXPECT_FALSE(game.player.Find("LevelUpButton"));
    EXPECT_TRUE(game.player.Find("MaxLevelReached"));
}

TEST_F(EnergyMenuTest, ADoubleClickBuysOneLevel)
{
    Open({7, 3, 0});
    // The second tap comes a tenth of a second later. If it counted too, the purse would be empty
    // and the button gone, as the last level would be reached.
    game.player.Tap("LevelUpButton");
    game.Wait(0.1);
    game.Tap("LevelUpButton");
    EXPECT_EQ(Text("MoneyLabel"), "2,000");
    EXPECT_TRUE(game.player.Find("LevelUpButton"));
}

TEST_F(EnergyMenuTest, TheButtonFollowsThePurseWhileTheMenuIsOpen)
{
    Open({9999, 0});
    // A share of a limit of 0 would be a division by zero; the bar has to show 0.
    EXPECT_EQ(game.player.Get("UsedBar").Get<Bar>().Value(), 0); // of a limit of 0
    game.Back();
    game.Tap("EnergyPlusButton");

    CurrencyService& purse = game.Get<CurrencyService>();
    // Leaves 999 of the 3,000, which is 1 less than the price of the next level.
    EXPECT_TRUE(purse.SpendMoney(2001, "", eCurrencyConcept::Unknown));
    EXPECT_EQ(Text("ShortfallLabel"), "You need 1 more.");
    EXPECT_FALSE(CanBuy());
    // Calls the handler past the disabled button, so the purchase itself has to check the purse.
    game.player.Get("LevelUpButton").Get<Button>().onClick(); // as a lesson may
    EXPECT_EQ(purse.MoneyAmount(), 999);
    EXPECT_EQ(game.Get<EnergyService>().EnergyCapacity(), 0);

    purse.AddMoney(1, "", eCurrencyConcept::Unknown);
    EXPECT_TRUE(CanBuy());
    EXPECT_FALSE(game.player.Find("ShortfallLabel"));
}
} // namespace
} // namespace Quendel
