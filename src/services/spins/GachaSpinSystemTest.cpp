/*
 * Launches spins in a game whose server gives scripted answers, and compares what the caller hears
 * and what was sent.
 */
#include "services/spins/GachaSpinSystem.h"

#include "server-client/ErrorCodes.h"
#include "server-client/ServerTimeController.h"
#include "services/TestScriptedGame.h"

namespace Quendel
{
namespace
{
// The table has one spin that can be open and one that is switched off, both for the period from
// 1000 to 2000.
struct SpinningGame : ScriptedGame
{
    SpinningGame()
    {
        services.Bind<GachaSpinSystem>();
        SetTables(R"({"spins": {
            "open": {"active": true, "start_date": 1000, "end_date": 2000, "resource": "gems", "amount": 20},
            "off": {"active": false, "start_date": 1000, "end_date": 2000}}})");
    }

    /// All that the caller hears.
    std::string Launch(const std::string& spin, int time, int gems)
    {
        // Prizes and error codes go into the same text, so a caller that heard both, or one twice,
        // would show.
        std::string heard;
        services.Get<ServerTimeController>().SetServerReferenceTime(time);
        services.Get<UserModel>().resources["gems"] = gems;
        services.Get<GachaSpinSystem>().LaunchSpin(spin,
            {this, [&](const auto& prizes) { heard += prizes.at(0).json; }},
            {this, [&](int code) { heard += std::to_string(code); }});
        // The callbacks write to the local text, so the replies have to be in before it is
        // returned.
        AwaitReplies();
        return heard;
    }
};

TEST(GachaSpinSystem, OnlyAnOpenSpinThatCanBePaidIsSent)
{
    SpinningGame game;
    game.Answer(R"({"result": 1, "prizes": [{"type": "RESOURCES", "json": "wood"}]})");
    game.log.expectsErrors = true; // of the unknown row
    // The cases also fix the order of the checks. "off" is past its period as well but gives 705,
    // and "open" at 999 without gems gives 706 and not 704. Exactly 20 gems are enough, 19 are
    // not.
    const std::tuple<const char*, int, int, const char*> cases[] = {{"off", 5000, 0, "705"}, {"open", 999, 0, "706"},
        {"open", 2000, 20, "706"}, {"open", 1000, 19, "704"}, {"open", 1000, 20, "wood"}, {"unknown", 1000, 20, "703"}};
    for (const auto& [spin, time, gems, heard] : cases)
        EXPECT_EQ(game.Launch(spin, time, gems), heard) << spin << " at " << time << " with " << gems;
    // Of the six launches one reached the server.
    EXPECT_EQ(game.sent, std::vector<std::string>{R"(/Spin/Launch {"session":"s","spin":"open"})"});
}

TEST(GachaSpinSystem, WhateverTheServerRefusesIsACallError)
{
    SpinningGame game;
    game.Refuse(ErrorCodes::SpinNotEnoughResources);
    // The server's own reason would read 704, as in the local check. The caller gets the general
    // call error in its place.
    EXPECT_EQ(game.Launch("open", 1500, 20), "2");
}
} // namespace
} // namespace Quendel
