/*
 * Ties each slot view of a zone to a controller that remembers which person holds the place.
 * RefreshSlots rebuilds the list from the zone view, reusing a controller where its view is still
 * there, and lookups then go by index, view or filter. A slot changes hands through Associate and
 * Free, which report to the events of ZonesSystem. A slot's model holds its index, so index and
 * list position must stay equal.
 */
#include "world/zones/ZoneSlots.h"

#include "engine/data/Random.h"
#include "engine/objects/GameObject.h"
#include "world/zones/ZoneController.h"
#include "world/zones/ZoneView.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
const Registered<BaseSlotView> baseSlotView;

vec3 BaseSlotView::Position() const
{
    return transform.WorldPosition();
}

quat BaseSlotView::Rotation() const
{
    return transform.WorldRotation();
}

void BaseSlotView::Describe(Fields& fields)
{
    fields("animationName", animationName);
    fields.Optional("remotePoint", remotePoint).Optional("slotDependency", slotDependency);
}

SlotController::SlotController(ZoneController& ownerZone, const SlotModel& model) : _ownerZone(ownerZone), _model(model)
{}

const std::string& SlotController::ZoneType() const
{
    return _ownerZone.ZoneType();
}

bool SlotController::HasDependenciesReady() const
{
    if (!_view || !_view->slotDependency)
        return true;
    const SlotController* linked = LinkedSlot();
    // The check runs down a chain: if a slot depends on a second and that on a third, both must
    // have their person in place. A dependency whose view has no slot in this zone counts as not
    // ready.
    return linked && linked->CanStartUsing();
}

SlotController* SlotController::LinkedSlot() const
{
    return _view && _view->slotDependency ? _ownerZone.Slots().FindSlot(*_view->slotDependency) : nullptr;
}

void SlotController::Associate(int personId)
{
    _model.personId = personId;
    // Raised after the model has changed, so listeners already read the new PersonId.
    _ownerZone.Services().Get<ZonesSystem>().onSlotAssigned(*this);
}

void SlotController::Free()
{
    _model.personId = SlotModel::NO_PERSON_ID;
    _model.isPersonInSlot = false;
    // By now the slot is free, so a listener can't learn from it who held it.
    _ownerZone.Services().Get<ZonesSystem>().onSlotFreed(*this);
}

ZoneSlotsSubController::ZoneSlotsSubController(ZoneController& zone)
    : _zone(zone), _random(zone.Services().Get<Random>())
{}

SlotController* ZoneSlotsSubController::FindSlot(int slotIndex) const
{
    // The sign is tested first, so NO_SLOT_ID, which is -1, gives none and is never cast to a huge
    // index.
    return slotIndex >= 0 && slotIndex < std::ssize(_slots) ? _slots[static_cast<size_t>(slotIndex)].get() : nullptr;
}

SlotController* ZoneSlotsSubController::FindSlot(const BaseSlotView& view) const
{
    return FindSlot([&](const SlotController& slot) { return slot.View() == &view; });
}

SlotController* ZoneSlotsSubController::FindSlot(const SlotFilter& filter) const
{
    for (const auto& slot : _slots)
        if (filter(*slot))
            return slot.get();
    return nullptr;
}

SlotController* ZoneSlotsSubController::GetRandomSlot(const SlotFilter& filter) const
{
    const std::vector<SlotController*> found = FindSlots(filter);
    // The pick is made among the matches alone, and none is asked of an empty list.
    return found.empty() ? nullptr : _random.Pick(found);
}

std::vector<SlotController*> ZoneSlotsSubController::FindSlots(const SlotFilter& filter) const
{
    std::vector<SlotController*> found;
    for (const auto& slot : _slots)
        if (filter(*slot))
            found.push_back(slot.get());
    return found;
}

void ZoneSlotsSubController::RefreshSlots()
{
    const ZoneView* zoneView = _zone.BaseView();
    if (!zoneView)
        return;
    std::vector<std::shared_ptr<SlotController>> slots;
    for (BaseSlotView* view : zoneView->Slots())
    {
        if (!view)
            continue;
        // The index comes from the new list and not from the view list, so a null view leaves no
        // gap.
        const SlotModel fresh{static_cast<int>(slots.size()), view->Type()};
        // Take removes the slot from the old list. What is left there after the loop has lost its
        // view.
        std::shared_ptr<SlotController> slot = Take(*view);
        if (!slot)
            slot = _zone.CreateSlot(fresh);
        else if (slot->Id() != fresh.id)
            slot->_model = fresh;
        slot->BindView(*view);
        slots.push_back(std::move(slot));
    }
    // Someone may still share a dropped controller; without this it would go on offering a view
    // that the zone no longer lists.
    for (const auto& dropped : _slots)
        dropped->UnbindView();
    _slots = std::move(slots);
}

std::shared_ptr<SlotController> ZoneSlotsSubController::Take(const BaseSlotView& view)
{
    const auto found = std::ranges::find(_slots, &view, &SlotController::View);
    if (found == _slots.end())
        return nullptr;
    std::shared_ptr<SlotController> taken = std::move(*found);
    _slots.erase(found);
    return taken;
}
} // namespace Quendel
