#pragma once

#include "engine/objects/Service.h"

namespace Quendel
{
class TavrinStatisticsFacade;
class ZonesSystem;

/// Keeps the statistics that prerequisites and quests read of zones: each one's level, and how many of a type have
/// reached each level in their faculty.
class ZoneStatistics : public Service
{
public:
    /// When the campus has loaded, and after each construction. It counts anew, so a wrong saved count doesn't last.
    void RecreateZoneStatistics();

private:
    void Inject(Container& container) override;

    TavrinStatisticsFacade* _statistics = nullptr;
    ZonesSystem* _zones = nullptr;
};
} // namespace Quendel
