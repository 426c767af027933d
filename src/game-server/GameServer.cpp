#include "game-server/GameServer.h"

#include "engine/time/Clock.h"
#include "game-server/Responder.h"
#include "server-client/ErrorCodes.h"

#include <microhttpd.h>

#include <algorithm>
#include <atomic>
#include <list>
#include <numeric>
#include <thread>

#include <netinet/in.h>
#include <sys/socket.h>

namespace Quendel
{
namespace
{
constexpr size_t longestPath = 512;
constexpr unsigned longestSilence = 10; // seconds
// Each holds one of the files that the game's process may have open, often 1024.
constexpr unsigned mostConnections = 200;
constexpr size_t patientConnections = 100; // with more than that, who says nothing has to go
constexpr size_t mostHeld = 4 * GameServer::largestRequest; // bytes of all requests and replies together

std::string FormField(const std::string& form, const std::string& name)
{
    const size_t field = ("&" + form).find("&" + name + "=");
    if (field == std::string::npos)
        return "";
    const size_t begin = field + name.size() + 1;
    std::string value = form.substr(begin, form.find('&', begin) - begin);
    std::ranges::replace(value, '+', ' ');
    value.resize(MHD_http_unescape(value.data()));
    return value;
}

std::string Header(MHD_Connection* connection, const char* name)
{
    const char* value = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name);
    return value ? value : "";
}
} // namespace

/// The library's calls come from the one thread that runs it. It is written in C: no exception may pass through it.
class GameServer::Listener
{
public:
    Listener(const Files& files, const GameServerOptions& options)
        : _responder(files, options.secret, options.seed), _commandsPath("/" + options.entryPoint + ".php/")
    {
        sockaddr_in address{.sin_family = AF_INET,
            .sin_port = htons(static_cast<uint16_t>(options.port)),
            .sin_addr = {htonl(INADDR_LOOPBACK)}};
        _daemon.reset(MHD_start_daemon(MHD_USE_EPOLL, 0, nullptr, nullptr, OnRequest, this, MHD_OPTION_SOCK_ADDR,
            &address, MHD_OPTION_NOTIFY_CONNECTION, OnConnection, this, MHD_OPTION_CONNECTION_LIMIT, mostConnections,
            MHD_OPTION_CONNECTION_TIMEOUT, longestSilence, MHD_OPTION_END));
        if (!_daemon)
            throw std::runtime_error(
                "the game server cannot listen on port " + std::to_string(options.port) + ": is it in use?");
        _socket = MHD_get_daemon_info(_daemon.get(), MHD_DAEMON_INFO_LISTEN_FD)->listen_fd;
        socklen_t length = sizeof address;
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &length);
        port = ntohs(address.sin_port);

        // Not the library's own thread: that may crash when it is stopped while it refuses a request.
        _thread = std::jthread([this](const std::stop_token& ending) {
            constexpr int milliseconds = 1000; // with the most connections, nothing else would tell it of the end
            while (!ending.stop_requested())
                MHD_run_wait(_daemon.get(), milliseconds);
        });
    }

    ~Listener()
    {
        _thread.request_stop();
        shutdown(_socket, SHUT_RDWR); // which wakes it
        _thread.join();
    }

    int port = 0;
    std::atomic<int> setTime = 0; // 0: the machine's

