/*
 * Tries the chest operations against a scripted server, with the clock and the gems set by hand.
 * The fixture holds two chests of the player and a free one; Try runs one operation, waits for the
 * reply and returns what the callbacks said as text. One test goes through the rules case by case,
 * the other looks at what replies do to a chest.
 */
#include "base-game/chests/ChestSystem.h"

#include "base-game/BaseGame.h"
#include "services/TestScriptedGame.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
// The second in which the chest "opening" began; the cases count their seconds from here.
constexpr int start = 1'700'000'000;

/// The chests "closed" and "opening" lie under the keys "0" and "1". Ten seconds cost a gem.
struct Chests : ScriptedGame
{
    Chests()
    {
        InstallBaseGame(services);
        SetTables(R"({"chests": {"Oak": {"id":"Oak", "time_to_open":300}},
            "resources": {"gems": {"id":"gems", "premium":true}, "time": {"id":"time", "interpolate_conversion":true,
                "premium_conversion_range":[0, 10], "premium_conversion_value":[0, 1]}}})");
        SetPlayerData(R"({"playerChests": {"0": {"id":"closed", "templateId":"Oak"},
              "1": {"id":"opening", "isOpening":true, "startOpenTime":1700000000, "finishOpenTime":1700000100}},
            "freeChests": {"free": {"id":"free", "isOpening":true, "finishOpenTime":1700000100}}})");
        // The system looks up owned chests in the warehouse, so they have to be registered by
        // hand. The free one is found in the player data itself.
        for (const auto& [key, record] : player.playerChests)
            services.Get<ChestWarehouse>().Register(record->id, std::make_shared<ChestModel>(nullptr, record));
        system = &services.Get<ChestSystem>();
        // The reply for the operations of a test until it sets another.
        Answer(R"({"result":1, "prizes":[{"json":"gold"}]})");
    }

    /// The prize, or the error code.
    std::string Try(const std::string& operation, const std::string& id)
    {
        // The callbacks append, so if two of them ran, or one ran twice, the text would show it.
        std::string heard;
        const ChestSystem::OnChestSuccess won(this, [&](const auto& prizes) { heard += prizes.at(0).json; });
        const ChestSystem::OnChestError failed(this, [&](int code) { heard += std::to_string(code); });
        // Ids other than "closed" get "1"; for the free chest the key isn't used.
        const std::string key = id == "closed" ? "0" : "1";
        if (operation == "StartOpen")
            system->StartOpen(id, {this, [&] { heard += "started"; }}, failed);
        else if (operation == "OpenInstantly")
            system->OpenInstantly(id, key, won, failed);
        else if (operation == "FinishOpen")
            system->FinishOpen(id, key, won, failed);
        else if (operation == "FinishOpenFree")
            system->FinishOpenFree(id, won, failed);
        else
            system->FinishOpenInstantly(id, key, won, failed);
        // The callbacks write to heard by reference, so the replies have to arrive before it goes
        // out of scope.
        AwaitReplies();
        return heard;
    }

    // Initialised before the constructor's body, which already reads the chests through it.
    GameDynamicModel& player = services.Get<GameDynamicModel>();
    ChestSystem* system = nullptr;
};

TEST(ChestSystemTest, EachOperationNeedsItsStateItsTimeAndItsPrice)
{
    // A case without a command expects that nothing is sent. The prices follow from ten seconds a
    // gem: the closed chest needs 300 seconds, so 29 gems are refused and 30 will do; at second 60
    // the other has 40 seconds left and costs 4. Its opening lasts from second 0 up to, but not
    // including, 100, so paying fails at -1 and at 100.
    const struct
    {
        const char *operation, *id;
        int second, gems;
        std::string outcome, command;
    } cases[] = {
        {"StartOpen", "unknown", 0, 0, "1813"},
        {"StartOpen", "opening", 0, 0, "1816"},
        {"StartOpen", "closed", 0, 0, "started", "/ChestsService/StartOpen"},
        {"OpenInstantly", "closed", 0, 29, "1801"},
        {"OpenInstantly", "closed", 0, 30, "gold", "/ChestsService/OpenInstantly"},
        {"FinishOpen", "closed", 100, 0, "1816"},
        {"FinishOpen", "opening", 99, 0, "1850"},
        {"FinishOpen", "opening", 100, 0, "gold", "/ChestsService/FinishOpen"},
        {"FinishOpenFree", "free", 100, 0, "gold", "/FreeChestsService/FinishOpen"},
        {"FinishOpenInstantly", "opening", -1, 99, "1850"},
        {"FinishOpenInstantly", "opening", 100, 99, "1850"},
        {"FinishOpenInstantly", "opening", 60, 3, "1801"},
        {"FinishOpenInstantly", "opening", 60, 4, "gold", "/ChestsService/FinishOpenInstantly"},
    };
    for (const auto& [operation, id, second, gems, outcome, command] : cases)
    {
        SCOPED_TRACE(std::string(operation) + " " + id + " " + outcome);
        // Built anew for each case, because a success removes a chest.
        Chests chests;
        chests.clock.unixTime = start + second;
        chests.services.Get<UserModel>().resources["gems"].Set(gems);
        EXPECT_EQ(chests.Try(operation, id), outcome);

        const std::string request =
            command + R"( {"session":"s","id":")" + id + R"(","time":")" + std::to_string(start + second) + "\"}";
        // The vector holds no copy of the request or one, so this also checks that a refused
        // operation sends nothing.
        EXPECT_EQ(chests.sent, std::vector(command.empty() ? 0 : 1, request));
        // Of the three chests a prize uses up one; starting and failing leave them all.
        EXPECT_EQ(chests.player.playerChests.size() + chests.player.freeChests.size(), outcome == "gold" ? 2u : 3u);
        if (outcome == "gold")
        {
            // The chest must be gone from wherever the system looks, so the second try doesn't
            // find its id.
            EXPECT_EQ(chests.Try(operation, id), "1813");
        }
    }
}

TEST(ChestSystemTest, OnlyAReplyThatAgreesChangesAChest)
{
    Chests chests;
    // Held across the replies: the test relies on a reply filling this same record and not
    // replacing it.
    const ChestDynamicModel& chest = *chests.player.playerChests.Find("0");
    EXPECT_EQ(chests.system->GetOpenTimeLeft(chest), 300);
    chests.Answer(
        R"({"result":1, "dynamicData":{"playerChests":{"0":{"isOpening":true, "finishOpenTime":1700000300}}}})");
    EXPECT_EQ(chests.Try("StartOpen", "closed"), "started");
    // Twenty seconds past the finish that the reply has set, so nothing is left to pay for.
    chests.clock.unixTime = start + 320;
    EXPECT_EQ(chests.system->GetOpenTimeLeft(chest), -20);
    EXPECT_EQ(chests.system->GetOpenInstantlyPriceQuantity(chest), 0);

    // The chest is over and passes the local rules, so the refusal is the server's. Its 1801 isn't
    // handed on; the caller hears the general code 2.
    chests.Refuse(1801);
    EXPECT_EQ(chests.Try("FinishOpen", "closed"), "2");
    EXPECT_TRUE(chests.player.playerChests.Find("0"));
}
} // namespace
} // namespace Quendel
