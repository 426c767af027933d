/*
 * Plays calls, downloads, the server clock and the balances against a local web server with
 * prepared answers. A typical test serves its answers, sends calls, plays some frames and compares
 * what was left behind: the routes the server received, the callbacks and bus events in `heard`,
 * and the analytics or the log. Serve comes before Send, since it points the settings to the new
 * server, and `Routes` asks the server that was started last.
 */
#include "server-client/ServerClient.h"

#include "core-runtime/CoreRuntime.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "core-runtime/logging/Debug.h"
#include "engine/TestEngine.h"
#include "engine/network/TestWebServer.h"
#include "engine/outside/analytics/EditorAnalyticsProvider.h"
#include "engine/outside/analytics/TestAnalytics.h"
#include "server-client/CallDiagnostics.h"
#include "server-client/CallFactory.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/GenericDownloader.h"
#include "server-client/ServerTimeController.h"
#include "server-client/StringCipher.h"
#include "server-client/UserModel.h"
#include "server-client/WebCallJsonEngine.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;
using Texts = std::vector<std::string>;

const std::string success = TestWebServer::Answer(R"({"result":1})");
// Stands for a connection that ends without an answer: the downloader reports status 0 for it, and
// a call is sent again.
const std::string cut;

// `number` is there for replies: it isn't among the posted parameters, and a reply that gives it
// an array can't be read into the call.
struct Probe : CallBase
{
    explicit Probe(Session session = Session::First) : CallBase("/Probe", session) {}
    void Describe(Fields& fields) override { fields("number", number); }

    int number = 0;
};

struct ProbeWithoutSession : Probe
{
    ProbeWithoutSession() : Probe(Session::Absent) {}
};

class ServerClientTest : public testing::Test, public Referable
{
protected:
    ServerClientTest()
    {
        // POSIX counts offsets westwards, so "ABC-1" is one hour ahead of UTC. That is the
        // `time_zone_diff` of 1 in the expected parameters.
        setenv("TZ", "ABC-1", 1);
        InstallCoreRuntime(engine.services);
        InstallServerClient(engine.services);
        engine.settings.Get<GameSettings>().APP_VERSION = 0.1f;
        // Encrypted with the settings' own pass phrase, so that the client can decipher it. The
        // signature expected in the first test depends on this secret.
        settings.storedServerHash = StringCipher::Encrypt("secret", settings.passPhrase);
        settings.session = "old-token";
        Hear<OnCallBaseOk, OnCallAnotherDeviceError, CallSuccessEvent, CallServerErrorEvent, CallClientErrorEvent,
            CallProxyErrorEvent>();
    }
    ~ServerClientTest() override { unsetenv("TZ"); }

    // Subscribes to each of the given events and notes its type name. Since Send notes its
    // callbacks in the same list, a test can check the order of events and callbacks together.
    template <class... Events>
    void Hear()
    {
        MessageBus& bus = engine.services.Get<MessageBus>();
        (bus.Subscribe<Events>(this, [this](const Events&) { heard.emplace_back(TypeName<Events>()); }), ...);
    }

    // Replaces the server of an earlier call, and with it the requests recorded so far. Tests that
    // cause more requests than they give answers count on the last answer being repeated.
    void Serve(Texts answers)
    {
        server.emplace(TestWebServer::InTurn(std::move(answers)));
        settings.UseServer(server->url);
    }

    template <class K = Probe>
    std::shared_ptr<K> Create()
    {
        return engine.services.Get<CallFactory>().Create<K>();
    }

    // The callbacks note only which of them ran, not for which call; tests with several calls
    // therefore count the entries or look at the routes.
    std::shared_ptr<Probe> Send(const std::string& command, CallBase::ePriority priority = CallBase::PRIORITY_NORMAL)
    {
        const auto call = Create();
        call->command = command;
        call->priority = priority;
        call->Call(this, [this] { heard.push_back("onOk"); }, [this] { heard.push_back("onFail"); });
        return call;
    }

