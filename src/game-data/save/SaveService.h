#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <memory>
#include <optional>
#include <string>

namespace Quendel
{
class Fields;
class ITimeProvider;
class JsonValue;
class LocalSave;
class RemoteSave;
class UserModel;

/// What the game's save root derives from. Its Describe calls this one first.
struct GamePersistentModelBase
{
    int timestamp = 0; // server time at which it was assembled, 0 in a new game; of two copies the later one counts

    virtual ~GamePersistentModelBase() = default;
    virtual void Describe(Fields& fields);
};

/// What saving needs of the game.
class IPersistentModelGeneratorService
{
public:
    virtual ~IPersistentModelGeneratorService() = default;
    /// Fills the root that the save service holds from all services, and stamps it. The service then moves the stamp
    /// past that of every earlier copy, whatever the clock says.
    virtual void GeneratePersistentModel() = 0;
    virtual std::unique_ptr<GamePersistentModelBase> CreateNewPersistentModel() = 0;
    /// A copy of which too little could be read for that counts as damaged.
    virtual bool HoldsGame(const GamePersistentModelBase& model) const = 0;
};

/// Implemented by a component or a service; one that is gone meanwhile hears nothing.
class ISaveDataEventListener
{
public:
    virtual ~ISaveDataEventListener() = default;
    virtual void OnSaveDataLoadFinished(GamePersistentModelBase& /*saveModel*/) {}
    /// There is no save, or the newest could not be had. The service still holds the best there is: restore from that.
    virtual void OnSaveDataLoadFailed() {}
    /// For the file at once, and once more later if a copy goes to the server.
    virtual void OnSaveDataSaveFinished() {}
    virtual void OnSaveDataSaveFailed() {}
};

/// Holds the save root, and moves it between memory, an encrypted file and the game server.
///
/// Whatever breaks, progress is not destroyed. A value that doesn't fit costs that value. A damaged file gives way to
/// the save before it or the server's copy, and is set aside before the next save. While the server has a copy that
/// could not be fetched, none is sent to it: it comes back with the first load that reaches it, in this start or later.
class SaveService : public Service
{
public:
    using Listener = Ref<ISaveDataEventListener>;

    /// There was a save, and no whole copy is left. With the path of its remains.
    Event<const std::string&> onSaveLost;
    /// The file of this path could not be written.
    Event<const std::string&> onSaveFailed;

    /// Starts from a new game's root. Comes before everything else, and after the login.
    void Initialize();
    /// A load under way never ends.
    void Dispose();

    /// Takes the file. If that is missing, damaged or older, or another device has gone on, takes the server's copy.
    void Load(Listener listener);
    /// Writes the file, and sends a copy unless one arrived a short while ago.
    void Save(Listener listener = nullptr) { Save(listener, {}); }
    void ForceSaveInRemote(Listener listener = nullptr) { Save(listener, {.isForced = true}); }
    /// When no frame may follow: these wait for the server, though not for long.
    void SaveBeforePause() { Save(nullptr, {.isLastWord = true}); }
    void SaveBeforeQuit() { Save(nullptr, {.isForced = true, .isLastWord = true}); }
    /// Makes a change that the server has booked, and saves: there too, or its copy would lack what was paid for.
    /// No save holds half of it: those that are asked for meanwhile come after it.
    void SaveAfter(const std::function<void()>& change);

    /// A load replaces the root, so ask each time. None before Initialize, or if it is of another type.
    template <class T>
    T* GetPersistentModel() const
    {
        return dynamic_cast<T*>(_persistentModel.get());
    }

    /// The player's game is on the server, and the root held is not that game: worth offering another Load.
    bool IsRemoteSaveAwaited() const;
    /// The path of the file, if the last load could not open it. Nothing is saved then, since it may well be whole.
    const std::optional<std::string>& UnopenedFile() const { return _unopenedFile; }

private:
    struct Loading;
    struct Sending
    {
        bool isForced = false;
        bool isLastWord = false;
    };

    void Inject(Container& container) override;
    void Save(Listener listener, Sending sending);
    std::optional<std::string> Serialize();
    void SaveLocal(const std::string& text, Listener listener);
    void SaveRemote(const std::string& text, Listener listener, bool isLastWord);

    bool LoadLocal();
    std::optional<std::string> OpenLocal();
    bool LoadPrevious();
    void LoadRemote();
    void LoadS3();
    void LoadFromServer();
    /// Whatever the timestamps say, the player's game is the server's copy.
    bool MustTakeRemote() const;
    int64_t RemoteLead() const;
    void LogLoading(const std::string& source) const;
    /// A warning, unless there has never been a save.
    void LogTrouble(const std::string& line) const;
    bool TakeRemote(const std::string& text, const std::string& source);
    void FailLoad(const std::string& error, bool mustKeepRemote);
    void EndLoad(bool isLoaded);
    /// None unless the text is whole, and holds a game.
    std::unique_ptr<GamePersistentModelBase> Deserialize(const std::string& text);
    std::unique_ptr<GamePersistentModelBase> ReadWhatFits(const JsonValue& json);
    void KeepIfNewer(std::unique_ptr<GamePersistentModelBase> loaded);

    IPersistentModelGeneratorService* _generator = nullptr;
    UserModel* _userModel = nullptr;
    ITimeProvider* _serverTime = nullptr;
    LocalSave* _local = nullptr;
    RemoteSave* _remote = nullptr;

    std::unique_ptr<GamePersistentModelBase> _persistentModel;
    std::shared_ptr<Loading> _loading;
    std::optional<std::string> _unopenedFile;
    bool _isChanging = false;
    std::vector<std::pair<Listener, Sending>> _savesAfterChange;
};

/// Into the container that also binds the game's IPersistentModelGeneratorService.
void InstallSave(Container& container);
} // namespace Quendel
