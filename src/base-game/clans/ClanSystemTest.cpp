/*
 * Runs the clan rules against a scripted server: a test sets the player's data and the next
 * answer, calls an operation, and compares what the callbacks wrote. All callbacks append to the
 * one string `heard`: the clan ids, each with a space after it, then the error as a number, so "A
 * 1700" is clan A without an error. A refusal by the local rules can be read from `heard` at once,
 * while Heard() first waits for replies. Analytics and the list of sent requests show what else an
 * operation left behind.
 */
#include "base-game/clans/ClanSystem.h"

#include "game-data/characters/Character.h"
#include "services/TestScriptedGame.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;

struct PlayerDataWithClans : GameDynamicModel, IClansContainer
{
    RecordTable<ClanDynamicModel>& Clans() override { return clans; }
    // The clans go into the same Fields as the base's own data, so one "dynamicData" object can
    // fill both.
    void Describe(Fields& fields) override { GameDynamicModel::Describe(fields("clans", clans)); }

    RecordTable<ClanDynamicModel> clans;
};

class ClanSystemTest : public testing::Test
{
protected:
    ClanSystemTest()
    {
        // ClanSystem needs game data that is also an IClansContainer; with the plain model no clan
        // would arrive.
        game.services.Rebind<PlayerDataWithClans, GameDynamicModel>();
        InstallClans(game.services);
        game.SetTables(R"({"config": {"config": {"clan_creation_resource":"gold", "clan_creation_resource_amount":50,
            "clan_creation_min_level":3, "clan_join_min_hours":1, "clan_expel_min_hours":2}}})");
        // 49 gold is one less than the price of 50, and "none" as clanId means that the player is
        // in no clan.
        game.SetUser(R"({"id_user":"me", "clanId":"none", "resources":{"gold":49}})");
        clans = &game.services.Get<ClanSystem>();
    }

    /// The server agrees, and sends this clan with "me" and "ann" in it.
    void AnswerWith(const std::string& id, const std::string& leader, const std::string& more = "")
    {
        // The id is needed three times: as the player's clanId, as the key in "clans" and as the
        // clan's own id. `more` lands in front of "player", so it must end with a comma.
        game.Answer(R"({"result":1, )" + more + R"("player":{"clanId":")" + id + R"("}, "dynamicData":{"clans":{")" +
            id + R"(":{"id":")" + id + R"(", "leaderId":")" + leader +
            R"(", "members":{"0":{"id":"ann"}, "1":{"id":"me"}}}}}})");
    }

    /// What the callbacks have got since the last time.
    std::string Heard()
    {
        game.AwaitReplies();
        // Taking the text also empties it, so that the next check sees only what came after this
        // one.
        return std::exchange(heard, "");
    }

    std::string LastError() const
    {
        std::string last;
        // Each match overwrites the one before, so the newest clan error wins; the result is empty
        // if there was none.
        for (const ErrorEvent& error : game.analytics.All<ErrorEvent>())
            if (error.Name.starts_with("CLAN_"))
                last = error.Name + " " + std::string(NameOf(error.Severity)) + " " + error.Message;
        return last;
    }

    ScriptedGame game;
    ClanSystem* clans = nullptr;
    std::string heard;
    // No separator follows the number, so two refusals in a row read like "17071707".
    ClanSystem::OnDone onDone{&game, [this](auto error) { heard += std::to_string(static_cast<int>(error)); }};
    // A null clan adds no text, which leaves the bare error code.
    ClanSystem::OnClan onClan{&game, [this](auto clan, auto error) {
                                  heard += clan ? clan->id + " " : "";
                                  onDone(error);
                              }};
    ClanSystem::OnClans onClans{&game, [this](const auto& found, auto error) {
                                    for (const auto& clan : found)
                                        heard += clan->id + " ";
                                    onDone(error);
                                }};
};

