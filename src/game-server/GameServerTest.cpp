/*
 * Drives a running server over HTTP and checks its replies, its saved files and how it bears up
 * under load. The fixture writes small tables into a test folder, starts a server at a fixed time
 * and enters two clients, so a test begins with two accounts of 50 gems. Restart replaces the
 * server but not the folder or the clients' ids and sessions, which is how tests see what was
 * kept. A test that changes the saved files stops the server first and restarts it afterwards.
 */
#include "game-server/GameServer.h"

#include "engine/TestEngine.h"
#include "game-server/TestClient.h"
#include "server-client/ErrorCodes.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <list>

namespace Quendel
{
namespace
{
using namespace ErrorCodes;
using Parameters = JsonValue::Members;

// Noon in UTC: 19676 whole days and 43200 seconds after 1970. The test of the day's first login
// depends on the hour, and times written out in expected replies, such as 1700050200, are counted
// from here.
constexpr int noon = 1'700'049'600;

// The amounts belong together. The first 50 gems pay for one "low" spin or one "helper" at 30 but
// not for a second, "huge" takes a balance above 0 past the largest int, and "over" ends exactly
// at noon, which already counts as over. A change here changes numbers in the tests.
const std::map<std::string, std::string> sections = {
    {"config", R"({"config": {"required_version": 0.3, "fire_teacher_tokens": "{\"professor\": 3, \"genius\": 20}"}})"},
    {"resources",
        R"({"gems": {"initial": 50, "premium": true}, "teachertoken": {}, "builder": {"initial": 1}, "gold": {}})"},
    {"inApps",
        R"({"starter": {"resource1": "gems", "amount1": 60, "resource2": "-", "resource3": "builder", "amount3": 1},
        "huge": {"resource1": "gems", "amount1": 2147483647}})"},
    {"inGames", R"({"helper": {"resource": "gems", "amount": 30, "result_resource": "builder", "amount_result": 1}})"},
    {"spins", R"({
        "low": {"active": true, "end_date": 2000000000, "gacha": "PLAIN", "resource": "gems", "amount": 30,
            "freeLaunch": true, "freeLaunchInterval": 600},
        "mixed": {"active": true, "end_date": 2000000000, "gacha": "MIXED", "resource": "gems"},
        "broken": {"active": true, "end_date": 2000000000, "gacha": "NONE", "resource": "gems", "amount": 5},
        "off": {}, "over": {"active": true, "end_date": 1700049600}})"},
    {"quests", R"({
        "Board": {"goal_parameter": ["BOARD"], "reward_resource": ["gold", "gems"], "reward_amount": [500, 5]},
        "Room": {"goal_parameter": ["ROOM"]}, "Later": {},
        "Reward": {"resolved_at_server": true, "goal_parameter": ["SUBQUEST_COMPLETED"], "reward_resource": ["builder"],
            "reward_amount": [1], "reward_gacha": "low"}})"},
    {"questGroups", R"({"Opening": {"active_on_register": true, "quests": ["Board", "Room", "Reward"]},
        "Empty": {"active_on_register": true}, "Locked": {"quests": ["Later"]}})"},
};

std::string Text(const JsonValue& json)
{
    return TestClient::As<std::string>(json);
}

class GameServerTest : public testing::Test
{
protected:
    GameServerTest()
    {
        for (const auto& [name, text] : sections)
            files.Write("static-data/" + name + ".json", text);
        // The weights give "professor" three draws in four from MIXED, "genius" one in four, and
        // "draft" none. PLAIN has a single prize, so a test can name it beforehand.
        files.Write("settings/GameServerSettings.json",
            R"({"gachas": {"PLAIN": {"professor": 1}, "MIXED": {"professor": 3, "draft": 0, "genius": 1}}})");
        // The tables must be written by now, because the server reads its content once, when it is
        // made.
        Restart();
        registered = player.Enter();
        other.Enter();
    }

    // The options leave the port at 0, so a new server may get another one and both clients have
    // to be told. The time is not kept either: without SetTime the machine's clock would count. If
    // the constructor throws, `server` stays empty and the clients keep the old port.
    void Restart(uint64_t seed = 1)
    {
        server.reset();
        server.emplace(files, GameServerOptions{.secret = "secret", .seed = seed});
        server->SetTime(noon);
        player.port = other.port = server->Port();
    }

    // Leaves no server running, so Restart has to come before the next call. The copies under
    // server/accounts/ stay as they are; what survives this comes from outside the database.
    void LoseTheRecords()
    {
        server.reset();
        files.WriteSaved("server/records.sqlite", std::string(4096, 'x'));
    }

    // Declared before the server, and so destroyed after it: the server has stopped before the
    // folder goes.
    TestFolder folder;
    TestFiles files{folder.path, folder.path};
    std::optional<GameServer> server;
    TestClient player{.secret = "secret", .device = "the player's own device"};
    TestClient other{.secret = "secret"};
    JsonValue registered;
};

