#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Observable.h"

#include <memory>
#include <string>

namespace Quendel
{
class Fields;
class MessageBusController;

/// A quest's definition. The lists whose names start with "goal" have one entry for each goal.
struct QuestStaticModel
{
    std::string id;
    bool resolved_at_server = false; // else the game checks the goals
    std::string description; // a key of the texts' sheet QUESTS
    std::vector<std::string> reward_resource;
    std::vector<int> reward_amount;
    std::vector<std::string> goal_check;
    std::vector<std::string> goal_context; // where counting starts
    std::vector<std::string> goal_parameter;
    std::vector<int> goal_value;
    std::string reward_gacha; // empty or "none" for none
    std::string reward_chest;
    int xp = 0;

    void Describe(Fields& fields);
};

/// How far the player is with a quest. Its lists have one entry for each goal.
struct QuestDynamicModel : Referable
{
    std::string id;
    std::string template_id;
    int start_time = 0;
    std::vector<float> progress; // 0 to 1
    std::vector<std::string> visual_progress;
    std::vector<int> goal_start_amount;
    std::vector<bool> goal_completed;
    Observable<bool> is_completed;
    Observable<bool> is_claimed;

    /// From now on it posts EventQuestCompleted whenever it turns completed, and at once if it is. Only the first call
    /// counts.
    void InitSubscriptions(MessageBusController& messageBus);
    void Describe(Fields& fields);

private:
    bool _alreadySubscribed = false;
};

struct EventQuestCompleted
{
    std::string IdQuestCompleted; // of the player's record
};

struct QuestGroupStaticModel
{
    std::string id;
    int start_date = 0;
    int end_date = 0;
    bool active_on_register = false;
    int active_quests = 0;
    std::string manager;
    std::vector<std::string> quests; // definitions, in the order in which they are shown
    std::string manager_parameter;

    void Describe(Fields& fields);
};

struct QuestGroupDynamicModel
{
    std::string id;
    std::string template_id;
    int start_date = 0;
    int end_date = 0; // when it is refreshed
    std::vector<std::string> quests; // the player's records

    void Describe(Fields& fields);
};

/// A quest of the player with its definition.
class Quest
{
public:
    enum class EContext
    {
        NONE,
        GLOBAL,
        LOCAL,
    };

    Quest(const QuestStaticModel& definition, std::shared_ptr<QuestDynamicModel> state);

    const std::string& Id() const { return Data->id; }
    std::string DefinitionKey() const { return Template->id + "_DEFINITION"; }
    bool IsCheckedInServer() const { return Template->resolved_at_server; }
    int RewardsCount() const { return static_cast<int>(Template->reward_resource.size()); }
    int ChecksCount() const { return static_cast<int>(Template->goal_check.size()); }
    bool HasRewardGacha() const { return !Template->reward_gacha.empty() && Template->reward_gacha != "none"; }

    // Outside its list a resource or a check is "none", and all else is empty or 0.
    std::string GetResourceRewardId(int reward) const;
    int GetResourceRewardAmount(int reward) const;
    std::string GetCheckType(int goal) const;
    EContext GetContext(int goal) const;
    std::string GetParameter(int goal) const;
    int GetTargetValue(int goal) const;
    int GetInitialValue(int goal) const;
    float GetProgress(int goal) const;
    std::string GetVisualProgress(int goal) const;

    const QuestStaticModel* Template;
    std::shared_ptr<QuestDynamicModel> Data;
    // As the definition had them when this was made.
    std::vector<std::string> GoalCheck;
    std::vector<EContext> GoalContext;
};

inline std::vector<std::string_view> Names(Quest::EContext)
{
    return {"NONE", "GLOBAL", "LOCAL"};
}

/// A group of the player with its definition.
struct QuestGroup
{
    const QuestGroupStaticModel* Template = nullptr;
    std::shared_ptr<QuestGroupDynamicModel> Data;
    OrderedMap<std::string, std::shared_ptr<Quest>> Quests; // by id; filled when a warehouse links it
};
} // namespace Quendel
