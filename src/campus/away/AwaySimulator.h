#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Service.h"

#include <optional>
#include <string>

namespace Quendel
{
class AwayStudentsSimulatorSubService;
class Fields;
class Random;
class SaveService;
class TavrinScheduleService;
class TimeService;
class VideoProfitsService;
class ZonesSystem;
struct AccountingReportPersistentModel;
struct TimeSettings;

struct TavrinAwaySettings
{
    int minimunSecondsToSimulate = 0; // a shorter absence moves only constructions and the booster

    void Describe(Fields& fields);
};

struct AwayCanteenSettings
{
    int minSimulatedFood = 3;
    int preTimeFoodPreparation = 100; // unified: so long before a meal the chefs have begun
    float minPercentage = 0.15f; // of the campus's seats, cooked by each chef
    float maxPercentage = 0.56f;

    void Describe(Fields& fields);
};

/// The money of the time away, by the name of its eCurrencyConcept. What was spent is negative.
class TavrinAwaySimulationResult
{
public:
    void AddAmountDelta(const std::string& key, double delta) { _movements[key] += delta; }
    /// 0 if nothing moved for that reason.
    double GetAmountDelta(const std::string& key) const;

    double MoneyGenerated() const;
    double MoneySpent() const;
    double MoneyBalance() const { return MoneyGenerated() + MoneySpent(); }

private:
    OrderedMap<std::string, double> _movements;
};

/// Pays the hours away from the last report before them.
class AwayAccountingSimulatorSubService : public Service
{
public:
    struct HoursWithMultipliers
    {
        int64_t incomeHours = 0;
        float incomeFactor = 1;
        int64_t expenseHours = 0;
        float expenseFactor = 1;
    };

    void Simulate(const std::optional<AccountingReportPersistentModel>& saved, int64_t gameHours,
        TavrinAwaySimulationResult& result) const;
    /// What is left of the booster, in whole game hours.
    HoursWithMultipliers GetHoursWithMultipliers() const;

private:
    void Inject(Container& container) override;

    TimeService* _time = nullptr;
    VideoProfitsService* _videoProfits = nullptr;
};

/// Food isn't saved: a player who comes back to a meal finds what the chefs would have cooked.
class AwayCanteenSimulatorSubService : public Service
{
public:
    void Simulate();

private:
    void Inject(Container& container) override;
    int SimulatedFood(int chefs);

    const AwayCanteenSettings* _settings = nullptr;
    Random* _random = nullptr;
    TavrinScheduleService* _schedule = nullptr;
    TimeService* _time = nullptr;
    ZonesSystem* _zones = nullptr;
};

/// Lets the time away pass at one stroke: the books by whole hours, the students by whole days, and the clock by what
/// is left of a day. Ten years cost no more than a week.
class TavrinAwaySimulatorService : public Service
{
public:
    /// The result is not booked yet.
    TavrinAwaySimulationResult SimulateGame(int64_t seconds);
    /// What happens now, the player doesn't watch.
    bool IsSimulating() const { return _isSimulating; }

private:
    void Inject(Container& container) override;

    const TimeSettings* _timeSettings = nullptr;
    AwayAccountingSimulatorSubService* _accounting = nullptr;
    AwayStudentsSimulatorSubService* _students = nullptr;
    SaveService* _save = nullptr;
    TavrinScheduleService* _schedule = nullptr;
    TimeService* _time = nullptr;
    bool _isSimulating = false;
};

/// Needs an IAwayTimeService.
void InstallAway(Container& container);
} // namespace Quendel
