#pragma once

#include "campus/people/TavrinPeopleController.h"
#include "world/graphs/Fsm.h"

#include <algorithm>

namespace Quendel
{
/// A step of a campus person's graph.
class PeopleControllerAction : public Step
{
protected:
    /// Throws if the graph belongs to nobody of that class.
    template <class Controller = TavrinPeopleController>
    Controller& Person() const
    {
        if (auto* person = dynamic_cast<Controller*>(Graph().Controller<TavrinPeopleController>()))
            return *person;
        ThrowNone(TypeName<Controller>());
    }

    // What the person holds; each may be none.
    SlotController* Slot() const { return Person().Slot().CurrentLockedSlot(); }
    TavrinZoneController* Zone() const { return Person().ZoneAssociated().AssociatedZone(); }
    /// The zone of that slot.
    TavrinZoneController* SlotZone() const;

    /// To the innermost enabled graph of the person, which need not be the one that the step runs in.
    void SendToPerson(std::string_view event) const { Graph().Root().SendEvent(event); }
    void Answer(bool yes) const { SendToPerson(yes ? "YES" : "NO"); }
    void EnableSubFsm(std::string_view name) const;
};

/// Does its work, and finishes at once.
class InstantPeopleControllerAction : public PeopleControllerAction
{
    virtual void Do() = 0;
    void OnEnter() final;
};

/// Answers with its `YesEvent` or `NoEvent`, and finishes. Either may be left out.
class ConditionalPeopleControllerAction : public PeopleControllerAction
{
protected:
    void Describe(Fields& fields) override;

private:
    virtual bool Condition() = 0;
    void OnEnter() final;

    std::string _yesEvent, _noEvent;
};

/// The graph of one kind of people. T names what they may be doing: first the choosing, then the sub-graphs.
template <Named T>
class PeopleFSM : public AsyncLoadedFsm
{
public:
    T State() const
    {
        const auto names = Names(T());
        const std::string enabled = FsmEnabled();
        const auto found =
            std::ranges::find_if(names, [&](auto name) { return Prefix() + std::string(name) == enabled; });
        return found == names.end() ? T() : static_cast<T>(found - names.begin());
    }
};

/// Enables the sub-graph `subState`.
template <Named T>
class GoToSubStatePeopleControllerAction : public InstantPeopleControllerAction
{
    void Describe(Fields& fields) override { fields("subState", _subState); }
    void Do() override { EnableSubFsm(NameOf(_subState)); }

    T _subState{};
};
} // namespace Quendel