TEST_F(GameServerTest, RegisteringGivesAnAccountTheTimeAndTheBundle)
{
    EXPECT_EQ(registered["time_reference"], noon);
    // The text is compared, not the values, so this also fixes the order of the members. The
    // resources come in the order of the "resources" section.
    EXPECT_EQ(registered["player"].Dump(),
        R"({"id_user":")" + player.id +
            R"(","nick":"guest","resources":{"gems":50,"teachertoken":0,"builder":1,"gold":0},"first_session":1700049600,)"
            R"("data_save_time":0,"data_save_session":0,"funnel":-1,"social_network_data":{},)"
            R"("player_info":"{\"shieldIndex\":0,\"crestIndex\":0}","free_spins":"{}"})");

    const std::string bundle = player.Get("/static/" + Text(registered["gameDataBundle"]["bundleName"])).value();
    // The checksum is that of the bytes as they were fetched, so even a different spacing of the
    // same JSON would fail.
    EXPECT_EQ(registered["gameDataBundle"]["crc"], Crypto::Md5Hex(bundle));
    EXPECT_EQ(JsonValue::Parse(bundle)["gameData"]["inGames"], JsonValue::Parse(sections.at("inGames")));
    EXPECT_EQ(player.Call("GameData/Refresh")["gameData"], JsonValue::Parse(bundle)["gameData"]);
}

