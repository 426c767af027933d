#include "game-data/GameDynamicModel.h"

#include "core-runtime/bus/MessageBus.h"
#include "engine/objects/Container.h"
#include "game-data/characters/CharacterRecords.h"
#include "game-data/chests/Chest.h"
#include "game-data/friends/Friends.h"
#include "game-data/inbox/Inbox.h"
#include "game-data/items/ItemRecords.h"
#include "game-data/quests/Quest.h"
#include "game-data/store/Sales.h"
#include "rules/buildings/BuildingsController.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
using Ids = std::vector<std::string>;

class GameDynamicModelTest : public testing::Test, public Referable
{
protected:
    void Reply(std::string_view json) { FromJson(json, model); }

    GameDynamicModel model;
};

TEST_F(GameDynamicModelTest, AReplyMergesQuestsButReplacesSales)
{
    Reply(R"({"quests": {"q1": {"template_id": "build", "start_time": 5, "is_claimed": true, "progress": [0.5]}},
              "sales": {"s1": {"in_app": "starter"}}})");
    const QuestDynamicModel* held = model.quests.Find("q1");
    Reply(R"({"quests": {"q2": {}, "q1": {"template_id": null, "progress": [1]}, "q3": null}, "sales": {"s2": {}}})");

    EXPECT_EQ(model.quests.Ids(), (Ids{"q1", "q2"}));
    EXPECT_EQ(model.sales.Ids(), Ids{"s2"});
    EXPECT_EQ(held->progress, std::vector{1.f});
    EXPECT_EQ(held->template_id, "build");
    EXPECT_EQ(held->start_time, 5);
    EXPECT_TRUE(held->is_claimed.Get()) << "or its reward could be claimed again";
}

TEST_F(GameDynamicModelTest, AQuestThatAReplyCompletesIsAnnouncedOnce)
{
    Container container;
    InstallMessageBus(container);
    auto& bus = container.Get<MessageBusController>();
    Ids announced;
    bus.SubscribeToGlobalBus<EventQuestCompleted>(
        this, [&](const auto& event) { announced.push_back(event.IdQuestCompleted); });
    const auto subscribeAll = [&] {
        for (const auto& [id, quest] : model.quests)
            quest->InitSubscriptions(bus);
    };

    Reply(R"({"quests": {"done": {"id": "done", "is_completed": true}, "open": {"id": "open"}}})");
    subscribeAll();
    EXPECT_EQ(announced, Ids{"done"});
    for (int replies = 0; replies < 2; ++replies)
    {
        Reply(R"({"quests": {"done": {"is_completed": true}, "open": {"is_completed": true}}})");
        subscribeAll();
    }
    EXPECT_EQ(announced, (Ids{"done", "open"}));
}

TEST_F(GameDynamicModelTest, TheMainCharacterIsThereFromTheStartAndFilledInPlace)
{
    std::vector<int> levels;
    model.GetMainCharacter()->level.Watch(this, [&](int level) { levels.push_back(level); });
    Reply(R"({"main_player": {"level": 2}, "characters": {"knight": {}}})");
    Reply(R"({"characters": {"MAIN_PLAYER": {"level": 3}}})");
    EXPECT_EQ(levels, (std::vector{0, 2, 3}));
    EXPECT_EQ(model.Characters(), Ids{"knight"});

    model.Clear();
    Reply(R"({"main_player": {"level": 4}})");
    EXPECT_FALSE(model.GetMainCharacter());
}

TEST_F(GameDynamicModelTest, ANewInboxDropsTheOldMessagesButNotItsWatchers)
{
    EXPECT_FALSE(model.inbox);
    Reply(R"({"inbox": {"message_count": 1, "messages": {"old": {}}}, "friends": {"friends": {"Ann": {"Level": 4}}}})");
    std::vector<int> counts;
    model.inbox->message_count.Watch(this, [&](int count) { counts.push_back(count); });
    Reply(R"({"inbox": {"message_count": 2, "messages": {"a": {}, "b": {}}}})");

    EXPECT_EQ(counts, (std::vector{1, 2}));
    EXPECT_FALSE(model.inbox->messages.contains("old"));
    EXPECT_EQ(model.friends->GetFriendByNick("Ann")->Level, 4);
}

TEST_F(GameDynamicModelTest, TheBuildingRulesAndTheRepliesWorkOnTheSameRecords)
{
    BuildingsController rules;
    rules.Init(R"([{"id": "HALL", "build_cost_1": [0, 0], "build_duration": [60, 60]}])");
    Reply(R"({"buildings": {"hall": {"id": "hall", "templateId": "HALL"}}})");
    rules.SetData(model.GetBuildingsArray());

    Reply(R"({"buildings": {"hall": {"bIsBuilding": 1, "startBuildTime": 100}}})");
    rules.UpdateTime(160);
    EXPECT_TRUE(rules.FinishBuild("hall"));
    EXPECT_EQ(model.buildings.Find("hall")->level, 0);
}

TEST_F(GameDynamicModelTest, FindsProgressAndInventoriesByTemplate)
{
    Reply(R"({"progress": {"TUTORIAL": {"currentLevel": 0}},
              "inventories": {"z": {"id": "z", "templateId": "BAG"}, "a": {"id": "a", "templateId": "BAG"}}})");
    EXPECT_EQ(model.GetProgressLevel("TUTORIAL"), 0);
    EXPECT_EQ(model.GetProgressLevel("OTHER"), -1);
    EXPECT_EQ(model.GetInventoryByTemplateId("BAG")->id, "z");
    EXPECT_FALSE(model.GetInventoryByTemplateId("CHEST"));
}

TEST_F(GameDynamicModelTest, DatesAreWholeSecondsSince1970)
{
    Reply(R"({"freeChests": {"c": {"finishOpenTime": 4102444800}}})");
    ChestDynamicModel& chest = *model.freeChests.Find("c");
    EXPECT_EQ(ToJson(chest.finishOpenTime), "4102444800");

    const auto problemOf = [](const std::function<void()>& action) -> std::string {
        try
        {
            action();
            return "";
        }
        catch (const JsonError& error)
        {
            return error.what();
        }
    };
    const std::pair<std::string, std::string> cases[] = {{"\"5\"", "String"}, {"1.5", "Float"}, {"null", "Null"}};
    for (const auto& [json, kind] : cases)
        EXPECT_EQ(problemOf([&] { FromJson(R"({"startOpenTime": )" + json + "}", chest); }),
            "startOpenTime Unexpected token parsing date. Expected Integer, got " + kind + ".");
    EXPECT_EQ(problemOf([] { ToJson(UnixDateTime{-1}); }), "Unix epoc starts January 1st, 1970");
}
} // namespace
} // namespace Quendel
