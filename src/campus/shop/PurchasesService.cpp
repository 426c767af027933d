/*
 * Buys packs behind the loading popup and hires the managers that come with them. These are two
 * separate paths. A purchase started here reports its result to End, which closes the popup with
 * the matching response. A paid purchase arrives in Book, goes out as a noted call, and its reply
 * leads to HireManagersOf, so the responses themselves hire nobody.
 */
#include "campus/shop/PurchasesService.h"

#include "campus/managers/Managers.h"
#include "campus/shop/Shop.h"
#include "game-data/GameStaticModel.h"
#include "game-data/save/NotedCalls.h"
#include "services/purchases/InGameSystem.h"
#include "ui/popups/LoadingPopup.h"

#include <algorithm>

namespace Quendel
{
namespace
{
constexpr const char* notedKind = "purchase";
} // namespace

void PurchasesService::Inject(Container& container)
{
    container.Fill(_inApps, _inGames, _loading, _managers, _native, _notedCalls, _staticModel);
}

void PurchasesService::OnGameStart()
{
    // Defined before DeliverTo, because a delivered purchase is sent under this kind by Book and
    // its reply needs the handler.
    _notedCalls->Define<CallInApp>(
        notedKind, [this](CallInApp& reply, const std::string&) { HireManagersOf(reply.PackId()); });
    _inApps->DeliverTo(this);
}

void PurchasesService::Book(
    const PaidPurchase& purchase, std::shared_ptr<CallInApp> call, Referable* owner, CallHandler onEnd)
{
    // The transaction's id is the key of the note, so two purchases of the same pack are noted
    // apart. The same onEnd serves success and failure.
    _notedCalls->Send(notedKind, purchase.transactionId, std::move(call), owner, onEnd, onEnd);
}

void PurchasesService::HireManagersOf(const std::string& packId)
{
    // A pack that is no longer in the table hires nobody.
    if (const auto* pack = _staticModel->All<TavrinInAppStaticModel>().Find(packId))
        for (const std::string& manager : pack->managers)
            _managers->HireManager(manager);
}

void PurchasesService::PurchaseInApp(const InAppData& data, Responses responses)
{
    _loading->Show([this, data, responses] {
        const auto* pack = _staticModel->Find<InAppStaticModel>(data.id);
        // The popup is already open here, so even a refusal must go through End, or it would stay
        // on the screen.
        if (!pack || _inApps->LastPurchaseResult() == PURCHASE_RESULT::IN_PROCESS)
            return End(CallBase::RESULT_CALL_ERROR, responses);
        _inApps->Purchase(
            *pack, data.context, {this, [this, responses](const CallInApp& call) { End(call.result, responses); }});
    });
}

void PurchasesService::PurchaseInGame(const InGameData& data, Responses responses)
{
    _loading->Show([this, data, responses] {
        const InGameStaticModel* pack = GetInGame(data.id);
        if (!pack || _inGames->LastPurchaseResult() == PURCHASE_RESULT::IN_PROCESS)
            return End(CallBase::RESULT_CALL_ERROR, responses);
        _inGames->Purchase(
            *pack, "SHOP", {this, [this, responses](const CallInGame& call) { End(call.result, responses); }});
    });
}

void PurchasesService::End(int callResult, const Responses& responses)
{
    // Anything that is neither OK nor a cancel counts as a failure, including the refusals made
    // before a purchase starts.
    if (callResult == CallBase::RESULT_OK)
        _loading->Close(responses.success);
    else
        _loading->Close(callResult == CallInApp::RESULT_CANCEL ? responses.cancel : responses.fail);
}

bool PurchasesService::IsPaidFor(const std::string& packId) const
{
    const auto* pack = _staticModel->All<InAppStaticModel>().Find(packId);
    // Unconfirmed purchases carry the store's sku and not the pack's id, hence the step through
    // the static model.
    return pack && std::ranges::count(_native->Unconfirmed(), pack->sku, &PaidPurchase::sku) > 0;
}

bool PurchasesService::MustWait(const std::string& packId) const
{
    const auto& pack = _staticModel->Require<TavrinInAppStaticModel>(packId);
    // The pack itself is skipped, since it would overlap with itself whenever it gives managers or
    // builders.
    for (const auto& [id, other] : _staticModel->All<TavrinInAppStaticModel>())
        if (id != packId && IsPaidFor(id) && other->Overlaps(pack))
            return true;
    return false;
}

std::string PurchasesService::GetInAppPrice(const std::string& inAppSKU) const
{
    // The argument is tried first as a sku of the store, then as the id of a row.
    if (const NativeInApp* product = _native->NativeInApps().Find(inAppSKU))
        return product->price;
    const auto* pack = _staticModel->All<InAppStaticModel>().Find(inAppSKU);
    return pack ? std::to_string(pack->pseudoprice) + "$" : "-";
}

const InGameStaticModel* PurchasesService::GetInGame(const std::string& id) const
{
    return _staticModel->Find<InGameStaticModel>(id);
}
} // namespace Quendel
