/*
 * Trades resources through a server call and remembers how the latest trade ended. Purchase marks
 * it as running and sends the call, whose handler sets the result, reports a success and calls
 * back, in that order.
 */
#include "services/purchases/InGameSystem.h"

#include "engine/outside/analytics/Analytics.h"
#include "server-client/CallFactory.h"

namespace Quendel
{
using enum PURCHASE_RESULT;

void InGameSystem::Inject(Container& container)
{
    container.Fill(_analytics, _callFactory);
}

void InGameSystem::Purchase(const InGameStaticModel& inGame, const std::string& context, OnInGamePurchaseEnds onEnd)
{
    if (_lastPurchaseResult == IN_PROCESS)
        return;
    _inGame = &inGame;
    _lastPurchaseResult = IN_PROCESS;

    const auto end = [this, context, onEnd](CallInGame& ended) {
        _lastPurchaseResult = ended.result == CallBase::RESULT_OK ? SUCCESS : ERROR;
        if (_lastPurchaseResult == SUCCESS)
            SendEventsToAnalytics(context);
        // The result is already set here, so the callback may start another purchase, and the
        // other overload can read it.
        onEnd(ended);
    };
    const auto call = _callFactory->Create<CallInGame>();
    call->SetInGame(inGame.id);
    // The same handler serves success and failure and tells them apart by the call's result.
    call->Call(this, end, end);
}

void InGameSystem::Purchase(const InGameStaticModel& inGame, const std::string& context, OnPurchase onEnd)
{
    Purchase(inGame, context, {this, [this, onEnd](const CallInGame&) { onEnd(_lastPurchaseResult); }});
}

void InGameSystem::SendEventsToAnalytics(const std::string& context)
{
    using enum ResourceEvent::EType;
    // Still the pack of this call, as Purchase changes it only when none is in process.
    const InGameStaticModel& pack = *_inGame;
    _analytics->SendEvent(DesignEvent{.Name = pack.id, .Categories = {context, "InGame"}});
    _analytics->SendEvent(ResourceEvent{Substraction, context, pack.id, pack.amount, pack.resource});
    _analytics->SendEvent(ResourceEvent{Addition, context, pack.id, pack.amount_result, pack.result_resource});
}
} // namespace Quendel
