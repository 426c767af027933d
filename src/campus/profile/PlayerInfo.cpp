/*
 * Keeps the player's nick and badge and sends changes of them to the server. The user model reads
 * the badge and the free spins along with the account's own fields. PlayerInfoService hands out
 * nick and badge together, and posts new ones through a call whose outcome fires one of its two
 * events. It doesn't write the new values into the user model itself.
 */
#include "campus/profile/PlayerInfo.h"

#include "campus/profile/Avatars.h"
#include "engine/data/Json.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Settings.h"
#include "server-client/CallFactory.h"
#include "services/calls/CallOutcome.h"
#include "services/calls/ModelCall.h"

namespace Quendel
{
namespace
{
struct CallSavePlayerInfo : ModelCall
{
    CallSavePlayerInfo() : ModelCall("User/UpdateUserInfo", {Fills::player}) {}

    void Set(const std::string& nick, const PlayerInfo& info)
    {
        AddParameter("nick", nick);
        AddParameter("playerInfo", ToJson(info));
    }
};

/// From a text that holds JSON, or from the object itself. Anything else leaves the member as it is.
template <class T>
void Populate(Fields& fields, std::string_view key, T& member)
{
    // When the fields aren't being read, the key isn't even passed to them, so these members are
    // never written out from here.
    JsonValue sent;
    if (fields.IsReading())
        fields(key, sent);
    // An empty text is neither parsed nor an object, so the member keeps its value.
    if (const auto* text = sent.If<std::string>(); text && !text->empty())
        FromJson(*text, member);
    else if (sent.If<JsonValue::Members>())
        FromJsonValue(sent, member);
}

class TavrinUserInstaller : public Component
{
    void Install(Container& container) override { container.Rebind<TavrinUserModel, UserModel, ITutorialState>(); }
};
const Registered<TavrinUserInstaller> tavrinUserInstaller;
} // namespace

void PlayerInfo::Describe(Fields& fields)
{
    fields("shieldIndex", shieldIndex)("crestIndex", crestIndex);
}

void TavrinUserModel::Describe(Fields& fields)
{
    UserModel::Describe(fields);
    Populate(fields, "player_info", playerInfo);
    Populate(fields, "free_spins", freeSpins);
}

void PlayerInfoSettings::Describe(Fields& fields)
{
    fields("numCrests", numCrests)("numShields", numShields);
}

void PlayerInfoService::Inject(Container& container)
{
    container.Fill(_user, _callFactory);
    // Only the address is kept, so the settings object has to outlive this service.
    _settings = &container.Get<Settings>().Get<PlayerInfoSettings>();
}

PlayerInfoModel PlayerInfoService::Model() const
{
    // Built anew at each call: a result that a caller holds doesn't follow later changes.
    return {_user->nick.Get(), _user->playerInfo.shieldIndex, _user->playerInfo.crestIndex};
}

void PlayerInfoService::SetPlayerInfo(const std::string& nick, int shieldIndex, int crestIndex)
{
    const auto call = _callFactory->Create<CallSavePlayerInfo>();
    call->Set(nick, {shieldIndex, crestIndex});
    CallOutcome{this, [this] { onSavePlayerSuccess(); }, [this](int code) { onSavePlayerFail(code); }}.Follow(*call);
}

void InstallProfile(Container& container)
{
    container.Bind<PlayerInfoService>();
    container.Bind<AvatarService>();
}
} // namespace Quendel
