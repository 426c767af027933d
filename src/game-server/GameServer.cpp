#include "game-server/GameServer.h"

#include "engine/time/Clock.h"
#include "game-server/Responder.h"
#include "server-client/ErrorCodes.h"

#include <httplib.h>

#include <charconv>
#include <future>

#include <poll.h>

namespace Quendel
{
namespace
{
constexpr const char* loopback = "127.0.0.1";
constexpr const char* json = "application/json";
constexpr size_t longestPath = 512;
constexpr size_t longestHead = 16 << 10; // bytes before the body
constexpr auto longestConnection = std::chrono::seconds(10);
// Each holds one of the files that the game's process may have open, often 1024.
constexpr size_t mostConnections = 200;
constexpr int patientConnections = 100; // with more than that, who says nothing has to go

/// The library would read headers without end, and wait for ever for a client that sends a byte now and then.
/// This gives up when the allowance or the time has run out, and waits for nobody in a crowd or once the server is
/// ending.
class LimitedStream : public httplib::Stream
{
public:
    LimitedStream(socket_t socket, const std::atomic<socket_t>& listening, std::atomic<int>& streams)
        : _socket(socket), _listening(listening), _streams(streams)
    {
        ++_streams;
    }
    ~LimitedStream() override { --_streams; }

    ssize_t read(char* bytes, size_t count) override
    {
        if (allowance == 0 || !is_readable())
            return -1;
        const ssize_t received = recv(_socket, bytes, std::min(count, allowance), MSG_DONTWAIT);
        allowance -= static_cast<size_t>(std::max<ssize_t>(received, 0));
        return received;
    }
    ssize_t write(const char* bytes, size_t count) override
    {
        return is_writable() ? send(_socket, bytes, count, MSG_DONTWAIT | MSG_NOSIGNAL) : -1;
    }
    bool is_readable() const override { return WaitFor(POLLIN); }
    bool is_writable() const override { return WaitFor(POLLOUT); }
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return _socket; }

    size_t allowance = longestHead; // bytes that may still be read

private:
    bool WaitFor(short event) const
    {
        constexpr int milliseconds = 20;
        for (pollfd wish{_socket, event, 0}; std::chrono::steady_clock::now() < _deadline;)
        {
            if (poll(&wish, 1, milliseconds) > 0)
                return true;
            if (_listening == INVALID_SOCKET || _streams > patientConnections)
                break;
        }
        return false;
    }

    const socket_t _socket;
    const std::atomic<socket_t>& _listening;
    std::atomic<int>& _streams; // how many there are
    const std::chrono::steady_clock::time_point _deadline = std::chrono::steady_clock::now() + longestConnection;
};

/// A thread for each connection, so that those that say nothing hold up nobody.
class ThreadEach : public httplib::TaskQueue
{
public:
    void enqueue(std::function<void()> serve) override
    {
        _running.remove_if(
            [](const auto& one) { return one.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        if (_running.size() >= mostConnections)
            _running.pop_front(); // which waits for it; those that come meanwhile wait outside
        try
        {
            _running.push_back(std::async(std::launch::async, serve));
        }
        catch (const std::system_error&) // there are no more threads
        {
            serve();
        }
    }
    void shutdown() override { _running.clear(); } // which waits for each

private:
    std::list<std::future<void>> _running;
};

std::string FormDecoded(std::string_view text)
{
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i)
    {
        const char* digits = text.data() + i + 1;
        unsigned char byte = 0;
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2)
        {
            decoded += static_cast<char>(byte);
            i += 2;
        }
        else
            decoded += text[i] == '+' ? ' ' : text[i];
    }
    return decoded;
}

/// The library reads forms itself only up to 8 KB, and a save is larger.
std::string FormField(const std::string& form, const std::string& name)
{
    const size_t field = ("&" + form).find("&" + name + "=");
    if (field == std::string::npos)
        return "";
    const size_t value = field + name.size() + 1;
    return FormDecoded(std::string_view(form).substr(value, form.find('&', value) - value));
}
} // namespace

