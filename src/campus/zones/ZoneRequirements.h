#pragma once

#include "engine/objects/Service.h"

#include <string>
#include <vector>

namespace Quendel
{
class BuildersService;
class TavrinZoneController;
class ZoneController;

/// What the campus has to build with.
class IZoneRequirementsProvider
{
public:
    virtual ~IZoneRequirementsProvider() = default;
    virtual double MoneyAmount() const = 0;
    /// 0 if it was never set. A zone's level is the statistic of its id with "_LVL".
    virtual int GetStatistic(const std::string& id) const = 0;
};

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
    /// Those that are not met yet.
    std::vector<ZoneRequisite> GetRequisitesToAcomplish(const TavrinZoneController& zone, int level) const;

private:
    void Inject(Container& container) override;

    IZoneRequirementsProvider* _campus = nullptr;
    BuildersService* _builders = nullptr;
};
} // namespace Quendel
