#pragma once

#include "server-client/UserModel.h"

#include <functional>
#include <memory>

namespace Quendel
{
class CallFactory;
class Character;
class CharacterWarehouse;
class GameStaticModel;
class MessageBusController;
struct PlayerDynamicModel;

/// A player of the base game, with the characters that their record names.
struct Player
{
    std::shared_ptr<PlayerDynamicModel> Data;
    std::vector<std::shared_ptr<Character>> OwnedCharacters;
};

/// The account as the rest of the game uses it. A balance that is changed here changes only in the game, until the next
/// reply of the server sets it. An unknown resource has 0, and stays unknown.
class UserController : public Service
{
public:
    using Handler = std::function<void(int value)>;

    int GetResourceAmount(std::string_view resource) const { return _user->GetResourceAmount(resource); }
    // These return the new balance, which may be below 0.
    int AddResourceAmount(std::string_view resource, int amount);
    int SpendResource(std::string_view resource, int amount) { return AddResourceAmount(resource, -amount); }

    /// Buys an amount of a resource at once and tells the server; if that refuses, the game restarts.
    /// False unless the player has more of the premium resource than it costs.
    bool ConvertResourcesFromPremium(const std::string& premium, const std::string& resource, int amount);

    /// Calls the handler with the balance at once, and with each new one as long as the owner exists.
    /// False for an unknown resource.
    bool SubscribeLocal(Referable* owner, std::string_view resource, Handler handler);
    void SubscribeElo(Referable* owner, Handler handler) { Subscribe(owner, _user->elo, std::move(handler)); }
    /// Ends all that this owner has subscribed to here.
    void UnSubscribeLocal(const Referable* owner);
    void UnSubscribeLocalAll();

    const std::string& GetIdUser() const { return _user->id_user; }
    const std::string& GetNick() const { return _user->nick.Get(); }
    int GetElo() const { return _user->elo.Get(); }
    const std::string& GetShieldUntil() const { return _user->shield_until; }
    const std::string& GetLastAttackRecieved() const { return _user->last_attack_recieved; }
    const OrderedMap<std::string, SocialNetworkData>& GetSocialNetworkData() const
    {
        return _user->social_network_data;
    }
    /// None if that network is not linked.
    const SocialNetworkData* GetSocialNetworkDataByName(std::string_view network) const;
    /// The level of the player's own character; -1 without one.
    int GetUserCurrentLevel() const;

private:
    struct Subscription
    {
        Ref<Referable> owner;
        Observable<int>* value;
    };

    void Inject(Container& container) override;
    void Subscribe(Referable* owner, Observable<int>& value, Handler handler);

    UserModel* _user = nullptr;
    CallFactory* _callFactory = nullptr;
    CharacterWarehouse* _characters = nullptr;
    GameStaticModel* _staticModel = nullptr;
    MessageBusController* _messageBus = nullptr;

    std::vector<Subscription> _subscriptions;
};
} // namespace Quendel
