/*
 * Plays the save service against a test server and a real folder, one SavingGame per start of the
 * game. Starts that share a profile find what earlier ones left on disk and on the server. A test
 * usually builds such a history, breaks a file, the server, the static host or the clock, and then
 * loads. It judges the outcome by what the listener heard, by the money in the root, and often by
 * the files left behind. Clocks are moved by hand, so the order of the copies' timestamps is
 * chosen by the test. Within a start, login and Initialize come before any Load or Save.
 */
#include "game-data/save/SaveService.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/logging/Debug.h"
#include "engine/data/Crypto.h"
#include "engine/network/TestWebServer.h"
#include "game-data/save/LocalSave.h"
#include "game-data/save/RemoteSave.h"
#include "game-data/save/SaveSettings.h"
#include "game-server/TestServer.h"
#include "server-client/CallEvents.h"

#include <cmath>
#include <csignal>
#include <filesystem>

#include <sys/resource.h>
#include <sys/wait.h>

namespace Quendel
{
namespace
{
namespace fs = std::filesystem;

const std::string saveFile = "Save/LocalSave.json";

// The tests give their copies different amounts of money, so the amount in the root after a load
// tells which copy was taken.
struct SavedRoot : GamePersistentModelBase
{
    double money = 0;
    std::string notes;
    std::map<int, double> shares;

    // The base comes first, so the timestamp leads the text. A copy that is cut off later on can
    // then still be dated, and the first test compares the opening bytes of the file.
    void Describe(Fields& fields) override
    {
        GamePersistentModelBase::Describe(fields);
        fields("money", money)("notes", notes)("shares", shares);
    }
};

/// One start of a game that saves, logged in to the real server, so many seconds after the profile's first.
struct SavingGame : Referable, IPersistentModelGeneratorService, ISaveDataEventListener
{
    // The clock is moved before the login, so the whole start takes place at the shifted time.
    // Negative seconds play a clock that was set back.
    SavingGame(const TestFolder& profile, int seconds) : engine({.saved = profile.path})
    {
        engine.clock.unixTime += seconds;
        engine.services.BindInstance<IPersistentModelGeneratorService>(*this);
        InstallSave(engine.services);
        engine.services.Get<MessageBus>().Subscribe<CallStartedEvent>(
            this, [this](const CallStartedEvent& started) { calls += started.Call->command; });
        server.LogIn();
        // Drops the commands of the login, so that what remains was called by loading and saving.
        calls = "";
        engine.services.Fill(saves);
        saves->Initialize();
    }

    // Save has already put the money straight into the root, so just the stamp is left to do.
    void GeneratePersistentModel() override { Held().timestamp = engine.services.Get<ServerTimeController>().Time(); }
    std::unique_ptr<GamePersistentModelBase> CreateNewPersistentModel() override
    {
        return std::make_unique<SavedRoot>();
    }
    // Money of 0 stands for no game. That is why "{}", or a copy whose money could not be read,
    // counts as damaged here although it is valid JSON.
    bool HoldsGame(const GamePersistentModelBase& model) const override
    {
        return dynamic_cast<const SavedRoot&>(model).money != 0;
    }

    void OnSaveDataLoadFinished(GamePersistentModelBase& model) override
    {
        heard += "loaded ";
        EXPECT_EQ(&model, &Held());
    }
    void OnSaveDataLoadFailed() override { heard += "not loaded "; }
    void OnSaveDataSaveFinished() override { heard += "saved "; }
    void OnSaveDataSaveFailed() override { heard += "not saved "; }

    // Looks the root up on each call, because a load replaces it. A reference kept from before a
    // load must not be used after it.
    SavedRoot& Held() { return *saves->GetPersistentModel<SavedRoot>(); }

    /// What the listener hears until all is quiet.
    std::string Settle()
    {
        // Plays frames so that answers from the server can arrive. The exchange empties what was
        // heard, so each result covers just the time since the last one.
        engine.frames.Play(0.25);
        return std::exchange(heard, "");
    }

