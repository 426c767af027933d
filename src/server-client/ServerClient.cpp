/*
 * Registers the client's services in the container, two of them also under the interface through
 * which other code asks for them.
 */
#include "server-client/ServerClient.h"

#include "engine/platform/Settings.h"
#include "server-client/CallDiagnostics.h"
#include "server-client/CallFactory.h"
#include "server-client/CallServices.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/GenericDownloader.h"
#include "server-client/ServerTimeController.h"
#include "server-client/UserModel.h"
#include "server-client/WebCallJsonEngine.h"

namespace Quendel
{
void InstallServerClient(Container& container)
{
    // Drops a secret deciphered earlier, because the settings keep it once it is read; the next
    // request deciphers `storedServerHash` as it stands by then.
    container.Get<Settings>().Get<CoreServerSettings>().ClearDecryptedData();
    container.Bind<ServerTimeController, ITimeProvider>();
    container.Bind<WebCallJsonEngine>();
    container.Bind<WebCallJsonEngineEventsHandler>();
    container.Bind<ServerCallDebugModel>();
    container.Bind<GenericDownloader>();
    container.Bind<CallServices>();
    container.Bind<CallFactory>();
    container.Bind<UserModel, ITutorialState>();
}
} // namespace Quendel
