#pragma once

#include "engine/objects/Event.h"
#include "server-client/UserModel.h"

namespace Quendel
{
class CallFactory;

/// The campus's badge.
struct PlayerInfo
{
    int shieldIndex = 0;
    int crestIndex = 0;

    void Describe(Fields& fields);
};

/// The player's account with what only this game keeps in it. `<TavrinUserInstaller/>` in Boot.xml binds it.
class TavrinUserModel : public UserModel
{
public:
    PlayerInfo playerInfo;
    /// By spin id, the server time of its next free launch.
    OrderedMap<std::string, int> freeSpins;

    void Describe(Fields& fields) override;
};

struct PlayerInfoSettings
{
    int numCrests = 0;
    int numShields = 0;

    void Describe(Fields& fields);
};

struct PlayerInfoModel
{
    std::string nick;
    int shieldIndex = 0;
    int crestIndex = 0;
};

/// The campus's name and badge, which the server keeps.
class PlayerInfoService : public Service
{
public:
    Event<> onSavePlayerSuccess;
    Event<int /*errorCode*/> onSavePlayerFail;

    PlayerInfoModel Model() const;
    int TotalShieldsCount() const { return _settings->numShields; }
    int TotalCrestsCount() const { return _settings->numCrests; }

    /// The model changes with the reply. One of the two events tells the outcome.
    void SetPlayerInfo(const std::string& nick, int shieldIndex, int crestIndex);

private:
    void Inject(Container& container) override;

    const PlayerInfoSettings* _settings = nullptr;
    TavrinUserModel* _user = nullptr;
    CallFactory* _callFactory = nullptr;
};

/// The profile and the portraits.
void InstallProfile(Container& container);
} // namespace Quendel
