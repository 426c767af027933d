#pragma once

#include "engine/objects/Service.h"

#include <string>
#include <vector>

namespace Quendel
{
class BuildersService;
class CurrencyService;
class StatisticsSystem;
class TavrinZoneController;
class ZoneController;

struct ZoneRequisite
{
    std::string statisticId;
    int goal = 0;

    bool operator==(const ZoneRequisite&) const = default;
};

/// Says whether a zone may grow. It changes nothing: who builds also pays, and then calls `zone.Build().LevelUp()`.
class ZoneRequirementsService : public Service
{
public:
    /// Looks neither at the zone's own construction nor at the builders: ask IsBuilding and HaveEnoughBuilders too.
    bool CanLevelUp(const TavrinZoneController& zone) const;

    static bool ParentsAreBuiltAndAreNotBuilding(const ZoneController& zone);
    static bool IsAnyChildBuilding(const ZoneController& zone);
    bool HasEnoughtMoneyToLevelUp(const TavrinZoneController& zone, int targetLevel) const;
    bool MeetTheRequirements(const TavrinZoneController& zone, int targetLevel) const;
    bool HaveEnoughBuilders(const TavrinZoneController& zone) const;
    static std::vector<ZoneRequisite> GetRequisites(const TavrinZoneController& zone, int level);
    /// Those that are not met yet.
    std::vector<ZoneRequisite> GetRequisitesToAcomplish(const TavrinZoneController& zone, int level) const;

private:
    void Inject(Container& container) override;

    CurrencyService* _currency = nullptr;
    StatisticsSystem* _statistics = nullptr;
    BuildersService* _builders = nullptr;
};
} // namespace Quendel
