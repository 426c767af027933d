/*
 * Runs the quest system against scripted replies, and once against the game server. The fixture
 * sets up one group with two quests: "q1" is measured by the client and one piece of wood short of
 * its goal, while "q2" waits for the server's word. The tests follow a claim through payment,
 * refusal and a late reply, then the rebuild of the warehouses, the dates and each kind of check.
 * The last test restarts the game on the same profile to see what was kept.
 */
#include "base-game/quests/QuestsSystem.h"

#include "base-game/BaseGame.h"
#include "base-game/buildings/Building.h"
#include "base-game/example/TestExample.h"
#include "base-game/quests/QuestGoals.h"
#include "game-data/characters/Character.h"
#include "services/TestScriptedGame.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;

// Quest "q1" starts five seconds after its group does, so there is a time when the group is
// available and the quest is not.
const std::string playerData = R"({
    "quests": {"q1": {"id":"q1", "template_id":"Save", "start_time":1700000005},
               "q2": {"id":"q2", "template_id":"Win"}},
    "questGroups": {"g1": {"id":"g1", "template_id":"Daily", "quests":["q1", "q2"]}}})";

class QuestsSystemTest : public testing::Test
{
protected:
    // The system is fetched last, with tables, user and player data in place for its first
    // rebuild.
    QuestsSystemTest()
    {
        InstallBaseGame(game.services);
        game.SetTables(R"({
            "quests": {"Save": {"id":"Save", "reward_resource":["gems", "wood"], "reward_amount":[5, 7],
                           "goal_check":["CHECK_RESOURCE_AMOUNT"], "goal_parameter":["wood"], "goal_value":[150]},
                       "Win": {"id":"Win", "resolved_at_server":true}},
            "questGroups": {"Daily": {"id":"Daily", "start_date":1700000000, "end_date":1700000010}}})");
        // The goal of "Save" is 150 wood, so 149 is the highest amount that must still fail, and
        // GatherWood sets the lowest that passes.
        game.SetUser(R"({"resources": {"wood":149, "gems":0}})");
        game.SetPlayerData(playerData);
        quests = &game.services.Get<QuestsSystem>();
    }

    // Looked up anew at each call, because replies and claims change what the warehouses hold.
    QuestGroup& Group() { return *game.services.Get<QuestsGroupsWarehouse>().Find("g1"); }
    std::shared_ptr<Quest> Find(std::string_view id) { return game.services.Get<QuestsWarehouse>().Find(id); }
    int Gems() { return game.services.Get<UserModel>().GetResourceAmount("gems"); }
    void GatherWood() { game.SetUser(R"({"resources": {"wood":150}})"); }

    // Declared before the bus, whose initializer already uses it.
    ScriptedGame game;
    MessageBus& bus = game.services.Get<MessageBus>();
    QuestsSystem* quests = nullptr;
};

TEST_F(QuestsSystemTest, AQuestPaysOnlyWhenCompleteAndOnlyOnce)
{
    game.Answer(R"({"result":1})");
    const auto quest = Find("q1");
    // Refused with 149 of 150 wood, and nothing is sent for it.
    EXPECT_FALSE(quests->Claim(Group(), quest, &game));
    GatherWood();
    int claimed = 0;
    EXPECT_TRUE(quests->Claim(Group(), quest, &game, [&] { ++claimed; }));
    // Refused while the first claim is still unanswered, and the gems are in the balance by then
    // too.
    EXPECT_FALSE(quests->Claim(Group(), quest, &game));
    EXPECT_EQ(Gems(), 5);
    game.AwaitReplies();
    // The test still holds the quest that was removed, and its record says it is claimed.
    EXPECT_FALSE(quests->Claim(Group(), quest, &game));

    EXPECT_EQ(claimed, 1);
    EXPECT_EQ(Gems(), 5);
    EXPECT_FALSE(Find("q1") || Group().Quests.contains("q1"));
    EXPECT_THAT(game.sent, ElementsAre(R"(/Quests/Claim {"session":"s","quest_group":"g1","quest_id":"q1"})"));
    EXPECT_THAT(game.Reported("Quests"), ElementsAre("Quests:Claimed:Save"));
    // One event for each reward in the order of the definition: 5 gems at index 0, 7 wood at index
    // 1.
    ASSERT_EQ(game.analytics.All<ResourceEvent>().size(), 2u);
    EXPECT_EQ(game.analytics.All<ResourceEvent>()[1].ResourceAmount, 7);
}

TEST_F(QuestsSystemTest, AnEarlierReplyDoesNotBringAClaimedQuestBack)
{
    // The reply to the refresh lists "q1" again, as the server knew it before the claim.
    game.Intercept({{"/index.php/Quests/Claim", TestWebServer::Answer(R"({"result":1})")},
        {"/index.php/Quests/Refresh", TestWebServer::Answer(R"({"result":1, "dynamicData":)" + playerData + "}")}});
    GatherWood();
    bool isRefreshed = false;
    // The refresh goes out first, so its reply finds the claim unanswered, and OnCallSuccess has
    // to take "q1" out of the records again.
    quests->Refresh(&game, [&] { isRefreshed = true; });
    quests->Claim(Group(), Find("q1"), &game);
    game.AwaitReplies();
    EXPECT_TRUE(isRefreshed);
    EXPECT_FALSE(Find("q1"));
}

