#pragma once

#include <string>

namespace Quendel
{
/// A construction or a research that ended while the player was away, in the player's words.
struct CompletedOfflineNotice
{
    std::string title; // "Blackboard, Classroom 1."
    std::string level; // "Level 3"
};
} // namespace Quendel
