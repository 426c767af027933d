/*
 * Holds the quest groups and, for the campus, picks those to show, counts what can be claimed,
 * queues announcements and carries out claims. When a statistic that some goal reads changes, all
 * groups refresh; a quest that completes fires onQuestComplete, which may queue it, and then the
 * notifications are counted anew. A claim goes out through NotedCalls and ends in OnClaimed, which
 * drops the quest, pays and picks the active groups again. The active entries point into
 * _questGroups, so they must be cleared before the groups are destroyed.
 */
#include "campus/quests/QuestSystem.h"

#include "campus/builders/Builders.h"
#include "campus/money/CurrencyService.h"
#include "campus/statistics/Statistics.h"
#include "engine/data/Log.h"
#include "engine/outside/analytics/Analytics.h"
#include "game-data/EntryOr.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"
#include "game-data/save/NotedCalls.h"
#include "services/calls/RewardCalls.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const std::string claimKind = "quest";

size_t RewardsCount(const QuestStaticModel& definition)
{
    // Resources and amounts are paired by index, and the longer list's tail is ignored: three
    // resources with two amounts make 2 rewards.
    return std::min(definition.reward_resource.size(), definition.reward_amount.size());
}
} // namespace

void QuestSystem::Inject(Container& container)
{
    container.Fill(_context.definitions, _context.records, _context.statistics);
}

void QuestSystem::Initialize(const std::optional<std::vector<std::string>>& groupIds)
{
    _isDisposed = false;
    _questGroups.clear();
    for (const std::string& id : _context.records->questGroups.Ids())
        if (!groupIds || std::ranges::count(*groupIds, id) > 0)
        {
            // The constructor already refreshes the quests, so a listener can hear of a completion
            // before GetQuestGroup knows the group.
            auto group = std::make_unique<QuestGroupController>(_context, id);
            _questGroups[id] = std::move(group);
        }
}

void QuestSystem::Dispose()
{
    // The flag only decides on the log line. It is the empty map that makes later refreshes do
    // nothing.
    _isDisposed = true;
    _questGroups.clear();
}

void QuestSystem::RefreshAllGroups()
{
    LogIfDisposed("refresh all groups on");
    for (const auto& [id, group] : _questGroups)
        group->Refresh();
}

void QuestSystem::RefreshById(const std::string& groupId)
{
    LogIfDisposed("refresh one group on");
    if (QuestGroupController* group = GetQuestGroup(groupId))
        group->Refresh();
}

QuestGroupController* QuestSystem::GetQuestGroup(const std::string& groupId) const
{
    const auto* group = _questGroups.Find(groupId);
    // The system keeps ownership; the pointer is good until the next Initialize or Dispose.
    return group ? group->get() : nullptr;
}

void QuestSystem::LogIfDisposed(const std::string& deed) const
{
    if (_isDisposed)
        LogInfo("#Quests# Not an error really, but...trying to " + deed + " a disposed QuestSystem. Nothing happens.");
}

void TavrinQuestSystem::Inject(Container& container)
{
    QuestSystem::Inject(container);
    container.Fill(_analyticsProvider, _builders, _callFactory, _currency, _notedCalls);
}

void TavrinQuestSystem::Initialize()
{
    // The entries point to groups that the base Initialize is about to destroy.
    _activeQuestsGroup.clear();
    QuestSystem::Initialize();
    OnQuestComplete().Call(this, &TavrinQuestSystem::AnnounceCompleted);
    _notedCalls->Define<CallQuestsClaim>(claimKind, std::bind_front(&TavrinQuestSystem::OnClaimed, this));

    // Taken from every definition, not only those in a group, so a quest that is added later needs
    // no new pass.
    for (const auto& [id, definition] : _context.definitions->All<QuestStaticModel>())
        _goalStatistics.insert(definition->goal_parameter.begin(), definition->goal_parameter.end());
    // One generic lambda serves the int, float and double events. It ignores the value, because
    // the goals read the statistics themselves.
    const auto onStatistic = [this](const std::string& id, auto) { OnStatisticChanged(id); };
    _context.statistics->onStatisticIntValueChanged.Call(this, onStatistic);
    _context.statistics->onStatisticFloatValueChanged.Call(this, onStatistic);
    _context.statistics->onStatisticDoubleValueChanged.Call(this, onStatistic);
    _builders->onBuilderCreated.Call(this, [this](const BuilderController&) { onChanged(); });
    // During its refresh the active list is still empty, so AnnounceCompleted queues nothing that
    // was already complete at the start. The loop below needs the list that this call fills.
    RefreshActiveQuestGroup();
    for (const ActiveGroup& group : _activeQuestsGroup) // an earlier start has told of these, or saved that it hasn't
        for (const std::string& id : group.definition->quests)
            if (IsAchieved(id))
                AddNotifiedQuest(id);
}

