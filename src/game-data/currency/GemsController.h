#pragma once

#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
class CallFactory;
class UserModel;

class IPremiumCurrencyEventsListener
{
public:
    virtual ~IPremiumCurrencyEventsListener() = default;
    virtual void OnGemsSpent(int delta, int total, const std::string& currencyType) = 0;
    virtual void OnGemsSpentError(int total, const std::string& currencyType) = 0;
};

/// The gems belong to the server: the game reads their count from the user's record, and asks to spend them.
class GemsController : public Service
{
public:
    static std::string CurrencyType() { return "gems"; }

    int GetPremiumAmount() const;
    bool CanAffordPremiumPrice(int amount) const { return GetPremiumAmount() >= amount; }
    /// The count changes with the reply. An IPremiumCurrencyEventsListener, if one is bound, hears the outcome.
    void SpendPremiumCurrency(int amount);

private:
    void Inject(Container& container) override;
    void OnSpent(int amount);
    void OnSpendFailed();

    UserModel* _userModel = nullptr;
    CallFactory* _callFactory = nullptr;
    IPremiumCurrencyEventsListener* _listener = nullptr;
};
} // namespace Quendel
