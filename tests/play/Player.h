#pragma once

#include <memory>

namespace Quendel
{
class Playthrough;

/// A person made of code. It acts through the screen alone, as TestGame and TestPlayer do, and reads only what a player
/// can see.
class Player
{
public:
    virtual ~Player() = default;
    /// Does the next thing, or waits for a moment. It is called again and again until the hours are over, and plays at
    /// least one frame each time.
    virtual void Act(Playthrough& play) = 0;
};

std::unique_ptr<Player> CreateCarefulPlayer();
std::unique_ptr<Player> CreateRandomPlayer(int seed);
} // namespace Quendel
