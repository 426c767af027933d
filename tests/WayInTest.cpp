// The player gets in, and finds what is theirs, whatever has happened to the server or to the files.

#include "TestGame.h"

#include "engine/network/Device.h"
#include "game-server/GameServer.h"
#include "game-server/TestClient.h"
#include "server-client/CallFactory.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/UserModel.h"
#include "services/calls/ModelCall.h"

#include <gmock/gmock.h>

#include <filesystem>

namespace Quendel
{
namespace
{
using testing::HasSubstr;

/// A game server elsewhere, which keeps its address when it is stopped and started again.
class DistantServer
{
public:
    DistantServer() { Start(); }

    // Replaces the running server, if there is one, over the same files, so accounts outlive a
    // restart. The first time _port is 0, which lets the system pick a free port. Port() then
    // returns the real one, say 50123, and every later start asks for 50123 again, which keeps
    // Url() valid for games that already hold it.
    void Start()
    {
        _port = _server.emplace(_machine.files, GameServerOptions{.secret = Secret(), .port = _port}).Port();
        _server->SetTime(_machine.clock.Timestamp()); // where each game's clock begins, so no time away
    }
    // The port and the files stay, and only the listening server goes.
    void Stop() { _server.reset(); }
    int Port() const { return _port; }
    std::string Url() const { return "http://127.0.0.1:" + std::to_string(_port); }

private:
    std::string Secret() { return _machine.settings.Get<CoreServerSettings>().serverHash(); }

