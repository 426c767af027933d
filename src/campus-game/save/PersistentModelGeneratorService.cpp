/*
 * Turns the running campus into the saved model and back. Saving writes the time stamps and the
 * loaded city into the model that the save service holds. Loading picks the city of the current
 * level, or starts a new one if there is none, and sets the clock last. New and saved cities go
 * through the same load.
 */
#include "campus-game/save/PersistentModelGeneratorService.h"

#include "campus/money/CurrencyService.h"
#include "core-runtime/time/TimeService.h"
#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"

#include <algorithm>

namespace Quendel
{
void PersistentModelGeneratorService::Inject(Container& container)
{
    container.Fill(_save, _cities, _currency, _people, _settings, _time, _zones);
}

std::unique_ptr<GamePersistentModelBase> PersistentModelGeneratorService::CreateNewPersistentModel()
{
    return std::make_unique<GamePersistentModel>();
}

const GamePersistentModel& PersistentModelGeneratorService::GeneratePersistentModel()
{
    GamePersistentModel& root = *_save->GetPersistentModel<GamePersistentModel>();
    // Never backwards: after the clock was set back, an older copy would count as the newer one.
    root.timestamp = std::max(root.timestamp, _time->RealTime());
    root.gameTime = _time->GameTime();

    TavrinCityPersistentModel city = SaveCity();
    city.timestamp = root.timestamp;
    // Replaces the entry of this level only; cities saved under other levels stay as they are.
    root.cities[_cities->CurrentLoadedCity()->Model().level] = std::move(city);
    return root;
}

bool PersistentModelGeneratorService::TryLoadPersistentModel()
{
    const GamePersistentModel& root = *_save->GetPersistentModel<GamePersistentModel>();
    const TavrinCityPersistentModel* city = root.cities.Find(root.currentCityLevel);
    if (city)
        LoadCityPersistentModel(*city);
    else
        LoadNewCity();
    LoadGameTime(root.gameTime);
    return city != nullptr;
}

TavrinCityPersistentModel PersistentModelGeneratorService::SaveCity() const
{
    TavrinCityPersistentModel city;
    city.zones = _zones->Save();
    city.currency = _currency->Save();
    city.peoplePersistentModel = _people->Save();
    return city;
}

void PersistentModelGeneratorService::LoadCityPersistentModel(const TavrinCityPersistentModel& city)
{
    _currency->Load(city.currency);
    _people->Load(city.peoplePersistentModel);
    // Zones come last, because their constructions already raise events during the load, and the
    // handlers of these deal with people.
    _zones->Load(city.zones);
}

void PersistentModelGeneratorService::LoadNewCity()
{
    const double initialMoney = _cities->CurrentLoadedCity()->Model().staticModel.initialMoney;
    // A money setting wins over the city's own sum, even if it is 0: a setting of 500 beats an
    // initialMoney of 200. The starting campus is put in after this load.
    LoadCityPersistentModel(
        TavrinCityPersistentModel(_settings->Get<StartingCampusSettings>().money.value_or(initialMoney)));
    _zones->LoadStartingCampus();
}

void PersistentModelGeneratorService::LoadGameTime(int gameTime)
{
    _time->SetGameTime(gameTime);
    // Lets the clock take up the new time without moving on. Events that this raises are dropped
    // by TimeEventsListener until GameSystem is initialized.
    _time->Tick(0);
}
} // namespace Quendel