    // Redirects the global log sink while loading and still passes each line on. The old sink must
    // be back before this returns, since the lambda refers to locals of this call.
    std::string Load()
    {
        const auto sink = logSink;
        logSink = [&](LogLevel level, const std::string& line) {
            warnings += level == LogLevel::Info ? "" : line;
            sink(level, line);
        };
        saves->Load(this);
        const std::string outcome = Settle();
        logSink = sink;
        return outcome;
    }

    // Returns one word for the file and, if a copy was sent, a second for the server: "saved " is
    // the file alone, "saved saved " both, "saved not saved " a file written and a copy that did
    // not get through.
    std::string Save(double money, bool isForced = false)
    {
        Held().money = money;
        isForced ? saves->ForceSaveInRemote(this) : saves->Save(this);
        return Settle();
    }

    // Goes past the save service, so that even text which is no whole save can be put on the
    // server.
    void SendToServer(const std::string& text)
    {
        engine.services.Get<RemoteSave>().Save(text, Held().timestamp + 1, false, [] {}, [](const auto&) { FAIL(); });
        Settle();
    }

    void UseStaticHost(const std::string& url) { engine.settings.Get<CoreServerSettings>().S3BucketURL = url; }

    // Has to stand before the server, which is built from it and must be gone before it.
    TestEngine engine;
    TestServer server{engine};
    SaveService* saves = nullptr;
    std::string heard;
    // Commands are strung together without a separator, so an empty string means that nothing was
    // called.
    std::string calls;
    std::string warnings; // what Load has put on the player's terminal
};

class SaveTest : public testing::Test
{
protected:
    /// The server's copy has 100, the file 150.
    void PlayAWhile()
    {
        // The first save goes to the server too, as no copy has arrived before. The second comes
        // 60 seconds later, too soon for another, and stays in the file. The 300 letters make the
        // file long enough for tests that cut it.
        SavingGame game(profile, 0);
        game.Load();
        game.Held().notes = std::string(300, 'n');
        ASSERT_EQ(game.Save(100), "saved saved ");
        game.engine.clock.unixTime += 60;
        ASSERT_EQ(game.Save(150), "saved ");
    }

    // A missing file reads as "none", which keeps it apart from one that is there but empty.
    std::string ReadFile(const std::string& name = saveFile) const { return files.ReadSaved(name).value_or("none"); }

    // Encrypts as the game's own settings say, so tests can forge files that the service is able
    // to open. The same text gives the same bytes, which lets files be compared whole.
    std::string Encoded(std::string_view text) const
    {
        return AESDataEncoder(Settings(files).Get<SaveSettings>()).EncodeData(text);
    }

    double MoneyOnServer(int seconds)
    {
        // Without the file, the load has to turn to the server's copy.
        fs::remove(files.SavedPath(saveFile));
        SavingGame game(profile, seconds);
        game.Load();
        return game.Held().money;
    }

