#pragma once

#include "core-runtime/CoreRuntime.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/tasks/TaskManager.h"
#include "engine/TestEngine.h"
#include "engine/network/TestWebServer.h"
#include "game-server/LocalGameServer.h"
#include "server-client/CoreServerSettings.h"
#include "services/Services.h"
#include "services/login/LoginEvents.h"

namespace Quendel
{
/// A game that consists of its way in: the real services, boot tasks and server.
class TestBoot : public TestEngine, public Referable
{
public:
    explicit TestBoot(const TestSetup& setup = {}) : TestEngine(setup)
    {
        InstallCoreRuntime(services);
        InstallServices(services);
        MessageBus& bus = services.Get<MessageBus>();
        bus.Subscribe<LoginErrorEvent>(this, [this](const LoginErrorEvent& event) { errors.push_back(event); });
    }

    /// Runs the boot from its start, as a restart does too. False if it has not ended after so many seconds.
    [[nodiscard]] bool Boot(double seconds = 1)
    {
        if (!_tasks)
            _tasks = Load(R"(<TaskManager>
                <TaskStopWebCallEngine/>
                <TaskStartGameServer id="gameServer" isBoot="true"/>
                <TaskAuthenticate id="signIn" isBoot="true"/>
                <TaskLoginOrRegister dependencies="gameServer signIn" isBoot="true"/>
              </TaskManager>)")
                         .FindBelow<TaskManager>();
        _tasks->StartTasks();
        return PlayUntil([this] { return _tasks->BootCompleted(); }, seconds);
    }

    /// Puts a web server between the game and its server. It passes every request on, except those whose path begins
    /// as a key of `answers` does.
    void Intercept(std::map<std::string, std::string> answers = {})
    {
        CoreServerSettings& server = settings.Get<CoreServerSettings>();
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

    /// How many of the requests since Intercept had a path that begins so.
    int Requests(const std::string& path) const
    {
        const auto matches = [&](const std::string& request) { return PathOf(request).starts_with(path); };
        return static_cast<int>(std::ranges::count_if(_between->Requests(), matches));
    }

    std::vector<LoginErrorEvent> errors;

private:
    static std::string PathOf(const std::string& request) { return Words(request.substr(0, 200)).at(1); }

    Ref<TaskManager> _tasks;
    int _port = 0;
    std::optional<TestWebServer> _between;
};
} // namespace Quendel
