/*
 * Computes what a zone yields and consumes, alone or summed over its hierarchy. The totals share
 * one recursive sum and differ in the value they read and in which children they count. Bonuses
 * come from the shared runtime model, and some also depend on the faculty around the zone. The
 * student cap stands apart: it runs over the flat list of zones.
 */
#include "campus/zones/ZoneStats.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/managers/Managers.h"
#include "campus/stats/StatType.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
using Zone = const TavrinZoneController&;

/// Adds up what `valueOf` says of a zone and of those in it, as far down as they `count`.
template <class ValueOf, class Counts>
std::invoke_result_t<ValueOf, Zone> Sum(Zone zone, ValueOf valueOf, Counts counts)
{
    // The starting zone is added without a test, so callers that need one must make it first. A
    // child that fails the test takes its whole branch with it, even if something below would
    // pass. The result has the type that the value function returns, so whole numbers stay whole.
    auto sum = valueOf(zone);
    for (const ZoneController* child : zone.Hierarchy().Children())
        if (counts(static_cast<Zone>(*child)))
            sum += Sum(static_cast<Zone>(*child), valueOf, counts);
    return sum;
}

auto SumOfBuilt(Zone zone, auto valueOf)
{
    const auto isBuilt = [](Zone part) { return part.IsBuilt(); };
    // The starting zone may also be under construction, but the zones in it must be built to
    // count. If it is neither built nor under construction, the total is 0 whatever lies inside.
    return isBuilt(zone) || zone.Build().IsBuilding() ? Sum(zone, valueOf, isBuilt) : 0;
}

auto SumWhenBuilt(Zone zone, auto valueOf)
{
    // A child comes with the building if its view starts at level 1. One without a view is left
    // out, along with the zones in it.
    return Sum(zone, valueOf, [](Zone part) { return part.View() && part.View()->InitialLevel() == 1; });
}

int CapacityOf(Zone zone)
{
    return zone.Model().GetCapacity();
}

int EnergyCostOf(Zone zone)
{
    return zone.Model().GetEnergyConsumed(zone.Level());
}

double ExtraIncomeOf(Zone zone)
{
    // Goes through the zone's own stats, so in a total each part brings the bonus that applies to
    // it.
    return zone.Stats().ExtraIncomeWithBonus(zone.Level());
}

double ExtraStatOf(Zone zone)
{
    return zone.Stats().ExtraStatWithBonus(zone.Level());
}

const BonusRuntimeModel& BonusesOf(Zone zone)
{
    return zone.Services().Get<BonusRuntimeModel>();
}

/// With what the zone's faculty and that faculty's subject have gained; 1 outside a faculty.
float FacultyFactor(Zone zone, const KeyedBonus<std::string>& byFaculty, const KeyedBonus<eStatType>& bySubject)
{
    const FacultyController* faculty = ZoneStatsSubController::GetFaculty(zone);
    if (!faculty)
        return 1;
    // The two gains add up and don't multiply: 0.2 for the faculty and 0.1 for its subject give
    // 1.3, not 1.32.
    return 1 + BonusRuntimeModel::GetBonusAdditiveFloat(byFaculty, faculty->Id()) +
        BonusRuntimeModel::GetBonusAdditiveFloat(bySubject, faculty->MainStat());
}
} // namespace

int ZoneStatsSubController::TotalCapacity() const
{
    // Stricter than the other totals of built zones: during its first construction a zone offers
    // no seats, though the shared sum would let it through.
    return _zone.IsBuilt() ? SumOfBuilt(_zone, CapacityOf) : 0;
}

int ZoneStatsSubController::TotalCapacityWhenBuilt() const
{
    return SumWhenBuilt(_zone, CapacityOf);
}

float ZoneStatsSubController::TotalEnergyStat() const
{
    // Sums plain values. The total with bonus multiplies this sum once by the bonus of the zone
    // that was asked, so a canteen inside another zone doesn't bring its own bonus into it.
    return SumOfBuilt(_zone, [](Zone zone) { return zone.Model().GetEnergyStat(zone.Level()); });
}

float ZoneStatsSubController::EnergyStatWithBonus(int level) const
{
    return _zone.Model().GetEnergyStat(level) * GetEnergyBonus();
}

float ZoneStatsSubController::TotalMotivationStat() const
{
    return SumOfBuilt(_zone, [](Zone zone) { return zone.Model().GetMotivationStat(zone.Level()); });
}

