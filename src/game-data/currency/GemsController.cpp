#include "game-data/currency/GemsController.h"

#include "engine/data/Log.h"
#include "server-client/CallFactory.h"
#include "server-client/ErrorCodes.h"
#include "server-client/UserModel.h"

namespace Quendel
{
namespace
{
class CallUsePremium : public CallBase
{
public:
    CallUsePremium() : CallBase("/User/UsePremium") {}
    void Describe(Fields& fields) override { fields("player", *_player); }

private:
    void Inject(Container& container) override { container.Fill(_player); }

    UserModel* _player = nullptr;
};
} // namespace

void GemsController::Inject(Container& container)
{
    container.Fill(_userModel, _callFactory);
}

int GemsController::GetPremiumAmount() const
{
    return _userModel->GetResourceAmount(CurrencyType());
}

void GemsController::SpendPremiumCurrency(int amount)
{
    std::shared_ptr<CallBase> call = std::exchange(_unanswered, nullptr);
    if (!call) // one that asks for another amount is a new call to the server in any case
        call = _callFactory->Create<CallUsePremium>();
    call->AddParameter("amount", amount);
    call->Call(this, [this, amount] { OnSpent(amount); }, [this](CallBase& failed) { OnSpendFailed(failed); });
}

void GemsController::OnSpent(int amount)
{
    onGemsSpent(amount, GetPremiumAmount(), CurrencyType());
}

void GemsController::OnSpendFailed(CallBase& call)
{
    _unanswered = call.errorCode == ErrorCodes::ConnectionError ? call.shared_from_this() : nullptr;
    onGemsSpentError(GetPremiumAmount(), CurrencyType());
    LogInfo("Currency premium resource provider response failed");
}
} // namespace Quendel
