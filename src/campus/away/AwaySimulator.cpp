/*
 * Turns the seconds of an absence into game minutes, hours and days, and lets each part pass in
 * its own unit. SimulateGame pays whole hours from the saved report into a result, passes whole
 * days to the students and moves the clock by the remainder, with _isSimulating raised throughout.
 * Filling the canteens is a separate call that reads the clock, so it belongs after the clock has
 * moved.
 */
#include "campus/away/AwaySimulator.h"

#include "campus/away/AwayBalance.h"
#include "campus/away/AwayStudents.h"
#include "campus/away/CompletedAwayNoticeSystem.h"
#include "campus/money/CurrencyService.h"
#include "campus/people/TavrinPeopleModel.h"
#include "campus/save/GamePersistentModel.h"
#include "campus/schedule/Schedule.h"
#include "campus/zones/CanteenController.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Random.h"
#include "engine/platform/Settings.h"
#include "world/away/Away.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
/// Far beyond any vault. It keeps the sums finite, whatever a save says.
constexpr double mostMoney = 1e18;

float CountedHours(int64_t hours, int64_t boostedHours, float factor)
{
    // Ten hours of which four are boosted at factor 2 count as 6 + 8 = 14. The minimum matters
    // when the boost outlasts the absence: without it the plain hours would go negative.
    const int64_t boosted = std::min(hours, boostedHours);
    return static_cast<float>(hours - boosted) + factor * static_cast<float>(boosted);
}

/// True for as long as it lives, also if something throws.
struct RaisedFlag
{
    explicit RaisedFlag(bool& flag) : flag(flag) { flag = true; }
    ~RaisedFlag() { flag = false; }

    // Refers to the owner's flag, which has to outlive this object. It doesn't count: a nested one
    // would lower the flag for the outer one too.
    bool& flag;
};
} // namespace

void TavrinAwaySettings::Describe(Fields& fields)
{
    fields("minimunSecondsToSimulate", minimunSecondsToSimulate);
}

void AwayCanteenSettings::Describe(Fields& fields)
{
    fields("minSimulatedFood", minSimulatedFood)("preTimeFoodPreparation", preTimeFoodPreparation);
    fields("minPercentage", minPercentage)("maxPercentage", maxPercentage);
}

double TavrinAwaySimulationResult::GetAmountDelta(const std::string& key) const
{
    const double* amount = _movements.Find(key);
    return amount ? *amount : 0;
}

double TavrinAwaySimulationResult::MoneyGenerated() const
{
    double sum = 0;
    // Each reason counts with its net sum: +50 and -20 under one key give 30 here and nothing in
    // MoneySpent.
    for (const auto& [key, amount] : _movements)
        sum += std::max(amount, 0.);
    return sum;
}

double TavrinAwaySimulationResult::MoneySpent() const
{
    double sum = 0;
    for (const auto& [key, amount] : _movements)
        sum += std::min(amount, 0.);
    return sum;
}

void AwayAccountingSimulatorSubService::Inject(Container& container)
{
    container.Fill(_time, _videoProfits);
}

auto AwayAccountingSimulatorSubService::GetHoursWithMultipliers() const -> HoursWithMultipliers
{
    const int boost = _time->ConvertFromRealDurationToUnifiedDuration(_videoProfits->GetProfitsRemainingTime());
    // The division drops a started hour, so two and a half hours of boost count as two. Expenses
    // keep their defaults, 0 hours at factor 1, so the booster doesn't touch them.
    return {.incomeHours = boost / TimeService::UNIFIED_HOUR, .incomeFactor = 1 + _videoProfits->GetProfitsBonus()};
}

void AwayAccountingSimulatorSubService::Simulate(const std::optional<AccountingReportPersistentModel>& saved,
    int64_t gameHours, TavrinAwaySimulationResult& result) const
{
    if (!saved)
        return;
    const HoursWithMultipliers boost = GetHoursWithMultipliers();
    const float incomeHours = CountedHours(gameHours, boost.incomeHours, boost.incomeFactor);
    const float expenseHours = CountedHours(gameHours, boost.expenseHours, boost.expenseFactor);
    const auto add = [&](eCurrencyConcept reason, double amount) {
        // Cut toward zero, so a fraction is neither paid nor charged: 12.7 becomes 12 and -12.7
        // becomes -12.
        result.AddAmountDelta(std::string(NameOf(reason)), std::clamp(std::trunc(amount), -mostMoney, mostMoney));
    };
    // Only the base amounts are used below: the multipliers come back as 0, so the report's own
    // totals would be 0 as well.
    const AccountingReport report = saved->Deserialize();
    add(eCurrencyConcept::TavrinGrant, report.TavrinGrant * incomeHours);
    add(eCurrencyConcept::EnrollmentsCost, report.Enrollments * incomeHours);
    add(eCurrencyConcept::TeacherSalaries, -report.TeacherSalaries * expenseHours);
    add(eCurrencyConcept::StaffSalaries, -report.StaffSalaries * expenseHours);
    add(eCurrencyConcept::EnergyCosts, -report.EnergyCosts * expenseHours);
}

