/*
 * Starts the built program as a process of its own and judges it by its output, its exit status
 * and what it leaves in its folder. A program is given either as words or as a function that
 * prepares the child and then replaces it with the game. Folders made for the test keep the
 * player's own data out of it. Environment variables set here pass to the programs started
 * afterwards, so they are put back before the test ends.
 */
#include "campus/save/ReadableSave.h"
#include "engine/TestEngine.h"
#include "engine/TestProgram.h"
#include "engine/data/Json.h"

#include <csignal>

#include <pwd.h>
#include <sys/resource.h>
#include <sys/stat.h>

namespace Quendel
{
const std::string grown = ContentFolder() + "/../tests/saves/grown.json";

TEST(CommandLineTest, AHeadlessRunEndsWithItsSummaryAndTheNextOneGoesOnFromThere)
{
    TestFolder profile;
    for (const int time : {1300, 1400})
    {
        std::vector<std::string> words{
            "campus", "--headless", "--game-hours", "1", "--seed", "3", "--data", profile.path};
        // The save is given just once. The second run has to find the campus in the folder, which
        // is why the hour played takes it from 1300 to 1400.
        if (time == 1300)
            words.insert(words.end(), {"--save", grown});
        else // as an earlier game left it
            chmod((profile.path + "/preferences.db").c_str(), 0644);
        TestProgram game(words);
        JsonValue summary = JsonValue::Parse(game.ReadLine());
        EXPECT_EQ(game.End(), 0);
        EXPECT_EQ(summary["gameTime"], JsonValue(time));
        EXPECT_EQ(summary["people"], JsonValue(162));
        EXPECT_GT(*summary["money"].If<double>(), 250000); // it has earned
    }
    EXPECT_TRUE(IsPrivate(profile.path));
    // The folder holds a campus by now, and a save given on the command line must not replace it.
    TestProgram overwriting({"campus", "--headless", "--seconds", "1", "--data", profile.path, "--save", grown});
    EXPECT_EQ(WEXITSTATUS(overwriting.End()), 1);
}

TEST(CommandLineTest, WithoutAWindowThePlayersOwnCampusIsLeftAlone)
{
    const TestFolder home;
    // Without --data this is where the player's folder would be, so anything written there by
    // mistake shows up in the empty directory.
    setenv("XDG_DATA_HOME", home.path.c_str(), 1);
    EXPECT_EQ(TestProgram({"campus", "--headless", "--seconds", "1"}).End(), 0);
    unsetenv("XDG_DATA_HOME");
    EXPECT_TRUE(std::filesystem::is_empty(home.path));
}

TEST(CommandLineTest, AClosedTerminalSavesTheGameAndARunWithoutAWindowGoesOnFromThatMoment)
{
    const TestFolder profile;
    // Opens the folder anew at each call and lets go of it on return, so it sees what the last
    // program wrote.
    const auto lastPlayed = [&] {
        TestEngine engine({.saved = profile.path});
        return LastPlayed(engine.services);
    };
    const double start = RealClock().UnixTime();
    TestProgram game([&] {
        unsetenv("DISPLAY");
        unsetenv("WAYLAND_DISPLAY");
        signal(SIGHUP, SIG_DFL); // under nohup the tests ignore it, and the game would too
        // Sends the log down the same pipe as the output, where ReadLine can see it.
        dup2(STDOUT_FILENO, STDERR_FILENO);
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("campus");
        execl(program.c_str(), "campus", "--verbose", "--data", profile.path.c_str(), nullptr);
    });
    // Waits for the main menu, so that the signal meets a running game. An empty line ends the
    // wait too, or a game that died early would keep it going for ever.
    for (std::string line = "the first"; !line.empty() && line.find("Element MainMenu") == std::string::npos;)
        line = game.ReadLine();
    // A process killed by the signal would not report 0, so the game has caught it and ended in
    // order.
    EXPECT_EQ(game.End(SIGHUP), 0);
    EXPECT_NEAR(lastPlayed(), start, 30);

    EXPECT_EQ(TestProgram({"campus", "--headless", "--seconds", "100", "--data", profile.path}).End(), 0);
    // The 100 seconds are simulated much faster than they pass. The result is near the start plus
    // 100 because the run counts from the saved moment and not from the real time.
    EXPECT_NEAR(lastPlayed(), start + 100, 30);
}

TEST(CommandLineTest, ThePlayersFolderIsTheSameWhereverTheGameIsStarted)
{
    const struct
    {
        const char *data, *home;
        // An absolute data folder wins. A relative one is passed over for the home folder, and if
        // that is relative too, the user database decides.
        std::string folder;
    } cases[] = {{"/data", "/home/owl", "/data/campus"}, {"data", "/home/owl", "/home/owl/.local/share/campus"},
        {"", "owl", getpwuid(getuid())->pw_dir + std::string("/.local/share/campus")}};
    // Copied into a string because setenv may make the pointer from getenv invalid.
    const std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
    for (const auto& [data, ownHome, folder] : cases)
    {
        setenv("XDG_DATA_HOME", data, 1);
        setenv("HOME", ownHome, 1);
        EXPECT_EQ(DesktopDataFolder(), folder);
    }
    unsetenv("XDG_DATA_HOME");
    setenv("HOME", home.c_str(), 1);
}

TEST(CommandLineTest, APlacedZoneWithoutARowLetsTheGameRunAndFailsTheRun)
{
    namespace fs = std::filesystem;
    const TestFolder copy; // a program reads the content beside it
    fs::copy(ContentFolder(), copy.path + "/content", fs::copy_options::recursive);
    fs::copy(fs::read_symlink("/proc/self/exe").replace_filename("campus"), copy.path);
    const Files files(ContentFolder(), copy.path);
    JsonValue zones = JsonValue::Parse(files.Find("static-data/zones.json").value());
    std::erase_if(*zones.If<JsonValue::Members>(), [](const auto& row) { return row.first == "T_LIBRARY"; });
    files.WriteSaved("content/static-data/zones.json", zones.Dump());

    TestProgram game({copy.path + "/campus", "--headless", "--seconds", "1", "--data", copy.path + "/data"});
    // The summary still comes, so the game has run to its end; the missing row shows in the exit
    // status alone.
    EXPECT_TRUE(JsonValue::Parse(game.ReadLine()).Find("gameTime"));
    EXPECT_EQ(WEXITSTATUS(game.End()), 1);
}

TEST(CommandLineTest, OnAFullDiskItSaysSoAndEnds)
{
    const TestFolder profile;
    TestProgram game([&] {
        const rlimit almostNothing{100'000, 100'000}; // bytes in a file
        setrlimit(RLIMIT_FSIZE, &almostNothing);
        // A write beyond the limit would otherwise kill the process. With the signal ignored it
        // fails with an error that the game can report. The limit and the ignored signal both
        // outlast execl.
        signal(SIGXFSZ, SIG_IGN);
        dup2(STDOUT_FILENO, STDERR_FILENO);
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("campus");
        execl(program.c_str(), "campus", "--headless", "--seconds", "1", "--data", profile.path.c_str(), nullptr);
    });
    EXPECT_TRUE(game.ReadLine().starts_with("Stopped: the disk is full"));
    EXPECT_EQ(WEXITSTATUS(game.End()), 1);
}

TEST(CommandLineTest, WhatItCannotDoIsAFailure)
{
    TestFolder profile;
    const std::vector<std::string> cases[] = {{"--fly"}, {"--seconds"}, {"--seconds", "-1"}, {"--scene", "Nowhere"},
        {"--seconds", "1", "--save", "/nowhere/save.json"}, {"--seconds", "1", "--screenshot", "/nowhere/shot.png"},
        {"--game-hours", "1", "--server", "http://127.0.0.1:1/"}};
    for (std::vector<std::string> words : cases)
    {
        words.insert(words.begin(), {"campus", "--headless", "--data", profile.path});
        // Four words are put in front, so the word at 4 is the first one of the case and names it.
        EXPECT_EQ(WEXITSTATUS(TestProgram(words).End()), 1) << words[4];
    }
}
} // namespace Quendel