TEST_F(GameServerTest, SessionsBalancesAndLargeSavesOutliveTheServer)
{
    // That makes 133336 characters. Base64 may contain "+", which the server's form reader turns
    // into a space unless it was escaped, so the text also tests that coding.
    const std::string body = Crypto::ToBase64(Crypto::RandomBytes(100'000));
    player.Call("User/UsePremium", {{"amount", 8}});
    player.Call("Save/SaveData", {{"data_time", "1234"}, {"data_name", "Save"}, {"body", body}});
    Restart();

    // The client has not entered again, so its session has to be known to the new server.
    // Comparing inside EXPECT_TRUE keeps a failure from printing the whole text.
    EXPECT_TRUE(player.Call("Save/LoadData", {{"data_name", "Save"}})["body"] == body);
    // The call names the player's id but runs in the session of the other client, which has no
    // save.
    EXPECT_EQ(other.Code("Save/LoadData", {{"data_name", "Save"}, {"id_user", player.id}}), UnableToLoadUser);
    EXPECT_EQ(player.Balance("gems"), 42);
    EXPECT_EQ(player.Enter()["player"]["data_save_time"], 1234);

    // Folders of growing pieces of the id, from its sixth character on: if "abcd" stands there,
    // this becomes "a/ab/abc/abcd/".
    std::string letters;
    for (size_t length = 1; length <= 4; ++length)
        letters += player.id.substr(5, length) + "/";
    for (const std::string kind : {"user_data/", "test_user_data/"})
        EXPECT_TRUE(player.Get("/static/index/" + kind + letters + player.id + "/Save") == body);
    // Wrong folders before a right id, a save that doesn't exist, and two ways out of the static
    // folder, one of them escaped.
    for (const std::string& path :
        {"index/user_data/z/z/z/z/" + player.id + "/Save", "index/user_data/" + letters + player.id + "/Other",
            std::string("../server/records.sqlite"), std::string("%2e%2e/settings/GameServerSettings.json")})
        EXPECT_FALSE(player.Get("/static/" + path)) << path;
}

TEST_F(GameServerTest, RefusesWhatIsWrongAndChangesNothingThen)
{
    const auto save = [](const char* name, const char* time = "5") {
        return Parameters{{"data_name", name}, {"data_time", time}, {"body", "b"}};
    };
    // The account has 50 gems, so 51 is the first amount that is too large. (1 << 32) + 1 would
    // become an acceptable 1 if it were cut to 32 bits. "broken" costs 5 gems that the player has,
    // but its gacha has no weights, so the price must not be kept. In the last case the nick is
    // acceptable and the crest is not: the nick must not be kept either.
    const struct
    {
        std::string command;
        Parameters parameters;
        int code;
    } cases[] = {
        {"Castle/Build", {}, NotImplemented},
        {"User/UsePremium", {{"amount", 1}, {"session", "made up"}}, ResultSessionNotFound},
        {"User/UsePremium", {{"amount", 1}, {"session", ""}}, ResultSessionNotFound},
        {"User/UsePremium", {}, BadParameters},
        {"User/UsePremium", {{"amount", 0}}, BadParameters},
        {"User/UsePremium", {{"amount", -5}}, BadParameters},
        {"User/UsePremium", {{"amount", 1.5}}, BadParameters},
        {"User/UsePremium", {{"amount", (int64_t{1} << 32) + 1}}, BadParameters},
        {"User/UsePremium", {{"amount", 51}}, InGameInsufficientResources},
        {"Save/SaveData", save("../Save"), BadParameters},
        {"Save/SaveData", save("a/b"), BadParameters},
        {"Save/SaveData", save(".."), BadParameters},
        {"Save/SaveData", save("Save", "-1"), BadParameters},
        {"User/Login", {{"id_user", other.id}}, UnableToLoadUser},
        {"User/Login", {{"id_user", player.id}, {"version", 0.2}}, ClientVersionRequireUpdate},
        {"User/Register", {{"IDFV", ""}}, BadParameters},
        {"Buy/InGame", {{"inGame", "none"}}, InGameNotFound},
        {"Buy/InApp", {{"inApp", "none"}, {"receipt", "r"}}, InAppNotFound},
        {"Buy/InApp", {{"inApp", "starter"}, {"receipt", ""}}, InAppInvalidReceipt},
        {"Spin/Launch", {{"spin", "none"}}, SpinNotFound},
        {"Spin/Launch", {{"spin", "off"}}, SpinNotActive},
        {"Spin/Launch", {{"spin", "over"}}, SpinInvalidDate},
        {"Spin/Launch", {{"spin", "broken"}}, GachaNotFound},
        {"Spin/LaunchForFree", {{"spin", "mixed"}}, SpinNotFound},
        {"Teacher/Exchange", {{"id", "teacher-1"}, {"rarity", "genius"}}, CharacterInvalidInstanceId},
        {"Quests/Claim", {{"quest_group", "Opening"}, {"quest_id", "Later"}}, QuestsNotFound},
        {"Quests/Claim", {{"quest_group", "Locked"}, {"quest_id", "Later"}}, QuestsNotFound},
        {"Quests/Claim", {{"quest_group", "Opening"}, {"quest_id", "Reward"}}, QuestsNotComplete},
        {"User/UpdateNick", {{"nick", "four"}}, UsedOrInvalidNick},
        {"User/UpdateNick", {{"nick", "thirteen long"}}, UsedOrInvalidNick},
        {"User/UpdateNick", {{"nick", "Guest"}}, UsedOrInvalidNick},
        {"User/UpdateUserInfo", {{"nick", "Proper"}, {"playerInfo", R"({"crestIndex":-1})"}}, BadParameters},
    };
    for (const auto& [command, parameters, code] : cases)
        EXPECT_EQ(player.Code(command, parameters), code) << command << JsonValue(parameters).Dump();
    // One comparison covers the whole table: a case that had left a changed balance, nick or save
    // time would show here. It relies on the server's time standing still.
    EXPECT_EQ(player.Enter()["player"], registered["player"]);
}

TEST_F(GameServerTest, RefusesForgedBrokenAndOversizedRequests)
{
    EXPECT_EQ(player.Call("echo", {{"voice", "a+b &é"}})["message"], "a+b &é");
    EXPECT_EQ(player.Post("echo", "{broken")["errorCode"], BadParameters);
    // The text alone reaches the limit, so the form around it takes the body just past it. The
    // server reads such a body to its end and then refuses it in a reply.
    EXPECT_EQ(player.Post("echo", std::string(GameServer::largestRequest, 'x'))["errorCode"], BadParameters);
    // Chunked, so no length is announced. The one chunk has 0x900000 = 9437184 bytes, which is
    // more than largestRequest (8388608) but less than twice that: the server goes on reading, but
    // stops storing at the limit.
    const std::string endless =
        "POST /index.php/echo HTTP/1.1\r\nHost: a\r\nTransfer-Encoding: chunked\r\n\r\n900000\r\n";
    EXPECT_THAT(TestConnection::Exchange(player.port, endless + std::string(0x900000, 'x') + "\r\n0\r\n\r\n"),
        testing::Not(testing::HasSubstr(R"("errorCode":10)")));
    // An empty secret must not pass as "no signature needed". The loop leaves the player with it,
    // so a call added below would be refused as well.
    for (const char* secret : {"wrong", ""})
    {
        player.secret = secret;
        EXPECT_EQ(player.Code("User/UsePremium", {{"amount", 1}}), BadSign);
    }
}

TEST_F(GameServerTest, ASmallRequestCannotCostMuchTimeOrMemory)
{
    std::string members, headers;
    for (int i = 0; i < 5000; ++i)
    {
        members += "\"" + std::to_string(i) + "\":0,";
        headers += "Header: value\r\n";
    }
    // "voice" itself is right and the text is far below the size limit; it is the 5000 other
    // members that get it refused.
    EXPECT_EQ(player.Post("echo", "{" + members + R"("voice":"hi"})")["errorCode"], BadParameters);

    const std::string get = "GET /json.gp HTTP/1.1\r\nHost: a\r\n";
    // The headers come to 75000 bytes. A closed connection without a reply passes too; what must
    // not come is a success.
    EXPECT_FALSE(TestConnection::Exchange(player.port, get + headers + "\r\n").starts_with("HTTP/1.1 200"));
    // The overlapping ranges are ignored: the body is that of a plain request, once.
    EXPECT_EQ(TestConnection::BodyOf(TestConnection::Exchange(player.port, get + "Range: bytes=0-,0-,0-\r\n\r\n")),
        player.Get("/json.gp"));
}

TEST_F(GameServerTest, AClientThatNeverFinishesItsRequestDoesNotHoldUpTheEnd)
{
    const TestConnection slow(TestConnection::Connect(player.port));
    slow.Write("GET /js");
    ASSERT_TRUE(player.Get("/json.gp")); // so the slow one has been taken up too

    const auto start = std::chrono::steady_clock::now();
    server.reset();
    // Three seconds are less than the ten that the server grants a silent connection, so it can't
    // have waited for that time to run out.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3));
}

// Fifty are fewer than the hundred from which the server starts to shut clients out, so here they
// all stay connected and the player is served beside them. Five seconds are again below the
// timeout of ten, which would otherwise hide a delay.
TEST_F(GameServerTest, IdleConnectionsHoldUpNobody)
{
    std::list<TestConnection> idle;
    while (idle.size() < 50)
        idle.emplace_back(TestConnection::Connect(player.port));
    const auto start = std::chrono::steady_clock::now();
    EXPECT_TRUE(player.Get("/json.gp"));
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
}

TEST_F(GameServerTest, ACrowdOfIdleConnectionsNeitherTakesAllFilesNorHoldsUpThePlayer)
{
    // Counts the entries of this process in Linux's /proc. The iterator has the folder itself
    // open, which adds the same one to both counts and drops out of the difference.
    const auto openFiles = [] {
        return std::distance(
            std::filesystem::directory_iterator("/proc/self/fd"), std::filesystem::directory_iterator());
    };
    const auto before = openFiles();
    std::list<TestConnection> idle;
    while (idle.size() < 400)
        idle.emplace_back(TestConnection::Connect(player.port));
    const auto start = std::chrono::steady_clock::now();
    EXPECT_TRUE(player.Get("/json.gp"));
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
    // The server runs in this process, so its ends of the connections count too. Without a limit
    // it would add another 400 and make 800; its limit of 200 keeps the sum near 600.
    EXPECT_LT(openFiles() - before, 650); // 400 of them are the crowd's own
}

TEST_F(GameServerTest, InACrowdWhoGoesOnSendingIsHeardAndWhoWasSilentLongestHasToGo)
{
    const TestConnection silent(TestConnection::Connect(player.port)), slow(TestConnection::Connect(player.port));
    const std::string form = "data={}&data2=" + Sign("{}", player.secret);
    // The length announces the whole form, so the answer can't come before the last letter has
    // arrived.
    slow.Write("POST /index.php/User/Register HTTP/1.1\r\nHost: a\r\nContent-Length: " + std::to_string(form.size()) +
        "\r\n\r\n");
    std::list<TestConnection> crowd;
    for (const char letter : form)
    {
        // Fills the crowd up to 49, 99, 149 and so on; the connection after the letter makes the
        // round number. With the player's request, 51 newcomers come between two letters. The
        // server shuts out whoever was silent longest once it has more than 100 clients, so `slow`
        // stays well within them, while `silent` is pushed out in an early round.
        while (crowd.size() % 50 != 49)
            crowd.emplace_back(TestConnection::Connect(player.port));
        slow.Write({letter});
        crowd.emplace_back(TestConnection::Connect(player.port));
        ASSERT_TRUE(player.Get("/json.gp")); // so the letter has been read too
    }
    EXPECT_THAT(slow.ReadMessage(), testing::HasSubstr("errorCode"));
    // Closed without a byte, where an answer would have left a text.
    EXPECT_EQ(silent.ReadMessage(), "");
}

TEST_F(GameServerTest, ThoseWhoHoldBackTheEndOfALongRequestCannotFillTheMemory)
{
    // Announces 8000000 bytes, of which the senders deliver 7000000. The request stays below
    // largestRequest, so its text is kept, and unfinished, so it is not answered.
    const std::string begun = "POST /index.php/echo HTTP/1.1\r\nHost: a\r\nContent-Length: 8000000\r\n\r\n";
    // Twelve times 7000000 bytes are 84000000, while the server lets all clients together hold
    // 33554432. The first sender is silent longest and must therefore lose its connection.
    std::list<TestConnection> senders;
    while (senders.size() < 12)
        senders.emplace_back(TestConnection::Connect(player.port)).Write(begun + std::string(7'000'000, 'x'));
    const auto start = std::chrono::steady_clock::now();
    EXPECT_TRUE(player.Get("/json.gp"));
    EXPECT_EQ(senders.front().ReadMessage(), "");
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
}

TEST_F(GameServerTest, AnAccountCannotFillTheDiskWithSaves)
{
    const auto save = [&](int number) {
        return player.Code(
            "Save/SaveData", {{"data_time", "5"}, {"data_name", "Save" + std::to_string(number)}, {"body", "b"}});
    };
    int kept = 0;
    // The bound of 100 ends the loop if no save is refused. SaveData allows four names, so "Save0"
    // to "Save3" are kept and "Save4" is refused.
    while (kept < 100 && save(kept) == None)
        ++kept;
    EXPECT_LT(kept, 10);
    // SaveData writes the save before it counts them. That this one can't be loaded shows that the
    // refusal has undone the writing.
    EXPECT_EQ(player.Code("Save/LoadData", {{"data_name", "Save" + std::to_string(kept)}}), UnableToLoadUser);
    // Replacing a save adds none to the count, so it works at the limit too. Its time equals the
    // stored one, which does not count as overtaken.
    EXPECT_EQ(save(0), None);
}

TEST_F(GameServerTest, RefusesWhatAWebPageSends)
{
    const std::string form = "data={}&data2=" + Sign("{}", player.secret);
    const std::string call = "POST /index.php/User/Register HTTP/1.1\r\nHost: a\r\nContent-Type: "
                             "application/x-www-form-urlencoded\r\nContent-Length: " +
        std::to_string(form.size()) + "\r\n";
    EXPECT_THAT(TestConnection::Exchange(player.port, call + "\r\n" + form), testing::StartsWith("HTTP/1.1 200"));
    // The same signed call with one more header. Its presence decides, not its value, so "null" is
    // refused as well.
    EXPECT_THAT(TestConnection::Exchange(player.port, call + "Origin: null\r\n\r\n" + form),
        testing::StartsWith("HTTP/1.1 403"));
}

TEST_F(GameServerTest, WhoKnowsThePlayersIdCannotTakeItOnANewServer)
{
    server.reset();
    std::filesystem::remove_all(folder.path + "/server");
    Restart();
    // The other client comes first and claims the id while the server has no records of it. It has
    // to be given another one, and the player still finds its id free afterwards.
    other.id = player.id;
    other.Enter();
    EXPECT_NE(other.id, player.id);
    EXPECT_EQ(player.Balance("gems"), 50);
    EXPECT_EQ(other.Code("User/Login", {{"id_user", player.id}}), UnableToLoadUser);
}

TEST_F(GameServerTest, ADamagedIdFindsTheDevicesAccountAndOneThatGoesOnAfterItBeginsAnother)
{
    player.Call("User/UsePremium", {{"amount", 8}});
    const std::string id = player.id;
    // A changed letter, a letter too many, too few of them, and a text with a path, a line break
    // and quotes. Asking for the balance makes the client enter again, which is where it gets its
    // right id back.
    for (const std::string& damaged :
        {"x" + id.substr(1), id + "x", std::string("short"), std::string("../\n' OR '1'='1")})
    {
        player.id = damaged;
        EXPECT_EQ(player.Balance("gems"), 42) << damaged;
        EXPECT_EQ(player.id, id);
    }
    // This form is accepted as an id of its own: the account starts with 50 gems instead of the 42
    // of the first.
    player.id = id + "-2";
    EXPECT_EQ(player.Balance("gems"), 50);
    EXPECT_EQ(player.id, id + "-2");
}

TEST_F(GameServerTest, ASaveThatWasOvertakenDoesNotReplaceTheNewerOne)
{
    EXPECT_EQ(player.Code("Save/SaveData", {{"data_time", "20"}, {"data_name", "Save"}, {"body", "newer"}}), None);
    // The older save is answered without an error although it is dropped, so the reply alone does
    // not tell; the body and the time below do.
    EXPECT_EQ(player.Code("Save/SaveData", {{"data_time", "10"}, {"data_name", "Save"}, {"body", "older"}}), None);
    EXPECT_EQ(player.Call("Save/LoadData", {{"data_name", "Save"}})["body"], "newer");
    EXPECT_EQ(player.Enter()["player"]["data_save_time"], 20);
}

TEST_F(GameServerTest, DamageStaysWithItsAccountAndAReceiptNeverPaysAgain)
{
    const Parameters starter = {{"inApp", "starter"}, {"receipt", "r1"}};
    player.Call("Buy/InApp", starter);
    // The number ends up readable in the database file, where the test can find it and change one
    // digit.
    player.Call("User/UpdateUserInfo", {{"nick", "Unlucky"}, {"playerInfo", R"({"crestIndex":4711})"}});
    for (const TestClient& each : {player, other})
        each.Call("Save/SaveData", {{"data_time", "20"}, {"data_name", "Save"}, {"body", "kept"}});
    server.reset();
    const std::string name = "server/records.sqlite";
    // The length stays the same, so the file is still a sound database in which one account's
    // content is wrong. That must not cost the other account its data, nor either of them its
    // save.
    files.WriteSaved(name, Replace(files.ReadSaved(name).value(), ":4711", ":4712"));
    Restart();
    EXPECT_FALSE(files.ReadSaved(name + ".damaged"));
    for (const TestClient& each : {player, other})
        EXPECT_EQ(each.Call("Save/LoadData", {{"data_name", "Save"}})["body"], "kept");

    LoseTheRecords();
    Restart();
    // 50 + 60 = 110: the purchase is still in the account but is not paid a second time, which
    // would make 170. The database was overwritten, so the receipt must be known from elsewhere.
    EXPECT_EQ(player.Call("Buy/InApp", starter)["player"]["resources"]["gems"], 110);
    EXPECT_EQ(other.Code("Buy/InApp", starter), InAppInvalidReceipt);
}

TEST_F(GameServerTest, GemsComeBackOnceAndOnlyToWhoHasPaidThem)
{
    // A payment is named by the key that its call was sent with. An unknown one is no error; the
    // reply just shows the unchanged balance.
    const auto getBack = [](TestClient& client, const std::string& payment) {
        return client.Call("User/ReturnPremium", {{"payment", payment}})["player"]["resources"]["gems"];
    };
    player.Call("User/UsePremium", {{"amount", 10}}, "paid");
    player.Call("User/UsePremium", {{"amount", 99}}, "refused");
    player.Call("User/ChangeAvatar", {{"avatar", "a"}}, "avatar");
    // One key belongs to a call that was refused, one to a call that cost nothing, and two to no
    // call at all. The balance stays at 50 - 10 = 40.
    for (const char* payment : {"refused", "avatar", "unknown", ""})
        EXPECT_EQ(getBack(player, payment), 40) << payment;
    EXPECT_EQ(getBack(other, "paid"), 50);
    EXPECT_EQ(getBack(player, "paid"), 50);
    EXPECT_EQ(getBack(player, "paid"), 50);

    // An older copy of the save still notes the payment.
    EXPECT_EQ(player.Call("User/UsePremium", {{"amount", 10}}, "paid")["player"]["resources"]["gems"], 40);
}

TEST_F(GameServerTest, OneAccountsCallsDoNotPushOutAnothersReplies)
{
    const JsonValue first = player.Call("User/UsePremium", {{"amount", 10}}, "key");
    // These are 1001 calls with keys of their own. If all accounts shared a store of 1000 replies,
    // the player's would be gone, and sending its call again would take 10 more gems.
    for (int i = 0; i <= 1000; ++i)
        other.Call("User/ChangeAvatar", {{"avatar", "a"}}, std::to_string(i));
    EXPECT_EQ(player.Call("User/UsePremium", {{"amount", 10}}, "key"), first);
}

TEST_F(GameServerTest, DoesNotStartWithoutASecretOnATakenPortOrWithBrokenTables)
{
    EXPECT_THROW(GameServer(files, {}), std::runtime_error);
    // The fixture's server still holds that port. This has to come before the broken table,
    // because Restart ends that server and then fails to make a new one.
    EXPECT_THROW(GameServer(files, {.secret = "s", .port = server->Port()}), std::runtime_error);
    files.Write("static-data/spins.json", R"({"low": {"amount": "many"}})");
    EXPECT_THAT([&] { Restart(); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("spins.json")));
}

TEST_F(GameServerTest, ALoginEndsTheSessionBeforeItAndKnowsTheFirstOfADay)
{
    // The copy keeps the session that the next login ends.
    const TestClient before = player;
    EXPECT_EQ(player.Enter()["first_session_of_day"], false);
    EXPECT_EQ(before.Code("User/UsePremium", {{"amount", 1}}), ResultSessionAnotherDevice);
    // 23:00 in UTC. With a difference of two hours it is 01:00 of the next day for the player, so
    // the login is the first of that day; without it, the day is still that of the registration.
    server->SetTime(noon + 11 * 3600);
    EXPECT_EQ(player.Call("User/Login", {{"id_user", player.id}, {"time_zone_diff", 2}})["first_session_of_day"], true);
    EXPECT_EQ(other.Enter()["first_session_of_day"], false);
}

TEST_F(GameServerTest, AnAccountOutlivesWhateverHappensToTheDatabase)
{
    constexpr size_t page = 4096;
    const std::string name = "server/records.sqlite";
    server.reset();
    // A sound database that is merely out of date: it lacks the purchase and the nick that follow.
    const std::string earlier = files.ReadSaved(name).value();
    Restart();
    player.Call("Buy/InGame", {{"inGame", "helper"}});
    player.Call("User/UpdateNick", {{"nick", "Survivor"}});
    const JsonValue account = player.Enter()["player"];
    server.reset();

    const std::string whole = files.ReadSaved(name).value();
    // Overwrites without changing the length, so the bytes behind the spoilt ones stay in their
    // places.
    const auto spoilt = [&](size_t at, size_t count) { return std::string(whole).replace(at, count, count, 'x'); };
    // An empty file, the outdated one, one cut off in its second page, and two with a single wrong
    // byte in the database's header. Below come one that differs in a letter of the nick, and one
    // for each page that is lost.
    std::vector<std::string> damages = {"", earlier, whole.substr(0, 5000), spoilt(18, 1), spoilt(47, 1)};
    damages.push_back(Replace(whole, "Survivor", "Survivos"));
    for (size_t at = 0; at < whole.size(); at += page)
        damages.push_back(spoilt(at, page));

    for (const std::string& damaged : damages)
    {
        SCOPED_TRACE(&damaged - damages.data());
        server.reset();
        files.WriteSaved(name, damaged);
        Restart();
        // Comes before the player's own login, while the account may still have to be restored:
        // even then another device must not get it. ASSERT ends the test here, since later rounds
        // build on the files of this one.
        ASSERT_EQ(
            player.Call("User/Login", {{"id_user", player.id}, {"IDFV", "thief"}})["errorCode"], UnableToLoadUser);
        ASSERT_EQ(player.Enter()["player"], account);
        // The player has no save, so this error is the good outcome: an unknown session would have
        // been refused with another code before the save was looked for.
        EXPECT_EQ(player.Code("Save/LoadData", {{"data_name", "Save"}}), UnableToLoadUser) << "the session goes on";
    }
    EXPECT_TRUE(files.ReadSaved(name + ".damaged"));
}

TEST_F(GameServerTest, AnAccountWithoutRecordsOrCopyStartsAgainUnderItsId)
{
    const std::string id = player.id;
    player.Call("User/UsePremium", {{"amount", 8}});
    LoseTheRecords();
    // With the copy intact the account would come back with 42 gems. Now both sources are
    // unreadable, so 50 gems under the old id are right.
    files.WriteSaved("server/accounts/" + id + ".account", "{brok");
    Restart();
    EXPECT_EQ(player.Balance("gems"), 50);
    EXPECT_EQ(player.id, id);
}

TEST_F(GameServerTest, ADeviceThatRegistersAgainGetsItsAccountBack)
{
    player.Call("User/UsePremium", {{"amount", 8}});
    // Without an id the client has to register, so only its device can lead the server back to the
    // account with 42 gems.
    const std::string id = std::exchange(player.id, "");
    EXPECT_EQ(player.Balance("gems"), 42);
    EXPECT_EQ(player.id, id);
    EXPECT_NE(other.id, id);
}

TEST_F(GameServerTest, ACallThatIsSentAgainGetsItsFirstReplyEvenFromANewServer)
{
    const JsonValue first = player.Call("User/UsePremium", {{"amount", 10}}, "key 1");
    Restart();
    EXPECT_EQ(player.Call("User/UsePremium", {{"amount", 10}}, "key 1"), first);
    player.Call("User/UsePremium", {{"amount", 10}}, "key 2");
    // The other client uses the same key and pays all the same, because a key counts within its
    // account. The player has sent three calls but paid for two: 50 - 20 = 30.
    other.Call("User/UsePremium", {{"amount", 10}}, "key 1");
    EXPECT_EQ(player.Balance("gems"), 30);
    EXPECT_EQ(other.Balance("gems"), 40);
}

TEST_F(GameServerTest, ItsFileHoldsNoSecretInTheClear)
{
    // Sent with a key, so that the server has to keep this reply for a repetition, and the reply
    // contains the session.
    player.session = Text(player.Call("User/Login", {{"id_user", player.id}}, "a key")["session"]);
    ASSERT_EQ(player.Code("Buy/InApp", {{"inApp", "starter"}, {"receipt", "proof of purchase"}}), None);
    server.reset();
    const std::string bytes = files.ReadSaved("server/records.sqlite").value() +
        files.ReadSaved("server/accounts/" + player.id + ".account").value();
    // The id does stand there in the clear, which shows that the search looks at the right bytes
    // and would find a secret.
    EXPECT_NE(bytes.find(player.id), std::string::npos);
    for (const std::string& secret : {player.session, player.device, std::string("proof of purchase")})
        EXPECT_EQ(bytes.find(secret), std::string::npos) << secret;
}

TEST_F(GameServerTest, PurchasesAreGrantedOnce)
{
    const Parameters starter = {{"inApp", "starter"}, {"receipt", "r1"}};
    // Both rounds give 50 + 60 gems and 1 + 1 builders. The "-" in the table stands for no
    // resource and leaves no trace in the balances.
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(player.Call("Buy/InApp", starter)["player"]["resources"].Dump(),
            R"({"gems":110,"teachertoken":0,"builder":2,"gold":0})");
    EXPECT_EQ(other.Code("Buy/InApp", starter), InAppInvalidReceipt);
    player.Call("Buy/InApp", {{"inApp", "huge"}, {"receipt", "r2"}});
    // 110 and 2147483647 don't fit into an int together, so the balance stops at the largest one.
    EXPECT_EQ(player.Balance("gems"), INT32_MAX);

    JsonValue reply = other.Call("Buy/InGame", {{"inGame", "helper"}});
    EXPECT_EQ(reply["player"]["resources"].Dump(), R"({"gems":20,"teachertoken":0,"builder":2,"gold":0})");
    EXPECT_FALSE(reply["dynamicData"]["quests"].Find("Board")) << "it would overwrite what the game has counted";
    // 20 gems are left after the first purchase, and the second would need 30.
    EXPECT_EQ(other.Code("Buy/InGame", {{"inGame", "helper"}}), InGameInsufficientResources);
}

TEST_F(GameServerTest, ASpinCostsItsPriceOrItsWaitAndItsTeacherIsExchangedOnce)
{
    const Parameters low = {{"spin", "low"}};
    JsonValue prize = player.Call("Spin/Launch", low)["prizes"].If<JsonValue::List>()->at(0);
    EXPECT_EQ(prize["json"], "professor");
    EXPECT_EQ(player.Code("Spin/Launch", low), SpinNotEnoughResources);

    // The free launch needs no gems, and its next time is noon + 600 = 1700050200. One second
    // earlier is refused, that second itself is accepted, and the balance stays at the 20 that the
    // paid spin has left.
    EXPECT_EQ(player.Call("Spin/LaunchForFree", low)["player"]["free_spins"], R"({"low":1700050200})");
    server->SetTime(noon + 599);
    EXPECT_EQ(player.Code("Spin/LaunchForFree", low), SpinInvalidDate);
    server->SetTime(noon + 600);
    EXPECT_EQ(player.Code("Spin/LaunchForFree", low), None);
    EXPECT_EQ(player.Balance("gems"), 20);

    EXPECT_EQ(player.Code("Teacher/Exchange", {{"id", prize["exchangeId"]}, {"rarity", "wizard"}}), BadParameters);
    // The prize was a professor, worth 3 tokens, but the call claims a genius, worth 20. What the
    // server has noted decides, so 3 are paid, and the second call adds nothing.
    const Parameters boasting = {{"id", prize["exchangeId"]}, {"rarity", "genius"}};
    EXPECT_EQ(other.Code("Teacher/Exchange", boasting), CharacterInvalidInstanceId);
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(player.Call("Teacher/Exchange", boasting)["player"]["resources"]["teachertoken"], 3);
}

TEST_F(GameServerTest, PrizesFollowTheirWeightsAndTheSeed)
{
    // Returns the first letters of 60 prizes, drawn from spoilt records by a server with that
    // seed. "mixed" has no price, so the gems can't run out.
    const auto draw = [&](uint64_t seed) {
        LoseTheRecords();
        Restart(seed);
        player.Enter();
        std::string initials;
        for (int i = 0; i < 60; ++i)
            initials +=
                Text(player.Call("Spin/Launch", {{"spin", "mixed"}})["prizes"].If<JsonValue::List>()->at(0)["json"])[0];
        return initials;
    };
    const std::string prizes = draw(7);
    // A quarter of 60 is 15, and 7 to 23 are accepted. The seed is fixed, so the outcome doesn't
    // vary from run to run.
    EXPECT_NEAR(std::ranges::count(prizes, 'g'), 15, 8) << prizes;
    EXPECT_EQ(std::ranges::count(prizes, 'd'), 0);
    EXPECT_EQ(draw(7), prizes);
    EXPECT_NE(draw(8), prizes);
}

TEST_F(GameServerTest, AGroupsRewardIsDueWhenItsTasksAreClaimed)
{
    const auto claim = [&](const char* quest) {
        return player.Call("Quests/Claim", {{"quest_group", "Opening"}, {"quest_id", quest}});
    };
    EXPECT_FALSE(registered["dynamicData"]["questGroups"].Find("Locked"));
    EXPECT_EQ(registered["dynamicData"]["quests"]["Board"].Dump(),
        R"({"id":"Board","template_id":"Board","start_time":1700049600,"progress":[0.0],"visual_progress":[""],)"
        R"("goal_start_amount":[0],"goal_completed":[false],"is_completed":false,"is_claimed":false})");

    JsonValue reply = claim("Board");
    EXPECT_EQ(reply["player"]["resources"].Dump(), R"({"gems":55,"teachertoken":0,"builder":1,"gold":0})");
    EXPECT_EQ(reply["dynamicData"]["questGroups"]["Opening"]["quests"].Dump(), R"(["Room","Reward"])");
    EXPECT_FALSE(reply["dynamicData"]["questGroups"].Find("Empty"));
    // The game counts the progress of "Room" itself, and a record from here would overwrite it.
    // "Reward" is resolved at the server and is therefore sent.
    EXPECT_FALSE(reply["dynamicData"]["quests"].Find("Room"));
    // One of the two other tasks of the group is claimed; "Reward" does not count itself. Claiming
    // "Room" makes it two of two, and so completes it.
    EXPECT_EQ(reply["dynamicData"]["quests"]["Reward"]["visual_progress"].Dump(), R"(["1/2"])");
    EXPECT_EQ(claim("Board")["errorCode"], QuestsAlreadyClaimed);

    EXPECT_EQ(claim("Room")["dynamicData"]["quests"]["Reward"]["is_completed"], true);
    EXPECT_EQ(claim("Reward")["questGachaReward"]["gacha"].If<JsonValue::List>()->size(), 1);
    EXPECT_EQ(player.Balance("builder"), 2);
    EXPECT_EQ(player.Enter()["dynamicData"]["questGroups"]["Opening"]["quests"].Dump(), "[]");
}

TEST_F(GameServerTest, ANameAndASocialIdBelongToOneAccount)
{
    // The nick has 11 characters in 14 bytes, so a limit in bytes that refuses "thirteen long"
    // would refuse it too. The player info names one of its two members, and the other keeps its
    // 0.
    JsonValue reply =
        player.Call("User/UpdateUserInfo", {{"nick", "École d'été"}, {"playerInfo", R"({"crestIndex":2})"}});
    EXPECT_EQ(reply["player"]["nick"], "École d'été");
    EXPECT_EQ(reply["player"]["player_info"], R"({"shieldIndex":0,"crestIndex":2})");
    EXPECT_EQ(player.Code("User/UpdateNick", {{"nick", "Another"}}), UserAlreadyHasNick);
    // Differs from the player's nick in capitals alone, among them an accented one, and so counts
    // as taken.
    EXPECT_EQ(other.Code("User/UpdateNick", {{"nick", "ÉCOLE d'été"}}), UsedOrInvalidNick);

    // Names the other account, but the link goes to the account of the session that sends it, as
    // the last line shows.
    const Parameters link = {{"id", "social-1"}, {"socialNetwork", "Net"}, {"idUser", other.id}};
    EXPECT_EQ(player.Code("User/CheckLink", link), SocialNetworkLinkDoesNotExist);
    EXPECT_EQ(player.Code("User/UpdateLink", link), None);
    EXPECT_EQ(player.Code("User/CheckLink", link), None);
    EXPECT_EQ(other.Code("User/UpdateLink", link), SocialNetworkLinkAlreadyExists);
    EXPECT_EQ(player.Enter()["player"]["social_network_data"]["Net"]["id"], "social-1");
}
} // namespace
} // namespace Quendel
