/*
 * Uploads and downloads the server's copy of the save, and remembers on the device what helps to
 * decide whose copy counts. Save compresses the text and, once the server has it, stores the time
 * that IsDue measures against. A load is either a download by address or a server call, and both
 * unpack the payload alike. The mark of an awaited copy and the session of the last load are just
 * stored here; the caller has to set them as its load goes on.
 */
#include "game-data/save/RemoteSave.h"

#include "core-runtime/logging/Debug.h"
#include "engine/data/Crypto.h"
#include "engine/network/Http.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "engine/time/Frames.h"
#include "game-data/save/SaveSettings.h"
#include "server-client/CallFactory.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/ErrorCodes.h"
#include "server-client/ServerTimeController.h"
#include "server-client/UserModel.h"

namespace Quendel
{
namespace
{
const std::string lastSaveKey = "LAST_SERVER_SAVE_TIME";
const std::string awaitedKey = "REMOTE_SAVE_AWAITED";
const std::string sessionKey = "SAVE_SESSION"; // the account's first_session, and the number of the last to load here
constexpr size_t folderDepth = 4; // on the host of static files

struct CallSaveData : CallBase
{
    CallSaveData() : CallBase("/Save/SaveData") {}
};

struct CallLoadData : CallBase
{
    CallLoadData() : CallBase("/Save/LoadData") {}
    void Describe(Fields& fields) override { fields("body", body); }

    std::string body;
};
} // namespace

std::string ZipWrapper::CompressString(std::string_view text)
{
    return Crypto::ToBase64(Crypto::Deflate(text));
}

std::string ZipWrapper::DecompressToString(std::string_view payload)
{
    // Either step may find no payload, and then the input is returned, so a plain JSON text
    // reaches the caller unchanged. A raw DEFLATE stream has no checksum, so damage that still
    // unpacks is left for the caller's parser to notice.
    const auto stream = Crypto::FromBase64(payload);
    const auto text = stream ? Crypto::Inflate(*stream) : std::nullopt;
    return text.value_or(std::string(payload));
}

void RemoteSave::Inject(Container& container)
{
    container.Fill(_callFactory, _serverTime, _userModel, _preferences, _http, _frames);
    _settings = &container.Get<Settings>().Get<SaveSettings>();
    _serverSettings = &container.Get<Settings>().Get<CoreServerSettings>();
}

bool RemoteSave::IsDue() const
{
    const int64_t age = _serverTime->Time() - _preferences->GetInt(lastSaveKey);
    return age < 0 || age > _settings->minSecondsBetweenRemoteSaves; // the clock may have been set back
}

void RemoteSave::Save(
    const std::string& text, int timestamp, bool isLastWord, std::function<void()> onSaved, OnFailed onFailed)
{
    const auto call = _callFactory->Create<CallSaveData>();
    if (isLastWord)
        call->priority = CallBase::PRIORITY_LAST_WORD;
    call->AddParameter("data_time", std::to_string(timestamp));
    call->AddParameter("data_session", _userModel->session_number);
    call->AddParameter("data_name", _settings->remoteSaveFilePath);
    call->AddParameter("body", ZipWrapper::CompressString(text));
    const auto onOk = [this, onSaved] {
        // Only an upload that arrived counts, so after a failed one the next save is still due.
        _preferences->SetInt(lastSaveKey, _serverTime->Time());
        onSaved();
    };
    call->Call(this, onOk, [onFailed](CallBase& failed) {
        onFailed({"#Save# SAVE CALL ERROR CODE: " + std::to_string(failed.errorCode)});
    });
}

void RemoteSave::LoadServerCall(OnLoaded onLoaded, OnFailed onFailed)
{
    const auto call = _callFactory->Create<CallLoadData>();
    call->AddParameter("data_name", _settings->remoteSaveFilePath);
    const auto onOk = [onLoaded](CallLoadData& reply) { onLoaded(ZipWrapper::DecompressToString(reply.body)); };
    call->Call(this, onOk, [onFailed](CallBase& failed) {
        // Only this code says that there is no copy. After other errors there may be one, which
        // the caller must not overwrite.
        const bool isAbsent = failed.errorCode == ErrorCodes::UnableToLoadUser;
        onFailed({"#Save# LOAD CALL ERROR CODE: " + std::to_string(failed.errorCode), isAbsent});
    });
}

void RemoteSave::LoadWebRequest(OnLoaded onLoaded, OnFailed onFailed)
{
    // With an entry point of 2 letters an id needs at least 6, else the folders in Address would
    // come out short or substr would throw.
    if (_userModel->id_user.size() < _serverSettings->entryPoint.size() + folderDepth)
        onFailed({"the user's id is too short for the address of a save"});
    else
        _frames->Start(this, Download(Address(), onLoaded, onFailed));
}

std::string RemoteSave::Address() const
{
    const std::string& entryPoint = _serverSettings->entryPoint;
    std::string address = _serverSettings->S3URL() + entryPoint;
    address += Debug::isDebugBuild ? "/test_user_data/" : "/user_data/";
    // For the entry point "eu" and the id "eu12345" the folders are 1/12/123/1234/, followed by
    // the whole id.
    for (size_t length = 1; length <= folderDepth; ++length)
        address += _userModel->id_user.substr(entryPoint.size(), length) + "/";
    return address + _userModel->id_user + "/" + _settings->remoteSaveFilePath;
}

// The parameters are taken by value, since the coroutine goes on after LoadWebRequest has
// returned, and references would dangle.
Routine RemoteSave::Download(std::string address, OnLoaded onLoaded, OnFailed onFailed)
{
    if (const HttpResponse response = co_await _http->Get(address); response.IsSuccess())
        onLoaded(ZipWrapper::DecompressToString(response.text));
    else
        onFailed({response.error});
}

bool RemoteSave::IsFromElsewhere() const
{
    const std::vector<int> last = _preferences->GetInts(sessionKey);
    // If {7, 41} is stored, a copy of account 7 from session 42 is from elsewhere, and one from
    // session 41 is not. Without two stored numbers the answer is no.
    const bool isSameAccount = last.size() == 2 && last[0] == _userModel->first_session; // another server has its own
    return isSameAccount && _userModel->data_save_session > last[1];
}

void RemoteSave::SetLoaded()
{
    _preferences->SetInts(sessionKey, {_userModel->first_session, _userModel->session_number});
}

bool RemoteSave::IsAwaited() const
{
    return _preferences->GetBool(awaitedKey);
}

void RemoteSave::SetAwaited(bool isAwaited)
{
    if (isAwaited)
        _preferences->SetBool(awaitedKey, true);
    else
        _preferences->DeleteKey(awaitedKey);
}
} // namespace Quendel
