/*
 * Ties the campus's own rows and models to the general city system. Create picks the row for a
 * level and builds a TavrinCityModel on it, the city system keeps the loaded city, and CampusOf
 * hands its model back in the campus's type.
 */
#include "campus/city/TavrinCityModel.h"

#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"
#include "world/city/CitySystem.h"

#include <stdexcept>

namespace Quendel
{
const StaticSection<TavrinCityStaticModel> campusCitiesSection("cities");

namespace
{
class TavrinCityModelFactory : public Service, public ICityModelFactory
{
    void Inject(Container& container) override { container.Fill(_staticModel); }

    std::unique_ptr<CityModel> Create(int level) override
    {
        // Code elsewhere, such as CampusOf and the calendar, casts the city's model to
        // TavrinCityModel without a check. It relies on this being the type created, so a factory
        // that makes another type would break those casts.
        return std::make_unique<TavrinCityModel>(level, _staticModel->Require<TavrinCityStaticModel>(CityToId(level)));
    }

    GameStaticModel* _staticModel = nullptr;
};
} // namespace

void TavrinCityStaticModel::Describe(Fields& fields)
{
    // The base class describes its own fields first, so a row holds both sets. The quoted names
    // are the keys in the data: a member can be renamed freely, but its key must stay as the data
    // spells it.
    CityStaticModel::Describe(fields);
    fields("base_entry_students", base_entry_students)("bonusEntryStudentsPerPrestige", bonusEntryStudentsPerPrestige);
    fields("minBonusStatsClassroom", minBonusStatsClassroom)("maxBonusStatsClassroom", maxBonusStatsClassroom);
    fields("minBonusMotivationClassroom", minBonusMotivationClassroom);
    fields("maxBonusMotivationClassroom", maxBonusMotivationClassroom);
    fields("daysPerAcademicYear", daysPerAcademicYear)("baseCareerDuration", baseCareerDuration);
    fields("enrollmentCost", enrollmentCost)("baseHourlyMoney", baseHourlyMoney)("multiplyCost", multiplyCost);
    fields("isEvent", isEvent)("energyHomeCap", energyHomeCap);
    fields("teachingMinBonus", teachingMinBonus)("teachingMaxBonus", teachingMaxBonus);
    fields("fatigueMinPenalty", fatigueMinPenalty)("fatigueMaxPenalty", fatigueMaxPenalty);
    fields("moneyCapacity", moneyCapacity)("factorPrestige", factorPrestige);
    fields("factorPrestigeTract", factorPrestigeTract)("factorPrestigeMaxMoneyCost", factorPrestigeMaxMoneyCost);
}

void InstallCity(Container& container)
{
    container.Bind<CitySystem>();
    // Bound under the interface, so whoever asks for an ICityModelFactory gets campus models.
    container.Bind<TavrinCityModelFactory, ICityModelFactory>();
}

TavrinCityModel& CampusOf(const CitySystem& cities)
{
    // Throws where the calendar's lookup would give 0: there is no model to refer to, so callers
    // must wait until a city is loaded.
    if (!cities.CurrentLoadedCity())
        throw std::logic_error("the campus was asked for before it was loaded");
    return static_cast<TavrinCityModel&>(cities.CurrentLoadedCity()->Model());
}
} // namespace Quendel
