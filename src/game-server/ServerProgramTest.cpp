#include "engine/TestEngine.h"
#include "game-server/TestClient.h"

#include <atomic>
#include <csignal>
#include <filesystem>

#include <spawn.h>
#include <sys/wait.h>

namespace Quendel
{
namespace
{
/// The server as a process of its own, with the game's real content.
class ServerProgram
{
public:
    explicit ServerProgram(std::string data)
    {
        std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("campus-server");
        std::string option = "--data";
        char* const words[] = {program.data(), option.data(), data.data(), nullptr};
        int output[2] = {};
        EXPECT_EQ(pipe(output), 0);
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
        const int error = posix_spawn(&_process, program.c_str(), &actions, nullptr, words, environ);
        posix_spawn_file_actions_destroy(&actions);
        close(output[1]);

        char url[64] = {};
        const bool hasSpoken = error == 0 && read(output[0], url, sizeof url - 1) > 0;
        close(output[0]);
        if (!hasSpoken || sscanf(url, "http://127.0.0.1:%d/", &port) != 1)
            throw std::runtime_error(program + " did not start");
    }
    ServerProgram(const ServerProgram&) = delete;

    ~ServerProgram()
    {
        if (_process > 0)
            End(SIGKILL);
    }

    /// Returns its wait status.
    int End(int signal)
    {
        int status = -1;
        kill(_process, signal);
        waitpid(std::exchange(_process, 0), &status, 0);
        return status;
    }

    int port = 0;

private:
    pid_t _process = 0;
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
        buyer.client.Enter();
        ASSERT_TRUE(buyer.BuyAndSpend());
    }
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
        while (deals < 20 && cutOff == 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        EXPECT_EQ(cutOff, 0) << "the server dropped a client on its own";
        server->End(SIGKILL);
        threads.clear();

        server.emplace(engine.folder.path);
        for (Buyer& buyer : buyers)
        {
            buyer.client.port = server->port;
            ASSERT_TRUE(buyer.BuyAndSpend());
            EXPECT_EQ(buyer.client.Balance("gems"), initial + buyer.confirmed * gain);
        }
    }
    EXPECT_EQ(server->End(SIGTERM), 0);
}
} // namespace
} // namespace Quendel
