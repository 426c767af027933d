#pragma once

#include "core-runtime/kernel/RestartManager.h"
#include "engine/data/OrderedMap.h"
#include "engine/objects/Observable.h"
#include "engine/objects/Service.h"

#include <map>
#include <string>

namespace Quendel
{
class Fields;

struct SocialNetworkData
{
    std::string id;
    std::string social_network;
    std::string real_name;
    std::string email;
    std::string extra;

    void Describe(Fields& fields);
};

/// The player's account on the server. Every reply that carries "player" fills it in place.
/// A game with more to keep binds its own class under this one: `container.Rebind<CampusUser, UserModel>();`
class UserModel : public Service, public ITutorialState
{
public:
    int funnel = -1; // negative: none
    std::string id_user;
    std::string clanId; // empty or "none": no clan
    std::string clanName;
    OrderedMap<std::string, std::string> clanVisuals;
    int clanLeaveDate = 0;
    int clanExpelDate = 0;
    Observable<std::string> nick; // "guest" until the player has chosen one
    std::string device;
    std::string data;
    std::string last_attack_recieved;
    std::string shield_until;
    /// Balances by resource id. A reply sets those it names, so whoever watches one goes on hearing of it.
    std::map<std::string, Observable<int>, std::less<>> resources;
    Observable<int> elo;
    OrderedMap<std::string, SocialNetworkData> social_network_data;
    bool isfirstSessionOfDay = false;
    bool isTutorialRunning = false;
    std::string currentTutorialId;
    int first_session = 0; // server time
    std::string arena_rank = "notRanked";
    int data_save_time = 0; // server time of the last remote save; 0: there is none
    int data_save_session = 0; // the number of the session that sent it
    int session_number = 0; // of this login; each of the account, on whichever device, has the next

    /// 0 for a resource that the account lacks.
    int GetResourceAmount(std::string_view id) const;
    bool IsUserModelLinked() const { return !social_network_data.empty(); }
    bool IsTutorialRunning() const override { return isTutorialRunning; }

    virtual void Describe(Fields& fields);
};
} // namespace Quendel
