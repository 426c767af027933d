/*
 * Wakes and boards students when a tram arrives. Sleepers and newly admitted students are brought
 * out only if the sleeping hours will be over when the next tram comes; those waiting at the stop
 * are told to board in either case. Everything passes through the students' graphs: this code sets
 * the position, delay or tram that a graph needs, and then sends it an event.
 */
#include "campus/schedule/Schedule.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/tram/Tram.h"
#include "campus/tram/TramView.h"
#include "campus/zones/TavrinZoneController.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Random.h"
#include "world/graphs/Fsm.h"

namespace Quendel
{
namespace
{
/// Who gets off a tram that has arrived, and who boards it.
class TramEventsListener : public Component
{
    static constexpr auto FSM_TRAM_ARRIVE = "OnTramArrived", FSM_TRAM_WAKEUP = "TramWakeUp",
                          FSM_DELAY_NAME = "ShowDelay";

    void Inject(Container& container) override { container.Fill(_random, _schedule, _students, _time, _trams); }
    void Awake() override { _trams->onTramArrived.Call(this, &TramEventsListener::OnTramArrived); }

    void OnTramArrived(TramController& tram)
    {
        if (StudentsHaveSomethingToDoBeforeNextTram())
            ExitTramStudents(tram);
        EnterTramSleepingStudents(tram);
    }

    bool StudentsHaveSomethingToDoBeforeNextTram()
    {
        // Looks one tram ahead: at 6:00 with 60 minutes between trams it asks about 7:00. If sleep
        // is still scheduled then, everybody sleeps on until a later tram.
        const int nextTram =
            TimeService::AddUnifiedDurationToTime(_time->GameTime(), _trams->GetSettings().MinutesBetweenTrams);
        return !_schedule->IsScheduleEventActive(eScheduleType::sleep, nextTram);
    }

    /// One after another, for as long as the tram stands. The residences wake with it.
    void ExitTramStudents(TramController& tram)
    {
        // Gathered first, because the delays below depend on how many there are. Students without
        // a state machine are left out, as it is used below unchecked.
        std::vector<StudentController*> passengers;
        for (StudentController* student : _students->Students())
            if (student->GetFsm() && (student->Sleep().IsSleeping() || student->Model().NewStudent))
                passengers.push_back(student);
        for (size_t i = 0; i < passengers.size(); ++i)
        {
            StudentController& student = *passengers[i];
            // Before the wake-up event, since waking frees the bed and with it the way to the
            // residence's entry.
            if (const Transform* door = DoorFor(student, tram))
                student.Navigation().Teleport(door->WorldPosition(), door->WorldRotation());
            // Spreads them over the stop: 10 of TimeStopped and 4 passengers give delays of 0,
            // 2.5, 5 and 7.5, so the last one still appears before it ends. Set before the event,
            // so that the graph finds it.
            student.GetFsm()->SetFloat(FSM_DELAY_NAME,
                tram.Model().TimeStopped * static_cast<float>(i) / static_cast<float>(passengers.size()));
            student.SendEvent(FSM_TRAM_WAKEUP);
            // Otherwise the next tram would bring the student again.
            student.Model().NewStudent = false;
        }
    }

    /// None if there is no door: the student then appears where it is.
    const Transform* DoorFor(StudentController& student, TramController& tram)
    {
        if (student.Sleep().IsAssignedInResidence())
        {
            const GameObject* entry = student.ZoneAssociated().AssociatedZone()->View()->EntryPoint();
            return entry ? &entry->transform : nullptr;
        }
        // Everybody else comes out of the tram, each at a door picked at random.
        const auto& doors = tram.View()->GetEntranceSlots();
        return doors.empty() ? nullptr : &_random->Pick(doors)->transform;
    }

    void EnterTramSleepingStudents(TramController& tram)
    {
        for (StudentController* student : _students->Students())
            if (student->Sleep().IsWaitingForTram())
            {
                // Set before the event, because the walk to the door reads it. The waiting flag
                // isn't cleared here; the graph does that with SetWaitForTram.
                student->Sleep().AssignedTram = &tram;
                student->SendEvent(FSM_TRAM_ARRIVE);
            }
    }

    Random* _random = nullptr;
    TavrinScheduleService* _schedule = nullptr;
    StudentSystem* _students = nullptr;
    TimeService* _time = nullptr;
    TramService* _trams = nullptr;
};

const Registered<TramEventsListener> tramEventsListener;
} // namespace
} // namespace Quendel
