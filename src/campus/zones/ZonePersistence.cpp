/*
 * Turns the campus's zones into records keyed by zone id, and puts such records back. Saving takes
 * the live zones first and then adds the records that the last load set aside. Loading fits a
 * record to the zone's row before the zone receives it, then sets the broken state through the
 * zone's repairs so that the view follows.
 */
#include "campus/zones/ZonePersistence.h"

#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Fields.h"
#include "engine/objects/Container.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
ZoneSaveModel WithinLimits(ZoneSaveModel saved, int maxLevel)
{
    // With a maximum of 5, a saved 7 becomes 5 and a saved -1 becomes 0. The clamp comes first
    // because the next test compares the clamped level: at the maximum there is nothing left to
    // build, so the job goes.
    saved.level = std::max(std::min(saved.level, maxLevel), 0);
    if (saved.level == maxLevel)
        saved.buildJob.reset();
    if (saved.buildJob)
        saved.buildJob->timeElapsed = std::max(0.0f, saved.buildJob->timeElapsed);
    return saved;
}
} // namespace

void TavrinZonePersistentModel::Describe(Fields& fields)
{
    fields("id", id)("templateId", templateId)("level", level)("buildJob", buildJob)("broken", broken);
}

void TavrinZonePersistenceService::Inject(Container& container)
{
    container.Fill(_zones);
}

SavedZones TavrinZonePersistenceService::Save() const
{
    SavedZones saved;
    for (const TavrinZoneController* zone : _zones->Find<TavrinZoneController>())
        if (zone->IsBuilt() || zone->Build().IsBuilding())
            saved[zone->Id()] = Save(*zone);
    // A live zone's fresh record wins over a kept one with the same id.
    for (const auto& [id, record] : _kept)
        if (!saved.contains(id))
            saved[id] = record;
    return saved;
}

void TavrinZonePersistenceService::Load(const SavedZones& saved)
{
    for (TavrinZoneController* zone : _zones->Find<TavrinZoneController>())
        if (const TavrinZonePersistentModel* record = saved.Find(zone->Id()))
            Load(*zone, *record);
    _kept.clear();
    // This runs after the zones have been loaded, so that the question about the parent is put to
    // the restored campus.
    for (const auto& [id, record] : saved)
        if (const ZoneController* zone = _zones->Find(id); !zone || !zone->IsParentBuilt())
            _kept[id] = record;
}

TavrinZonePersistentModel TavrinZonePersistenceService::Save(const TavrinZoneController& zone)
{
    return {zone.Save(), zone.Model().broken};
}

void TavrinZonePersistenceService::Load(TavrinZoneController& zone, const TavrinZonePersistentModel& saved)
{
    zone.Load(WithinLimits(saved, zone.Model().row.maxLevel));
    if (saved.broken)
        zone.Repairs().SetAsBroken();
    else
        zone.Repairs().Repair();
}
} // namespace Quendel
