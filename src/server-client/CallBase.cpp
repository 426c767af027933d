/*
 * Gives a call its common parameters, hands it to the engine, and turns the reply into one of two
 * callbacks. Call wipes the last outcome and queues the call; ReadReply fills the result fields,
 * and ProcessResult chooses success or failure from them. The services must be set before Call,
 * which throws without them.
 */
#include "server-client/CallBase.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "engine/data/Crypto.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Settings.h"
#include "server-client/CallEvents.h"
#include "server-client/CallFactory.h"
#include "server-client/CallServices.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/ErrorCodes.h"
#include "server-client/Secrets.h"
#include "server-client/ServerTimeController.h"
#include "server-client/WebCallJsonEngine.h"

namespace Quendel
{
constexpr int protocolVersion = 2;

void CallServices::Inject(Container& container)
{
    container.Fill(callEngine, analytics, messageBus, serverTime);
    Settings& settings = container.Get<Settings>();
    serverSettings = &settings.Get<CoreServerSettings>();
    gameSettings = &settings.Get<GameSettings>();
    kernelSettings = &settings.Get<KernelSettings>();
}

void CallFactory::Inject(Container& container)
{
    _container = &container;
    _services = &container.Get<CallServices>();
}

CallBase::CallBase(std::string command, Session session) : command(std::move(command)), _session(session)
{
    // Holds the first place for the key until Call puts the real value there. With
    // Session::AfterOwn the key is added only in Call, behind the parameters of the derived class.
    if (session == Session::First)
        AddParameter("session", "");
}

void CallBase::Call(Referable* owner, CallHandler onOk, CallHandler onFail)
{
    if (!_services)
        throw std::logic_error("the call " + command + " can't be sent: let the CallFactory create it");
    if (_session != Session::Absent)
        AddParameter("session", _services->serverSettings->session);
    AddParameter("version", _services->gameSettings->APP_VERSION);
    AddParameter("protocol_version", protocolVersion);
    AddParameter("os", "ANDROID");
    AddParameter("time_zone_diff", _services->serverTime->GetHoursDifferenceWithServer());

    // Must be read before errorCode goes back to -1 below. A resend after a lost connection (4)
    // keeps its key; a first send starts at -1 and takes a new one.
    const bool mayHaveActed = errorCode == ErrorCodes::ConnectionError; // then the server must know the call again
    if (!_isKeyGiven && !mayHaveActed)
        _idempotencyKey = NewIdempotencyKey();
    result = RESULT_FATAL_ERROR;
    errorCode = -1;
    _owner = owner;
    _actionOnOk = std::move(onOk);
    _actionOnFail = std::move(onFail);
    // Comes last: a PRIORITY_LAST_WORD call makes its attempt before this returns, and needs its
    // key, owner and callbacks by then.
    _services->callEngine->AddNewCall(shared_from_this());
}

std::string CallBase::NewIdempotencyKey()
{
    return Crypto::ToHex(Crypto::RandomBytes(16));
}

void CallBase::UseIdempotencyKey(std::string key)
{
    _idempotencyKey = std::move(key);
    _isKeyGiven = true;
}

void CallBase::ReadReply(const std::string& text)
{
    // If the text can't be parsed, result keeps the RESULT_FATAL_ERROR that Call gave it.
    ReadJson(JsonValue::Parse(text), [this](Fields& fields) {
        fields("result", result)("errorCode", errorCode);
        Describe(fields);
    });
}

void CallBase::ProcessResult()
{
    if (result == RESULT_OK)
        return OnTerminatedOk();

    const bool isOnAnotherDevice = errorCode == ErrorCodes::ResultSessionAnotherDevice;
    if (isOnAnotherDevice)
        _services->messageBus->Notify(OnCallAnotherDeviceError{this});
    ReportFailure(isOnAnotherDevice ? "RESULT 2 ANOTHER DEVICE SESSION" : "RESULT 2 ON CALL " + command);
    // With blockCallOnInvalidSession set, a session open elsewhere skips the failure callback; the
    // bus event and the report still go out.
    if (!isOnAnotherDevice || !_services->kernelSettings->blockCallOnInvalidSession)
        OnTerminatedFail();
}

void CallBase::ReportFailure(const std::string& name) const
{
    JsonValue parameters = WithoutSecrets(callParameters);
    // Values that are not text become text, so protocol_version is reported as "2" rather than 2.
    for (auto& [key, value] : *parameters.If<JsonValue::Members>())
        if (!value.If<std::string>())
            value = value.Dump();
    try
    {
        _services->analytics->SendEvent(ErrorEvent{name, ErrorEvent::ESeverity::Warning, parameters.Dump()});
    }
    catch (const std::exception&) // the caller must still hear of the failure
    {}
}

void CallBase::OnTerminatedOk()
{
    _services->messageBus->Notify(OnCallBaseOk{this});
    // A call sent with a null owner runs neither callback.
    if (_owner)
        _actionOnOk(*this);
}

void CallBase::OnTerminatedFail()
{
    if (_owner)
        _actionOnFail(*this);
}
} // namespace Quendel
