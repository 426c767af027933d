#pragma once

#include "campus-game/Wiring.h"
#include "game-data/save/SaveService.h"
#include "world/city/CitySystem.h"

namespace Quendel
{
class BlockStep;
struct GamePersistentModel;
struct TavrinCityPersistentModel;

/// Collects each feature's block into the save, and hands the blocks back at the start. Both directions walk the same
/// lists, and a new game is loaded like any other, from blocks that are new.
class PersistentModelGeneratorService : public Wiring<Service>,
                                        public IPersistentModelGeneratorService,
                                        public ICityPersistentDataService
{
public:
    std::unique_ptr<GamePersistentModelBase> CreateNewPersistentModel() override;
    void GeneratePersistentModel() override;
    bool HoldsGame(const GamePersistentModelBase& model) const override;

    /// When the save has been read, before there is a campus.
    void LoadBlocksBeforeCity();
    /// All others, when the campus has its zones. False if it is a new one.
    bool TryLoadPersistentModel() override;

private:
    void EachBlockBeforeCity(GamePersistentModel& root, BlockStep step);
    void EachBlockOfCity(TavrinCityPersistentModel& city, BlockStep step);
    void EachBlockAfterCity(GamePersistentModel& root, BlockStep step);

    GamePersistentModel& Root();
};
} // namespace Quendel
