#include "game-server/TestServer.h"

#include "engine/network/TestWebServer.h"

namespace Quendel
{
namespace
{
struct SpendOneGem : CallBase
{
    SpendOneGem() : CallBase("/User/UsePremium") { AddParameter("amount", 1); }
};

TEST(LocalGameServer, HasTheGamesTime)
{
    TestEngine engine;
    TestServer server(engine);
    engine.clock.unixTime = 1'800'000'000;
    server.LogIn();
    EXPECT_EQ(engine.services.Get<ServerTimeController>().ServerReferenceTime(), 1'800'000'000);
}

TEST(LocalGameServer, ActsOnceOnACallWhoseRepliesAreCutOff)
{
    TestEngine engine;
    TestServer server(engine);
    server.LogIn();
    UserModel& user = engine.services.Get<UserModel>();
    const int gems = user.GetResourceAmount("gems");

    CoreServerSettings& settings = engine.settings.Get<CoreServerSettings>();
    const int port = std::stoi(Split(settings.BaseAddress(), ':').back());
    const TestWebServer cutter([port, count = 0](const std::string& request) mutable {
        const std::string answer = TestConnection::Exchange(port, request);
        return ++count <= 2 ? answer.substr(0, answer.size() - 5) : answer;
    });
    settings.UseServer(cutter.url);
    const auto call = engine.services.Get<CallFactory>().Create<SpendOneGem>();
    call->Call(&user);
    ASSERT_TRUE(engine.PlayUntil([&] { return call->result == CallBase::RESULT_OK; }));
    EXPECT_EQ(cutter.Requests().size(), 3);

    server.LogIn();
    EXPECT_EQ(user.GetResourceAmount("gems"), gems - 1);
}
} // namespace
} // namespace Quendel
