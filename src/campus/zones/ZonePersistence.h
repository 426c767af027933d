#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Service.h"
#include "world/zones/ZoneModel.h"

namespace Quendel
{
class TavrinZoneController;
class ZonesSystem;

struct TavrinZonePersistentModel : ZoneSaveModel
{
    bool broken = false;

    void Describe(Fields& fields);
};

/// The block "zones" of a saved campus.
using SavedZones = OrderedMap<std::string, TavrinZonePersistentModel>;

/// Saves and restores the zones of the loaded campus.
class TavrinZonePersistenceService : public Service
{
public:
    /// Every zone that is built or being built.
    SavedZones Save() const;
    /// Zones without a record stay as they are; records without a zone, or without its building, are saved again.
    void Load(const SavedZones& saved);

    static TavrinZonePersistentModel Save(const TavrinZoneController& zone);
    static void Load(TavrinZoneController& zone, const TavrinZonePersistentModel& saved);

private:
    void Inject(Container& container) override;

    ZonesSystem* _zones = nullptr;
    SavedZones _kept; // the tables may have the zone again at the next start, and the building may be built again
};
} // namespace Quendel
