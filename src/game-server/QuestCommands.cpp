/*
 * Tells the game the state of its quests and pays out claimed ones. Progress is not stored: it is
 * worked out at each call from the account's list of claimed quests and the tables. A claim is
 * checked against that list, added to it and rewarded, and then the state of its group is built
 * anew for the reply. The same group builder serves the full list, which covers the groups that
 * are active on register.
 */
#include "game-server/Commands.h"

#include <algorithm>

// A player runs each group and each quest once, so the id of a state is that of its definition.
namespace Quendel::Server
{
namespace
{
/// The campus keeps its gold in its save. A game with belongings has all its resources here.
bool IsPaidByTheGame(const Account& account, const std::string& resource)
{
    return resource == "gold" && !account.belongings;
}

/// The quests of a group beside its reward.
struct Tasks
{
    int claimed = 0;
    int all = 0;
};

// Ids without a row in the table are left out of both numbers. A group of three quests and a
// reward, with two quests claimed, gives claimed 2 and all 3.
Tasks CountTasks(const Exchange& call, const QuestGroupRow& group)
{
    Tasks tasks;
    for (const std::string& id : group.quests)
        if (const QuestRow* quest = call.tables.quests.Find(id); quest && !quest->IsGroupReward())
        {
            ++tasks.all;
            tasks.claimed += call.account.HasClaimed(id);
        }
    return tasks;
}

/// Always whole: the game takes what is missing for 0 and false.
JsonValue QuestState(const Exchange& call, const std::string& id, const QuestRow& quest, Tasks tasks)
{
    const bool isReward = quest.IsGroupReward();
    const bool isCompleted = isReward && tasks.claimed == tasks.all;
    // With 2 of 3 claimed this is 0.667 and the text is "2/3". A group that has nothing beside its
    // reward counts as completed, 0 of 0, so the division never meets a zero.
    const double progress = isCompleted ? 1 : isReward ? static_cast<double>(tasks.claimed) / tasks.all : 0;
    const std::string text = isReward ? std::to_string(tasks.claimed) + "/" + std::to_string(tasks.all) : "";
    // The game gets one entry for each goal of the quest, all with the same value.
    const auto perGoal = [&](const JsonValue& value) { return JsonValue::List(quest.goal_parameter.size(), value); };
    return JsonValue::Members{
        {"id", id},
        {"template_id", id},
        {"start_time", call.account.firstSession},
        {"progress", perGoal(progress)},
        {"visual_progress", perGoal(text)},
        {"goal_start_amount", perGoal(0)},
        {"goal_completed", perGoal(isCompleted)},
        {"is_completed", isCompleted},
        {"is_claimed", false},
    };
}

JsonValue NoQuests()
{
    return JsonValue::Members{{"quests", JsonValue::Members()}, {"questGroups", JsonValue::Members()}};
}

// `data` must come from NoQuests, so that both members are there even if nothing is added. The id
// must be in the table, since `at` throws otherwise; callers take it from the table or check it
// first.
void AddGroup(JsonValue& data, const Exchange& call, const std::string& id, SentQuests sent)
{
    const QuestGroupRow& group = call.tables.questGroups.at(id);
    const Tasks tasks = CountTasks(call, group);
    JsonValue::List open;
    for (const std::string& questId : group.quests)
    {
        const QuestRow* quest = call.tables.quests.Find(questId);
        if (!quest || call.account.HasClaimed(questId))
            continue;
        // The group lists each open quest, even one whose state is not sent. Claimed quests appear
        // in neither place, which is why QuestState can give `is_claimed` as false.
        open.emplace_back(questId);
        if (sent == SentQuests::All || quest->resolved_at_server)
            data["quests"][questId] = QuestState(call, questId, *quest, tasks);
    }
    data["questGroups"][id] = JsonValue::Members{{"id", id}, {"template_id", id},
        {"start_date", call.account.firstSession}, {"end_date", group.end_date}, {"quests", open}};
}

/// The game measures its own quests and is believed; of the others, the server can decide only a group's reward.
bool IsClaimable(const QuestRow& quest, Tasks tasks)
{
    return quest.IsGroupReward() ? tasks.claimed == tasks.all : !quest.resolved_at_server;
}

void Reward(Exchange& call, const QuestRow& quest)
{
    // The two lists belong together by index: the amount at `i` is that of the resource at `i`.
    for (size_t i = 0; i < quest.reward_resource.size(); ++i)
        if (!IsPaidByTheGame(call.account, quest.reward_resource[i]))
            call.account.Credit(quest.reward_resource[i], quest.reward_amount[i]);
    if (const SpinRow* spin = call.tables.spins.Find(quest.reward_gacha))
        call.reply["questGachaReward"]["gacha"] = DrawPrizes(call, *spin);
}
} // namespace

JsonValue DynamicData(const Exchange& call, SentQuests sent)
{
    JsonValue data = NoQuests();
    for (const auto& [id, group] : call.tables.questGroups)
        if (group.active_on_register)
            AddGroup(data, call, id, sent);
    return data;
}

void ClaimQuest(Exchange& call)
{
    const std::string groupId = call.Parameter("quest_group");
    const std::string id = call.Parameter("quest_id");
    const QuestGroupRow& group = RequireRow(call.tables.questGroups, groupId, ErrorCodes::QuestsNotFound);
    const QuestRow& quest = RequireRow(call.tables.quests, id, ErrorCodes::QuestsNotFound);
    // The quest must belong to the group named in the call, because the group's count decides
    // whether a reward can be claimed.
    Require(group.active_on_register && std::ranges::count(group.quests, id) > 0, ErrorCodes::QuestsNotFound);
    Require(!call.account.HasClaimed(id), ErrorCodes::QuestsAlreadyClaimed);
    Require(IsClaimable(quest, CountTasks(call, group)), ErrorCodes::QuestsNotComplete);

    // Must come before AddGroup, which then leaves this quest out and counts it towards the
    // group's reward: "1/3" becomes "2/3" in the same reply.
    call.account.claimedQuests.push_back(id);
    Reward(call, quest);
    call.ReplyWithPlayer();
    // The assignment gives back the member inside the reply, so AddGroup fills it in place. This
    // reply holds the one group that changed.
    AddGroup(call.reply["dynamicData"] = NoQuests(), call, groupId, SentQuests::DecidedHere);
}
} // namespace Quendel::Server
