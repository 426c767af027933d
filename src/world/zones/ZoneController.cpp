/*
 * Ties a zone's model, its view and its parts together. Loading sets the level and resumes a
 * construction; binding a view hands it the visual levels and refreshes the slots. Both then lead
 * to ShowViewCurrentLevel, unless the zone is loaded manually, and that call passes on through the
 * built zones inside. Being built depends on the whole chain of parents.
 */
#include "world/zones/ZoneController.h"

#include "world/zones/ZoneView.h"

namespace Quendel
{
namespace
{
/// Of a zone and all in it.
struct LevelSums
{
    int built = 0;
    int most = 0;

    void Add(const ZoneController& zone)
    {
        built += zone.Level();
        most += zone.Model().row.maxLevel;
        for (const ZoneController* child : zone.Hierarchy().Children())
            Add(*child);
    }
};
} // namespace

// The build part asks for Services() while it is constructed, so _services has to stay declared
// before _build.
ZoneController::ZoneController(std::unique_ptr<ZoneModel> model, Container& services)
    : _model(std::move(model)), _services(services)
{}

void ZoneController::Dispose()
{
    _timedJobs.Dispose();
    _build.Dispose();
    _hierarchy.Dispose();
}

// Climbs through IsBuilt of each parent; a zone without a parent counts as standing on built
// ground.
bool ZoneController::IsParentBuilt() const
{
    const ZoneController* parent = _hierarchy.ParentZone();
    return !parent || parent->IsBuilt();
}

float ZoneController::ZoneProgress(int addedLevels) const
{
    LevelSums levels{.built = addedLevels};
    levels.Add(*this);
    // A house at level 1 of 3 with a room at 0 of 2 gives 1 / 5 = 0.2, and 0.4 with one added
    // level. The comparison also caps the result at 1 and avoids dividing by zero.
    return levels.built < levels.most ? static_cast<float>(levels.built) / static_cast<float>(levels.most) : 1;
}

ZoneSaveModel ZoneController::Save() const
{
    return {Id(), _model->row.id, Level(), _build.Save()};
}

void ZoneController::Load(const ZoneSaveModel& saved)
{
    _model->level = std::max(saved.level, ZoneModel::NOT_BUILT_LEVEL);
    _build.Load(saved.buildJob);
    LoadInternal(saved);
    if (!_model->row.manualLoad)
        ShowViewCurrentLevel();
}

void ZoneController::BindView(ZoneView& view)
{
    _baseView = &view;
    view.SetVisualOverrides(_model->row.visualLevels);
    _slots.RefreshSlots();
    BindViewInternal(view);
    if (!_model->row.manualLoad)
        ShowViewCurrentLevel();
}

void ZoneController::UnbindView()
{
    _baseView = nullptr;
}

void ZoneController::ShowViewCurrentLevel()
{
    if (IsBuilt())
    {
        if (_baseView)
            _baseView->ShowLevel(Level());
        for (ZoneController* child : _hierarchy.Children())
        {
            if (child->_baseView)
                child->_baseView->Show(); // it was hidden if this zone has just been built
            child->ShowViewCurrentLevel();
        }
        // Zones that are not built skip this call unless they are under construction. Under an
        // unbuilt parent the view is left as it is.
        RefreshZoneLogic();
    }
    else if (_build.IsBuilding())
        ShowViewBuilding();
    else if (_baseView && IsParentBuilt())
        _baseView->ShowLevel(ZoneModel::NOT_BUILT_LEVEL);
}

void ZoneController::ShowViewBuilding()
{
    if (_baseView)
        _baseView->ShowBuilding();
    RefreshZoneLogic();
}

void ZoneController::RefreshZoneLogic()
{
    _slots.RefreshSlots();
    RefreshZoneLogicInternal();
}

std::shared_ptr<SlotController> ZoneController::CreateSlot(const SlotModel& model)
{
    return std::make_shared<SlotController>(*this, model);
}
} // namespace Quendel
