#pragma once

#include "base-game/LazySequence.h"
#include "engine/data/OrderedMap.h"
#include "engine/objects/OwnedCallback.h"
#include "game-data/DataWarehouse.h"

namespace Quendel
{
class CallFactory;
class Fields;

/// One fight, as the server describes it.
struct CombatLogEntryDynamicModel
{
    std::string id;
    int time = 0;
    std::string opponentId;
    std::string opponentNick;
    int opponentElo = 0;
    int opponentLevel = 0;
    std::string opponentClanId;
    std::string opponentClanName;
    OrderedMap<std::string, std::string> opponentClanVisuals;
    std::string context;
    bool isVictory = false;
    int eloDelta = 0;
    OrderedMap<std::string, int> resourceDeltas; // negative: lost
    OrderedMap<std::string, int> itemDeltas;
    bool isDefense = false;
    bool isRevenge = false;
    bool isRevengeAvailable = false;

    bool IsDefeat() const { return !isVictory; }
    bool IsAttack() const { return !isDefense; }
    /// Empty, with a warning, for an element that it lacks.
    std::string GetOpponentClanVisual(const std::string& elementId) const;
    int GetResourceDelta(std::string_view resourceId) const;
    int GetItemDelta(std::string_view itemId) const;
    void Describe(Fields& fields);
};

using CombatLogEntryWarehouse = DataWarehouse<CombatLogEntryDynamicModel>;

enum class EVictoryFilter
{
    None,
    Victory,
    Defeat,
};

enum class ETypeFilter
{
    None,
    Attack,
    Defense,
};

/// The player's recent attacks and defences. The game registers them in the CombatLogEntryWarehouse itself.
class CombatLogSystem : public Service
{
public:
    using Entry = std::shared_ptr<CombatLogEntryDynamicModel>;

    /// Tells whether the server agreed.
    void RefreshData(const OwnedCallback<bool>& onServerReply = {});
    /// In the warehouse's order, as that is when a walk begins. An empty context lets all pass.
    LazySequence<Entry> FindEntries(
        std::string contextFilter, EVictoryFilter victoryFilter, ETypeFilter typeFilter) const;

private:
    void Inject(Container& container) override;

    CombatLogEntryWarehouse* _combatLogEntries = nullptr;
    CallFactory* _callFactory = nullptr;
};

void InstallCombatLog(Container& container);
} // namespace Quendel
