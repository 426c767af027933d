#pragma once

#include <string>

namespace Quendel
{
/// Plays two or three features at once into a random state, and lives the stretch after it twice: once with a pause in
/// it, and once without. Returns what the pause has changed beyond what its rules explain, or nothing.
std::string FaultsOfAPause(int seed);
} // namespace Quendel
