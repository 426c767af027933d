/*
 * Mirrors the player's quest records in two warehouses and pays quests out. Each successful reply
 * passes through OnCallSuccess, which first takes out the quests whose claims are unanswered, then
 * renews the subscriptions, then rebuilds the warehouses if the settings let it. Claim works ahead
 * of the server: it marks, pays and removes the quest locally, and _claims remembers the call
 * until its answer. Both paths share the records in _gameDynamicModel, so a claimed quest must
 * leave them as well as the warehouses.
 */
#include "base-game/quests/QuestsSystem.h"

#include "base-game/quests/QuestGoals.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Settings.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"
#include "server-client/CallEvents.h"
#include "server-client/CallFactory.h"
#include "server-client/ServerTimeController.h"
#include "services/calls/RewardCalls.h"
#include "services/user/UserController.h"

namespace Quendel
{
namespace
{
/// The definition of the player's record; none if either is missing.
template <class Definition, class State>
const Definition* DefinitionOf(
    const State* record, const GameStaticModel& definitions, const std::string& kind, const std::string& id)
{
    // The record comes first because its template_id is the key of the definition: record "q1"
    // with template_id "Save" is looked up as "Save".
    if (!record)
    {
        LogError("No " + kind + " data found in game dynamic model with id " + id);
        return nullptr;
    }
    const Definition* definition = definitions.Find<Definition>(record->template_id);
    if (!definition)
        LogError("No template with id " + record->template_id + " found for " + kind + " " + id);
    return definition;
}

/// Those whose record is gone, or is another one by now.
template <class T, class Table>
void DropStale(DataWarehouse<T>& warehouse, const Table& records)
{
    // Records are compared by address, not by content, so one that was changed in place keeps its
    // object here. The held object shares its record, so the id can still be read after the table
    // has dropped it.
    for (const auto& held : warehouse.All())
        if (records.Share(held->Data->id) != held->Data && warehouse.Find(held->Data->id) == held)
            warehouse.Unregister(held->Data->id);
}
} // namespace

void QuestsSystem::Inject(Container& container)
{
    container.Fill(_questsWarehouse, _questsGroupWarehouse, _goals, _gameDynamicModel, _gameStaticModel);
    container.Fill(_userController, _serverTime, _callFactory, _messageBus, _analyticsProvider);
    _gameSettings = &container.Get<Settings>().Get<GameSettings>();
}

void QuestsSystem::Awake()
{
    _messageBus->SubscribeToGlobalBus<OnCallBaseOk>(this, &QuestsSystem::OnCallSuccess);
    OnCallSuccess({}); // the login may be over
}

// The order matters: a claimed quest has to leave the records before the rebuild, which would
// register it again. The claim's own reply is exempt, and so is a claim whose call no longer
// exists.
void QuestsSystem::OnCallSuccess(const OnCallBaseOk& event)
{
    // The reply to an earlier call doesn't know of a claim yet, and brings its quest back.
    for (const auto& [id, claim] : _claims)
        if (!claim.expired() && claim.lock().get() != event.CallObject)
            _gameDynamicModel->quests.Remove(id);

    for (const std::string& id : _gameDynamicModel->quests.Ids())
        if (const auto record = _gameDynamicModel->quests.Share(id)) // who hears of one may claim another
            record->InitSubscriptions(*_messageBus);
    // With this setting on, replies leave the warehouses alone; they then change only through
    // claims and direct calls of the public methods.
    if (!_gameSettings->DISABLE_REBUILD_WAREHOUSES_IN_QUESTS)
        AddNewQuestsToWarehouses();
}

void QuestsSystem::AddNewQuestsToWarehouses()
{
    // Stale entries go first, since ConsolidateQuestInWarehouses keeps whatever it finds under an
    // id and would leave a quest on its old record. References are resolved last, when the quests
    // that groups name are registered.
    DropStale(*_questsWarehouse, _gameDynamicModel->quests);
    DropStale(*_questsGroupWarehouse, _gameDynamicModel->questGroups);
    for (const std::string& id : _gameDynamicModel->quests.Ids())
        ConsolidateQuestInWarehouses(id);
    for (const std::string& id : _gameDynamicModel->questGroups.Ids())
        ConsolidateQuestGroupInWarehouses(id);
    _questsWarehouse->ResolveAllReferences();
    _questsGroupWarehouse->ResolveAllReferences();
}

std::shared_ptr<Quest> QuestsSystem::ConsolidateQuestInWarehouses(const std::string& id)
{
    const auto record = _gameDynamicModel->quests.Share(id);
    const auto* definition = DefinitionOf<QuestStaticModel>(record.get(), *_gameStaticModel, "quest", id);
    if (!definition)
        return nullptr;
    // A quest already registered is kept as it is: it shares its record, so changes made in place
    // show through it.
    if (!_questsWarehouse->Find(id))
        _questsWarehouse->Register(id, std::make_shared<Quest>(*definition, record));
    return _questsWarehouse->Find(id);
}

std::shared_ptr<QuestGroup> QuestsSystem::ConsolidateQuestGroupInWarehouses(const std::string& id)
{
    const auto record = _gameDynamicModel->questGroups.Share(id);
    const auto* definition = DefinitionOf<QuestGroupStaticModel>(record.get(), *_gameStaticModel, "quest group", id);
    if (!definition)
        return nullptr;
    // The same object is refilled, so pointers to the group stay valid across replies. Its quests
    // are empty from here until the warehouse resolves the references again.
    auto group = _questsGroupWarehouse->Find(id);
    if (group)
        _questsGroupWarehouse->Unregister(id); // so that it is pending again
    else
        group = std::make_shared<QuestGroup>();
    *group = {definition, record};
    _questsGroupWarehouse->Register(id, group);
    return group;
}

bool QuestsSystem::IsClaimOnItsWay(const std::string& id) const
{
    const auto found = _claims.find(id);
    return found != _claims.end() && !found->second.expired();
}

bool QuestsSystem::Claim(
    QuestGroup& group, std::shared_ptr<Quest> quest, Referable* owner, CallHandler onOk, CallHandler onFail)
{
    // The flag stops a second claim of this object; IsClaimOnItsWay stops one through another
    // object with the same id.
    if (quest->Data->is_claimed.Get() || IsClaimOnItsWay(quest->Id()) || !IsDone(*quest))
        return false;

    const auto call = _callFactory->Create<CallQuestsClaim>();
    call->SetQuestGroup(group.Data->id);
    call->SetQuestId(quest->Id());
    // Both marks are set before the payout, so a claim made from within it would be refused.
    _claims[quest->Id()] = call;
    quest->Data->is_claimed.Set(true);
    for (int reward = 0; reward < quest->RewardsCount(); ++reward)
        _userController->AddResourceAmount(quest->GetResourceRewardId(reward), quest->GetResourceRewardAmount(reward));

    // The call belongs to this system, so the bookkeeping below runs even if the caller is gone by
    // then; only the caller's handlers are skipped. The lambdas copy the quest pointer, which
    // keeps the quest alive for the report.
    const Ref<Referable> caller(owner);
    const auto onClaimed = [=, this](CallBase& answered) {
        _claims.erase(quest->Id());
        ReportClaim(*quest);
        if (caller)
            onOk(answered);
    };
    // The payout is not undone here. The caller hears of the error before the bus does.
    const auto onRefused = [=, this](CallBase& answered) {
        _claims.erase(quest->Id());
        if (caller)
            onFail(answered);
        _messageBus->Notify(SyncErrorEvent{answered.errorCode});
    };
    call->Call(this, onClaimed, onRefused);
    DeleteClaimedQuest(group, *quest);
    return true;
}

void QuestsSystem::ReportClaim(const Quest& quest)
{
    // Events carry the definition's id, so claiming record "q1" is reported as "Save". They wait
    // for the server's consent, unlike the payout.
    const std::string& id = quest.Template->id;
    _analyticsProvider->SendEvent(DesignEvent{id, {}, {"Quests", "Claimed"}, 0});
    for (int reward = 0; reward < quest.RewardsCount(); ++reward)
        _analyticsProvider->SendEvent(ResourceEvent{ResourceEvent::EType::Addition, "Quest", id,
            quest.GetResourceRewardAmount(reward), quest.GetResourceRewardId(reward)});
}

void QuestsSystem::DeleteClaimedQuest(QuestGroup& group, const Quest& quest)
{
    const std::string id = quest.Id(); // these three may be its last owners
    group.Quests.erase(id);
    _questsWarehouse->Unregister(id);
    _gameDynamicModel->quests.Remove(id);
}

void QuestsSystem::Refresh(Referable* owner, CallHandler onOk, CallHandler onFail)
{
    _callFactory->Create<CallQuestsRefresh>()->Call(owner, onOk, onFail);
}

bool QuestsSystem::IsGroupAvailable(const QuestGroup& group) const
{
    // Both ends are included: with an end_date of 1700000010 the group is still available at that
    // second, and gone at 1700000011.
    const int now = _serverTime->GetServerTimestamp();
    return group.Template->start_date <= now && now <= group.Template->end_date;
}

bool QuestsSystem::IsQuestAvailable(const QuestGroup& group, const Quest& quest) const
{
    return IsGroupAvailable(group) && _serverTime->GetServerTimestamp() >= quest.Data->start_time &&
        !quest.Data->is_claimed.Get();
}

bool QuestsSystem::CheckQuestCompletion(const Quest& quest) const
{
    // For a quest the server decides, only the flag in the record counts, and its goals are not
    // measured. Otherwise every goal must be met, and a quest without goals is complete at once.
    if (quest.IsCheckedInServer())
        return IsQuestCompleted(quest);
    for (int goal = 0; goal < std::ssize(quest.GoalCheck); ++goal)
        if (!_goals->CheckGoal(quest.GetCheckType(goal), quest.GetParameter(goal), quest.GetTargetValue(goal)))
            return false;
    return true;
}

bool QuestsSystem::CheckQuestsCompletion(const QuestGroup& group) const
{
    // A group without quests counts as complete.
    return std::ranges::all_of(group.Quests, [this](const auto& entry) { return IsDone(*entry.second); });
}

bool QuestsSystem::CheckQuestsCompletion() const
{
    // Groups outside their dates are passed over, so the result is true when none is available.
    return std::ranges::all_of(_questsGroupWarehouse->All(),
        [this](const auto& group) { return !IsGroupAvailable(*group) || CheckQuestsCompletion(*group); });
}
} // namespace Quendel
