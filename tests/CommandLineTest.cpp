#include "engine/TestEngine.h"
#include "engine/TestProgram.h"
#include "engine/data/Json.h"

namespace Quendel
{
TEST(CommandLineTest, AHeadlessRunEndsWithItsSummaryAndTheNextOneGoesOnFromThere)
{
    TestFolder profile;
    for (const int time : {1300, 1400})
    {
        TestProgram game({"campus", "--headless", "--game-hours", "1", "--seed", "3", "--data", profile.path});
        JsonValue summary = JsonValue::Parse(game.ReadLine());
        EXPECT_EQ(game.End(), 0);
        EXPECT_EQ(summary["gameTime"], JsonValue(time));
        EXPECT_EQ(summary["people"], JsonValue(100));
        EXPECT_EQ(summary["money"], JsonValue(250000.));
    }
}

TEST(CommandLineTest, WhatItCannotDoIsAFailure)
{
    TestFolder profile;
    const std::vector<std::string> cases[] = {{"--fly"}, {"--seconds"}, {"--seconds", "-1"}, {"--scene", "Nowhere"},
        {"--seconds", "1", "--screenshot", "/nowhere/shot.png"},
        {"--game-hours", "1", "--server", "http://127.0.0.1:1/"}};
    for (std::vector<std::string> words : cases)
    {
        words.insert(words.begin(), {"campus", "--headless", "--data", profile.path});
        EXPECT_EQ(WEXITSTATUS(TestProgram(words).End()), 1) << words[4];
    }
}
} // namespace Quendel
