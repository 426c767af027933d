#pragma once

#include "engine/outside/analytics/TestAnalytics.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"
#include "server-client/CallBase.h"
#include "server-client/CallEvents.h"
#include "server-client/UserModel.h"
#include "services/TestBoot.h"

namespace Quendel
{
/// A game in the session "s", whose calls go over HTTP to a server that answers as the test says.
class ScriptedGame : public TestBoot
{
public:
    explicit ScriptedGame(const TestSetup& setup = {}) : TestBoot(setup)
    {
        settings.Get<CoreServerSettings>().session = "s";
        services.Get<MessageBus>().Subscribe<CallStartedEvent>(this, [this](const CallStartedEvent& event) {
            const std::string data = event.Call->callParameters.Dump();
            sent.push_back(event.Call->command + " " + data.substr(0, data.find(R"(,"version")")) + "}");
        });
    }

    /// Every call from now on gets this reply.
    void Answer(const std::string& reply) { Intercept({{"/", TestWebServer::Answer(reply)}}); }
    void Refuse(int errorCode) { Answer(R"({"result":2, "errorCode":)" + std::to_string(errorCode) + "}"); }
    void AwaitReplies() { frames.Play(0.2); }

    // As if a reply had brought them.
    void SetTables(std::string_view json) { FromJson(json, services.Get<GameStaticModel>()); }
    void SetPlayerData(std::string_view json) { FromJson(json, services.Get<GameDynamicModel>()); }
    void SetUser(std::string_view json) { FromJson(json, services.Get<UserModel>()); }

    /// The ids of the design events whose ids begin so.
    std::vector<std::string> Reported(std::string_view beginning) const
    {
        std::vector<std::string> ids;
        for (const DesignEvent& event : analytics.All<DesignEvent>())
            if (event.Id().starts_with(beginning))
                ids.push_back(event.Id());
        return ids;
    }

    TestAnalytics analytics{services};
    /// Each call's command and its own parameters: `echo {"voice":"hi"}`.
    std::vector<std::string> sent;
};
} // namespace Quendel
