/*
 * Boots the game in tests and checks what a login leaves behind: the player's id, the static data,
 * the cache, the log, the analytics and the errors shown. A test prepares saved data, settings or
 * intercepted answers, calls Boot and then looks into the services. A second Boot on the same
 * TestBoot plays a restart, while a second TestBoot on the same folder plays a new start of the
 * program. Observers such as TestAnalytics and bus subscriptions have to be in place before the
 * Boot they watch.
 */
#include "engine/network/Device.h"
#include "engine/outside/analytics/LocalAnalytics.h"
#include "engine/outside/analytics/TestAnalytics.h"
#include "engine/platform/Preferences.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"
#include "game-data/quests/Quest.h"
#include "server-client/CallFactory.h"
#include "server-client/ErrorCodes.h"
#include "server-client/ServerTimeController.h"
#include "server-client/UserModel.h"
#include "services/TestBoot.h"
#include "services/analytics/AnalyticsProviders.h"
#include "services/calls/RewardCalls.h"
#include "services/login/CallGeoIp.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;
using testing::FieldsAre;
using testing::HasSubstr;

const std::string notFound = TestWebServer::Answer("", 404);

// The 2 comes back as the first field of the error that the refusal test expects. Refusal(7) gives
// {"result":2,"errorCode":7}.
std::string Refusal(int code)
{
    return TestWebServer::Answer(R"({"result":2,"errorCode":)" + std::to_string(code) + "}");
}

bool HasStaticData(TestBoot& game)
{
    return game.services.Get<GameStaticModel>().GetPremiumResourceId() == "gems";
}

// A failed ASSERT leaves only this function, so the test that called it goes on.
void ClaimTheCanteen(TestBoot& game)
{
    const auto claim = game.services.Get<CallFactory>().Create<CallQuestsClaim>();
    claim->SetQuestGroup("QG_OPENING");
    claim->SetQuestId("Q_CANTEEN");
    claim->Call(&game);
    // Call only starts the request. The frames have to be played until the answer has set the
    // result.
    ASSERT_TRUE(game.PlayUntil([&] { return claim->result == CallBase::RESULT_OK; }));
    EXPECT_FALSE(claim->questGachaReward);
}

TEST(Login, AnEmptyProfileRegistersAndTheNextStartLogsInWithTheCachedData)
{
    // Declared before both games, so the folder is deleted after them.
    TestFolder profile;
    std::string id;
    int gems = 0;
    {
        // The inner block ends the first game before the second opens the same profile, so the two
        // never share it while running.
        TestBoot first({.saved = profile.path});
        ASSERT_TRUE(first.Boot());
        const UserModel& user = first.services.Get<UserModel>();
        EXPECT_TRUE(HasStaticData(first));
        EXPECT_TRUE(user.isfirstSessionOfDay);
        EXPECT_TRUE(first.log.Has("New game data used and saved for next boot ups"));
        EXPECT_EQ(first.services.Get<CallGeoIp>().CountryCode(), "ES");

        // The claim is measured against this amount, so the test doesn't depend on what a new
        // player starts with.
        const int initial = user.GetResourceAmount("gems");
        ClaimTheCanteen(first);
        id = user.id_user;
        gems = user.GetResourceAmount("gems");
        EXPECT_GT(gems, initial);
    }

    TestBoot second({.saved = profile.path});
    second.Intercept();
    ASSERT_TRUE(second.Boot());
    const UserModel& user = second.services.Get<UserModel>();
    EXPECT_EQ(user.id_user, id);
    EXPECT_EQ(user.GetResourceAmount("gems"), gems);
    EXPECT_FALSE(user.isfirstSessionOfDay);
    // The first run claimed Q_CANTEEN, so it must be gone from the group after the second login,
    // with Q_FIRST_BOARD in the list.
    EXPECT_THAT(second.services.Get<GameDynamicModel>().questGroups.Find("QG_OPENING")->quests,
        testing::AllOf(testing::Contains("Q_FIRST_BOARD"), testing::Not(testing::Contains("Q_CANTEEN"))));
    EXPECT_TRUE(HasStaticData(second));
    EXPECT_TRUE(second.log.Has("Using GameData from cache!"));
    EXPECT_TRUE(second.log.Has("GEO IP CACHED!"));
    // The cached bundle costs no download, but /json.gp is still asked once although the country
    // is cached.
    EXPECT_EQ(second.Requests("/static/"), 0);
    EXPECT_EQ(second.Requests("/json.gp"), 1);
}

