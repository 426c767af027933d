#pragma once

#include "campus-game/Wiring.h"
#include "world/city/CitySystem.h"

namespace Quendel
{
/// What the game does around the loading of a campus.
class CityListener : public Wiring<Service>, public ICityEventListener
{
    void BeforeCitySceneLoaded(CityController& city) override;
    void OnCitySceneLoaded(CityController& city) override;
    void BeforeCitySceneUnloaded(CityController& city) override;
};

/// Only the saved campus is ever played: there is no moving on to another.
class CityProgressService : public Service, public ICityProgressService
{
    bool IsCityUnlocked(int) const override { return true; }
    bool CanUnlockCity(int) const override { return false; }
};
} // namespace Quendel
