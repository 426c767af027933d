/*
 * Creates, owns and advances the zones of a city. CreateZonesOf works in two passes: one makes a
 * zone for each view and binds it, the next links zones to their parents and shows their levels.
 * _zonesById owns the zones while _zones points to the same ones in order of creation, so adding
 * or removing must change both.
 */
#include "world/zones/ZonesSystem.h"

#include "engine/data/Log.h"
#include "engine/objects/GameObject.h"
#include "game-data/GameStaticModel.h"
#include "world/zones/ZoneView.h"

namespace Quendel
{
const StaticSection<ZoneStaticModel> zonesSection("zones");

void ZonesSystem::Inject(Container& container)
{
    _services = &container;
    container.Fill(_staticModel);
}

void ZonesSystem::CreateZonesOf(GameObject& scene)
{
    for (ZoneView* view : scene.FindAll<ZoneView>())
        CreateZoneOf(*view);
    // Waits until the zones exist, so a child may be made before its parent.
    ResolveHierarchy();
}

void ZonesSystem::CreateZoneOf(ZoneView& view)
{
    view.Initialize();
    ZoneController* zone = Create(view.Id(), view.TemplateId());
    if (!zone)
        return LogError("Failed to create controller for zone view " + view.Id());
    // Set before binding, so the zone already has its level when it gets its view. An initial
    // level of 0 leaves the level as it is.
    if (view.InitialLevel() > ZoneModel::NOT_BUILT_LEVEL)
        zone->Model().level = view.InitialLevel();
    zone->BindView(view);
}

void ZonesSystem::ResolveHierarchy()
{
    for (ZoneController* zone : _zones)
    {
        const ZoneView* parentView = zone->BaseView() ? zone->BaseView()->ParentZoneView() : nullptr;
        const auto isParent = [&](const ZoneController& other) { return other.BaseView() == parentView; };
        // Without the check for a parent view, a top zone would match any zone that has no view. A
        // parent view whose zone could not be made gives none, and the zone stays at the top.
        if (ZoneController* parent = parentView ? FindFirst(isParent) : nullptr)
            parent->Hierarchy().Add(*zone);
        if (!zone->Model().row.manualLoad)
            zone->ShowViewCurrentLevel();
    }
}

ZoneController* ZonesSystem::Create(const std::string& id, const std::string& templateId)
{
    if (id.empty())
        return nullptr;
    // The template is not compared: an id in use gives its zone even if another template is asked
    // for.
    if (ZoneController* existing = Find(id))
        return existing;
    // The default model keeps a reference to this row, so the static data must outlive the zone.
    const ZoneStaticModel* row = _staticModel->Find<ZoneStaticModel>(templateId);
    if (!row)
    {
        LogError("Failed to create zone model " + id + ". No static model " + templateId + " found.");
        return nullptr;
    }
    IZoneControllerFactory* factory = _services->Find<IZoneControllerFactory>();
    std::unique_ptr<ZoneController> zone = factory
        ? factory->Create(id, templateId)
        : std::make_unique<ZoneController>(std::make_unique<ZoneModel>(id, *row), *_services);
    zone->Initialize();
    // The pointer is noted before the move below empties the unique_ptr, which is why the result
    // is read from _zones.
    _zones.push_back(zone.get());
    _zonesById[id] = std::move(zone);
    return _zones.back();
}

void ZonesSystem::Remove(const std::string& id)
{
    const auto found = _zonesById.find(id);
    if (found == _zonesById.end())
        return;
    // The zone is disposed while it can still be found, and its pointer leaves _zones before the
    // map destroys it.
    found->second->Dispose();
    std::erase(_zones, found->second.get());
    _zonesById.erase(found);
}

void ZonesSystem::Dispose()
{
    // All are disposed before the first is destroyed, so none meets a deleted neighbour meanwhile.
    for (ZoneController* zone : _zones)
        zone->Dispose();
    _zones.clear();
    _zonesById.clear();
}

void ZonesSystem::Tick(float deltaTime)
{
    // The size is read anew each round, so a zone added during the pass is also ticked in it.
    for (size_t i = 0; i < _zones.size(); ++i) // by index: who hears of a finished zone may add another
        _zones[i]->Tick(std::max(deltaTime, 0.0f));
}

ZoneController* ZonesSystem::Find(std::string_view id) const
{
    const auto found = _zonesById.find(id);
    return found == _zonesById.end() ? nullptr : found->second.get();
}
} // namespace Quendel
