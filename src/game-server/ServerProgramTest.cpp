/*
 * Runs the real server as a child process, lets six buyers trade with it at once, kills it in the
 * middle and starts it again on the same folder. Each buyer counts its confirmed deals, and after
 * each restart its balance must match that count exactly.
 */
#include "engine/TestEngine.h"
#include "engine/TestProgram.h"
#include "game-server/TestClient.h"

#include <atomic>

namespace Quendel
{
namespace
{
/// The server as a process of its own, with the game's real content.
struct ServerProgram : TestProgram
{
    explicit ServerProgram(const std::string& data) : TestProgram({"campus-server", "--data", data})
    {
        // The server's first line of output names its port, so reading it also waits until the
        // server has got that far.
        if (sscanf(ReadLine().c_str(), "http://127.0.0.1:%d/", &port) != 1)
            throw std::runtime_error("campus-server did not start");
    }

    int port = 0;
};

/// Buys one pack after another, and sends again what got no reply.
struct Buyer
{
    TestClient client;
    int confirmed = 0;
    int gemsWhenConfirmed = 0;

    /// A pack's gems, less one that is spent. False when the server is gone.
    bool BuyAndSpend()
    {
        // `confirmed` grows only after both replies have come, so a deal that was cut off is tried
        // again with the same receipt and keys.
        const std::string number = client.id + std::to_string(confirmed);
        if (client.Call("Buy/InApp", {{"inApp", "starter_pack"}, {"receipt", number}}, "buy " + number).IsNull())
            return false;
        JsonValue reply = client.Call("User/UsePremium", {{"amount", 1}}, "spend " + number);
        if (reply.IsNull())
            return false;
        gemsWhenConfirmed = TestClient::As<int>(reply["player"]["resources"]["gems"]);
        ++confirmed;
        return true;
    }
};

TEST(ServerProgram, KilledAmidABurstItLosesNothingThatItConfirmedAndDoesNothingTwice)
{
    TestEngine engine;
    std::optional<ServerProgram> server(engine.folder.path);
    std::vector<Buyer> buyers(6, {{server->port, engine.settings.Get<CoreServerSettings>().serverHash()}});
    const int initial = buyers[0].client.Balance("gems");
    for (Buyer& buyer : buyers)
    {
        // Adds no plus sign for the first buyer and five for the last, so that no two share a
        // device.
        buyer.client.device += std::string(&buyer - buyers.data(), '+');
        buyer.client.Enter();
        ASSERT_TRUE(buyer.BuyAndSpend());
    }
    // What one deal leaves. If a buyer starts with 10 and has 109 after the first deal, the gain
    // is 99, and four deals must make 406.
    const int gain = buyers[0].gemsWhenConfirmed - initial;
    ASSERT_GT(gain, 0);

    for (int round = 0; round < 3; ++round)
    {
        std::atomic<int> deals = 0;
        std::atomic<size_t> cutOff = 0;
        std::vector<std::jthread> threads;
        for (Buyer& buyer : buyers)
            threads.emplace_back([&] {
                while (buyer.BuyAndSpend())
                    ++deals;
                ++cutOff;
            });
        // Stops waiting as soon as a buyer is cut off, since the deals might otherwise never reach
        // 20.
        while (deals < 20 && cutOff == 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        EXPECT_EQ(cutOff, 0) << "the server dropped a client on its own";
        // SIGKILL can't be caught, so the server gets no chance to finish or tidy up.
        server->End(SIGKILL);
        // Joins the threads, which end once their calls fail. After this the buyers can be used
        // from here again.
        threads.clear();

        server.emplace(engine.folder.path);
        for (Buyer& buyer : buyers)
        {
            buyer.client.port = server->port;
            // Repeats the deal that the kill interrupted, whichever of its two calls was lost.
            ASSERT_TRUE(buyer.BuyAndSpend());
            EXPECT_EQ(buyer.client.Balance("gems"), initial + buyer.confirmed * gain);
        }
    }
    EXPECT_EQ(server->End(SIGTERM), 0);
    EXPECT_TRUE(IsPrivate(engine.folder.path + "/server"));
}
} // namespace
} // namespace Quendel
