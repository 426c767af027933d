/*
 * Completes a register or login reply by getting the static data it names. OnTerminatedOk holds
 * back the base's success and tries the cache, then Download, then Refresh. Each way ends in
 * Succeed, which lets the base go on, or in OnTerminatedFail. The callbacks hold the call through
 * Self, so it outlives the wait.
 */
#include "services/login/LoginCalls.h"

#include "engine/data/Log.h"
#include "engine/network/Device.h"
#include "engine/platform/Settings.h"
#include "game-data/GameStaticModel.h"
#include "server-client/CallFactory.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/ErrorCodes.h"
#include "server-client/GenericDownloader.h"
#include "server-client/ServerTimeController.h"
#include "server-client/UserModel.h"

namespace Quendel
{
constexpr int downloadTries = 3;

CallUserRegisterLoginBase::CallUserRegisterLoginBase(std::string command)
    : ModelCall(
          std::move(command), {Fills::player, Fills::gameData, Fills::dynamicData, Fills::rankingData}, Session::Absent)
{}

void CallUserRegisterLoginBase::Inject(Container& container)
{
    ModelCall::Inject(container);
    container.Fill(_callFactory, _downloader, _serverTime);
    _settings = &container.Get<Settings>().Get<CoreServerSettings>();
}

void CallUserRegisterLoginBase::Describe(Fields& fields)
{
    // session_number is read straight into the shared user, so Inject must have run.
    fields("session", session)("session_number", _user->session_number);
    fields("time_reference", time_reference)("gameDataBundle", gameDataBundle);
    ModelCall::Describe(fields);
}

void CallUserRegisterLoginBase::OnTerminatedOk()
{
    // Set before a CallGameDataRefresh can go out, as that call does not use Session::Absent.
    _settings->session = session;
    _serverTime->SetServerReferenceTime(time_reference);
    // Copied before any bundle is read, because reading one can write to _user again.
    _userId = _user->id_user;

    // A copy, since the static model gets *this, and Describe also binds the gameDataBundle
    // member.
    const GameDataBundle bundle = gameDataBundle;
    if (_staticModel->UseBundleInCache(*this, bundle.bundleName, bundle.crc))
        Succeed();
    else
        Download(bundle);
}

void CallUserRegisterLoginBase::Download(const GameDataBundle& bundle)
{
    // Joined without a separator between host and name.
    const std::string url = _settings->S3URL() + bundle.bundleName;
    const auto onText = [self = Self(), url, name = bundle.bundleName](const std::string& text) {
        // A text that arrives but cannot be used also leads to Refresh, just like a failed
        // download.
        if (self->_staticModel->SetAndSave(*self, name, text))
            self->Succeed();
        else
            self->Refresh(url, ErrorCodes::ErrorDownloadingGameData);
    };
    const auto onFail = [self = Self(), url](int status) { self->Refresh(url, status); };
    _downloader->DownloadText(Owner(), url, downloadTries, onText, onFail);
}

void CallUserRegisterLoginBase::Refresh(const std::string& url, int downloadFailure)
{
    const auto onFail = [self = Self(), url, downloadFailure] {
        LogError("FATAL ERROR: Unable to download gameData bundle " + url + " error code " +
            std::to_string(downloadFailure) + " and unable to get from server");
        // Callers see ErrorDownloadingGameData whatever the cause; a download status such as 404
        // appears in the log alone.
        self->result = RESULT_FATAL_ERROR;
        self->errorCode = ErrorCodes::ErrorDownloadingGameData;
        self->OnTerminatedFail();
    };
    _callFactory->Create<CallGameDataRefresh>()->Call(Owner(), [self = Self()] { self->Succeed(); }, onFail);
}

// FinishedOk comes before the base's OnTerminatedOk, so the user's first-session flag is set when
// the success callback runs.
void CallUserRegisterLoginBase::Succeed()
{
    _staticModel->SetLocalUserId(_userId); // also if a damaged one has found its account
    FinishedOk();
    ModelCall::OnTerminatedOk();
}

// Needs a call that a shared_ptr owns, else shared_from_this throws.
std::shared_ptr<CallUserRegisterLoginBase> CallUserRegisterLoginBase::Self()
{
    return std::static_pointer_cast<CallUserRegisterLoginBase>(shared_from_this());
}

void CallUserRegister::Inject(Container& container)
{
    CallUserRegisterLoginBase::Inject(container);
    const Device& device = container.Get<Device>();
    // Added here and not in the constructor, as the Device comes from the container.
    AddParameter("device", device.Name() + " " + device.Model());
}

void CallUserRegister::FinishedOk()
{
    _user->isfirstSessionOfDay = true;
}

void CallUserLogin::Inject(Container& container)
{
    CallUserRegisterLoginBase::Inject(container);
    // The login task chooses Login only when this id is not empty.
    AddParameter("id_user", _staticModel->LocalUserId());
}

void CallUserLogin::Describe(Fields& fields)
{
    CallUserRegisterLoginBase::Describe(fields("first_session_of_day", first_session_of_day));
}

void CallUserLogin::FinishedOk()
{
    _user->isfirstSessionOfDay = first_session_of_day;
}
} // namespace Quendel