private:
    /// It has one connection, and that one request.
    struct Client
    {
        int socket;
        std::list<Client>::iterator place;
        bool isShutOut = false;
        size_t received = 0; // bytes of the body
        std::string text; // that body, and then the reply
    };

    static void OnConnection(void* self, MHD_Connection* connection, void** client, MHD_ConnectionNotificationCode code)
    {
        auto& server = *static_cast<Listener*>(self);
        if (code == MHD_CONNECTION_NOTIFY_STARTED)
            *client = server.Admit(MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd);
        else if (*client)
            server.Forget(*static_cast<Client*>(*client));
    }

    static MHD_Result OnRequest(void* self, MHD_Connection* connection, const char* path, const char* method,
        const char*, const char* piece, size_t* pieceSize, void** isReading)
    {
        auto* client = static_cast<Client*>(
            MHD_get_connection_info(connection, MHD_CONNECTION_INFO_SOCKET_CONTEXT)->socket_context);
        if (!client || client->isShutOut)
            return MHD_NO;
        try
        {
            auto& server = *static_cast<Listener*>(self);
            if (!std::exchange(*isReading, client))
                return server.Begin(connection, *client, path, method);
            if (*pieceSize == 0)
                return server.AnswerCall(connection, *client, path);
            return server.Read(*client, {piece, std::exchange(*pieceSize, 0)});
        }
        catch (const std::exception& error)
        {
            Server::Complain(std::string(path) + " gets no answer: " + error.what());
            return MHD_NO;
        }
    }

    /// None if there is no memory.
    Client* Admit(int socket)
    {
        try
        {
            Client& client = _clients.emplace_back(socket);
            client.place = std::prev(_clients.end());
            OnSignOfLife(client);
            return &client;
        }
        catch (const std::bad_alloc&)
        {
            return nullptr;
        }
    }

    void Forget(const Client& client) { (client.isShutOut ? _shutOut : _clients).erase(client.place); }

    /// In a crowd, or if all hold too much together, who was silent longest has to go. (The library's own limits would
    /// spare those that send a byte now and then.)
    void OnSignOfLife(Client& client)
    {
        const auto held = [this] {
            return std::accumulate(_clients.begin(), _clients.end(), size_t{0},
                [](size_t sum, const Client& one) { return sum + one.text.capacity(); });
        };
        _clients.splice(_clients.end(), _clients, client.place);
        while (_clients.size() > patientConnections || held() > mostHeld)
        {
            _clients.front().isShutOut = true;
            shutdown(_clients.front().socket, SHUT_RDWR); // the library closes it
            _shutOut.splice(_shutOut.end(), _clients, _clients.begin());
        }
    }

    /// Answers all but the calls, whose body has yet to come.
    MHD_Result Begin(MHD_Connection* connection, Client& client, const std::string& path, const std::string& method)
    {
        // A web page sends it, and no page has any business here.
        if (MHD_lookup_connection_value(connection, MHD_HEADER_KIND, "Origin"))
            return Answer(connection, client, 403);
        const bool isForm = method == "POST" && !Header(connection, "Content-Type").starts_with("multipart/form-data");
        if (isForm && path.starts_with(_commandsPath) && path.size() <= longestPath)
            return MHD_YES;
        if (const auto file = method == "GET" ? FindFile(path) : std::nullopt)
            return Answer(connection, client, 200, *file, "text/plain; charset=utf-8");
        return Answer(connection, client, 404);
    }

    std::optional<std::string> FindFile(const std::string& path)
    {
        constexpr std::string_view folder = "/static/";
        if (path == "/json.gp")
            return R"({"geoplugin_countryCode":"ES"})";
        return path.starts_with(folder) ? _responder.StaticFile(path.substr(folder.size())) : std::nullopt;
    }

    MHD_Result Read(Client& client, std::string_view piece)
    {
        client.received += piece.size();
        if (client.received <= largestRequest)
            client.text += piece;
        OnSignOfLife(client);
        return client.received <= 2 * largestRequest ? MHD_YES : MHD_NO; // enough to tell most that theirs is too large
    }

    MHD_Result AnswerCall(MHD_Connection* connection, Client& client, const std::string& path)
    {
        if (client.received > largestRequest)
            return Answer(connection, client, 413, Server::Refused(ErrorCodes::BadParameters));
        const std::string form = std::move(client.text);
        const Server::Request call{path.substr(_commandsPath.size()), FormField(form, "data"), FormField(form, "data2"),
            Header(connection, "Idempotency-Key")};
        return Answer(connection, client, 200, _responder.Reply(call, Now()));
    }

    int Now() const
    {
        const int time = setTime;
        return time != 0 ? time : RealClock().Timestamp();
    }

    MHD_Result Answer(MHD_Connection* connection, Client& client, unsigned status, std::string text = "",
        const char* type = "application/json")
    {
        client.text = std::move(text);
        OnSignOfLife(client);
        MHD_Response* response =
            MHD_create_response_from_buffer(client.text.size(), client.text.data(), MHD_RESPMEM_PERSISTENT);
        if (!response)
            return MHD_NO;
        MHD_add_response_header(response, "Connection", "close");
        if (!client.text.empty())
            MHD_add_response_header(response, "Content-Type", type);
        const MHD_Result result = MHD_queue_response(connection, status, response);
        MHD_destroy_response(response);
        return result;
    }

    Server::Responder _responder;
    const std::string _commandsPath;
    std::list<Client> _clients; // who was silent longest comes first
    std::list<Client> _shutOut; // until the library has closed their connections
    std::unique_ptr<MHD_Daemon, void (*)(MHD_Daemon*)> _daemon{nullptr, MHD_stop_daemon};
    int _socket = -1;
    std::jthread _thread;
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
    return "http://127.0.0.1:" + std::to_string(Port()) + "/";
}

void GameServer::SetTime(int unixTime)
{
    _listener->setTime = unixTime;
}
} // namespace Quendel
