/*
 * Describes the account's requests as small types over CallBase. A constructor names the server
 * route, and setters add the named parameters, so a caller creates a call, fills it and only then
 * lets it start. The avatar and token calls also override Inject for what their caller does not
 * supply.
 */
#pragma once

#include "server-client/CallBase.h"

namespace Quendel
{
class IAnalyticsProvider;

struct CallUpdateNick : CallBase
{
    CallUpdateNick() : CallBase("User/UpdateNick") {}

    void SetNick(const std::string& nick) { AddParameter("nick", nick); }
};

struct CallChangeAvatar : CallBase
{
    CallChangeAvatar() : CallBase("User/ChangeAvatar") {}

    void SetAvatar(const std::string& avatar) { AddParameter("avatar", avatar); }

private:
    void Inject(Container& container) override;
    void OnTerminatedOk() override;

    // Null until Inject fills it. OnTerminatedOk uses it unchecked, so injection has to come
    // before the call ends.
    IAnalyticsProvider* _analytics = nullptr;
};

/// Succeeds if that account of the platform belongs to a player.
struct CallCheckLink : CallBase
{
    CallCheckLink() : CallBase("User/CheckLink") {}

    void SetId(const std::string& id) { AddParameter("id", id); }
};

struct CallUpdateLink : CallBase
{
    CallUpdateLink() : CallBase("User/UpdateLink") {}

    // The user's key is idUser here but id_user in CallUserUpdateToken, so the names cannot be
    // shared between the calls.
    void SetLink(const std::string& idUser, const std::string& id, const std::string& socialNetwork)
    {
        AddParameter("idUser", idUser);
        AddParameter("id", id);
        AddParameter("socialNetwork", socialNetwork);
    }
};

struct CallUserFillWarehouse : CallBase
{
    CallUserFillWarehouse() : CallBase("User/FillWarehouse", Session::AfterOwn) {}

    void SetResource(const std::string& id) { AddParameter("resource", id); }
};

struct CallUserConvertResource : CallBase
{
    CallUserConvertResource() : CallBase("User/ConvertResource", Session::AfterOwn) {}

    void SetResource(const std::string& id) { AddParameter("resource", id); }
    // Takes the amount to gain, not its price: ConvertResourcesFromPremium passes the same number
    // that it adds to the balance.
    void SetAmount(int amount) { AddParameter("amount", amount); }
};

/// Tells the server where push messages reach this device.
struct CallUserUpdateToken : CallBase
{
    CallUserUpdateToken() : CallBase("User/UpdateToken", Session::AfterOwn) {}

    void SetToken(const std::string& token) { AddParameter("token", token); }
    void SetLanguage(const std::string& language) { AddParameter("language", language); }

private:
    void Inject(Container& container) override;
};
} // namespace Quendel