    // The second word of a request is its path, so "/index.php/A" becomes "A". The order is that
    // of the server's record.
    Texts Routes() const
    {
        Texts routes;
        for (const std::string& request : server->Requests())
            routes.push_back(Replace(Words(request)[1], "/index.php/", ""));
        return routes;
    }

    Texts DesignIds() const
    {
        Texts ids;
        for (const DesignEvent& event : analytics.All<DesignEvent>())
            ids.push_back(event.Id());
        return ids;
    }

    // The order of these members matters: `analytics` and `settings` are made from `engine`, and
    // being declared after it they are also destroyed before it.
    TestEngine engine;
    TestAnalytics analytics{engine.services};
    CoreServerSettings& settings = engine.settings.Get<CoreServerSettings>();
    std::optional<TestWebServer> server;
    Texts heard;
};

// The body decodes to voice, version, protocol_version, os and time_zone_diff, in this order: the
// call's own parameter comes before the common ones. `data2` signs that text, so a changed value
// or order changes it too. The session of the fixture is absent, as this kind of call asks for
// none.
TEST_F(ServerClientTest, PostsItsParametersInOrderWithTheirSignature)
{
    Serve({success});
    const auto echo = Create<ProbeWithoutSession>();
    echo->AddParameter("voice", "hi");
    echo->Call(this);
    engine.frames.Play(0.1);

    EXPECT_THAT(Routes(), ElementsAre("Probe"));
    EXPECT_EQ(TestConnection::BodyOf(server->Requests().at(0)),
        "data=%7B%22voice%22%3A%22hi%22%2C%22version%22%3A0.1%2C%22protocol_version%22%3A2%2C%22os%22%3A%22ANDROID%22%2C"
        "%22time_zone_diff%22%3A1%7D&data2=9276d35df598c85a31b7f7649593bc45");
}

// The opening brace makes the answer pass for JSON that turns out broken, and its text is logged.
// Escape and bell become one question mark each; U+009B is two bytes in UTF-8 and becomes two,
// while the é, also two bytes, stays whole.
TEST_F(ServerClientTest, AServersTextCannotCommandTheTerminal)
{
    engine.log.expectsErrors = true;
    Serve({TestWebServer::Answer("{\x1b]0;mine\a \u009b2J é")});
    Send("A");
    engine.frames.Play(0.2);
    EXPECT_TRUE(engine.log.Has("{?]0;mine? ??2J é")) << engine.log.text;
}

// The server cuts A, answers B and then answers the repeated A.
TEST_F(ServerClientTest, ACutCallGoesBehindTheOthersAndIsSentAgainUnchanged)
{
    Serve({cut, success});
    Send("A");
    Send("B");
    engine.frames.Play(0.2);

    ASSERT_THAT(Routes(), ElementsAre("A", "B", "A"));
    const Texts requests = server->Requests();
    // The whole request is compared, so the repetition carries the same idempotency key, by which
    // a server can recognise it. B has a key of its own.
    EXPECT_EQ(requests[0], requests[2]);
    EXPECT_NE(TestConnection::HeaderOf(requests[0], "Idempotency-Key"),
        TestConnection::HeaderOf(requests[1], "Idempotency-Key"));
    EXPECT_EQ(std::ranges::count(heard, "onOk"), 2);
    // Each sending counts as a start, not each call.
    EXPECT_EQ(std::ranges::count(DesignIds(), "Server:Calls:Started:A"), 2);
}

TEST_F(ServerClientTest, UrgentCallsGoNextAndImmediateOnesDoNotWait)
{
    Serve({success});
    Send("First");
    Send("Normal");
    // This frame sends First, which leaves Normal as the one waiting call that Urgent can
    // overtake.
    engine.frames.RunOne();
    Send("Urgent", CallBase::PRIORITY_URGENT);
    Send("Now", CallBase::PRIORITY_NOW);
    engine.frames.RunOne();
    // Now has gone out although First was sent just a frame before; Urgent still waits its turn.
    EXPECT_THAT(Routes(), ElementsAre("First", "Now"));
    engine.frames.Play(0.2);
    EXPECT_THAT(Routes(), ElementsAre("First", "Now", "Urgent", "Normal"));
}

