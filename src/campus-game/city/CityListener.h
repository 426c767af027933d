#pragma once

#include "world/city/CitySystem.h"

namespace Quendel
{
class GarbageSystem;
class TavrinUISystem;

/// What the game does around the loading of a campus.
class CityListener : public Service, public ICityEventListener
{
    void Inject(Container& container) override;
    void BeforeCitySceneLoaded(CityController& city) override;

    GarbageSystem* _garbage = nullptr;
    TavrinUISystem* _ui = nullptr;
};

/// Only the saved campus is ever played: there is no moving on to another.
class CityProgressService : public Service, public ICityProgressService
{
    bool IsCityUnlocked(int) const override { return true; }
    bool CanUnlockCity(int) const override { return false; }
};
} // namespace Quendel
