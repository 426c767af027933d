#pragma once

#include "game-server/Records.h"
#include "game-server/Tables.h"

namespace Quendel::Server
{
struct Command;

/// A call as it came, with its form decoded.
struct Request
{
    std::string command;
    std::string data;
    std::string signature;
    std::string idempotencyKey; // may be empty
};

/// The reply that refuses a call.
std::string Refused(int errorCode);

/// The server without its HTTP: gives each request its reply.
class Responder
{
public:
    /// Keeps its records among the saved files.
    Responder(const Files& files, std::string secret, uint64_t seed);

    /// When it returns a success, what the command changed is on the disk. Never throws.
    std::string Reply(const Request& request, int now);
    /// The bundle by its name, or a save by "ENTRY/user_data/a/ab/abc/abcd/ACCOUNT/NAME".
    std::optional<std::string> StaticFile(const std::string& path);

private:
    std::string Run(const Command& command, const Request& request, int now);

    const std::string _secret;
    const uint64_t _seed;
    const Tables _tables;
    Records _records;
};
} // namespace Quendel::Server