// Covers success, refusal, lost connection, proxy page and unreadable reply. The body outweighs
// the HTTP status: a result of 1 succeeds even with status 500. A refusal with code 200,
// BuildingsNone, runs onFail but is reported as a success, since that code says nothing was wrong.
TEST_F(ServerClientTest, EachKindOfAnswerEndsTheCallInItsOwnWay)
{
    const auto answer = [](const char* body) { return TestWebServer::Answer(body); };
    const struct
    {
        std::string answer;
        // An error code of -1 is what the call shows when the reply named none; 4 and 7 come from
        // the client itself, for a missing or unusable answer and for an HTML page.
        int result, errorCode;
        // In exact order. A refusal runs onFail before its event, an unusable or unreadable answer
        // after it. Code 101 runs no callback under the default settings.
        Texts heard;
        // The end of the last design event. For code 1901 that is still the start of the call, so
        // this refusal adds no failure to the analytics.
        std::string report;
    } cases[] = {
        {answer(R"({"RESULT":1,"errorCode":99})"), 1, 99, {"OnCallBaseOk", "onOk", "CallSuccessEvent"}, "Success:A_B"},
        {TestWebServer::Answer(R"({"result":1})", 500), 1, -1, {"OnCallBaseOk", "onOk", "CallSuccessEvent"},
            "Success:A_B"},
        {answer(R"({"result":2,"errorCode":200})"), 2, 200, {"onFail", "CallSuccessEvent"}, "Success:A_B"},
        {answer(R"({"result":2,"errorCode":705})"), 2, 705, {"onFail", "CallServerErrorEvent"},
            "Server Failure:A_B:SpinNotActive"},
        {answer(R"({"result":2,"errorCode":1901})"), 2, 1901, {"onFail", "CallServerErrorEvent"}, "Started:A_B"},
        {answer(R"({"result":2,"errorCode":101})"), 2, 101, {"OnCallAnotherDeviceError", "CallServerErrorEvent"},
            "Server Failure:A_B:ResultSessionAnotherDevice"},
        {answer("{}"), 0, -1, {"onFail", "CallServerErrorEvent"}, "Server Failure:A_B:Unknown"},
        {cut, 0, 4, {"onFail", "CallServerErrorEvent"}, "Server Failure:A_B:ConnectionError"},
        {answer(""), 0, 4, {"CallServerErrorEvent", "onFail"}, "Server Failure:A_B:ConnectionError"},
        {answer("[1]"), 0, 4, {"CallServerErrorEvent", "onFail"}, "Server Failure:A_B:ConnectionError"},
        {answer("<!doctype><HTML>"), 0, 7, {"CallProxyErrorEvent", "onFail"}, "Proxy Error:A_B:PROXY_ERROR"},
        {answer(R"( {"result":1,)"), 0, -1, {"CallClientErrorEvent", "onFail"}, "Client Critical Failure:A_B"},
        {answer(R"({"result":1,"number":[]})"), 0, -1, {"CallClientErrorEvent", "onFail"},
            "Client Critical Failure:A_B"},
    };
    engine.log.expectsErrors = true;
    for (const auto& expected : cases)
    {
        SCOPED_TRACE(expected.answer);
        heard.clear();
        Serve({expected.answer});
        // The analytics write this command as "A_B": without the leading slash, in capitals, and
        // with an underscore for the inner slash.
        const auto call = Send("/a/b");
        engine.frames.Play(0.2);
        EXPECT_EQ(call->result, expected.result);
        EXPECT_EQ(call->errorCode, expected.errorCode);
        EXPECT_EQ(heard, expected.heard);
        // A cut call is sent three times before it fails. Other answers, even unusable ones,
        // settle it at the first request.
        EXPECT_EQ(Routes().size(), expected.answer == cut ? 3 : 1);
        EXPECT_EQ(DesignIds().back(), "Server:Calls:" + expected.report);
    }
}

