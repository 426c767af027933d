#pragma once

#include "campus/statistics/Prerequisites.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class CurrencyService;
class StatisticsSystem;
class TavrinZoneController;
class ZoneController;

/// Says whether a zone may grow. It changes nothing: who builds also pays, and then calls `zone.Build().LevelUp()`.
class ZoneRequirementsService : public Service
{
public:
    /// Looks neither at the zone's own construction nor at the builders: ask IsBuilding and BuildersService too.
    bool CanLevelUp(const TavrinZoneController& zone) const;

    static bool ParentsAreBuiltAndAreNotBuilding(const ZoneController& zone);
    static bool IsAnyChildBuilding(const ZoneController& zone);
    bool HasEnoughtMoneyToLevelUp(const TavrinZoneController& zone, int targetLevel) const;
    bool MeetTheRequirements(const TavrinZoneController& zone, int targetLevel) const;
    /// Those that are not met yet.
    std::vector<Prerequisite> GetRequisitesToAcomplish(const TavrinZoneController& zone, int level) const;

private:
    void Inject(Container& container) override;

    CurrencyService* _currency = nullptr;
    StatisticsSystem* _statistics = nullptr;
};
} // namespace Quendel
