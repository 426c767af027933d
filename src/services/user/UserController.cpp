/*
 * Changes the balances in the shared UserModel and lets owners watch them. Changes go through
 * Observable::Set, which is how watchers hear of them. Each watch is also noted in _subscriptions,
 * because ending it takes the observable as well as the owner.
 */
#include "services/user/UserController.h"

#include "core-runtime/bus/MessageBus.h"
#include "game-data/characters/Character.h"
#include "rules/resources/ResourcesWarehouse.h"
#include "server-client/CallFactory.h"
#include "services/user/AccountCalls.h"

namespace Quendel
{
void UserController::Inject(Container& container)
{
    container.Fill(_user, _callFactory, _characters, _staticModel, _messageBus);
}

int UserController::AddResourceAmount(std::string_view resource, int amount)
{
    const auto found = _user->resources.find(resource);
    if (found == _user->resources.end())
        return 0;
    Observable<int>& balance = found->second;
    balance.Set(balance.Get() + amount);
    return balance.Get();
}

bool UserController::ConvertResourcesFromPremium(const std::string& premium, const std::string& resource, int amount)
{
    ResourcesWarehouse rates;
    rates.InitWithArray(_staticModel->GetResourcesArray());
    const int cost = rates.CalculateConversionToPremium(resource, amount);
    // Having exactly the price is not enough: 4 gems do not buy what costs 4, while 5 do and leave
    // 1.
    if (GetResourceAmount(premium) <= cost)
        return false;

    const auto call = _callFactory->Create<CallUserConvertResource>();
    call->SetAmount(amount);
    call->SetResource(resource);
    // There is no success handler, as the balances below change without waiting for the reply. A
    // failure is announced, not undone here.
    call->Call(this, nullptr, [this] { _messageBus->Notify(SyncErrorEvent()); });
    SpendResource(premium, cost);
    AddResourceAmount(resource, amount);
    return true;
}

bool UserController::SubscribeLocal(Referable* owner, std::string_view resource, Handler handler)
{
    const auto found = _user->resources.find(resource);
    if (found == _user->resources.end())
        return false;
    Subscribe(owner, found->second, std::move(handler));
    return true;
}

void UserController::Subscribe(Referable* owner, Observable<int>& value, Handler handler)
{
    // Drops the entries whose owner is gone or was cleared by UnSubscribeLocal, so the list does
    // not keep growing.
    std::erase_if(_subscriptions, [](const Subscription& subscription) { return !subscription.owner; });
    // Noted before Watch, which calls the handler at once, so the entry exists by the time the
    // handler runs.
    _subscriptions.push_back({owner, &value});
    value.Watch(owner, std::move(handler));
}

void UserController::UnSubscribeLocal(const Referable* owner)
{
    // An owner may have several entries, so the loop goes on after a match. It clears the owner
    // instead of erasing the entry, which would invalidate the loop's iterators.
    for (Subscription& subscription : _subscriptions)
        if (subscription.owner.Get() == owner)
        {
            subscription.value->changed.Forget(owner);
            subscription.owner = nullptr;
        }
}

void UserController::UnSubscribeLocalAll()
{
    // The member is already empty when the loop begins; the loop walks the old list.
    for (const auto& [owner, value] : std::exchange(_subscriptions, {}))
        value->changed.Forget(owner);
}

const SocialNetworkData* UserController::GetSocialNetworkDataByName(std::string_view network) const
{
    return _user->social_network_data.Find(network);
}

int UserController::GetUserCurrentLevel() const
{
    // For the id_user "42" the key is "MAIN_PLAYER-42".
    const auto character = _characters->Find("MAIN_PLAYER-" + _user->id_user);
    return character ? character->Level() : -1;
}
} // namespace Quendel
