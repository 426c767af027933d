#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace Quendel
{
class GameObject;
}

/// The log of game code: it writes to the engine's log in a development build, and is silent in the players' build.
/// What must show in every build goes to engine/data/Log.h directly.
namespace Quendel::Debug
{
/// True in what ./test and ./play --debug build, false in what plain ./play builds.
extern bool isDebugBuild;

// The line names the sender's place in its scene.
void Log(const std::string& message, const GameObject* sender = nullptr);
void LogWarning(const std::string& message, const GameObject* sender = nullptr);
void LogError(const std::string& message, const GameObject* sender = nullptr);
void LogException(const std::string& doing, std::exception_ptr error = std::current_exception());

// These restore and silence the engine's whole log, in every build.
void EnableLogs();
void DisableLogs();

/// Pieces of that length; the last may be shorter.
std::vector<std::string> Chop(std::string_view text, size_t length);
} // namespace Quendel::Debug