    // Declared before _server, and so destroyed after it, because the server works on this
    // machine's files.
    TestEngine _machine;
    std::optional<GameServer> _server;
    int _port = 0;
};

// The state that MakeProgress leaves behind. The money shows whether the right save was loaded and
// the gems whether the right account was. The upgrade keeps the only builder busy, hence 0/1.
void ExpectProgress(TestGame& game)
{
    EXPECT_EQ(game.player.TextOf("MoneyLabel"), "162,000");
    EXPECT_EQ(game.Counts(), "144 / 144 students, 8 gems, 0/1 builders");
}

/// Spends money, which is in the save, and gems, which are in the account.
void MakeProgress(TestGame& game)
{
    game.TapBuilding("T_FACULTY_MATHEMATICS");
    game.Tap("UpgradeButton");

    // The call goes straight to the server instead of through a menu. It spends 7 gems, so the 8
    // in ExpectProgress are what is left of 15.
    const auto spend = game.Get<CallFactory>().Create<WithCommand<PlayerCall, "User/UsePremium">>();
    spend->AddParameter("amount", 7);
    spend->Call(&game.application);
    game.Wait(2);
    ExpectProgress(game);
}

// The tests don't look at the answer itself. The call gives the server an occasion to tell the
// game that its session has moved.
void CallServer(TestGame& game)
{
    game.Get<CallFactory>().Create<WithCommand<CallBase, "User/UpdateToken">>()->Call(&game.application);
    game.Wait(2);
}

TEST(WayInTest, WithTheServerStoppedThePopupSaysSoAndTheNextStartGetsIn)
{
    TestFolder profile;
    DistantServer server;
    {
        TestGame first(profile, {.server = server.Url()});
        first.Start(TestSave("grown"));
        MakeProgress(first);
        first.Quit();
    }

    server.Stop();
    {
        // Start isn't called here, because this game can't get in and stays at the error.
        TestGame refused(profile, {.server = server.Url()});
        refused.Wait(1);
        const std::string popup = refused.player.TextOf("LoginError");
        EXPECT_THAT(popup, testing::AllOf(HasSubstr("Check the connection"), HasSubstr("Error 4")));

        // The log is copied before the server comes back. If the game retried by itself within the
        // 60 s, it would now succeed or write something, and the comparison would show it.
        const std::string logged = refused.log.text;
        server.Start();
        refused.Wait(60);
        EXPECT_EQ(refused.log.text, logged) << "it went on trying";
        EXPECT_EQ(refused.player.TextOf("LoginError"), popup);
        refused.Quit();
    }

    TestGame again(profile, {.server = server.Url()});
    again.Start();
    ExpectProgress(again);
    // The game data fetched on an earlier start is used again, even after the refused one.
    EXPECT_TRUE(again.log.Has("Using GameData from cache!"));
}

TEST(WayInTest, LostOrDamagedDatabasesCostNeitherTheAccountNorTheCampus)
{
    TestFolder profile;
    const Files files("", profile.path);
    std::string account;
    {
        TestGame first(profile);
        first.Start(TestSave("grown"));
        MakeProgress(first);
        account = first.Get<UserModel>().id_user;
        first.Quit();
    }

    // The assertion makes sure that the file was there, since losing a file that never existed
    // would test nothing.
    const auto lose = [&](const char* name) { ASSERT_TRUE(std::filesystem::remove(files.SavedPath(name))); };
    // Overwrites one byte at the given offset and leaves the length as it was. A missing file or
    // an offset beyond its end throws, so a mishap can't silently do nothing.
    const auto spoil = [&](const char* name, size_t at) {
        files.WriteSaved(name, files.ReadSaved(name).value().replace(at, 1, "x"));
    };
    const std::function<void()> mishaps[] = {
        [&] { spoil("install_id", 0); },
        [&] { lose("preferences.db"), lose("server/records.sqlite"); },
        [&] { spoil("preferences.db", 47), spoil("server/records.sqlite", 4096); },
    };
    // The mishaps pile up in one profile, so each start also has to leave it whole for the next.
    // The third mishap, for example, needs the databases that the second one deleted to be there
    // again.
    for (const auto& mishap : mishaps)
    {
        SCOPED_TRACE(&mishap - mishaps);
        mishap();
        TestGame game(profile);
        game.Start();
        // A new account could show a similar campus, so the id is compared as well.
        EXPECT_EQ(game.Get<UserModel>().id_user, account);
        ExpectProgress(game);
        game.Quit();
    }
}

TEST(WayInTest, ASessionThatMovedToAnotherDeviceIsExplainedAndTheRestartLosesNothing)
{
    TestFolder profile;
    DistantServer server;
    TestGame game(profile, {.server = server.Url()});
    game.Start(TestSave("grown"));
    MakeProgress(game);
    const CoreServerSettings& settings = game.settings.Get<CoreServerSettings>();
    // A reference, so it follows the settings when the game gets a new session. The copy named
    // before, taken in each round, is what it is compared with.
    const std::string& session = settings.session;
    // Has the same device id and account as the game, as a copied profile would. Its Enter takes
    // the session over, and the game learns of that at its next call.
    TestClient copy{server.Port(), settings.serverHash(), game.services.Get<Device>().UniqueId()}; // of the profile
    copy.id = game.Get<UserModel>().id_user;

    const std::function<void()> waysToClose[] = {[&] { game.Tap("ConfirmButton"); }, [&] { game.Back(); }};
    for (const auto& close : waysToClose)
    {
        const std::string before = session;
        copy.Enter();
        CallServer(game);
        EXPECT_THAT(game.player.TextOf("BinaryChoicePopup"), HasSubstr("another device"));
        // Comparing inside EXPECT_TRUE keeps the sessions themselves out of the message if this
        // fails.
        EXPECT_TRUE(session == before) << "it did not wait for the player";

        close();
        game.Start();
        EXPECT_FALSE(session == before);
        ExpectProgress(game);
    }
}

TEST(WayInTest, LeftOpenOnOneDeviceTheCampusGoesOnFromWhatWasPlayedOnAnother)
{
    using Game = std::unique_ptr<TestGame>;
    // Each way takes the game by its pointer, because the last two end it and leave the pointer
    // empty for the loop below to refill.
    const std::function<void(Game&)> waysBack[] = {
        [](Game& game) {
            // The game left open saves its older state here, after the other device has played.
            // That save must not win over the newer progress.
            game->frames.SetFocused(false); // which saves
            game->frames.SetFocused(true);
            CallServer(*game);
            game->Tap("ConfirmButton");
        },
        [](Game& game) {
            game->clock.unixTime += 60; // the machine sleeps
            game->frames.RunOne();
        },
        [](Game& game) {
            game->Quit();
            game.reset();
        },
        [](Game& game) {
            // There is no Quit, so all that remains is what was saved when the focus was lost.
            game->frames.SetFocused(false);
            game.reset(); // killed
        },
    };
    const double clocksAhead[] = {0, 59}; // the second leaves timestamps that both devices can only count on from
    for (const double clockAhead : clocksAhead)
        for (const auto& comeBack : waysBack)
        {
            // Gives the index of the way and the lead of the clock, such as "2 59.000000".
            SCOPED_TRACE(std::to_string(&comeBack - waysBack) + " " + std::to_string(clockAhead));
            TestFolder here, there;
            DistantServer server;
            const Options options{.server = server.Url()};
            {
                TestGame first(here, options);
                first.Start(TestSave("grown"));
                first.clock.unixTime += clockAhead;
                first.Wait(1);
                first.Quit();
            }
            // Copied after the first game has quit, so both devices begin with the same account
            // and the same save.
            std::filesystem::copy(here.path, there.path, std::filesystem::copy_options::recursive);
            Game game = std::make_unique<TestGame>(here, options);
            game->Start();
            {
                TestGame other(there, options);
                other.Start();
                MakeProgress(other);
                other.Quit();
            }
            // About 51 s pass in all, less than the lead of 59 s, so in the second group of runs
            // this clock is still behind the timestamps in the save.
            game->clock.unixTime += 50;
            game->Wait(1);

            comeBack(game);
            if (!game)
                game = std::make_unique<TestGame>(here, options);
            // A game that is still open has to find its way in again just as a new one does.
            game->Start();
            ExpectProgress(*game);
        }
}
} // namespace
} // namespace Quendel
