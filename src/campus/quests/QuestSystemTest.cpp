// The measuring of goals. The lists and their claims are played in tests/QuestsTest.cpp.

#include "campus/quests/QuestSystem.h"

#include "campus/statistics/Statistics.h"
#include "core-runtime/CoreRuntime.h"
#include "engine/TestEngine.h"
#include "engine/data/Text.h"
#include "game-data/GameData.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"

namespace Quendel
{
namespace
{
// Runs QuestSystem on definitions and records that are put in by hand. Add has to come before
// Initialize, which builds the groups from the records. The events are gathered in heard as one
// string, so a comparison checks their order and number together.
class QuestGoalsTest : public testing::Test, public Referable
{
protected:
    QuestGoalsTest()
    {
        InstallCoreRuntime(engine.services);
        InstallGameData(engine.services);
        InstallStatistics(engine.services);
        engine.services.Bind<QuestSystem>();
        engine.services.Fill(definitions, records, statistics, system);
        // Joined here, before a test calls Initialize, so completions during the building of the
        // groups are heard too.
        system->OnQuestComplete().Call(this, [this](QuestController&) { heard += "complete;"; });
        system->OnQuestGoalCompleted().Call(
            this, [this](QuestController&, int goal) { heard += "goal " + std::to_string(goal) + ";"; });
    }

    /// Its record has the id "my " + id. Each goal reads the statistic that is named like its place: "0", "1".
    QuestStaticModel& Add(const std::string& groupId, const std::string& id, std::vector<int> goals, const char* scope)
    {
        const auto definition = std::make_shared<QuestStaticModel>();
        definition->id = id;
        definition->goal_value = goals;
        for (size_t goal = 0; goal < goals.size(); ++goal)
        {
            // The three lists are read by goal index, so each gets one entry per goal.
            definition->goal_check.emplace_back("CHECK_STATISTIC");
            definition->goal_context.emplace_back(scope);
            definition->goal_parameter.push_back(std::to_string(goal));
        }
        definitions->All<QuestStaticModel>().Set(id, definition);

        const auto record = std::make_shared<QuestDynamicModel>();
        // The record's id differs from the definition's, so a lookup with the wrong one finds
        // nothing.
        record->id = "my " + id;
        record->template_id = id;
        records->quests.Set(record->id, record);
        // The first quest of a group creates it; later ones join in the order of the Add calls.
        if (!records->questGroups.Find(groupId))
            records->questGroups.Set(groupId, std::make_shared<QuestGroupDynamicModel>(groupId));
        records->questGroups.Find(groupId)->quests.push_back(record->id);
        // Returned so that a test can still change the definition before Initialize uses it.
        return *definition;
    }

    /// "5/10 0.5", and "done" if it is.
    std::string State(const std::string& id)
    {
        system->RefreshAllGroups();
        const QuestDynamicModel& record = *records->quests.Find("my " + id);
        // Shows the texts of all goals but the share of the first only. It needs a measured quest:
        // at(0) throws if the record's progress is empty, and only the local controller fills it.
        return Join(record.visual_progress, " ") + " " + NumberText(record.progress.at(0)) +
            (record.is_completed.Get() ? " done" : "");
    }

