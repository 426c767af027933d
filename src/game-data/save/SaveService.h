#pragma once

#include "engine/objects/Service.h"

#include <memory>
#include <optional>
#include <string>

namespace Quendel
{
class Fields;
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
    /// Fills the root that the save service holds from all services, and stamps it.
    virtual const GamePersistentModelBase& GeneratePersistentModel() = 0;
    virtual std::unique_ptr<GamePersistentModelBase> CreateNewPersistentModel() = 0;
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
/// Whatever breaks, progress is not destroyed: a file that can't be read is set aside before the next save, and while
/// the server has a copy that could not be fetched, none is sent to it. That copy comes back with the first load that
/// reaches it, in this start or a later one.
class SaveService : public Service
{
public:
    using Listener = Ref<ISaveDataEventListener>;

    /// Starts from a new game's root. Comes before everything else, and after the login.
    void Initialize();
    /// A load under way never ends.
    void Dispose();

    /// Takes the file or, if that is missing, damaged or older, the server's copy.
    void Load(Listener listener);
    /// Writes the file, and sends a copy unless one arrived a short while ago.
    void Save(Listener listener = nullptr) { Save(listener, false); }
    void ForceSaveInRemote(Listener listener = nullptr) { Save(listener, true); }

    /// A load replaces the root, so ask each time. None before Initialize, or if it is of another type.
    template <class T>
    T* GetPersistentModel() const
    {
        return dynamic_cast<T*>(_persistentModel.get());
    }

    /// The player's game is on the server, and the root held is not that game: worth offering another Load.
    bool IsRemoteSaveAwaited() const;

private:
    struct Loading;

    void Inject(Container& container) override;
    void Save(Listener listener, bool forceRemoteSave);
    std::optional<std::string> Serialize();
    void SaveLocal(const std::string& text, Listener listener);
    void SaveRemote(const std::string& text, Listener listener);

    bool LoadLocal();
    void LoadRemote();
    void LoadS3();
    void LoadFromServer();
    int64_t RemoteLead() const;
    void LogLoading(const std::string& source) const;
    /// A warning, unless there has never been a save.
    void LogTrouble(const std::string& line) const;
    bool TakeRemote(const std::string& text, const std::string& source);
    void FailLoad(const std::string& error, bool mustKeepRemote);
    void EndLoad(bool isLoaded);
    /// None unless the text is whole.
    std::unique_ptr<GamePersistentModelBase> Deserialize(const std::string& text);
    void KeepIfNewer(std::unique_ptr<GamePersistentModelBase> loaded);

    IPersistentModelGeneratorService* _generator = nullptr;
    UserModel* _userModel = nullptr;
    LocalSave* _local = nullptr;
    RemoteSave* _remote = nullptr;

    std::unique_ptr<GamePersistentModelBase> _persistentModel;
    std::shared_ptr<Loading> _loading;
};

/// Into the container that also binds the game's IPersistentModelGeneratorService.
void InstallSave(Container& container);
} // namespace Quendel
