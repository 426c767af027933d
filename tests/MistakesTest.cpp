/*
 * Runs the game headless on spoilt data or settings and checks that it fails with words that lead
 * to the culprit. Each row of the table becomes one test, which overwrites a single file before
 * the application starts and searches the log and the exception together. The last two tests cover
 * how a headless run ends: by its seconds, or with an error once game hours stop passing.
 */
#include "TestGame.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::HasSubstr;

struct Mistake
{
    const char* name;
    const char* file;
    const char* text;
    // A regular expression, searched for in the log followed by the exception's text. Its dots
    // also stand for brackets and quotes.
    const char* told;
};

const Mistake mistakes[] = {
    {"TableIsNoJson", "static-data/zones.json", "{\n\"T_A\": {}\n\"T_B\": {}}", "static-data/zones.json: .* line 3"},
    {"WordForANumber", "static-data/zones.json",
        "{\"T_A\": {\"icon\": \"a\\\"]\"},\n\"T_B\": {\"moneyCost\": [1,\n\"x\"]}}",
        "should be a number .static-data/zones.json:3"},
    {"WordInATableOfTheServer", "static-data/spins.json", "{\"low\": {\n\"amount\": \"many\"}}",
        "static-data/spins.json:2: low.amount"},
    {"NoRowForStudents", "static-data/people.json", "{}", "people.json lacks the row .TAVRIN_STUDENT"},
    {"NoConfiguration", "static-data/config.json", "{}", "config.json lacks the row .config"},
    {"HourOfNoLength", "settings/TimeSettings.json", R"({"realSecondsForGameHour": 0})",
        "settings/TimeSettings.json:1: .*realSecondsForGameHour"},
    {"NoFirstScene", "settings/KernelSettings.json", R"({"scenes": []})", "the game did not start"},
};

struct MistakesTest : testing::TestWithParam<Mistake>
{};

TEST_P(MistakesTest, AShortRunWithoutAWindowFailsAndTellsWhy)
{
    TestEngine engine;
    engine.log.expectsErrors = true;
    engine.files.Write(GetParam().file, GetParam().text);
    try
    {
        Application(engine, {.headless = true, .seconds = 0.1}).Run();
        ADD_FAILURE() << "the run ended well";
    }
    catch (const std::exception& error)
    {
        EXPECT_THAT(engine.log.text + error.what(), testing::ContainsRegex(GetParam().told));
    }
}

INSTANTIATE_TEST_SUITE_P(, MistakesTest, testing::ValuesIn(mistakes), [](const auto& each) { return each.param.name; });

TEST(HeadlessRunTest, AShortOneWaitsForTheCampusAndOneOfAnotherSceneDoesNot)
{
    TestFolder profile;
    {
        // Zero seconds still suffice, since the run goes on until the campus is playable.
        TestGame game(profile, {.headless = true, .seconds = 0});
        game.application.Run();
        EXPECT_TRUE(game.application.IsPlayable());
    }
    TestGame demo(profile, {.headless = true, .seconds = 0.5, .scene = "FsmDemo"});
    demo.application.Run();
    EXPECT_NEAR(demo.frames.Seconds(), 0.5, 0.1);
}

TEST(HeadlessRunTest, GameHoursThatStopPassingEndIt)
{
    TestFolder profile;
    TestGame game(profile, {.headless = true, .gameHours = 1});
    game.Start();
    // A paused game never reaches its one hour, so Run has to throw instead of looping forever.
    game.application.Game()->Pause();
    EXPECT_THAT([&] { game.application.Run(); }, testing::ThrowsMessage<std::runtime_error>(HasSubstr("stood still")));
}
} // namespace
} // namespace Quendel
