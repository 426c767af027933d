/*
 * Runs a zone of the campus together with the zones below it. Between Initialize and Dispose a
 * message each second moves its queue on. ShowViewCurrentLevel brings the view, widgets, repairs
 * and logic in line with the zone's state and goes down to the children, except those loaded
 * manually; ShowHierarchyView reaches these too. Selection and the parent's state decide what can
 * be seen. Derived zones choose the rules of their queue through CreateQueueCondition.
 */
#include "campus/zones/TavrinZoneController.h"

#include "core-runtime/bus/MessageBus.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Localization.h"
#include "server-client/ServerTimeController.h"

namespace Quendel
{
using SecondElapsedEvent = ServerTimeController::SecondElapsedEvent;

TavrinZoneController::TavrinZoneController(std::unique_ptr<TavrinZoneModel> model, Container& services)
    : ZoneController(std::move(model), services)
{}

void TavrinZoneController::Initialize()
{
    Services().Get<MessageBus>().Subscribe<SecondElapsedEvent>(this, [this](const auto&) { OnSecondElapsed(); });
}

// Unsubscribes first, so that no further second reaches a queue that is being taken down. The base
// class comes last.
void TavrinZoneController::Dispose()
{
    Services().Get<MessageBus>().UnSubscribe<SecondElapsedEvent>(this);
    _queue.UnbindView();
    _garbage.Dispose();
    _widgets.Dispose();
    ZoneController::Dispose();
}

void TavrinZoneController::OnSecondElapsed()
{
    _queue.TryToDequeue();
    _queue.Tick(1);
}

std::string TavrinZoneController::Name() const
{
    return Services().Get<Localization>().Get(Model().row.localizationKey + "_NAME", "ZONES");
}

std::string TavrinZoneController::Description() const
{
    return Services().Get<Localization>().Get(Model().row.localizationKey + "_DESC", "ZONES");
}

// A zone without a parent may always be built. If the row asks for level 2, a parent at level 1
// refuses and one at level 2 allows.
bool TavrinZoneController::ParentAllowsToBuild() const
{
    return !HasParent() || Parent()->Level() >= Model().row.minLevelOfParentToShowLevel0;
}

// Only a zone whose view is indoors depends on the parent's interior; all others count as visible.
bool TavrinZoneController::IsParentInteriorVisible() const
{
    return !HasParent() || !View() || !View()->IsIndoors() || Parent()->_interiorLoader.IsVisible();
}

// The zone's own slots go first, then each child with all that is below it. Once one is found, the
// other children aren't searched.
SlotController* TavrinZoneController::FindSlotInHierarchy(const SlotFilter& filter) const
{
    SlotController* found = Slots().FindSlot(filter);
    for (const ZoneController* child : Hierarchy().Children())
        if (!found)
            found = static_cast<const TavrinZoneController*>(child)->FindSlotInHierarchy(filter);
    return found;
}

void TavrinZoneController::SetSelected(bool selected)
{
    _isSelected = selected;
    // Before the views are shown, as indoor children ask this loader whether they can be seen.
    // `_isSelected` is set earlier still, since ShowOwnState reads it for the roof.
    if (!selected)
        _interiorLoader.Hide();
    ShowHierarchyView();
}

// A child that isn't loaded manually is shown by both steps, so showing a zone must bear
// repetition.
void TavrinZoneController::ShowHierarchyView()
{
    ShowViewCurrentLevel();
    for (TavrinZoneController* child : Children())
        child->ShowHierarchyView(); // also those that are loaded manually
}

void TavrinZoneController::HideHierarchyView()
{
    if (TavrinZoneView* view = View())
        view->Hide();
    for (TavrinZoneController* child : Children())
        child->HideHierarchyView();
}

void TavrinZoneController::BindViewInternal(ZoneView&)
{
    TavrinZoneView* view = View();
    if (!view)
        return;
    view->SetLevel(Level());
    RefreshZoneLogic();
    // The condition comes from a virtual method, so a canteen or a bathroom gets its own here.
    if (view->Queue())
        _queue.BindView(*view->Queue(), view->QueueShouldStartOpen(), CreateQueueCondition());
}

/// Also for a zone that can't be seen: people use its slots, and its dirt comes, under a closed roof too.
void TavrinZoneController::ShowViewCurrentLevel()
{
    if (TavrinZoneView* view = View())
    {
        ShowOwnState(*view);
        // Has to follow ShowOwnState, which may switch the view on: in the other order a zone in
        // an unbuilt or closed parent would appear.
        if (HasParent() && (!IsParentBuilt() || !IsParentInteriorVisible()))
            view->Hide();
    }
    _widgets.RefreshZoneBuildCross();
    _widgets.RefreshIndoorSelection();
    _repairs.RefreshViews();
    RefreshZoneLogic();
    for (TavrinZoneController* child : Children())
        if (!child->Model().row.manualLoad)
            child->ShowViewCurrentLevel();
}

void TavrinZoneController::ShowOwnState(TavrinZoneView& view)
{
    const bool isBuilding = Build().IsBuilding();
    // A zone at level 0 is still active while it is being built, or once its parent allows
    // building.
    view.object.SetActive(Level() > 0 || isBuilding || ParentAllowsToBuild());
    view.ShowLevel(Level());
    if (isBuilding)
        view.ShowBuilding();
    else
        view.UnloadAllBuildingScaffoldViews();
    view.SetShadowPlaneActive(isBuilding);
    // The roof comes off only for a selected zone that is built and has no works going on.
    if (_isSelected && view.HasRoof() && IsBuilt() && !isBuilding)
        view.SetRoofShown(false);
}

// Garbage slots need a controller of their own; the base class makes the rest.
std::shared_ptr<SlotController> TavrinZoneController::CreateSlot(const SlotModel& model)
{
    if (model.type == static_cast<int>(eSlotType::Garbage))
        return std::make_shared<TavrinGarbageSlotController>(*this, model);
    return ZoneController::CreateSlot(model);
}

std::unique_ptr<ZoneQueueConditionsController> TavrinZoneController::CreateQueueCondition()
{
    return std::make_unique<ZoneQueueConditionsController>();
}

std::unique_ptr<ZoneQueueConditionsController> BathroomController::CreateQueueCondition()
{
    return std::make_unique<AreThereFreeSlotsQueueConditionsController>(*this, eSlotType::Use);
}
} // namespace Quendel
