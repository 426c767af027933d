#pragma once

#include <string>

namespace Quendel
{
/// The player is logged in, and the static data is there. After each restart again.
struct LoginOkEvent
{};

/// The boot stands still from here until the game is restarted.
struct LoginErrorEvent
{
    int result = 0;
    int errorCode = 0; // one of ErrorCodes
    std::string unopenedFile; // if the fault is not the server's, but the save's on this machine
};

/// Follows LoginOkEvent.
struct EventUserLoaded
{};

/// Asks the push services for their token.
struct EventRequestToken
{};
} // namespace Quendel
