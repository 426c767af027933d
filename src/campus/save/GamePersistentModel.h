#pragma once

#include "campus/people/PeoplePersistence.h"
#include "campus/zones/ZonePersistence.h"
#include "game-data/save/SaveService.h"
#include "world/city/CityModel.h"

namespace Quendel
{
/// What is saved of one campus. A module that keeps something of it adds its block here.
struct TavrinCityPersistentModel : CityPersistentModel<TavrinZonePersistentModel>
{
    using CityPersistentModel::CityPersistentModel;

    PeoplePersistentModel peoplePersistentModel;

    void Describe(Fields& fields)
    {
        CityPersistentModel::Describe(fields);
        fields("peoplePersistentModel", peoplePersistentModel);
    }
};

/// The whole save. A module that keeps something for all campuses adds its block here.
struct GamePersistentModel : GamePersistentModelBase
{
    static constexpr int GAME_INIT_TIME = 1200;

    int currentCityLevel = 1;
    OrderedMap<int, TavrinCityPersistentModel> cities;
    int gameTime = GAME_INIT_TIME; // unified

    void Describe(Fields& fields) override
    {
        GamePersistentModelBase::Describe(fields);
        fields("currentCityLevel", currentCityLevel)("cities", cities)("gameTime", gameTime);
    }
};
} // namespace Quendel
