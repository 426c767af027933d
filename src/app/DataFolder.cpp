#include "app/DataFolder.h"

#include "app/Options.h"
#include "engine/platform/Files.h"
#include "engine/platform/Sqlite.h"

#include <cstring>
#include <filesystem>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace Quendel
{
namespace fs = std::filesystem;

namespace
{
/// For a file or folder of a campus that was copied from a read-only backup. One that isn't there yet needs nothing.
void MakeWritable(const std::string& path)
{
    const auto isReady = [&] { return access(path.c_str(), R_OK | W_OK) == 0 || errno == ENOENT; };
    if (std::error_code ignored; !isReady())
        fs::permissions(path, fs::perms::owner_read | fs::perms::owner_write, fs::perm_options::add, ignored);
    if (!isReady())
        throw std::runtime_error(path + " can't be written (" + std::strerror(errno) +
            "), so nothing could be saved; make it yours, or name another folder with --data");
}
} // namespace

DataFolder::DataFolder(const Options& options)
    : _isTemporary(options.data.empty() && (options.headless || !options.save.empty()))
{
    if (!_isTemporary)
        path = options.data.empty() ? DesktopDataFolder() : options.data;
    else if (path = fs::temp_directory_path() / "campus-XXXXXX"; !mkdtemp(path.data()))
        throw std::runtime_error("the folder " + path + " can't be made; name one with --data");
    Prepare();
    Lock();
}

DataFolder::~DataFolder()
{
    if (std::error_code ignored; _isTemporary)
        fs::remove_all(path, ignored);
    close(_lock);
}

void DataFolder::Prepare()
{
    std::error_code error;
    fs::create_directories(path, error);
    if (!error && access(path.c_str(), R_OK | W_OK | X_OK) != 0)
        error.assign(errno, std::generic_category());
    if (error)
        throw std::runtime_error("the folder " + path + " can't be written (" + error.message() +
            "), so nothing could be saved; mend that, or name another with --data");
    if (Files("", path).IsFull())
        throw std::runtime_error("the disk is full, so nothing could be saved in " + path + "; make room on it first");
    for (const char* folder : {"/Save", "/server", "/server/accounts"})
        MakeWritable(path + folder);
    for (const char* database : {"/preferences.db", "/server/records.sqlite"})
        for (const char* ending : Sqlite::endings)
            MakeWritable(path + database + ending);
    // Earlier games let everybody read these, and they say who the player is.
    for (const char* name : {"/install_id", "/preferences.db", "/server"})
        fs::permissions(path + name, fs::perms::group_all | fs::perms::others_all, fs::perm_options::remove, error);
}

/// The system holds the lock on the folder itself, and lets go however the game ends. A disk without locks gets none.
void DataFolder::Lock()
{
    _lock = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (flock(_lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK)
        return;
    close(_lock);
    throw std::runtime_error("the game is already running, with its files in " + path);
}
} // namespace Quendel
