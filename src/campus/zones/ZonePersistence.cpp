#include "campus/zones/ZonePersistence.h"

#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
void TavrinZonePersistentModel::Describe(Fields& fields)
{
    fields("id", id)("templateId", templateId)("level", level)("buildJob", buildJob)("broken", broken);
}

void StartingCampusSettings::Describe(Fields& fields)
{
    fields("levels", levels)("money", money);
}

void TavrinZonePersistenceService::Inject(Container& container)
{
    container.Fill(_zones, _settings);
}

SavedZones TavrinZonePersistenceService::Save() const
{
    SavedZones saved;
    for (const TavrinZoneController* zone : _zones->Find<TavrinZoneController>())
        if (zone->IsBuilt() || zone->Build().IsBuilding())
            saved[zone->Id()] = Save(*zone);
    return saved;
}

void TavrinZonePersistenceService::Load(const SavedZones& saved)
{
    for (TavrinZoneController* zone : _zones->Find<TavrinZoneController>())
        if (const TavrinZonePersistentModel* record = saved.Find(zone->Id()))
            Load(*zone, *record);
}

void TavrinZonePersistenceService::LoadStartingCampus()
{
    SavedZones start;
    for (const auto& [id, level] : _settings->Get<StartingCampusSettings>().levels)
    {
        if (!_zones->Find(id))
            LogError("settings/StartingCampusSettings.json names " + id + ", which is no zone of the city's scene.");
        start[id].level = level;
    }
    Load(start);
}

TavrinZonePersistentModel TavrinZonePersistenceService::Save(const TavrinZoneController& zone)
{
    return {zone.Save(), zone.Model().broken};
}

void TavrinZonePersistenceService::Load(TavrinZoneController& zone, const TavrinZonePersistentModel& saved)
{
    zone.Load(saved);
    if (saved.broken)
        zone.Repairs().SetAsBroken();
    else
        zone.Repairs().Repair();
}
} // namespace Quendel
