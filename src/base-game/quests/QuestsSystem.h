#pragma once

#include "base-game/Warehouses.h"
#include "game-data/quests/Quest.h"
#include "server-client/CallBase.h"

namespace Quendel
{
class CallFactory;
class GameDynamicModel;
class IAnalyticsProvider;
class QuestGoals;
class ServerTimeController;
class UserController;
struct GameSettings;
struct OnCallBaseOk;

/// Keeps the player's quests and their groups in the warehouses, after every reply, and claims them. The campus has
/// quests of its own over the same records, and must not make this one.
class QuestsSystem : public Service
{
public:
    /// Pays and removes the quest at once, and then tells the server; if that refuses, the game restarts. False, with
    /// nothing done and no handler called, for a quest that is not complete or is claimed. The handlers may take the
    /// CallQuestsClaim.
    bool Claim(QuestGroup& group, std::shared_ptr<Quest> quest, Referable* owner, CallHandler onOk = {},
        CallHandler onFail = {});
    void Refresh(Referable* owner, CallHandler onOk = {}, CallHandler onFail = {});

    bool IsGroupAvailable(const QuestGroup& group) const;
    bool IsQuestAvailable(const QuestGroup& group, const Quest& quest) const;

    /// As its record says.
    bool IsQuestCompleted(const Quest& quest) const { return quest.Data->is_completed.Get(); }
    /// Measures the goals, unless the server decides this quest.
    bool CheckQuestCompletion(const Quest& quest) const;
    bool CheckQuestsCompletion(const QuestGroup& group) const;
    /// Of all available groups.
    bool CheckQuestsCompletion() const;

    void AddNewQuestsToWarehouses();
    // A missing record or definition is logged, and gives none.
    std::shared_ptr<Quest> ConsolidateQuestInWarehouses(const std::string& id);
    /// The group has its quests when its warehouse has resolved it.
    std::shared_ptr<QuestGroup> ConsolidateQuestGroupInWarehouses(const std::string& id);
    void DeleteClaimedQuest(QuestGroup& group, const Quest& quest);

private:
    void Inject(Container& container) override;
    void Awake() override;
    void OnCallSuccess(const OnCallBaseOk& event);
    bool IsDone(const Quest& quest) const { return IsQuestCompleted(quest) || CheckQuestCompletion(quest); }
    bool IsClaimOnItsWay(const std::string& id) const;
    void ReportClaim(const Quest& quest);

    QuestsWarehouse* _questsWarehouse = nullptr;
    QuestsGroupsWarehouse* _questsGroupWarehouse = nullptr;
    QuestGoals* _goals = nullptr;
    GameDynamicModel* _gameDynamicModel = nullptr;
    GameStaticModel* _gameStaticModel = nullptr;
    UserController* _userController = nullptr;
    ServerTimeController* _serverTime = nullptr;
    CallFactory* _callFactory = nullptr;
    MessageBusController* _messageBus = nullptr;
    IAnalyticsProvider* _analyticsProvider = nullptr;
    const GameSettings* _gameSettings = nullptr;

    std::map<std::string, std::weak_ptr<CallBase>> _claims; // unanswered, by quest; a restart drops the calls
};
} // namespace Quendel
