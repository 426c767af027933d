/*
 * Keeps the day of the academic year and derives the year's progress from it and the clock's hour.
 * Lengths are looked up in the loaded campus at each call, so they follow a change of campus at
 * once. Only OnGameDayElapsed ends a year here; SkipDays and Load just set the day.
 */
#include "campus/calendar/Calendar.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/city/TavrinCityModel.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Fields.h"
#include "engine/objects/Container.h"
#include "world/city/CitySystem.h"

#include <algorithm>

namespace Quendel
{
namespace
{
int OfLoadedCampus(const CitySystem& cities, int TavrinCityStaticModel::* field)
{
    const CityController* city = cities.CurrentLoadedCity();
    return city ? static_cast<TavrinCityModel&>(city->Model()).tavrinStaticModel.*field : 0;
}
} // namespace

void CalendarPersistentModel::Describe(Fields& fields)
{
    fields("CurrentDay", CurrentDay);
}

int CalendarModel::BaseCareerDuration() const
{
    return OfLoadedCampus(*_cities, &TavrinCityStaticModel::baseCareerDuration);
}

int CalendarModel::BaseDaysPerAcademicYear() const
{
    return OfLoadedCampus(*_cities, &TavrinCityStaticModel::daysPerAcademicYear);
}

int CalendarModel::CareerDurationInYearsWithBonus() const
{
    return BaseCareerDuration() + _bonuses->AcademicYearsBonus.AdditiveBonus();
}

void CalendarService::Inject(Container& container)
{
    container.Fill(_time, _model._cities, _model._bonuses);
}

float CalendarService::YearProgress() const
{
    // With 24 hours to a day, day 3 at 12:00 in a year of 10 days gives (12 + 72) / 240 = 0.35.
    // The cap at 1 serves days past the year's end, which SkipDays and Load can leave.
    const float hours =
        static_cast<float>(_time->Hour()) + static_cast<float>(CurrentDay()) * TimeService::HOURS_IN_DAY;
    const int days = _model.BaseDaysPerAcademicYear();
    return days > 0 ? std::min(hours / (static_cast<float>(days) * TimeService::HOURS_IN_DAY), 1.f) : 0;
}

void CalendarService::OnGameDayElapsed()
{
    const bool wasTheLast = CurrentDay() >= _model.BaseDaysPerAcademicYear() - 1;
    // The day is back at 0 before the event fires, so listeners already read the new year's day.
    _model.currentDayOfAcademicYear = wasTheLast ? 0 : CurrentDay() + 1;
    if (wasTheLast)
        onAcademicYearFinish();
}

void CalendarService::SkipDays(int days)
{
    // Adds no more than still fits, so the sum stops at INT32_MAX and doesn't overflow.
    _model.currentDayOfAcademicYear += std::min(days, INT32_MAX - CurrentDay());
}

void CalendarService::Load(const CalendarPersistentModel& saved)
{
    _model.currentDayOfAcademicYear = std::max(saved.CurrentDay, 0);
}

void InstallCalendar(Container& container)
{
    container.Bind<CalendarService>();
}
} // namespace Quendel