TEST(Login, ReportsTheStartAndTellsTheBusInOrder)
{
    TestBoot game;
    TestAnalytics analytics(game.services);
    std::string heard;
    // Both handlers write to one string, so "ok loaded" proves the order and also that each event
    // came once.
    game.services.Get<MessageBus>().Subscribe<LoginOkEvent>(&game, [&](LoginOkEvent) { heard += "ok "; });
    game.services.Get<MessageBus>().Subscribe<EventUserLoaded>(&game, [&](EventUserLoaded) { heard += "loaded"; });
    // This isn't JSON. The boot must still succeed, with GEOIP_FAILED as the first error event and
    // "ND" as the country.
    game.Intercept({{"/json.gp", TestWebServer::Answer("<broken>")}});
    ASSERT_TRUE(game.Boot());

    EXPECT_EQ(heard, "ok loaded");
    EXPECT_EQ(analytics.All<ErrorEvent>().at(0).Name, "GEOIP_FAILED");
    EXPECT_THAT(
        analytics.All<DesignEvent>().at(0).Parameters.at("Sent"), HasSubstr(R"("lang":"EN","country":"ND","IDFA")"));
    // ElementsAre wants exactly these two in this order, so a third resource event would fail the
    // test.
    EXPECT_THAT(analytics.All<ResourceEvent>(),
        ElementsAre(testing::Field(&ResourceEvent::ResourceType, "gems"),
            testing::Field(&ResourceEvent::ResourceType, "builder")));
    EXPECT_EQ(analytics.All<CompleteRegistrationEvent>().size(), 1);
}

TEST(Login, LeavesNoSecretInTheLogOrTheAnalyticsFile)
{
    TestBoot game;
    game.services.Get<FirebaseAnalyticsProvider>().StartCollecting(""); // the one that is told what each call says
    std::vector<std::string> secrets = {
        game.services.Get<Device>().UniqueId(), game.settings.Get<CoreServerSettings>().serverHash()};
    for (int start = 0; start < 2; ++start)
    {
        ASSERT_TRUE(game.Boot());
        // Read after each start, since a later login may replace the session and the earlier one
        // must not show up either.
        secrets.push_back(game.settings.Get<CoreServerSettings>().session);
    }
    ClaimTheCanteen(game);

    const std::string written = game.log.text + game.files.ReadSaved(LocalAnalytics::fileName).value();
    // Without this the search below could pass on a text in which no login was written at all.
    EXPECT_THAT(written, HasSubstr("USER_LOGIN"));
    // An empty secret would be found at position 0, so the loop also fails if one of them was
    // never filled in.
    for (const std::string& secret : secrets)
        EXPECT_EQ(written.find(secret), std::string::npos) << secret;
}

