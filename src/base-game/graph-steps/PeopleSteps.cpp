/*
 * Steps that let a behaviour graph steer a person: walking, turning, animating, sending events and
 * leaving. On entering a state, the base class settles which person is meant and hands over to
 * OnEnterInternal, where the instant steps call Do and then finish. Their effects may go on long
 * after that, so a graph hears of an arrival or the end of an animation through events. The
 * constant after a concrete step registers it for use in graphs.
 */
#include "base-game/graph-steps/PeopleSteps.h"

#include "engine/data/Log.h"
#include "world/graphs/Fsm.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
void PeopleStateMachineBaseAction::Describe(Fields& fields)
{
    fields("peopleId", _peopleId);
}

void PeopleStateMachineBaseAction::Inject(Container& container)
{
    container.Fill(_peopleSystem);
}

PeopleController& PeopleStateMachineBaseAction::Person() const
{
    return *_person;
}

void PeopleStateMachineBaseAction::OnEnter()
{
    // An id of -1 counts as not given, even if a graph writes it out. The fallback is read from
    // the root graph, not from the one that holds the step.
    const int id = Read(_peopleId) == notGiven ? Graph().Root().GetInt("PeopleId") : Read(_peopleId);
    _person = _peopleSystem->Find(id);
    if (_person)
        return OnEnterInternal();
    LogError(
        "Unable to find people with id " + std::to_string(id) + ". Action " + std::string(Name()) + " wont execute.");
    // OnEnterInternal is skipped here, and with it the Finish of the derived step, so the base
    // class has to end the step itself.
    Finish();
}

namespace
{
/// Does its work, and finishes at once.
class InstantPeopleStep : public PeopleStateMachineBaseAction
{
    virtual void Do(PeopleController& person) = 0;

    void OnEnterInternal() override
    {
        // The person is not touched after Do, because PeopleDespawn removes it there.
        Do(Person());
        Finish();
    }
};

class PeopleMoveToPoint : public InstantPeopleStep
{
    void Describe(Fields& fields) override
    {
        // Without the call to the base, the attribute peopleId would not be described for this
        // step.
        InstantPeopleStep::Describe(fields);
        fields("worldPoint", _worldPoint)("hasToLook", _hasToLook)("rotation", _rotation);
        fields("hasToChangeSpeed", _hasToChangeSpeed)("speed", _speed);
    }

    void Do(PeopleController& person) override
    {
        // A person may have no view, and then the speed is left alone but the walk is still
        // ordered.
        if (Read(_hasToChangeSpeed) && person.BaseView())
            person.BaseView()->SetSpeed(Read(_speed));
        // Without hasToLook no rotation is passed on at all, so a given `rotation` has no effect.
        person.Navigation().MoveTo(Read(_worldPoint), Read(_hasToLook) ? std::optional(Read(_rotation)) : std::nullopt);
    }

    GraphValue<vec3> _worldPoint;
    GraphValue<bool> _hasToLook, _hasToChangeSpeed;
    GraphValue<quat> _rotation;
    GraphValue<float> _speed;
};
const RegisteredStep<PeopleMoveToPoint> peopleMoveToPoint;

class PeopleRotate : public InstantPeopleStep
{
    void Describe(Fields& fields) override
    {
        InstantPeopleStep::Describe(fields);
        fields("rotation", _rotation);
    }

    void Do(PeopleController& person) override { person.Navigation().Look(Read(_rotation)); }

    GraphValue<quat> _rotation;
};
const RegisteredStep<PeopleRotate> peopleRotate;

class PeopleStopMoving : public InstantPeopleStep
{
    void Do(PeopleController& person) override { person.Navigation().Stop(); }
};
const RegisteredStep<PeopleStopMoving> peopleStopMoving;

class PeopleDespawn : public InstantPeopleStep
{
    // Removal goes through the system, by the id of the person found, which may come from the
    // graph's variable.
    void Do(PeopleController& person) override { People().Despawn(person.Id()); }
};
const RegisteredStep<PeopleDespawn> peopleDespawn;

class PeopleSendEvent : public InstantPeopleStep
{
    void Describe(Fields& fields) override
    {
        InstantPeopleStep::Describe(fields);
        fields("eventName", _eventName);
    }

    void Do(PeopleController& person) override { person.SendEvent(Read(_eventName)); }

    GraphValue<std::string> _eventName;
};
const RegisteredStep<PeopleSendEvent> peopleSendEvent;

class PeopleSendStringData : public InstantPeopleStep
{
    void Describe(Fields& fields) override
    {
        InstantPeopleStep::Describe(fields);
        fields("variableName", _variableName)("variableValue", _variableValue);
    }

    void Do(PeopleController& person) override
    {
        // A person without a graph has nowhere to keep the value, and it is dropped without a
        // message.
        if (Fsm* graph = person.GetFsm())
            graph->SetString(Read(_variableName), Read(_variableValue));
    }

    GraphValue<std::string> _variableName, _variableValue;
};
const RegisteredStep<PeopleSendStringData> peopleSendStringData;

/// Its graph gets `onAnimationFinishedEvent` when an animation next ends, in whatever state it is by then.
class AnimatingPeopleStep : public InstantPeopleStep
{
protected:
    void Describe(Fields& fields) override
    {
        InstantPeopleStep::Describe(fields);
        fields("onAnimationFinishedEvent", _onAnimationFinishedEvent);
    }

    PeopleAnimationSubController::Listener Report() const
    {
        // The listener holds a Ref to the graph and a copy of the event's name, but not the step,
        // which has long finished when the animation ends. If the graph is gone by then, the Ref
        // is empty and nothing is raised.
        return [graph = Ref<Fsm>(&Graph()), event = _onAnimationFinishedEvent] {
            if (graph)
                graph->RaiseEvent(event);
        };
    }

private:
    std::string _onAnimationFinishedEvent;
};

class PeopleTriggerAnimation : public AnimatingPeopleStep
{
    void Describe(Fields& fields) override
    {
        AnimatingPeopleStep::Describe(fields);
        fields("triggerName", _triggerName);
    }

    void Do(PeopleController& person) override
    {
        person.Animation().PlayOneShotAnimation(Read(_triggerName), Report());
    }

    GraphValue<std::string> _triggerName;
};
const RegisteredStep<PeopleTriggerAnimation> peopleTriggerAnimation;

class PeopleChangeAnimationState : public AnimatingPeopleStep
{
    void Describe(Fields& fields) override
    {
        AnimatingPeopleStep::Describe(fields);
        fields("parameterName", _parameterName)("parameterValue", _parameterValue);
    }

    void Do(PeopleController& person) override
    {
        // Both branches hand over a listener, so clearing a parameter can also lead to the
        // finished event.
        if (Read(_parameterValue))
            person.Animation().EnableState(Read(_parameterName), Report());
        else
            person.Animation().DisableState(Read(_parameterName), Report());
    }

    GraphValue<std::string> _parameterName;
    GraphValue<bool> _parameterValue;
};
const RegisteredStep<PeopleChangeAnimationState> peopleChangeAnimationState;
} // namespace
} // namespace Quendel
