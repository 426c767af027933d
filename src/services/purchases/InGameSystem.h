#pragma once

#include "services/calls/ModelCall.h"
#include "services/purchases/NativeInAppSystem.h"

namespace Quendel
{
class CallFactory;

struct CallInGame : ModelCall
{
    CallInGame() : ModelCall("Buy/InGame", {Fills::player, Fills::dynamicData}, Session::AfterOwn) {}

    void SetInGame(const std::string& id) { AddParameter("inGame", id); }

    std::vector<GachaPrizesModel> prizes;

    void Describe(Fields& fields) override { ModelCall::Describe(fields("prizes", prizes)); }
};

using OnInGamePurchaseEnds = OwnedCallback<const CallInGame&>;

/// Has the server trade one of the player's resources for another, one pack at a time. Only the server checks the
/// price.
class InGameSystem : public Service
{
public:
    /// Also after a restart, which ends the call without an answer.
    void Initialize() { _lastPurchaseResult = PURCHASE_RESULT::SUCCESS; }

    /// Of the last or running purchase; none before the first.
    const InGameStaticModel* InGame() const { return _inGame; }
    PURCHASE_RESULT LastPurchaseResult() const { return _lastPurchaseResult; }

    /// Does nothing, and doesn't call back, while another is in process.
    void Purchase(const InGameStaticModel& inGame, const std::string& context, OnInGamePurchaseEnds onEnd);
    void Purchase(const InGameStaticModel& inGame, const std::string& context, OnPurchase onEnd);

private:
    void Inject(Container& container) override;
    void SendEventsToAnalytics(const std::string& context);

    CallFactory* _callFactory = nullptr;
    IAnalyticsProvider* _analytics = nullptr;

    const InGameStaticModel* _inGame = nullptr;
    PURCHASE_RESULT _lastPurchaseResult = PURCHASE_RESULT::SUCCESS;
};
} // namespace Quendel