    TestEngine engine;
    GameStaticModel* definitions = nullptr;
    GameDynamicModel* records = nullptr;
    StatisticsSystem* statistics = nullptr;
    QuestSystem* system = nullptr;
    std::string heard;
};

TEST_F(QuestGoalsTest, AGoalCountsFromZeroOrFromTheStartOfTheGame)
{
    Add("G", "since", {10}, "QUEST");
    Add("G", "ever", {100}, "GLOBAL");
    // Set before Initialize, so "since" starts at 4 while "ever" starts at 0.
    statistics->SetInt("0", 4);
    system->Initialize();
    // For "since", 9 - 4 gives 5 and 2 - 4 gives -2; 20 - 4 is 16, capped at 10. The last row, 13
    // - 4 = 9, opens the completed quest again.
    const std::tuple<int, const char*, const char*> cases[] = {
        {9, "5/10 0.5", "9/100 0.09"},
        {2, "-2/10 -0.2", "2/100 0.02"},
        {20, "10/10 1 done", "20/100 0.2"},
        {25, "10/10 1 done", "25/100 0.25"},
        {13, "9/10 0.9", "13/100 0.13"},
    };
    for (const auto& [value, since, ever] : cases)
    {
        statistics->SetInt("0", value);
        EXPECT_EQ(State("since"), since);
        EXPECT_EQ(State("ever"), ever);
    }
    // Only the step to 20 is heard: 25 finds the goal met already, 13 falls back in silence, and
    // "ever" never reaches 100.
    EXPECT_EQ(heard, "goal 0;complete;");
}

TEST_F(QuestGoalsTest, AQuestNeedsAllItsGoalsAndReadsEveryKindOfStatistic)
{
    Add("G", "three", {1, 5, 2000000}, "GLOBAL");
    system->Initialize();
    // Cut to 5, which just meets the second goal's target.
    statistics->SetFloat("1", 5.9f);
    statistics->SetDouble("2", 1500.9);
    // The last 0 is the share of the first goal, which nothing has moved yet.
    EXPECT_EQ(State("three"), "0/1 5/5 1500/2000000 0");
    statistics->SetInt("0", 1);
    // Clamped to the largest int and then capped at the target of 2000000.
    statistics->SetDouble("2", 1e30);
    EXPECT_EQ(State("three"), "1/1 5/5 2000000/2000000 1 done");
    // Goal 1 comes from the first State call, as the loop goes on past the unmet goal 0. The
    // second call meets goals 0 and 2, in that order, and only then completes the quest.
    EXPECT_EQ(heard, "goal 1;goal 0;goal 2;complete;");
}

TEST_F(QuestGoalsTest, TheServersQuestIsNotMeasuredAndIsAnnouncedOnce)
{
    // Set before Initialize, because Create chooses the kind of controller just once.
    Add("G", "theirs", {1}, "GLOBAL").resolved_at_server = true;
    statistics->SetInt("0", 1);
    system->Initialize();
    system->RefreshAllGroups();
    QuestGroupController& group = *system->GetQuestGroup("G");
    // The statistic has reached the target of 1, yet a refresh does nothing for this kind of
    // quest.
    EXPECT_FALSE(group.FindByDefinition("theirs")->IsCompleted());

    // The controller shares this record, so it sees the flag without being rebuilt. The first sync
    // reports it, the second is silent.
    records->quests.Find("my theirs")->is_completed = true;
    group.SyncWithServer();
    group.SyncWithServer();
    EXPECT_EQ(heard, "complete;");
}

TEST_F(QuestGoalsTest, WhatIsMissingIsPassedOver)
{
    engine.log.expectsErrors = true;
    for (const char* id : {"Q1", "Q2", "Q10"})
        Add("G", id, {1}, "GLOBAL");
    // The statistic stands at 1, so only the unknown checker keeps this goal at 0.
    Add("G", "odd", {1}, "GLOBAL").goal_check = {"CHECK_WEATHER"};
    Add("other", "Q3", {1}, "GLOBAL");
    // Removed after Add, so the group still lists both: Q1 is left without a record, and Q2 has a
    // record but no definition.
    records->quests.Remove("my Q1");
    definitions->All<QuestStaticModel>().Remove("Q2");
    statistics->SetInt("0", 1);

    system->Initialize(std::vector<std::string>{"G"});
    EXPECT_EQ(system->GetQuestGroup("other"), nullptr);
    // Q10 and "odd" remain. An unknown checker logs an error but doesn't keep the quest out.
    EXPECT_EQ(system->GetQuestGroup("G")->TotalQuests(), 2);
    EXPECT_EQ(system->GetQuestGroup("G")->FindByDefinition("Q1"), nullptr) << "Q10 is another";
    EXPECT_EQ(State("odd"), "0/1 0");
    for (const char* line : {"Unable to find quest my Q1", "No static model with id Q2", "GoalChecker CHECK_WEATHER"})
        EXPECT_TRUE(engine.log.Has(line)) << line;

    system->Dispose();
    // The log line comes first, then the lookup finds no group and nothing is refreshed.
    system->RefreshById("G");
    EXPECT_EQ(system->GetQuestGroup("G"), nullptr);
    EXPECT_TRUE(engine.log.Has("trying to refresh one group on a disposed QuestSystem"));
}
} // namespace
} // namespace Quendel
