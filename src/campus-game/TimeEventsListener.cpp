/*
 * Passes the clock's days, hours and minutes, and the end of the academic year, on to the campus
 * systems in a fixed order. Awake subscribes the handlers, and from then on the events drive
 * everything. The listener keeps no state of its own, so what one step leaves for the next lives
 * in the systems called. The clock's handlers do nothing until GameSystem is initialized.
 */
#include "campus-game/GameSystem.h"
#include "campus-game/GameplayEventsListener.h"
#include "campus/accounting/Accounting.h"
#include "campus/admission/Admission.h"
#include "campus/away/AwaySimulator.h"
#include "campus/calendar/Calendar.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/schedule/Schedule.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/ClassTime.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/tram/Tram.h"
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "campus/tutorial/TutorialsService.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Log.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/garbage/Garbage.h"

namespace Quendel
{
namespace
{
/// What each day, hour and minute of the clock brings. Those that come while the campus loads are dropped: they only
/// stem from setting the clock.
class TimeEventsListener : public Wiring<Component>
{
    void Awake() override
    {
        // Subscribed here because Get needs the container, which is there from Awake on.
        Get<TimeService>().onGameDayElapsed.Call(this, &TimeEventsListener::OnGameDayElapsed);
        Get<TimeService>().onGameHourElapsed.Call(this, &TimeEventsListener::OnGameHourElapsed);
        Get<TimeService>().onGameMinuteElapsed.Call(this, &TimeEventsListener::OnGameMinuteElapsed);
        Get<CalendarService>().onAcademicYearFinish.Call(this, &TimeEventsListener::OnAcademicYearFinish);
    }

    void OnGameDayElapsed(int time)
    {
        if (!Get<GameSystem>().IsInitialized())
            return;
        // The calendar goes first, so that the work of a year's end is done before the other
        // systems handle the day.
        Get<CalendarService>().OnGameDayElapsed();
        Get<GarbageSystem>().OnGameDayElapsed();
        // Comes before the schedule's own day step, so that this step already finds the
        // modification applied.
        Get<TavrinScheduleService>().ApplyLastModification();
        Get<TavrinScheduleService>().OnGameDayElapsed(time);
        Get<TavrinUISystem>().OnGameDayElapsed(time);
        Get<TavrinStatisticsFacade>().ResetThisYearValues(); // once the day's summary has read them
        Get<GameplayEventsListener>().OnGameDayElapsed();
    }

    void OnGameHourElapsed(int time)
    {
        if (!Get<GameSystem>().IsInitialized())
            return;
        Get<ExtraTimeEventsListener>().OnGameHourElapsed(time);
        Get<ClassroomTimeEventsListener>().OnGameHourElapsed(time);
        // Cached classrooms are applied once the classroom listener has handled the hour, and
        // before the interface and the schedule get it.
        for (TeacherController* teacher : Get<WorkersSystem>().Teachers())
            teacher->Teaching().ApplyCachedClassroom();
        Get<TavrinUISystem>().OnGameHourElapsed(time);
        Get<TavrinScheduleService>().OnGameHourElapsed(time);
        if (!Get<TavrinAwaySimulatorService>().IsSimulating()) // the hours away are all in the welcome's balance
            Get<AccountingService>().Commit();
    }

    void OnGameMinuteElapsed(int time)
    {
        if (!Get<GameSystem>().IsInitialized())
            return;
        Get<GarbageSystem>().OnGameMinuteElapsed(time);
        Get<ClassroomTimeEventsListener>().OnGameMinuteElapsed(time);
        Get<TramService>().OnMinuteElapsed();
        Get<TavrinUISystem>().OnGameMinuteElapsed(time);
        // Students get the minute after the classrooms and before the schedule, whose step
        // therefore finds both up to date.
        for (StudentController* student : Get<StudentSystem>().Students())
            student->OnUnifiedTimeElapsed(time);
        Get<TavrinScheduleService>().OnGameMinuteElapsed(time);
    }

    /// First of all that its day brings.
    void OnAcademicYearFinish()
    {
        LogInfo("<color=yellow>#CAREER CYCLE#</color> Year finished");
        // The students' year is closed before the statistics begin a new one, and newcomers are
        // admitted after that, so they fall into the new year. The graduates' step comes last.
        Get<StudentSystem>().OnAcademicYearFinish();
        Get<TavrinStatisticsFacade>().BeginAcademicYear();
        // A closed admission skips just this step; the statistics and the graduates still get
        // their year's end.
        if (!IsAdmissionClosed())
            Get<StudentAdmissionService>().AdmitNewStudents();
        Get<GraduateSystem>().OnAcademicYearFinish();
    }

    /// While the player follows a lesson, and until one has called the first students.
    bool IsAdmissionClosed()
    {
        // Matters only while the campus is empty. With HIRE_TEACHER not completed and no tutorial
        // followed, 0 students keep the admission closed and a single one opens it. A followed
        // tutorial closes it whatever the number of students.
        const bool awaitsLesson =
            !Get<TavrinTutorialProgressService>().IsCompleted(NameOf(eTavrinTutorial::HIRE_TEACHER));
        return Get<TutorialsService>().IsAnyTutorialFollowed() ||
            (awaitsLesson && Get<StudentSystem>().Students().empty());
    }
};

const Registered<TimeEventsListener> timeEventsListener;
} // namespace
} // namespace Quendel