void TavrinQuestSystem::Dispose()
{
    // Cleared before the groups that the entries point to. _unannounced is left alone.
    _activeQuestsGroup.clear();
    _goalStatistics.clear();
    _notifiedQuests.clear();
    QuestSystem::Dispose();
}

void TavrinQuestSystem::OnStatisticChanged(const std::string& id)
{
    if (!_goalStatistics.contains(id))
        return;
    // The order matters: the refresh lets AnnounceCompleted queue a fresh completion, and
    // RefreshNotifications then marks it as notified. The other way round, a quest completed by an
    // earlier refresh would be no different, but a new one would miss the count.
    RefreshAllGroups();
    RefreshNotifications();
}

void TavrinQuestSystem::RefreshActiveQuestGroup()
{
    // Done while the old list still stands, so completions are announced for the lists shown so
    // far. What is already complete in a group that becomes active here is marked by
    // RefreshNotifications without an announcement.
    RefreshAllGroups();
    _activeQuestsGroup.clear();
    for (const auto& [id, group] : _questGroups)
    {
        const auto* definition = _context.definitions->All<QuestGroupStaticModel>().Find(id);
        // A group that is passed over takes up no place. Of five groups, if the first has no
        // quests left and the second no definition, the third to fifth are active.
        if (definition && group->TotalQuests() > 0 && _activeQuestsGroup.size() < MAX_GROUP_QUESTS_ACTIVE)
            _activeQuestsGroup.push_back({definition, group.get()});
    }
    RefreshNotifications();
}

void TavrinQuestSystem::RefreshNotifications()
{
    _notifications = 0;
    for (const ActiveGroup& group : _activeQuestsGroup)
        for (const auto& [id, quest] : group.controller->Quests())
            if (quest->IsCompleted())
            {
                AddNotifiedQuest(quest->GetDynamicModel().template_id);
                ++_notifications;
            }
    onChanged();
}

void TavrinQuestSystem::AnnounceCompleted(const QuestController& quest)
{
    const ActiveGroup* group = FindActiveGroupOf(quest.GetDynamicModel().template_id);
    if (!group)
        return;
    for (const std::string& id : group->definition->quests) // with the last task, the list's reward too
        if (!HasThisQuestBeenNotified(id) && IsAchieved(id))
        {
            // Marked at once, so that the next completion in this list doesn't queue it a second
            // time.
            AddNotifiedQuest(id);
            _unannounced.push_back(id);
        }
}

bool TavrinQuestSystem::IsAchieved(const std::string& definitionId) const
{
    const ActiveGroup* group = FindActiveGroupOf(definitionId);
    const QuestController* quest = group ? group->controller->FindByDefinition(definitionId) : nullptr;
    // A claimed quest has no controller and ends here too, which is how NextToAnnounce drops it
    // from the queue.
    if (!quest)
        return false;
    if (quest->IsCompleted())
        return true;
    const auto isOpen = [](const auto& entry) { return !entry.second->IsCompleted(); };
    // The reward is itself still open here, so a count of 1 means that no task is. With five
    // tasks, four of them completed, 2 are open; after the fifth, 1. Claimed tasks have left the
    // map and don't count.
    return IsGroupReward(quest->GetStaticModel()) && std::ranges::count_if(group->controller->Quests(), isOpen) == 1;
}

const QuestStaticModel* TavrinQuestSystem::NextToAnnounce()
{
    // Needs the active groups: without them nothing is achieved, and a loaded queue would be
    // emptied.
    std::erase_if(_unannounced, [this](const std::string& id) { return !IsAchieved(id); });
    return _unannounced.empty() ? nullptr : GetQuestDefinition(_unannounced.front());
}

