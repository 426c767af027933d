/*
 * Lets a chef cook and serve as timed jobs. A start call checks the canteen, takes the length of
 * the job from the zone of the slot that the chef has locked, and starts it; EndWork then changes
 * the canteen's stock by one meal and sends the chef's graph an event. Without a canteen, at the
 * start or at the end, the graph hears CANTEEN_NOT_EXIST instead. Serving also remembers the
 * student from start to end, to tell it the outcome.
 */
#include "campus/workers/ChefController.h"

#include "campus/students/StudentController.h"
#include "campus/zones/CanteenController.h"
#include "engine/data/Log.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
namespace
{
constexpr std::string_view cookFinished = "COOK_FINISHED", serveFinished = "SERVE_FINISHED",
                           canteenNotExist = "CANTEEN_NOT_EXIST";

float JobSeconds(TavrinPeopleController& chef)
{
    constexpr float withoutSlot = 30;
    if (const SlotController* slot = chef.Slot().CurrentLockedSlot())
        return slot->OwnerZone().Model().GetJobDuration(slot->OwnerZone().Level());
    // Without a locked slot the job still gets a length, so it can run and end.
    LogError("The chef needs a CurrentLockedSlot.");
    return withoutSlot;
}
} // namespace

bool PeopleCookingSubController::IsCooking() const
{
    return _associatedCanteen.Get() != nullptr;
}

void PeopleCookingSubController::SetCanteenReference(CanteenController* canteen)
{
    _associatedCanteen = canteen;
}

void PeopleCookingSubController::StartCookingJob()
{
    if (!_associatedCanteen)
        return _person.SendEvent(canteenNotExist);
    StartJob(JobSeconds(_person));
}

void PeopleCookingSubController::EndWork()
{
    // The reference is cleared before the event goes out, so it must be set again before the next
    // meal is cooked. Serving keeps its own.
    CanteenController* canteen = std::exchange(_associatedCanteen, nullptr);
    if (canteen)
        canteen->Consumable().Add(1);
    _person.SendEvent(canteen ? cookFinished : canteenNotExist);
}

bool PeopleServingSubController::IsCooking() const
{
    return _associatedCanteen.Get() != nullptr;
}

void PeopleServingSubController::SetCanteenReference(CanteenController* canteen)
{
    _associatedCanteen = canteen;
}

SlotController* PeopleServingSubController::StudentSlot() const
{
    const SlotController* counter = _person.Slot().CurrentLockedSlot();
    if (!counter || !_associatedCanteen)
        return nullptr;
    // The link lies on the student's side: its slot's view names the counter's view as
    // slotDependency.
    return _associatedCanteen->FindSlotInHierarchy([counter](const SlotController& slot) {
        return slot.View() && slot.View()->slotDependency == counter->View();
    });
}

void PeopleServingSubController::StartServingJob()
{
    if (!_associatedCanteen)
        return _person.SendEvent(canteenNotExist);
    const SlotController* across = StudentSlot();
    // Kept until the job ends, so the one told is the one who held the slot at the start. With no
    // student the job runs all the same.
    _student = across ? _person.Services().Get<PeopleSystem>().Find(across->PersonId()) : nullptr;
    StartJob(JobSeconds(_person));
}

void PeopleServingSubController::EndWork()
{
    // The student first: else the chef finds it still at the counter, and serves it again.
    CanteenController* canteen = _associatedCanteen;
    if (canteen)
        canteen->Consumable().Consume(1);
    TellStudent(canteen != nullptr);
    _person.SendEvent(canteen ? serveFinished : canteenNotExist);
}

void PeopleServingSubController::TellStudent(bool isServed)
{
    // The exchange forgets the student as it is told, so Dispose after EndWork doesn't tell it a
    // second time.
    if (auto* student = dynamic_cast<StudentController*>(std::exchange(_student, nullptr).Get()))
        isServed ? student->Eat().OnServeFinished() : student->Eat().OnServeInterrupted();
}

void PeopleServingSubController::Dispose()
{
    _person.Slot().FreeCurrentSlot();
    _associatedCanteen = nullptr;
    TellStudent(false);
}

CanteenController* ChefController::AssociatedCanteen()
{
    return dynamic_cast<CanteenController*>(ZoneAssociated().AssociatedZone());
}

void ChefController::DisposeInternal()
{
    _cooking.SetCanteenReference(nullptr);
    _serving.Dispose();
    WorkerController::DisposeInternal();
}
} // namespace Quendel
