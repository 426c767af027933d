#pragma once

#include "services/calls/ModelCall.h"

namespace Quendel
{
class CallFactory;
struct CoreServerSettings;
class GenericDownloader;
class ServerTimeController;

struct CallGameDataRefresh : ModelCall
{
    CallGameDataRefresh() : ModelCall("GameData/Refresh", {Fills::gameData}) {}
};

/// Opens a session. It succeeds only when the static data is there too: from the cache, else from the static file host,
/// else from the server itself. If all three fail, it fails with ErrorDownloadingGameData.
class CallUserRegisterLoginBase : public ModelCall
{
public:
    struct GameDataBundle
    {
        std::string bundleName;
        std::string crc; // the MD5 of its text

        void Describe(Fields& fields) { fields("bundleName", bundleName)("crc", crc); }
    };

    explicit CallUserRegisterLoginBase(std::string command);

    std::string session;
    int time_reference = 0;
    GameDataBundle gameDataBundle;

    void Describe(Fields& fields) override;

protected:
    void Inject(Container& container) override;
    /// The static data is there, and the success callback comes next.
    virtual void FinishedOk() = 0;

private:
    void OnTerminatedOk() override;
    void Download(const GameDataBundle& bundle);
    void Refresh(const std::string& url, int downloadFailure);
    void Succeed();
    std::shared_ptr<CallUserRegisterLoginBase> Self();

    CallFactory* _callFactory = nullptr;
    GenericDownloader* _downloader = nullptr;
    ServerTimeController* _serverTime = nullptr;
    CoreServerSettings* _settings = nullptr;
    /// As the reply had it. The bundle is read like a reply, but must not change whose device this is.
    std::string _userId;
};

class CallUserRegister : public CallUserRegisterLoginBase
{
public:
    CallUserRegister() : CallUserRegisterLoginBase("User/Register") {}

private:
    void Inject(Container& container) override;
    void FinishedOk() override;
};

class CallUserLogin : public CallUserRegisterLoginBase
{
public:
    CallUserLogin() : CallUserRegisterLoginBase("User/Login") {}

    bool first_session_of_day = false;

    void Describe(Fields& fields) override;

private:
    void Inject(Container& container) override;
    void FinishedOk() override;
};
} // namespace Quendel
