/*
 * Checks the combat log with entries that are read from JSON and put straight into the warehouse,
 * as the game would do, and with a scripted server for the refresh. The filter test compares
 * joined ids, which shows the order as well as the choice. The refresh test collects the outcomes
 * that the callback is told.
 */
#include "base-game/combat-log/CombatLogSystem.h"

#include "services/TestScriptedGame.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
class CombatLogTest : public testing::Test
{
protected:
    CombatLogTest() { InstallCombatLog(game.services); }

    CombatLogSystem& Fights() { return game.services.Get<CombatLogSystem>(); }

    CombatLogSystem::Entry Add(std::string_view json)
    {
        const auto entry = std::make_shared<CombatLogEntryDynamicModel>();
        // The JSON must be read before registering, as the entry's own id becomes its key.
        FromJson(json, *entry);
        game.services.Get<CombatLogEntryWarehouse>().Register(entry->id, entry);
        return entry;
    }

    static std::string Ids(const LazySequence<CombatLogSystem::Entry>& entries)
    {
        std::string ids;
        for (const auto& entry : entries)
            ids += entry->id;
        return ids;
    }

    ScriptedGame game;
};

TEST_F(CombatLogTest, AWalkFindsWhatPassesAllThreeFiltersThen)
{
    // The sequence is made while the warehouse is empty and still yields all four entries later,
    // since the search waits for the walk.
    const auto all = Fights().FindEntries("", EVictoryFilter::None, ETypeFilter::None);
    // "a" has a later time than "b" but stays first: the order is that of registration, not of
    // time.
    Add(R"({"id":"a", "time":9, "context":"raid", "isVictory":true})");
    Add(R"({"id":"b", "time":1, "context":"Raid"})");
    Add(R"({"id":"c", "context":"raid", "isDefense":true})");
    Add(R"({"id":"d", "isVictory":true, "isDefense":true})");
    EXPECT_EQ(Ids(all), "abcd");
    // "b" drops out because "Raid" differs in case, and "d" because it has no context.
    EXPECT_EQ(Ids(Fights().FindEntries("raid", EVictoryFilter::None, ETypeFilter::None)), "ac");
    // "c" is a defeat too, but in defence, so only "b" passes both filters.
    EXPECT_EQ(Ids(Fights().FindEntries("", EVictoryFilter::Defeat, ETypeFilter::Attack)), "b");
    EXPECT_EQ(Ids(Fights().FindEntries("", EVictoryFilter::Victory, ETypeFilter::Defense)), "d");
}

TEST_F(CombatLogTest, WhatAnEntryLacksIsNothing)
{
    const auto entry = Add(R"({"id":"a", "resourceDeltas":{"wood":-5}, "itemDeltas":{"axe":1},
        "opponentClanVisuals":{"color":"3"}})");
    EXPECT_EQ(entry->GetResourceDelta("wood"), -5);
    // "axe" is an item here, and the two kinds of delta are looked up apart.
    EXPECT_EQ(entry->GetResourceDelta("axe"), 0);
    EXPECT_EQ(entry->GetItemDelta("axe"), 1);
    EXPECT_EQ(entry->GetOpponentClanVisual("color"), "3");
    EXPECT_EQ(entry->GetOpponentClanVisual("frame"), "");
    EXPECT_TRUE(game.log.Has("No visual element frame found in combat log entry a for the opponents clan."));
}

TEST_F(CombatLogTest, ARefreshCarriesTheSessionAndTellsHowItEnded)
{
    std::vector<bool> outcomes;
    const OwnedCallback<bool> note(&game, [&](bool isOk) { outcomes.push_back(isOk); });
    game.SetUser(R"({"id_user":"u1"})");
    game.Answer(R"({"result":1})");
    Fights().RefreshData(note);
    // Without a callback the call must still work; it adds no outcome, so three refreshes leave
    // two.
    Fights().RefreshData();
    game.AwaitReplies();
    game.Refuse(1601);
    Fights().RefreshData(note);
    game.AwaitReplies();
    EXPECT_THAT(outcomes, testing::ElementsAre(true, false));
    EXPECT_EQ(game.sent.at(0), R"(CombatLog/RefreshData {"id_user":"u1","time":1700000000,"session":"s"})");
}
} // namespace
} // namespace Quendel