void AwayCanteenSimulatorSubService::Inject(Container& container)
{
    container.Fill(_random, _schedule, _time, _zones);
    _settings = &container.Get<Settings>().Get<AwayCanteenSettings>();
}

void AwayCanteenSimulatorSubService::Simulate()
{
    if (!_schedule->IsScheduleEventActive(eScheduleType::eat, _time->GameTime(), _settings->preTimeFoodPreparation))
        return;
    const auto isCanteen = [](const auto& zone) { return zone.ZoneType() == TavrinZonesConstants::CANTEEN_TYPE; };
    // A canteen without a chef keeps the food it has.
    for (CanteenController* canteen : _zones->Find<CanteenController>(isCanteen))
        if (const auto chefs = canteen->AssignedPeople().FindPeopleAssignedForType(eTavrinPeopleType::Chef);
            !chefs.empty())
            canteen->Consumable().Set(SimulatedFood(static_cast<int>(chefs.size())));
}

int AwayCanteenSimulatorSubService::SimulatedFood(int chefs)
{
    const auto ofOneChef = static_cast<float>(_random->Number(_settings->minPercentage, _settings->maxPercentage));
    // One draw stands for each chef of this canteen. At 0.25 two chefs cook for half of 100 seats,
    // 50 meals; six would pass the whole, so the share stops at 1. The minimum applies even to a
    // campus without seats.
    const float share = std::clamp(ofOneChef * static_cast<float>(chefs), 0.f, 1.f);
    const int meals = static_cast<int>(share * static_cast<float>(StudentCap(*_zones)));
    return std::max(meals, _settings->minSimulatedFood);
}

void TavrinAwaySimulatorService::Inject(Container& container)
{
    container.Fill(_accounting, _students, _save, _schedule, _time);
    _timeSettings = &container.Get<Settings>().Get<TimeSettings>();
}

TavrinAwaySimulationResult TavrinAwaySimulatorService::SimulateGame(int64_t seconds)
{
    const RaisedFlag simulating(_isSimulating);
    // Not as a unified duration: that loses minutes after a day, and overflows in the eleventh year.
    const int64_t minutes = seconds * TimeService::MINUTES_IN_HOUR / _timeSettings->realSecondsForGameHour;
    // If a game hour takes 30 seconds, 3645 seconds are 7290 minutes, or 121 hours and a half: 121
    // hours are paid, 5 days go to the students, and the clock moves by an hour and a half.
    const int64_t hours = minutes / TimeService::MINUTES_IN_HOUR;
    const int restOfDay = TimeService::ConvertToUnifiedDuration(
        static_cast<int>(hours % TimeService::HOURS_IN_DAY), static_cast<int>(minutes % TimeService::MINUTES_IN_HOUR));

    TavrinAwaySimulationResult result;
    _accounting->Simulate(_save->GetPersistentModel<GamePersistentModel>()->accounting, hours, result);
    if (hours >= TimeService::HOURS_IN_DAY)
        _schedule->ApplyLastModification(); // the midnight that it waited for was the first of them
    _students->Simulate(hours / TimeService::HOURS_IN_DAY);
    // Whole days leave the time of day as it was, so only the remainder is added.
    _time->SetGameTime(TimeService::AddDurationToDuration(_time->GameTime(), restOfDay));
    _time->AdvanceGameTime(0); // tells of the new day, hour and minute, once each
    return result;
}

void InstallAway(Container& container)
{
    container.Bind<AwayService>();
    container.Bind<AwayBalanceService>();
    container.Bind<TavrinAwaySimulatorService>();
    container.Bind<AwayAccountingSimulatorSubService>();
    container.Bind<AwayStudentsSimulatorSubService>();
    container.Bind<AwayCanteenSimulatorSubService>();
    container.Bind<CompletedAwayNoticeSystem>();
}
} // namespace Quendel
