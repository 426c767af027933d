#include "campus/city/TavrinCityModel.h"

#include "campus/students/StudentSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"
#include "world/city/CitySystem.h"
#include "world/zones/ZonesSystem.h"

#include <stdexcept>

namespace Quendel
{
const StaticSection<TavrinCityStaticModel> campusCitiesSection("cities");

void TavrinCityStaticModel::Describe(Fields& fields)
{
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

TavrinCityModel& CampusOf(const CitySystem& cities)
{
    if (!cities.CurrentLoadedCity())
        throw std::logic_error("the campus was asked for before it was loaded");
    return static_cast<TavrinCityModel&>(cities.CurrentLoadedCity()->Model());
}

int TavrinCityModel::EnrolledStudents() const
{
    return _services.Get<StudentSystem>().EnrolledStudents();
}

int TavrinCityModel::StudentCap()
{
    if (_studentCap == 0)
        UpdateStudentCap();
    return _studentCap;
}

void TavrinCityModel::UpdateStudentCap()
{
    const auto& zones = _services.Get<ZonesSystem>();
    _studentCap = 0;
    for (const TavrinZoneController* zone : zones.Find<TavrinZoneController>(&ZoneController::IsBuilt))
        _studentCap += std::max(zone->Model().GetCapacity(), 0);
}
} // namespace Quendel
