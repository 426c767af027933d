#pragma once

#include "engine/objects/Service.h"

namespace Quendel
{
enum class eScheduleType;
class InvestigationSystem;
class TavrinZoneController;
class ZonesSystem;

/// What the player may do with the day's schedule.
class TavrinScheduleUnlockedProvider : public Service
{
public:
    /// The research that opens the editor.
    static constexpr auto INVESTIGATION_EDITOR_SCHEDULE = "I_EDITOR_SCHEDULE";

    bool IsUserDefinedSchedulesUnlocked() const;
    /// Extra time needs a place to spend it in.
    bool IsScheduleUnlocked(eScheduleType type) const;
    static bool IsAllowedExtraTimeZone(const TavrinZoneController& zone);

private:
    void Inject(Container& container) override;

    InvestigationSystem* _investigations = nullptr;
    ZonesSystem* _zones = nullptr;
};
} // namespace Quendel
