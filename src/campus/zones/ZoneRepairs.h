#pragma once

#include "world/zones/ZoneTimedJobs.h"

namespace Quendel
{
class TavrinZoneController;

/// A use may break a zone; nobody can use it until it is repaired.
class ZoneRepairsSubController
{
public:
    explicit ZoneRepairsSubController(TavrinZoneController& zone) : _zone(zone) {}

    bool IsBroken() const;
    void SetAsBroken() { Change(true, "ZONE_BROKEN"); }
    void Repair() { Change(false, "ZONE_REPAIRED"); }
    void RefreshViews();
    /// Whether it is broken after one more use. The bonus lowers the chance.
    bool CheckIfBrokenAfterUse(float probabilityBonus);

private:
    void Change(bool broken, const char* event);

    TavrinZoneController& _zone;
};

enum class eJobType
{
    zoneJob,
    repair,
};

class TimedJobDurationProvider : public Service, public ITimedJobDurationProvider
{
public:
    /// The type is an eJobType.
    float GetJobDuration(ZoneController& zone, int type) override;
};
} // namespace Quendel
