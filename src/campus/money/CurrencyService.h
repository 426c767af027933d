#pragma once

#include "game-data/currency/CurrencyController.h"

#include <memory>
#include <vector>

namespace Quendel
{
class GemsController;
class UserModel;

/// Why money moves.
enum class eCurrencyConcept
{
    Unknown,
    Hack,
    TavrinGrant,
    EnrollmentsCost,
    TeacherSalaries,
    StaffSalaries,
    EnergyCosts,
    ZoneUpgrade,
    WorkerHire,
    Offline,
    CompetitionEntryCost,
    Vip,
    Tutorial,
    Balance,
};

inline std::vector<std::string_view> Names(eCurrencyConcept)
{
    return {"Unknown", "Hack", "TavrinGrant", "EnrollmentsCost", "TeacherSalaries", "StaffSalaries", "EnergyCosts",
        "ZoneUpgrade", "WorkerHire", "Offline", "CompetitionEntryCost", "Vip", "Tutorial", "Balance"};
}

class ICurrencyCapacityProvider
{
public:
    virtual ~ICurrencyCapacityProvider() = default;
    virtual double CurrencyCapacity() const = 0;
    /// With the next level of the rectorate; 0 if there is none.
    virtual double NextCurrencyCapacity() const = 0;
};

/// The campus's purse: its money, which the vault limits, and the player's gems.
class CurrencyService : public Service
{
public:
    static constexpr auto MONEY_CURRENCY = "Money";
    /// The item types of a movement that names none.
    static constexpr auto CURRENCY_INCOME_ITEM_TYPE = "Income", CURRENCY_EXPENSE_ITEM_TYPE = "Expense";

    /// The money's events; those of the gems are the GemsController's.
    CurrencyController::Movement& OnAmountAdded() { return _money->onAmountAdded; }
    CurrencyController::Movement& OnAmountSpent() { return _money->onAmountSpent; }

    double MoneyAmount() const { return _money->GetAmount(); }
    double MoneyAccumulatedAmount() const { return _money->GetAccumulatedAmount(); }
    double MoneyAmountPending() const { return _money->GetAmountPending(); }
    double MaxCurrency() const { return _capacity->CurrencyCapacity(); }
    /// How much more the vault takes.
    double Room() const;
    /// Not even a coin more.
    bool IsVaultFull() const { return Room() < 1; }
    double NextMaxCurrency() const { return _capacity->NextCurrencyCapacity(); }
    GemsController& Gems() const { return *_gems; }
    int GemsAmount() const;
    int TeacherTokenAmount() const;

    /// What doesn't fit into the vault is lost. Money that is above its capacity already stays.
    void AddMoney(double amount, const std::string& itemType, eCurrencyConcept reason);
    /// False, and nothing is spent, if it is more than there is.
    [[nodiscard]] bool SpendMoney(double amount, const std::string& itemType, eCurrencyConcept reason);

    void Load(CurrencySaveModel saved);
    CurrencySaveModel Save() const { return _money->Save(); }

private:
    void Inject(Container& container) override;

    ICurrencyCapacityProvider* _capacity = nullptr;
    GemsController* _gems = nullptr;
    UserModel* _user = nullptr;
    std::unique_ptr<CurrencyController> _money;
};

/// Needs an ICurrencyCapacityProvider.
void InstallMoney(Container& container);
} // namespace Quendel
