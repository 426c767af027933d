#pragma once

#include "engine/data/Fields.h"
#include "engine/data/OrderedMap.h"
#include "game-data/currency/CurrencyController.h"

namespace Quendel
{
/// A row of the static data's "cities".
struct CityStaticModel
{
    std::string id;
    std::string sceneName;
    double initialMoney = 0;

    void Describe(Fields& fields);
};

/// The id of a city's rows in the static data: "CITY_01".
std::string CityToId(int cityLevel);

struct CityModel
{
    CityModel(int level, const CityStaticModel& staticModel) : level(level), staticModel(staticModel) {}
    virtual ~CityModel() = default;

    /// The city's number, from 1.
    const int level;
    const CityStaticModel& staticModel;
};

struct CitySummaryPersistentModel
{
    double hourlyIncome = 0;
    float totalProgress = 0;

    void Describe(Fields& fields);
};

/// What is saved of one city. A game's own block derives from it.
template <class TZoneSaveModel>
struct CityPersistentModel
{
    explicit CityPersistentModel(double initialMoney = 0)
    {
        currency.currencyType = "Money";
        currency.amount = currency.accumulatedAmount = currency.lifetimeAmount = initialMoney;
    }

    int timestamp = 0; // of the save, in server seconds
    OrderedMap<std::string, TZoneSaveModel> zones;
    CurrencySaveModel currency;
    CitySummaryPersistentModel sumaryPersistentModel;

    void Describe(Fields& fields)
    {
        fields("timestamp", timestamp)("zones", zones)("currency", currency);
        fields("sumaryPersistentModel", sumaryPersistentModel);
    }
};
} // namespace Quendel