float ZoneStatsSubController::MotivationWithBonus(int level) const
{
    return _zone.Model().GetMotivationStat(level) * GetMotivationBonus();
}

double ZoneStatsSubController::TotalExtraIncomeWithBonus() const
{
    return SumOfBuilt(_zone, ExtraIncomeOf);
}

double ZoneStatsSubController::TotalExtraIncomeWhenBuiltWithBonus() const
{
    return SumWhenBuilt(_zone, ExtraIncomeOf);
}

double ZoneStatsSubController::ExtraIncomeWithBonus(int level) const
{
    return _zone.Model().GetExtraIncome(level) * GetEarningBonus();
}

double ZoneStatsSubController::TotalExtraStatWithBonus() const
{
    return SumOfBuilt(_zone, ExtraStatOf);
}

double ZoneStatsSubController::TotalExtraStatWhenBuiltWithBonus() const
{
    return SumWhenBuilt(_zone, ExtraStatOf);
}

double ZoneStatsSubController::ExtraStatWithBonus(int level) const
{
    return static_cast<double>(GetExtraStatBonus()) * _zone.Model().GetExtraStat(level);
}

double ZoneStatsSubController::TotalResidenceCapacityWithBonus() const
{
    // The sum is made in whole numbers and widened to double on return.
    return SumOfBuilt(_zone, [](Zone zone) { return zone.Stats().ResidenceCapacityWithBonus(zone.Level()); });
}

int ZoneStatsSubController::ResidenceCapacityWithBonus(int level) const
{
    return _zone.Model().GetResidenceCapacity(level);
}

int ZoneStatsSubController::TotalEnergyCost() const
{
    return SumOfBuilt(_zone, EnergyCostOf);
}

int ZoneStatsSubController::TotalEnergyCostWhenBuilt() const
{
    return SumWhenBuilt(_zone, EnergyCostOf);
}

FacultyController* ZoneStatsSubController::GetFaculty(const TavrinZoneController& zone)
{
    return zone.Hierarchy().FindParent<FacultyController>();
}

float ZoneStatsSubController::GetEnergyBonus() const
{
    const BonusRuntimeModel& bonuses = BonusesOf(_zone);
    // Whatever is not a canteen by its row's controller type gets the free time bonus, so there is
    // no neutral case as there is for motivation.
    const bool isCanteen = _zone.Model().row.controllerType == TavrinZonesConstants::CANTEEN_TYPE;
    return (isCanteen ? bonuses.EatBonus : bonuses.FreeTimeBonus).PercentageBonus();
}

float ZoneStatsSubController::GetMotivationBonus() const
{
    const bool isGym = _zone.ZoneType() == TavrinZonesConstants::GYM_TYPE;
    // Outside a gym the factor is 1, which leaves the motivation unchanged.
    return isGym ? BonusesOf(_zone).GymMotivationBonus.PercentageBonus() : 1;
}

float ZoneStatsSubController::GetEarningBonus() const
{
    const BonusRuntimeModel& bonuses = BonusesOf(_zone);
    // The parts are added to one factor: 1.3 from the faculty, 0.5 from the managers and 0.1 on
    // total earnings make 1.9, so an income of 100 becomes 190. Outside a faculty the first part
    // is 1, and the other two still apply.
    return FacultyFactor(_zone, bonuses.FacultyEarningBonus, bonuses.StatEarningBonus) +
        _zone.Services().Get<ManagerMultipliersService>().GetTotalProfitsMultiplier() +
        bonuses.TotalEarning.AdditiveBonusFloat();
}

float ZoneStatsSubController::GetExtraStatBonus() const
{
    const BonusRuntimeModel& bonuses = BonusesOf(_zone);
    return FacultyFactor(_zone, bonuses.FacultyLearningCapacity, bonuses.StatLearningCapacity);
}

int StudentCap(const ZonesSystem& zones)
{
    int seats = 0;
    // The list already holds the nested zones, so each one's own capacity is taken here; totals
    // would count rooms twice. A negative capacity counts as 0: 30, -1 and 20 give 50 seats.
    for (const TavrinZoneController* zone : zones.Find<TavrinZoneController>(&ZoneController::IsBuilt))
        seats += std::max(CapacityOf(*zone), 0);
    return seats;
}
} // namespace Quendel
