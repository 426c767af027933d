#pragma once

namespace Quendel
{
class Container;

/// The static model, the player's data, the rankings and the warehouse of characters: all that a login fills or asks.
/// Into the container that holds the server client.
void InstallGameData(Container& container);
} // namespace Quendel