bool TavrinQuestSystem::IsQuestGroupActive(const std::string& groupId) const
{
    // An unknown id gives null, which no active entry holds.
    return std::ranges::count(_activeQuestsGroup, GetQuestGroup(groupId), &ActiveGroup::controller) > 0;
}

const TavrinQuestSystem::ActiveGroup* TavrinQuestSystem::FindActiveGroupOf(const std::string& definitionId) const
{
    // Searches the definition's list, so it also finds the group of a quest that is already
    // claimed. The pointer is good until the active list is next rebuilt.
    for (const ActiveGroup& group : _activeQuestsGroup)
        if (std::ranges::count(group.definition->quests, definitionId) > 0)
            return &group;
    return nullptr;
}

const QuestStaticModel* TavrinQuestSystem::GetQuestDefinition(const std::string& definitionId) const
{
    return _context.definitions->Find<QuestStaticModel>(definitionId);
}

std::string TavrinQuestSystem::GetExtraReward(const QuestStaticModel& groupReward) const
{
    const std::string resource = EntryOr(groupReward.reward_resource, 1);
    return resource == "builder" && _builders->HasMaxBuilders() ? "" : resource;
}

std::string TavrinQuestSystem::GetTitleKey(const ActiveGroup& group) const
{
    // The two differ only when a builder is withheld, so only then does the reward's description
    // replace the list's id.
    for (const std::string& id : group.definition->quests)
        if (const auto* quest = GetQuestDefinition(id);
            quest && IsGroupReward(*quest) && GetExtraReward(*quest) != EntryOr(quest->reward_resource, 1))
            return quest->description;
    return group.definition->id;
}

std::string TavrinQuestSystem::GetTitleKey(const QuestStaticModel& quest) const
{
    const ActiveGroup* group = IsGroupReward(quest) ? FindActiveGroupOf(quest.id) : nullptr;
    return group ? GetTitleKey(*group) : quest.description;
}

void TavrinQuestSystem::ClaimQuest(const std::string& questId, OwnedCallback<bool> onEnd)
{
    for (const auto& [groupId, group] : _questGroups)
        if (const auto* quest = group->Quests().Find(questId))
        {
            const auto call = _callFactory->Create<CallQuestsClaim>();
            call->SetQuestGroup(groupId);
            call->SetQuestId(questId);
            return _notedCalls->Send(
                claimKind, (*quest)->GetDynamicModel().template_id, call, this, [onEnd] { onEnd(true); },
                [onEnd] { onEnd(false); });
        }
    // A quest that is in no group fails right here, before ClaimQuest returns and without a call.
    onEnd(false);
}

/// At a later start the login has already left the quest out.
void TavrinQuestSystem::OnClaimed(const CallQuestsClaim& call, const std::string& definitionId)
{
    std::string groupId, questId;
    // The ids come from the call's own parameters, so nothing has to be remembered from the time
    // it was sent.
    ReadJson(call.callParameters, [&](Fields& fields) { fields("quest_group", groupId)("quest_id", questId); });
    if (QuestGroupController* group = GetQuestGroup(groupId))
        group->RemoveClaimed(questId);
    // Looked up apart from the group, so the reward is paid even if the group or the quest is no
    // longer held.
    if (const QuestStaticModel* definition = GetQuestDefinition(definitionId))
    {
        Pay(*definition);
        SendQuestClaimedAnalyticsEvent(*definition);
    }
    // Comes last, because the claim may have emptied a group and so made room for the next one.
    RefreshActiveQuestGroup();
}

void TavrinQuestSystem::Pay(const QuestStaticModel& definition)
{
    for (size_t i = 0; i < RewardsCount(definition); ++i)
        if (definition.reward_resource[i] == GOLD_RESOURCE_ID)
            _currency->AddMoney(definition.reward_amount[i], "Quests", eCurrencyConcept::Unknown);
}

void TavrinQuestSystem::SendQuestClaimedAnalyticsEvent(const QuestStaticModel& definition)
{
    _analyticsProvider->SendEvent(DesignEvent{definition.id, {}, {"Quests", "Claimed"}});
    // Reports every pair, while Pay adds only the gold ones.
    for (size_t i = 0; i < RewardsCount(definition); ++i)
        _analyticsProvider->SendEvent(ResourceEvent{ResourceEvent::EType::Addition, "Quest", definition.id,
            definition.reward_amount[i], definition.reward_resource[i]});
}
} // namespace Quendel