    TestFolder profile;
    Files files{ContentFolder(), profile.path};
};

TEST_F(SaveTest, AFirstStartIsANewGameAndTheNextComesFromTheFileAlone)
{
    {
        SavingGame first(profile, 0);
        EXPECT_EQ(first.Load(), "not loaded ");
        EXPECT_TRUE(first.engine.log.Has("Remote load failed with error NO_REMOTE_SAVE"));
        EXPECT_EQ(first.warnings, "");
        EXPECT_FALSE(first.saves->IsRemoteSaveAwaited());
        EXPECT_EQ(first.Save(42), "saved saved ");
    }
    // From `openssl enc -aes-256-cbc`, with the key and IV that Python's hashlib derives from the settings.
    EXPECT_EQ(Crypto::ToHex(Encoded(R"({"timestamp":1700000000,"money":42,"notes":""})")),
        "14ed93e95ae2e12dbc5a583907cda88503a0aa3a3b3ae75769d9f0f25931a922370f62a9c05830176a1a2787319c6385");
    // In CBC mode the first 16 bytes depend on nothing but the first 16 of the text, here
    // {"timestamp":170, so the rest of the file may differ.
    EXPECT_EQ(ReadFile().substr(0, 16), Encoded(R"({"timestamp":1700000000)").substr(0, 16));

    SavingGame second(profile, 10);
    // Calls the service directly instead of through the helper, which would play frames. The
    // listener must have been told before Load returns, so no answer from the server can have been
    // waited for.
    second.saves->Load(&second);
    EXPECT_EQ(second.heard, "loaded ") << "at once";
    EXPECT_EQ(second.Held().money, 42);
}

TEST_F(SaveTest, ACopyGoesToTheServerWhenTheLastThatArrivedIsOldOrOnDemand)
{
    SavingGame game(profile, 0);
    game.engine.clock.frame = 1 / 1024.; // so that the server's clock stays within its second
    // Rounds down to a whole second first, so the fractions that played frames add up to do not
    // blur the limit: 120 seconds after the last arrival is too soon, and 120 + 1 is enough.
    const auto saveAfter = [&](int seconds, bool isForced = false) {
        game.engine.clock.unixTime = std::floor(game.engine.clock.unixTime) + seconds;
        return game.Save(1, isForced);
    };
    EXPECT_EQ(saveAfter(0), "saved saved ");
    EXPECT_EQ(saveAfter(120), "saved ");
    EXPECT_EQ(saveAfter(1), "saved saved ");
    EXPECT_EQ(saveAfter(0, true), "saved saved ");

    game.server.Stop();
    EXPECT_EQ(saveAfter(121), "saved not saved ");
    game.server.Start();
    // No time has passed since the failed attempt, yet a copy is sent: what counts is the last one
    // that arrived.
    EXPECT_EQ(saveAfter(0), "saved saved ");
}

TEST_F(SaveTest, ADamagedFileIsKeptAsideAndTheServersCopyComesBack)
{
    PlayAWhile();
    const std::string whole = ReadFile();
    std::string flipped = whole;
    // The middle falls into the long notes. The blocks before it still decrypt, money included,
    // but the file must be refused as a whole.
    flipped[whole.size() / 2] ^= 1;
    // Some of these carry a later timestamp than the server's copy, which must not help them:
    // being whole comes before being newer.
    const std::string damages[] = {
        "",
        whole.substr(0, whole.size() - 1),
        whole.substr(0, 64),
        flipped,
        std::string(whole.size(), '\0'),
        Encoded(R"({"timestamp":1800000000,"money":7,"notes":"cut o)"),
        Encoded(R"({"timestamp":1800000000,"money":"much"})"),
        Encoded("[]"),
    };
    int count = 0;
    for (const std::string& damaged : damages)
    {
        SCOPED_TRACE(++count);
        files.WriteSaved(saveFile, damaged);
        // The save before it is damaged as well, or it would be taken instead of the server's
        // copy.
        files.WriteSaved(saveFile + ".previous", damaged);
        // Rounds lie 200 seconds apart, more than the 120 within which no copy is sent, so the
        // save at the end of each reaches the server.
        SavingGame game(profile, 200 * count);
        EXPECT_EQ(game.Load(), "loaded ");
        EXPECT_EQ(game.Held().money, 100);
        EXPECT_NE(game.warnings.find("#Save# Local load failed"), std::string::npos);
        EXPECT_EQ(game.calls, "") << "the static host has it";
        EXPECT_EQ(game.Save(100), "saved saved ");
        // Remains do not overwrite each other: the first is called .damaged, the second
        // .damaged-2, and so on.
        EXPECT_EQ(ReadFile(saveFile + ".damaged" + (count > 1 ? "-" + std::to_string(count) : "")), damaged);
    }
}

TEST_F(SaveTest, AnOlderFileGivesWayToTheServersCopyAndNeverReplacesIt)
{
    PlayAWhile();
    const std::string older = ReadFile();
    {
        SavingGame later(profile, 1000);
        later.Load();
        later.Save(900);
    }
    files.WriteSaved(saveFile, older);
    {
        // The login comes before the server stops, so this start knows of a newer copy that it
        // then cannot fetch.
        SavingGame cutOff(profile, 2000);
        cutOff.server.Stop();
        EXPECT_EQ(cutOff.Load(), "not loaded ");
        EXPECT_EQ(cutOff.Held().money, 150);

        cutOff.server.Start();
        // This file is stamped around 2000, later than the 900 from around 1000. The next start
        // must still take the 900, so the timestamps alone cannot decide.
        EXPECT_EQ(cutOff.Save(151, true), "saved not saved ");
    }
    SavingGame game(profile, 3000);
    EXPECT_EQ(game.Load(), "loaded ");
    EXPECT_EQ(game.Held().money, 900);
}

TEST_F(SaveTest, AnEarlierVersionOfTheGameDoesNotPassForAnotherDevice)
{
    struct EarlierSave : CallBase
    {
        EarlierSave() : CallBase("/Save/SaveData") {}
    };
    PlayAWhile();
    {
        SavingGame earlier(profile, 30);
        const auto call = earlier.engine.services.Get<CallFactory>().Create<EarlierSave>();
        // One past the server's copy of 100, but still before the file's 150, which was saved at
        // 60 seconds. The file is therefore the later game and has to stay.
        const int time = earlier.engine.services.Get<UserModel>().data_save_time + 1;
        call->AddParameter("data_time", std::to_string(time));
        call->AddParameter("data_name", "Save");
        call->AddParameter("body", R"({"timestamp":)" + std::to_string(time) + R"(,"money":120})");
        call->Call(&earlier);
        earlier.Settle();
        ASSERT_EQ(call->result, CallBase::RESULT_OK);
    }
    SavingGame game(profile, 1000);
    EXPECT_EQ(game.Load(), "loaded ");
    EXPECT_EQ(game.Held().money, 150);
}

TEST_F(SaveTest, AClockThatWasSetBackDoesNotBringBackTheServersOlderCopy)
{
    PlayAWhile();
    {
        SavingGame setBack(profile, -3600);
        setBack.Load();
        // By the clock this save would be stamped an hour before the server's copy and lose to it.
        // It wins because the service moves the stamp past that of the copies before it.
        setBack.Save(200);
    }
    SavingGame game(profile, -3500);
    EXPECT_EQ(game.Load(), "loaded ");
    EXPECT_EQ(game.Held().money, 200);
}

TEST_F(SaveTest, AStaleCopyOnTheStaticHostDoesNotReplaceTheFile)
{
    PlayAWhile();
    SavingGame game(profile, 1000);
    const TestWebServer host(TestWebServer::InTurn({TestWebServer::Answer(R"({"timestamp": 5, "money": 1})")}));
    game.UseStaticHost(host.url);
    // Makes the server's copy seem later than the file, 500 against 60, so that the load goes
    // looking for it. What the host then hands out is stamped 5 and has to lose to the file.
    game.engine.services.Get<UserModel>().data_save_time += 500;

    EXPECT_EQ(game.Load(), "loaded ");
    EXPECT_EQ(game.Held().money, 150);
}

TEST_F(SaveTest, TheServerItselfIsAskedWhenTheStaticHostFails)
{
    PlayAWhile();
    fs::remove(files.SavedPath(saveFile));
    // Besides plain failures there are answers that arrive well but hold no whole game: a web
    // page, an empty object, and a compressed text that breaks off.
    const std::string answers[] = {"", TestWebServer::Answer("", 404), TestWebServer::Answer("<html>Log in</html>"),
        TestWebServer::Answer("{}"), TestWebServer::Answer(ZipWrapper::CompressString(R"({"timestamp":1800000000,)"))};
    for (const std::string& answer : answers)
    {
        SCOPED_TRACE(answer);
        SavingGame game(profile, 1000);
        const TestWebServer host(TestWebServer::InTurn({answer}));
        game.UseStaticHost(host.url);

        EXPECT_EQ(game.Load(), "loaded ");
        EXPECT_EQ(game.Held().money, 100);
        EXPECT_EQ(game.calls, "/Save/LoadData");
        const std::string folder = Debug::isDebugBuild ? "test_user_data/" : "user_data/";
        const std::string id = game.engine.services.Get<UserModel>().id_user;
        // Folders nest by a growing piece of the id from its sixth character on: an id of
        // 01234abcd gives a/ab/abc/abcd/.
        std::string letters; // without as many of the first as "index" has
        for (size_t length = 1; length <= 4; ++length)
            letters += id.substr(5, length) + "/";
        EXPECT_TRUE(host.Requests().at(0).starts_with("GET /index/" + folder + letters + id + "/Save "));
    }
}

TEST_F(SaveTest, AGameBegunForWantOfTheServersCopyNeverReplacesIt)
{
    PlayAWhile();
    files.WriteSaved(saveFile, "damaged");
    fs::remove(files.SavedPath(saveFile + ".previous"));
    // The first start finds nothing readable and begins at 0. The second finds the 5 that the
    // first saved, and must still know that the server's copy is owed.
    for (const int seconds : {1000, 2000})
    {
        SavingGame game(profile, seconds);
        game.server.Stop();
        EXPECT_EQ(game.Load(), "not loaded ");
        EXPECT_EQ(game.Held().money, seconds == 1000 ? 0 : 5);
        EXPECT_TRUE(game.saves->IsRemoteSaveAwaited());

        game.server.Start();
        EXPECT_EQ(game.Save(5), "saved ");
        // Even on demand nothing is sent, or the 5 would replace the 100 that was never fetched.
        EXPECT_EQ(game.Save(5, true), "saved not saved ");
    }
    const std::string meanwhile = ReadFile();
    for (const int seconds : {3000, 4000}) // the first of them ends before it has saved
    {
        SavingGame game(profile, seconds);
        EXPECT_EQ(game.Load(), "loaded ");
        EXPECT_EQ(game.Held().money, 100);
        EXPECT_FALSE(game.saves->IsRemoteSaveAwaited());
    }
    EXPECT_EQ(ReadFile(saveFile + ".damaged"), "damaged");
    // The game played in the meantime is not dropped either: it is kept byte for byte under the
    // next free name.
    EXPECT_EQ(ReadFile(saveFile + ".damaged-2"), meanwhile);
}

TEST_F(SaveTest, ASecondLoadBringsTheCopyThatTheFirstCouldNotReach)
{
    PlayAWhile();
    fs::remove(files.SavedPath(saveFile));
    {
        SavingGame game(profile, 1000);
        game.server.Stop();
        game.Load();
        game.Save(5);
        game.server.Start();

        EXPECT_EQ(game.Load(), "loaded ");
        // The argument is worked out before the helper writes to the root, so this saves 100 + 1.
        // That it reaches the server shows that the fetched copy has lifted the ban on sending.
        EXPECT_EQ(game.Save(game.Held().money + 1), "saved saved ");
    }
    EXPECT_EQ(MoneyOnServer(2000), 101);
}

TEST_F(SaveTest, WithoutAWholeCopyTheNewestRemainsAreTakenAndEverythingIsKept)
{
    const std::string remote = R"({"timestamp":1700000000,"money":3,"no)";
    // Stamped 50 seconds after the server's remains, so its 7 beats their 3. The odd member puts
    // an escaped quote, commas and braces in front of the money, which a reader must step over
    // without losing its place.
    const std::string local = Encoded(R"({"timestamp":1700000050,"odd":["\",",{"a":1,"b":2}],"money":7,"notes":"a, b)");
    SavingGame(profile, 0).SendToServer(remote);
    files.WriteSaved(saveFile, local);

