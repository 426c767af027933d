/*
 * Asks the server for the player's fights and filters those in the warehouse. RefreshData only
 * tells its caller whether the call succeeded; the entries are read separately through
 * FindEntries, which searches the warehouse anew for each walk. The lookups on a single entry give
 * 0 or an empty text for what it doesn't have.
 */
#include "base-game/combat-log/CombatLogSystem.h"

#include "server-client/CallFactory.h"
#include "server-client/ServerTimeController.h"
#include "server-client/UserModel.h"
#include "services/calls/ModelCall.h"

namespace Quendel
{
namespace
{
/// It carries the session, since an id alone would let anybody ask for anybody's fights.
class CallRefreshCombatLog : public ModelCall
{
public:
    // AfterOwn puts the session behind the parameters that Inject adds: id_user, time, session.
    CallRefreshCombatLog() : ModelCall("CombatLog/RefreshData", {Fills::player}, Session::AfterOwn) {}

private:
    void Inject(Container& container) override
    {
        // The base goes first, because the inherited _user is read right after it.
        ModelCall::Inject(container);
        AddParameter("id_user", _user->id_user);
        AddParameter("time", container.Get<ServerTimeController>().GetServerTimestamp());
    }
};

int DeltaOf(const OrderedMap<std::string, int>& deltas, std::string_view id)
{
    // A missing id gives 0, so it can't be told from a stored delta of 0.
    const int* delta = deltas.Find(id);
    return delta ? *delta : 0;
}
} // namespace

std::string CombatLogEntryDynamicModel::GetOpponentClanVisual(const std::string& elementId) const
{
    // A value that is stored but empty is returned without the warning.
    if (const std::string* value = opponentClanVisuals.Find(elementId))
        return *value;
    LogWarning("No visual element " + elementId + " found in combat log entry " + id + " for the opponents clan.");
    return "";
}

int CombatLogEntryDynamicModel::GetResourceDelta(std::string_view resourceId) const
{
    return DeltaOf(resourceDeltas, resourceId);
}

int CombatLogEntryDynamicModel::GetItemDelta(std::string_view itemId) const
{
    return DeltaOf(itemDeltas, itemId);
}

void CombatLogEntryDynamicModel::Describe(Fields& fields)
{
    // These names are the JSON keys, so changing one stops that field from being read.
    fields("id", id)("time", time)("opponentId", opponentId)("opponentNick", opponentNick);
    fields("opponentElo", opponentElo)("opponentLevel", opponentLevel)("opponentClanId", opponentClanId);
    fields("opponentClanName", opponentClanName)("opponentClanVisuals", opponentClanVisuals);
    fields("context", context)("isVictory", isVictory)("eloDelta", eloDelta);
    fields("resourceDeltas", resourceDeltas)("itemDeltas", itemDeltas);
    fields("isDefense", isDefense)("isRevenge", isRevenge)("isRevengeAvailable", isRevengeAvailable);
}

void InstallCombatLog(Container& container)
{
    container.Bind<CombatLogEntryWarehouse>();
    container.Bind<CombatLogSystem>();
}

void CombatLogSystem::Inject(Container& container)
{
    container.Fill(_combatLogEntries, _callFactory);
}

void CombatLogSystem::RefreshData(const OwnedCallback<bool>& onServerReply)
{
    // The lambdas copy the callback, as the reference may be gone by the time the reply comes.
    _callFactory->Create<CallRefreshCombatLog>()->Call(
        this, [=] { onServerReply(true); }, [=] { onServerReply(false); });
}

LazySequence<CombatLogSystem::Entry> CombatLogSystem::FindEntries(
    std::string contextFilter, EVictoryFilter victoryFilter, ETypeFilter typeFilter) const
{
    // The filters are captured by value since a walk may start long after this method has
    // returned. Contexts must match exactly, including case.
    const auto passes = [=](const CombatLogEntryDynamicModel& entry) {
        // Each entry has exactly one outcome and one type: with isVictory false and isDefense true
        // it is a Defeat and a Defense.
        const auto outcome = entry.isVictory ? EVictoryFilter::Victory : EVictoryFilter::Defeat;
        const auto type = entry.isDefense ? ETypeFilter::Defense : ETypeFilter::Attack;
        return (contextFilter.empty() || contextFilter == entry.context) &&
            (victoryFilter == EVictoryFilter::None || victoryFilter == outcome) &&
            (typeFilter == ETypeFilter::None || typeFilter == type);
    };
    // The outer lambda runs when a walk begins and takes its own list of matches and position, so
    // walks don't disturb each other. It uses `this`, so the system must outlive the sequence.
    return LazySequence<Entry>([passes, this] {
        return [found = _combatLogEntries->Find(passes), next = size_t{0}]() mutable {
            return next < found.size() ? std::optional(found[next++]) : std::nullopt;
        };
    });
}
} // namespace Quendel
