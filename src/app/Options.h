#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Quendel
{
/// What the command line asks for.
struct Options
{
    bool help = false;
    bool headless = false;
    bool verbose = false;
    bool debug = false;
    std::optional<double> seconds;
    std::optional<double> gameHours;
    std::optional<int64_t> seed;
    std::string data;
    std::string save;
    std::string screenshot;
    std::string scene;
    std::string server;
    std::string checkScreens;

    /// Throws if it doesn't understand a word.
    static Options Parse(const std::vector<std::string>& words);
    static const char* const usage;
};
} // namespace Quendel
