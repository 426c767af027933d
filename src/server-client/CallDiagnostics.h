#pragma once

#include "engine/objects/Service.h"
#include "server-client/CallEvents.h"

#include <deque>

namespace Quendel
{
class AssertionSystem;
struct CoreServerSettings;
class Frames;
struct HttpResponse;
class IAnalyticsProvider;
class MessageBusController;

/// Reports every attempt and every outcome of a server call to analytics, without the secrets in them.
class WebCallJsonEngineEventsHandler : public Service
{
private:
    void Inject(Container& container) override;
    void Awake() override;

    void OnCallStarted(const CallStartedEvent& event);
    void OnCallSuccess(const CallSuccessEvent& event);
    void OnCallServerError(const CallServerErrorEvent& event);
    void OnCallClientError(const CallClientErrorEvent& event);
    void OnProxyErrorEvent(const CallProxyErrorEvent& event);
    /// Under the categories "Server", "Calls" and those given.
    void ReportReply(const std::string& name, const std::string& reply, std::vector<std::string> categories);

    MessageBusController* _messageBus = nullptr;
    IAnalyticsProvider* _analyticsProvider = nullptr;
    AssertionSystem* _assertion = nullptr;
    const CoreServerSettings* _settings = nullptr;
};

/// One attempt of a call, as a debug view shows it.
class ServerCallDebugEntry
{
public:
    std::string url;
    std::string route;
    float time = 0; // seconds of play
    std::string call; // the parameters
    int response_code = 0;
    int errorCode = -99; // until a response has one
    int resultCode = -99;

    const std::string& Response() const { return _response; }
    /// Also takes the two codes from it.
    void SetResponse(const std::string& text);

private:
    std::string _response;
};

/// The latest attempts, the oldest first. Only debug builds record them.
class ServerCallDebugModel : public Service
{
public:
    std::deque<ServerCallDebugEntry> calls;

    void Record(const CallBase& call, const std::string& url, const HttpResponse& response);
    void Clear() { calls.clear(); }

private:
    void Inject(Container& container) override;

    Frames* _frames = nullptr;
    const CoreServerSettings* _settings = nullptr;
};
} // namespace Quendel
