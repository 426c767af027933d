#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Service.h"
#include "world/zones/ZoneModel.h"

namespace Quendel
{
class Settings;
class TavrinZoneController;
class ZonesSystem;

struct TavrinZonePersistentModel : ZoneSaveModel
{
    bool broken = false;

    void Describe(Fields& fields);
};

/// The block "zones" of a saved campus.
using SavedZones = OrderedMap<std::string, TavrinZonePersistentModel>;

/// The campus on which a new game begins, where it differs from the levels that the scene gives.
struct StartingCampusSettings
{
    OrderedMap<std::string, int> levels; // by zone id
    std::optional<double> money; // in place of the city's initial money

    void Describe(Fields& fields);
};

/// Saves and restores the zones of the loaded campus.
class TavrinZonePersistenceService : public Service
{
public:
    /// Every zone that is built or being built.
    SavedZones Save() const;
    /// Zones without a record stay as they are; records without a zone are ignored.
    void Load(const SavedZones& saved);
    /// In place of Load, for a new game.
    void LoadStartingCampus();

    static TavrinZonePersistentModel Save(const TavrinZoneController& zone);
    static void Load(TavrinZoneController& zone, const TavrinZonePersistentModel& saved);

private:
    void Inject(Container& container) override;

    ZonesSystem* _zones = nullptr;
    Settings* _settings = nullptr;
};
} // namespace Quendel
