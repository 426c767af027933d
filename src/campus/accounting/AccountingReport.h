#pragma once

namespace Quendel
{
class Fields;

/// What one game hour brings and costs. The five amounts are without their multipliers.
struct AccountingReport
{
    double TavrinGrant = 0;
    double Enrollments = 0;
    double TeacherSalaries = 0;
    double StaffSalaries = 0;
    double EnergyCosts = 0;
    float IncomeMultiplier = 0;
    float ExpenseMultiplier = 0;

    double TotalTavrinGrant() const { return TavrinGrant * IncomeMultiplier; }
    double TotalEnrollments() const { return Enrollments * IncomeMultiplier; }
    double TotalTeacherSalaries() const { return TeacherSalaries * ExpenseMultiplier; }
    double TotalStaffSalaries() const { return StaffSalaries * ExpenseMultiplier; }
    double TotalEnergyCosts() const { return EnergyCosts * ExpenseMultiplier; }

    double Income() const { return TotalTavrinGrant() + TotalEnrollments(); }
    double Expense() const { return TotalTeacherSalaries() + TotalStaffSalaries() + TotalEnergyCosts(); }
    double Balance() const { return Income() - Expense(); }

    double BaseIncome() const { return TavrinGrant + Enrollments; }
    double BaseExpense() const { return TeacherSalaries + StaffSalaries + EnergyCosts; }

    bool operator==(const AccountingReport&) const = default;
};

/// The last report before the player left, from which the time away is paid.
struct AccountingReportPersistentModel
{
    double tavrinGrant = 0;
    double enrollments = 0;
    double teacherSalaries = 0;
    double staffSalaries = 0;
    double energyCosts = 0;

    /// Its multipliers are 0: the reader sets its own.
    AccountingReport Deserialize() const
    {
        return {tavrinGrant, enrollments, teacherSalaries, staffSalaries, energyCosts};
    }
    void Describe(Fields& fields);
};
} // namespace Quendel
