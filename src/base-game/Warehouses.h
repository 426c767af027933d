#pragma once

#include "game-data/DataWarehouse.h"

// The warehouses that no system below this floor needs. TaskInitWarehouses fills most of them at each start.
namespace Quendel
{
class CharacterWarehouse;
class GameStaticModel;
class Quest;
struct ArenaStaticModel;
struct ChestModel;
struct IncrementalSaleDynamicModel;
struct Player;
struct QuestGroup;
struct Sale;

using ArenasWarehouse = DataWarehouse<ArenaStaticModel>;
/// The player's chests and the free ones.
using ChestWarehouse = DataWarehouse<ChestModel>;
using IncrementalSalesWarehouse = DataWarehouse<IncrementalSaleDynamicModel>;
using QuestsWarehouse = DataWarehouse<Quest>;

/// Gives each player those of their characters that there are.
class PlayerWarehouse : public DataWarehouse<Player>
{
public:
    bool ResolveReferences(Player& player) override;

private:
    void Inject(Container& container) override;

    CharacterWarehouse* _charactersWarehouse = nullptr;
};

/// Gives each sale its pack.
class SalesWarehouse : public DataWarehouse<Sale>
{
public:
    bool ResolveReferences(Sale& sale) override;

private:
    void Inject(Container& container) override;

    GameStaticModel* _gameStaticModel = nullptr;
};

/// Gives each group those of its quests that there are.
class QuestsGroupsWarehouse : public DataWarehouse<QuestGroup>
{
public:
    bool ResolveReferences(QuestGroup& group) override;

private:
    void Inject(Container& container) override;

    QuestsWarehouse* _questsWarehouse = nullptr;
};

/// Binds these, and those of buildings, items, inventories and statistics.
void InstallWarehouses(Container& container);
} // namespace Quendel
