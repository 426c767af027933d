/*
 * Graph steps that act at once on the person whose graph runs them: they stop the walk, change
 * gait, animation or visibility, or pass control between graphs. Describe ties a step's fields to
 * named attributes, so that a graph can set them, and Do carries the step out in one call. A
 * GraphValue goes through Read when the step runs. The steps that use the view need a person who
 * is in the world.
 */
#include "campus/people/PeopleControllerAction.h"
#include "engine/look/Animator.h"

// The steps for how a person moves and looks, and those that lead into sub-graphs and out of them.
namespace Quendel
{
namespace
{
class StopWalking : public InstantPeopleControllerAction
{
    void Do() override { Person().Navigation().Stop(); }
};
const RegisteredStep<StopWalking> stopWalking;

class SetWalkType : public InstantPeopleControllerAction
{
    void Describe(Fields& fields) override { fields("type", _type); }

    void Do() override
    {
        TavrinPeopleView& view = *Person().View();
        view.SetWalkType(_type);
        // A view without an animator still gets the walk type; only the trigger is left out.
        if (view.GetAnimator())
            view.GetAnimator()->SetTrigger(PeopleConstants::IDLE_TRIGGER);
    }

    PeopleWalkType _type = PeopleWalkType::Normal;
};
const RegisteredStep<SetWalkType> setWalkType;

class PlayPeopleAnimation : public InstantPeopleControllerAction
{
    void Describe(Fields& fields) override { fields("animationName", _animationName); }
    void Do() override { Person().Animation().PlayAnimation(Read(_animationName)); }

    GraphValue<std::string> _animationName;
};
const RegisteredStep<PlayPeopleAnimation> playPeopleAnimation;

class SetIdle : public InstantPeopleControllerAction
{
    void Do() override { Person().Animation().PlayAnimation("idle"); }
};
const RegisteredStep<SetIdle> setIdle;

class SetViewVisible : public InstantPeopleControllerAction
{
    void Describe(Fields& fields) override { fields("isVisible", _isVisible); }
    void Do() override { Read(_isVisible) ? Person().View()->Show() : Person().View()->Hide(); }

    GraphValue<bool> _isVisible;
};
const RegisteredStep<SetViewVisible> setViewVisible;

/// Enables the sub-graph `child`.
class GoToChild : public InstantPeopleControllerAction
{
    void Describe(Fields& fields) override { fields("child", _child); }
    void Do() override { EnableSubFsm(Read(_child)); }

    GraphValue<std::string> _child;
};
const RegisteredStep<GoToChild> goToChild;

/// Ends its sub-graph, and tells the graph that takes over.
class ReturnToParent : public InstantPeopleControllerAction
{
    void Describe(Fields& fields) override { fields("eventToSend", _eventToSend); }

    void Do() override
    {
        // The sub-graph goes first, so that the event finds the graph that takes over and not the
        // one that is ending.
        Graph().Disable();
        SendToPerson(Read(_eventToSend));
    }

    // Stands when the graph names no event of its own.
    GraphValue<std::string> _eventToSend{std::string(PeopleConstants::RETURN_TO_PARENT)};
};
const RegisteredStep<ReturnToParent> returnToParent;
} // namespace
} // namespace Quendel
