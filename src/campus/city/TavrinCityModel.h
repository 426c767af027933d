#pragma once

#include "world/city/CityModel.h"

namespace Quendel
{
class CitySystem;
class Container;

/// A row of the static data's "cities" with all that the campus knows of it.
struct TavrinCityStaticModel : CityStaticModel
{
    int base_entry_students = 0;
    int bonusEntryStudentsPerPrestige = 0;
    int minBonusStatsClassroom = 0;
    int maxBonusStatsClassroom = 0;
    int minBonusMotivationClassroom = 0;
    int maxBonusMotivationClassroom = 0;
    int daysPerAcademicYear = 0;
    int baseCareerDuration = 0; // years
    int enrollmentCost = 0; // an hour, from each student
    int baseHourlyMoney = 0; // the grant
    int multiplyCost = 0;
    bool isEvent = false;
    int energyHomeCap = 0; // of students who sleep at home
    float teachingMinBonus = 0;
    float teachingMaxBonus = 0;
    float fatigueMinPenalty = 0;
    float fatigueMaxPenalty = 0;
    std::vector<float> moneyCapacity; // per level of the rectorate
    float factorPrestige = 0;
    float factorPrestigeTract = 0;
    double factorPrestigeMaxMoneyCost = 0;

    void Describe(Fields& fields);
};

/// The model of every city of this game.
class TavrinCityModel : public CityModel
{
public:
    TavrinCityModel(int level, const TavrinCityStaticModel& row) : CityModel(level, row), tavrinStaticModel(row) {}

    const TavrinCityStaticModel& tavrinStaticModel;
};

/// The city system, whose cities are campuses.
void InstallCity(Container& container);

/// The campus that is loaded, or being loaded. Throws if there is none.
TavrinCityModel& CampusOf(const CitySystem& cities);
} // namespace Quendel