    SavingGame game(profile, 1000);
    EXPECT_EQ(game.Load(), "not loaded ");
    EXPECT_EQ(game.Held().money, 7);
    EXPECT_EQ(game.Save(8), "saved saved ");
    EXPECT_EQ(ReadFile(saveFile + ".damaged"), local);
    EXPECT_EQ(ReadFile(saveFile + ".remote.damaged"), Encoded(remote));
}

TEST_F(SaveTest, ADamagedFileOfThousandsOfMembersIsReadInAMoment)
{
    std::string text = R"({"timestamp":1700000050,"money":7,)";
    // Commas inside the strings are no ends of members, and one value in the middle is broken. A
    // reader that began anew for each member would take time growing with the square of their
    // number.
    for (int i = 0; i < 10000; ++i)
        text += '"' + std::to_string(i) + (i == 5000 ? R"(":broken,)" : R"(":"a, b",)");
    files.WriteSaved(saveFile, Encoded(text));
    SavingGame game(profile, 0);
    const auto start = std::chrono::steady_clock::now();
    game.Load();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
    EXPECT_EQ(game.Held().money, 7);
}

TEST_F(SaveTest, ANumberThatIsNoneAndAValueOfTheWrongTypeCostOnlyThemselves)
{
    {
        SavingGame game(profile, 0);
        game.Load();
        game.engine.log.expectsErrors = true;
        // JSON has no way to write NaN, so this one entry is left out and reported, while its
        // neighbours and the rest of the save go through.
        game.Held().shares = {{1, 0.5}, {2, NAN}, {3, 0.25}};
        EXPECT_EQ(game.Save(7), "saved saved ");
        EXPECT_TRUE(game.engine.log.Has("2 is nan"));
    }
    const std::map<int, double> rest = {{1, 0.5}, {3, 0.25}};
    {
        SavingGame game(profile, 1000);
        EXPECT_EQ(game.Load(), "loaded ");
        EXPECT_EQ(game.Held().shares, rest);
    }
    // Each misfit sits beside values that do fit, and the money comes last, so reading has to go
    // on after each of them.
    const std::string odd =
        Encoded(R"({"timestamp":"soon","NOTES":[],"shares":{"1":0.5,"x":1,"2":{},"3":0.25},"money":9})");
    files.WriteSaved(saveFile, odd);
    SavingGame game(profile, 2000);
    EXPECT_EQ(game.Load(), "loaded ");
    EXPECT_EQ(game.Held().money, 9);
    EXPECT_EQ(game.Held().shares, rest);
    game.Save(10);
    // The game loaded, yet the file is kept as it was, because the new save no longer contains
    // what could not be read.
    EXPECT_EQ(ReadFile(saveFile + ".damaged"), odd);
}

