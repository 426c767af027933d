/*
 * Spends gems by asking the server, and ties each payment to a named job. The calls go through
 * NotedCalls, whose handlers are defined in Initialize, so that has to run before the first
 * payment. When a payment is answered, its handler finishes the job, or sends a second call to get
 * the gems back if the job has ended. The count itself is read from the user's record.
 */
#include "game-data/currency/GemsController.h"

#include "engine/data/Log.h"
#include "game-data/currency/CurrencyStatistic.h"
#include "game-data/save/NotedCalls.h"
#include "server-client/UserModel.h"

namespace Quendel
{
namespace
{
const std::string paymentKind = "gems", refundKind = "gems-back";

// Both calls share this answer: its "player" part is read straight into the user's record, which
// is how the gem count changes.
class CallPremium : public CallBase
{
public:
    using CallBase::CallBase;
    void Describe(Fields& fields) override { fields("player", *_player); }

private:
    void Inject(Container& container) override { container.Fill(_player); }

    UserModel* _player = nullptr;
};

using CallUsePremium = WithCommand<CallPremium, "/User/UsePremium">;
using CallReturnPremium = WithCommand<CallPremium, "/User/ReturnPremium">;
} // namespace

void GemsController::Inject(Container& container)
{
    container.Fill(_userModel, _callFactory);
    _statistic = container.Find<CurrencyStatistic>();
}

void GemsController::Initialize(NotedCalls& notedCalls, IGemsJobs& jobs)
{
    _notedCalls = &notedCalls;
    // Refers to both the controller and the jobs for as long as the handler is defined, so both
    // must outlive its use. The payment's idempotency key tells the server which payment to
    // return.
    notedCalls.Define<CallUsePremium>(paymentKind, [this, &jobs](CallUsePremium& call, const std::string& job) {
        if (!jobs.Finish(job))
            GetBack(call.IdempotencyKey());
    });
    // There is no job to finish after a refund, as the answer has already updated the user's
    // record.
    notedCalls.Define<CallReturnPremium>(refundKind, [](CallReturnPremium&, const std::string&) {});
    if (_statistic)
        _userModel->resources[CurrencyType()].Watch(this, [this](int amount) {
            _statistic->SetCurrentPremiumCurrency(amount, CurrencyType());
            _statistic->SetMaxSpentPremiumCurrency(amount, CurrencyType());
        });
}

int GemsController::GetPremiumAmount() const
{
    return _userModel->GetResourceAmount(CurrencyType());
}

void GemsController::SpendPremiumCurrency(int amount, const std::string& job)
{
    const auto call = _callFactory->Create<CallUsePremium>();
    call->AddParameter("amount", amount);
    // The total is read when the callback runs, so listeners get the count of that moment and not
    // the one from before the payment.
    const auto onSpent = [this, amount] { onGemsSpent(amount, GetPremiumAmount(), CurrencyType()); };
    _notedCalls->Send(paymentKind, job, call, this, onSpent, [this] { OnSpendFailed(); });
}

bool GemsController::IsUnanswered(const std::string& job) const
{
    return _notedCalls->IsNoted(paymentKind, job);
}

void GemsController::GetBack(const std::string& payment)
{
    const auto call = _callFactory->Create<CallReturnPremium>();
    call->AddParameter("payment", payment);
    // The payment's key also serves as the job's name, which ties the note of a refund to that one
    // payment.
    _notedCalls->Send(refundKind, payment, call, this);
}

void GemsController::OnSpendFailed()
{
    onGemsSpentError(GetPremiumAmount(), CurrencyType());
    LogInfo("Currency premium resource provider response failed");
}
} // namespace Quendel
