/*
 * Turns the bus events of server calls into analytics reports, and separately keeps a short log of
 * attempts for debugging. The handler subscribes in Awake with the services that Inject has
 * filled, and the outcomes it reports end in ReportReply, which adds the shared categories. The
 * debug model doesn't listen to the bus: its entries come from calls to Record. In both,
 * parameters and replies pass through WithoutSecrets before they are sent or stored.
 */
#include "server-client/CallDiagnostics.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/logging/AssertionSystem.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/network/Http.h"
#include "engine/objects/Container.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Settings.h"
#include "engine/time/Frames.h"
#include "server-client/CallBase.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/ErrorCodes.h"
#include "server-client/Secrets.h"

namespace Quendel
{
namespace
{
constexpr size_t mostDebugEntries = 100;

/// "/Quests/Claim" is "QUESTS_CLAIM".
std::string DesignId(const CallBase& call)
{
    // Slashes are replaced first, so one in front becomes the underscore that the next line cuts
    // off. A command without it loses nothing.
    const std::string id = ToUpper(Replace(call.command, "/", "_"));
    return id.starts_with('_') ? id.substr(1) : id;
}

bool IsWorthAReport(int code)
{
    using namespace ErrorCodes;
    // The social link codes are left out as a range, both ends included, so a new code numbered
    // between them would go unreported too.
    return !SaysNothingWasWrong(code) && (code < SocialNetworkLinkNone || code > SocialNetworkLinkDoesNotExist);
}
} // namespace

void WebCallJsonEngineEventsHandler::Inject(Container& container)
{
    container.Fill(_messageBus, _analyticsProvider, _assertion);
    _settings = &container.Get<Settings>().Get<CoreServerSettings>();
}

void WebCallJsonEngineEventsHandler::Awake()
{
    using Handler = WebCallJsonEngineEventsHandler;
    _messageBus->SubscribeToGlobalBus<CallStartedEvent>(this, &Handler::OnCallStarted);
    _messageBus->SubscribeToGlobalBus<CallSuccessEvent>(this, &Handler::OnCallSuccess);
    _messageBus->SubscribeToGlobalBus<CallServerErrorEvent>(this, &Handler::OnCallServerError);
    _messageBus->SubscribeToGlobalBus<CallClientErrorEvent>(this, &Handler::OnCallClientError);
    _messageBus->SubscribeToGlobalBus<CallProxyErrorEvent>(this, &Handler::OnProxyErrorEvent);
}

void WebCallJsonEngineEventsHandler::OnCallStarted(const CallStartedEvent& event)
{
    const std::string sent = WithoutSecrets(event.Call->callParameters).Dump();
    _analyticsProvider->SendEvent(DesignEvent{DesignId(*event.Call), {{"Sent", sent}}, {"Server", "Calls", "Started"}});
}

void WebCallJsonEngineEventsHandler::OnCallSuccess(const CallSuccessEvent& event)
{
    ReportReply(DesignId(*event.Call), event.Reply, {"Success"});
}

void WebCallJsonEngineEventsHandler::OnCallServerError(const CallServerErrorEvent& event)
{
    // Leaves before both the assertion and the analytics event, so an expected refusal makes no
    // noise in either.
    if (!IsWorthAReport(event.ErrorCode))
        return;
    const std::string message = "Server call " + event.Call->command + " failed with error " + event.ErrorId + ".";
    // A code other than 0 fails this comparison, which is how the message reaches the assertion
    // system.
    _assertion->IsEqual(0, event.ErrorCode, message, EErrorMode::OnFalse);
    // Here the error names the event and the command moves into the categories: a refused
    // "/Quests/Claim" is filed under Server, Calls, Server Failure, QUESTS_CLAIM.
    const std::string name = ErrorCodesInverse::GetStringFromCode(event.ErrorCode, "Unknown");
    ReportReply(name, event.Reply, {"Server Failure", DesignId(*event.Call)});
}

void WebCallJsonEngineEventsHandler::OnCallClientError(const CallClientErrorEvent& event)
{
    const std::string& command = event.Call->command;
    const std::string message = "Client failed to process reply for call " + command +
        ".\nException:" + event.Exception + "\nStack Trace:\n\nReply:\n" +
        WithoutSecrets(event.Reply, _settings->session);
    // Two events go out: this one carries the exception as a critical error, the next files the
    // reply under the command's id beside the other outcomes.
    _analyticsProvider->SendEvent(ErrorEvent{"CLIENT_ERROR_" + command, ErrorEvent::ESeverity::Critical, message});
    ReportReply(DesignId(*event.Call), event.Reply, {"Client Critical Failure"});
}

void WebCallJsonEngineEventsHandler::OnProxyErrorEvent(const CallProxyErrorEvent& event)
{
    const std::string message = "Server call " + event.Call->command + " failed due to proxy or ISP error.";
    // No filter by code here: the event's default code of 4 differs from 0, so the comparison
    // fails and the message is raised.
    _assertion->IsEqual(0, event.ErrorCode, message, EErrorMode::OnFalse);
    ReportReply(event.ErrorId, event.Reply, {"Proxy Error", DesignId(*event.Call)});
}

void WebCallJsonEngineEventsHandler::ReportReply(
    const std::string& name, const std::string& reply, std::vector<std::string> categories)
{
    // The list is this function's own copy, so adding to its front leaves the caller's alone.
    // {"Success"} becomes Server, Calls, Success.
    categories.insert(categories.begin(), {"Server", "Calls"});
    _analyticsProvider->SendEvent(
        DesignEvent{name, {{"Received", WithoutSecrets(reply, _settings->session)}}, categories});
}

void ServerCallDebugEntry::SetResponse(const std::string& text)
{
    _response = text;
    // A web page or an empty text is kept as the response but not parsed, so a new entry's codes
    // stay at -99.
    if (!Trim(text).starts_with('{'))
        return;
    try
    {
        ReadJson(
            JsonValue::Parse(text), [this](Fields& fields) { fields("result", resultCode)("errorCode", errorCode); });
    }
    catch (const JsonError& error)
    {
        LogWarning("Unable to deserialize server reply:\n" + text + "\nException: " + error.what());
    }
}

void ServerCallDebugModel::Inject(Container& container)
{
    container.Fill(_frames);
    _settings = &container.Get<Settings>().Get<CoreServerSettings>();
}

void ServerCallDebugModel::Record(const CallBase& call, const std::string& url, const HttpResponse& response)
{
    // The 101st attempt pushes out the first. Testing for equality is enough because each Record
    // adds a single entry.
    if (calls.size() == mostDebugEntries)
        calls.pop_front();
    ServerCallDebugEntry& entry = calls.emplace_back();
    entry.url = url;
    entry.route = call.command;
    entry.time = static_cast<float>(_frames->Seconds());
    entry.call = WithoutSecrets(call.callParameters).Dump();
    entry.response_code = response.status;
    // The secrets are taken out before SetResponse, since it stores the text and may also write it
    // to the log.
    entry.SetResponse(WithoutSecrets(response.text, _settings->session));
}
} // namespace Quendel
