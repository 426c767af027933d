#pragma once

#include "engine/data/Text.h"

#include <functional>
#include <mutex>
#include <thread>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace Quendel
{
/// One end of a TCP connection on this machine.
class TestConnection
{
public:
    static sockaddr_in Loopback(int port)
    {
        return {.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    }

    /// A socket that is connected to the port, unless nobody listens there.
    static int Connect(int port)
    {
        const int opened = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        const sockaddr_in address = Loopback(port);
        (void)connect(opened, reinterpret_cast<const sockaddr*>(&address), sizeof address);
        return opened;
    }

    /// Sends these bytes to the port, and returns all that comes back; nothing if nobody listens.
    static std::string Exchange(int port, const std::string& bytes)
    {
        const TestConnection connection(Connect(port));
        connection.Write(bytes);
        return connection.ReadMessage();
    }

    static std::string BodyOf(const std::string& message)
    {
        const size_t gap = message.find("\r\n\r\n");
        return gap == std::string::npos ? "" : message.substr(gap + 4);
    }

    static std::string HeaderOf(const std::string& message, const std::string& name)
    {
        const size_t line = message.find("\r\n" + name + ": ");
        if (line >= message.find("\r\n\r\n"))
            return "";
        const size_t value = line + name.size() + 4;
        return message.substr(value, message.find('\r', value) - value);
    }

    explicit TestConnection(int socket) : _socket(socket) {}
    TestConnection(const TestConnection&) = delete;
    ~TestConnection() { close(_socket); }

    void Write(const std::string& bytes) const { send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

    /// A whole HTTP request or answer; nothing if the connection ends before that.
    std::string ReadMessage() const
    {
        std::string message;
        while (!IsWhole(message))
        {
            char piece[1 << 16];
            const ssize_t count = recv(_socket, piece, sizeof piece, 0);
            if (count <= 0)
                return "";
            message.append(piece, count);
        }
        return message;
    }

private:
    static bool IsWhole(const std::string& message)
    {
        const size_t length = ParseInteger(HeaderOf(message, "Content-Length")).value_or(0);
        const size_t gap = message.find("\r\n\r\n");
        return gap != std::string::npos && message.size() >= gap + 4 + length;
    }

    int _socket;
};

/// A web server on a thread of its own that answers each request with whatever bytes the test gives it, and then
/// closes the connection: with no bytes, or too few, it has cut it.
class TestWebServer
{
public:
    using Script = std::function<std::string(const std::string& request)>;

    static std::string Answer(const std::string& body, int status = 200)
    {
        return "HTTP/1.1 " + std::to_string(status) + " Test\r\nContent-Length: " + std::to_string(body.size()) +
            "\r\n\r\n" + body;
    }

    /// These answers in turn, and then the last for ever.
    static Script InTurn(std::vector<std::string> answers)
    {
        return [answers, next = size_t{0}](
                   const std::string&) mutable { return answers[std::min(next++, answers.size() - 1)]; };
    }

    explicit TestWebServer(Script script) : _script(std::move(script))
    {
        sockaddr_in address = TestConnection::Loopback(0);
        socklen_t length = sizeof address;
        if (bind(_socket, reinterpret_cast<sockaddr*>(&address), length) != 0 || listen(_socket, 16) != 0)
            throw std::runtime_error("the test's web server finds no free port");
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &length);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        _thread = std::thread([this] { Serve(); });
    }

    ~TestWebServer()
    {
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
    }

    /// As they came over the wire.
    std::vector<std::string> Requests() const
    {
        const std::scoped_lock lock(_mutex);
        return _requests;
    }

    std::string url;

private:
    void Serve()
    {
        for (int accepted = 0; (accepted = accept4(_socket, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;)
        {
            const TestConnection connection(accepted);
            const std::string request = connection.ReadMessage();
            if (request.empty())
                continue;
            std::unique_lock lock(_mutex);
            _requests.push_back(request);
            lock.unlock();
            connection.Write(_script(request));
        }
    }

    Script _script;
    int _socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    mutable std::mutex _mutex;
    std::vector<std::string> _requests;
    std::thread _thread;
};
} // namespace Quendel
