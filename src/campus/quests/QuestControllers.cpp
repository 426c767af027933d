/*
 * Measures quests and keeps each group's controllers in step with the server's records.
 * QuestController::Create picks one of two kinds: the local one works out progress from the
 * statistics when refreshed, the server one only watches the completed flag when synced. A group
 * makes a controller for each listed quest that has none, refreshes it, and drops it once claimed.
 * All of them hold the QuestContext by reference and report through its events, so it must outlive
 * them.
 */
#include "campus/quests/QuestControllers.h"

#include "campus/statistics/Statistics.h"
#include "engine/data/Log.h"
#include "game-data/EntryOr.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>
#include <climits>

namespace Quendel
{
namespace
{
const std::string QUEST_GROUP_GOAL_PARAMETER = "SUBQUEST_COMPLETED";
const std::string CHECK_STATISTIC = "CHECK_STATISTIC";
const std::string SCOPE_QUEST = "QUEST"; // counts from this start of the game
const std::string SCOPE_GLOBAL = "GLOBAL";

/// Of the three kinds of statistic under this id, the first that isn't 0.
int GetActualValue(const StatisticsSystem& statistics, const std::string& id)
{
    if (const int whole = statistics.GetInt(id))
        return whole;
    const float single = statistics.GetFloat(id);
    // The clamp comes before the cast because a double beyond int's range, such as 1e30, can't be
    // cast with a defined result. The cast cuts the fraction: 5.9 gives 5.
    return static_cast<int>(std::clamp<double>(single != 0 ? single : statistics.GetDouble(id), INT_MIN, INT_MAX));
}

class QuestControllerLocal : public QuestController
{
public:
    QuestControllerLocal(
        QuestContext& context, std::shared_ptr<QuestDynamicModel> model, const QuestStaticModel& definition)
        : QuestController(context, std::move(model), definition)
    {
        // goal_value sets the number of goals. The lists must have that length before InitGoal and
        // RefreshProgress index them. Entries that the record already has are kept, so a goal
        // stored at 1 isn't reported again.
        _model->progress.resize(Goals());
        _model->visual_progress.resize(Goals());
        _model->goal_start_amount.resize(Goals());
        for (int goal = 0; goal < Goals(); ++goal)
            InitGoal(goal);
    }

    void RefreshProgressAll() override
    {
        // Stays true for a quest without goals, which therefore completes at its first refresh.
        bool areAllMet = true;
        for (int goal = 0; goal < Goals(); ++goal)
            areAllMet &= RefreshProgress(goal);
        // Works both ways: a statistic that falls back below its target opens the quest again, and
        // reaching it once more fires onQuestComplete again.
        if (areAllMet == IsCompleted())
            return;
        // Set before the event, since listeners may ask IsCompleted.
        _model->is_completed = areAllMet;
        if (areAllMet)
            _context.onQuestComplete(*this);
    }

private:
    int Goals() const { return static_cast<int>(_definition.goal_value.size()); }
    bool HasChecker(int goal) const { return EntryOr(_definition.goal_check, goal) == CHECK_STATISTIC; }

    int GetActualAmount(int goal) const
    {
        return HasChecker(goal) ? GetActualValue(*_context.statistics, EntryOr(_definition.goal_parameter, goal)) : 0;
    }

    void InitGoal(int goal)
    {
        // This only logs. The goal stays in the quest, with an actual amount of 0.
        if (!HasChecker(goal))
            LogError("QuestController GoalChecker " + EntryOr(_definition.goal_check, goal) +
                " can't be initialized (not found?), in quest " + _definition.id + " Exception the only one is " +
                CHECK_STATISTIC);
        // The QUEST start is taken when the controller is made, so the statistics must be loaded
        // by then, or the loaded amount would count as progress. Any other scope leaves what the
        // record holds.
        if (const std::string scope = EntryOr(_definition.goal_context, goal); scope == SCOPE_GLOBAL)
            _model->goal_start_amount[goal] = 0;
        else if (scope == SCOPE_QUEST)
            _model->goal_start_amount[goal] = GetActualAmount(goal);
    }

