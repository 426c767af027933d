#pragma once

#include "engine/objects/Service.h"
#include "engine/time/Routine.h"

#include <deque>
#include <memory>
#include <optional>
#include <string>

namespace Quendel
{
class CallBase;
struct CoreServerSettings;
class Frames;
class Http;
struct HttpRequest;
struct HttpResponse;
class MessageBusController;
class ServerCallDebugModel;

/// Sends calls as signed forms: one at a time and at least a frame apart, urgent ones before normal ones.
/// A call that gets no answer at all goes to the back of its queue, three times in all; every other outcome is final.
class WebCallJsonEngine : public Service
{
public:
    /// CallBase::Call does this.
    void AddNewCall(std::shared_ptr<CallBase> call);
    /// Drops every call that waits or is under way. None of them gets a callback or an event.
    void Stop();

private:
    void Inject(Container& container) override;

    void Dispatch(std::shared_ptr<CallBase> call);
    std::shared_ptr<CallBase> GetNextCallToProcess();
    Routine SendCalls();
    Routine Attempt(std::shared_ptr<CallBase> call);
    void AttemptAndWait(const std::shared_ptr<CallBase>& call);
    std::optional<HttpRequest> SignedRequest(CallBase& call);

    void OnResponse(const std::shared_ptr<CallBase>& call, const std::string& url, const HttpResponse& response);
    void OnNetworkError(const std::shared_ptr<CallBase>& call);
    void OnReply(CallBase& call, const std::string& reply);
    void OnOtherAnswer(CallBase& call, const std::string& text);
    void OnClientError(CallBase& call, const std::exception& error, const std::string& reply);
    void PublishServerError(CallBase& call, const std::string& reply);
    static void Fail(CallBase& call);

    Frames* _frames = nullptr;
    Http* _http = nullptr;
    MessageBusController* _messageBus = nullptr;
    ServerCallDebugModel* _debugModel = nullptr;
    const CoreServerSettings* _settings = nullptr;

    std::deque<std::shared_ptr<CallBase>> _urgent;
    std::deque<std::shared_ptr<CallBase>> _normal;
    Running _sendCalls; // only while there is something to send
    std::vector<Running> _besideQueue;
};
} // namespace Quendel
