#pragma once

#include "engine/objects/OwnedCallback.h"
#include "engine/objects/Service.h"
#include "game-data/store/StoreRecords.h"

#include <optional>

namespace Quendel
{
class CallFactory;
class GameStaticModel;
class ServerTimeController;
class UserModel;

/// Has the server draw the prizes of a spin. The server also charges for it: its reply brings the new balance.
class GachaSpinSystem : public Service
{
public:
    using OnSpinSuccess = OwnedCallback<const std::vector<GachaPrizesModel>&>;
    using OnSpinError = OwnedCallback<int /*errorCode*/>;

    /// One of the two is called. A spin that is unknown, closed or too dear is refused at once; whatever goes wrong
    /// later is ResultCallError.
    void LaunchSpin(const std::string& spinId, OnSpinSuccess onSuccess, OnSpinError onError);

protected:
    void Inject(Container& container) override;
    /// The error code, if the spin may not be sent.
    std::optional<int> FindRefusal(const GachaSpinStaticModel* spin, bool skipsPrice = false) const;

    GameStaticModel* _staticModel = nullptr;
    ServerTimeController* _serverTime = nullptr;
    CallFactory* _callFactory = nullptr;

private:
    UserModel* _user = nullptr;
};
} // namespace Quendel
