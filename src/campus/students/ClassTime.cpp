/*
 * Ends classes and library stays on the full hour and checks for sleeping students in each minute
 * of study. The minute handler stores whether study was on, and the hour handler reads that, so at
 * a full hour the hour handler has to run first. Otherwise the flag would already describe the new
 * hour, and a class could be ended just as study begins.
 */
#include "campus/students/ClassTime.h"

#include "campus/schedule/Schedule.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "core-runtime/time/TimeService.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
/// A time within the hour that has just ended.
int ShortlyBefore(int time)
{
    // At 900 this asks the schedule about 855, when an event that ends at 900 is still active.
    return TimeService::SubstractDurationToTime(time, 5);
}

std::vector<ClassRoomController*> OpenClassrooms(const ZonesSystem& zones)
{
    return zones.Find<ClassRoomController>([](const auto& room) { return room.CanHold(eClasses::Now); });
}
} // namespace

void ClassroomTimeEventsListener::Inject(Container& container)
{
    container.Fill(_schedule, _zones);
}

void ClassroomTimeEventsListener::OnGameHourElapsed(int time)
{
    if (_wasStudyOn || _schedule->IsScheduleEventActive(eScheduleType::study, ShortlyBefore(time)))
        for (ClassRoomController* classroom : OpenClassrooms(*_zones))
            classroom->FinishCurrentClass();
}

void ClassroomTimeEventsListener::OnGameMinuteElapsed(int time)
{
    _wasStudyOn = _schedule->IsScheduleEventActive(eScheduleType::study, time);
    if (_wasStudyOn)
        for (ClassRoomController* classroom : OpenClassrooms(*_zones))
            classroom->CheckStudentsAsleep();
}

void ExtraTimeEventsListener::Inject(Container& container)
{
    container.Fill(_schedule, _students);
}

void ExtraTimeEventsListener::OnGameHourElapsed(int time)
{
    if (_schedule->IsScheduleEventActive(eScheduleType::extra, ShortlyBefore(time)))
        for (StudentController* student : _students->Students())
            student->SendEvent(EXTRA_ENDED);
}
} // namespace Quendel
