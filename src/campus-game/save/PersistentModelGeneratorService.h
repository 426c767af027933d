#pragma once

#include "campus/save/GamePersistentModel.h"
#include "world/city/CitySystem.h"

namespace Quendel
{
class CurrencyService;
class Settings;

/// Collects each module's block into the save, and hands the blocks back when the campus loads. The two directions
/// stand side by side, so that a new block can't be forgotten in one of them.
class PersistentModelGeneratorService : public Service,
                                        public IPersistentModelGeneratorService,
                                        public ICityPersistentDataService
{
public:
    const GamePersistentModel& GeneratePersistentModel() override;
    std::unique_ptr<GamePersistentModelBase> CreateNewPersistentModel() override;
    bool TryLoadPersistentModel() override;

private:
    void Inject(Container& container) override;

    TavrinCityPersistentModel SaveCity() const;
    void LoadCityPersistentModel(const TavrinCityPersistentModel& city);
    void LoadNewCity();
    void LoadGameTime(int gameTime);

    SaveService* _save = nullptr;
    CitySystem* _cities = nullptr;
    CurrencyService* _currency = nullptr;
    PeoplePersistenceService* _people = nullptr;
    Settings* _settings = nullptr;
    TimeService* _time = nullptr;
    TavrinZonePersistenceService* _zones = nullptr;
};
} // namespace Quendel
