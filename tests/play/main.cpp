// ./test --play careful|random HOURS [--seed N] [--data DIR]

#include "Player.h"
#include "Playthrough.h"
#include "app/DataFolder.h"

#include <chrono>
#include <iostream>

using namespace Quendel;

namespace
{
/// Without a folder of the player's own, each run begins at the same moment, and so is the same. With one, it ends
/// about now: ./play can then open the game without years to catch up.
double StartTime(const std::string& folder, double seconds)
{
    return folder.empty() ? FastClock().unixTime : RealClock().UnixTime() - seconds;
}

void Play(const std::vector<std::string>& words)
{
    if (words.size() < 2 || (words[0] != "careful" && words[0] != "random"))
        throw std::runtime_error("./test --play careful|random HOURS [--seed N] [--data DIR]");
    const Options options = Options::Parse({words.begin() + 2, words.end()});
    const int seed = static_cast<int>(options.seed.value_or(1));
    const double seconds = std::stod(words[1]) * 3600;

    const TestFolder temporary;
    std::unique_ptr<DataFolder> own;
    if (!options.data.empty())
        own = std::make_unique<DataFolder>(options);
    const auto player = words[0] == "careful" ? CreateCarefulPlayer(seed) : CreateRandomPlayer(seed);
    Playthrough play(own ? own->path : temporary.path, seed, StartTime(options.data, seconds));
    play.Play(*player, seconds, [](const std::string& line) { std::cout << line << std::endl; });
}
} // namespace

int main(int count, char** words)
{
    testing::InitGoogleTest();
    try
    {
        Play({words + 1, words + count});
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "Stopped: " << error.what() << std::endl;
        return 1;
    }
}
