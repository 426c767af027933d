#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
class CallFactory;
class CurrencyStatistic;
class NotedCalls;
class UserModel;

/// What gems can finish. A job's name means the same job after a restart, and never a later one.
class IGemsJobs
{
public:
    virtual ~IGemsJobs() = default;
    /// False if it runs no more.
    virtual bool Finish(const std::string& job) = 0;
};

/// The gems belong to the server: the game reads their count from the user's record, and asks to spend them.
/// A CurrencyStatistic, if one is bound, hears of each new count.
class GemsController : public Service
{
public:
    Event<int /*delta*/, int /*total*/, std::string /*currencyType*/> onGemsSpent;
    Event<int /*total*/, std::string /*currencyType*/> onGemsSpentError;

    static std::string CurrencyType() { return "gems"; }

    /// Before any are spent.
    void Initialize(NotedCalls& notedCalls, IGemsJobs& jobs);

    int GetPremiumAmount() const;
    bool CanAffordPremiumPrice(int amount) const { return GetPremiumAmount() >= amount; }
    /// With the reply the count changes and the job is finished; if that has ended by then, the gems come back.
    /// One of the two events tells the outcome.
    void SpendPremiumCurrency(int amount, const std::string& job);
    /// The server may have taken the gems for it. Another try, or else the next start, settles that.
    bool IsUnanswered(const std::string& job) const;

private:
    void Inject(Container& container) override;
    void GetBack(const std::string& payment);
    void OnSpendFailed();

    UserModel* _userModel = nullptr;
    CallFactory* _callFactory = nullptr;
    CurrencyStatistic* _statistic = nullptr;
    NotedCalls* _notedCalls = nullptr;
};
} // namespace Quendel
