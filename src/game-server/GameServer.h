#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Quendel
{
class Files;

struct GameServerOptions
{
    /// What calls are signed with. An empty one is refused.
    std::string secret;
    std::string entryPoint = "index";
    /// 0 takes any that is free.
    int port = 0;
    /// Decides the prizes of the spins.
    uint64_t seed = 0;
};

/// The server that the game logs in to. It listens on 127.0.0.1 only, as long as it lives, on a thread of its own that
/// touches nothing of the game. It reads the content once, and keeps its records in server/ among the saved files.
///
///     POST /index.php/COMMAND   a signed call; the commands are listed in Responder.cpp
///     GET  /static/NAME         the static-data bundle, or a remote save
///     GET  /json.gp             the player's country
class GameServer
{
public:
    static constexpr size_t largestRequest = 8 << 20; // bytes

    /// Throws if it can't start, and says why.
    GameServer(const Files& files, const GameServerOptions& options);
    ~GameServer();

    int Port() const;
    /// Ends with "/".
    std::string Url() const;

    /// From now on this is the server's time, instead of the machine's: seconds since 1970.
    void SetTime(int unixTime);

private:
    class Listener;
    std::unique_ptr<Listener> _listener;
};
} // namespace Quendel
