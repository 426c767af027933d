/*
 * Joins a quest's definition with the player's progress and answers questions about single goals
 * and rewards. The getters go through EntryOr, so an index outside a list gives a default and
 * callers need no range check. Completion travels another way: once InitSubscriptions has run, a
 * change of is_completed posts an event on the message bus.
 */
#include "game-data/quests/Quest.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/formats/TextConversions.h"
#include "engine/data/Fields.h"
#include "game-data/EntryOr.h"

namespace Quendel
{
void QuestStaticModel::Describe(Fields& fields)
{
    fields("id", id)("resolved_at_server", resolved_at_server)("description", description);
    fields("reward_resource", reward_resource)("reward_amount", reward_amount);
    fields("goal_check", goal_check)("goal_context", goal_context);
    fields("goal_parameter", goal_parameter)("goal_value", goal_value);
    fields("reward_gacha", reward_gacha)("reward_chest", reward_chest)("xp", xp);
}

void QuestDynamicModel::InitSubscriptions(MessageBusController& messageBus)
{
    // Sets the flag and tests its old value in one step. A second watcher would post the event
    // twice for one completion.
    if (std::exchange(_alreadySubscribed, true))
        return;
    // The watcher outlives this call, so it holds the bus through a Ref and tests that before use.
    // The id is read when the event is posted, not when the watcher is made.
    is_completed.Watch(this, [this, bus = Ref<MessageBusController>(&messageBus)](bool isCompleted) {
        if (isCompleted && bus)
            bus->Notify(EventQuestCompleted{id});
    });
}

// The subscription flag is not among the fields, so reading a record again leaves it as it is.
void QuestDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("template_id", template_id)("start_time", start_time);
    fields("progress", progress)("visual_progress", visual_progress);
    fields("goal_start_amount", goal_start_amount)("goal_completed", goal_completed);
    fields("is_completed", is_completed)("is_claimed", is_claimed);
}

void QuestGroupStaticModel::Describe(Fields& fields)
{
    fields("id", id)("start_date", start_date)("end_date", end_date);
    fields("active_on_register", active_on_register)("active_quests", active_quests);
    fields("manager", manager)("quests", quests)("manager_parameter", manager_parameter);
}

void QuestGroupDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("template_id", template_id)("start_date", start_date)("end_date", end_date)("quests", quests);
}

// Template points at the definition, which must outlive the quest. GoalCheck and GoalContext are
// copies, so later changes to the definition don't reach them.
Quest::Quest(const QuestStaticModel& definition, std::shared_ptr<QuestDynamicModel> state)
    : Template(&definition), Data(std::move(state)), GoalCheck(definition.goal_check)
{
    // An unknown context still adds an entry, NONE, so that the indexes keep matching the goals:
    // "local", "GLOBAL", "QUEST" become LOCAL, GLOBAL, NONE.
    for (const std::string& context : definition.goal_context)
        GoalContext.push_back(ToEnum(context, EContext::NONE));
}

std::string Quest::GetResourceRewardId(int reward) const
{
    return EntryOr(Template->reward_resource, reward, "none");
}

int Quest::GetResourceRewardAmount(int reward) const
{
    // RewardsCount goes by reward_resource, so a reward whose amount is missing from the shorter
    // list gives 0.
    return EntryOr(Template->reward_amount, reward);
}

std::string Quest::GetCheckType(int goal) const
{
    return EntryOr(GoalCheck, goal, "none");
}

Quest::EContext Quest::GetContext(int goal) const
{
    return EntryOr(GoalContext, goal, EContext::NONE);
}

std::string Quest::GetParameter(int goal) const
{
    return EntryOr(Template->goal_parameter, goal);
}

int Quest::GetTargetValue(int goal) const
{
    return EntryOr(Template->goal_value, goal);
}

int Quest::GetInitialValue(int goal) const
{
    // This list comes from the player's record and may be shorter than the definition's goals; a
    // missing entry counts from 0.
    return EntryOr(Data->goal_start_amount, goal);
}

float Quest::GetProgress(int goal) const
{
    return EntryOr(Data->progress, goal);
}

std::string Quest::GetVisualProgress(int goal) const
{
    return EntryOr(Data->visual_progress, goal);
}
} // namespace Quendel
