#include "campus/accounting/Accounting.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/city/TavrinCityModel.h"
#include "campus/energy/Energy.h"
#include "campus/managers/Managers.h"
#include "campus/money/CurrencyService.h"
#include "campus/money/VideoProfits.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"
#include "world/city/CitySystem.h"
#include "world/zones/ZonesSystem.h"

#include <tuple>

namespace Quendel
{
void AccountingReportPersistentModel::Describe(Fields& fields)
{
    fields("tavrinGrant", tavrinGrant)("enrollments", enrollments)("teacherSalaries", teacherSalaries);
    fields("staffSalaries", staffSalaries)("energyCosts", energyCosts);
}

void AccountingService::Inject(Container& container)
{
    container.Fill(_bonuses, _cities, _currency, _energy, _managers, _students, _videoProfits, _workers, _zones);
}

AccountingReport AccountingService::Report()
{
    if (!_report)
        GenerateReport();
    return _report.value_or(AccountingReport());
}

void AccountingService::GenerateReport()
{
    if (!_cities->CurrentLoadedCity())
        return;
    const AccountingReport report{
        .TavrinGrant = Grant(),
        .Enrollments = FeeOfOneStudent() * _students->EnrolledStudents(),
        .TeacherSalaries = TeacherSalaries(),
        .StaffSalaries = StaffSalaries(),
        .EnergyCosts = _energy->EnergyCurrencyCost(),
        .IncomeMultiplier = 1 + _videoProfits->GetProfitsBonus(),
        .ExpenseMultiplier = 1,
    };
    const std::optional<AccountingReport> previous = std::exchange(_report, report);
    onReportGenerated(report);
    if (!previous || previous->Balance() != report.Balance())
        onBalanceChanged(report);
}

double AccountingService::Grant() const
{
    const float factor = _bonuses->TotalEarning.PercentageBonus() + _managers->GetTotalProfitsMultiplier();
    return static_cast<float>(CampusOf(*_cities).tavrinStaticModel.baseHourlyMoney) * factor;
}

double AccountingService::FeeOfOneStudent() const
{
    double fee = CampusOf(*_cities).tavrinStaticModel.enrollmentCost;
    for (const TavrinZoneController* zone : _zones->Find<TavrinZoneController>(&ZoneController::IsBuilt))
        if (!zone->Model().row.extraIncome.empty())
            fee += zone->Stats().ExtraIncomeWithBonus(zone->Level());
    return fee;
}

double AccountingService::TeacherSalaries() const
{
    double sum = 0;
    for (const TeacherController* teacher : _workers->Teachers())
        sum += teacher->Stats().GetStat(eStatType::Salary);
    return sum;
}

double AccountingService::StaffSalaries() const
{
    double sum = 0;
    for (const eWorkerType type : {eWorkerType::Chef, eWorkerType::Janitor})
        for (const WorkerController* worker : _workers->GetWorkers(type))
            sum += worker->Model().row.hourlyMoney;
    return sum;
}

void AccountingService::Commit()
{
    GenerateReport();
    const AccountingReport report = Report();
    if (report.Balance() > 0)
        _currency->AddMoney(report.Balance(), CurrencyService::CURRENCY_INCOME_ITEM_TYPE, eCurrencyConcept::Balance);
    else if (report.Balance() < 0)
        std::ignore = _currency->SpendMoney( // a loss that the purse can't cover is forgiven
            -report.Balance(), CurrencyService::CURRENCY_EXPENSE_ITEM_TYPE, eCurrencyConcept::Balance);
    onBalanceCommited(report);
}

AccountingReportPersistentModel AccountingService::Save()
{
    const AccountingReport report = Report();
    return {report.TavrinGrant, report.Enrollments, report.TeacherSalaries, report.StaffSalaries, report.EnergyCosts};
}

void InstallAccounting(Container& container)
{
    container.Bind<AccountingService>();
}
} // namespace Quendel
