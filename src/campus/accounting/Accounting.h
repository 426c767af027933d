#pragma once

#include "campus/accounting/AccountingReport.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <optional>

namespace Quendel
{
class BonusRuntimeModel;
class CitySystem;
class CurrencyService;
class EnergyService;
class ManagerMultipliersService;
class StudentSystem;
class VideoProfitsService;
class WorkersSystem;
class ZonesSystem;

/// The campus's books: the grant and the fees against the wages and the energy bill, once a game hour.
class AccountingService : public Service
{
public:
    /// Each hour, and after each construction, research, new manager and change of staff. An open menu that shows what
    /// these change, such as a limit, refreshes with it.
    Event<AccountingReport> onReportGenerated;
    /// After onReportGenerated, unless the balance is exactly that of the report before.
    Event<AccountingReport> onBalanceChanged;
    /// The hour is booked, even if no money has moved.
    Event<AccountingReport> onBalanceCommited;

    /// The last one, generated now if there is none. All zeros while no campus is loaded.
    AccountingReport Report();
    /// After anything that changes what the campus earns or pays.
    void GenerateReport();
    /// Books one hour, from a new report. A gain stops at the vault; a loss larger than the purse takes nothing.
    void Commit();

    AccountingReportPersistentModel Save();

private:
    void Inject(Container& container) override;
    double Grant() const;
    double FeeOfOneStudent() const;
    double TeacherSalaries() const;
    double StaffSalaries() const;

    BonusRuntimeModel* _bonuses = nullptr;
    CitySystem* _cities = nullptr;
    CurrencyService* _currency = nullptr;
    EnergyService* _energy = nullptr;
    ManagerMultipliersService* _managers = nullptr;
    StudentSystem* _students = nullptr;
    VideoProfitsService* _videoProfits = nullptr;
    WorkersSystem* _workers = nullptr;
    ZonesSystem* _zones = nullptr;

    std::optional<AccountingReport> _report;
};

void InstallAccounting(Container& container);
} // namespace Quendel
