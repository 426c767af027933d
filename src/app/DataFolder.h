#pragma once

#include <string>

namespace Quendel
{
struct Options;

/// Where the player's files live, for this run alone: two games on one folder would undo each other's saves.
/// A save that is only looked at gets a folder that goes with the run. So does a game without a window: its hours pass
/// in seconds, and would put the player's own campus ahead of its time.
class DataFolder
{
public:
    /// Throws, in words for the player, if nothing could be saved there or another game has it.
    explicit DataFolder(const Options& options);
    DataFolder(const DataFolder&) = delete;
    ~DataFolder();

    std::string path;

private:
    void Prepare();
    void Lock();

    bool _isTemporary;
    int _lock = -1;
};
} // namespace Quendel
