#include "campus/people/PeopleControllerAction.h"
#include "campus/workers/JanitorService.h"

namespace Quendel
{
enum class eJanitorState
{
    Selector,
    Repair,
    Clean,
    Idle,
};

inline std::vector<std::string_view> Names(eJanitorState)
{
    return {"Selector", "Repair", "Clean", "Idle"};
}

namespace
{
/// Runs the graphs of content/graphs/janitor/.
class JanitorFsm : public PeopleFSM<eJanitorState>
{};
const Registered<JanitorFsm> janitorFsm;

class GoToSubStateJanitorControllerAction : public GoToSubStatePeopleControllerAction<eJanitorState>
{};
const RegisteredStep<GoToSubStateJanitorControllerAction> goToSubState;

class JanitorControllerAction : public PeopleControllerAction
{
protected:
    JanitorController& Janitor() const { return Person<JanitorController>(); }
    /// A step that answers doesn't finish.
    void Answer(bool yes) const { SendToPerson(yes ? "YES" : "NO"); }

    JanitorService* _janitors = nullptr;

private:
    void Inject(Container& container) override { container.Fill(_janitors); }
};

class ClosestToAnyDirtyGarbage : public JanitorControllerAction
{
    void OnEnter() override
    {
        Answer(std::ranges::any_of(_janitors->PendingDirtyGarbage(), [this](const GarbageController* garbage) {
            const JanitorController* closest = _janitors->ClosestIdleJanitor(*garbage);
            return !closest || closest == &Janitor();
        }));
    }
};
const RegisteredStep<ClosestToAnyDirtyGarbage> closestToAnyDirtyGarbage;

class AssignToClosestGarbage : public JanitorControllerAction
{
    void OnEnter() override
    {
        if (GarbageController* garbage = _janitors->ClosestGarbage(Janitor()))
        {
            Janitor().Slot().LockSlot(*JanitorService::SlotOf(*garbage));
            Janitor().Garbage().AssignGarbage(*garbage);
        }
        Finish();
    }
};
const RegisteredStep<AssignToClosestGarbage> assignToClosestGarbage;

class HasGarbageAssigned : public JanitorControllerAction
{
    void OnEnter() override { Answer(Janitor().Garbage().IsCleaning()); }
};
const RegisteredStep<HasGarbageAssigned> hasGarbageAssigned;

/// Never finishes: CLEAN_FINISHED or CLEAN_NOT_EXIST follows.
class StartAssignedClean : public JanitorControllerAction
{
    void OnEnter() override { Janitor().Garbage().StartCleaningJob(); }
};
const RegisteredStep<StartAssignedClean> startAssignedClean;

/// Makes a janitor who was called away idle again.
class DropAssignedGarbage : public JanitorControllerAction
{
    void OnEnter() override
    {
        Janitor().Garbage().Dispose();
        Finish();
    }
};
const RegisteredStep<DropAssignedGarbage> dropAssignedGarbage;
} // namespace
} // namespace Quendel