TEST_F(SaveTest, WithoutTheServerADamagedFileGivesWayToTheSaveBeforeIt)
{
    PlayAWhile();
    {
        // Leaves 200 in the file and 150 as the save before it. That 150, from 60 seconds, is
        // later than the server's 100, so the load succeeds without the server.
        SavingGame game(profile, 70);
        game.Load();
        ASSERT_EQ(game.Save(200), "saved ");
    }
    files.WriteSaved(saveFile, "damaged");
    SavingGame game(profile, 1000);
    game.server.Stop();
    EXPECT_EQ(game.Load(), "loaded ");
    EXPECT_EQ(game.Held().money, 150);
}

TEST_F(SaveTest, NothingIsWrittenOrSentOfARootThatIsStillLoading)
{
    PlayAWhile();
    fs::remove(files.SavedPath(saveFile));
    SavingGame game(profile, 2000);
    game.saves->Load(&game);
    // The refusal comes at once and covers both file and server. The money set here goes into a
    // root that the load then replaces.
    EXPECT_EQ(game.Save(0, true), "not saved loaded ");
    EXPECT_EQ(game.Held().money, 100);
}

TEST_F(SaveTest, AFileThatCannotBeWrittenStaysAsItWasAndTheServerStillGetsItsCopy)
{
    PlayAWhile();
    const std::string before = ReadFile();
    {
        SavingGame game(profile, 1000);
        game.Load();
        // Writing to /dev/full fails as on a full disk. The new text goes to this side file first,
        // which is why the real one stays untouched.
        fs::create_symlink("/dev/full", files.SavedPath(saveFile + ".new"));
        game.engine.log.expectsErrors = true;
        EXPECT_EQ(game.Save(700), "not saved saved ");
        EXPECT_TRUE(game.engine.log.Has("Failed to save game to local file"));
    }
    EXPECT_EQ(ReadFile(), before);
    SavingGame game(profile, 2000);
    game.Load();
    EXPECT_EQ(game.Held().money, 700);
}

