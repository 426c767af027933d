/*
 * Checks that a buy button obeys the currency it was given, and how it writes its price. One
 * button for each currency goes through the same amounts, and the money button then shows several
 * prices.
 */
#include "campus/money/TestPurse.h"
#include "screens/widgets/BuyButton.h"
#include "server-client/UserModel.h"
#include "ui/TestMenus.h"

namespace Quendel
{
namespace
{
struct BuyButtonTest : TestMenus
{
    TestPurse purse{engine.services};
};

TEST_F(BuyButtonTest, ItFollowsItsOwnCurrency)
{
    Start(
        R"(<Sheet id="sheet"><BuyButton id="money"><Price/></BuyButton><BuyButton id="gems" currencyType="gems"><Price/></BuyButton>
        <BuyButton id="tokens" currencyType="tokens"><Price/></BuyButton></Sheet>)");
    ui->ShowMenu(The<Menu>("Sheet"));
    Settle();
    // Held by reference, so that the amounts written below reach the model itself.
    auto& resources = engine.services.Get<UserModel>().resources;
    const std::pair<const char*, std::function<void(int)>> currencies[] = {
        {"Money", [&](int amount) { purse.Hold(amount); }},
        {"Gems", [&](int amount) { resources["gems"] = amount; }},
        {"Tokens", [&](int amount) { resources["teachertoken"] = amount; }},
    };
    for (const auto& [name, own] : currencies)
    {
        auto& button = The<BuyButton>(name);
        // One short of the price. SetPrice alone must disable the button, before any tick.
        own(1499);
        button.SetPrice(1500);
        EXPECT_FALSE(button.Interactable()) << name;
        // The purse changes after the price was set, so only Tick can notice it. Both amounts
        // above zero cover 1500, the first exactly, which is why the expectation can simply be
        // amount > 0.
        for (const int amount : {1500, 0, 9000})
        {
            own(amount);
            button.Tick(0);
            EXPECT_EQ(button.Interactable(), amount > 0) << name;
        }
    }
    // Covers grouping, two decimals for a fraction, a negative that loses its tiny remainder, and
    // the short form for millions.
    for (const auto& [price, text] : {std::pair{1500.0, "1,500"}, {12.5, "12.50"}, {-7.001, "-7"}, {123e6, "123M"}})
    {
        The<BuyButton>("Money").SetPrice(price);
        EXPECT_EQ(player.TextOf("Money"), text);
    }
}
} // namespace
} // namespace Quendel
