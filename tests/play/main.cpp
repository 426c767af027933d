#include "Pauses.h"
#include "Player.h"
#include "Playthrough.h"
#include "app/DataFolder.h"

#include <iostream>

using namespace Quendel;

namespace
{
/// The folder that the options name, which stays.
struct OwnFolder : TestFolder
{
    explicit OwnFolder(const Options& options) : data(options) { std::swap(path, data.path); }
    ~OwnFolder() { std::swap(path, data.path); }

    DataFolder data;
};

/// Each try is another campus, and can be played again by its seed.
int TryPauses(const std::vector<std::string>& words)
{
    const Options options = Options::Parse({words.begin() + 2, words.end()});
    const int64_t first = options.seed.value_or(1);
    int faulty = 0;
    for (int64_t seed = first; seed < first + std::stoi(words[1]); ++seed)
        if (const std::string faults = FaultsOfAPause(static_cast<int>(seed)); !faults.empty())
        {
            std::cout << "--seed " << seed << ": " << faults << std::endl;
            ++faulty;
        }
    std::cout << faulty << " of " << words[1] << " pauses have changed what they must not." << std::endl;
    return faulty > 0;
}

int Play(const std::vector<std::string>& words)
{
    if (words.size() > 1 && words[0] == "pauses")
        return TryPauses(words);
    if (words.size() < 2 || (words[0] != "careful" && words[0] != "random"))
        throw std::runtime_error(
            "./test --play careful|random HOURS [--seed N] [--data DIR] [--save FILE], or pauses TRIES [--seed N]");
    const double seconds = std::stod(words[1]) * 3600;
    const Options options = Options::Parse({words.begin() + 2, words.end()});
    const int seed = static_cast<int>(options.seed.value_or(1));
    std::optional<GamePersistentModel> save;
    if (!options.save.empty())
        save = ReadSave(options.save);

    // Each run begins at the same moment, and so is the same. A game that is kept ends about now instead: ./play then
    // opens it without years to catch up.
    const TestFolder temporary;
    std::optional<OwnFolder> own;
    if (!options.data.empty())
        own.emplace(options);
    const double start = own ? RealClock().UnixTime() - seconds : FastClock().unixTime;
    Playthrough play(own ? *own : temporary, seed, start, save ? &*save : nullptr);

    const auto player = words[0] == "careful" ? CreateCarefulPlayer() : CreateRandomPlayer(seed);
    play.Play(*player, seconds, [](const std::string& line) { std::cout << line << std::endl; });
    return 0;
}
} // namespace

int main(int count, char** words)
{
    testing::InitGoogleTest();
    try
    {
        return Play({words + 1, words + count});
    }
    catch (const std::exception& error)
    {
        std::cerr << "Stopped: " << error.what() << std::endl;
        return 1;
    }
}
