#pragma once

#include "engine/TestEngine.h"
#include "engine/data/Text.h"
#include "engine/network/TestWebServer.h"
#include "game-server/LocalGameServer.h"
#include "server-client/CoreServerSettings.h"

namespace Quendel
{
/// A web server between the game and its own server. It passes every request on, except those whose path begins as a
/// key of its answers does.
class TestIntercept
{
public:
    using Answers = std::map<std::string, std::string>;

    /// Again, it forgets the answers and the requests before.
    void Start(Container& services, Answers answers)
    {
        CoreServerSettings& server = services.Get<Settings>().Get<CoreServerSettings>();
        services.Get<LocalGameServer>().Start();
        if (_port == 0)
            _port = std::stoi(Split(server.BaseAddress(), ':').back());
        _between.emplace([answers, port = _port](const std::string& request) {
            for (const auto& [path, answer] : answers)
                if (PathOf(request).starts_with(path))
                    return answer;
            return TestConnection::Exchange(port, request);
        });
        server.UseServer(_between->url);
    }

    /// How many of the requests had a path that begins so.
    int Requests(const std::string& path) const
    {
        const auto matches = [&](const std::string& request) { return PathOf(request).starts_with(path); };
        return static_cast<int>(std::ranges::count_if(_between->Requests(), matches));
    }

private:
    static std::string PathOf(const std::string& request) { return Words(request.substr(0, 200)).at(1); }

    int _port = 0;
    std::optional<TestWebServer> _between;
};
} // namespace Quendel