TEST(Login, WithTheServerStoppedItSaysSoOnceAndARestartLetsThePlayerIn)
{
    TestBoot game;
    std::optional<GameServer> server;
    CoreServerSettings& settings = game.settings.Get<CoreServerSettings>();
    // Started only to get a port and an address. After the reset the settings point to a place
    // where nothing answers.
    const int port = server.emplace(game.files, GameServerOptions{settings.serverHash()}).Port();
    settings.UseServer(server->Url());
    server.reset();

    TestAnalytics analytics(game.services);
    EXPECT_FALSE(game.Boot(1));
    // Counted after the failed boot. If 60 more frames add no event, nothing is being retried
    // behind the error.
    const size_t reports = analytics.events.size();
    game.frames.Play(60);
    EXPECT_THAT(game.errors, ElementsAre(FieldsAre(0, ErrorCodes::ConnectionError, "")));
    EXPECT_EQ(analytics.events.size(), reports) << "it went on calling";

    // The same port and secret make the stored address valid again. The fixed time shows that the
    // client takes its clock from the server.
    server.emplace(game.files, GameServerOptions{.secret = settings.serverHash(), .port = port}).SetTime(1'900'000'000);
    EXPECT_TRUE(game.Boot());
    EXPECT_EQ(game.services.Get<ServerTimeController>().ServerReferenceTime(), 1'900'000'000);
}

TEST(Login, AServerThatCannotStartEndsInALoginError)
{
    TestBoot game;
    game.log.expectsErrors = true;
    game.settings.Get<CoreServerSettings>().storedServerHash = "";
    EXPECT_FALSE(game.Boot());
    EXPECT_TRUE(game.log.Has("needs a signing secret"));
    // The player sees the same single error as with a stopped server. Only the log names the
    // cause.
    EXPECT_THAT(game.errors, ElementsAre(FieldsAre(0, ErrorCodes::ConnectionError, "")));
}

TEST(Login, ARefusalBecomesOneLoginErrorWithItsCode)
{
    for (const int code : {ErrorCodes::ClientVersionRequireUpdate, ErrorCodes::ResultSessionAnotherDevice})
    {
        // A new game for each code, so that the list of errors holds just the one from this
        // refusal.
        TestBoot game;
        game.Intercept({{"/index.php/User/Register", Refusal(code)}});
        EXPECT_FALSE(game.Boot());
        EXPECT_THAT(game.errors, ElementsAre(FieldsAre(2, code, "")));
    }
}

TEST(Login, ASuccessThatCannotBeReadIsAnErrorThatThePlayerIsShown)
{
    TestBoot game;
    game.log.expectsErrors = true;
    // The player is a list here instead of an object. The 99 must not reach the player, who gets
    // UnexpectedException.
    game.Intercept({{"/index.php/User/Register", TestWebServer::Answer(R"({"result":1,"errorCode":99,"player":[]})")}});
    EXPECT_FALSE(game.Boot());
    EXPECT_THAT(game.errors, ElementsAre(FieldsAre(0, ErrorCodes::UnexpectedException, "")));
}

TEST(Login, TheStaticDataComesFromTheServerWhenTheBundleDoesNot)
{
    for (const std::string& bundle : {notFound, TestWebServer::Answer(R"({"gameData": {"resou)")})
    {
        TestBoot game;
        game.log.expectsErrors = true;
        // Both sources fail here: the bundle, and the server call that stands in for it.
        game.Intercept({{"/static/", bundle}, {"/index.php/GameData/Refresh", ""}});
        EXPECT_FALSE(game.Boot());
        EXPECT_THAT(game.errors, ElementsAre(FieldsAre(0, ErrorCodes::ErrorDownloadingGameData, "")));
        // A missing bundle is asked for three times. One that arrives but is cut off isn't asked
        // for again.
        EXPECT_EQ(game.Requests("/static/"), bundle == notFound ? 3 : 1);

        // This replaces the earlier set of answers, so GameData/Refresh reaches the server again
        // and the boot succeeds without the bundle.
        game.Intercept({{"/static/", bundle}});
        EXPECT_TRUE(game.Boot());
        EXPECT_TRUE(HasStaticData(game));
        EXPECT_FALSE(game.services.Get<Preferences>().HasKey("gdf"));
    }
}

TEST(Login, ADamagedCacheIsDownloadedAgain)
{
    TestBoot game;
    game.Intercept();
    ASSERT_TRUE(game.Boot());
    // Valid JSON, so the checksum has to catch the damage and not the parser.
    game.services.Get<Preferences>().SetString("gdf", R"({"gameData":{}})");
    ASSERT_TRUE(game.Boot());
    ASSERT_TRUE(game.Boot());
    EXPECT_TRUE(game.log.Has("wrong CRC"));
    // Two downloads for three starts: the first fills the cache, the second replaces the damaged
    // one, and the third reads it.
    EXPECT_EQ(game.Requests("/static/"), 2);
}

TEST(Login, ABundleCannotChangeWhoseDeviceThisIs)
{
    TestBoot game;
    game.Intercept({{"/static/", TestWebServer::Answer(R"({"player": {"id_user": "somebody-else"}})")}});
    ASSERT_TRUE(game.Boot());
    // The pattern must match the whole id, and "somebody-else" has letters and a hyphen outside
    // it.
    EXPECT_THAT(game.services.Get<GameStaticModel>().LocalUserId(), testing::MatchesRegex("[0-9a-f]+"));
}

TEST(Login, ADamagedIdIsMendedByTheFirstLogin)
{
    TestBoot game;
    ASSERT_TRUE(game.Boot());
    const std::string id = game.services.Get<UserModel>().id_user;
    // The x is no hex digit, so "a1b2" would become "x1b2". The next login must bring back the old
    // id and not register a new player.
    game.services.Get<GameStaticModel>().SetLocalUserId("x" + id.substr(1));
    ASSERT_TRUE(game.Boot());
    EXPECT_EQ(game.services.Get<UserModel>().id_user, id);
    EXPECT_EQ(game.services.Get<GameStaticModel>().LocalUserId(), id);
}

TEST(Login, ARestartInAnyFrameOfTheBootEndsLoggedInOnce)
{
    for (int frames = 1; frames <= 4; ++frames)
    {
        SCOPED_TRACE(frames);
        TestBoot game;
        (void)game.Boot((frames - 0.5) / 60);
        int logins = 0;
        // Subscribed after the first boot was cut off. A login left over from it that still ended
        // would make the count 2.
        game.services.Get<MessageBus>().Subscribe<LoginOkEvent>(&game, [&](LoginOkEvent) { ++logins; });
        ASSERT_TRUE(game.Boot());
        // Shows that the session works, and plays more frames in which a leftover login could
        // still turn up.
        ClaimTheCanteen(game);
        EXPECT_EQ(logins, 1);
        EXPECT_EQ(game.services.Get<GameStaticModel>().LocalUserId(), game.services.Get<UserModel>().id_user);
    }
}
} // namespace
} // namespace Quendel
