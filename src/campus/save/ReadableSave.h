#pragma once

#include "campus/save/GamePersistentModel.h"

namespace Quendel
{
class Container;

/// A save that is kept as plain JSON, as those in tests/saves/ are. What it leaves out is as in a new record.
GamePersistentModel ReadSave(const std::string& path);

/// Makes it the player's save file, as if they had left this moment. Comes before the game loads, and throws rather
/// than replace a save.
void ImportSave(Container& engineServices, GamePersistentModel save);

/// When the player's save file was last played. 0 if there is none, or none that can be read.
int LastPlayed(Container& engineServices);
} // namespace Quendel
