/*
 * Checks a spin against the game's tables, the server's time and the player's balance, and sends
 * it to the server if nothing speaks against it. A refusal is answered within the call, a launch
 * when the reply arrives.
 */
#include "services/spins/GachaSpinSystem.h"

#include "game-data/GameStaticModel.h"
#include "server-client/CallFactory.h"
#include "server-client/ErrorCodes.h"
#include "server-client/ServerTimeController.h"
#include "server-client/UserModel.h"
#include "services/calls/RewardCalls.h"

namespace Quendel
{
void GachaSpinSystem::Inject(Container& container)
{
    container.Fill(_staticModel, _serverTime, _callFactory, _user);
}

// The first reason found is the one reported, so a spin that is both inactive and too dear counts
// as inactive.
std::optional<int> GachaSpinSystem::FindRefusal(const GachaSpinStaticModel* spin, bool skipsPrice) const
{
    if (!spin)
        return ErrorCodes::SpinNotFound;
    if (!spin->active)
        return ErrorCodes::SpinNotActive;
    // The start belongs to the period and the end doesn't: from 1000 to 2000, a spin is open at
    // 1000 and closed at 2000.
    if (const UnixDateTime now{_serverTime->Time()}; now < spin->start_date || now >= spin->end_date)
        return ErrorCodes::SpinInvalidDate;
    if (!skipsPrice && _user->GetResourceAmount(spin->resource) < spin->amount)
        return ErrorCodes::SpinNotEnoughResources;
    return std::nullopt;
}

void GachaSpinSystem::LaunchSpin(const std::string& spinId, OnSpinSuccess onSuccess, OnSpinError onError)
{
    // An unknown id is looked up as null, which FindRefusal turns into SpinNotFound.
    if (const auto refusal = FindRefusal(_staticModel->Find<GachaSpinStaticModel>(spinId)))
        return onError(*refusal);
    const auto call = _callFactory->Create<CallSpinLaunch>();
    call->SetSpin(spinId);
    call->Call(
        this, [onSuccess](CallSpinLaunch& launched) { onSuccess(launched.prizes); },
        [onError] { onError(ErrorCodes::ResultCallError); });
}
} // namespace Quendel
