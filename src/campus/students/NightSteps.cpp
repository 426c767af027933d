/*
 * Gives the student graph the steps for going to bed, waking and leaving for good. A student
 * either takes a bed in a residence or walks to the tram stop, waits and walks to a tram's door;
 * both ways end in the same hiding and sleeping step. The steps share their state through the
 * student: its associated zone, its assigned tram and its waiting and sleeping flags. On waking,
 * the energy cap has to come before the bed is freed. The last steps find those who have graduated
 * or given up and queue them for removal.
 */
#include "campus/city/TavrinCityModel.h"
#include "campus/students/StudentControllerAction.h"
#include "campus/students/StudentSystem.h"
#include "campus/tram/Tram.h"
#include "campus/tram/TramView.h"
#include "campus/zones/TavrinZoneController.h"
#include "world/city/CitySystem.h"

// The steps by which a student leaves the campus: for the night, or for good.
namespace Quendel
{
namespace
{
/// No residence has a free bed.
class ShouldCatchTram : public ConditionalStudentControllerAction
{
    bool Condition() override { return Student().Sleep().NeedToUseTram(); }
};
const RegisteredStep<ShouldCatchTram> shouldCatchTram;

class AssignToFreeResidence : public StudentControllerAction
{
    void Do() override
    {
        // The search runs again because the condition above reserves nothing. If the last bed has
        // gone meanwhile, the student's zone stays as it was.
        if (TavrinZoneController* residence = Student().Sleep().FindFreeResidence())
            Student().ZoneAssociated().AssociateZone(residence);
    }
};
const RegisteredStep<AssignToFreeResidence> assignToFreeResidence;

/// NAVIGATION_COMPLETED follows, at once on a campus without a stop.
class GoToTramWaitZone : public LastingStudentControllerAction
{
    void OnEnter() override
    {
        // This step never finishes by itself, so without a stop the event has to be sent here, or
        // the graph would wait for a walk that never began.
        if (const TramWaitZone* stop = Get<TramService>().WaitZone())
            Student().Navigation().MoveTo(stop->GetRandomPoint());
        else
            SendToPerson(PeopleNavigationSubController::NAVIGATION_COMPLETED_EVENT);
    }
};
const RegisteredStep<GoToTramWaitZone> goToTramWaitZone;

/// Only those who wait are told OnTramArrived.
class SetWaitForTram : public StudentControllerAction
{
    void Describe(Fields& fields) override { fields("IsWaiting", _isWaiting); }
    void Do() override { Student().Sleep().SetWaitingForTram(Read(_isWaiting)); }

    GraphValue<bool> _isWaiting;
};
const RegisteredStep<SetWaitForTram> setWaitForTram;

/// NAVIGATION_COMPLETED follows, at once if its tram has gone.
class GoToTramDoor : public LastingStudentControllerAction
{
    void OnEnter() override
    {
        // Null once the tram has gone. That case and a tram without a free slot to offer both end
        // in the else branch.
        const TramController* tram = Student().Sleep().AssignedTram;
        if (const BaseSlotView* door = tram ? tram->Slots().FindNearestSlot(Student().View()->Position()) : nullptr)
            Student().Navigation().MoveTo(door->Position());
        else
            SendToPerson(PeopleNavigationSubController::NAVIGATION_COMPLETED_EVENT);
    }
};
const RegisteredStep<GoToTramDoor> goToTramDoor;

/// Also at the door of a residence.
class EnterTramAndSleep : public StudentControllerAction
{
    void Do() override
    {
        // Starts the regeneration of stats and makes the student one of those whom an arriving
        // tram wakes. Hiding touches only the view: the student stays in the StudentSystem.
        Student().Sleep().SetSleep(true);
        Student().View()->Hide();
    }
};
const RegisteredStep<EnterTramAndSleep> enterTramAndSleep;

class IsStudentSleepingAction : public ConditionalStudentControllerAction
{
    bool Condition() override { return Student().Sleep().IsSleeping(); }
};
const RegisteredStep<IsStudentSleepingAction> isStudentSleeping;

/// Only a residence gives a full night's rest. Before WakeUpStudent, which frees the bed.
class ApplySleeptAtHomeCap : public StudentControllerAction
{
    void Do() override
    {
        const int cap = CampusOf(Get<CitySystem>()).tavrinStaticModel.energyHomeCap;
        // Only lowers: with a cap of 80, an energy of 95 becomes 80 and one of 60 stays. After
        // waking, residents would have no zone any more and would be capped too.
        if (!Student().Sleep().IsAssignedInResidence() && Stat(eStatType::Energy) > cap)
            Student().Stats().SetStat(eStatType::Energy, cap);
    }
};
const RegisteredStep<ApplySleeptAtHomeCap> applySleeptAtHomeCap;

class WakeUpStudent : public StudentControllerAction
{
    void Do() override
    {
        Student().Sleep().SetSleep(false);
        Student().View()->Show();
    }
};
const RegisteredStep<WakeUpStudent> wakeUpStudent;

class IsStudentGraduated : public ConditionalStudentControllerAction
{
    bool Condition() override { return Student().Calendar().Graduate(); }
};
const RegisteredStep<IsStudentGraduated> isStudentGraduated;

class StudentGaveUpAction : public ConditionalStudentControllerAction
{
    bool Condition() override { return Student().Model().GaveUp; }
};
const RegisteredStep<StudentGaveUpAction> studentGaveUp;

class RemoveStudent : public LastingStudentControllerAction
{
    // Only queues the student, so it isn't removed while its own graph is still running this step.
    // The next Tick takes it away.
    void OnEnter() override { Get<StudentSystem>().DespawnStudent(Student()); }
};
const RegisteredStep<RemoveStudent> removeStudent;
} // namespace
} // namespace Quendel
