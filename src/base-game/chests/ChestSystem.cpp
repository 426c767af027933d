/*
 * Checks a chest against the player's data and the server's clock, and sends the operation if
 * nothing speaks against it. The public operations differ in their call and in their Needs; those
 * that yield prizes go through Collect, which removes the chest after a good reply, and all end in
 * Send. FindRefusal uses the same time and price methods that callers can use for display, so both
 * agree.
 */
#include "base-game/chests/ChestSystem.h"

#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"
#include "rules/resources/ResourcesWarehouse.h"
#include "server-client/CallFactory.h"
#include "server-client/ErrorCodes.h"
#include "server-client/ServerTimeController.h"
#include "server-client/UserModel.h"
#include "services/calls/RewardCalls.h"

#include <climits>

namespace Quendel
{
void ChestSystem::Inject(Container& container)
{
    container.Fill(_gameDynamicModel, _gameStaticModel, _user, _serverTime, _callFactory, _chestWarehouse);
}

const ChestDynamicModel* ChestSystem::GetChest(const std::string& chestId) const
{
    // The free chests come first, so an id found in both places means the free one.
    if (const ChestDynamicModel* free = _gameDynamicModel->freeChests.Find(chestId))
        return free;
    const auto owned = _chestWarehouse->Find(chestId);
    return owned ? owned->Data.get() : nullptr;
}

std::optional<int> ChestSystem::FindRefusal(const std::string& chestId, Needs needs) const
{
    // The order decides which code is reported: existence, then state, then time, then price.
    const ChestDynamicModel* chest = GetChest(chestId);
    if (!chest)
        return ErrorCodes::ChestsInvalidInstanceId;
    if (chest->isOpening != needs.isOpening)
        return ErrorCodes::ChestsInvalidState;

    const UnixDateTime now{_serverTime->GetServerTimestamp()};
    // The finishing second itself counts as over: with a finish at 100, second 99 is under way and
    // second 100 is not.
    const bool isOver = now >= chest->finishOpenTime;
    const bool isUnderWay = now >= chest->startOpenTime && !isOver;
    // Paying is for an opening that still runs, and finishing without payment for one that is
    // over. A closed chest has no times to check.
    if (chest->isOpening && !(needs.premium ? isUnderWay : isOver))
        return ErrorCodes::ChestsInvalidTime;
    if (needs.premium &&
        _user->GetResourceAmount(GetOpenInstantlyPriceResource()) < GetOpenInstantlyPriceQuantity(*chest))
        return ErrorCodes::ChestsNotEnoughResources;
    return std::nullopt;
}

template <class Call>
void ChestSystem::Send(const std::string& chestId, Needs needs, std::function<void(Call&)> onOk, OnChestError onError)
{
    if (const auto refusal = FindRefusal(chestId, needs))
        return onError(*refusal);
    const auto call = _callFactory->Create<Call>();
    call->SetId(chestId);
    call->SetTime(_serverTime->GetServerTimestamp());
    call->Call(this, onOk, [onError] { onError(ErrorCodes::ResultCallError); });
}

template <class Call>
void ChestSystem::Collect(const std::string& chestId, const std::string& chestInventoryIndex, Needs needs,
    OnChestSuccess onSuccess, OnChestError onError)
{
    // Settled before the call, so the reply handler removes the chest from the table in which it
    // was found.
    const bool isFree = _gameDynamicModel->freeChests.Find(chestId);
    // The ids are captured by value, because the caller's strings may be gone when the reply
    // comes.
    const auto onOk = [=, this](Call& call) {
        (isFree ? _gameDynamicModel->freeChests : _gameDynamicModel->playerChests).Remove(chestInventoryIndex);
        // The table goes by the inventory key and the warehouse by the chest's id, so the two
        // removals need different strings.
        _chestWarehouse->Unregister(chestId);
        onSuccess(call.prizes);
    };
    Send<Call>(chestId, needs, onOk, onError);
}

void ChestSystem::StartOpen(const std::string& chestId, OnChestStartOpenSuccess onSuccess, OnChestError onError)
{
    Send<CallStartOpen>(chestId, {}, [onSuccess](CallStartOpen&) { onSuccess(); }, onError);
}

void ChestSystem::FinishOpen(
    const std::string& chestId, const std::string& chestInventoryIndex, OnChestSuccess onSuccess, OnChestError onError)
{
    Collect<CallFinishOpen>(chestId, chestInventoryIndex, {.isOpening = true}, onSuccess, onError);
}

void ChestSystem::FinishOpenFree(const std::string& chestId, OnChestSuccess onSuccess, OnChestError onError)
{
    // Free chests are stored under their own id, which therefore serves as the key too.
    Collect<CallFinishOpenFree>(chestId, chestId, {.isOpening = true}, onSuccess, onError);
}

void ChestSystem::OpenInstantly(
    const std::string& chestId, const std::string& chestInventoryIndex, OnChestSuccess onSuccess, OnChestError onError)
{
    Collect<CallOpenInstantly>(chestId, chestInventoryIndex, {.premium = true}, onSuccess, onError);
}

void ChestSystem::FinishOpenInstantly(
    const std::string& chestId, const std::string& chestInventoryIndex, OnChestSuccess onSuccess, OnChestError onError)
{
    Collect<CallFinishOpenInstantly>(
        chestId, chestInventoryIndex, {.isOpening = true, .premium = true}, onSuccess, onError);
}

int ChestSystem::GetOpenTimeLeft(const ChestDynamicModel& chest) const
{
    // Clamped to the range of int before the cast, so a far date can't wrap. A finish at
    // 1700000300 seen at 1700000320 gives -20.
    if (chest.isOpening)
        return static_cast<int>(std::clamp<int64_t>(chest.finishOpenTime.seconds, 0, INT_MAX)) - _serverTime->Time();
    const auto* definition = _gameStaticModel->Find<ChestStaticModel>(chest.templateId);
    // A template without a definition counts as taking no time.
    return definition ? definition->time_to_open : 0;
}

int ChestSystem::GetOpenInstantlyPriceQuantity(const ChestDynamicModel& chest) const
{
    ResourcesWarehouse rates;
    rates.InitWithArray(_gameStaticModel->GetResourcesArray());
    // Where ten seconds cost one gem, 300 seconds left cost 30.
    return rates.CalculateConversionToPremium(timeResource, GetOpenTimeLeft(chest));
}

std::string ChestSystem::GetOpenInstantlyPriceResource() const
{
    return _gameStaticModel->GetPremiumResourceId();
}
} // namespace Quendel
