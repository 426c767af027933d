/*
 * Supplies the steps of a teacher's behaviour graph, which bring the teacher to the faculty of its
 * classroom and let it rest there. They share three pieces of state on the teacher: the faculty it
 * was last brought to, the rest slot and the resting flag. The graph has to keep an order:
 * teleport before the faculty is recorded, and update the rest slot before moving to it.
 */
#include "campus/people/PeopleControllerAction.h"
#include "campus/workers/TeacherController.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/data/Log.h"

// These steps only move, hide and show a teacher. Whether a class is given is decided by its classroom.
namespace Quendel
{
enum class eTeacherState
{
    Selector,
    Teach,
    Rest,
};

// Follows the order of the enumerators: "Rest" is at position 2, as eTeacherState::Rest is 2.
inline std::vector<std::string_view> Names(eTeacherState)
{
    return {"Selector", "Teach", "Rest"};
}

namespace
{
/// Runs the graphs of content/graphs/teacher/.
class TeacherFSM : public PeopleFSM<eTeacherState>
{};
const Registered<TeacherFSM> teacherFsm;

class GoToSubStateTeacherControllerAction : public GoToSubStatePeopleControllerAction<eTeacherState>
{};
const RegisteredStep<GoToSubStateTeacherControllerAction> goToSubStateTeacher;

class TeacherControllerAction : public InstantPeopleControllerAction
{
protected:
    TeacherController& Teacher() const { return Person<TeacherController>(); }
};

/// Whether it can be associated with a zone, as everybody on the campus can.
class HasZoneAssociatedPeopleController : public ConditionalPeopleControllerAction
{
    bool Condition() override { return true; }
};
const RegisteredStep<HasZoneAssociatedPeopleController> canHaveZone;

class IsTheClassUsable_PeopleControllerAction : public ConditionalPeopleControllerAction
{
    bool Condition() override
    {
        // No zone, or one that isn't a classroom, makes the cast null and the answer no.
        const auto* classroom = dynamic_cast<const ClassRoomController*>(Zone());
        return classroom && classroom->CanHold(eClasses::Now);
    }
};
const RegisteredStep<IsTheClassUsable_PeopleControllerAction> isTheClassUsable;

class IsInAssociatedFaculty_TeacherControllerAction : public ConditionalPeopleControllerAction
{
    bool Condition() override
    {
        TeacherController& teacher = Person<TeacherController>();
        // The first test is needed because two missing faculties would compare as equal, and a
        // teacher who was brought nowhere would seem to have arrived.
        return teacher.Model().CurrentFaculty && teacher.Model().CurrentFaculty == teacher.AssociatedFaculty();
    }
};
const RegisteredStep<IsInAssociatedFaculty_TeacherControllerAction> isInAssociatedFaculty;

class SetAssociatedFaculty_TeacherControllerAction : public TeacherControllerAction
{
    // Just records the faculty and moves nobody. Run before the teleport, it would make
    // IsInAssociatedFaculty say yes for a teacher who is still elsewhere. Without a faculty it
    // clears the record.
    void Do() override { Teacher().Model().CurrentFaculty = Teacher().AssociatedFaculty(); }
};
const RegisteredStep<SetAssociatedFaculty_TeacherControllerAction> setAssociatedFaculty;

class TeleportToAssignedClassRoomFaculty_TeacherControllerAction : public TeacherControllerAction
{
    void Do() override
    {
        // A teacher without a faculty stays put and nothing is logged; the error is for a faculty
        // that has no spawn point. The new faculty isn't recorded here, which is left to
        // SetAssociatedFaculty.
        if (const FacultyController* faculty = Teacher().AssociatedFaculty();
            faculty && !Teacher().TeleportTo(*faculty))
            LogError("The faculty doesn't have a TeachearSpawnPoint assigned.");
    }
};
const RegisteredStep<TeleportToAssignedClassRoomFaculty_TeacherControllerAction> teleportToFaculty;

class UpdateRestSlot_TeacherControllerAction : public TeacherControllerAction
{
    void Do() override { Teacher().Teaching().UpdateRestSlot(); }
};
const RegisteredStep<UpdateRestSlot_TeacherControllerAction> updateRestSlot;

/// Finishes only without a rest slot; otherwise NAVIGATION_COMPLETED follows.
class MoveToRestSlot_TeacherControllerAction : public PeopleControllerAction
{
    void OnEnter() override
    {
        // Uses the slot stored by the last successful UpdateRestSlot, which after a change of
        // classroom may still be that of the former faculty.
        if (const SlotController* slot = Person<TeacherController>().Teaching().RestSlot())
            return Person().Navigation().MoveTo(slot->View()->Position());
        LogInfo("No rest slot assigned. Resting now in actual point.");
        Finish();
    }
};
const RegisteredStep<MoveToRestSlot_TeacherControllerAction> moveToRestSlot;

class IsResting_TeacherControllerAction : public ConditionalPeopleControllerAction
{
    bool Condition() override { return Person<TeacherController>().Model().IsResting; }
};
const RegisteredStep<IsResting_TeacherControllerAction> isResting;

class Rest_TeacherControllerAction : public TeacherControllerAction
{
    void Do() override
    {
        // The flag and the view change together, here and in StopResting, because IsResting
        // answers from the flag alone. The flag isn't part of the save record, so a loaded teacher
        // starts out as not resting.
        Teacher().Model().IsResting = true;
        Teacher().View()->Hide();
    }
};
const RegisteredStep<Rest_TeacherControllerAction> rest;

class StopResting_TeacherControllerAction : public TeacherControllerAction
{
    void Do() override
    {
        Teacher().Model().IsResting = false;
        Teacher().View()->Show();
    }
};
const RegisteredStep<StopResting_TeacherControllerAction> stopResting;
} // namespace
} // namespace Quendel
