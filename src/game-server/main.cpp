/*
 * Runs the game server as a process until SIGINT or SIGTERM arrives. Parse lays the given options
 * over a map of defaults, and Serve turns them into a data folder, a port and a seed, starts the
 * server and waits. The exit status is 0 after a signal, 1 after an exception and 2 for options
 * that make no sense.
 */
#include "engine/data/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Settings.h"
#include "game-server/GameServer.h"
#include "server-client/CoreServerSettings.h"

#include <csignal>
#include <iostream>
#include <map>
#include <random>

#include <sys/stat.h>

using namespace Quendel;

namespace
{
constexpr const char* usage =
    R"(The game server as a program of its own. It prints its address, for ./play --server, and runs until Ctrl+C.
  --port N    listen there instead of on any free port
  --data DIR  its records live in DIR/server
  --seed N    the same seed and records give the same prizes
)";

using Arguments = std::map<std::string, std::string>;

/// None if the words make no sense.
std::optional<Arguments> Parse(const std::vector<std::string>& words)
{
    // The defaults are also the list of known options: a name that isn't among these keys is
    // refused. Without --seed, each run gets a random one.
    Arguments arguments = {
        {"--port", "0"}, {"--data", DesktopDataFolder()}, {"--seed", std::to_string(std::random_device()())}};
    for (size_t i = 0; i < words.size(); i += 2)
    {
        // Words come in pairs, so "--port 8080 --seed" fails at its last word. If an option is
        // given twice, the later value stays.
        if (!arguments.contains(words[i]) || i + 1 == words.size())
            return std::nullopt;
        arguments[words[i]] = words[i + 1];
    }
    return arguments;
}

int64_t Number(const Arguments& arguments, const std::string& name, int64_t largest)
{
    // The lookup can't fail for the names used here, since Parse starts with an entry for each.
    const auto number = ParseInteger(arguments.at(name));
    if (!number || *number < 0 || *number > largest)
        throw std::runtime_error(name + " should be a number from 0 to " + std::to_string(largest));
    return *number;
}

void Serve(const Arguments& arguments)
{
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr); // before the threads start, so that only sigwait gets them

    const Files files(ContentFolder(), arguments.at("--data"));
    const CoreServerSettings settings = Settings(files).Get<CoreServerSettings>();
    const auto port = static_cast<int>(Number(arguments, "--port", UINT16_MAX));
    const auto seed = static_cast<uint64_t>(Number(arguments, "--seed", INT64_MAX));
    // Declared after files, so it is destroyed first when Serve returns.
    const GameServer server(files, {settings.serverHash(), settings.entryPoint, port, seed});
    // The flush matters when another program reads the address through a pipe, as this one then
    // waits without writing more.
    std::cout << server.Url() << std::endl;

    int received = 0;
    sigwait(&endings, &received);
}
} // namespace

int main(int count, char** words)
{
    // Comes before any file is made: one that is asked for with mode 0666 gets 0600.
    umask(077); // the records are nobody else's business
    try
    {
        const auto arguments = Parse({words + 1, words + count});
        if (!arguments)
        {
            std::cerr << usage;
            return 2;
        }
        Serve(*arguments);
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "Stopped: " << error.what() << std::endl;
        return 1;
    }
}
