/*
 * Supplies what the steps of a person's graph share: reaching a slot's zone, switching sub-graphs,
 * and the enter, act, finish course of instant and conditional steps.
 */
#include "campus/people/PeopleControllerAction.h"

#include "campus/zones/TavrinZoneController.h"

namespace Quendel
{
TavrinZoneController* PeopleControllerAction::SlotZone() const
{
    const SlotController* slot = Slot();
    // None without a slot, and also when its zone is of another class.
    return slot ? dynamic_cast<TavrinZoneController*>(&slot->OwnerZone()) : nullptr;
}

void PeopleControllerAction::EnableSubFsm(std::string_view name) const
{
    Graph().Root().object.Get<AsyncLoadedFsm>().EnableSubFsm(name);
}

void InstantPeopleControllerAction::OnEnter()
{
    Do();
    Finish();
}

void ConditionalPeopleControllerAction::Describe(Fields& fields)
{
    fields("YesEvent", _yesEvent)("NoEvent", _noEvent);
}

void ConditionalPeopleControllerAction::OnEnter()
{
    SendToPerson(Condition() ? _yesEvent : _noEvent);
    Finish();
}
} // namespace Quendel