TEST_F(QuestsSystemTest, ARefusedClaimIsASyncErrorAndTheNextLoginHasTheQuestAgain)
{
    std::vector<int> heard;
    // The event's code is stored negated, to tell it from the handler's in one list. The expected
    // 1101, -1101 thus also fixes the order: handler first, then bus.
    bus.Subscribe<SyncErrorEvent>(&game, [&](const auto& event) { heard.push_back(-event.ErrorCode); });
    game.Refuse(1101);
    GatherWood();
    quests->Claim(Group(), Find("q1"), &game, {}, [&](CallBase& call) { heard.push_back(call.errorCode); });
    game.AwaitReplies();
    EXPECT_THAT(heard, ElementsAre(1101, -1101));
    EXPECT_TRUE(game.Reported("Quests").empty());

    GameDynamicModel& player = game.services.Get<GameDynamicModel>();
    // Emptying the records plays the part of a restart, so the next reply creates new ones under
    // the same ids.
    player.Clear();
    game.Answer(R"({"result":1, "dynamicData":)" + playerData + "}");
    quests->Refresh(&game);
    game.AwaitReplies();
    // Compares addresses: a quest kept on its old record would look the same by content but miss
    // later changes.
    EXPECT_EQ(Group().Quests.at("q2")->Data, player.quests.Share("q2"));
    // The new record is unclaimed, the refusal has cleared the pending claim, and there is still
    // wood enough, so the claim goes through.
    EXPECT_TRUE(quests->Claim(Group(), Find("q1"), &game));
}

TEST_F(QuestsSystemTest, AReplyCompletesAQuestAndChangesItsGroupInPlace)
{
    std::vector<std::string> completed;
    bus.Subscribe<EventQuestCompleted>(&game, [&](const auto& event) { completed.push_back(event.IdQuestCompleted); });
    const QuestGroup* group = &Group();
    // Quest "q2" has no goals, yet it is not complete, because it is resolved at the server and
    // its flag is unset.
    EXPECT_FALSE(quests->CheckQuestCompletion(*Find("q2")));
    EXPECT_FALSE(quests->CheckQuestsCompletion());

    game.log.expectsErrors = true;
    // A partial reply: "q2" gets only its flag and keeps its other fields, while the group's list
    // is replaced. It drops "q1" and names "q3", whose definition doesn't exist.
    game.Answer(
        R"({"result":1, "dynamicData": {"questGroups": {"g1": {"quests":["q2", "q3"]}},
        "quests": {"q2": {"is_completed":true}, "q3": {"id":"q3", "template_id":"Lost"}}}})");
    quests->Refresh(&game);
    game.AwaitReplies();
    EXPECT_THAT(completed, ElementsAre("q2"));
    EXPECT_EQ(&Group(), group);
    // Only "q2" is left: "q1" is off the list, and "q3" was never registered for want of a
    // definition.
    EXPECT_EQ(group->Quests.size(), 1u);
    EXPECT_TRUE(quests->CheckQuestsCompletion());
    EXPECT_TRUE(game.log.Has("No template with id Lost found for quest q3"));
}

TEST_F(QuestsSystemTest, AGroupIsAvailableThroughItsLastSecondAndThenNoLongerCounts)
{
    // The clock starts within the group's dates but before 1700000005, the start of "q1".
    EXPECT_FALSE(quests->IsQuestAvailable(Group(), *Find("q1")));
    game.clock.unixTime = 1700000010;
    EXPECT_TRUE(quests->IsQuestAvailable(Group(), *Find("q1")));
    game.clock.unixTime = 1700000011;
    EXPECT_FALSE(quests->IsGroupAvailable(Group()));
    // Neither quest is complete, but their group has ended, so nothing is left to wait for.
    EXPECT_TRUE(quests->CheckQuestsCompletion());
}

