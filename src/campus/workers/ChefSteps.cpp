/*
 * Supplies the steps from which a chef's behaviour graph is built: getting a canteen, cooking at a
 * stove and serving at the counter. CanCook and CanServe just answer a question, and both say no
 * for a chef without a canteen, so the chef has to be bound to one first. Taking a stove and
 * starting to cook are separate steps, linked by the canteen reference and the slot that the first
 * leaves on the chef. Started jobs report their end to the graph by event.
 */
#include "campus/people/PeopleControllerAction.h"
#include "campus/schedule/Schedule.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/ChefService.h"
#include "campus/zones/CanteenController.h"
#include "engine/data/Log.h"

namespace Quendel
{
enum class eChefState
{
    Selector,
    Cook,
    Serve,
    Idle,
    Rest,
};

// The names stand in the order of the enumerators, so that position 1 is "Cook" just as
// eChefState::Cook is 1; a new state has to go into both at the same place. The unnamed parameter
// merely selects the overload by its type.
inline std::vector<std::string_view> Names(eChefState)
{
    return {"Selector", "Cook", "Serve", "Idle", "Rest"};
}

namespace
{
/// Runs the graphs of content/graphs/chef/.
class ChefFSM : public PeopleFSM<eChefState>
{};
const Registered<ChefFSM> chefFsm;

class GoToSubStateChefControllerAction : public GoToSubStatePeopleControllerAction<eChefState>
{};
const RegisteredStep<GoToSubStateChefControllerAction> goToSubStateChef;

class ChefControllerAction : public InstantPeopleControllerAction
{
protected:
    ChefController& Chef() const { return Person<ChefController>(); }
};

class FindLessOccupiedCanteen : public ChefControllerAction
{
    void Inject(Container& container) override { container.Fill(_distribution); }
    void Do() override { _distribution->BindNewChefToCanteen(Chef()); }

    ChefDistributionService* _distribution = nullptr;
};
const RegisteredStep<FindLessOccupiedCanteen> findLessOccupiedCanteen;

/// Until the canteen has a meal for every student.
class CanCook : public ChefControllerAction
{
    void Inject(Container& container) override { container.Fill(_students); }

    void Do() override
    {
        CanteenController* canteen = Chef().AssociatedCanteen();
        // The limit itself is a no: with 40 enrolled students, 39 meals still call for cooking and
        // 40 don't.
        Answer(canteen && canteen->Consumable().Amount() < _students->EnrolledStudents());
    }

    StudentSystem* _students = nullptr;
};
const RegisteredStep<CanCook> canCook;

class AssignToRandomCookingSpot : public ChefControllerAction
{
    void Inject(Container& container) override { container.Fill(_chefs); }

    void Do() override
    {
        // If no stove is found, the chef keeps the slot and the canteen reference that it had.
        if (SlotController* stove = _chefs->RandomCookingSlot(Chef()))
        {
            // StartCookingJob() takes no arguments, so the job depends on the reference that is
            // set here.
            Chef().Cooking().SetCanteenReference(Chef().AssociatedCanteen());
            Chef().Slot().LockSlot(*stove);
        }
    }

    ChefService* _chefs = nullptr;
};
const RegisteredStep<AssignToRandomCookingSpot> assignToRandomCookingSpot;

/// COOK_FINISHED or CANTEEN_NOT_EXIST follows.
class StartAssignedCooking : public ChefControllerAction
{
    void Do() override { Chef().Cooking().StartCookingJob(); }
};
const RegisteredStep<StartAssignedCooking> startAssignedCooking;

/// At mealtime, while there is food.
class CanServe : public ChefControllerAction
{
    void Inject(Container& container) override { container.Fill(_time, _day); }

    void Do() override
    {
        CanteenController* canteen = Chef().AssociatedCanteen();
        // The canteen is tested first because the last condition dereferences it. One remaining
        // meal is enough, but outside the eat period any stock gives a no.
        Answer(canteen && _day->IsScheduleEventActive(eScheduleType::eat, _time->GameTime()) &&
            canteen->Consumable().Amount() > 0);
    }

    TimeService* _time = nullptr;
    TavrinScheduleService* _day = nullptr;
};
const RegisteredStep<CanServe> canServe;

/// Until a student stands across the counter that the chef holds.
class WaitForStudentServe : public PeopleControllerAction
{
    void Describe(Fields& fields) override
    {
        fields("StudentArrivedEvent", _studentArrivedEvent)("ExceptionEvent", _exceptionEvent);
    }

    // Looks the slot up anew on each entry, because the chef may hold another counter than last
    // time. Without one it sends the exception event and doesn't finish, so the graph has to leave
    // the step by that event.
    void OnEnter() override
    {
        _studentSlot = Person<ChefController>().Serving().StudentSlot();
        if (_studentSlot)
            return;
        LogError(Slot() ? "Error: No valid slot found to serve. Curernt assigned slot is of type " +
                    std::to_string(Slot()->Type())
                        : "The chef needs a current locked point.");
        Send(_exceptionEvent);
    }

    void OnUpdate(float) override
    {
        // Polled on each update. The null test also covers the time after a failed OnEnter, when
        // the step may still be updated.
        if (!_studentSlot || !_studentSlot->CanStartUsing())
            return;
        Send(_studentArrivedEvent);
        Finish();
    }

    std::string _studentArrivedEvent, _exceptionEvent;
    Ref<SlotController> _studentSlot;
};
const RegisteredStep<WaitForStudentServe> waitForStudentServe;

/// SERVE_FINISHED or CANTEEN_NOT_EXIST follows.
class StartAssignedServing : public ChefControllerAction
{
    void Do() override { Chef().Serving().StartServingJob(); }
};
const RegisteredStep<StartAssignedServing> startAssignedServing;

/// Ends whichever job the chef is at, as if it were done.
class FinishAssignedServing : public ChefControllerAction
{
    void Do() override { Chef().TimedJob().FinishJob(); }
};
const RegisteredStep<FinishAssignedServing> finishAssignedServing;
} // namespace
} // namespace Quendel
