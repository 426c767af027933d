/*
 * Registers the game's online services with a container, in code through InstallServices or in a
 * scene through a component that calls it. Binding only says which class serves a request, so the
 * objects and their links come later.
 */
#include "services/Services.h"

#include "engine/objects/Container.h"
#include "engine/objects/GameObject.h"
#include "game-data/GameData.h"
#include "game-server/LocalGameServer.h"
#include "server-client/ServerClient.h"
#include "services/analytics/AnalyticsController.h"
#include "services/friends/FriendsSystem.h"
#include "services/login/CallGeoIp.h"
#include "services/purchases/InAppSystem.h"
#include "services/reminders/PushNotificationProvider.h"
#include "services/sign-in/Authentication.h"
#include "services/user/CallUserController.h"
#include "services/user/UserController.h"
#include "services/video/VideoAdSystem.h"

namespace Quendel
{
void InstallServices(Container& container)
{
    InstallServerClient(container);
    InstallGameData(container);
    InstallAnalytics(container);
    InstallPurchases(container);
    container.Bind<LocalGameServer>();
    // The second type is the interface under which the rest of the game asks for the service, so
    // another implementation can take its place without a change to its users.
    container.Bind<CallGeoIp, IPlayerCountry>();
    container.Bind<EditorAuthenticationSystem, IAuthenticationSystem>();
    InstallVideoAds(container);
    container.Bind<CallUserController>();
    container.Bind<UserController>();
    container.Bind<FriendsSystem>();
    container.Bind<RERirirodevaviVirarodi>();
}

namespace
{
class ServicesInstaller : public Component
{
    void Install(Container& container) override { InstallServices(container); }
};
// Makes the component known by its class name, which is how a scene's tag finds it.
const Registered<ServicesInstaller> servicesInstaller;
} // namespace
} // namespace Quendel