// With the block turned off, onFail runs between the two events; in the table above the same reply
// runs no callback.
TEST_F(ServerClientTest, ASessionOnAnotherDeviceFailsTheCallIfTheSettingsSaySo)
{
    engine.settings.Get<KernelSettings>().blockCallOnInvalidSession = false;
    Serve({TestWebServer::Answer(R"({"result":2,"errorCode":101})")});
    Send("A");
    engine.frames.Play(0.1);
    EXPECT_THAT(heard, ElementsAre("OnCallAnotherDeviceError", "onFail", "CallServerErrorEvent"));
    EXPECT_EQ(analytics.All<ErrorEvent>().at(0).Name, "RESULT 2 ANOTHER DEVICE SESSION");
    // The parameters are listed as strings, and the session isn't among them.
    EXPECT_EQ(analytics.All<ErrorEvent>().at(0).Message,
        R"({"version":"0.1","protocol_version":"2","os":"ANDROID","time_zone_diff":"1"})");
}

// The first call succeeds, but its onOk throws, so it fails after all; the second is refused by
// the server. Each onFail counts itself and then throws as well, which gives 2 failures in all if
// neither runs twice. The third call shows that the queue still moves.
TEST_F(ServerClientTest, CallbacksThatThrowFailTheirCallOnceAndTheQueueGoesOn)
{
    engine.log.expectsErrors = true;
    Serve({success, TestWebServer::Answer(R"({"result":2})"), success});
    int failures = 0;
    const auto throwing = [] { throw std::runtime_error("oops"); };
    for (int i = 0; i < 2; ++i)
        Create()->Call(this, throwing, [&] {
            ++failures;
            throwing();
        });
    const auto last = Send("Last");
    engine.frames.Play(0.2);
    EXPECT_EQ(failures, 2);
    EXPECT_EQ(last->result, CallBase::RESULT_OK);
}

// Signing needs the secret, and `serverHash` throws for a damaged one. The call therefore fails on
// the client's side, and the empty list of routes shows that no request went out.
TEST_F(ServerClientTest, ASecretThatCannotBeDecipheredFailsTheCallUnsent)
{
    engine.log.expectsErrors = true;
    settings.storedServerHash = "damaged";
    Serve({success});
    Send("A");
    engine.frames.Play(0.1);
    EXPECT_THAT(heard, ElementsAre("CallClientErrorEvent", "onFail"));
    EXPECT_THAT(Routes(), ElementsAre());
}

TEST_F(ServerClientTest, StoppingFromACallbackDropsTheOtherCallsButNotLaterOnes)
{
    Serve({success});
    // Weak, so that the test doesn't itself keep the call alive: once Stop has dropped it, nothing
    // else may still hold it.
    std::weak_ptr<Probe> underWay;
    Create()->Call(this, [&] {
        underWay = Send("UnderWay", CallBase::PRIORITY_NOW);
        Send("Urgent", CallBase::PRIORITY_URGENT);
        engine.services.Get<WebCallJsonEngine>().Stop();
        Send("Later");
    });
    Send("Queued");
    engine.frames.Play(0.2);
    // Stop drops UnderWay, Urgent and Queued, whatever their priority. Later is sent after Stop
    // and goes through; the single onOk is its own, because the first call has a callback that
    // notes nothing.
    EXPECT_THAT(Routes(), ElementsAre("Probe", "Later"));
    EXPECT_EQ(std::ranges::count(heard, "onOk"), 1);
    EXPECT_TRUE(underWay.expired());
}

