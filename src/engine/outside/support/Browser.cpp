#include "engine/outside/support/Browser.h"

#include "engine/data/Crypto.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"
#include "engine/time/Clock.h"
#include "engine/time/Frames.h"
#include "engine/time/Routine.h"

#include <algorithm>
#include <filesystem>

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Quendel
{
namespace
{
bool IsPlainOr(char c, std::string_view others)
{
    const bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
    return isPlain || others.find(c) != std::string_view::npos;
}

bool IsSecureAddress(std::string_view address)
{
    constexpr std::string_view scheme = "https://";
    const auto isAllowed = [](char c) { return IsPlainOr(c, "-._~:/?#[]@!$&'()*+,;=%"); };
    return address.starts_with(scheme) && address.size() > scheme.size() && IsPlainOr(address[scheme.size()], "") &&
        std::ranges::all_of(address, isAllowed);
}

std::string FileAddress(const std::string& path)
{
    std::string address = "file://";
    for (const char c : std::filesystem::absolute(path).string())
        address += IsPlainOr(c, "-._/") ? std::string(1, c) : "%" + Crypto::ToHex({&c, 1});
    return address;
}

/// 0 if it did not start. The browser may outlive the game, so it gets none of its files and sockets.
pid_t StartOpener(std::string program, std::string address)
{
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_addclosefrom_np(&actions, STDERR_FILENO + 1);
    char* const arguments[] = {program.data(), address.data(), nullptr};
    pid_t opener = 0;
    const int error = posix_spawnp(&opener, program.c_str(), &actions, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&actions);
    return error == 0 ? opener : 0;
}
} // namespace

void Browser::Inject(Container& container)
{
    container.Fill(_clock, _files, _frames);
}

bool Browser::Open(const std::string& address)
{
    if (!IsSecureAddress(address))
    {
        LogWarning("\"" + address + "\" is not opened: only https addresses are");
        return false;
    }
    Show(address, address);
    return true;
}

bool Browser::OpenOwnPage(const std::string& path)
{
    try
    {
        _files->WriteSaved(path, _files->Read(path)); // the content has no address of its own
        Show(FileAddress(_files->SavedPath(path)), _files->SavedPath(path));
        return true;
    }
    catch (const std::exception&)
    {
        LogException("opening the page " + path);
        return false;
    }
}

void Browser::Show(const std::string& address, const std::string& place)
{
    _lastAddress = address;
    if (_clock->IsReal())
        _frames->Start(this, RunOpener(address, place));
}

Routine Browser::RunOpener(std::string address, std::string place)
{
    const pid_t opener = StartOpener("xdg-open", address);
    int status = 0;
    while (opener != 0 && waitpid(opener, &status, WNOHANG) == 0)
        co_await Seconds(0.2);
    if (opener != 0 && status == 0)
        co_return;
    LogWarning("Please open " + place + " yourself; xdg-open is missing, or found no browser");
    onNotShown(place);
}
} // namespace Quendel
