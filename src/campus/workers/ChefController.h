#pragma once

#include "campus/workers/WorkerController.h"

namespace Quendel
{
class CanteenController;

/// Cooks one meal, at the slot that the chef holds. The graph hears COOK_FINISHED or CANTEEN_NOT_EXIST.
class PeopleCookingSubController : public PeopleWorkSubController
{
public:
    using PeopleWorkSubController::PeopleWorkSubController;

    bool IsCooking() const;
    /// For one meal. May be none.
    void SetCanteenReference(CanteenController* canteen);
    void StartCookingJob();

private:
    void EndWork() override;

    Ref<CanteenController> _associatedCanteen;
};

/// Hands one meal to the student across the counter. The graph hears SERVE_FINISHED or CANTEEN_NOT_EXIST, and the
/// student whether it got its meal.
class PeopleServingSubController : public PeopleWorkSubController
{
public:
    using PeopleWorkSubController::PeopleWorkSubController;

    bool IsCooking() const;
    /// May be none.
    void SetCanteenReference(CanteenController* canteen);
    /// The slot across the counter from the one that the chef holds, or none.
    SlotController* StudentSlot() const;
    void StartServingJob();
    void Dispose();

private:
    void EndWork() override;
    void TellStudent(bool isServed);

    Ref<CanteenController> _associatedCanteen;
    Ref<PeopleController> _student;
};

class ChefController : public WorkerController
{
public:
    using WorkerController::WorkerController;

    PeopleCookingSubController& Cooking() { return _cooking; }
    PeopleServingSubController& Serving() { return _serving; }
    /// May be none.
    CanteenController* AssociatedCanteen();
    bool IsInactive() const { return true; }

private:
    void DisposeInternal() override;

    PeopleCookingSubController _cooking{*this};
    PeopleServingSubController _serving{*this};
};
} // namespace Quendel