TEST_F(ClanSystemTest, WhoHasGoldAndLevelFoundsAClanAndLeadsIt)
{
    // Both gold and level are lacking here, and 1704 (NotEnoughResources) shows that the price is
    // checked before the level.
    EXPECT_FALSE(clans->Create("Owls", "", {}, onClan));
    EXPECT_EQ(std::exchange(heard, ""), "1704");
    // Exactly the price is enough: the refusal moves on to 1703, NotEnoughLevel.
    game.SetUser(R"({"resources":{"gold":50}})");
    EXPECT_FALSE(clans->Create("Owls", "", {}, onClan));
    EXPECT_EQ(std::exchange(heard, ""), "1703");
    EXPECT_EQ(LastError(), "CLAN_CREATION_FAILED Debug Failed to create clan with error NotEnoughLevel");

    const CharacterStaticModel hero;
    // Level 3 just meets clan_creation_min_level. The character is registered under a key that
    // ends in the user's id, "me".
    const auto record = std::make_shared<CharacterDynamicModel>(CharacterDynamicModel{.level = 3});
    game.services.Get<CharacterWarehouse>().Register("MAIN_PLAYER-me", std::make_shared<Character>(hero, record));
    // The new clan's id joins the user's id and the server time, and the CreateClan request below
    // must carry the same one.
    const std::string id = "CLAN_me_1700000000";
    AnswerWith(id, "me");
    EXPECT_TRUE(clans->Create("Owls", "Hoot", {{"color", "3"}}, onClan));
    EXPECT_EQ(Heard(), id + " 1700");
    EXPECT_EQ(game.analytics.All<ResourceEvent>().at(0).ResourceAmount, 50);
    EXPECT_TRUE(clans->IsLeader());
    EXPECT_FALSE(clans->CanCreate() || clans->CanJoin() || clans->IsLeader("ann", id));

    clans->UpdateDescription("Who", onClan);
    // This update has no callback, so only the description's reply and the kick's reply are heard
    // below.
    clans->UpdateVisuals({{"frame", "1"}}, {});
    clans->KickPlayer(id, "ann", onDone);
    EXPECT_EQ(Heard(), id + " 17001700");
    // An update sends only the part that was given: a description or visuals, not an empty
    // placeholder for the other.
    EXPECT_THAT(game.sent,
        ElementsAre(R"(Clan/CreateClan {"clanId":")" + id +
                R"(","name":"Owls","description":"Hoot","visuals":{"color":"3"},"session":"s"})",
            R"(Clan/UpdateClanVisuals {"description":"Who","session":"s"})",
            R"(Clan/UpdateClanVisuals {"visuals":{"frame":"1"},"session":"s"})",
            R"(Clan/KickPlayer {"clanId":")" + id + R"(","memberId":"ann","session":"s"})"));
    // Create was called three times but is reported once, as the two refused calls don't count as
    // operations.
    EXPECT_THAT(game.Reported("Clan"),
        ElementsAre("Clan:Operations:CLAN_CREATION", "Clan:Operations:CLAN_UPDATE_DETAILS",
            "Clan:Operations:CLAN_UPDATE_DETAILS", "Clan:Operations:CLAN_KICK_PLAYER"));
}

