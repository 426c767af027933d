#pragma once

#include "campus/quests/QuestControllers.h"
#include "engine/objects/OwnedCallback.h"
#include "engine/objects/Service.h"

#include <optional>
#include <set>

namespace Quendel
{
class BuildersService;
class CallFactory;
class CurrencyService;
class IAnalyticsProvider;
class NotedCalls;
struct CallQuestsClaim;

/// The groups of quests that the server holds for the player. Their progress isn't in the save: the server knows what
/// is claimed, and the statistics how far the rest is.
class QuestSystem : public Service
{
public:
    /// The groups with these ids, or all. Those that the server adds later wait for the next time.
    void Initialize(const std::optional<std::vector<std::string>>& groupIds = std::nullopt);
    void Dispose();

    void RefreshAllGroups();
    void RefreshById(const std::string& groupId);
    /// None after Dispose.
    QuestGroupController* GetQuestGroup(const std::string& groupId) const;

    Event<QuestController&>& OnQuestComplete() { return _context.onQuestComplete; }
    Event<QuestController&, int>& OnQuestGoalCompleted() { return _context.onQuestGoalCompleted; }

protected:
    void Inject(Container& container) override;

    QuestContext _context;
    OrderedMap<std::string, std::unique_ptr<QuestGroupController>> _questGroups; // in the server's order

private:
    void LogIfDisposed(const std::string& deed) const;

    bool _isDisposed = false;
};

/// The campus's lists of tasks: which are shown, what is worth a banner or the badge, and the claim.
/// It follows the statistics by itself, so whoever changes one owes it no call. Its save is what the player has yet to
/// hear of.
class TavrinQuestSystem : public QuestSystem
{
public:
    static constexpr size_t MAX_GROUP_QUESTS_ACTIVE = 3;
    /// The server credits every other reward.
    static constexpr auto GOLD_RESOURCE_ID = "gold";

    struct ActiveGroup
    {
        const QuestGroupStaticModel* definition;
        const QuestGroupController* controller;
    };

    /// The active groups, their progress or the count of notifications may be different.
    Event<> onChanged;

    /// When the statistics are those of the loaded campus.
    void Initialize();
    void Dispose();

    /// The first groups that have quests left.
    const std::vector<ActiveGroup>& ActiveQuestsGroup() const { return _activeQuestsGroup; }
    void RefreshActiveQuestGroup();
    bool IsQuestGroupActive(const std::string& groupId) const;
    bool IsQuestActive(const std::string& definitionId) const { return FindActiveGroupOf(definitionId) != nullptr; }
    const QuestStaticModel* GetQuestDefinition(const std::string& definitionId) const;
    /// What a list's reward brings besides gems: "builder", "teachertoken" or nothing. Who has every team of builders
    /// gets no other, and isn't promised one.
    std::string GetExtraReward(const QuestStaticModel& groupReward) const;
    /// The key of a list's name. As that tells the extra reward, who doesn't get it reads the reward's own words.
    std::string GetTitleKey(const ActiveGroup& group) const;
    /// The same for the reward of a list, and the words of any other quest.
    std::string GetTitleKey(const QuestStaticModel& quest) const;

    /// How many quests of the active groups can be claimed.
    int Notifications() const { return _notifications; }
    bool HasThisQuestBeenNotified(const std::string& id) const { return _notifiedQuests.contains(id); }
    void AddNotifiedQuest(const std::string& definitionId) { _notifiedQuests.insert(definitionId); }
    /// A completed task, or the reward of a list whose tasks are all completed; or none. Each comes once, unless it was
    /// completed before its list was shown. It stays the next until the player has read it, or has claimed it.
    const QuestStaticModel* NextToAnnounce();
    void OnAnnounced(const std::string& definitionId) { std::erase(_unannounced, definitionId); }
    const std::vector<std::string>& Save() const { return _unannounced; }
    void Load(const std::vector<std::string>& unannounced) { _unannounced = unannounced; }

    /// By the id of its record. With true the reward is paid and saved. A claim that got no answer is paid by the next
    /// one for that quest, or at the next start.
    void ClaimQuest(const std::string& questId, OwnedCallback<bool> onEnd);

private:
    void Inject(Container& container) override;
    void OnStatisticChanged(const std::string& id);
    void AnnounceCompleted(const QuestController& quest);
    /// It is of an active group, and completed. A list's reward is so with the last task, though the server waits until
    /// all of them are claimed.
    bool IsAchieved(const std::string& definitionId) const;
    void RefreshNotifications();
    const ActiveGroup* FindActiveGroupOf(const std::string& definitionId) const;

    void OnClaimed(const CallQuestsClaim& call, const std::string& definitionId);
    void Pay(const QuestStaticModel& definition);
    void SendQuestClaimedAnalyticsEvent(const QuestStaticModel& definition);

    IAnalyticsProvider* _analyticsProvider = nullptr;
    BuildersService* _builders = nullptr;
    CallFactory* _callFactory = nullptr;
    CurrencyService* _currency = nullptr;
    NotedCalls* _notedCalls = nullptr;

    std::vector<ActiveGroup> _activeQuestsGroup;
    std::set<std::string> _notifiedQuests;
    std::vector<std::string> _unannounced;
    std::set<std::string> _goalStatistics;
    int _notifications = 0;
};
} // namespace Quendel
