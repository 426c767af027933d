#pragma once

#include "core-runtime/CoreRuntime.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/tasks/TaskManager.h"
#include "services/Services.h"
#include "services/TestIntercept.h"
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

    /// These two are those of a TestIntercept.
    void Intercept(TestIntercept::Answers answers = {}) { _intercept.Start(services, std::move(answers)); }
    int Requests(const std::string& path) const { return _intercept.Requests(path); }

    std::vector<LoginErrorEvent> errors;

private:
    Ref<TaskManager> _tasks;
    TestIntercept _intercept;
};
} // namespace Quendel