    bool RefreshProgress(int goal)
    {
        const int64_t target = _definition.goal_value[goal];
        // 64 bits, because the difference of two ints may not fit in one. Capped at the target but
        // not at 0: with a start of 4 and a target of 10, a value of 9 gives 5, 20 gives 10 and 2
        // gives -2.
        const int64_t amount = std::min(int64_t{GetActualAmount(goal)} - _model->goal_start_amount[goal], target);
        // A target of 0 or less counts as met, which also avoids the division by zero.
        const float share = target > 0 ? static_cast<float>(amount) / static_cast<float>(target) : 1;
        const float old = std::exchange(_model->progress[goal], share);
        _model->visual_progress[goal] = std::to_string(amount) + "/" + std::to_string(target);
        const bool isMet = _model->progress[goal] >= 1;
        // Only the step up to 1 is reported, so another refresh of a met goal is silent.
        if (isMet && old < 1)
            _context.onQuestGoalCompleted(*this, goal);
        return isMet;
    }
};

class QuestControllerServer : public QuestController
{
public:
    QuestControllerServer(
        QuestContext& context, std::shared_ptr<QuestDynamicModel> model, const QuestStaticModel& definition)
        : QuestController(context, std::move(model), definition)
    {}

    void SyncWithServer() override
    {
        // The exchange runs only for a completed quest, so the flag isn't used up early and later
        // syncs don't repeat the event.
        if (IsCompleted() && !std::exchange(_hasNotifiedCompleted, true))
            _context.onQuestComplete(*this);
    }

private:
    // A quest that is complete when its controller is made counts as told.
    bool _hasNotifiedCompleted = IsCompleted();
};
} // namespace

bool IsGroupReward(const QuestStaticModel& definition)
{
    return EntryOr(definition.goal_parameter, 0) == QUEST_GROUP_GOAL_PARAMETER;
}

QuestController::QuestController(
    QuestContext& context, std::shared_ptr<QuestDynamicModel> model, const QuestStaticModel& definition)
    : _context(context), _model(std::move(model)), _definition(definition)
{}

std::shared_ptr<QuestController> QuestController::Create(
    QuestContext& context, std::shared_ptr<QuestDynamicModel> model, const QuestStaticModel& definition)
{
    if (definition.resolved_at_server)
        return std::make_shared<QuestControllerServer>(context, std::move(model), definition);
    return std::make_shared<QuestControllerLocal>(context, std::move(model), definition);
}

QuestGroupController::QuestGroupController(QuestContext& context, const std::string& groupId)
    : _context(context), _model(context.records->questGroups.Share(groupId))
{
    if (!_model)
    {
        LogWarning("Unable to find " + groupId + " in server data. Ignoring.");
        // An empty record keeps _model from being null, so QuestsOrder gives an empty list.
        _model = std::make_shared<QuestGroupDynamicModel>();
    }
    SyncWithServer();
}

void QuestGroupController::SyncWithServer()
{
    // This adds but never removes: a quest that has left the list keeps its controller until
    // RemoveClaimed.
    for (const std::string& id : QuestsOrder())
        if (const auto* quest = _quests.Find(id))
            (*quest)->SyncWithServer();
        else
            AddQuest(id);
}

void QuestGroupController::AddQuest(const std::string& questId)
{
    const auto record = _context.records->quests.Share(questId);
    // A quest that fails either lookup isn't stored, so each later sync tries it, and warns,
    // again.
    if (!record)
        return LogWarning("Unable to find quest " + questId + " defined in quest group " + _model->id + ". Ignoring");
    const QuestStaticModel* definition = _context.definitions->All<QuestStaticModel>().Find(record->template_id);
    if (!definition)
        return LogWarning(
            "Unable to create quest " + questId + ". No static model with id " + record->template_id + " found.");
    const auto quest = QuestController::Create(_context, record, *definition);
    // Stored before the refresh, which may complete the quest at once; a listener that searches
    // the group then finds it.
    _quests[questId] = quest;
    quest->RefreshProgressAll();
}

QuestController* QuestGroupController::FindByDefinition(const std::string& definitionId) const
{
    for (const auto& [id, quest] : _quests)
        if (quest->GetDynamicModel().template_id == definitionId)
            return quest.get();
    return nullptr;
}

void QuestGroupController::Refresh()
{
    for (const auto& [id, quest] : _quests)
        quest->RefreshProgressAll();
}

void QuestGroupController::RemoveClaimed(const std::string& questId)
{
    if (const auto* quest = _quests.Find(questId))
        (*quest)->GetDynamicModel().is_claimed = true;
    // The sync that follows adds every listed id without a controller, so the reply must have
    // taken this id off the group's list by then, or the quest may come back.
    _quests.erase(questId);
    SyncWithServer();
}
} // namespace Quendel
