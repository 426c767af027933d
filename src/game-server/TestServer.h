#pragma once

#include "core-runtime/CoreRuntime.h"
#include "engine/TestEngine.h"
#include "game-server/LocalGameServer.h"
#include "server-client/CallFactory.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/ServerClient.h"
#include "server-client/ServerTimeController.h"
#include "server-client/UserModel.h"

namespace Quendel
{
/// The core runtime, the server client and the real game server, for a test that needs no boot:
///
///     TestEngine engine;
///     TestServer server{engine};
///     server.LogIn(); // the session, the server clock and the user model are then as after a login
///
/// A second engine with the same saved folder finds the same account.
class TestServer
{
public:
    explicit TestServer(TestEngine& engine) : _engine(engine)
    {
        InstallCoreRuntime(engine.services);
        InstallServerClient(engine.services);
        engine.services.Bind<LocalGameServer>();
        Start();
    }

    void Start() { _engine.services.Get<LocalGameServer>().Start(); }
    void Stop() { _engine.services.Get<LocalGameServer>().Stop(); }

    void LogIn()
    {
        UserModel& user = _engine.services.Get<UserModel>();
        const auto login = _engine.services.Get<CallFactory>().Create<PlainLogin>();
        login->player = &user;
        login->AddParameter("IDFV", "test device");
        login->Call(&user);
        ASSERT_TRUE(_engine.PlayUntil([&] { return login->result == CallBase::RESULT_OK; })) << login->errorCode;
        _engine.settings.Get<CoreServerSettings>().session = login->session;
        _engine.services.Get<ServerTimeController>().SetServerReferenceTime(login->time);
    }

private:
    struct PlainLogin : CallBase
    {
        PlainLogin() : CallBase("User/Register", Session::Absent) {}
        void Describe(Fields& fields) override
        {
            fields("session", session)("session_number", player->session_number);
            fields("time_reference", time)("player", *player);
        }

        std::string session;
        int time = 0;
        UserModel* player = nullptr;
    };

    TestEngine& _engine;
};
} // namespace Quendel