// The first call loses its owner. The second has a living owner, the test, but comes from the
// factory of a scene container that is destroyed. Both losses happen before the frames are played,
// and neither callback may run.
TEST_F(ServerClientTest, AReplyReachesNeitherAnOwnerNorASceneThatIsGone)
{
    Serve({success});
    auto owner = std::make_unique<Service>();
    Create()->Call(owner.get(), [] { ADD_FAILURE(); });
    auto scene = std::make_unique<Container>(&engine.services);
    scene->Bind<CallFactory>();
    scene->Get<CallFactory>().Create<Probe>()->Call(this, [] { ADD_FAILURE(); });
    owner.reset();
    scene.reset();
    engine.frames.Play(0.2);
    EXPECT_EQ(Routes().size(), 1);
}

TEST_F(ServerClientTest, AGameCanHandOutItsOwnClassOfACall)
{
    engine.services.Get<CallFactory>().Overwrite<Probe, ProbeWithoutSession>();
    // Create still returns a pointer to Probe, so only the cast can show which class was made.
    EXPECT_TRUE(std::dynamic_pointer_cast<ProbeWithoutSession>(Create<Probe>()));
}

// The secrets all end in "-token", so a single search at the end finds any of them. The replies
// cover a success, a refusal, a member of the wrong type, JSON that breaks off inside the session
// and text that isn't JSON. "Session" and "IDFV" check that capitals make no difference.
TEST_F(ServerClientTest, NoSecretReachesTheLogTheAnalyticsOrTheDebugView)
{
    engine.log.expectsErrors = true;
    // The flag outlives this test, so its old value is put back after the loop.
    const bool wasDebugBuild = std::exchange(Debug::isDebugBuild, true);
    for (const char* reply : {R"({"result":1,"Session":"new-token"})", R"({"result":2,"session":"new-token"})",
             R"({"session":"new-token","number":[]})", R"({"result":1, "session" : "new-token)", "unknown: old-token"})
    {
        Serve({TestWebServer::Answer(reply)});
        const auto call = Create();
        for (const char* key : {"receipt", "key", "IDFV", "token"})
            call->AddParameter(key, "proof-token");
        call->Call(this);
        engine.frames.Play(0.1);
    }
    Debug::isDebugBuild = wasDebugBuild;

    // Replaying the analytics into the log lets the same search cover them.
    for (const AnalyticsEvent& event : analytics.events)
        EditorAnalyticsProvider().SendEvent(event); // into the log
    std::string written = engine.log.text;
    const auto& entries = engine.services.Get<ServerCallDebugModel>().calls;
    for (const ServerCallDebugEntry& entry : entries)
        written += entry.call + entry.Response();
    // Shows that the analytics did reach the text; without it, the next check could pass on text
    // that never held them.
    EXPECT_THAT(written, testing::HasSubstr("CLIENT_ERROR_/Probe"));
    EXPECT_THAT(written, testing::Not(testing::HasSubstr("-token")));
    ASSERT_EQ(entries.size(), 5);
    EXPECT_EQ(entries[1].resultCode, 2);
    // The second reply refused without naming a code, which the debug entry shows as -99.
    EXPECT_EQ(entries[1].errorCode, -99);
}

// A file that stays missing is asked for three times but reported once. An answer at the second
// attempt ends the series, a lost connection gives status 0, and with 0 attempts there is neither
// a request nor a callback.
TEST_F(ServerClientTest, TheDownloaderTriesAsOftenAsItIsTold)
{
    const std::string missing = TestWebServer::Answer("", 404);
    const struct
    {
        Texts answers;
        int retries;
        size_t requests;
        Texts heard;
    } cases[] = {{{missing}, 3, 3, {"404"}}, {{cut, TestWebServer::Answer("text")}, 3, 2, {"text"}},
        {{cut}, 1, 1, {"0"}}, {{success}, 0, 0, {}}};
    engine.log.expectsErrors = true;
    GenericDownloader& downloader = engine.services.Get<GenericDownloader>();
    for (const auto& expected : cases)
    {
        heard.clear();
        Serve(expected.answers);
        downloader.DownloadText(
            this, server->url, expected.retries, [&](const std::string& text) { heard.push_back(text); },
            [&](int status) { heard.push_back(std::to_string(status)); });
        engine.frames.Play(0.1);
        EXPECT_EQ(heard, expected.heard);
        EXPECT_EQ(Routes().size(), expected.requests);
    }
    // The number includes the attempt that just failed: the first failure of three says 3.
    EXPECT_TRUE(engine.log.Has("/ Pending retries: 3"));

    downloader.DownloadText(this, server->url, 1, [](const std::string&) { ADD_FAILURE(); }, nullptr);
    // Stopped before any more frames run, the download must end in silence; it was also given no
    // failure callback.
    downloader.StopEngine();
    engine.frames.Play(0.1);
}

TEST_F(ServerClientTest, TheServerClockCountsOnFromItsReferenceAndTicksEachSecond)
{
    ServerTimeController& time = engine.services.Get<ServerTimeController>();
    EXPECT_EQ(time.Time(), 1'700'000'000);
    time.SetServerReferenceTime(5000);

    std::vector<int> seconds;
    using Second = ServerTimeController::SecondElapsedEvent;
    engine.services.Get<MessageBus>().Subscribe<Second>(
        this, [&](const Second& event) { seconds.push_back(event.Time); });
    engine.clock.frame = 0.25;
    // Four frames of 0.25 s make a second and a fifth carries the event, so the ten frames played
    // give two events.
    engine.frames.Play(2.5); // the frame of an event is not counted
    EXPECT_THAT(seconds, ElementsAre(5001, 5002));

    engine.clock.unixTime += 3600;
    // The reference of 5000, the 2 whole seconds played and the 3600 just added.
    EXPECT_EQ(time.Time(), 8602);
    setenv("TZ", "ABC3:30", 1);
    // "ABC3:30" lies three and a half hours behind UTC; the half hour is dropped towards zero.
    EXPECT_EQ(time.GetHoursDifferenceWithServer(), -3);
}

TEST_F(ServerClientTest, TheServerSecondKeepsWhatItsFramesLeaveOver)
{
    // Services are made when first asked for, so this line is what starts the ticking.
    engine.services.Get<ServerTimeController>();
    int seconds = 0;
    using Second = ServerTimeController::SecondElapsedEvent;
    engine.services.Get<MessageBus>().Subscribe<Second>(this, [&](const Second&) { ++seconds; });
    engine.clock.frame = 0.23; // 1.15 s are counted by the first event, and the 0.15 s belong to the next
    for (int frame = 0; frame < 54; ++frame) // 44 counted ones are 10.12 s
        engine.frames.RunOne();
    // If the remainders were lost, each second would take five counted frames and the one of its
    // event, and 54 frames would give only 9.
    EXPECT_EQ(seconds, 10);
}

// Watch reports the present amount at once, hence the 5 before the 7. The second reply brings
// three new resources along with gems, so the watcher has to survive the growth of the collection;
// builder isn't named again and keeps its 1.
TEST_F(ServerClientTest, AReplySetsTheBalancesItNamesAndKeepsTheirWatchers)
{
    UserModel& user = engine.services.Get<UserModel>();
    FromJson(R"({"resources": {"gems": 5, "builder": 1}})", user);
    std::vector<int> gems;
    user.resources["gems"].Watch(this, [&](int amount) { gems.push_back(amount); });
    FromJson(R"({"resources": {"a": 1, "b": 2, "c": 3, "gems": 7}})", user);
    EXPECT_THAT(gems, ElementsAre(5, 7));
    EXPECT_EQ(user.GetResourceAmount("builder"), 1);
}
} // namespace
} // namespace Quendel
