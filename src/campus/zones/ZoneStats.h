#pragma once

namespace Quendel
{
class FacultyController;
class TavrinZoneController;
class ZonesSystem;

/// What a zone gives and costs. A total is that of the zone and of the built zones in it, at their present levels.
/// One "when built" counts instead the zones that come with the building, whether it stands or not.
class ZoneStatsSubController
{
public:
    explicit ZoneStatsSubController(const TavrinZoneController& zone) : _zone(zone) {}

    /// Seats for students.
    int TotalCapacity() const;
    int TotalCapacityWhenBuilt() const;

    /// The energy that a stay gives a student.
    float TotalEnergyStat() const;
    float TotalEnergyStatWithBonus() const { return TotalEnergyStat() * GetEnergyBonus(); }
    float EnergyStatWithBonus(int level) const;
    float GetEnergyBonus() const;

    /// The motivation that a stay gives.
    float TotalMotivationStat() const;
    float TotalMotivationWithBonus() const { return TotalMotivationStat() * GetMotivationBonus(); }
    float MotivationWithBonus(int level) const;
    float GetMotivationBonus() const;

    /// What each student pays on top of the fee.
    double TotalExtraIncomeWithBonus() const;
    double TotalExtraIncomeWhenBuiltWithBonus() const;
    double ExtraIncomeWithBonus(int level) const;
    float GetEarningBonus() const;

    /// In a faculty, how far its students can learn; elsewhere, what a stay teaches.
    double TotalExtraStatWithBonus() const;
    double TotalExtraStatWhenBuiltWithBonus() const;
    double ExtraStatWithBonus(int level) const;
    float GetExtraStatBonus() const;

    /// Beds. No bonus raises them.
    double TotalResidenceCapacityWithBonus() const;
    int ResidenceCapacityWithBonus(int level) const;

    /// The electricity that it consumes.
    int TotalEnergyCost() const;
    int TotalEnergyCostWhenBuilt() const;

    /// The zone itself or the nearest around it; may be none.
    static FacultyController* GetFaculty(const TavrinZoneController& zone);

private:
    const TavrinZoneController& _zone;
};

/// The students that all built zones hold.
int StudentCap(const ZonesSystem& zones);
} // namespace Quendel