TEST_F(QuestsSystemTest, WhatEachCheckMeasures)
{
    // An elo of 1000 lies on the border of "A" and "B", and the arena case below fixes the level
    // for it at 1.
    game.SetTables(
        R"({"arenas": {"A": {"max_elo":1000}, "B": {"min_elo":1000, "max_elo":2000},
        "C": {"min_elo":2000, "max_elo":3000}}})");
    game.SetUser(R"({"elo":1000})");
    game.SetPlayerData(
        R"({"progress": {"wood_COLLECTED": {"currentLevel":8}, "map": {"currentLevel":3}},
        "statistics": {"wins": {"int_value":6}}})");
    const BuildingStaticModel mill{.id = "mill"};
    const CharacterStaticModel knight{.id = "knight"};
    const ItemStaticModel axe{.id = "axe", .type = "ITEM"};
    // The higher level is registered first, so taking the last one found would fail. The expected
    // values are one above the highest stored level: 4 gives 5 for the mill, 8 gives 9 for the
    // knight. The two axes count as a quantity of 2.
    for (const int level : {4, 2})
    {
        const std::string id = std::to_string(level);
        const auto building = std::make_shared<BuildingDynamicModel>(BuildingDynamicModel{.level = level});
        const auto character = std::make_shared<CharacterDynamicModel>(CharacterDynamicModel{.level = level * 2});
        game.services.Get<BuildingWarehouse>().Register(id, std::make_shared<Building>(&mill, building));
        game.services.Get<CharacterWarehouse>().Register(id, std::make_shared<Character>(knight, character));
        game.services.Get<ItemWarehouse>().Register(
            id, std::make_shared<Item>(axe, std::make_shared<ItemDynamicModel>()));
    }

    const QuestGoals& goals = game.services.Get<QuestGoals>();
    const std::tuple<const char*, const char*, int> cases[] = {{"CHECK_RESOURCE_AMOUNT", "wood", 149},
        {"CHECK_RESOURCE_COLLECTION_AMOUNT", "wood", 8}, {"CHECK_RESOURCE_COLLECTION_AMOUNT", "gems", 0},
        {"CHECK_PROGRESS_AMOUNT", "map", 3}, {"CHECK_BUILDING_LEVEL", "mill", 5}, {"CHECK_BUILDING_LEVEL", "inn", 0},
        {"CHECK_CHARACTER_LEVEL", "knight", 9}, {"CHECK_ITEM_QUANTITY", "axe", 2}, {"CHECK_STATISTIC", "wins", 6},
        {"CHECK_ARENA_LEVEL", "", 1}};
    for (const auto& [check, parameter, value] : cases)
    {
        SCOPED_TRACE(std::string(check) + " " + parameter);
        EXPECT_EQ(goals.GetCurrentProgress(check, Quest::EContext::GLOBAL, parameter, 100), value);
        // Local progress is not cut off at zero: a measure of 0 with an initial value of 100 gives
        // -100.
        EXPECT_EQ(goals.GetCurrentProgress(check, Quest::EContext::LOCAL, parameter, 100), value - 100);
        EXPECT_TRUE(goals.CheckGoal(check, parameter, value));
        EXPECT_FALSE(goals.CheckGoal(check, parameter, value + 1));
    }
    EXPECT_FALSE(goals.CheckGoal("none", "", 0));
    // A target of 0 would be met by any measure of 0, so these show that an incomplete or unknown
    // quest has to fail outright.
    EXPECT_FALSE(goals.CheckGoal("CHECK_QUEST_COMPLETED", "q2", 0) || goals.CheckGoal("CHECK_QUEST_COMPLETED", "?", 0));
    Find("q2")->Data->is_completed.Set(true);
    EXPECT_TRUE(goals.CheckGoal("CHECK_QUEST_COMPLETED", "q2", 0));
}

TEST(QuestsWithTheGameServer, WhatAClaimPaidStaysAndItsQuestStaysGone)
{
    // The gift has no goals, so it can be claimed at once.
    const auto addQuest = [](TestFiles& files) {
        files.Write("static-data/quests.json",
            R"({"Gift": {"id":"Gift", "reward_resource":["gold", "wood"], "reward_amount":[5, 7]}})");
        files.Write("static-data/questGroups.json",
            R"({"Gifts": {"id":"Gifts", "active_on_register":true, "quests":["Gift"]}})");
    };
    TestFolder profile;
    std::optional<TestExample> game(std::in_place, profile, addQuest);
    const int gold = game->Balance("gold"), wood = game->Balance("wood");
    const auto group = game->Get<QuestsGroupsWarehouse>().Find("Gifts");
    ASSERT_TRUE(group);
    // Taken out before the claim, which removes it from the group; the second attempt needs it
    // too.
    const auto quest = group->Quests.at("Gift");
    bool isAnswered = false;
    for (const bool isFirst : {true, false})
        EXPECT_EQ(
            game->Get<QuestsSystem>().Claim(*group, quest, &game->Get<QuestsSystem>(), [&] { isAnswered = true; }),
            isFirst);
    ASSERT_TRUE(game->PlayUntil([&] { return isAnswered; }));

    // emplace destroys the first game before it starts the next, which then loads the same
    // profile. The balances must have grown by exactly one payout.
    game.emplace(profile, addQuest);
    EXPECT_EQ(game->Balance("gold"), gold + 5);
    EXPECT_EQ(game->Balance("wood"), wood + 7);
    EXPECT_FALSE(game->Get<QuestsWarehouse>().Find("Gift"));
}
} // namespace
} // namespace Quendel