class GameServer::Listener : httplib::Server
{
public:
    Listener(const Files& files, const GameServerOptions& options)
        : _responder(files, options.secret, options.seed), _commandsPath("/" + options.entryPoint + ".php/")
    {
        Configure();
        Bind(options.port);
        _thread = std::thread([this] { listen_after_bind(); });
        while (!is_running()) // before that, stop() would be ignored
            std::this_thread::yield();
    }

    ~Listener() override
    {
        stop();
        _thread.join();
    }

    int port = 0;
    std::atomic<int> setTime = 0; // 0: the machine's

private:
    void Configure()
    {
        new_task_queue = [] { return new ThreadEach; };
        set_tcp_nodelay(true);
        set_payload_max_length(largestRequest);
        set_socket_options([](socket_t socket) {
            const int yes = 1; // not the library's SO_REUSEPORT, with which two servers would share one port
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        set_pre_routing_handler([this](const auto& request, auto& response) { return Route(request, response); });
        Post(".*",
            [this](const auto& request, auto& response, const auto& read) { AnswerCall(request, response, read); });
    }

    void Bind(int wanted)
    {
        port = wanted == 0 ? bind_to_any_port(loopback) : bind_to_port(loopback, wanted) ? wanted : -1;
        if (port < 0)
            throw std::runtime_error(
                "the game server cannot listen on port " + std::to_string(wanted) + ": is it in use?");
        ::listen(svr_sock_, SOMAXCONN); // the library lets only five connections wait
    }

    /// One request a connection: an idle one would hold a thread.
    bool process_and_close_socket(socket_t socket) override
    {
        LimitedStream stream(socket, svr_sock_, _streams);
        bool isClosed = false;
        const bool isServed = process_request(stream, true, isClosed, [&stream](httplib::Request& request) {
            stream.allowance = 2 * largestRequest; // enough to tell most senders that theirs is too large
            request.ranges.clear(); // a short list of them can ask for gigabytes
        });
        shutdown(socket, SHUT_RDWR);
        close(socket);
        return isServed;
    }

    /// Answers all but the calls, whose body has yet to be read.
    HandlerResponse Route(const httplib::Request& request, httplib::Response& response)
    {
        if (request.has_header("Origin")) // a web page sends it, and no page has any business here
        {
            response.status = 403;
            return HandlerResponse::Handled;
        }
        const std::string& path = request.path;
        const bool isForm = request.method == "POST" && !request.is_multipart_form_data();
        if (isForm && path.starts_with(_commandsPath) && path.size() <= longestPath)
            return HandlerResponse::Unhandled;

        if (const auto file = request.method == "GET" ? FindFile(path) : std::nullopt)
            response.set_content(*file, "text/plain; charset=utf-8");
        else
            response.status = 404;
        return HandlerResponse::Handled;
    }

    std::optional<std::string> FindFile(const std::string& path)
    {
        constexpr std::string_view folder = "/static/";
        if (path == "/json.gp")
            return R"({"geoplugin_countryCode":"ES"})";
        return path.starts_with(folder) ? _responder.StaticFile(path.substr(folder.size())) : std::nullopt;
    }

    void AnswerCall(const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& read)
    {
        std::string form;
        if (!read([&](const char* bytes, size_t count) { return form.append(bytes, count).size() <= largestRequest; }))
            return response.set_content(Quendel::Server::Refused(ErrorCodes::BadParameters), json);

        const Quendel::Server::Request call{request.path.substr(_commandsPath.size()), FormField(form, "data"),
            FormField(form, "data2"), request.get_header_value("Idempotency-Key")};
        response.set_content(_responder.Reply(call, Now()), json);
    }

    int Now() const
    {
        const int time = setTime;
        return time != 0 ? time : RealClock().Timestamp();
    }

    Quendel::Server::Responder _responder;
    const std::string _commandsPath;
    std::atomic<int> _streams = 0;
    std::thread _thread;
};

GameServer::GameServer(const Files& files, const GameServerOptions& options)
    : _listener(std::make_unique<Listener>(files, options))
{}

GameServer::~GameServer() = default;

int GameServer::Port() const
{
    return _listener->port;
}

std::string GameServer::Url() const
{
    return "http://" + std::string(loopback) + ":" + std::to_string(Port()) + "/";
}

void GameServer::SetTime(int unixTime)
{
    _listener->setTime = unixTime;
}
} // namespace Quendel
