#include "game-server/LocalGameServer.h"

#include "engine/data/Random.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"
#include "engine/platform/Settings.h"
#include "engine/time/Clock.h"
#include "engine/time/Frames.h"
#include "server-client/CoreServerSettings.h"

#include <climits>

namespace Quendel
{
void LocalGameServer::Inject(Container& container)
{
    container.Fill(_clock, _files, _frames, _random);
    _settings = &container.Get<Settings>().Get<CoreServerSettings>();
}

void LocalGameServer::Awake()
{
    _frames->On(Frames::Window, this, [this](float) { FollowClock(); });
}

void LocalGameServer::Start()
{
    if (_server || _settings->BaseAddress() != _url)
        return;
    const auto seed = static_cast<uint64_t>(_random->Integer(0, INT_MAX));
    _server.emplace(*_files, GameServerOptions{_settings->serverHash(), _settings->entryPoint, 0, seed});
    _url = _server->Url();
    _settings->UseServer(_url);
    FollowClock();
}

void LocalGameServer::FollowClock()
{
    if (_server && !_clock->IsReal())
        _server->SetTime(_clock->Timestamp());
}
} // namespace Quendel
