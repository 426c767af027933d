#include "game-server/Commands.h"

#include <algorithm>

namespace Quendel::Server
{
namespace
{
void ReplyToPurchase(Exchange& call)
{
    call.ReplyWithPlayer();
    call.reply["dynamicData"] = DynamicData(call, SentQuests::DecidedHere);
    call.reply["prizes"] = JsonValue::List();
}
} // namespace

void UsePremium(Exchange& call)
{
    const int amount = call.Parameter<int>("amount");
    Require(amount > 0, ErrorCodes::BadParameters);
    Require(call.account.Spend(call.tables.PremiumResource(), amount), ErrorCodes::InGameInsufficientResources);
    call.ReplyWithPlayer();
}

void BuyInGame(Exchange& call)
{
    const InGameRow& pack = RequireRow(call.tables.inGames, call.Parameter("inGame"), ErrorCodes::InGameNotFound);
    Require(call.account.Spend(pack.resource, pack.amount), ErrorCodes::InGameInsufficientResources);
    call.account.Credit(pack.result_resource, pack.amount_result);
    ReplyToPurchase(call);
}

/// There is no real store to ask, so any receipt counts: once, and for the account that brought it first.
void BuyInApp(Exchange& call)
{
    const InAppRow& pack = RequireRow(call.tables.inApps, call.Parameter("inApp"), ErrorCodes::InAppNotFound);
    const std::string receipt = call.Parameter("receipt");
    const std::string hash = Fingerprint(receipt);
    const auto owner = call.records.FindOwner(Records::Unique::Receipt, receipt);
    Require(!receipt.empty() && (!owner || owner == call.account.id), ErrorCodes::InAppInvalidReceipt);
    if (!owner && std::ranges::count(call.account.receiptHashes, hash) == 0)
    {
        call.records.KeepOwner(Records::Unique::Receipt, receipt, call.account.id);
        call.account.receiptHashes.push_back(hash);
        for (const auto& [resource, amount] : pack.grants)
            if (!resource.empty() && resource != "-")
                call.account.Credit(resource, amount);
    }
    ReplyToPurchase(call);
}
} // namespace Quendel::Server
