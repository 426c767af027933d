#pragma once

#include "world/zones/ZoneBuild.h"
#include "world/zones/ZoneHierarchy.h"
#include "world/zones/ZoneModel.h"
#include "world/zones/ZoneSlots.h"
#include "world/zones/ZoneTimedJobs.h"

namespace Quendel
{
class ZoneView;

/// A building, a room in it or an open area. It has a level (0: not built), slots for people, and zones inside it.
/// Its parts do the work: `zone.Build().LevelUp()`, `zone.Slots().FindSlot(3)`.
class ZoneController : public Referable
{
public:
    ZoneController(std::unique_ptr<ZoneModel> model, Container& services);
    virtual ~ZoneController() = default;

    /// The zones system calls these.
    virtual void Initialize() {}
    virtual void Dispose();
    virtual void Tick(float deltaTime) { _build.Tick(deltaTime); }

    ZoneModel& Model() const { return *_model; }
    const std::string& Id() const { return _model->id; }
    const std::string& ZoneType() const { return _model->row.zoneType; }
    int Level() const { return _model->level; }
    /// None before BindView, and when the scene is gone.
    ZoneView* BaseView() const { return _baseView; }
    Container& Services() const { return _services; }

    ZoneBuildSubController& Build() { return _build; }
    const ZoneBuildSubController& Build() const { return _build; }
    ZoneHierarchySubController& Hierarchy() { return _hierarchy; }
    const ZoneHierarchySubController& Hierarchy() const { return _hierarchy; }
    ZoneSlotsSubController& Slots() { return _slots; }
    const ZoneSlotsSubController& Slots() const { return _slots; }
    ZoneTimedJobsSubController& TimedJobs() { return _timedJobs; }

    /// It and every zone around it have a level.
    bool IsBuilt() const { return Level() > ZoneModel::NOT_BUILT_LEVEL && IsParentBuilt(); }
    bool IsParentBuilt() const;
    bool IsAtMaxLevel() const { return Level() >= _model->row.maxLevel; }
    /// The share of all levels of the zone and those in it that is built, or would be with so many more.
    float ZoneProgress(int addedLevels = 0) const;

    ZoneSaveModel Save() const;
    void Load(const ZoneSaveModel& saved);

    void BindView(ZoneView& view);
    void UnbindView();
    /// Makes the view and the slots match the level, here and in the zones inside.
    virtual void ShowViewCurrentLevel();
    /// When a construction starts.
    virtual void ShowViewBuilding();
    void RefreshZoneLogic();

    /// A game with kinds of slots of its own makes them here.
    virtual std::shared_ptr<SlotController> CreateSlot(const SlotModel& model);

protected:
    virtual void LoadInternal(const ZoneSaveModel&) {}
    virtual void BindViewInternal(ZoneView&) {}
    virtual void RefreshZoneLogicInternal() {}

private:
    std::unique_ptr<ZoneModel> _model;
    Container& _services;
    Ref<ZoneView> _baseView;

    ZoneBuildSubController _build{*this};
    ZoneHierarchySubController _hierarchy{*this};
    ZoneSlotsSubController _slots{*this};
    ZoneTimedJobsSubController _timedJobs{*this};
};
} // namespace Quendel
