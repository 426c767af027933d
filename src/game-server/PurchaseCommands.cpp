/*
 * Carries out payments on the account of a call: spending a resource, giving a spent amount back,
 * and buying packs with resources or receipts. Each command works on `call.account` and fills
 * `call.reply`; the account is stored by the caller once the command has returned. A sale is
 * checked and removed first and then goes through the same receipt purchase as any pack, so the
 * receipt rules stand in one place.
 */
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
    // ReturnPremium reads this member from the kept reply to learn how much to credit, so both
    // must use the same name.
    call.reply["spent"] = amount;
    call.ReplyWithPlayer();
}

/// Undoes the UsePremium whose key is "payment": its reply reached the game when there was nothing left to pay for.
void ReturnPremium(Exchange& call)
{
    const std::string payment = Records::RequestIdentity(call.Parameter("payment"), "User/UsePremium", call.account.id);
    if (const auto reply = call.records.FindReply(payment))
    {
        int amount = 0;
        ReadJson(JsonValue::Parse(*reply), [&](Fields& fields) { fields("spent", amount); });
        call.account.Credit(call.tables.PremiumResource(), amount);
        // Without the reply, a second return of the same payment finds nothing and credits
        // nothing.
        call.records.ForgetReply(payment);
    }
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
    // A receipt that this account has already used skips the grant but still gets a normal reply.
    // The account's own hashes are checked as well as the owner.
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

/// A receipt that was granted before buys nothing more, and is not refused.
void PurchaseSale(Exchange& call)
{
    auto& sales = call.OwnBelongings().sales;
    if (std::ranges::count(call.account.receiptHashes, Fingerprint(call.Parameter("receipt"))) == 0)
    {
        const std::string id = call.Parameter("saleId");
        const OwnSale& sale = RequireRow(sales, id, ErrorCodes::SaleNotFound);
        Require(sale.IsOn(call.now) && sale.in_app == call.Parameter("inApp"), ErrorCodes::SaleNotFound);
        // `sale` refers into `sales` and is not to be used after this. The sale is gone once
        // bought, so another receipt can't buy it again.
        sales.erase(id);
    }
    BuyInApp(call);
    // Comes after BuyInApp, whose reply sets `dynamicData` as a whole and would wipe out the
    // sales.
    ReplyWithSales(call);
}

void ReplyWithSales(Exchange& call)
{
    JsonValue sales = JsonValue::Members();
    for (const auto& [id, sale] : call.OwnBelongings().sales)
        if (sale.IsOn(call.now))
            sales[id] = ToJsonValue(sale);
    call.reply["noSales"] = sales.If<JsonValue::Members>()->empty();
    call.reply["dynamicData"]["sales"] = sales;
}
} // namespace Quendel::Server