TEST_F(ClanSystemTest, AMemberMayOnlyLeaveAndMustThenWait)
{
    MessageBus& bus = game.services.Get<MessageBus>();
    // The events write into the same string as the callbacks, so "+A A 1700" proves that the event
    // comes before the callback.
    bus.Subscribe<ClanMemberJoinEvent>(&game, [&](const auto& event) { heard += "+" + event.ClanId + " "; });
    bus.Subscribe<ClanMemberLeaveEvent>(&game, [&](const auto& event) { heard += "-" + event.ClanId + " "; });
    EXPECT_FALSE(clans->Leave("A", onDone) || clans->KickPlayer("A", "ann", onDone));
    EXPECT_EQ(Heard(), "17071707");

    AnswerWith("A", "ann");
    clans->Join("A", onClan);
    EXPECT_EQ(Heard(), "+A A 1700");
    // In turn these give 1705 (already in a clan), then 1708 twice, because "ann" leads the clan
    // and "me" does not.
    EXPECT_FALSE(clans->Join("B", onClan) || clans->UpdateDescription("x", onClan));
    EXPECT_FALSE(clans->KickPlayer("A", "ann", onDone));
    EXPECT_EQ(Heard(), "170517081708");
    EXPECT_EQ(LastError(),
        "CLAN_KICK_PLAYER_FAILED Warning Failed to kick player from a clan with error NotEnoughPermissions");

    game.Answer(R"({"result":1, "player":{"clanId":"none", "clanLeaveDate":1700000000}})");
    clans->Leave("A", onDone);
    EXPECT_EQ(Heard(), "-A 1700");
    // Leaving at 1700000000 with clan_join_min_hours of 1 blocks joining until 1700003600. One
    // second earlier it is still refused; at that second the remaining time is 0 and joining is
    // allowed.
    game.clock.unixTime = 1700003599;
    EXPECT_FALSE(clans->Join("A", onClan));
    EXPECT_EQ(heard, "1706");
    game.clock.unixTime = 1700003600;
    EXPECT_TRUE(clans->CanJoin());
    // An expulsion costs 2 hours, so this wait ends at 1700007200, which is 3600 seconds from now,
    // although the wait after leaving is over.
    game.SetUser(R"({"clanExpelDate":1700000000})");
    EXPECT_EQ(clans->CalculateRemainigTimeToJoin(), 3600);
    // Only the successful Join and Leave were sent; the refused calls never reached the server.
    EXPECT_EQ(game.sent.size(), 2u);
}

TEST_F(ClanSystemTest, AClanIsAskedForAgainAfterAMinuteOrASearch)
{
    // "gone" is listed without any data for it, and the search below must pass over it and yield
    // just A.
    AnswerWith("A", "ann", R"("clanIds":["gone", "A"], )");
    // Returns the total of GetClanInfo requests so far, so an unchanged number means that the clan
    // came from the cache.
    const auto requestsAfterGetting = [&] {
        clans->GetClan("A", onClan);
        EXPECT_EQ(Heard(), "A 1700");
        return game.Requests("/index.php/Clan/GetClanInfo");
    };
    EXPECT_EQ(requestsAfterGetting(), 1);
    game.clock.unixTime += 58;
    EXPECT_EQ(requestsAfterGetting(), 1);
    // 58 and 2 seconds make the full minute, after which the cached clan no longer counts.
    game.clock.unixTime += 2;
    EXPECT_EQ(requestsAfterGetting(), 2);

    // The clock stands still here, yet the next GetClan asks again: a clan that came from a search
    // isn't taken for complete.
    clans->Find("Ow", onClans);
    EXPECT_EQ(Heard(), "A 1700");
    EXPECT_EQ(game.sent.back(), R"(Clan/FindClan {"fuzzyName":"Ow","session":"s"})");
    EXPECT_EQ(requestsAfterGetting(), 3);
}

TEST_F(ClanSystemTest, WhatTheServerRefusesOrLeavesOutIsAnError)
{
    // The same bare success is fine for a search, which finds nothing (1700), but Join needs a
    // clan and so gives 1709.
    game.Answer(R"({"result":1})");
    clans->FindSuggestions(onClans);
    clans->Join("A", onClan);
    EXPECT_EQ(Heard(), "17001709");
    EXPECT_EQ(LastError(), "CLAN_JOIN_FAILED Error Failed to join a clan with error NoClanFound");

    // EClanOperationError has no name for 7, so the number itself is passed on and stands in the
    // message.
    game.Refuse(7);
    clans->Find("", onClans);
    EXPECT_EQ(Heard(), "7");
    EXPECT_EQ(LastError(), "CLAN_FIND_FAILED Error Failed to find clan with error 7");
}
} // namespace
} // namespace Quendel
