#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <memory>
#include <string>

namespace Quendel
{
class CallBase;
class CallFactory;
class UserModel;

/// The gems belong to the server: the game reads their count from the user's record, and asks to spend them.
class GemsController : public Service
{
public:
    Event<int /*delta*/, int /*total*/, std::string /*currencyType*/> onGemsSpent;
    Event<int /*total*/, std::string /*currencyType*/> onGemsSpentError;

    static std::string CurrencyType() { return "gems"; }

    int GetPremiumAmount() const;
    bool CanAffordPremiumPrice(int amount) const { return GetPremiumAmount() >= amount; }
    /// The count changes with the reply. One of the two events tells the outcome.
    void SpendPremiumCurrency(int amount);
    /// The last call failed without a reply, so the server may have taken the gems. If the next one asks for the same
    /// amount, the two are paid for once.
    bool IsUnanswered() const { return _unanswered != nullptr; }

private:
    void Inject(Container& container) override;
    void OnSpent(int amount);
    void OnSpendFailed(CallBase& call);

    UserModel* _userModel = nullptr;
    CallFactory* _callFactory = nullptr;
    std::shared_ptr<CallBase> _unanswered;
};
} // namespace Quendel