TEST_F(SaveTest, ALoadThatWasGivenUpChangesNothingAndAListenerMayBeGone)
{
    PlayAWhile();
    fs::remove(files.SavedPath(saveFile));
    SavingGame game(profile, 1000);
    game.saves->Load(&game);
    game.saves->Dispose();
    EXPECT_EQ(game.Settle(), "");
    EXPECT_EQ(game.Held().money, 0);

    struct Task : Referable, ISaveDataEventListener
    {};
    // The task is destroyed at the end of this statement, while the load still waits for the
    // server. The load must finish all the same, with nobody to tell.
    game.saves->Load(std::make_unique<Task>().get());
    game.Settle();
    EXPECT_EQ(game.Held().money, 100);
}

/// Saves without end, each time with more money, and writes that amount to the pipe once the save has returned.
[[noreturn]] void SaveUntilKilled(const TestFolder& profile, int seconds, int pipe)
{
    profile.HoldOthers();
    SavingGame game(profile, seconds);
    game.Load();
    // Goes on from the amount that was loaded, so the amounts rise through all rounds and a larger
    // one means a later save.
    for (double money = game.Held().money + 1;; ++money)
    {
        game.engine.clock.unixTime += 1;
        game.Held().money = money;
        // The long text gives the kill more time to land inside a write. Ending in the amount, it
        // also shows whether money and notes come from the same save.
        game.Held().notes = std::string(200'000, 'n') + std::to_string(money);
        game.saves->ForceSaveInRemote();
        if (write(pipe, &money, sizeof money) < 0)
            _exit(1);
        if (std::fmod(money, 4) == 0)
            game.engine.frames.RunOne(); // the server gets some of them
    }
}

TEST_F(SaveTest, KilledAtAnyPointTheLastFinishedSaveComesBack)
{
    for (int round = 0; round < 25; ++round)
    {
        SCOPED_TRACE(round);
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        const pid_t child = fork();
        if (child == 0)
            SaveUntilKilled(profile, 10'000 * round, ends[1]);
        // The parent must give up its own writing end, or the last read below would wait forever
        // instead of seeing the end of the pipe.
        close(ends[1]);

        double finished = 0;
        // Waits until one save has finished, so there is something that must come back.
        EXPECT_GT(read(ends[0], &finished, sizeof finished), 0);
        // Shifts the kill by 1.37 milliseconds per round, from 0 to about 33, to hit different
        // points of a save.
        usleep(1'370 * round);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        // Empties the pipe, so that the last amount the child reported is the one left.
        while (read(ends[0], &finished, sizeof finished) > 0)
            continue;
        close(ends[0]);

        SavingGame game(profile, 10'000 * round + 5'000);
        ASSERT_EQ(game.Load(), "loaded ");
        EXPECT_FALSE(game.engine.log.Has("Local load failed"));
        // May be more than was reported, if the child was killed after a save but before it wrote
        // the amount to the pipe.
        EXPECT_GE(game.Held().money, finished);
        EXPECT_TRUE(game.Held().notes.ends_with("n" + std::to_string(game.Held().money)));
    }
}

TEST_F(SaveTest, EndedInTheMiddleOfWritingTheOldFileIsStillWhole)
{
    PlayAWhile();
    const pid_t child = fork();
    if (child == 0)
    {
        profile.HoldOthers();
        SavingGame game(profile, 1000);
        game.Load();
        // Bytes, well below the size of a file with 300 letters of notes. The limit is set after
        // the load, so that it strikes the save.
        const rlimit halfTheFile{200, 200};
        const rlimit noCoreDump{0, 0};
        setrlimit(RLIMIT_CORE, &noCoreDump);
        setrlimit(RLIMIT_FSIZE, &halfTheFile); // the system ends who writes beyond it
        // With the default action the signal ends the process in the middle of the write. Were it
        // ignored, the write would just return an error.
        signal(SIGXFSZ, SIG_DFL);
        game.Save(999);
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    ASSERT_TRUE(WIFSIGNALED(status));
    EXPECT_EQ(ReadFile(saveFile + ".new").size(), 200u);

    SavingGame game(profile, 2000);
    EXPECT_EQ(game.Load(), "loaded ");
    EXPECT_EQ(game.Held().money, 150);
    // The cut-off side file still lies there and must not stand in the way of the next save.
    EXPECT_EQ(game.Save(151), "saved saved ");
}

TEST(ZipWrapper, ReadsRawDeflateInBase64AndPassesAnythingElseThrough)
{
    EXPECT_EQ(ZipWrapper::DecompressToString("y0jNyclXyECQAA=="), "hello hello hello");
    // Stored copies may be plain JSON, like the one EarlierSave sends. Braces and quotes do not
    // occur in Base64, so such text can be told apart.
    for (const std::string text : {"", R"({"a": "ä"})"})
    {
        EXPECT_EQ(ZipWrapper::DecompressToString(ZipWrapper::CompressString(text)), text);
        EXPECT_EQ(ZipWrapper::DecompressToString(text), text);
    }
}
} // namespace
} // namespace Quendel
