/*
 * Turns the game into a save and back, and decides which copy of it counts. Saving serializes the
 * model once, writes it to the device and, if forced or due, uploads the same text. Loading tries
 * the file, then the one before it, and turns to the server if neither will do or its copy is
 * later or must be taken; EndLoad then tells the listener. _persistentModel holds the best copy
 * found so far. While _loading or _unopenedFile is set nothing is saved, so a half-loaded game
 * can't replace the player's.
 */
#include "game-data/save/SaveService.h"

#include "core-runtime/time/TimeProvider.h"
#include "engine/data/LenientJson.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/objects/Container.h"
#include "game-data/save/LocalSave.h"
#include "game-data/save/NotedCalls.h"
#include "game-data/save/RemoteSave.h"
#include "server-client/UserModel.h"

#include <algorithm>
#include <iterator>

namespace Quendel
{
namespace
{
constexpr int triesToOpen = 3;

int After(int timestamp)
{
    return timestamp < INT32_MAX ? timestamp + 1 : timestamp;
}

/// Of a JSON object that is damaged or breaks off, the members before that. Null if there are none.
JsonValue WholeMembers(const std::string& text)
{
    // For {"a":1,"b":[2,3],"c":4 the ends are 0, 6 and 16: the comma in the list is at depth 2 and
    // doesn't count. That gives "a" and "b", while "c" is left out, since no comma proves that it
    // is complete.
    std::vector<size_t> ends{
        text.find('{')}; // of the object's own members; each but the first begins after the one before
    int depth = 0;
    bool isInText = false;
    for (size_t i = 0; i < text.size(); ++i)
    {
        const char letter = text[i];
        // In a string only its end matters, and a backslash skips the next letter, so that an
        // escaped quote doesn't end it.
        if (letter == '"')
            isInText = !isInText;
        else if (isInText)
            i += letter == '\\';
        else if (letter == '{' || letter == '[')
            ++depth;
        else if (letter == '}' || letter == ']')
            --depth;
        else if (letter == ',' && depth == 1)
            ends.push_back(i);
    }
    JsonValue::Members whole;
    try
    {
        for (size_t i = 1; i < ends.size(); ++i)
        {
            const std::string member = text.substr(ends[i - 1] + 1, ends[i] - ends[i - 1] - 1);
            std::ranges::move(
                *JsonValue::Parse("{" + member + "}").If<JsonValue::Members>(), std::back_inserter(whole));
        }
    }
    catch (const JsonError&) // here is the damage
    {}
    return whole.empty() ? JsonValue() : whole;
}

bool Succeeds(const std::function<void()>& settingAside)
{
    try
    {
        settingAside();
        return true;
    }
    catch (const std::exception&)
    {
        LogException("#Save# Setting a copy aside");
        return false;
    }
}

void Report(SaveService::Listener listener, bool isSaved)
{
    if (listener)
        isSaved ? listener->OnSaveDataSaveFinished() : listener->OnSaveDataSaveFailed();
}
} // namespace

/// One load under way. Its callbacks hold it weakly, so those of a load that was given up do nothing.
struct SaveService::Loading
{
    Listener listener;
    bool hasFile = true; // readable or not
    std::unique_ptr<GamePersistentModelBase> salvaged; // the newest of the damaged copies, as far as it could be read
    std::string remoteRemains; // where the server's copy was put, if it is damaged
};

void GamePersistentModelBase::Describe(Fields& fields)
{
    fields("timestamp", timestamp);
}

void InstallSave(Container& container)
{
    container.Bind<LocalSave>();
    container.Bind<NotedCalls>();
    container.Bind<RemoteSave>();
    container.Bind<SaveService>();
}

void SaveService::Inject(Container& container)
{
    container.Fill(_generator, _userModel, _serverTime, _local, _remote);
}

void SaveService::Initialize()
{
    _loading.reset();
    _persistentModel = _generator->CreateNewPersistentModel();
}

void SaveService::Dispose()
{
    _loading.reset();
}

bool SaveService::IsRemoteSaveAwaited() const
{
    return _remote->IsAwaited();
}

void SaveService::SaveAfter(const std::function<void()>& change)
{
    // The old value is restored later, not false, so a SaveAfter inside another one leaves its
    // saves to the outer one.
    const bool wasChanging = std::exchange(_isChanging, true);
    try
    {
        change();
    }
    catch (...)
    {
        _isChanging = wasChanging;
        throw;
    }
    _isChanging = wasChanging;
    // The list is taken out first, because inside an outer change Save adds to it again while this
    // loop runs.
    for (const auto& [listener, sending] : std::exchange(_savesAfterChange, {}))
        if (listener) // for the others, the one below will do
            Save(listener, sending);
    ForceSaveInRemote();
}

void SaveService::Save(Listener listener, Sending sending)
{
    if (_isChanging)
        return _savesAfterChange.push_back({listener, sending});
    const auto text = Serialize();
    if (!text)
        return Report(listener, false);

    // A failed write doesn't stop the upload. The listener of a save that is both written and sent
    // hears twice, once for each.
    SaveLocal(*text, listener);
    // While the server's copy is awaited, this device has no game or an earlier one, which must
    // not replace it. A forced save reports that as a failure; for others the local result is
    // enough.
    if (!IsRemoteSaveAwaited() && (sending.isForced || _remote->IsDue()))
        SaveRemote(*text, listener, sending.isLastWord);
    else if (sending.isForced)
        Report(listener, false);
}

std::optional<std::string> SaveService::Serialize()
{
    // Either the model is not the player's game yet, or a file that couldn't be opened still holds
    // it. A save now could replace the real one.
    if (_loading || _unopenedFile)
    {
        LogWarning("#Save# Not saved, since the save is still being loaded.");
        return std::nullopt;
    }
    try
    {
        // Taken before the generator runs, which may set the timestamp anew. With 100 here and 120
        // on the server the new save gets at least 121, even if the generator comes up with 115;
        // else the server would keep its old copy.
        const int earliest = After(std::max(_persistentModel->timestamp, _userModel->data_save_time));
        _generator->GeneratePersistentModel();
        _persistentModel->timestamp = std::max(_persistentModel->timestamp, earliest);

        std::vector<std::string> problems;
        const JsonValue json = WriteLeniently([this](Fields& fields) { fields.Visit(*_persistentModel); }, problems);
        if (!problems.empty())
            LogError("#Save# Saved without the numbers that are none: " + Join(problems, "; "));
        return json.Dump();
    }
    catch (const std::exception& error)
    {
        LogError(std::string("Failed to serialize save model.\n") + error.what());
        onSaveFailed(_local->Path());
        return std::nullopt;
    }
}

void SaveService::SaveLocal(const std::string& text, Listener listener)
{
    try
    {
        _local->Write(text);
    }
    catch (const std::exception& error)
    {
        LogError("Failed to save game to local file " + _local->Path() +
            " with error #Save# Exception thrown while trying to save. Exception Message: " + error.what());
        onSaveFailed(_local->Path());
        return Report(listener, false);
    }
    LogInfo("#Save# Saved save data to local file " + _local->Path());
    Report(listener, true);
}

void SaveService::SaveRemote(const std::string& text, Listener listener, bool isLastWord)
{
    const auto onSaved = [listener] {
        LogInfo("#Save# Saved save data to remote server.");
        Report(listener, true);
    };
    const auto onFailed = [listener](const RemoteSave::Failure&) { Report(listener, false); };
    _remote->Save(text, _persistentModel->timestamp, isLastWord, onSaved, onFailed);
}

void SaveService::Load(Listener listener)
{
    // Replacing the object expires the weak pointers of an earlier load, so its late answers are
    // ignored.
    _loading = std::make_shared<Loading>(listener);
    // With no copy on the server there is nothing to wait for, and a mark that stayed would keep
    // new saves off the server.
    if (_userModel->data_save_time == 0)
        _remote->SetAwaited(false);

    const bool isLoaded = LoadLocal();
    // The file couldn't be opened. An older copy must not take its place, so the load ends here,
    // and _unopenedFile keeps Serialize from saving.
    if (_unopenedFile)
        return EndLoad(false);
    if (!isLoaded)
        LogTrouble("#Save# Local load failed. Trying to load from remote.");
    // A file may also be gone because it gave way to the server's copy. The one before it must not return then.
    const bool mayGoBack = _loading->hasFile || _userModel->data_save_time == 0;
    const bool hasCopy = isLoaded || (mayGoBack && LoadPrevious());
    if (hasCopy && RemoteLead() <= 0 && !MustTakeRemote())
        return EndLoad(true);
    LoadRemote();
}

bool SaveService::LoadLocal()
{
    const std::optional<std::string> text = OpenLocal();
    auto loaded = text ? Deserialize(*text) : nullptr;
    if (!loaded)
    {
        // A damaged file is moved aside by the next Write instead of being overwritten, so what is
        // in it is not lost.
        if (_loading->hasFile)
            _local->Spare();
        return false;
    }
    KeepIfNewer(std::move(loaded));
    LogInfo("#Save# Loaded save data from local file " + _local->Path());
    return true;
}

std::optional<std::string> SaveService::OpenLocal()
{
    const std::string trouble = "#Save# Exception thrown while trying to load. Exception Message: ";
    _unopenedFile.reset();
    // Damaged bytes would be no better the second time, so only other errors are tried again, up
    // to three times in all. The last failure notes the path in _unopenedFile.
    for (int tries = 1;; ++tries)
        try
        {
            auto text = _local->Read();
            _loading->hasFile = text.has_value();
            return text;
        }
        catch (const DamagedSave& error)
        {
            LogWarning(trouble + error.what());
            return std::nullopt;
        }
        catch (const std::exception& error)
        {
            if (tries < triesToOpen)
                continue;
            LogError(trouble + error.what());
            _unopenedFile = _local->Path();
            return std::nullopt;
        }
}

bool SaveService::LoadPrevious()
{
    try
    {
        const auto text = _local->Read(LocalSave::Copy::Previous);
        if (auto loaded = text ? Deserialize(*text) : nullptr)
        {
            KeepIfNewer(std::move(loaded));
            LogWarning("#Save# Loaded the save before the last.");
            return true;
        }
    }
    catch (const std::exception& error)
    {
        LogWarning(std::string("#Save# The save before the last can't be read either: ") + error.what());
    }
    return false;
}

void SaveService::LoadRemote()
{
    if (_userModel->data_save_time == 0)
        return FailLoad("NO_REMOTE_SAVE", false);
    if (RemoteLead() < 0 && !MustTakeRemote())
    {
        LogInfo("#Save# Remote save is older than local save by " + std::to_string(RemoteLead()) +
            " seconds. Ignoring S3 load operation.");
        return EndLoad(false);
    }
    LoadS3();
}

void SaveService::LoadS3()
{
    LogLoading("S3");
    // Held weakly, so that the answer can tell whether this load is still the current one. An
    // unreadable text and a failed download both lead on to the server call.
    const std::weak_ptr loading = _loading;
    const auto onLoaded = [this, loading](const std::string& text) {
        if (!loading.expired() && !TakeRemote(text, "S3"))
            LoadFromServer();
    };
    _remote->LoadWebRequest(onLoaded, [this, loading](const RemoteSave::Failure&) {
        if (!loading.expired())
            LoadFromServer();
    });
}

void SaveService::LoadFromServer()
{
    LogLoading("remote");
    const std::weak_ptr loading = _loading;
    const auto onLoaded = [this, loading](const std::string& text) {
        // If the unreadable text can't be stored here, the server has the only copy of it, so that
        // stays awaited and isn't overwritten.
        if (!loading.expired() && !TakeRemote(text, "server"))
            FailLoad("UNREADABLE_REMOTE_SAVE", !Succeeds([&] { _loading->remoteRemains = _local->KeepAside(text); }));
    };
    _remote->LoadServerCall(onLoaded, [this, loading](const RemoteSave::Failure& failure) {
        if (!loading.expired())
            FailLoad(failure.error, !failure.isAbsent);
    });
}

bool SaveService::MustTakeRemote() const
{
    return IsRemoteSaveAwaited() || _remote->IsFromElsewhere();
}

int64_t SaveService::RemoteLead() const
{
    // Seconds by which the server's copy is later: 900 there and 840 here give 60, and a negative
    // number means that the one here is later. In 64 bits the difference can't overflow.
    return int64_t{_userModel->data_save_time} - _persistentModel->timestamp;
}

void SaveService::LogLoading(const std::string& source) const
{
    LogInfo("#Save# Remote save is newer than local save model by " + std::to_string(RemoteLead()) +
        " seconds. Loading " + source + " save.");
}

void SaveService::LogTrouble(const std::string& line) const
{
    const bool isFirstStart = !_loading->hasFile && _userModel->data_save_time == 0;
    isFirstStart ? LogInfo(line) : LogWarning(line);
}

bool SaveService::TakeRemote(const std::string& text, const std::string& source)
{
    auto loaded = Deserialize(text);
    if (!loaded)
        return false;
    // Whatever the timestamps say, the server's copy wins here. Spare comes first, so that if the
    // move fails now, the next Write tries it again.
    if (MustTakeRemote())
    {
        // The file here may have the later timestamp, so it has to go before the mark does.
        _local->Spare();
        Succeeds([&] { _local->SetAside(); });
        _remote->SetAwaited(false);
        _persistentModel = std::move(loaded);
    }
    else if (loaded->timestamp > _persistentModel->timestamp)
    {
        _local->Spare();
        _persistentModel = std::move(loaded);
    }
    LogInfo("#Save# Loaded save data from remote " + source + ".");
    EndLoad(true);
    return true;
}

void SaveService::FailLoad(const std::string& error, bool mustKeepRemote)
{
    LogTrouble("Remote load failed with error " + error);
    // Asked before a salvaged model is put in, since that may bring a timestamp of its own.
    // Deserialize gives one to whole copies that lack it.
    const bool hasWholeCopy = _persistentModel->timestamp != 0;
    _remote->SetAwaited(mustKeepRemote);
    if (!hasWholeCopy && _loading->salvaged)
        KeepIfNewer(std::move(_loading->salvaged));
    // Nothing whole was found and nothing is awaited, so a new or salvaged game goes on.
    // onSaveLost gets the path of what is left of the old one, the local file's if there is one.
    // On a first start both paths are empty, and it isn't called.
    if (!hasWholeCopy && !IsRemoteSaveAwaited())
    {
        std::string remains;
        Succeeds([&] { remains = _local->SetAside(); });
        if (!remains.empty() || !_loading->remoteRemains.empty())
            onSaveLost(remains.empty() ? _loading->remoteRemains : remains);
    }
    EndLoad(false);
}

void SaveService::EndLoad(bool isLoaded)
{
    const Listener listener = _loading->listener;
    // Cleared before the listener is called, so that it can save at once; Serialize refuses while
    // _loading is set.
    _loading.reset();
    // Otherwise a copy from another device that was not taken would count as seen, and
    // IsFromElsewhere would miss it at the next load.
    if (!_unopenedFile && !IsRemoteSaveAwaited())
        _remote->SetLoaded();
    if (listener)
        isLoaded ? listener->OnSaveDataLoadFinished(*_persistentModel) : listener->OnSaveDataLoadFailed();
}

std::unique_ptr<GamePersistentModelBase> SaveService::Deserialize(const std::string& text)
{
    JsonValue json;
    bool isWhole = true;
    try
    {
        json = JsonValue::Parse(text);
    }
    catch (const JsonError& error)
    {
        LogWarning(std::string("Failed to deserialize save model.\n") + error.what());
        json = WholeMembers(text);
        isWhole = false;
    }
    auto model = ReadWhatFits(json);
    // Valid JSON isn't enough: if the generator finds no game in it, it is treated like a damaged
    // text.
    if (isWhole && _generator->HoldsGame(*model))
    {
        if (model->timestamp <= 0) // of unknown age, it must not lose against an older copy
            model->timestamp = std::max(_serverTime->Time(), _userModel->data_save_time);
        return model;
    }
    if (!_loading->salvaged || model->timestamp > _loading->salvaged->timestamp)
        _loading->salvaged = std::move(model);
    return nullptr;
}

std::unique_ptr<GamePersistentModelBase> SaveService::ReadWhatFits(const JsonValue& json)
{
    std::unique_ptr<GamePersistentModelBase> model;
    const auto read = [&](const JsonValue& rest) {
        // Each run of read starts with a new model, so that nothing of an earlier try is left in
        // it.
        model = _generator->CreateNewPersistentModel();
        FromJsonValue(rest, *model);
    };
    std::vector<std::string> problems;
    try
    {
        ReadLeniently(json, read, problems);
    }
    catch (const std::exception& error) // what was read before it stays
    {
        problems.push_back(error.what());
    }
    if (!problems.empty())
    {
        LogWarning("Failed to deserialize save model.\n" + Join(problems, "\n"));
        // The model lacks what didn't fit, so the next Write must not replace the file that may
        // still have it.
        _local->Spare();
    }
    return model;
}

void SaveService::KeepIfNewer(std::unique_ptr<GamePersistentModelBase> loaded)
{
    if (loaded->timestamp > _persistentModel->timestamp)
        _persistentModel = std::move(loaded);
}
} // namespace Quendel
