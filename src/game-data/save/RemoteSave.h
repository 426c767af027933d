#pragma once

#include "engine/objects/Service.h"
#include "engine/time/Routine.h"

#include <functional>
#include <string>

namespace Quendel
{
class CallFactory;
class Frames;
class Http;
class Preferences;
class ServerTimeController;
class UserModel;
struct CoreServerSettings;
struct SaveSettings;

/// How a save travels: as Base64 of a raw DEFLATE stream.
namespace ZipWrapper
{
std::string CompressString(std::string_view text);
/// What is no such payload comes back as it is.
std::string DecompressToString(std::string_view payload);
} // namespace ZipWrapper

/// The copy of the save on the game server. Each operation calls one of its two callbacks, and none once this is gone.
class RemoteSave : public Service
{
public:
    struct Failure
    {
        std::string error;
        bool isAbsent = false; // the server says that it has no copy
    };
    using OnLoaded = std::function<void(const std::string& text)>;
    using OnFailed = std::function<void(const Failure&)>;

    /// The last copy that arrived is older than the settings allow.
    bool IsDue() const;
    /// The server keeps the copy with the later timestamp. A last word has its outcome before this returns.
    void Save(
        const std::string& text, int timestamp, bool isLastWord, std::function<void()> onSaved, OnFailed onFailed);
    /// From the host of static files.
    void LoadWebRequest(OnLoaded onLoaded, OnFailed onFailed);
    void LoadServerCall(OnLoaded onLoaded, OnFailed onFailed);

    /// Another device has logged in since the last load here, and has sent the server's copy. The file here may yet
    /// have the later timestamp, if the game was left open meanwhile.
    bool IsFromElsewhere() const;
    void SetLoaded();

    /// The server holds the player's game, and this device none or an earlier one. Outlasts a restart.
    bool IsAwaited() const;
    void SetAwaited(bool isAwaited);

private:
    void Inject(Container& container) override;
    std::string Address() const;
    Routine Download(std::string address, OnLoaded onLoaded, OnFailed onFailed);

    const SaveSettings* _settings = nullptr;
    CallFactory* _callFactory = nullptr;
    ServerTimeController* _serverTime = nullptr;
    const CoreServerSettings* _serverSettings = nullptr;
    UserModel* _userModel = nullptr;
    Preferences* _preferences = nullptr;
    Http* _http = nullptr;
    Frames* _frames = nullptr;
};
} // namespace Quendel
