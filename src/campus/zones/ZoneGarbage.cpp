/*
 * Shows dirt on a zone's garbage slots and keeps the garbage system in step with them.
 * RefreshGarbages compares the slots the zone has now with those it kept from last time, then
 * unregisters the lost ones and registers the new.
 */
#include "campus/zones/ZoneGarbage.h"

#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
const Registered<TavrinGarbageSlotView> tavrinGarbageSlotView;

void TavrinGarbageSlotView::Describe(Fields& fields)
{
    TavrinSlotView::Describe(fields);
    fields("number", _number)("assetPrefix", _assetPrefix)("visualsCount", _visualsCount);
    // Set last, so that nothing the base reads can change it.
    type = eSlotType::Garbage;
}

void TavrinGarbageSlotView::Awake()
{
    // Waits for Awake because the prefix comes from Describe.
    _loader.emplace(_assetPrefix, object);
}

void TavrinGarbageSlotView::ShowDirty()
{
    if (GameObject* dirt = _loader->InstanceInScene())
        dirt->SetActive(true);
    else
        _loader->Load(Padded(object.Services().Get<Random>().Integer(0, _visualsCount), 2));
}

void TavrinGarbageSlotView::ShowClean()
{
    if (GameObject* dirt = _loader->InstanceInScene())
        dirt->SetActive(false);
}

void TavrinGarbageSlotView::Dispose()
{
    _loader->Unload();
}

bool TavrinGarbageSlotController::IsOwnerVisible() const
{
    auto& zone = static_cast<TavrinZoneController&>(OwnerZone());
    // Spots of a building itself always count as visible; those of a zone inside it depend on its
    // interior.
    return !zone.HasParent() || zone.InteriorLoader().IsVisible();
}

void TavrinGarbageSlotController::Dispose()
{
    if (TavrinGarbageSlotView* view = GarbageView())
        view->Dispose();
    Free();
    UnbindView();
}

ZoneGarbageSubController::ZoneGarbageSubController(TavrinZoneController& zone)
    : _zone(zone), _garbage(zone.Services().Get<GarbageSystem>())
{}

void ZoneGarbageSubController::Dispose()
{
    // The list is emptied before the loop, so a second Dispose finds nothing to do.
    for (const auto& slot : std::exchange(_slots, {}))
    {
        _garbage.Unregister(*slot);
        slot->Dispose();
    }
}

void ZoneGarbageSubController::RefreshGarbages()
{
    std::vector<std::shared_ptr<TavrinGarbageSlotController>> current;
    for (const auto& slot : _zone.Slots().All())
        if (auto garbageSlot = std::dynamic_pointer_cast<TavrinGarbageSlotController>(slot);
            garbageSlot && _zone.IsBuilt())
            current.push_back(std::move(garbageSlot));

    for (const auto& gone : _slots)
        if (std::ranges::count(current, gone) == 0)
        {
            if (TavrinGarbageSlotView* view = gone->GarbageView())
                view->Dispose();
            _garbage.Unregister(*gone);
        }
    _slots = std::move(current);

    for (const auto& slot : _slots)
        if (GarbageController* spot = _garbage.FindOn(*slot))
            spot->RefreshView(); // it may have changed under a closed roof
        else
            _garbage.Register(*slot);
}
} // namespace Quendel
