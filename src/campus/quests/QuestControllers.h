#pragma once

#include "engine/objects/Event.h"
#include "game-data/quests/Quest.h"

namespace Quendel
{
class GameDynamicModel;
class GameStaticModel;
class QuestController;
class StatisticsSystem;

/// What every quest and group reads, and whom they tell.
struct QuestContext
{
    GameStaticModel* definitions = nullptr;
    GameDynamicModel* records = nullptr;
    StatisticsSystem* statistics = nullptr;

    Event<QuestController&> onQuestComplete;
    Event<QuestController&, int /*goal*/> onQuestGoalCompleted;
};

/// The quest that pays for a whole group. The server completes it when the others, the tasks, are claimed.
bool IsGroupReward(const QuestStaticModel& definition);

/// One quest that the player has not claimed yet.
class QuestController : public Referable
{
public:
    /// Measured here or decided by the server, as the definition says.
    static std::shared_ptr<QuestController> Create(
        QuestContext& context, std::shared_ptr<QuestDynamicModel> model, const QuestStaticModel& definition);
    virtual ~QuestController() = default;

    bool IsCompleted() const { return _model->is_completed.Get(); }
    QuestDynamicModel& GetDynamicModel() const { return *_model; }
    const QuestStaticModel& GetStaticModel() const { return _definition; }

    virtual void RefreshProgressAll() {}
    /// After a reply that has brought its group.
    virtual void SyncWithServer() {}

protected:
    QuestController(
        QuestContext& context, std::shared_ptr<QuestDynamicModel> model, const QuestStaticModel& definition);

    QuestContext& _context;
    std::shared_ptr<QuestDynamicModel> _model; // replies fill it in place
    const QuestStaticModel& _definition;
};

/// A list of quests. One that is claimed leaves it.
class QuestGroupController
{
public:
    using QuestMap = OrderedMap<std::string, std::shared_ptr<QuestController>>;

    QuestGroupController(QuestContext& context, const std::string& groupId);

    /// By the ids of their records.
    const QuestMap& Quests() const { return _quests; }
    int TotalQuests() const { return static_cast<int>(_quests.size()); }
    const std::vector<std::string>& QuestsOrder() const { return _model->quests; }
    /// None once it is claimed.
    QuestController* FindByDefinition(const std::string& definitionId) const;

    void Refresh();
    void SyncWithServer();
    /// The server has booked its claim.
    void RemoveClaimed(const std::string& questId);

private:
    void AddQuest(const std::string& questId);

    QuestContext& _context;
    std::shared_ptr<QuestGroupDynamicModel> _model;
    QuestMap _quests;
};
} // namespace Quendel
