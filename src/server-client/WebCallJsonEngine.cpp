/*
 * Takes each call from its queue to a signed request and on to one outcome. Dispatch picks the
 * way: the queues that SendCalls empties, a routine of its own beside them, or a blocking send.
 * All three sign through SignedRequest and meet again in OnResponse, which sorts the answer into a
 * retry, a JSON reply or something else. An outcome reaches the call through ProcessResult and the
 * rest of the game through events on the bus.
 */
#include "server-client/WebCallJsonEngine.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/logging/Debug.h"
#include "core-runtime/tasks/Task.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/network/Http.h"
#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"
#include "engine/time/Frames.h"
#include "server-client/CallBase.h"
#include "server-client/CallDiagnostics.h"
#include "server-client/CallEvents.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/ErrorCodes.h"

namespace Quendel
{
namespace
{
// The first attempt counts as one of these.
constexpr int tries = 3;
// Short, because the game stands still while a last word is sent.
constexpr int lastWordSeconds = 2;

/// For the restart set: a reply to the old game must not reach the new one.
class TaskStopWebCallEngine : public Task
{
    void Inject(Container& container) override { container.Fill(_engine); }

    void DoStart() override
    {
        _engine->Stop();
        Complete();
    }

    WebCallJsonEngine* _engine = nullptr;
};

const Registered<TaskStopWebCallEngine> taskStopWebCallEngine;
} // namespace

void WebCallJsonEngine::Inject(Container& container)
{
    container.Fill(_frames, _http, _messageBus, _debugModel);
    container.Get<WebCallJsonEngineEventsHandler>(); // it listens from the first call on
    _settings = &container.Get<Settings>().Get<CoreServerSettings>();
}

void WebCallJsonEngine::AddNewCall(std::shared_ptr<CallBase> call)
{
    // Set here and not in Dispatch, through which retries pass too: there it would refill the
    // count each time.
    call->leftTries = tries;
    Dispatch(std::move(call));
}

void WebCallJsonEngine::Stop()
{
    _urgent.clear();
    _normal.clear();
    _sendCalls.Stop();
    // The list is emptied before the loop, so nothing that a stop sets off can change the vector
    // being walked.
    for (Running& attempt : std::exchange(_besideQueue, {}))
        attempt.Stop();
}

void WebCallJsonEngine::Dispatch(std::shared_ptr<CallBase> call)
{
    if (call->priority == CallBase::PRIORITY_LAST_WORD)
        return AttemptAndWait(call);
    if (call->priority == CallBase::PRIORITY_NOW)
    {
        // Attempts that have ended are cleared out here, or the list would grow with each such
        // call.
        std::erase_if(_besideQueue, [](const Running& attempt) { return !attempt; });
        _besideQueue.push_back(_frames->Start(this, Attempt(call)));
        return;
    }
    (call->priority == CallBase::PRIORITY_URGENT ? _urgent : _normal).push_back(call);
    // A running SendCalls finds the new call by itself, even a retry queued from within its own
    // attempt. A second routine would break the rule of one at a time.
    if (!_sendCalls)
        _sendCalls = _frames->Start(this, SendCalls());
}

// Needs at least one call waiting, as front() on an empty deque is undefined. SendCalls checks
// this, and Stop ends that routine when it clears the queues.
std::shared_ptr<CallBase> WebCallJsonEngine::GetNextCallToProcess()
{
    auto& queue = _urgent.empty() ? _normal : _urgent;
    const std::shared_ptr<CallBase> call = queue.front();
    queue.pop_front();
    return call;
}

Routine WebCallJsonEngine::SendCalls()
{
    while (!_urgent.empty() || !_normal.empty())
    {
        // The wait comes before the choice, so an urgent call added meanwhile still goes ahead of
        // the normal ones.
        co_await NextFrame();
        co_await Attempt(GetNextCallToProcess());
    }
}

// The call is taken by value so that the routine owns a share of it while it waits for the
// response; a reference could outlive its target.
Routine WebCallJsonEngine::Attempt(std::shared_ptr<CallBase> call)
{
    const std::optional<HttpRequest> request = call->_factory ? SignedRequest(*call) : std::nullopt;
    // Nothing is left to do here: if signing went wrong, SignedRequest has already failed the
    // call.
    if (!request)
        co_return;
    _messageBus->Notify(CallStartedEvent{call.get()});
    OnResponse(call, request->url, co_await _http->Send(*request));
}

void WebCallJsonEngine::AttemptAndWait(const std::shared_ptr<CallBase>& call)
{
    std::optional<HttpRequest> request = SignedRequest(*call);
    if (!request)
        return;
    // Replaces the count from AddNewCall, so that a network error ends the call instead of sending
    // it through Dispatch to block again.
    call->leftTries = 1;
    request->limitSeconds = lastWordSeconds;
    _messageBus->Notify(CallStartedEvent{call.get()});
    OnResponse(call, request->url, _http->Send(*request).Finish());
}

void WebCallJsonEngine::OnResponse(
    const std::shared_ptr<CallBase>& call, const std::string& url, const HttpResponse& response)
{
    if (Debug::isDebugBuild)
        _debugModel->Record(*call, url, response);

    // Checked again, since the factory may have gone while the request was under way. The debug
    // record above is made either way.
    if (!call->_factory)
        return;
    if (!response.IsAnswered())
        OnNetworkError(call);
    else if (Trim(response.text).starts_with('{'))
        OnReply(*call, response.text);
    else
        OnOtherAnswer(*call, response.text);
}

std::optional<HttpRequest> WebCallJsonEngine::SignedRequest(CallBase& call)
{
    try
    {
        // Dumped once, so that the signature covers exactly the text that is sent.
        const std::string data = call.callParameters.Dump();
        const std::string signature = Sign(data, _settings->serverHash());
        // The server's URL ends with a slash, so the command's own is dropped: "/echo" gives
        // ".../index.php/echo".
        const std::string route = call.command.substr(call.command.starts_with('/') ? 1 : 0);
        LogInfo(_settings->serverURL() + Replace(route, "//", "/"));
        // A retry is signed anew but carries the same key, by which a server can tell a repeat
        // from a new call.
        return HttpRequest{_settings->serverURL() + route, {{"data", data}, {"data2", signature}},
            {"Idempotency-Key: " + call._idempotencyKey}};
    }
    catch (const std::exception& error)
    {
        OnClientError(call, error, "");
        Fail(call);
        return std::nullopt;
    }
}

void WebCallJsonEngine::OnNetworkError(const std::shared_ptr<CallBase>& call)
{
    // With three tries the count goes 2, 1, 0, and the third failure falls through. The code is
    // set before Fail, so that the call's handling can read it.
    if (--call->leftTries > 0)
        return Dispatch(call);
    call->errorCode = ErrorCodes::ConnectionError;
    Fail(*call);
    PublishServerError(*call, "");
}

void WebCallJsonEngine::OnReply(CallBase& call, const std::string& reply)
{
    bool hasFailed = false;
    try
    {
        call.ReadReply(reply);
        // Noted before ProcessResult, so that the catch block knows whether the call has already
        // been handled as a failure. If that handling throws, Fail isn't run on top of it; if
        // reading or handling a good reply throws, it is.
        hasFailed = call.result != CallBase::RESULT_OK;
        call.ProcessResult();
        // A refusal whose code says that nothing was wrong goes out as a success event, though the
        // call's result isn't RESULT_OK.
        if (hasFailed && !ErrorCodes::SaysNothingWasWrong(call.errorCode))
            PublishServerError(call, reply);
        else
            _messageBus->Notify(CallSuccessEvent{&call, reply});
    }
    catch (const std::exception& error)
    {
        OnClientError(call, error, reply);
        if (!hasFailed)
            Fail(call);
    }
}

void WebCallJsonEngine::OnOtherAnswer(CallBase& call, const std::string& text)
{
    // Just these two spellings count as a page; any other text is reported as a server error with
    // the code ConnectionError.
    const bool isPage = text.find("<html") != std::string::npos || text.find("<HTML") != std::string::npos;
    call.errorCode = isPage ? ErrorCodes::ProxyError : ErrorCodes::ConnectionError;
    if (isPage)
        _messageBus->Notify(CallProxyErrorEvent{&call});
    else
        PublishServerError(call, text);
    Fail(call);
}

void WebCallJsonEngine::OnClientError(CallBase& call, const std::exception& error, const std::string& reply)
{
    LogError("#networking# The call " + call.command + " failed in the game itself: " + error.what());
    _messageBus->Notify(CallClientErrorEvent{error.what(), &call, reply});
}

void WebCallJsonEngine::PublishServerError(CallBase& call, const std::string& reply)
{
    _messageBus->Notify(CallServerErrorEvent{&call, std::to_string(call.errorCode), call.errorCode, reply});
}

// Leaves errorCode as it is, so a caller with a code to report sets it first. Exceptions end here
// in the log, because some callers are already handling one and still have events to publish.
void WebCallJsonEngine::Fail(CallBase& call)
{
    try
    {
        call.result = CallBase::RESULT_FATAL_ERROR;
        call.ProcessResult();
    }
    catch (...)
    {
        LogException("#networking# Handling the failure of the call " + call.command);
    }
}
} // namespace Quendel
