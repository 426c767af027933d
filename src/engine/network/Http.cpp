#include "engine/network/Http.h"

#include "engine/objects/Container.h"
#include "engine/time/Clock.h"

#include <curl/curl.h>

#include <optional>

namespace Quendel
{
namespace
{
constexpr long connectSeconds = 10;
constexpr long silentSeconds = 60; // long, since giving up makes the caller send again
constexpr long bufferBytes = 256 << 10;
constexpr size_t largestAnswer = 64 << 20;

std::string Escaped(const std::string& text)
{
    const std::unique_ptr<char, void (*)(void*)> escaped(
        curl_easy_escape(nullptr, text.c_str(), static_cast<int>(text.size())), curl_free);
    return escaped.get();
}

std::string FormText(const HttpRequest& request)
{
    std::string text;
    for (const auto& [name, value] : request.form)
        text += (text.empty() ? "" : "&") + Escaped(name) + "=" + Escaped(value);
    return text;
}

bool IsLoopback(const std::string& url)
{
    return url.starts_with("http://127.0.0.1:") || url.starts_with("http://localhost:");
}

size_t Receive(char* bytes, size_t, size_t count, void* target)
{
    std::string& text = *static_cast<std::string*>(target);
    return text.append(bytes, count).size() <= largestAnswer ? count : 0;
}
} // namespace

struct Http::Connections
{
    Connections()
    {
        [[maybe_unused]] static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
    }
    Connections(const Connections&) = delete;
    ~Connections() { curl_multi_cleanup(multi); }

    /// Moves every transfer on as far as it gets without waiting.
    void Advance();

    CURLM* multi = nullptr;
};

struct HttpTransfer::State
{
    State(std::shared_ptr<Http::Connections> shared, bool holdsUpPlay)
        : connections(std::move(shared)), holdsUpPlay(holdsUpPlay)
    {}
    State(const State&) = delete;

    ~State()
    {
        curl_multi_remove_handle(connections->multi, easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }

    void Prepare(const HttpRequest& request);
    /// The first time, it begins the transfer.
    void Advance();

    std::shared_ptr<Http::Connections> connections;
    bool holdsUpPlay;
    bool hasBegun = false;
    CURL* easy = curl_easy_init();
    curl_slist* headers = curl_slist_append(nullptr, "Expect:"); // the body goes at once, not after a round trip
    std::string received;
    std::optional<CURLcode> outcome;
};

void HttpTransfer::State::Prepare(const HttpRequest& request)
{
    for (const std::string& header : request.headers)
        headers = curl_slist_append(headers, header.c_str());
    curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_DEFAULT_PROTOCOL, "none"); // "index.php/User" must not pass for a host
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
    if (!request.form.empty())
        curl_easy_setopt(easy, CURLOPT_COPYPOSTFIELDS, FormText(request).c_str());
    if (IsLoopback(request.url))
        curl_easy_setopt(easy, CURLOPT_NOPROXY, "*");

    curl_easy_setopt(easy, CURLOPT_FORBID_REUSE, 1L); // on a kept connection curl would send again on its own
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_TIMEOUT, long{request.limitSeconds});
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, connectSeconds);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, silentSeconds);
    curl_easy_setopt(easy, CURLOPT_BUFFERSIZE, bufferBytes);
    curl_easy_setopt(easy, CURLOPT_UPLOAD_BUFFERSIZE, bufferBytes);
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &received);
    curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
}

void HttpTransfer::State::Advance()
{
    if (!std::exchange(hasBegun, true) && curl_multi_add_handle(connections->multi, easy) != CURLM_OK)
        outcome = CURLE_FAILED_INIT;
    connections->Advance();
}

void Http::Connections::Advance()
{
    int count = 0;
    curl_multi_perform(multi, &count);
    while (const CURLMsg* message = curl_multi_info_read(multi, &count))
    {
        HttpTransfer::State* ended = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &ended);
        ended->outcome = message->data.result;
    }
}

HttpTransfer::HttpTransfer(std::unique_ptr<State> state) : _state(std::move(state)) {}
HttpTransfer::HttpTransfer(HttpTransfer&&) noexcept = default;
HttpTransfer::~HttpTransfer() = default;

bool HttpTransfer::Over(double) noexcept
{
    Http::Connections& connections = *_state->connections;
    _state->Advance();
    while (_state->holdsUpPlay && !_state->outcome)
    {
        curl_multi_poll(connections.multi, nullptr, 0, 1000, nullptr);
        connections.Advance();
    }
    return _state->outcome.has_value();
}

HttpResponse HttpTransfer::await_resume()
{
    if (_state->outcome != CURLE_OK)
        return {.error = curl_easy_strerror(_state->outcome.value())};
    long status = 0;
    curl_easy_getinfo(_state->easy, CURLINFO_RESPONSE_CODE, &status);
    HttpResponse response{static_cast<int>(status), std::move(_state->received)};
    if (!response.IsSuccess())
        response.error = "HTTP status " + std::to_string(status);
    return response;
}

float HttpTransfer::Progress() const
{
    curl_off_t length = 0;
    curl_easy_getinfo(_state->easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    return length > 0 ? static_cast<float>(_state->received.size()) / static_cast<float>(length) : 0;
}

HttpResponse HttpTransfer::Finish()
{
    _state->holdsUpPlay = true;
    Over(0);
    return await_resume();
}

void Http::Inject(Container& container)
{
    container.Fill(_clock);
}

HttpTransfer Http::Send(const HttpRequest& request)
{
    if (!_connections)
        _connections = std::make_shared<Connections>();
    auto state = std::make_unique<HttpTransfer::State>(_connections, !_clock->IsReal());
    state->Prepare(request);
    if (!state->holdsUpPlay) // else not before play stands still: the server gets it at the same moment in each run
        state->Advance();
    return HttpTransfer(std::move(state));
}

HttpTransfer Http::Get(const std::string& url)
{
    return Send({url});
}
} // namespace Quendel
