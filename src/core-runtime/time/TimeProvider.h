#pragma once

namespace Quendel
{
/// The server's clock, for the floors below the server client.
class ITimeProvider
{
public:
    virtual ~ITimeProvider() = default;
    /// Whole seconds since 1970, UTC. It goes on while the game is paused.
    virtual int Time() const = 0;
};
} // namespace Quendel
