#pragma once

#include "campus/zones/TavrinZoneModel.h"
#include "campus/zones/TavrinZoneView.h"
#include "campus/zones/ZoneGarbage.h"
#include "campus/zones/ZoneQueue.h"
#include "campus/zones/ZoneRepairs.h"
#include "campus/zones/ZoneStats.h"
#include "campus/zones/ZoneSubControllers.h"
#include "campus/zones/ZoneWidgets.h"
#include "world/zones/ZoneController.h"

namespace Quendel
{
/// A zone of the campus: `zones.Find<TavrinZoneController>("T_LIBRARY")`.
class TavrinZoneController : public ZoneController
{
public:
    TavrinZoneController(std::unique_ptr<TavrinZoneModel> model, Container& services);

    void Initialize() override;
    void Dispose() override;

    TavrinZoneModel& Model() const { return static_cast<TavrinZoneModel&>(ZoneController::Model()); }
    /// None before BindView, and when the scene is gone.
    TavrinZoneView* View() const { return dynamic_cast<TavrinZoneView*>(BaseView()); }
    /// None for a building.
    TavrinZoneController* Parent() const { return static_cast<TavrinZoneController*>(Hierarchy().ParentZone()); }
    std::vector<TavrinZoneController*> Children() const { return Hierarchy().Find<TavrinZoneController>(); }

    ZoneQueueSubController& Queue() { return _queue; }
    ZoneRepairsSubController& Repairs() { return _repairs; }
    ZoneInteriorLoaderSubController& InteriorLoader() { return _interiorLoader; }
    ZoneGarbageSubController& Garbage() { return _garbage; }
    ZoneAssignedPeopleSubController& AssignedPeople() { return _assignedPeople; }
    const ZoneAssignedPeopleSubController& AssignedPeople() const { return _assignedPeople; }
    ZoneStatsSubController Stats() const { return ZoneStatsSubController(*this); }
    ZoneWidgetsSubController& ZoneWidgets() { return _widgets; }

    /// In the player's language.
    std::string Name() const;
    std::string Description() const;

    bool IsUsable() const { return IsBuilt() && !IsBuilding() && !Model().broken; }
    /// It, or a zone around it.
    bool IsBuilding() const { return Build().IsBuilding() || (HasParent() && Parent()->IsBuilding()); }
    bool HasParent() const { return Parent() != nullptr; }
    bool HasQueue() const { return _queue.HasQueue(); }
    bool HasRoof() const { return View() && View()->HasRoof(); }
    int OrderInMenu() const { return View() ? View()->OrderInMenu() : 0; }
    bool ParentAllowsToBuild() const;
    /// No closed roof hides it.
    bool IsParentInteriorVisible() const;

    /// The first of its own slots that passes, or else of the zones in it. May be none.
    SlotController* FindSlotInHierarchy(const SlotFilter& filter) const;

    /// A selected building has its roof off. It closes for a construction, and opens again afterwards.
    void SetSelected(bool selected);
    bool IsSelected() const { return _isSelected; }

    /// It and all zones in it. What a closed roof or an unbuilt zone hides stays hidden.
    void ShowHierarchyView();
    /// Until they are next shown or refreshed.
    void HideHierarchyView();

    void ShowViewCurrentLevel() override;
    void ShowViewBuilding() override { ShowViewCurrentLevel(); }
    std::shared_ptr<SlotController> CreateSlot(const SlotModel& model) override;

protected:
    void BindViewInternal(ZoneView& view) override;
    void RefreshZoneLogicInternal() override { _garbage.RefreshGarbages(); }
    virtual std::unique_ptr<ZoneQueueConditionsController> CreateQueueCondition();

private:
    void OnSecondElapsed();
    void ShowOwnState(TavrinZoneView& view);

    ZoneRepairsSubController _repairs{*this};
    ZoneQueueSubController _queue;
    ZoneInteriorLoaderSubController _interiorLoader{*this};
    ZoneGarbageSubController _garbage{*this};
    ZoneAssignedPeopleSubController _assignedPeople{*this};
    ZoneWidgetsSubController _widgets{*this};
    bool _isSelected = false;
};

// The kinds of zone that a row's `controllerType` picks.

class BathroomController : public TavrinZoneController
{
public:
    using TavrinZoneController::TavrinZoneController;

private:
    std::unique_ptr<ZoneQueueConditionsController> CreateQueueCondition() override;
};
} // namespace Quendel
