#pragma once

#include "engine/objects/Service.h"
#include "game-server/GameServer.h"

#include <optional>

namespace Quendel
{
class Clock;
struct CoreServerSettings;
class Frames;
class Random;

/// The game server inside the game's process: with the game's files, its clock, and a seed from its chance.
class LocalGameServer : public Service
{
public:
    /// Points the server settings at it. Does nothing if they name another server, or if it runs already.
    /// Throws if it can't start.
    void Start();
    /// Calls find nobody then, until the next Start.
    void Stop() { _server.reset(); }
    /// Otherwise other machines may log in to the same server.
    bool IsRunning() const { return _server.has_value(); }

private:
    void Inject(Container& container) override;
    void Awake() override;
    void FollowClock();

    Clock* _clock = nullptr;
    Files* _files = nullptr;
    Frames* _frames = nullptr;
    Random* _random = nullptr;
    CoreServerSettings* _settings = nullptr;

    std::optional<GameServer> _server;
    std::string _url; // the last that it had
};
} // namespace Quendel
