/*
 * Passes the game's log lines to the engine's logSink if isDebugBuild is set, adding the sender's
 * path. Switching the log off works one level lower, by swapping logSink itself, so it silences
 * the engine's own lines too.
 */
#include "core-runtime/logging/Debug.h"

#include "engine/data/Log.h"
#include "engine/objects/GameObject.h"

#include <stdexcept>
#include <utility>

namespace Quendel::Debug
{
#ifdef DEVELOPMENT_BUILD
bool isDebugBuild = true;
#else
bool isDebugBuild = false;
#endif

namespace
{
decltype(logSink) silencedSink;

void Write(LogLevel level, const std::string& message, const GameObject* sender)
{
    if (isDebugBuild)
        logSink(level, sender ? message + " (" + sender->Path() + ")" : message);
}
} // namespace

void Log(const std::string& message, const GameObject* sender)
{
    Write(LogLevel::Info, message, sender);
}

void LogWarning(const std::string& message, const GameObject* sender)
{
    Write(LogLevel::Warning, message, sender);
}

void LogError(const std::string& message, const GameObject* sender)
{
    Write(LogLevel::Error, message, sender);
}

void LogException(const std::string& doing, std::exception_ptr error)
{
    if (isDebugBuild)
        Quendel::LogException(doing, error);
}

void EnableLogs()
{
    if (silencedSink)
        logSink = std::exchange(silencedSink, nullptr);
}

void DisableLogs()
{
    // The real sink is kept here while the log is off. Without this test a second call would save
    // the silent sink over it, and EnableLogs could not bring it back.
    if (!silencedSink)
        silencedSink = std::exchange(logSink, [](LogLevel, const std::string&) {});
}

std::vector<std::string> Chop(std::string_view text, size_t length)
{
    // With a length of 0 the loop below would never advance.
    if (length == 0)
        throw std::invalid_argument("a text can't be chopped into pieces of length 0");
    std::vector<std::string> pieces;
    // Ten characters by 4 start at 0, 4 and 8; substr cuts the last piece to the two that are
    // left.
    for (size_t start = 0; start < text.size(); start += length)
        pieces.emplace_back(text.substr(start, length));
    return pieces;
}
} // namespace Quendel::Debug
