/*
 * Answers where a student stands in its career and where it sleeps, and passes on what happens at
 * the food counter. Career length comes from the calendar, while the years completed are the
 * student's own. Beds aren't tracked separately: a residence is full when the people assigned to
 * it reach its capacity. Falling asleep and waking switch the regeneration of stats, and waking
 * also gives up the zone.
 */
#include "campus/students/StudentSubControllers.h"

#include "campus/calendar/Calendar.h"
#include "campus/students/StudentController.h"
#include "campus/zones/TavrinZoneController.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
PeopleCalendarSubController::PeopleCalendarSubController(StudentController& student)
    : _student(student), _calendar(student.Services().Get<CalendarService>())
{}

int PeopleCalendarSubController::GetAcademicYearsLeft() const
{
    const StudentModel& student = _student.Model();
    // With a career of 5 years, 3 completed leave 2, and 6 completed leave 0 rather than -1.
    // HasFinished comes first, so a longer career can't bring a graduate back.
    return student.HasFinished ? 0 : std::max(0, GetCareerDurationInYearsWithBonus() - student.CompletedAcademicYears);
}

int PeopleCalendarSubController::GetCurrentDay() const
{
    return _calendar.CurrentDay();
}

int PeopleCalendarSubController::GetCareerDurationInYearsWithBonus() const
{
    return _calendar.Model().CareerDurationInYearsWithBonus();
}

int PeopleCalendarSubController::GetBaseCarrerDuration() const
{
    return _calendar.Model().BaseCareerDuration();
}

int PeopleCalendarSubController::GetDaysPerAcademicYearWithBonus() const
{
    return _calendar.Model().DaysPerAcademicYearWithBonus();
}

int PeopleCalendarSubController::GetBaseDaysPerAcademicYear() const
{
    return _calendar.Model().BaseDaysPerAcademicYear();
}

float PeopleCalendarSubController::GetYearProgress() const
{
    return _calendar.YearProgress();
}

bool PeopleSleepSubController::IsZoneResidence(const TavrinZoneController& zone)
{
    return zone.ZoneType() == TavrinZonesConstants::RESIDENCE_TYPE && zone.IsBuilt();
}

bool PeopleSleepSubController::IsAssignedInResidence() const
{
    const TavrinZoneController* zone = _student.ZoneAssociated().AssociatedZone();
    // The associated zone may be of another type, and a residence counts only once it is built.
    return zone && IsZoneResidence(*zone);
}

TavrinZoneController* PeopleSleepSubController::FindFreeResidence() const
{
    for (TavrinZoneController* residence :
        _student.Services().Get<ZonesSystem>().Find<TavrinZoneController>(IsZoneResidence))
        if (std::ssize(residence->AssignedPeople().PeopleAssigned()) <
            residence->Model().GetResidenceCapacity(residence->Level()))
            return residence;
    return nullptr;
}

void PeopleSleepSubController::SetSleep(bool sleeping)
{
    _isSleeping = sleeping;
    _student.Stats().SetStatServiceRegenerating(sleeping);
    // Only on waking: a sleeper has to stay assigned, or its bed would look free during the night.
    if (!sleeping)
        _student.ZoneAssociated().FreeZone();
}

void StudentEatSubController::OnServeFinished()
{
    _student.SendEvent("SERVE_FINISHED");
}

void StudentEatSubController::OnServeInterrupted()
{
    _student.SendEvent("SERVE_INTERRUPTED");
}
} // namespace Quendel
